/**
 * Moves compounds apart that were drawn onto one another. It draws nothing: the nearest free ground of a fixed search
 * is taken, so every id and everything else on the island stays as it was.
 */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { Point } from "../../core/geometry.js";
import type { Compound } from "../../core/world/world-target.js";
import { layoutCompound } from "../../enemy/index.js";
import type { Site } from "./site.js";
import { isClear } from "./spots.js";

/** Two pads' centres: nearer than this they may touch, whichever way they are turned, world units. */
const TOUCHING = 900;
/** What a moved compound keeps free: to other compounds, to airfields and to water, world units. */
const ROOM = 1300;
const AIRFIELD_MARGIN = 600;
const DRY = 900;

/** The search goes out in rings, world units, and looks this many ways on each. */
const RING = 100;
const FARTHEST = 3000;
const WAYS = 16;

/** Only these are drawn without a look at what stands there already. */
function isMovable({ type, base }: Compound): boolean {
  return (type === "command_post" || type === "supply_depot") && !base;
}

function nearestRoom({ island, isInland, isDry }: Site, { x, y }: Point, others: Compound[]): Point | null {
  for (let reach = RING; reach <= FARTHEST; reach += RING)
    for (let way = 0; way < WAYS; way++) {
      const angle = (way / WAYS) * Math.PI * 2;
      const spot = { x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach };
      if (
        isClear(others, spot.x, spot.y, ROOM) &&
        isInland(spot.x, spot.y) &&
        isDry(spot.x, spot.y, DRY) &&
        !island.airports.some((airport) => inAirport(airport, spot.x, spot.y, AIRFIELD_MARGIN))
      )
        return spot;
    }
  return null;
}

export function partCompounds(site: Site): void {
  const { structures } = site.island;
  for (const compound of structures) {
    if (!isMovable(compound)) continue;
    const others = structures.filter((other) => other !== compound);
    if (isClear(others, compound.x, compound.y, TOUCHING)) continue;
    const spot = nearestRoom(site, compound, others);
    if (spot) layoutCompound(compound, spot.x, spot.y, compound.rotDeg);
  }
}
