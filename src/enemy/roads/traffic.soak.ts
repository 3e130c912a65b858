/**
 * An hour of war over each kind of theatre: compounds fall, bridges are dropped, somebody fires somewhere, and all who can
 * come, come. Tells what nobody should see: units in the water, in each other or on the spot although they drive, jumps,
 * hulls on land.
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx src/enemy/roads/traffic.soak.ts [minutes] [seed difficulty]
 */

import {
  bootWithoutScreen,
  CAMPAIGNS,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../../tools/without-screen/game-in-node.js";
import type { DifficultyName } from "../../core/campaign/difficulty.js";
import type { Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { isLandUnit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { BridgeTarget, Compound, LandUnit, WorldTarget } from "../../core/world/world-target.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../streaming/index.js";
import { theaterManager } from "../../theatre/index.js";
import { killTarget } from "../../weapons/index.js";
import { insideShore, isBuiltOver, landAt } from "../../world/index.js";
import { reportDetection } from "../command.js";
import { hulls } from "../sea/hulls.js";
import { isBehindAnother } from "./driving/traffic.js";
import { isBridgeDown } from "./network/fallen-bridges.js";
import { roadAt } from "./network/nearest-road.js";

const MINUTE = 3600;
/** Ticks between two looks at everybody. */
const LOOK_EVERY = 120;
/** A vehicle covers no more than this in that time, world units. */
const FARTHEST = 300;
/** Standing nearer than this two units stand in each other, world units. */
const IN_EACH_OTHER = 20;
/** A bridge reaches this far from its middle at most, world units. */
const HALF_BRIDGE = 260;
/** As near to a road's middle a unit drives on it, world units. */
const ON_ROAD = 30;
/** Nobody parks nearer to it than this, world units. */
const CARRIAGEWAY = 20;
/** A unit that drives gets somewhere in so many looks; one in a queue has ten times as long. */
const PATIENCE = 15;
const QUEUE_SHARE = 0.1;

const problems = new Map<string, Set<string>>();
function note(problem: string, { id, x, y }: WorldTarget): void {
  const who = problems.get(problem) ?? new Set();
  problems.set(problem, who.add(`${id} at ${Math.round(x)},${Math.round(y)}`));
}

interface Seen extends Point {
  /** Looks since it last got nearer to its route's end. */
  stuck: number;
  /** Looks since it parked on a road or in a house. */
  blocks: number;
  i: number;
  /** It waits for a way, of which half will lie behind it: time has passed between two sorties. */
  leaps: boolean;
}
let seen = new Map<LandUnit, Seen>();

const isNear = (a: Readonly<Point>, b: Readonly<Point>, reach: number): boolean =>
  Math.hypot(a.x - b.x, a.y - b.y) < reach;

/** On one of its way, or on one that stands where it looks for another way. */
function isOnBridge(unit: LandUnit): boolean {
  const isUnder = (bridge: Readonly<Point>): boolean => isNear(unit, bridge, HALF_BRIDGE);
  return (
    unit.route?.bridges.some(isUnder) ||
    worldTargets.some((target) => target.type === "bridge" && target.alive && isUnder(target))
  );
}

/** Roads lead over the narrowest brooks without a bridge. */
function isOverBrook(unit: LandUnit): boolean {
  return !isBridgeDown(unit) && roadAt(unit, ON_ROAD) !== null;
}

/** For good: it holds its spot, or no open road leads on. */
const isStanding = ({ holding, pendingGoal, route }: LandUnit): boolean =>
  Boolean(holding ?? pendingGoal) && !route;

function lookAtUnit(unit: LandUnit, standing: readonly LandUnit[]): void {
  const { x, y, route } = unit;
  const last = seen.get(unit);
  if (!landAt(x, y) && !isOnBridge(unit) && !isOverBrook(unit)) note("in the water", unit);
  if (last && !last.leaps && !isNear(unit, last, FARTHEST)) note("jumped", unit);
  // Its land may have been built just now: then it drives off.
  const isInTheWay = unit.holding && !route && (isBuiltOver(unit, 0) || roadAt(unit, CARRIAGEWAY));
  const blocks = isInTheWay ? (last?.blocks ?? 0) + 1 : 0;
  if (blocks > PATIENCE) note("parks on a road or in a house", unit);
  const isHeldUp = !route || unit.fighting || unit.halted || route.i !== last?.i || !isNear(unit, last, 1);
  const stuck = isHeldUp ? 0 : last.stuck + (isBehindAnother(unit) ? QUEUE_SHARE : 1);
  if (stuck > PATIENCE) note("gets nowhere", unit);
  seen.set(unit, { x, y, stuck, blocks, i: route?.i ?? 0, leaps: unit.halfOnPlan === true });
  if (isStanding(unit) && standing.some((other) => other !== unit && isNear(unit, other, IN_EACH_OTHER)))
    note("stands in another one", unit);
}

function lookRound(): void {
  const units = (worldTargets as LandUnit[]).filter((unit) => isLandUnit(unit) && unit.alive && unit.moved);
  const standing = units.filter(isStanding);
  for (const unit of units) lookAtUnit(unit, standing);
  for (const hull of hulls) if (insideShore(hull.x, hull.y) && !hull.lake) note("hull on land", hull);
}

/** The process's own time, ms: a busy machine makes no difference. */
const ownTime = (): number => process.cpuUsage().user / 1000;

const pick = <T>(list: readonly T[], random: SeededRandom): T | undefined =>
  list[Math.floor(random.next() * list.length)];

/** Something happens round a point: a compound falls, a bridge is dropped, or somebody fires. */
function makeTrouble(at: Readonly<Point>, random: SeededRandom): void {
  const near = worldTargets.filter((target) => target.alive && isNear(target, at, 25_000));
  const dice = random.next();
  const victim = pick(
    near.filter(({ compound }) => compound === true),
    random,
  ) as Compound | undefined;
  if (dice < 0.3) victim?.parts.filter(({ alive }) => alive).forEach(killTarget);
  else if (dice < 0.45) {
    const bridge = pick(
      near.filter(({ type }) => type === "bridge"),
      random,
    ) as BridgeTarget | undefined;
    if (bridge) killTarget(bridge);
  } else {
    const shooter = pick(
      near.filter(({ type }) => type !== "bridge"),
      random,
    );
    if (shooter) reportDetection(shooter);
  }
}

function buildLandRound(at: Readonly<Point>): void {
  while (!terrainReadyNear(at.x, at.y, 15_000)) updateTerrainBuilds(at, 1000);
}

function soak(minutes: number, random: SeededRandom): void {
  seen = new Map();
  const times: number[] = [];
  let [place] = theaterManager.islands;
  for (let tick = 0; tick < minutes * MINUTE; tick++) {
    // A new sortie now and then, and another part of the land more often.
    if (tick % (20 * MINUTE) === 0) {
      startSortie();
      putInFlight(0, 0);
      seen.clear();
    }
    if (tick % (5 * MINUTE) === 0) {
      place = pick(theaterManager.islands, random)!;
      buildLandRound(place);
    }
    if (tick % (MINUTE / 2) === 0) makeTrouble(place, random);
    // The jet waits in the map's corner, where nobody stops to fight it.
    Object.assign(player, { x: 0, y: 0, health: player.maxHealth, fuel: player.maxFuel });
    const start = ownTime();
    flyOneTick();
    times.push(ownTime() - start);
    if (tick % LOOK_EVERY === 0) lookRound();
  }
  times.sort((a, b) => a - b);
  const units = (worldTargets as LandUnit[]).filter((unit) => unit.alive && unit.moved);
  const count = (is: (unit: LandUnit) => unknown): number => units.filter(is).length;
  console.log(
    `  ${units.length} moved: ${count(({ route }) => route)} drive, ${count(({ holding }) => holding)} hold, ` +
      `${count(({ pendingGoal }) => pendingGoal)} wait; a tick ${times[times.length >> 1].toFixed(2)} ms, ` +
      `one in a hundred ${times[Math.floor(times.length * 0.99)].toFixed(2)} ms`,
  );
}

const [minutes = "60", seed, difficulty] = process.argv.slice(2);
await bootWithoutScreen();
for (const theatre of seed ? [[seed, difficulty as DifficultyName] as const] : CAMPAIGNS) {
  console.log(theatre.join(", "));
  problems.clear();
  await startCampaign(...theatre);
  soak(Number(minutes), new SeededRandom(`${theatre[0]}-traffic`));
  for (const [problem, who] of problems)
    console.log(`  ${who.size} ${problem}: ${[...who].slice(0, 4).join("; ")}`);
  if (problems.size > 0) process.exitCode = 1;
}
process.exit();
