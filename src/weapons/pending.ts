/** Weapons that others already call and nobody has built yet. Each does what lets the game go on. */

import type { Graphics } from "pixi.js";
import type { Point } from "../core/geometry.js";
import type { Particle } from "../core/particle.js";
import { player } from "../core/player.js";
import type { MissileTarget, Projectile } from "../core/projectile.js";
import type { WorldTarget } from "../core/world-target.js";

// The jet as others see it.
/** The jet can be engaged: it is up, manned and whole. */
export function playerEngageable(): boolean {
  return !player.isCrashing && !player.ejected && player.alpha > 0;
}
/** Master disarm: nothing fires close to a friendly base. */
export function nearHome(): boolean {
  return false;
}

// The trigger and the decoys.
export function fireWeapon(): void {}
export function deployFlares(): void {}
export function updateCountermeasures(): void {}
/** The decoys' chance against every enemy missile that chases `who`. */
export function releaseCountermeasures(
  _who: MissileTarget,
  _x: number,
  _y: number,
  _heading: number,
  _flare: Particle | null,
  _chaff: Particle | null,
  _isHot = false,
): void {}

// Shots in flight.
/** Moves and resolves every shot. A jet that has touched down (`hasTouchedDown`) takes no more damage. */
export function updateProjectiles(): void {}
export function drawProjectiles(): void {}
export function ricochet(_shot: Projectile, _x: number, _y: number): void {}
export function isAirTarget(_target: MissileTarget): boolean {
  return false;
}
/** Where a missile steers to. */
export function missileAim(target: MissileTarget): Point {
  return target;
}
/** The map y at which the middle of a target's body is drawn. */
export function bulletAimY(target: Point): number {
  return target.y;
}
/** A guided bomb's release range, world units, and its fall, ticks. */
export function gbuRange(_weapon: string, _speed: number): number {
  return 1000;
}
export function gbuFallTicks(distance: number): number {
  return Math.max(60, Math.round((distance / 1000) * 120));
}

// Blasts and kills.
export function killTarget(target: WorldTarget): void {
  target.alive = false;
  target.health = 0;
}
export function triggerImpact(
  _x: number,
  _y: number,
  _weapon: string,
  _shot: Projectile | { spare: WorldTarget } | null = null,
  _where: "air" | null = null,
  _volume = 1,
): void {}
export function blastBuildings(_x: number, _y: number, _radius: number, _damage: number): void {}
export function createShockwaveTexture(): void {}

// Fire control.
export function updateGunSolution(): void {}
/** Per frame; `headingRad` from east, the view's size in zoom-1 units. */
export function updateSidewinderSeeker(
  _isArmed: boolean,
  _headingRad: number,
  _viewW: number,
  _viewH: number,
): void {}
export function updateAmraamRadar(_isArmed: boolean, _headingRad: number, _lockMiles = 10): void {}
/** The selected weapon's lock marks of this frame. */
export function drawLockCues(): void {}
/** The aim mark of free-fall bombs or the cluster bomb's zone; returns where it lies. */
export function drawBombAim(): Point | null {
  return null;
}
/** The sign that the weapons are safe, flashing at a point. */
export function drawDisarmX(_graphics: Graphics, _x: number, _y: number): void {}
