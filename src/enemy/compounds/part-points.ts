/** Where a compound's part is drawn: its base, on the ground or on a roof, its turret's pivot and its muzzle. */

import { COMPOUND_UPM, LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { compoundSprites, type PartKind } from "../../core/pictures/compound-sprites.js";
import type { CompoundPart, CompoundPlace } from "../../core/world/world-target.js";
import { onTerrain } from "../../world/index.js";

const UNMOUNTED: Readonly<Point> = { x: 0, y: 0 };

/** Where a part's base is drawn, as high as the terrain there and the roof that it may stand on. */
export function partBase(part: CompoundPlace): Point {
  const { x, y } = onTerrain(part);
  return { x, y: y - part.z * COMPOUND_UPM * LIFT_PER_HEIGHT };
}

/** Where the turret of a part of this kind turns. */
export function partPivot(part: CompoundPlace, kind: PartKind | undefined): Point {
  const base = partBase(part);
  const mount = kind?.mounts[part.j] ?? UNMOUNTED;
  return { x: base.x + mount.x, y: base.y + mount.y };
}

/** Where a part's shots start. */
export function partMuzzle(part: CompoundPart): Point {
  const kind = compoundSprites.parts[part.part];
  const pivot = partPivot(part, kind);
  const barrel = kind?.barrelU ?? 0;
  const aim = (part.turretRotation ?? 0) - Math.PI / 2;
  return { x: pivot.x + Math.cos(aim) * barrel, y: pivot.y + Math.sin(aim) * barrel };
}
