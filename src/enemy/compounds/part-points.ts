/** Where a compound's part is drawn: its base, on the ground or on a roof, its turret's pivot and its muzzle. */

import { COMPOUND_UPM, LIFT_PER_HEIGHT, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { CompoundPart, CompoundPlace } from "../../core/world-target.js";
import { onTerrain } from "../../world/index.js";
import { compoundSprites } from "./compound-data.js";

/** The drawn y of a part's base, as high as the terrain there and the roof that it may stand on. */
export function partBaseY(part: CompoundPlace): number {
  return onTerrain(part).y - part.z * COMPOUND_UPM * LIFT_PER_HEIGHT;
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
