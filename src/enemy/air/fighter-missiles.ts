/** The missiles that enemy fighters fire, and when. */

import { DIFFICULTY } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import { PIXELS_PER_MILE, timeStep } from "../../core/constants.js";
import { away, bearingTo, fromFrame, headingDiff } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import type { MissileTarget } from "../../core/sortie/projectile.js";
import { tanker } from "../../core/sortie/tanker.js";
import { warTime } from "../../core/time/clock.js";
import { offNose } from "../../core/world/target-heading.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { jetHidden } from "../../world/index.js";
import { LOCK_MS, mayLaunch } from "../fire/lock-on.js";
import { soundWarning } from "../fire/missile-warning.js";
import { ownSpeed } from "./speeds.js";
import { isOthersTurn } from "./teamwork.js";

/** A kind of missile and its use: ranges in world units, times in ms and ticks, turns in radians a tick. */
interface FighterMissile {
  name: "AA-MISSILE" | "AA-RADAR";
  range: number;
  everyMs: number;
  turnRate: number;
  lifespan: number;
  /** It follows a jet down into the canyon. */
  seesIntoCanyon: boolean;
}

/** Every fighter's heat seeker, and the interceptor's radar missile. */
export const HEAT_SEEKER: FighterMissile = {
  name: "AA-MISSILE",
  range: 7 * PIXELS_PER_MILE,
  everyMs: 20_000,
  turnRate: 0.06,
  lifespan: 600,
  seesIntoCanyon: true,
};
export const RADAR_MISSILE: FighterMissile = {
  name: "AA-RADAR",
  range: 14 * PIXELS_PER_MILE,
  everyMs: 25_000,
  turnRate: 0.05,
  lifespan: 900,
  seesIntoCanyon: false,
};

/**
 * Nobody fires a heat seeker from nearer at those who could answer: its launch is their only warning, and from here the
 * hit comes about a second and a half later. One from behind takes longer. The tanker never can answer. World units.
 */
const NEAREST = { ahead: 4 * PIXELS_PER_MILE, behind: 2 * PIXELS_PER_MILE } as const;
/** Its prey flies away from it: off its own way by less than this, degrees. */
const FLIES_AWAY = 60;
/** Below this share of military power's speed the jet gains no time by flying away. */
const SLOW = 0.9;
/** It fires at what lies this near to its nose, degrees: from farther off the missile would be lost at once. */
const AHEAD = 30;
/** World units a tick. */
const LAUNCH_SPEED = 15;
const DAMAGE = 30;
const WARNING_LOUDNESS = 1.2;

function nearestFor(fighter: EnemyFighter, prey: MissileTarget): number {
  if (prey === tanker) return 0;
  // With its throttle back, as for a landing, the jet runs from nothing.
  const isSlow = prey === player && player.currentSpeed < SLOW * player.forwardSpeed;
  const fliesAway =
    !isSlow &&
    "heading" in prey &&
    headingDiff(prey.heading as number, bearingTo(fighter, prey)) < FLIES_AWAY;
  return fliesAway ? NEAREST.behind : NEAREST.ahead;
}

/** A heat seeker leaves without a warning. */
function mayLaunchHeat(fighter: EnemyFighter, prey: MissileTarget, distance: number): boolean {
  const isLoading = warTime() - (fighter.lastFireTime ?? -Infinity) <= HEAT_SEEKER.everyMs;
  return !isLoading && distance >= nearestFor(fighter, prey);
}

/** An interceptor's radar locks on so early that it will be in range when the missile leaves. */
function reachOf(fighter: EnemyFighter): number {
  if (!fighter.fast) return HEAT_SEEKER.range;
  return RADAR_MISSILE.range + (ownSpeed(fighter) * LOCK_MS) / timeStep;
}

/** Fires at its prey when that is in reach and ahead, nobody else does, and the last missile is long enough ago. */
export function fireAtPrey(fighter: EnemyFighter, prey: MissileTarget): void {
  const { fast, quarry } = fighter;
  const missile = fast ? RADAR_MISSILE : HEAT_SEEKER;
  const distance = away(fighter, prey);
  if (distance >= reachOf(fighter) || offNose(fighter, prey) > AHEAD) return;
  if (prey === player && !missile.seesIntoCanyon && jetHidden()) return;
  if (isOthersTurn(fighter, DIFFICULTY[gameState.difficulty].missilePause)) return;
  const locksOn = fast && quarry;
  const leaves = locksOn
    ? mayLaunch(fighter, { o: quarry, d2: distance ** 2 }, missile.everyMs)
    : mayLaunchHeat(fighter, prey, distance);
  if (!leaves) return;
  fighter.lastFireTime = warTime();
  launch(fighter, prey, missile);
  // The lock has warned him.
  if (!locksOn) soundWarning(prey, WARNING_LOUDNESS);
}

function launch(fighter: EnemyFighter, target: MissileTarget, missile: FighterMissile): void {
  const { name, turnRate, lifespan } = missile;
  const velocity = fromFrame({ ahead: LAUNCH_SPEED, right: 0 }, fighter.heading);
  projectiles.push(
    newMissile({
      name,
      isEnemy: true,
      origin: fighter,
      x: fighter.x,
      y: fighter.y,
      vx: velocity.x,
      vy: velocity.y,
      target,
      turnRate,
      lifespan,
      damage: DAMAGE,
    }),
  );
}
