/** How a missile finds its target, loses it, misses it and flies on. */

import { enemyMissileNamed, flightOf, isRadarGuided, sensorOf } from "../../core/arsenal/arsenal.js";
import { MISSILE_SPEED_K } from "../../core/arsenal/enemy-missiles.js";
import { chance } from "../../core/chance.js";
import { playerEngageable } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import type { Missile, MissileTarget } from "../../core/sortie/projectile.js";
import { isWingmanUp } from "../../core/sortie/wingman.js";
import { hasRadar } from "../../core/world/target-kinds.js";
import { isWorldTarget } from "../../core/world/world-target.js";
import { contrailStep, endContrail, explode } from "../../effects/index.js";
import { droneAirborne } from "../../friendly/index.js";
import { groundSeenAt, jetHidden, radarBlocked } from "../../world/index.js";
import { isAirTarget, isCcaDrone, isPlayer, isWingman, missileAim } from "../aim.js";
import { triggerImpact } from "../blasts/impact.js";
import { impactVol } from "../blasts/loudness.js";
import { playerShooter } from "../shooters.js";
import { keepSpeed, measureSpeed, missileEnergy } from "./missile-energy.js";

/** A target behind this angle has been overshot; a missile that has turned this far after one never catches it. */
const OVERSHOOT = Math.PI / 2;
const CHASE_TURN = Math.PI;
/** How far a miss flies on, world units: it bursts in the air, or goes into the ground. */
const MISS_AIR_RUN = 2500;
const MISS_GROUND_RUN = 150;
const MISS_BURST = 0.5;
/** Straight flight after the launch, ticks; then the turn rate grows from its first share over the ramp. */
const RAIL = 60 / MISSILE_SPEED_K;
const FIRST_TURN = 0.25;
const TURN_RAMP = 90;
/** The quick ones leave the rail sooner and turn harder at once. */
const QUICK_RAIL = 0.6 * RAIL;
const QUICK_FIRST_TURN = 0.5;
/** A seeker's one accuracy roll is made this near to its target, world units. */
const ACCURACY_ROLL = 1000;
/** A radar missile that cannot miss turns this many times harder. */
const SURE_TURN = 3;

/** A missile's first tick: every missile is faster than its table says, and turns as much harder. */
export function launchMissile(missile: Missile): void {
  missile.kSped = true;
  missile.turnRate *= MISSILE_SPEED_K;
  // The enemy's energy decides how fast theirs are and how long they live.
  if (missile.isEnemy) return;
  missile.vx *= MISSILE_SPEED_K;
  missile.vy *= MISSILE_SPEED_K;
  missile.lifespan = Math.round(missile.lifespan / MISSILE_SPEED_K);
  const { boost } = flightOf(missile.name);
  if (!boost) return;
  measureSpeed(missile);
  const full = missile.speed || 1;
  const ticks = Math.round(boost.ticks / MISSILE_SPEED_K);
  missile.vMax = full;
  missile.speed = boost.from * MISSILE_SPEED_K;
  keepSpeed(missile);
  missile.accel = (full - missile.speed) / ticks;
  missile.lifespan += ticks;
}

function isOurRadarMissile({ name, fromWingman }: Missile): boolean {
  return !fromWingman && sensorOf(name) === "radar";
}

/** The target is lost for good; the wingman's calls ask how long the missile could still have flown. */
function lose(missile: Missile, isMiss: boolean): void {
  missile.target = null;
  if (isMiss) missile.missLife ??= missile.lifespan;
}

/** True when the target is dead, gone, hidden or was never going to be hit. */
function dropsTarget(missile: Missile, target: MissileTarget): "lost" | "missed" | null {
  const { name, isEnemy } = missile;
  if (isWorldTarget(target) && !target.alive) return "lost";
  if (failsAccuracy(missile, target)) return "missed";
  if (sensorOf(name) === "emitter" && isWorldTarget(target) && target.vehicle && !hasRadar(target))
    return "missed";
  if (isEnemy && isPlayer(target) && !playerEngageable()) return "lost";
  if (jetHidden()) {
    if (isEnemy && isPlayer(target) && isRadarGuided(name)) return "lost";
    if (isOurRadarMissile(missile)) return "missed";
  }
  if (isRadarGuided(name) && radarBlocked(missile, target)) return "lost";
  if (isWingman(target) && !isWingmanUp()) return "lost";
  return isCcaDrone(target) && !droneAirborne(target) ? "lost" : null;
}

function failsAccuracy(missile: Missile, target: MissileTarget): boolean {
  const { accuracy = 1, failedAccuracyCheck } = missile;
  if (accuracy >= 1) return false;
  const isNear = (missile.x - target.x) ** 2 + (missile.y - target.y) ** 2 < ACCURACY_ROLL ** 2;
  if (failedAccuracyCheck === undefined && isNear) missile.failedAccuracyCheck = chance() > accuracy;
  return missile.failedAccuracyCheck === true;
}

