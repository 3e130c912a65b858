/**
 * A hull's look at the coast: how far its course must be bent for clear water ahead, and to which side it can turn onto
 * that. Once it has begun to go round a coast on one side it stays on it, or it would sail to and fro before it.
 */

import { angleBetween } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { isOnLand } from "../../world/index.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { COAST } from "./vessel-clearances.js";

/** Places at which the water ahead is looked at, as far as hulls look. */
const LOOKS = 6;
/** Ways round a coast are tried in these steps to either side, radians. */
const SIDE_STEP = Math.PI / 12;
const SIDE_STEPS = 12;

/** Land within so many of them slows a hull down. */
const NEAR_LOOKS = 4;

/** Clear water ahead, for the whole breadth that a hull needs. */
function isClear({ x, y, type }: Vessel, course: number, looks = LOOKS): boolean {
  const cos = Math.cos(course);
  const sin = Math.sin(course);
  const { margin } = HULL_KINDS[type];
  for (let look = 1; look <= looks; look++)
    for (let side = -margin; side <= margin; side += margin) {
      const away = (look * COAST) / LOOKS;
      if (isOnLand({ x: x + cos * away - sin * side, y: y + sin * away + cos * side })) return false;
    }
  return true;
}

/** How far a course must be bent; back the way it came when there is no clear water at all. */
function roundCoast(vessel: Vessel, course: number): number {
  if (isClear(vessel, course)) return 0;
  const side = Math.sign(vessel.coastOff ?? 0);
  if (side !== 0)
    for (let step = 1; step < SIDE_STEPS; step++)
      if (isClear(vessel, course + side * step * SIDE_STEP)) return side * step * SIDE_STEP;
  for (let step = 1; step <= SIDE_STEPS; step++) {
    if (isClear(vessel, course + step * SIDE_STEP)) return step * SIDE_STEP;
    if (isClear(vessel, course - step * SIDE_STEP)) return -step * SIDE_STEP;
  }
  return Math.PI;
}

/** True when a hull can turn by an angle without heading for land on the way. */
function isOpenTurn(vessel: Vessel, angle: number): boolean {
  const step = Math.sign(angle) * SIDE_STEP;
  for (let turned = step; Math.abs(turned) < Math.abs(angle); turned += step)
    if (!isClear(vessel, vessel.hd + turned)) return false;
  return true;
}

/** True when a hull can turn onto a course the shorter way and finds clear water there. */
export const isOpenCourse = (vessel: Vessel, course: number): boolean =>
  isClear(vessel, course) && isOpenTurn(vessel, angleBetween(vessel.hd, course));

/** Takes a hull's bearings on the coast; the answer is the course that it would like to sail, bent round that. */
export function lookAtCoast(vessel: Vessel, wanted: number): number {
  vessel.coastOff = roundCoast(vessel, wanted);
  const course = wanted + vessel.coastOff;
  const turn = angleBetween(vessel.hd, course);
  const longWay = turn - Math.sign(turn) * 2 * Math.PI;
  const takesLongWay = !isOpenTurn(vessel, turn) && isOpenTurn(vessel, longWay);
  vessel.coastTurn = takesLongWay ? Math.sign(longWay) : 0;
  // Headed for land, nobody waits until the next turn is due.
  if (vessel.turnCool && !isClear(vessel, vessel.hd)) vessel.turnCool = 0;
  vessel.isBeforeLand = !isClear(vessel, vessel.hd, NEAR_LOOKS);
  return course;
}
