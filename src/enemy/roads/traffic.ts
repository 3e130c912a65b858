/** Vehicles that the player may see keep their distance on the road: whoever comes up behind another one stays there. */

import { angleBetween } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { isLandUnit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { LandUnit } from "../../core/world/world-target.js";

/** From the jet, world units. */
const SEEN_FROM = 8000;
/** From middle to middle in a column, and across where two drive side by side, world units. */
const GAP = 60;
const LANE = 11;
/** Whoever heads elsewhere by more is not of the same column, radians. */
const SAME_WAY = 0.8;

/** Who drives near the jet, and how many ticks ago that was looked up. */
const traffic: LandUnit[] = [];
const LOOK_EVERY = 15;
let lookedAgo = 0;

/** On the move by an order, or free to drive about. */
function isDriving({ alive, parked, halted, fighting, route, pendingGoal, road }: LandUnit): boolean {
  if (!alive || parked || halted || fighting) return false;
  return Boolean(route) || (typeof road === "number" && !pendingGoal);
}

/** Once a tick, before anybody drives. */
export function updateTraffic(): void {
  lookedAgo = (lookedAgo + 1) % LOOK_EVERY;
  if (lookedAgo > 0) return;
  traffic.length = 0;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (!isLandUnit(target) || !isDriving(target)) continue;
    if (Math.abs(target.x - player.x) < SEEN_FROM && Math.abs(target.y - player.y) < SEEN_FROM)
      traffic.push(target);
  }
}

/** Somebody drives right in front of a unit; of two in one place the first in the list drives on. */
export function isBehindAnother(unit: LandUnit): boolean {
  const { x, y, heading = 0 } = unit;
  const place = traffic.indexOf(unit);
  if (place < 0) return false;
  const cos = Math.cos(heading);
  const sin = Math.sin(heading);
  for (let i = 0; i < traffic.length; i++) {
    const other = traffic[i];
    const dx = other.x - x;
    const dy = other.y - y;
    if (other === unit || Math.abs(dx) > GAP || Math.abs(dy) > GAP) continue;
    const ahead = dx * cos + dy * sin;
    const isAhead = Math.abs(ahead) < 1 ? i < place : ahead > 0;
    const isInLane = Math.abs(dy * cos - dx * sin) < LANE;
    if (isAhead && isInLane && Math.abs(angleBetween(heading, other.heading ?? heading)) < SAME_WAY)
      return true;
  }
  return false;
}
