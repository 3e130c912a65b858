/**
 * How every ship and boat steers: slowly and seldom, as hulls do, clear of the coast ahead and of one another. Patrols
 * and taskings say where they want to go; this decides how they get there.
 */

import { between } from "../../core/chance.js";
import { HEADING_FRAMES } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { isOnLand } from "../../world/index.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { hulls, seaTick } from "./hulls.js";
import { COAST, SEP } from "./vessel-clearances.js";

const DEGREE = Math.PI / 180;
/** A hull holds its course while it is off by no more than this. */
const LEAST_TURN = 4 * DEGREE;
/** Its drawn headings. */
const FRAME = (2 * Math.PI) / HEADING_FRAMES;
/** Ticks from one look at the coast to the next. */
const LOOK_EVERY = 20;
/** Where the water ahead is looked at, world units. */
const LOOK_STEP = 400;
/** Ways round a coast are tried in these steps to either side. */
const SIDE_STEP = 15 * DEGREE;
const SIDE_STEPS = 12;
/** Other hulls nearer than this are steered clear of, world units. */
const HULL_LOOK = 1.5 * SEP;
/** How far hulls that are too close ease apart in a tick, and the share of what is missing, world units. */
const MOST_EASE = 0.6;
const EASE = 0.02;
/** A hull needs more room than its tightest circle. */
const ROOM = 1.5;

/** An angle the short way round, −π to π. */
function wrapped(angle: number): number {
  const turns = angle / (2 * Math.PI);
  return (turns - Math.round(turns)) * 2 * Math.PI;
}

/** Radius of the smallest circle that a hull sails at a speed, world units. */
export function vesselTurnR({ type }: Vessel, speed = 1): number {
  return (speed / HULL_KINDS[type].turnRate) * ROOM;
}

/** Turns a hull towards a map angle, clear of land and of other hulls. */
export function steerVessel(vessel: Vessel, wanted: number): void {
  vessel.hd ??= vessel.rotation ?? wanted;
  const off = wrapped(clearCourse(vessel, wanted) - vessel.hd);
  const { turnRate: rate, turnRest } = HULL_KINDS[vessel.type];
  if (vessel.turning) {
    if (Math.abs(off) <= rate) {
      vessel.turning = false;
      vessel.turnCool = turnRest;
    }
    turnBy(vessel, Math.abs(off) <= rate ? off : Math.sign(off) * rate);
  } else if (vessel.turnCool) vessel.turnCool--;
  else if (Math.abs(off) > LEAST_TURN) {
    vessel.turning = true;
    turnBy(vessel, Math.sign(off) * rate);
  }
}

function turnBy(vessel: Vessel, angle: number): void {
  vessel.hd = wrapped(vessel.hd! + angle);
  vessel.rotation = Math.round(vessel.hd / FRAME) * FRAME;
}

/** The wanted course, bent away from the nearest hull and round the coast ahead. */
function clearCourse(vessel: Vessel, wanted: number): number {
  const course = clearOfHulls(vessel, wanted);
  vessel.avoidAt ??= Math.floor(between(0, LOOK_EVERY));
  if ((seaTick.count + vessel.avoidAt) % LOOK_EVERY === 0) vessel.coastOff = roundCoast(vessel, course);
  return course + (vessel.coastOff ?? 0);
}

function clearOfHulls(vessel: Vessel, wanted: number): number {
  let nearest: Vessel | null = null;
  let least = HULL_LOOK ** 2;
  for (let i = 0; i < hulls.length; i++) {
    const other = hulls[i];
    const d2 = (vessel.x - other.x) ** 2 + (vessel.y - other.y) ** 2;
    if (d2 >= least || other === vessel) continue;
    nearest = other;
    least = d2;
  }
  if (!nearest) return wanted;
  const away = Math.atan2(vessel.y - nearest.y, vessel.x - nearest.x);
  const closeness = 1 - Math.sqrt(least) / HULL_LOOK;
  return wanted + wrapped(away - wanted) * Math.min(1, 0.4 + closeness);
}

/** How far a course must be bent for clear water ahead; back the way it came when there is none. */
function roundCoast(vessel: Vessel, course: number): number {
  if (isClear(vessel, course)) return 0;
  for (let step = 1; step <= SIDE_STEPS; step++) {
    if (isClear(vessel, course + step * SIDE_STEP)) return step * SIDE_STEP;
    if (isClear(vessel, course - step * SIDE_STEP)) return -step * SIDE_STEP;
  }
  return Math.PI;
}

const ahead: Point = { x: 0, y: 0 };

function isClear({ x, y }: Vessel, course: number): boolean {
  const cos = Math.cos(course);
  const sin = Math.sin(course);
  for (let away = LOOK_STEP; ; away = Math.min(COAST, away + LOOK_STEP)) {
    ahead.x = x + cos * away;
    ahead.y = y + sin * away;
    if (isOnLand(ahead)) return false;
    if (away === COAST) return true;
  }
}

/** Moves a hull on and eases it off those that are too close. */
export function moveVessel(vessel: Vessel, speed: number): void {
  const heading = vessel.hd ?? vessel.rotation ?? 0;
  vessel.x += speed * Math.cos(heading);
  vessel.y += speed * Math.sin(heading);
  for (let i = 0; i < hulls.length; i++) {
    const other = hulls[i];
    const dx = vessel.x - other.x;
    const dy = vessel.y - other.y;
    const away = Math.sqrt(dx * dx + dy * dy);
    if (away >= SEP || away <= 0.1) continue;
    const ease = Math.min(MOST_EASE, (SEP - away) * EASE);
    vessel.x += (dx / away) * ease;
    vessel.y += (dy / away) * ease;
  }
}
