/** A fighter's way from its shelter into the air: it taxies to the runway, lines up, rolls and climbs out. */

import type { Airport } from "../../core/airfields/airport.js";
import { runwayCoords, runwayPoint } from "../../core/airfields/airport-geometry.js";
import { COMPOUND_UPM, SHADOW_OFFSET } from "../../core/constants.js";
import { bearingTo, headingDiff, type Point, pointAlong, turnTo, turnTowards } from "../../core/geometry.js";
import { eased } from "../../core/numbers.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Compound, CompoundPart, EnemyFighter, GroundRun } from "../../core/world/world-target.js";
import { terrainLiftAt } from "../../world/index.js";
import { ownSpeed } from "./speeds.js";

/** World units a tick: taxiing, and from where on it lifts off. */
const TAXI = 1.4;
const LIFT_AT = 5.5;
/** Gained each tick of the roll and the climb, up to its own speed in flight. */
const ROLL_ACCEL = 0.04;
/** Degrees a tick. */
const TURN = 4;
/** It rolls once its nose is this near the runway's heading, degrees. */
const LINED_UP = 0.5;
const CLIMB_TICKS = 300;
/** Between two on the taxiway, and behind one on the runway, world units. */
const TAXI_ROOM = 130;
const RUNWAY_ROOM = 450;
/** It keeps its wings level over the first share of its climb. */
const LEVEL_UNTIL = 0.3;
/** A shelter's door lies this far before its middle, and the lane that its row shares this far before the row's, metres. */
const DOOR_M = 20;
const LANE_M = 30;

/** A point of a row's own plan, metres from its middle, on the map. */
function rowPoint({ x, y, rot }: Compound, lx: number, ly: number): Point {
  const cos = Math.cos(rot) * COMPOUND_UPM;
  const sin = Math.sin(rot) * COMPOUND_UPM;
  return { x: x + lx * cos - ly * sin, y: y + lx * sin + ly * cos };
}

/** Out of the door, along the lane, through the gate and down the taxiway onto the runway's centre line. */
function taxiPath(shelter: CompoundPart, row: Compound, airfield: Airport, along: number): Point[] {
  const door = {
    x: shelter.x + Math.cos(shelter.front) * DOOR_M * COMPOUND_UPM,
    y: shelter.y + Math.sin(shelter.front) * DOOR_M * COMPOUND_UPM,
  };
  const gate = row.gate ?? rowPoint(row, 0, LANE_M);
  return [
    door,
    rowPoint(row, shelter.lx, LANE_M),
    rowPoint(row, 0, LANE_M),
    gate,
    runwayPoint(airfield, along),
  ];
}

/** Puts a fighter before its shelter's door, to take off along the longer part of the runway. */
export function startGroundRun(
  fighter: EnemyFighter,
  shelter: CompoundPart,
  row: Compound,
  airfield: Airport,
): void {
  const { x, y } = airfield.runwayEnd;
  const runway = runwayCoords(airfield, x, y).along;
  const along = row.entry?.along ?? runway / 2;
  const path = taxiPath(shelter, row, airfield, along);
  const [door, lane] = path;
  const heading = (bearingTo(door, lane) + 360) % 360;
  const rwHeading = along < runway / 2 ? airfield.heading : (airfield.heading + 180) % 360;
  Object.assign(fighter, {
    x: door.x,
    y: door.y,
    prevX: door.x,
    prevY: door.y,
    heading,
    prevHeading: heading,
    bank: 0,
    ab: 0,
    ground: { phase: "taxi", path, i: 1, v: TAXI, k: 0, rwHeading, gx: door.x, gy: door.y },
  } satisfies Partial<EnemyFighter>);
}

/** Who is on the ground, and how many ticks ago that was looked up: a taxiing fighter gets nowhere in between. */
const onGround: EnemyFighter[] = [];
const LOOK_EVERY = 15;
let lookedAgo = 0;

/** Once a tick, before anybody taxies. */
export function updateTaxiways(): void {
  lookedAgo = (lookedAgo + 1) % LOOK_EVERY;
  if (lookedAgo > 0) return;
  onGround.length = 0;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i] as EnemyFighter;
    if (target.ground) onGround.push(target);
  }
}

