/**
 * The two evasive manoeuvres: a double snap roll and a loop. Each flies to its end; until then half of what reaches
 * the jet misses, and in exchange it can neither steer nor brake nor fire.
 */

import { audio } from "../../audio/index.js";
import { chance } from "../../core/chance.js";
import { timeStep, UNSQUASH } from "../../core/constants.js";
import { pointAlong } from "../../core/geometry.js";
import type { Maneuver } from "../../core/jet/maneuver.js";
import { isGearUp, player } from "../../core/jet/player.js";
import { isGameRunning, isPaused } from "../../core/run-flags.js";
import type { Projectile } from "../../core/sortie/projectile.js";

const ROLL_TICKS = 96;
const LOOP_TICKS = 210;
/** From the end of one to the start of the next, ticks. */
export const COOLDOWN = 420;
/** Screen px at zoom 1 that the jet is drawn higher per unit of the loop's height. */
const LOOP_LIFT_K = 0.6;
/** Chance that an enemy missile or round reaching the jet misses. */
export const MISS_P = 0.5;
/** A manoeuvre needs military power, all but a hair. */
const MIN_POWER = 0.99;

let ticks = 0;
let readyAt = 0;
let nextRoll: "rollL" | "rollR" = "rollL";

const isJetAlive = (): boolean => !player.isCrashing && !player.ejected && player.alpha > 0;

function canManeuver(): boolean {
  return (
    isGameRunning &&
    !isPaused &&
    !player.maneuver &&
    ticks >= readyAt &&
    isJetAlive() &&
    !player.isLanding &&
    !player.isTakingOff &&
    !player.isClimbing &&
    !player.isRefueling &&
    isGearUp() &&
    !player.isAirBraking &&
    player.currentSpeed >= MIN_POWER * player.forwardSpeed
  );
}

/** Rolls alternate between left and right. */
function rollKind(): "rollL" | "rollR" {
  const kind = nextRoll;
  nextRoll = kind === "rollL" ? "rollR" : "rollL";
  return kind;
}

/** Starts one if the jet can fly it now; true when it does. */
export function requestManeuver(kind: "roll" | Maneuver["kind"]): boolean {
  if (!canManeuver()) return false;
  const dur = kind === "loop" ? LOOP_TICKS : ROLL_TICKS;
  player.maneuver = {
    kind: kind === "roll" ? rollKind() : kind,
    t: 0,
    dur,
    side: 0,
    lift: 0,
    prevLift: 0,
    R: (player.currentSpeed * LOOP_TICKS) / (2 * Math.PI),
  };
  player.bankAngle = 0;
  player.targetBank = 0;
  audio.stopCannon();
  audio.playManeuver(player.maneuver.kind, (dur * timeStep) / 1000);
  return true;
}

export function resetManeuver(): void {
  player.maneuver = null;
  readyAt = ticks;
}

function endManeuver(): void {
  if (player.maneuver?.kind === "loop") player.shadowOffsetMultiplier = 1;
  player.maneuver = null;
  readyAt = ticks + COOLDOWN;
}

/** A loop leads out along the heading, back over the top, and ends where it began. */
function flyLoop(loop: Maneuver): void {
  const pitch = (loop.t / loop.dur) * 2 * Math.PI;
  const side = loop.R * Math.sin(pitch);
  Object.assign(player, pointAlong(player, player.heading, side - loop.side));
  loop.side = side;
  loop.prevLift = loop.lift;
  loop.lift = LOOP_LIFT_K * loop.R * (1 - Math.cos(pitch)) * UNSQUASH;
}

export function updateManeuver(): void {
  ticks++;
  const { maneuver } = player;
  if (!maneuver) return;
  if (!isJetAlive()) {
    endManeuver();
    return;
  }
  maneuver.t++;
  player.bankAngle = 0;
  player.targetBank = 0;
  if (maneuver.kind === "loop") flyLoop(maneuver);
  if (maneuver.t >= maneuver.dur) endManeuver();
}

/** The share of the jet's speed that carries it on over the map. */
export function maneuverAlong(): number {
  return player.maneuver?.kind === "loop" ? 0 : 1;
}

/** How far a loop draws the jet above its map point, world units; `alpha` lies between the last two ticks. */
export function maneuverLift(alpha = 1): number {
  const { maneuver } = player;
  return maneuver ? maneuver.prevLift + (maneuver.lift - maneuver.prevLift) * alpha : 0;
}

/** True when an enemy missile or round that reached the jet misses. Each has one throw, kept on it. */
export function maneuverEvades(projectile: Projectile): boolean {
  if (!player.maneuver || projectile.type === "bomb") return false;
  projectile.evadeRoll ??= chance() < MISS_P;
  return projectile.evadeRoll;
}
