/** The jet's gun. */

import { audio } from "../../audio/index.js";
import { JET_FLIGHT_SCALE, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentreX, playerCentreY } from "../../core/jet/player.js";
import { newRound } from "../../core/sortie/new-shot.js";
import type { Round } from "../../core/sortie/projectile.js";
import { emitGunSmoke } from "../../flight/index.js";
import { payloadManager } from "../../hud/index.js";

/** World units a tick, on top of the jet's own speed. */
export const ROUND_SPEED = 45;
const ROUND_TICKS = 180;
const PLAIN_DAMAGE = 20;
/** Every third round is a tracer. */
const TRACER_EVERY = 3;
/** The muzzle ahead of the jet's centre in flight, world units. */
const MUZZLE = 20;

const muzzle: Point = { x: 0, y: 0 };

/** Where the muzzle is drawn. Every call fills the same record. */
export function muzzlePoint(): Readonly<Point> {
  const ahead = (MUZZLE * player.visualScale) / JET_FLIGHT_SCALE;
  const heading = (player.heading * Math.PI) / 180;
  muzzle.x = playerCentreX() + Math.sin(heading) * ahead;
  muzzle.y = playerCentreY() - Math.cos(heading) * ahead * UNSQUASH;
  return muzzle;
}

export function cannonRound(name: string): Round {
  audio.startCannon();
  emitGunSmoke();
  const round = newRound("bullet", muzzlePoint());
  const heading = (player.heading * Math.PI) / 180;
  const speed = ROUND_SPEED + player.currentSpeed;
  round.name = name;
  round.vx = Math.sin(heading) * speed;
  round.vy = -Math.cos(heading) * speed;
  round.isTracer = player.weaponQuantities[player.selectedWeaponIndex] % TRACER_EVERY === 0;
  round.lifespan = ROUND_TICKS;
  round.damage = payloadManager.weapon(name)?.damage ?? PLAIN_DAMAGE;
  return round;
}
