/**
 * Who is on the roads and who stands beside them. Vehicles keep their distance: whoever comes up behind another one stays
 * there. So a column that stops, at a dropped bridge or anywhere else, never stands in itself.
 */

import type { Point } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { isLandUnit } from "../../../core/world/target-kinds.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit } from "../../../core/world/world-target.js";
import { enemyTick } from "../../enemy-tick.js";

/** From the jet, world units: farther off, nobody drives about without orders. */
const SEEN_FROM = 8000;
/** From middle to middle in a column, and across where two drive side by side, world units. */
const GAP = 60;
const LANE = 16;
/** From middle to middle where somebody crosses right in front, and across, world units. */
const CROSSING = 48;
const CROSSING_WIDTH = 28;
/** So far ahead a driver looks for whoever stands in his way, world units. */
const AHEAD = 120;
/** Whoever heads elsewhere by more is not of the same column, or comes the other way; cosines of 0.8 and 2.2 radians. */
const SAME_WAY = Math.cos(0.8);
const ONCOMING = Math.cos(2.2);
/** Again and again nobody gives way at a crossing for a moment, or four could wait for one another for ever; ms. */
const JAMS_END_EVERY = 4000;
const JAMS_END_FOR = 1000;

/** Who drives, who stands, burnt out or not, and how many ticks ago that was looked up. */
const traffic: LandUnit[] = [];
const standing: LandUnit[] = [];
/** Where each driver stands in the list of traffic, or stood when he last drove. */
const places = new WeakMap<LandUnit, number>();
const LOOK_EVERY = 15;
let lookedAgo = 0;
/**
 * Hundreds may drive at once, and each asks only for those near him. So the map is cut into columns, and of the drivers in
 * each the last is known, and who comes before whom; −1 where there is nobody. Far apart, two columns may share a place.
 */
const COLUMNS = 2048;
const last_c = new Int32Array(COLUMNS).fill(-1);
let before_i = new Int32Array(0);
/** Nobody drives farther until the next look; a column is as wide as anybody who matters can then be away. World units. */
const MOST_DRIVEN = 30;
const COLUMN = GAP + MOST_DRIVEN;
const columnOf = ({ x }: LandUnit): number => Math.floor(x / COLUMN) & (COLUMNS - 1);

/** Near enough to the jet for its pilot to see how it drives. */
export const isSeen = ({ x, y }: Readonly<Point>): boolean =>
  Math.abs(x - player.x) < SEEN_FROM && Math.abs(y - player.y) < SEEN_FROM;

/** On the move by an order, or free to drive about. */
function isDriving(unit: LandUnit): boolean {
  const { parked, halted, fighting, route, pendingGoal, road } = unit;
  if (halted || fighting) return false;
  return Boolean(route) || (!parked && typeof road === "number" && !pendingGoal && isSeen(unit));
}

/** Once a tick, before anybody drives. */
export function updateTraffic(): void {
  lookedAgo = (lookedAgo + 1) % LOOK_EVERY;
  if (lookedAgo > 0) return;
  traffic.length = standing.length = 0;
  for (const target of worldTargets) {
    if (!isLandUnit(target)) continue;
    if (target.alive && isDriving(target)) traffic.push(target);
    else standing.push(target);
  }
  last_c.fill(-1);
  if (before_i.length < traffic.length) before_i = new Int32Array(2 * traffic.length);
  for (let i = 0; i < traffic.length; i++) {
    places.set(traffic[i], i);
    const column = columnOf(traffic[i]);
    before_i[i] = last_c[column];
    last_c[column] = i;
  }
}

/** A driver's place in the list; −1 for whoever doesn't drive. */
function placeOf(unit: LandUnit): number {
  const place = places.get(unit) ?? -1;
  return traffic[place] === unit ? place : -1;
}

/** How far ahead of a unit a point lies. */
function howFarAhead({ x, y, heading }: LandUnit, at: Readonly<Point>): number {
  return (at.x - x) * Math.cos(heading) + (at.y - y) * Math.sin(heading);
}

/** How far to its right. */
function howFarRight({ x, y, heading }: LandUnit, at: Readonly<Point>): number {
  return (at.y - y) * Math.cos(heading) - (at.x - x) * Math.sin(heading);
}

/** By the way that both of them go, or each could wait for the other where two roads meet. */
function leads(other: LandUnit, unit: LandUnit, isFirst: boolean): boolean {
  if (Math.abs(howFarRight(unit, other)) >= LANE) return false;
  const ahead = howFarAhead(unit, other) - howFarAhead(other, unit);
  return ahead === 0 ? isFirst : ahead > 0;
}

function crosses(other: LandUnit, unit: LandUnit): boolean {
  const ahead = howFarAhead(unit, other);
  return ahead > 0 && ahead < CROSSING && Math.abs(howFarRight(unit, other)) < CROSSING_WIDTH;
}

/** Somebody drives right in front of a unit; of two in one place, or at one crossing, the first in the list drives on. */
export function isBehindAnother(unit: LandUnit): boolean {
  const own = columnOf(unit);
  for (let column = own - 1; column <= own + 1; column++)
    for (let i = last_c[column & (COLUMNS - 1)]; i >= 0; i = before_i[i])
      if (traffic[i] !== unit && isInWay(traffic[i], unit, i)) return true;
  return false;
}

function isInWay(other: LandUnit, unit: LandUnit, place: number): boolean {
  const { x, y, heading } = unit;
  if ((other.x - x) ** 2 + (other.y - y) ** 2 > GAP ** 2) return false;
  const own = placeOf(unit);
  if (own < 0) return false;
  const alike = Math.cos(heading - other.heading);
  if (alike > SAME_WAY) return leads(other, unit, place < own);
  // Where nobody sees them, whole columns set out at once: they needn't wait for each other at every corner.
  const givesWay = alike > ONCOMING && enemyTick.now % JAMS_END_EVERY > JAMS_END_FOR && isSeen(unit);
  return givesWay && crosses(other, unit) && (place < own || !crosses(unit, other));
}

/** It is a driver's turn to look for whoever stands or comes in his way: soon enough to drive round them. */
export const looksAhead = (unit: LandUnit): boolean => placeOf(unit) % LOOK_EVERY === lookedAgo;

function isAhead(other: LandUnit, unit: LandUnit): boolean {
  const isNear = Math.abs(other.x - unit.x) < AHEAD && Math.abs(other.y - unit.y) < AHEAD;
  return isNear && howFarAhead(unit, other) > 0;
}

export const standingAhead = (unit: LandUnit): LandUnit[] => standing.filter((other) => isAhead(other, unit));

const isOncoming = (other: LandUnit, unit: LandUnit): boolean =>
  Math.cos(unit.heading - other.heading) < ONCOMING;

export const comingTowards = (unit: LandUnit): LandUnit[] =>
  traffic.filter((other) => isAhead(other, unit) && isOncoming(other, unit));

/** Another one stands nearer than this to a point, world units. */
export function isOccupied({ x, y }: Readonly<Point>, room: number, unit: LandUnit): boolean {
  for (let i = 0; i < standing.length; i++) {
    const other = standing[i];
    const dx = other.x - x;
    const dy = other.y - y;
    if (Math.abs(dx) < room && dx * dx + dy * dy < room * room && other !== unit && other.alive) return true;
  }
  return false;
}
