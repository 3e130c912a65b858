/** What the enemy's guns and launchers put into the air. */

import { audio } from "../../audio/index.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { newMissile, newRound } from "../../core/sortie/new-shot.js";
import { GUN_HIT_P, type GunKind } from "../../core/sortie/weapon-constants.js";
import { warTime } from "../../core/time/clock.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { launchBlast, muzzleFlash } from "../../effects/index.js";
import { reportDetection } from "../command.js";
import type { Victim } from "./victim.js";

/** World units a tick. */
const ROUND_SPEED = 25;
const ROUND_TICKS = 120;
const ROUND_DAMAGE = 5;
const SAM_SPEED = 20;
const SAM_TICKS = 600;
const SAM_DAMAGE = 40;
const SAM_TURN = 0.04;

/** Shorter than the barrel that it leaves, world units. */
const FLASH = 13;

/** One tracer round from a muzzle along the gun's bearing. */
export function fireRound(gun: WorldTarget, kind: GunKind, muzzle: Readonly<Point>): void {
  const aim = (gun.turretRotation ?? 0) - Math.PI / 2;
  projectiles.push({
    ...newRound("enemy-bullet", muzzle),
    vx: Math.cos(aim) * ROUND_SPEED,
    vy: Math.sin(aim) * ROUND_SPEED,
    hitP: GUN_HIT_P[kind],
    lifespan: ROUND_TICKS,
    damage: ROUND_DAMAGE,
    isTracer: true,
  });
  muzzleFlash(muzzle.x, muzzle.y, aim, FLASH);
}

/** The guns that engaged somebody in the last tick, and in this one so far. */
let lastGuns = new Set<WorldTarget>();
let guns = new Set<WorldTarget>();

/** Keeps a gun's sound going: it plays while the gun is on its mark. */
export function soundGun(gun: WorldTarget, isAimed: boolean, clip: string): void {
  guns.add(gun);
  audio.updateGroundUnitM60(gun.id, isAimed, clip, away(gun, playerCentre()));
}

/** Once per tick, after all guns: those that engage nobody any more fall silent. */
export function silenceGuns(): void {
  for (const gun of lastGuns) if (!guns.has(gun)) audio.updateGroundUnitM60(gun.id, false, "");
  lastGuns = guns;
  guns = new Set();
}

/** A missile goes up after the aircraft that its radar has locked, and gives the launcher away. */
export function launchSam(
  launcher: WorldTarget,
  name: "SAM-MISSLE" | "SHIP-SAM" | "STRUCT-SAM",
  from: Readonly<Point>,
  target: Victim["o"],
): void {
  launcher.lastFireTime = warTime();
  reportDetection(launcher);
  const missile = newMissile({
    name,
    isEnemy: true,
    origin: launcher,
    x: from.x,
    y: from.y,
    vx: 0,
    vy: -SAM_SPEED,
    target,
    turnRate: SAM_TURN,
    lifespan: SAM_TICKS,
    damage: SAM_DAMAGE,
  });
  projectiles.push(missile);
  launchBlast(from);
}
