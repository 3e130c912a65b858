/** Where a compound's part is drawn: its base, on the ground or on a roof, its turret's pivot and its muzzle. */

import { COMPOUND_UPM, LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { compoundSprites, type PartKind } from "../../core/pictures/compound-sprites.js";
import type { CompoundPart, CompoundPlace } from "../../core/world/world-target.js";
import { onTerrain } from "../../world/index.js";

const UNMOUNTED: Readonly<Point> = { x: 0, y: 0 };
const base: Point = { x: 0, y: 0 };
const pivot: Point = { x: 0, y: 0 };
const muzzle: Point = { x: 0, y: 0 };

/**
 * Where a part's base is drawn, as high as the terrain there and the roof that it may stand on. Every call fills the
 * same record, here and below.
 */
export function partBase(part: CompoundPlace): Readonly<Point> {
  const ground = onTerrain(part);
  base.x = ground.x;
  base.y = ground.y - part.z * COMPOUND_UPM * LIFT_PER_HEIGHT;
  return base;
}

/** Where the turret of a part of this kind turns. */
export function partPivot(part: CompoundPlace, kind: PartKind | undefined): Readonly<Point> {
  const { x, y } = partBase(part);
  const mount = kind?.mounts[part.j] ?? UNMOUNTED;
  pivot.x = x + mount.x;
  pivot.y = y + mount.y;
  return pivot;
}

/** Where a part's shots start. */
export function partMuzzle(part: CompoundPart): Readonly<Point> {
  const kind = compoundSprites.parts[part.part];
  const { x, y } = partPivot(part, kind);
  const barrel = kind?.barrelU ?? 0;
  const aim = (part.turretRotation ?? 0) - Math.PI / 2;
  muzzle.x = x + Math.cos(aim) * barrel;
  muzzle.y = y + Math.sin(aim) * barrel;
  return muzzle;
}
