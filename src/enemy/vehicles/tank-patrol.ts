/** Tanks near the jet drive about their patch; their turrets follow the nearest aircraft. */

import { between, chance } from "../../core/chance.js";
import { HEADING_FRAMES } from "../../core/constants.js";
import { bearingTo, inDegrees, pointAlong } from "../../core/geometry.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { addParticle } from "../../effects/index.js";
import { isOnLand } from "../../world/index.js";
import { layTurret } from "../fire/turret.js";
import { GUN_RANGE, GUN_TURN } from "../fire/unit-fire.js";
import { gunVictim } from "../fire/victim.js";
import { TANK } from "./on-the-road.js";
import { tankDustPoint, tankFrame } from "./tank-sprites.js";

const PLAIN_ROAM = 1000;
/** Ticks between two headings: at least, and up to so many more. */
const HEADING_TICKS = 120;
/** Ticks for one frame's turn of the hull. */
const HULL_STEP = 15;
const DUST_RATE = 0.25;
const DUST = { r: 180, g: 140, b: 80, a: 0.7 };

export function updateTank(tank: LandUnit): void {
  if (tank.patrolTimer === undefined) startPatrol(tank);
  if (tank.moved) driveOn(tank);
  else if (!tank.parked) {
    patrol(tank);
    turnHull(tank);
    emitDust(tank);
  }
  turnTurret(tank);
}

const wholeTicks = (least: number, most: number): number => Math.floor(between(least, most));

function startPatrol(tank: LandUnit): void {
  tank.homeX ??= tank.x;
  tank.homeY ??= tank.y;
  tank.patrolHeading = inDegrees(tank.rotation ?? 0);
  tank.patrolTimer = wholeTicks(0, 1.5 * HEADING_TICKS);
  tank.hullFrame = tankFrame(tank.patrolHeading);
  tank.hullFrameTick = 0;
}

function headHome(tank: LandUnit): void {
  tank.patrolHeading = bearingTo(tank, { x: tank.homeX!, y: tank.homeY! });
}

/** One that was sent somewhere is moved by its orders: here it shows where it is headed, and raises its dust. */
function driveOn(tank: LandUnit): void {
  tank.patrolHeading = inDegrees(tank.rotation ?? 0);
  tank.hullFrame = tankFrame(tank.patrolHeading);
  if (tank.route && !tank.fighting) emitDust(tank);
}

/** Wherever its heading leads, but home from beyond its patch and from the water's edge. */
function patrol(tank: LandUnit): void {
  tank.patrolTimer!--;
  if (tank.patrolTimer! <= 0) {
    tank.patrolHeading = between(0, 360);
    tank.patrolTimer = wholeTicks(HEADING_TICKS, 2 * HEADING_TICKS);
  }
  const homeX = tank.homeX! - tank.x;
  const homeY = tank.homeY! - tank.y;
  if (homeX ** 2 + homeY ** 2 > (tank.roam ?? PLAIN_ROAM) ** 2) headHome(tank);
  const next = pointAlong(tank, tank.patrolHeading!, TANK.speed);
  if (isOnLand(next)) Object.assign(tank, next);
  else headHome(tank);
}

/** The next frame from one towards another, the short way round. */
function stepFrame(from: number, to: number): number {
  const ahead = (to - from + HEADING_FRAMES) % HEADING_FRAMES;
  if (ahead === 0) return from;
  return (from + (ahead <= HEADING_FRAMES / 2 ? 1 : HEADING_FRAMES - 1)) % HEADING_FRAMES;
}

function turnHull(tank: LandUnit): void {
  tank.hullFrameTick!++;
  if (tank.hullFrameTick! < HULL_STEP) return;
  tank.hullFrameTick = 0;
  tank.hullFrame = stepFrame(tank.hullFrame!, tankFrame(tank.patrolHeading!));
}

/** In range the gun is laid by its fire; from farther off it already follows whoever comes. */
function turnTurret(tank: LandUnit): void {
  const victim = gunVictim(tank);
  if (victim && victim.d2 > GUN_RANGE ** 2) layTurret(tank, victim, GUN_TURN);
}

function emitDust(tank: LandUnit): void {
  if (chance() >= DUST_RATE) return;
  const { x, y } = tankDustPoint(tank);
  addParticle("smoke", {
    x,
    y,
    size: between(3, 8),
    lifespan: 60,
    vx: between(-0.75, 0.75),
    vy: between(-0.75, 0.75),
    color: DUST,
    shrinkRate: 0.06,
  });
}
