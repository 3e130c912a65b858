/** The drawn hull of a warship or boat: its heading's frame, and the named points on it. */

import { HEADING_FRAMES, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { HULL_KINDS } from "./hull-kinds.js";

/** The hull's picture for the way it points. */
export function hullFrame({ rotation = 0 }: Vessel): number {
  const turns = rotation / (2 * Math.PI) + 0.25;
  return Math.round((turns - Math.floor(turns)) * HEADING_FRAMES) % HEADING_FRAMES;
}

/** A named point of the drawn hull on the map; the hull's own without such a point. */
export function vesselEmitterPos(vessel: Vessel, pointName: string): Readonly<Point> {
  const { points, textures, scale } = HULL_KINDS[vessel.type];
  const frame = hullFrame(vessel);
  const point = points[frame]?.[pointName];
  const texture = textures[frame];
  const { x, y } = vessel;
  if (!point || !texture) return { x, y };
  return {
    x: x + (point.x - texture.width / 2) * scale,
    y: y + (point.y - texture.height / 2) * scale * UNSQUASH,
  };
}
