/** A missile that comes within reach of its target. */

import { audio } from "../../audio/index.js";
import { sensorOf } from "../../core/arsenal/arsenal.js";
import { DIFFICULTY } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import type { Missile, MissileTarget } from "../../core/sortie/projectile.js";
import { tanker } from "../../core/sortie/tanker.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { type Compound, isPart, isWorldTarget, type WorldTarget } from "../../core/world/world-target.js";
import { endContrail, rumble } from "../../effects/index.js";
import { compoundAttacked } from "../../enemy/index.js";
import { maneuverEvades } from "../../flight/index.js";
import { droneHit, tankerHit, wingmanHit } from "../../friendly/index.js";
import { isAirTarget, isCcaDrone, isPlayer, isWingman, missileAim } from "../aim.js";
import { harmHit } from "../blasts/anti-radiation.js";
import { triggerImpact } from "../blasts/impact.js";
import { killTarget } from "../blasts/kill.js";
import { impactVol } from "../blasts/loudness.js";
import { strikeCompound } from "../blasts/strike.js";
import { hurtJet } from "../jet-hits.js";

const HIT_DISTANCE = 150;
const PLAIN_DAMAGE = 150;
const TANKER_DAMAGE = 30;

/** The jet slips away from it at the last moment. */
const isEvaded = (missile: Missile, target: MissileTarget): boolean =>
  missile.isEnemy === true && isPlayer(target) && maneuverEvades(missile);

export function hitWithMissile(missile: Missile, target: MissileTarget): void {
  const aim = missileAim(target);
  if ((missile.x - aim.x) ** 2 + (missile.y - aim.y) ** 2 >= HIT_DISTANCE * HIT_DISTANCE) return;
  if (isEvaded(missile, target)) {
    missile.target = null;
    missile.missLife ??= missile.lifespan;
    return;
  }
  missile.lifespan = 0;
  endContrail(missile, isAirTarget(target) ? missile : aim);
  if (missile.strike && isWorldTarget(target) && target.compound === true) {
    missile.target = null;
    strikeCompound(target as Compound, impactVol(missile));
    return;
  }
  // A fighter that follows its missile closely flies through what it has hit unharmed.
  burst(missile, target, hurtTarget(missile, target) ?? missile.origin);
  hurtFriend(target);
}

/** Damage to an enemy or the tanker; the answer is a target that the blast itself must spare. */
function hurtTarget(missile: Missile, target: MissileTarget): WorldTarget | null {
  if (target === tanker) {
    tankerHit(missile.damage || TANKER_DAMAGE);
    return null;
  }
  if (!isWorldTarget(target)) return null;
  if (sensorOf(missile.name) === "emitter" && harmHit(target))
    return kindOf(target).radarHit === "blinds" ? target : null;
  if (target.compound === true || target.heavyOnly) return null;
  target.health -= missile.damage || PLAIN_DAMAGE;
  if (isPart(target)) compoundAttacked(target);
  if (target.health <= 0 && target.alive) killTarget(target);
  return null;
}

/** In the air the missile bursts where it is; on the ground its blast and the wreck's coincide. */
function burst(missile: Missile, target: MissileTarget, spare: WorldTarget | undefined): void {
  const isInAir = isAirTarget(target);
  triggerImpact(isInAir ? missile : target, missile.name, { spare, isInAir, volume: impactVol(missile) });
}

function hurtFriend(target: MissileTarget): void {
  const damage = DIFFICULTY[gameState.difficulty].missileDamage;
  if (isWingman(target)) wingmanHit(damage);
  else if (isCcaDrone(target)) droneHit(target, damage);
  else if (isPlayer(target)) {
    audio.playOneShot("cannon-impact", 1);
    // Without it his own flares were louder than the missile that got through them.
    audio.playOneShot("thump-bomb", 1, true);
    rumble(1, 0.8, 450);
    hurtJet(damage);
  }
}
