/**
 * The enemy's command: what it learns of us, and whom it sends. Every shot gives its firer's place away to it, and it
 * notices when one of its compounds falls.
 */

import { gameState } from "../core/campaign/game-state.js";
import { between } from "../core/chance.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import { away, type Point } from "../core/geometry.js";
import { warTime } from "../core/time/clock.js";
import type { Island } from "../core/world/island.js";
import { isBandit, kindOf } from "../core/world/target-kinds.js";
import { worldTargets } from "../core/world/world-lists.js";
import {
  type Compound,
  type EnemyFighter,
  isBridge,
  isPart,
  type LandUnit,
  type Vessel,
  type WorldTarget,
} from "../core/world/world-target.js";
import { theaterManager, whoseAirspace, whoseLand } from "../theatre/index.js";
import { isOnLand } from "../world/index.js";
import { shelterRows } from "./air/shelters.js";
import { dropWithBridge } from "./roads/driving/fallen-with-bridge.js";
import { islandsOf, landKey, landOf } from "./roads/network/lands.js";
import { gatherRound, isMobile, retreat } from "./roads/orders/muster.js";
import { LISTS } from "./roads/orders/sector-handover.js";
import { sendTo } from "./roads/orders/send-units.js";
import { isCutOff } from "./roads/routes/route-planner.js";
import { hulls } from "./sea/hulls.js";
import { neighboursOf } from "./sectors.js";

/** Between two reports of one unit, and before land units are sent to the same spot again, ms. */
const REPORT_HOLD = 20_000;
/** Who has called for help is fought for so long at least, ms. */
const FIGHT_LASTS = 60_000;
/** Side of a spot, and how near to a caller its helpers stand, world units. */
const SPOT = 1500;
/** Between two calls of jets; how long they circle where they were sent; how long shelters stay awake, ms. */
const JET_HOLD = 120_000;
const VECTOR_MS = 180_000;
const ALERT_MS = 60_000;
const JETS_CALLED = 2;
/** Who hears a call, world units. */
const JET_REACH = 40 * PIXELS_PER_MILE;
const HULL_REACH = 10 * PIXELS_PER_MILE;
const REPORT_REACH = 10 * PIXELS_PER_MILE;
const COMPOUND_REACH = 20 * PIXELS_PER_MILE;
/** Hulls make for a spot of their own this near to the one that called, world units. */
const HULL_SPREAD = 300;
/** With this share of its compounds lost a sector is given up. */
const LOST_SHARE = 0.7;

/** Land units that are free to be sent, and near enough to a point, on a land; on every land without one. */
function unitsWithin(at: Readonly<Point>, reach: number, land: string | null): LandUnit[] {
  const units: LandUnit[] = [];
  for (const island of land ? islandsOf(land) : theaterManager.islands)
    for (const list of LISTS)
      for (const unit of island[list])
        if (isMobile(unit) && !unit.retreat && away(unit, at) <= reach) units.push(unit);
  return units;
}

/** A shot gives its firer away: jets, hulls or land units come to the spot. */
export function reportDetection(shooter: WorldTarget): void {
  if (shooter.mission || warTime() - (shooter.reportedAt ?? -Infinity) < REPORT_HOLD) return;
  shooter.reportedAt = warTime();
  const { answer } = shooter as LandUnit;
  if (answer) answer.at = warTime();
  callJets(shooter);
  if (kindOf(shooter).place === "sea") callHulls(shooter as Vessel);
  else if (gameState.roadNet && isOnLand(shooter)) callLandUnits(shooter);
}

/** Only those on the same water can come. */
function callHulls(caller: Vessel): void {
  for (const hull of hulls) {
    if (hull === caller || hull.mission || hull.onTask) continue;
    if (Boolean(hull.lake) !== Boolean(caller.lake)) continue;
    if (away(hull, caller) > HULL_REACH) continue;
    const spread = (): number => between(-HULL_SPREAD, HULL_SPREAD);
    hull.seaGoal = { x: caller.x + spread(), y: caller.y + spread() };
  }
}

/** Every spot from which somebody has lately fired, and when land units were sent there, ms. */
const calls = new Map<string, Point & { at: number }>();

/** True once for a spot, until its hold is over. */
function isNewSpot({ x, y }: Readonly<Point>): boolean {
  const at = warTime();
  for (const [spot, call] of calls) if (at - call.at > FIGHT_LASTS) calls.delete(spot);
  const spot = `${Math.round(x / SPOT)},${Math.round(y / SPOT)}`;
  const last = calls.get(spot);
  if (last && at - last.at <= REPORT_HOLD) return false;
  calls.set(spot, { x, y, at });
  return true;
}

/** Looking for everybody's spot takes a while: when a dozen guns open fire at once, their calls are answered in turn. */
const CALL_GAP = 10;
const waiting: WorldTarget[] = [];
let landCalledAt = -Infinity;

