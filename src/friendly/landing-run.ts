/**
 * The landing of an aircraft that lands by itself, on a runway or on the ship: a small pattern out to the gate and in
 * along the centre line, the final, the rollout or the wires, and the way to its stand. From the final on, a landing on
 * the ship is flown in her own frame, so that she may steam and turn meanwhile.
 *
 *   approach (out ⇄ intercept) → final → rollout → taxi → parked
 */

import { AIRPORT_TOUCHDOWN, AIRPORT_UPM } from "../core/airfields/airfield-scales.js";
import type { Airport } from "../core/airfields/airport.js";
import { runwayPoint } from "../core/airfields/airport-geometry.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import { bearingTo, headingDiff, type Point, type Pose, radians, turnTowards } from "../core/geometry.js";
import { IDLE_SPEED } from "../core/jet/speeds.js";
import { lerp } from "../core/numbers.js";
import {
  carrier,
  carrierApproachHeading,
  carrierLocalToWorld,
  carrierPivotWorld,
  worldToCarrierLocal,
} from "../core/ship/carrier.js";
import type { LandingPhase, LandingRun, Stand } from "../core/sortie/landing-run.js";
import { circleAt, TURN } from "./performance.js";
import { type Flyer, moveOn, steerTo } from "./steering.js";

/** Whoever comes this near to its landing place begins its run, world units. */
export const LANDING_BEGINS = 3.5 * PIXELS_PER_MILE;
/** Speeds on the final, in the pattern and on its last miles, units a tick. */
const APPROACH = IDLE_SPEED;
const PATTERN_SPEED = 9;
const GATE_SPEED = 7;
/** The final begins this far before the touchdown; nearer than the second it is too late for one. */
const FINAL_OUT = 2.5 * PIXELS_PER_MILE;
const FINAL_LATEST = 1.5 * PIXELS_PER_MILE;
const GATE_REACH = 150;
const SLOWED_FROM = 1500;
/** Off the centre line, world units, and off its heading, degrees: still lined up. */
const LINED_UP = { cross: 150, heading: 12 } as const;
/** A ship that dashes round a bend is never quite lined up with: near her this has to do. */
const NEARLY_LINED_UP = { cross: 500, heading: 25 } as const;
/** The turning circle at pattern speed: the pattern is as large as it needs. */
const TURN_R = circleAt(PATTERN_SPEED);
const TURN_IN = -FINAL_OUT - 4 * TURN_R;
const DOWNWIND = { along: -FINAL_OUT - 5 * TURN_R, cross: 2.2 * TURN_R } as const;
/** It steers for a point of the centre line so far ahead: the nearer the line, the nearer, as the ship turns hers away. */
const LOOK_AHEAD = { least: 900, most: 2.5 * TURN_R, perCross: 2 } as const;
/** On the final it slows down by so much a tick: from the gate's speed to its own in two seconds. */
const SLOWING = (GATE_SPEED - APPROACH) / 120;
/** Share of the bank kept each tick while the wings come level. */
const LEVELLING = 0.9;

/** World units a tick on the ground, and degrees a tick. */
const TAXI_SPEED = 1.2;
const DECK_TAXI_SPEED = 0.9;
const TAXI_TURN = 3;
/** The way off the runway, metres to its right and along it: the middle connector, the taxiway, the apron, a stand. */
const AIRFIELD_TAXI = [
  [0, 150],
  [62, 150],
  [62, 190],
  [88, 190],
  [100, 200],
  [128, 200],
] as const;
/** Ticks from the touchdown to the connector, slowing evenly to taxi speed. */
const ROLLOUT = Math.round(
  (2 * (AIRFIELD_TAXI[0][1] * AIRPORT_UPM - AIRPORT_TOUCHDOWN)) / (APPROACH + TAXI_SPEED),
);
/** The wires stop it after so many ticks, this share of the way to where the player's jet stops, and let go later. */
const TRAP = 100;
const TRAP_WAY = 0.45;
const OFF_THE_WIRE = 160;

/** Where a landing place is now: the ship steams on. */
export function landingPlace(ap: Airport | null): Readonly<Point> {
  return ap ?? carrierPivotWorld();
}

export function newLandingRun(ap: Airport | null): LandingRun {
  const nowhere = (): Point => ({ x: 0, y: 0 });
  return {
    ap,
    phase: "approach",
    t: 0,
    mode: null,
    side: 1,
    from: nowhere(),
    length: 0,
    p: 0,
    local: nowhere(),
    path: [],
    s: 0,
  };
}

/** Where the wheels will touch, and the landing heading. */
function findTouchdown(ap: Airport | null): Pose {
  if (ap) return { ...runwayPoint(ap, AIRPORT_TOUCHDOWN), heading: ap.heading };
  return { ...carrierLocalToWorld(carrier.deckTouchdown), heading: carrierApproachHeading() };
}

const place = (flyer: Flyer, { x, y }: Readonly<Point>): void => {
  flyer.x = x;
  flyer.y = y;
};

