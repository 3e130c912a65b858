/**
 * How a hull keeps clear of the others, as seamen do: it compares everybody's way ahead, and alters its own course early,
 * clearly and rather to starboard until the others are past. Who has the right of way holds on until it gets close.
 */

import { angleBetween, DEGREE } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { isOpenCourse } from "./coast-look.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { hulls } from "./hulls.js";
import { SEP } from "./vessel-clearances.js";

/** The ways ahead are compared at so many moments, so many ticks apart. */
const MOMENTS = 20;
const MOMENT = 120;
/** Nobody farther off comes close in that time, world units: both sail at 1.3 at most. */
const REACH = 2.6 * MOMENTS * MOMENT;
/** Hulls pass each other at this distance, world units. */
const ROOM = 1.3 * SEP;
/** Who has the right of way minds only so many moments. */
const LAST_MOMENTS = 7;
/** Courses are tried in these steps to either side, radians. */
const STEP = 20 * DEGREE;
const STEPS = 7;
/** The share of its speed that a hull keeps when it slows down. */
export const SLOWEST = 0.3;
/** What it costs to turn by a step to starboard, to port, or to stay on the course that it evades on; and to slow down. */
const STARBOARD = 1;
const PORT = 1.6;
const HELD = 0.2;
const SLOW = 5;
/** What a moment in the very place of another hull would cost; at the distance to keep it costs nothing. */
const CLOSE = 20;
/** An overtaker comes from farther aft than this; who meets a hull head-on is this near to dead ahead of it. */
const ABAFT = 112.5 * DEGREE;
const AHEAD = 10 * DEGREE;

/** Where a hull will be: x and y at each moment. */
type Way = Float64Array;
/** A way that another hull may take, and how many of its moments one has to mind. */
interface OthersWay {
  way: Way;
  moments: number;
}

/** World units a tick; a hull that nobody has moved yet lies still. */
const speedOf = ({ helm, pace = 1 }: Vessel): number => (helm ? helm.speed * pace : 0);

/** Where a hull will be if it turns onto a course, to a given side or (0) the shorter way. */
function lookAhead(vessel: Vessel, course: number, side: number, speed: number): Way {
  const way = new Float64Array(2 * MOMENTS);
  let { x, y } = vessel;
  let heading = vessel.hd;
  const most = HULL_KINDS[vessel.type].turnRate * MOMENT;
  for (let i = 0; i < way.length; i += 2) {
    const off = angleBetween(heading, course);
    const turn = Math.abs(off) <= most ? off : (side || Math.sign(off)) * most;
    x += speed * MOMENT * Math.cos(heading + turn / 2);
    y += speed * MOMENT * Math.sin(heading + turn / 2);
    heading += turn;
    way[i] = x;
    way[i + 1] = y;
  }
  return way;
}

/**
 * True when the other one has to keep clear: it overtakes, or it has this one on its starboard side. What both would like
 * to sail decides, so that nobody is rid of his duty as soon as he has begun to turn.
 */
function hasRightOfWay(vessel: Vessel, other: Vessel): boolean {
  if (speedOf(other) === 0) return false;
  const bearing = Math.atan2(other.y - vessel.y, other.x - vessel.x);
  const toOther = angleBetween(vessel.helm!.wanted, bearing);
  const fromOther = angleBetween(other.helm!.wanted, bearing + Math.PI);
  return Math.abs(fromOther) <= ABAFT && (Math.abs(toOther) > ABAFT || toOther < -AHEAD);
}

/** The ways that all who may come close will take. */
function lookAbout(vessel: Vessel): OthersWay[] {
  const ways: OthersWay[] = [];
  for (const other of hulls) {
    const dx = other.x - vessel.x;
    const dy = other.y - vessel.y;
    if (other === vessel || dx * dx + dy * dy > REACH * REACH) continue;
    const moments = hasRightOfWay(vessel, other) ? LAST_MOMENTS : MOMENTS;
    const { helm } = other;
    const expectOn = (course: number): void => {
      ways.push({ way: lookAhead(other, course, other.coastTurn ?? 0, speedOf(other)), moments });
    };
    expectOn(helm?.wanted ?? 0);
    // It may go back to that at any time: if each counted on the other's evading, both would turn to and fro.
    if (helm?.isEvading) expectOn(helm.course);
  }
  return ways;
}

/** What it costs that a hull's own way leads near the others. */
function riskOn(own: Way, others: readonly OthersWay[]): number {
  let risk = 0;
  for (const { way, moments } of others) {
    for (let i = 0; i < 2 * moments; i += 2) {
      const dx = own[i] - way[i];
      const dy = own[i + 1] - way[i + 1];
      const d2 = dx * dx + dy * dy;
      if (d2 < ROOM * ROOM) risk += CLOSE * (1 - Math.sqrt(d2) / ROOM) ** 2;
    }
  }
  return risk;
}

/** Looks for the best course past the others, near the one that a hull would like to sail. */
export function lookAtHulls(vessel: Vessel, wanted: number): void {
  const helm = vessel.helm!;
  const { isEvading: wasEvading, course: held, speed } = helm;
  Object.assign(helm, { wanted, course: wanted, isEvading: false, isSlow: false });
  const others = lookAbout(vessel);
  let least = riskOn(lookAhead(vessel, wanted, vessel.coastTurn ?? 0, speed), others);
  if (least === 0) return;

  const consider = (course: number, effort: number): void => {
    for (const isSlow of [false, true]) {
      const most = least - effort - (isSlow ? SLOW : 0);
      if (most <= 0) return;
      const risk = riskOn(lookAhead(vessel, course, 0, isSlow ? speed * SLOWEST : speed), others);
      if (risk >= most || (course !== wanted && !isOpenCourse(vessel, course))) continue;
      least += risk - most;
      Object.assign(helm, { course, isSlow, isEvading: course !== wanted });
    }
  };
  if (wasEvading) consider(held, (HELD * Math.abs(angleBetween(wanted, held))) / STEP);
  consider(wanted, 0);
  for (let step = 1; step <= STEPS; step++) {
    consider(wanted + step * STEP, step * STARBOARD);
    consider(wanted - step * STEP, step * PORT);
  }
  if (!helm.isEvading) return;
  vessel.coastTurn = 0;
  // Nobody waits for the next turn when another hull is in the way.
  if (helm.course !== held) vessel.turnCool = 0;
}