/** Once a tick. */
export function answerNextCall(): void {
  const caller = waiting.shift();
  // It may belong to a world that is gone.
  if (caller && worldTargets.includes(caller)) callLandUnits(caller);
}

/** Somebody beside it has just called. */
const isFightAt = (spot: Readonly<Point>): boolean =>
  [...calls.values()].some((call) => warTime() - call.at < FIGHT_LASTS && away(call, spot) < SPOT);

/**
 * On its way to a spot beside the caller, or there: it needs no new order. Nor does one that is bound for somebody nearer,
 * or stands by there while he still fires: where several do, a column would turn round at each call.
 */
function isAnswering(unit: LandUnit, caller: Readonly<Point>): boolean {
  const spot = unit.pendingGoal ?? unit.goal ?? unit.holding;
  if (!unit.answer || !spot || isCutOff(unit)) return false;
  if (away(spot, caller) < SPOT) return true;
  return away(unit, spot) < away(unit, caller) && (spot !== unit.holding || isFightAt(spot));
}

function callLandUnits(caller: WorldTarget): void {
  if (warTime() - landCalledAt < CALL_GAP) {
    waiting.push(caller);
    return;
  }
  if (!isNewSpot(caller)) return;
  landCalledAt = warTime();
  const near = unitsWithin(caller, REPORT_REACH, landOf(caller));
  const free = near.filter((unit) => unit !== caller && !unit.fighting);
  const coming = free.filter((unit) => isAnswering(unit, caller));
  const called = free.filter((unit) => !coming.includes(unit));
  sendTo(called, caller.x, caller.y);
  for (const unit of free) if (unit.pendingGoal || coming.includes(unit)) unit.answer = { at: warTime() };
}

/** When jets were last sent anywhere, ms. */
let jetsCalledAt = -Infinity;

/** Names of the sectors whose fighters may answer there. */
const reachOf = (sector: Island): Set<string> =>
  new Set([sector, ...neighboursOf(sector)].map(({ name }) => name));

/** On patrol and without anything better to do. */
function isFreeFighter(target: WorldTarget): target is EnemyFighter {
  if (!isBandit(target) || !target.alive || target.mission) return false;
  return !target.ground && !target.raid && !target.isEngaging;
}

/** The nearest fighters in the air fly there, and the sector's shelters wake. */
function callJets(spot: Readonly<Point>): void {
  const { x, y } = spot;
  const at = warTime();
  const sector = at - jetsCalledAt < JET_HOLD ? null : whoseAirspace(spot);
  if (!sector) return;
  const reach = reachOf(sector);
  const near = (fighter: EnemyFighter): boolean =>
    away(fighter, spot) < JET_REACH && reach.has(whoseAirspace(fighter)?.name ?? "");
  const jets = worldTargets.filter(isFreeFighter).filter(near);
  jets.sort((a, b) => away(a, spot) - away(b, spot));
  for (const jet of jets.slice(0, JETS_CALLED)) jet.vector = { x, y, until: at + VECTOR_MS };
  const rows = shelterRows(sector).filter(({ parts }) => parts.length > 0);
  for (const row of rows) Object.assign(row, { alertUntil: at + ALERT_MS, vector: { x, y } });
  if (jets.length + rows.length > 0) jetsCalledAt = at;
}

/** Compounds whose loss has been answered, and sectors that have been given up. */
const answered = new WeakSet<Compound>();
const givenUp = new WeakSet<Island>();

/** The enemy's answer to a kill: units gather round a lost compound, and fall back once most of a sector is lost. */
export function onKill(target: WorldTarget): void {
  if (isBridge(target)) dropWithBridge(target);
  if (!gameState.roadNet || !isPart(target) || target.mission) return;
  const { compound } = target;
  if (compound.alive || answered.has(compound)) return;
  answered.add(compound);
  const sector = whoseLand(compound);
  gatherRound(compound, unitsWithin(compound, COMPOUND_REACH, sector && landKey(sector)));
  // Nobody can drive away from a sea island.
  if (!sector?.landmass || givenUp.has(sector) || !isLost(sector)) return;
  givenUp.add(sector);
  retreat(sector);
}

function isLost({ structures }: Island): boolean {
  const placed = structures.filter(({ unplaced }) => !unplaced);
  return placed.filter(({ alive }) => !alive).length >= LOST_SHARE * placed.length;
}

/** For the developers' menu: sends the nearest free units there by road; how many go. */
export function sendNearestUnits(x: number, y: number, count = 5): number {
  const free = unitsWithin({ x, y }, Infinity, landOf({ x, y }));
  const nearest = free.sort((a, b) => away(a, { x, y }) - away(b, { x, y })).slice(0, count);
  for (const unit of nearest) unit.answer = null;
  return sendTo(nearest, x, y);
}
