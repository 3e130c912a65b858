/** How the aircraft that fly with the player are steered: each turns, banks and speeds up as its own speed lets it. */

import { speedTurnK } from "../core/constants.js";
import {
  bearingTo,
  fromFrame,
  type Point,
  type Pose,
  pointAlong,
  turnBetween,
  turnTowards,
} from "../core/geometry.js";
import { headingOffPeaks, slideOffPeaks, wallRoute } from "../flight/index.js";
import { TURN } from "./performance.js";

/** Bank in such a turn, degrees. */
const TURN_BANK = 60;
/** Shares of the way to the wanted bank and speed that a tick makes. */
const BANK_EASE = 0.12;
const SPEED_EASE = 0.04;

/**
 * Shares of the way that a tick makes into a detour round the peaks of the mountain wall, and back out of it: one peak
 * more or less ahead would otherwise throw it from one turn into the other.
 */
const DETOUR_EASE = { into: 0.08, out: 0.02 } as const;

/** Speeds are world units a tick; the bank is positive with the left wing down. */
export interface Mover extends Pose {
  speed: number;
  bank: number;
}

/** `detour`: how far off the heading that it wants it flies to pass the peaks, degrees. */
export interface Flyer extends Mover {
  detour: number;
}

/** The bank that goes with a turn, which is a share of the hardest, positive to the right. */
export const turnBank = (turn: number): number => -turn * TURN_BANK;

export function bankTo(flyer: Flyer, bank: number): void {
  flyer.bank += (bank - flyer.bank) * BANK_EASE;
}

/** The heading on which it gets past the peaks, nearest to the one that it wants. */
export function headingPastPeaks(flyer: Flyer, wanted: number): number {
  const detour = turnBetween(wanted, headingOffPeaks(flyer, wanted, flyer.speed));
  const isGrowing = Math.abs(detour) > Math.abs(flyer.detour);
  flyer.detour += (detour - flyer.detour) * (isGrowing ? DETOUR_EASE.into : DETOUR_EASE.out);
  return wanted + flyer.detour;
}

/**
 * One tick's steering towards a point, or towards the pass of the mountain wall that leads there; `effort`: how hard it
 * may turn, 1 unless it has to be harder.
 */
export function steerTo(flyer: Flyer, point: Readonly<Point>, speed: number, effort = 1): void {
  const way = wallRoute(flyer, point) ?? point;
  const hardest = TURN * effort * speedTurnK(flyer.speed);
  const turn = turnTowards(flyer, headingPastPeaks(flyer, bearingTo(flyer, way)), hardest);
  bankTo(flyer, turnBank(turn / hardest));
  flyer.speed += (speed - flyer.speed) * SPEED_EASE;
}

/** Far enough ahead to hold a heading by it, world units. */
const HORIZON = 3000;

/** The same towards a heading. */
export function steerAlong(flyer: Flyer, heading: number, speed: number, effort = 1): void {
  steerTo(flyer, pointAlong(flyer, heading, HORIZON), speed, effort);
}

/** Circles a point clockwise: it steers for the place on the circle that lies `lead` radians ahead of its own. */
export function circle(
  flyer: Flyer,
  { x, y }: Readonly<Point>,
  radius: number,
  lead: number,
  speed: number,
): void {
  const angle = Math.atan2(flyer.y - y, flyer.x - x) + lead;
  steerTo(flyer, { x: x + Math.cos(angle) * radius, y: y + Math.sin(angle) * radius }, speed);
  moveOn(flyer);
}

/** Flies one tick on, and never into the mountain wall. */
export function moveOn(flyer: Mover): void {
  const step = slideOffPeaks(flyer, fromFrame({ ahead: flyer.speed, right: 0 }, flyer.heading));
  flyer.x += step.x;
  flyer.y += step.y;
}