/** True when the other one goes first: it has come farther, or is nearer to the point that both head for. */
function isAhead(other: EnemyFighter, theirs: GroundRun, fighter: EnemyFighter, run: GroundRun): boolean {
  if (theirs.phase !== "taxi" || theirs.i !== run.i) return theirs.phase !== "taxi" || theirs.i > run.i;
  const wayLeft = ({ x, y }: EnemyFighter, { path, i }: GroundRun): number =>
    Math.hypot(path[i].x - x, path[i].y - y);
  const lead = wayLeft(fighter, run) - wayLeft(other, theirs);
  return lead > 0 || (lead === 0 && other.id < fighter.id);
}

/** Whoever taxies keeps his distance, and leaves the runway to the one who takes off. */
function hasToWait(fighter: EnemyFighter, run: GroundRun): boolean {
  const room = run.i === run.path.length - 1 ? RUNWAY_ROOM : TAXI_ROOM;
  for (const other of onGround) {
    if (other === fighter || !other.alive || !other.ground) continue;
    if (Math.hypot(other.x - fighter.x, other.y - fighter.y) > room) continue;
    if (isAhead(other, other.ground, fighter, run)) return true;
  }
  return false;
}

function taxi(fighter: EnemyFighter, run: GroundRun): void {
  if (hasToWait(fighter, run)) return;
  for (let left = run.v; left > 0 && run.i < run.path.length; ) {
    const next = run.path[run.i];
    const way = Math.hypot(next.x - fighter.x, next.y - fighter.y);
    if (way <= left) {
      fighter.x = next.x;
      fighter.y = next.y;
      left -= way;
      run.i++;
      continue;
    }
    fighter.x += ((next.x - fighter.x) / way) * left;
    fighter.y += ((next.y - fighter.y) / way) * left;
    turnTo(fighter, next, TURN);
    left = 0;
  }
  if (run.i >= run.path.length) run.phase = "lineup";
}

function lineUp(fighter: EnemyFighter, run: GroundRun): void {
  const isLinedUp = headingDiff(fighter.heading, run.rwHeading) < LINED_UP;
  turnTowards(fighter, run.rwHeading, TURN);
  if (!isLinedUp) return;
  fighter.heading = run.rwHeading;
  run.gx = fighter.x;
  run.gy = fighter.y;
  run.phase = "roll";
}

/** It gathers speed on the runway, and then rises off it to where an aircraft in flight is drawn above its shadow. */
function roll(fighter: EnemyFighter, run: GroundRun): void {
  run.v = Math.min(ownSpeed(fighter), run.v + ROLL_ACCEL);
  const { x, y } = pointAlong({ x: run.gx, y: run.gy }, fighter.heading, run.v);
  run.gx = x;
  run.gy = y;
  if (run.v >= LIFT_AT) run.k = Math.min(1, run.k + 1 / CLIMB_TICKS);
  const height = groundHeight(fighter);
  fighter.x = run.gx - SHADOW_OFFSET.x * height;
  fighter.y = run.gy - SHADOW_OFFSET.y * height;
  if (run.k < 1) return;
  fighter.ground = null;
  fighter.shelter = null;
}

const PHASES: Readonly<Record<GroundRun["phase"], (fighter: EnemyFighter, run: GroundRun) => void>> = {
  taxi,
  lineup: lineUp,
  roll,
};

/** One tick of a fighter that is not in the air yet. */
export function stepGroundFighter(fighter: EnemyFighter): void {
  const { ground } = fighter;
  if (!ground) return;
  if (ground.k < LEVEL_UNTIL) fighter.bank = 0;
  PHASES[ground.phase](fighter, ground);
}

/** How high a fighter flies, 0 on the runway to 1. */
export function groundHeight({ ground }: EnemyFighter): number {
  return ground ? eased(ground.k) : 1;
}

/** How much higher than its map point a fighter is drawn: on a runway it stands on the terrain, world units. */
export function fighterLift(fighter: EnemyFighter): number {
  const height = groundHeight(fighter);
  if (height === 1) return 0;
  const { x, y } = fighter;
  return (1 - height) * terrainLiftAt(x + SHADOW_OFFSET.x * height, y + SHADOW_OFFSET.y * height);
}