/** The guiding radar's place: an interceptor's moves with it; a dead one's stays where it was. */
function rememberSite(missile: Missile): void {
  const { origin } = missile;
  if (origin?.alive) {
    missile.siteX = origin.x;
    missile.siteY = origin.y;
    return;
  }
  if (missile.siteX < Infinity) return;
  missile.siteX = missile.x;
  missile.siteY = missile.y;
}

function miss(missile: Missile, target: MissileTarget): void {
  const air = isAirTarget(target);
  missile.missOn = { air, left: air ? MISS_AIR_RUN : MISS_GROUND_RUN };
  lose(missile, true);
}

/** Turns the missile towards its target, or lets it overshoot or circle. */
function steer(missile: Missile, target: MissileTarget): void {
  const { vx, vy } = missile;
  const aim = missileAim(target);
  const dx = aim.x - missile.x;
  const dy = aim.y - missile.y;
  // The turn from its flight to its aim point, −π to π.
  const off = Math.atan2(vx * dy - vy * dx, vx * dx + vy * dy);
  const isSure = missile.pk === true && isOurRadarMissile(missile);
  if (Math.abs(off) <= OVERSHOOT || !enemyMissileNamed(missile.name)?.isSurfaceLaunched)
    missile.onTarget = true;
  if (!isSure && missile.onTarget && Math.abs(off) > OVERSHOOT) {
    miss(missile, target);
    return;
  }
  const rate = missile.turnRate * missile.turnShare * (isSure ? SURE_TURN : 1);
  const angle = clamp(off, -rate, rate);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  missile.vx = vx * cos - vy * sin;
  missile.vy = vx * sin + vy * cos;
  missile.turnLoad = Math.abs(angle) / rate;
  if (!missile.onTarget || isSure) return;
  missile.chaseTurn += angle;
  if (Math.abs(missile.chaseTurn) > CHASE_TURN) miss(missile, target);
}

/** A miss flies on and ends by itself. */
function endMiss(missile: Missile): void {
  const { missOn } = missile;
  if (!missOn || missile.lifespan <= 0) return;
  measureSpeed(missile);
  missOn.left -= missile.speed;
  if (missOn.left > 0) return;
  missile.isOver = true;
  endContrail(missile, missile);
  if (missOn.air) {
    explode(missile.x, missile.y, "air", { size: MISS_BURST });
    return;
  }
  // It flies where it is drawn, and high ground is drawn higher up than it lies on the map.
  triggerImpact(groundSeenAt(missile.x, missile.y), missile.name, { volume: impactVol(missile) });
}

/** Off the rail a missile gains its turn rate little by little; the enemy's have theirs at once. */
function findTurnShare(missile: Missile): void {
  missile.turnShare = missile.isEnemy ? 1 : 0;
  if (missile.isEnemy) return;
  missile.flown++;
  const { isQuick } = flightOf(missile.name);
  const rail = isQuick ? QUICK_RAIL : RAIL;
  if (missile.flown <= rail) return;
  const first = isQuick ? QUICK_FIRST_TURN : FIRST_TURN;
  missile.turnShare = Math.min(1, first + ((1 - first) * (missile.flown - rail)) / TURN_RAMP);
}

function seek(missile: Missile): void {
  const drop = missile.target && dropsTarget(missile, missile.target);
  if (drop) lose(missile, drop === "missed");
  if (isRadarGuided(missile.name)) rememberSite(missile);
}

function leaveTrail(missile: Missile): void {
  if (missile.isEnemy || !flightOf(missile.name).hasJetEngine) contrailStep(missile);
}

function isHeldByRadar({ target }: Missile): boolean {
  const { lock } = playerShooter;
  return lock.sensor === "radar" && lock.target === target;
}

function turn(missile: Missile): void {
  findTurnShare(missile);
  missile.turnLoad = 0;
  // Our radar missiles steer only while the jet's radar holds their target.
  const isBlind = isOurRadarMissile(missile) && !isHeldByRadar(missile);
  if (missile.target && !isBlind && missile.turnShare > 0) steer(missile, missile.target);
}

function burn(missile: Missile): void {
  if (missile.isEnemy) missileEnergy(missile);
  if (missile.accel === 0) return;
  measureSpeed(missile);
  missile.speed = Math.min(missile.vMax, missile.speed + missile.accel);
  keepSpeed(missile);
  if (missile.speed === missile.vMax) missile.accel = 0;
}

/** A missile's flight after its move; true once a miss has ended it. */
export function guideMissile(missile: Missile): boolean {
  seek(missile);
  leaveTrail(missile);
  turn(missile);
  burn(missile);
  endMiss(missile);
  return missile.isOver === true;
}
