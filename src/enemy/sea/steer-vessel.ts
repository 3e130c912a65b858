/**
 * How every ship and boat steers: slowly and seldom, as hulls do, clear of the coast ahead and of one another. Patrols
 * and taskings say where they want to go; this decides how they get there.
 */

import { between } from "../../core/chance.js";
import { HEADING_FRAMES } from "../../core/constants.js";
import { angleBetween, DEGREE } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { lookAtCoast } from "./coast-look.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { hulls, seaTick } from "./hulls.js";
import { SEP } from "./vessel-clearances.js";

/** A hull holds its course while it is off by no more than this. */
const LEAST_TURN = 4 * DEGREE;
/** Its drawn headings. */
const FRAME = (2 * Math.PI) / HEADING_FRAMES;
/** Ticks from one look at the coast to the next. */
const LOOK_EVERY = 20;
/** Other hulls nearer than this are steered clear of, world units. */
const HULL_LOOK = 1.5 * SEP;
/** How far hulls that are too close ease apart in a tick, and the share of what is missing, world units. */
const MOST_EASE = 0.6;
const EASE = 0.02;
/** A hull needs more room than its tightest circle. */
const ROOM = 1.5;

/** Radius of the smallest circle that a hull sails at a speed, world units. */
export function vesselTurnR({ type }: Vessel, speed = 1): number {
  return (speed / HULL_KINDS[type].turnRate) * ROOM;
}

/** Turns a hull towards a map angle, clear of land and of other hulls. */
export function steerVessel(vessel: Vessel, wanted: number): void {
  const off = angleBetween(vessel.hd, clearCourse(vessel, wanted));
  const side = vessel.coastTurn || Math.sign(off);
  const { turnRate: rate, turnRest } = HULL_KINDS[vessel.type];
  if (vessel.turning) {
    if (Math.abs(off) <= rate) {
      vessel.turning = false;
      vessel.turnCool = turnRest;
    }
    turnBy(vessel, Math.abs(off) <= rate ? off : side * rate);
  } else if (vessel.turnCool) vessel.turnCool--;
  else if (Math.abs(off) > LEAST_TURN) {
    vessel.turning = true;
    turnBy(vessel, side * rate);
  }
}

function turnBy(vessel: Vessel, angle: number): void {
  vessel.hd = angleBetween(0, vessel.hd + angle);
  vessel.rotation = Math.round(vessel.hd / FRAME) * FRAME;
}

/** The wanted course, bent away from the nearest hull and round the coast ahead. */
function clearCourse(vessel: Vessel, wanted: number): number {
  const course = clearOfHulls(vessel, wanted);
  vessel.avoidAt ??= Math.floor(between(0, LOOK_EVERY));
  if ((seaTick.count + vessel.avoidAt) % LOOK_EVERY === 0) lookAtCoast(vessel, course);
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
  return wanted + angleBetween(wanted, away) * Math.min(1, 0.4 + closeness);
}

/** Headed for land close by, a hull slows down by and by to a share of its speed: so it turns in little room. */
const SLOWEST = 0.3;
const SLOWING = 0.01;

function paceOf(vessel: Vessel): number {
  const { pace = 1, isBeforeLand } = vessel;
  vessel.pace = isBeforeLand ? Math.max(SLOWEST, pace - SLOWING) : Math.min(1, pace + SLOWING);
  return vessel.pace;
}

/** Moves a hull on and eases it off those that are too close. */
export function moveVessel(vessel: Vessel, speed: number): void {
  const heading = vessel.hd;
  const step = speed * paceOf(vessel);
  vessel.x += step * Math.cos(heading);
  vessel.y += step * Math.sin(heading);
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
