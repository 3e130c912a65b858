/** Columns that the enemy sends by himself: reinforcements from one bank over a bridge to the other, or over the line. */

import { isSecured } from "../../../core/campaign/mission.js";
import { away, type Point } from "../../../core/geometry.js";
import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { BridgeTarget, LandUnit } from "../../../core/world/world-target.js";
import { speedOf } from "../../vehicles/on-the-road.js";
import { isBehindWall, islandsOf, landOf } from "../network/lands.js";
import { lineLength } from "../network/lines.js";
import { seekRoad } from "../network/nearest-road.js";
import { updateRoutePlanner } from "../routes/route-planner.js";
import { type Drive, wayFrom } from "../routes/way-from.js";
import { anyOf, byLength, placesAt, searchWays, type Ways } from "../routes/ways.js";
import { isMobile } from "./muster.js";
import { isUnderOrders } from "./orders.js";
import { LISTS } from "./sector-handover.js";
import { sendTo } from "./send-units.js";

/** World units: how far off the bridge its road is looked for, and from how far units come, straight and by road. */
const BESIDE = 60;
const REACH = 45_000;
const LONGEST_WAY = 60_000;
/** Who is so far off every road stays where he is, world units. */
const OFF_ROAD = 3000;
/** The column stops so far beyond the bridge, world units. */
const BEYOND = 5000;
const LEAST = 3;
const MOST = 6;
/** Asked for their way in one go, and the ticks that the planning may take. */
const ASKED = 36;
const PLANNING = 600;

/** The bank from which a way arrives at the middle of a bridge: its last points may lie beside that. */
function bankOf({ pts }: Drive, { ax, ay, bx, by, x, y }: BridgeTarget): "a" | "b" {
  let i = pts.length - 2;
  while (i > 0 && Math.hypot(pts[i] - x, pts[i + 1] - y) < BESIDE) i -= 2;
  return (pts[i] - x) * (bx - ax) + (pts[i + 1] - y) * (by - ay) < 0 ? "a" : "b";
}

interface Comer {
  unit: LandUnit;
  way: Drive;
  /** On a highway, where he is twice as fast. */
  ticks: number;
}

/** His units behind his own line that nobody else needs. */
function freeUnits(land: string): LandUnit[] {
  return islandsOf(land)
    .filter(({ name }) => !isSecured(name))
    .flatMap((island) => LISTS.flatMap((list) => island[list]))
    .filter((unit) => isMobile(unit) && !isUnderOrders(unit));
}

/** Who is free to come to a place, and by which way; those near it are asked first. */
function* seekComers(to: Readonly<Point>, land: string, ways: Ways): Generator<WorkUnit, Comer[], void> {
  const near = freeUnits(land).filter((unit) => away(unit, to) < REACH);
  near.sort((a, b) => away(a, to) - away(b, to));
  const comers: Comer[] = [];
  for (const unit of near.slice(0, ASKED)) {
    const entry = yield* seekRoad(unit, land, OFF_ROAD);
    const way = entry && wayFrom(ways, entry);
    if (way) comers.push({ unit, way, ticks: lineLength(way.pts) / (2 * speedOf(unit)) });
    yield "go on";
  }
  return comers;
}

/** A column sets out; the answer is who is on his way. */
function* send(column: readonly LandUnit[], goal: Readonly<Point>): Generator<WorkUnit, LandUnit[], void> {
  sendTo(column, goal.x, goal.y);
  for (let i = 0; i < PLANNING && column.some(({ pendingGoal }) => pendingGoal); i++) {
    updateRoutePlanner();
    yield "go on";
  }
  // Whoever finds no way stays, and is free for others.
  for (const unit of column) if (!unit.route) unit.goal = unit.pendingGoal = null;
  return column.filter(({ route }) => route);
}

/** Sends the six that can be there first into a sector that he has lost, however far they have to drive. */
export function* sendOverLine(goal: Readonly<Point>): Generator<WorkUnit, LandUnit[], void> {
  const land = landOf(goal);
  const ticks = (unit: LandUnit): number => away(unit, goal) / speedOf(unit);
  const comers = (land ? freeUnits(land) : []).filter((unit) => !isBehindWall(unit, goal));
  return yield* send(comers.sort((a, b) => ticks(a) - ticks(b)).slice(0, MOST), goal);
}

/** Sends up to six units that need at least so many ticks to the bridge; the answer is who is on his way. */
export function* sendColumnOver(
  bridge: BridgeTarget,
  leastTicks: number,
): Generator<WorkUnit, LandUnit[], void> {
  const land = landOf(bridge);
  const at = land ? yield* seekRoad(bridge, land, BESIDE) : null;
  if (!land || !at) return [];
  const ways = yield* searchWays(at, byLength, LONGEST_WAY);
  if (!ways) return [];
  const comers = yield* seekComers(bridge, land, ways);
  const fromBank = (bank: "a" | "b"): Comer[] =>
    comers.filter(({ way, ticks }) => ticks > leastTicks && bankOf(way, bridge) === bank);
  const from = fromBank("a").length >= fromBank("b").length ? "a" : "b";
  const column = fromBank(from);
  if (column.length < LEAST) return [];
  const goal = yield* anyOf(yield* placesAt(ways, BEYOND), (place) => {
    const way = wayFrom(ways, place);
    return way && bankOf(way, bridge) !== from ? place : null;
  });
  if (!goal) return [];
  const first = column
    .sort((a, b) => a.ticks - b.ticks)
    .slice(0, MOST)
    .map(({ unit }) => unit);
  return yield* send(first, goal);
}
