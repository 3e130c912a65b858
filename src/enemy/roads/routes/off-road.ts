/** Drives off the roads: straight across country, but round the walls of a compound. */

import { angleBetween, away, type Point, segmentDistance } from "../../../core/geometry.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { Compound } from "../../../core/world/world-target.js";
import { isBuiltOver } from "../../../world/index.js";
import { crossesWater } from "../network/dry-ground.js";

/** A compound's walls stand no farther than this from its middle, world units; units park outside. */
const YARD_R = 400;
/** Off the walls where a drive bends round them, as a share of the way from the middle. */
const ROUND = 1.1;
/** Each bend halves the angle round the compound that is left. */
const MOST_HALVINGS = 3;

/** The first yard that a straight drive would cross: not one that it only leaves, or enters by the gate before it. */
function yardBetween(from: Readonly<Point>, to: Readonly<Point>): Point | null {
  for (const target of worldTargets) {
    if (target.compound !== true || target.unplaced || (target as Compound).airport) continue;
    const { x, y } = target;
    const isFarOff =
      Math.max(from.x, to.x) < x - YARD_R ||
      Math.min(from.x, to.x) > x + YARD_R ||
      Math.max(from.y, to.y) < y - YARD_R ||
      Math.min(from.y, to.y) > y + YARD_R;
    if (isFarOff) continue;
    const [near, far] = [away(from, target), away(to, target)].sort((a, b) => a - b);
    const reach = segmentDistance(x, y, from.x, from.y, to.x, to.y);
    if (far >= YARD_R && reach < Math.min(near - 1, YARD_R)) return target;
  }
  return null;
}

/** Outside a yard, before a gate in its wall. */
function beforeGate(gate: Readonly<Point>, yard: Readonly<Point>): Point {
  const out = (ROUND * YARD_R) / away(gate, yard);
  return { x: yard.x + (gate.x - yard.x) * out, y: yard.y + (gate.y - yard.y) * out };
}

/** The points of a drive across country after its first, flat x, y; the last is where it ends. */
export function acrossCountry(
  from: Readonly<Point>,
  to: Readonly<Point>,
  halvings = MOST_HALVINGS,
): number[] {
  const yard = halvings > 0 ? yardBetween(from, to) : null;
  if (!yard) return [to.x, to.y];
  const gate = [from, to].find((end) => away(end, yard) < YARD_R);
  if (gate) {
    const outside = beforeGate(gate, yard);
    if (crossesWater(from, outside) || crossesWater(outside, to)) return [to.x, to.y];
    return [...acrossCountry(from, outside, halvings - 1), ...acrossCountry(outside, to, halvings - 1)];
  }
  const begins = Math.atan2(from.y - yard.y, from.x - yard.x);
  const ends = Math.atan2(to.y - yard.y, to.x - yard.x);
  const middle = begins + angleBetween(begins, ends) / 2;
  const via = {
    x: yard.x + ROUND * YARD_R * Math.cos(middle),
    y: yard.y + ROUND * YARD_R * Math.sin(middle),
  };
  if (crossesWater(from, via) || crossesWater(via, to)) return [to.x, to.y];
  return [...acrossCountry(from, via, halvings - 1), ...acrossCountry(via, to, halvings - 1)];
}

/** Steps in which a drive is looked along for houses, and how near to a wall it may lead, world units. */
const HOUSE_STEP = 12;
const WALL_ROOM = 4;

/** Houses stand between two points; one in which the drive ends doesn't count. */
export function crossesHouses(from: Readonly<Point>, to: Readonly<Point>): boolean {
  const steps = Math.floor(away(from, to) / HOUSE_STEP);
  const isBuilt = (step: number): boolean => {
    const share = step / steps;
    const at = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    return isBuiltOver(at, WALL_ROOM);
  };
  let last = steps;
  while (last > 0 && isBuilt(last)) last--;
  for (let step = 1; step < last; step++) if (isBuilt(step)) return true;
  return false;
}