function approach(flyer: Flyer, run: LandingRun): void {
  const { x, y, heading } = findTouchdown(run.ap);
  const forwardX = Math.sin(radians(heading));
  const forwardY = -Math.cos(radians(heading));
  const along = (flyer.x - x) * forwardX + (flyer.y - y) * forwardY;
  const cross = (flyer.y - y) * forwardX - (flyer.x - x) * forwardY;
  const steerFor = (forward: number, right: number, speed: number): void => {
    const aim = {
      x: x + forwardX * forward - forwardY * right,
      y: y + forwardY * forward + forwardX * right,
    };
    steerTo(flyer, aim, speed);
  };
  const goOut = (): void => {
    run.mode = "out";
    run.side = cross >= 0 ? 1 : -1;
  };

  if (run.mode === null) goOut();
  if (along < TURN_IN) run.mode = "intercept";
  if (run.mode === "out") {
    steerFor(DOWNWIND.along, run.side * DOWNWIND.cross, PATTERN_SPEED);
    moveOn(flyer);
    return;
  }
  // The point ahead on the centre line leads it round onto the landing heading.
  const ahead = Math.min(LOOK_AHEAD.most, LOOK_AHEAD.least + LOOK_AHEAD.perCross * Math.abs(cross));
  steerFor(along + ahead, 0, along > -FINAL_OUT - SLOWED_FROM ? GATE_SPEED : PATTERN_SPEED);
  moveOn(flyer);
  if (along <= -FINAL_OUT - GATE_REACH) return;
  const isLate = along > -FINAL_LATEST;
  const gate = isLate && !run.ap ? NEARLY_LINED_UP : LINED_UP;
  if (Math.abs(cross) <= gate.cross && headingDiff(heading, flyer.heading) <= gate.heading)
    beginFinal(flyer, run);
  else if (isLate) goOut();
}

function beginFinal(flyer: Flyer, run: LandingRun): void {
  const { x, y } = findTouchdown(run.ap);
  const from = run.ap ? flyer : worldToCarrierLocal(flyer);
  run.from = { x: from.x, y: from.y };
  run.length = Math.hypot(x - flyer.x, y - flyer.y);
  run.s = 0;
  enter(run, "final");
}

function enter(run: LandingRun, phase: LandingPhase): void {
  run.phase = phase;
  run.t = 0;
}

/** The last degrees of the turn are eased, not snapped. */
function lineUp(flyer: Flyer, heading: number): void {
  turnTowards(flyer, heading, TURN);
  flyer.bank *= LEVELLING;
}

function final(flyer: Flyer, run: LandingRun): void {
  const { ap, from } = run;
  const target = findTouchdown(ap);
  lineUp(flyer, target.heading);
  flyer.speed = Math.max(APPROACH, flyer.speed - SLOWING);
  run.s += flyer.speed;
  run.p = Math.min(1, run.s / run.length);
  const to = ap ? target : carrier.deckTouchdown;
  const at = { x: lerp(from.x, to.x, run.p), y: lerp(from.y, to.y, run.p) };
  place(flyer, ap ? at : carrierLocalToWorld(at));
  if (run.p === 1) enter(run, "rollout");
}

function rollout(flyer: Flyer, run: LandingRun): void {
  lineUp(flyer, findTouchdown(run.ap).heading);
  run.t++;
  if (run.ap) {
    const rolled = APPROACH * run.t - ((APPROACH - TAXI_SPEED) * run.t ** 2) / (2 * ROLLOUT);
    place(flyer, runwayPoint(run.ap, AIRPORT_TOUCHDOWN + rolled));
    flyer.speed = lerp(APPROACH, TAXI_SPEED, run.t / ROLLOUT);
  } else {
    const { deckTouchdown, deckSpot } = carrier;
    const left = 1 - Math.min(1, run.t / TRAP);
    const way = TRAP_WAY * (1 - left * left);
    run.local.x = lerp(deckTouchdown.x, deckSpot.x, way);
    run.local.y = lerp(deckTouchdown.y, deckSpot.y, way);
    place(flyer, carrierLocalToWorld(run.local));
    flyer.speed = APPROACH * left;
  }
  if (run.t >= (run.ap ? ROLLOUT : OFF_THE_WIRE)) beginTaxi(flyer, run);
}

function beginTaxi(flyer: Flyer, run: LandingRun): void {
  const { ap, local } = run;
  run.path = ap
    ? AIRFIELD_TAXI.map(([cross, along]) => runwayPoint(ap, along * AIRPORT_UPM, cross * AIRPORT_UPM))
    : [{ ...local }, ...carrier.wingTaxi];
  run.s = 0;
  flyer.speed = ap ? TAXI_SPEED : DECK_TAXI_SPEED;
  enter(run, "taxi");
}

function taxi(flyer: Flyer, run: LandingRun): void {
  const { ap, path, local } = run;
  run.s += flyer.speed;
  let left = run.s;
  for (let leg = 1; leg < path.length; leg++) {
    const from = onMap(ap, path[leg - 1]);
    const to = onMap(ap, path[leg]);
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    const isLast = leg === path.length - 1;
    if (left > length && !isLast) {
      left -= length;
      continue;
    }
    const share = length > 0 ? Math.min(1, left / length) : 1;
    local.x = lerp(path[leg - 1].x, path[leg].x, share);
    local.y = lerp(path[leg - 1].y, path[leg].y, share);
    place(flyer, onMap(ap, local));
    const isThere = isLast && share === 1;
    turnTowards(flyer, bearingTo(from, to), isThere ? 180 : TAXI_TURN);
    if (isThere) enter(run, "parked");
    return;
  }
}

function onMap(ap: Airport | null, point: Readonly<Point>): Point {
  return ap ? point : carrierLocalToWorld(point);
}

const PHASES: Readonly<Record<LandingPhase, (flyer: Flyer, run: LandingRun) => void>> = {
  approach,
  final,
  rollout,
  taxi,
  parked: () => {},
};

/** One tick of the landing. It flies the aircraft, whose own tick does nothing else with its place meanwhile. */
export function updateLandingRun(flyer: Flyer, run: LandingRun): void {
  PHASES[run.phase](flyer, run);
}

/** Where it stands after its landing. */
export function standAfter({ ap, local }: LandingRun, heading: number): Stand {
  return { ap, x: local.x, y: local.y, heading: ap ? heading : heading - carrier.heading };
}
