/**
 * Finds the ways of all who were sent somewhere. A report sends dozens of units at once: they wait in a queue, and each
 * tick does a fraction of a millisecond's work on it. Whoever is bound for the same place shares one search.
 */

import { away, type Point } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { landOf } from "../network/lands.js";
import { lineLength } from "../network/lines.js";
import { type RoadPlace, seekRoad } from "../network/nearest-road.js";
import { layHighways } from "../network/network-roads.js";
import { roadsVersion } from "../network/road-network.js";
import { driveHalf } from "../orders/half-way.js";
import { sendOff, setOut } from "../orders/order-states.js";
import { type Approach, approachFrom, seekApproach } from "./across-networks.js";
import { driveByRoad, driveStraight } from "./plan-drive.js";

/** Goals this near each other are one place, world units. */
const SAME_PLACE = 1500;
/** So near the roads are no help, world units. */
const NEAR = 400;
/** The jet's view and its radar's sharp eye end before this, world units. */
const SEEN_FROM = 10_000;

/** A tasking waits for nobody who has to drive farther than this, which takes over ten minutes; world units. */
const LONGEST_DETOUR = 25_000;

const seekers = new Set<LandUnit>();
let work: Work | null = null;
/** Units that found no way, and the roads' version then: as long as that lasts, there is none. */
const stuck = new WeakMap<LandUnit, number>();
/** The same for units that can't get to any road from where they stand: wherever they are sent, nobody looks again. */
const roadless = new WeakMap<LandUnit, number>();

/** A new flown world: nobody of an older one looks for a way any more. */
export function forgetSeekers(): void {
  seekers.clear();
  work = null;
}

/** Sends a unit to a point: it drives as soon as a way is found, and waits as long as there is none. */
export function routeUnit(unit: LandUnit, x: number, y: number): void {
  sendOff(unit, x, y);
  stuck.delete(unit);
  seekers.add(unit);
}

/** No open road leads to where it is bound or, for a tasking's vehicle, none by which it would be there in time. */
export function isCutOff(unit: LandUnit): boolean {
  return Boolean(unit.pendingGoal) && stuck.has(unit);
}

/** Another try for a unit that waits. */
export function seekAgain(unit: LandUnit): void {
  if (stuck.get(unit) !== roadsVersion) seekers.add(unit);
}

/** One step of the planning, each tick. */
export function updateRoutePlanner(): void {
  if (!work) {
    if (seekers.size === 0) return;
    work = planNext();
  }
  if (work.next().done) work = null;
}

/** Takes the next in the queue out, with all who are bound for the same place. */
function nextGroup(): { goal: Point; units: LandUnit[] } | null {
  let goal: Point | null = null;
  const units: LandUnit[] = [];
  for (const unit of seekers) {
    const { pendingGoal } = unit;
    if (!unit.alive || !pendingGoal) {
      seekers.delete(unit);
      continue;
    }
    goal ??= pendingGoal;
    if ((pendingGoal.x - goal.x) ** 2 + (pendingGoal.y - goal.y) ** 2 > SAME_PLACE ** 2) continue;
    seekers.delete(unit);
    units.push(unit);
  }
  return goal && { goal, units };
}

/** The road by which a goal is reached; where water lies before all of them, the nearest, and everybody stops on it. */
function* seekGoal(goal: Point, land: string): Generator<WorkUnit, RoadPlace | null, void> {
  return (yield* seekRoad(goal, land)) ?? (yield* seekRoad(goal, land, undefined, { needsDryWay: false }));
}

function* planNext(): Work {
  const group = nextGroup();
  if (!group) return;
  yield* layHighways();
  const { goal, units } = group;
  const version = roadsVersion;
  const land = landOf(goal);
  const end = land ? yield* seekGoal(goal, land) : null;
  const approach = end && (yield* seekApproach(end));
  for (const unit of units) {
    // Land was built meanwhile, or a bridge found down: the search no longer holds.
    if (version !== roadsVersion) {
      seekers.add(unit);
      continue;
    }
    const to = unit.pendingGoal;
    if (!unit.alive || !to || seekers.has(unit)) continue;
    const route = land && landOf(unit) === land ? yield* planDrive(unit, to, land, approach) : null;
    if (route && !isTooLong(unit, route)) setOutBy(unit, route);
    else {
      stuck.set(unit, version);
      // Cut off, it has nowhere to fall back to: it heeds calls again.
      unit.retreat = false;
    }
    yield "go on";
  }
}

const isTooLong = ({ mission }: LandUnit, { pts }: VehicleRoute): boolean =>
  Boolean(mission) && lineLength(pts) > LONGEST_DETOUR;

function* seekEntry(unit: LandUnit, land: string): Generator<WorkUnit, RoadPlace | null, void> {
  if (roadless.get(unit) === roadsVersion) return null;
  const entry = yield* seekRoad(unit, land);
  if (!entry) roadless.set(unit, roadsVersion);
  return entry;
}

function* planDrive(
  unit: LandUnit,
  to: Point,
  land: string,
  approach: Approach | null,
): Generator<WorkUnit, VehicleRoute | null, void> {
  // Whoever has left the road for a spot far from it doesn't turn back to it.
  const isNear = away(unit, to) < Math.max(NEAR, approach?.ways.goal.d ?? 0);
  const straight = isNear ? driveStraight(unit, to) : null;
  if (straight) return straight;
  const entry = approach && (yield* seekEntry(unit, land));
  if (!entry) return driveStraight(unit, to);
  const way = yield* approachFrom(approach, entry);
  return way && driveByRoad(unit, way, to);
}

/** Who was on his way when the last sortie ended has half of it behind him, unless the player would see him jump. */
function setOutBy(unit: LandUnit, route: VehicleRoute): void {
  setOut(unit, route);
  stuck.delete(unit);
  roadless.delete(unit);
  const isSeen = away(unit, player) < SEEN_FROM;
  if (unit.halfOnPlan && !isSeen) driveHalf(unit, route);
  unit.halfOnPlan = false;
}
