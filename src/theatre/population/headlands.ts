/**
 * Brings coastal batteries down to the shore of their headlands, from where they see the sea. Towns and roads are still
 * planned round the place where a battery was drawn, since saves know houses by that plan: a track leads on from there.
 */

import type { Point } from "../../core/geometry.js";
import { compoundsOf, type Island } from "../../core/world/island.js";
import type { Compound } from "../../core/world/world-target.js";
import { layoutCompound } from "../../enemy/index.js";
import { pointInPolygon } from "../../landscape/index.js";
import { bringGarrison, buriesRiver, fitsAt } from "./dry-yards.js";

/** The way to the shore is looked along in such steps, and a battery goes no shorter way, world units. */
const STEP = 25;
const LEAST_WAY = 400;

/** The ways to the shore that are tried, radians off the one straight out from the island's middle. */
const TURNS = [0, 0.4, -0.4, 0.8, -0.8, 1.2, -1.2] as const;

/** The last spot before the sea on a way out; none where a river crosses it, since a track has to follow. */
function lastSpot(island: Island, battery: Compound, heading: number): Point | null {
  let last: Point | null = null;
  for (let way = STEP; ; way += STEP) {
    const spot = { x: battery.x + way * Math.cos(heading), y: battery.y + way * Math.sin(heading) };
    if (!pointInPolygon(spot.x, spot.y, island.points)) return last;
    if (buriesRiver(island, spot, STEP)) return null;
    if (way >= LEAST_WAY && fitsAt(island, battery, spot)) last = spot;
  }
}

function shoreSpot(island: Island, battery: Compound): Point | null {
  const out = Math.atan2(battery.y - island.y, battery.x - island.x);
  for (const turn of TURNS) {
    const spot = lastSpot(island, battery, out + turn);
    if (spot) return spot;
  }
  return null;
}

export function manHeadlands(island: Island): void {
  for (const battery of compoundsOf(island, "coastal_battery")) {
    const spot = shoreSpot(island, battery);
    if (!spot) continue;
    const planned = { ...battery };
    // The level ground of one that lay on a river goes along.
    if (!buriesRiver(island, battery)) island.outposts = [{ compound: battery, planned }];
    layoutCompound(battery, spot.x, spot.y, battery.rotDeg);
    bringGarrison(island, planned, battery);
  }
}
