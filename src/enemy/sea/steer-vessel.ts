/**
 * How every ship and boat steers: slowly and seldom, as hulls do, clear of the coast ahead and of one another. Patrols
 * and taskings say where they want to go; this decides how they get there.
 */

import { between } from "../../core/chance.js";
import { HEADING_FRAMES } from "../../core/constants.js";
import { angleBetween, DEGREE } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { Vessel } from "../../core/world/world-target.js";
import { lookAtCoast } from "./coast-look.js";
import { lookAtHulls, SLOWEST } from "./give-way.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { hulls, seaTick } from "./hulls.js";
import { SEP } from "./vessel-clearances.js";

/** A hull holds its course while it is off by no more than this. */
const LEAST_TURN = 4 * DEGREE;
/** Its drawn headings. */
const FRAME = (2 * Math.PI) / HEADING_FRAMES;
/** Ticks from one look at the coast to the next. */
const LOOK_EVERY = 20;
/** How much faster or slower a hull sails to get clear of one that is too close, and its share of what is missing, world units. */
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

/** The wanted course, bent round the coast ahead and clear of other hulls. */
function clearCourse(vessel: Vessel, wanted: number): number {
  vessel.avoidAt ??= Math.floor(between(0, LOOK_EVERY));
  vessel.helm ??= { course: wanted, wanted, speed: 0, isEvading: false, isSlow: false };
  if ((seaTick.count + vessel.avoidAt) % LOOK_EVERY === 0) {
    lookAtHulls(vessel, lookAtCoast(vessel, wanted));
  }
  return vessel.helm.isEvading ? vessel.helm.course : wanted + (vessel.coastOff ?? 0);
}

/** Headed for land close by, a hull slows down by and by to a share of its speed: so it turns in little room. */
const SLOWING = 0.01;

function paceOf(vessel: Vessel): number {
  const { pace = 1 } = vessel;
  const isSlowing = vessel.isBeforeLand || vessel.helm?.isSlow;
  vessel.pace = isSlowing ? Math.max(SLOWEST, pace - SLOWING) : Math.min(1, pace + SLOWING);
  return vessel.pace;
}

/** Moves a hull on. With another one too close it hurries or hangs back; it never slides sideways. */
export function moveVessel(vessel: Vessel, speed: number): void {
  const cos = Math.cos(vessel.hd);
  const sin = Math.sin(vessel.hd);
  if (vessel.helm) vessel.helm.speed = speed;
  const step = speed * paceOf(vessel);
  let ease = 0;
  for (let i = 0; i < hulls.length; i++) {
    const dx = vessel.x - hulls[i].x;
    const dy = vessel.y - hulls[i].y;
    const d2 = dx * dx + dy * dy;
    if (d2 >= SEP * SEP || d2 === 0) continue;
    const away = Math.sqrt(d2);
    ease += ((SEP - away) * EASE * (dx * cos + dy * sin)) / away;
  }
  const way = Math.max(SLOWEST * step, step + clamp(ease, -MOST_EASE, MOST_EASE));
  vessel.x += way * cos;
  vessel.y += way * sin;
}
