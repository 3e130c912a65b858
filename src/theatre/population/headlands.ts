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

/** The last spot before the sea on the way out from the island's middle; the way there crosses no river. */
function shoreSpot(island: Island, battery: Compound): Point | null {
  const fromMiddle = Math.hypot(battery.x - island.x, battery.y - island.y);
  const outX = (battery.x - island.x) / fromMiddle;
  const outY = (battery.y - island.y) / fromMiddle;
  let last: Point | null = null;
  for (let way = STEP; ; way += STEP) {
    const spot = { x: battery.x + way * outX, y: battery.y + way * outY };
    if (!pointInPolygon(spot.x, spot.y, island.points) || buriesRiver(island, spot, STEP)) return last;
    if (way >= LEAST_WAY && fitsAt(island, battery, spot)) last = spot;
  }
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
