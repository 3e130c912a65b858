/** Where a compound's part is drawn: its base, on the ground or on a roof, its turret's pivot and its muzzle. */

import { COMPOUND_UPM, LIFT_PER_HEIGHT, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { CompoundPart, CompoundPlace } from "../../core/world-target.js";
import { terrainLiftAt } from "../../world/index.js";
import { compoundSprites } from "./compound-data.js";

/** How far a part's base is drawn above its map point, world units: the terrain's lift, and a roof's. */
export function partLift(part: CompoundPlace): number {
  return terrainLiftAt(part.x, part.y) + part.z * COMPOUND_UPM * LIFT_PER_HEIGHT;
}

/** The drawn y of a part's base. */
export function partBaseY(part: CompoundPlace): number {
  return part.y - partLift(part);
}

const muzzle: Point = { x: 0, y: 0 };

/** Where a part's shots start. Every call fills the same record. */
export function partMuzzle(part: CompoundPart): Readonly<Point> {
  const kind = compoundSprites.parts[part.part];
  const [mountX, mountY] = kind?.mount?.[part.j] ?? [0, 0];
  const barrel = kind?.barrelU ?? 0;
  const aim = (part.turretRotation ?? 0) - Math.PI / 2;
  muzzle.x = part.x + mountX * compoundSprites.partScale + Math.cos(aim) * barrel;
  muzzle.y = partBaseY(part) + mountY * compoundSprites.partScale * UNSQUASH + Math.sin(aim) * barrel;
  return muzzle;
}
