/**
 * The mind of an enemy fighter. On the ground it taxies and takes off. In the air it does one of four things in each
 * tick, which `nextTask` decides: it breaks away from a missile, flies home, attacks, or patrols.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo, type Point } from "../../core/geometry.js";
import type { Missile, MissileTarget } from "../../core/sortie/projectile.js";
import { offNose } from "../../core/world/target-heading.js";
import { type EnemyFighter, radarStands } from "../../core/world/world-target.js";
import { flyingDistance, slideOffPeaks } from "../../flight/index.js";
import { enemyTick } from "../enemy-tick.js";
import { emitFighterAfterburner } from "./afterburner.js";
import { breakAway, missileAfter } from "./break-away.js";
import { fireAtPrey } from "./fighter-missiles.js";
import { fighterPreMove } from "./fighter-pose.js";
import { stepGroundFighter } from "./ground-run.js";
import { flyHome, headsHome } from "./homeward.js";
import { attackCourse } from "./passes.js";
import { findQuarry, isAfterShip, isAfterTanker, preyOf } from "./quarry.js";
import { stepOf, workAfterburner } from "./speeds.js";
import { flyCircle, steerOffPeaks, steerOn, steerRoundPeaks } from "./steering.js";
import { headingAside, joinFight } from "./teamwork.js";

/** Beyond this it gives up; within it a radar station calls it in. World units. */
export const INTEREST = 30 * PIXELS_PER_MILE;
/**
 * With the mountain wall between them it comes through a pass when that way is no longer than this, and lets its prey be
 * when it is: it would give up on its way along the peaks, and come again. World units.
 */
export const LONGEST_WAY_ROUND = 50 * PIXELS_PER_MILE;
/** Its own eyes: how far they see, world units, and how far off the nose, degrees. */
export const SIGHT = 20 * PIXELS_PER_MILE;
export const SIGHT_CONE = 30;
/** Whoever was scrambled or sent to a place looks for its prey all round, so far, world units. */
export const SEARCH = 10 * PIXELS_PER_MILE;
/** The circle about a place that it was sent to, and the one of a patrol that has none, world units. */
const CIRCLE = 3000;

type Task = "break away" | "fly home" | "attack" | "patrol";

/** What a fighter knows in its turn. */
interface Sight {
  /** What comes for it. */
  missile: Missile | null;
  isHomeward: boolean;
  /** What it could attack. */
  prey: Readonly<Point> | null;
}

const isRaider = (fighter: EnemyFighter): boolean => isAfterShip(fighter) || isAfterTanker(fighter);

/** It sees its prey, or its sector's radar station does. */
function hasFound(fighter: EnemyFighter, prey: Readonly<Point>, distance: number): boolean {
  const { station, sortieLeft, vector } = fighter;
  if (distance < SIGHT && offNose(fighter, prey) <= SIGHT_CONE) return true;
  if (distance < SEARCH && (sortieLeft || vector)) return true;
  return distance <= INTEREST && !!station && radarStands(station);
}

/** Whether it attacks: it begins when it has found its prey, and gives up when that is far away. */
function isAttacking(fighter: EnemyFighter, prey: Readonly<Point> | null): boolean {
  if (!prey) return false;
  if (isAfterShip(fighter)) return true;
  const distance = away(fighter, prey);
  if (isAfterTanker(fighter)) return distance <= INTEREST;
  if (distance > LONGEST_WAY_ROUND) return false;
  const way = flyingDistance(fighter, prey);
  const isTooFar = way > (way > distance ? LONGEST_WAY_ROUND : INTEREST);
  return !isTooFar && (fighter.isEngaging || hasFound(fighter, prey, distance));
}

function lookRound(fighter: EnemyFighter): Sight {
  const isHomeward = headsHome(fighter);
  fighter.quarry = isHomeward ? null : findQuarry(fighter);
  const prey = isHomeward ? null : preyOf(fighter);
  fighter.isEngaging = isAttacking(fighter, prey);
  return {
    // Whoever goes for the ship lets nothing turn him away.
    missile: isAfterShip(fighter) ? null : missileAfter(fighter),
    isHomeward,
    prey,
  };
}

function nextTask({ isEngaging }: EnemyFighter, { missile, isHomeward }: Sight): Task {
  if (missile) return "break away";
  if (isHomeward) return "fly home";
  return isEngaging ? "attack" : "patrol";
}

/** The middle of its circle: the place that it was sent to, while that holds, or its patrol's. */
function circleOf(fighter: EnemyFighter): Readonly<Point> {
  if (fighter.vector && fighter.vector.until <= enemyTick.now) fighter.vector = null;
  return fighter.vector ?? { x: fighter.islandCenterX, y: fighter.islandCenterY };
}

/** The ship is flown at, the tanker past. */
function raidHeading(fighter: EnemyFighter, prey: Readonly<Point>): number {
  const aside = isAfterTanker(fighter) ? headingAside(fighter) : null;
  return aside ?? bearingTo(fighter, prey);
}

/** Each steers the fighter for a tick, and says whether it wants its afterburner. */
const DO: Readonly<Record<Task, (fighter: EnemyFighter, sight: Sight) => boolean>> = {
  "break away"(fighter, { missile }) {
    breakAway(fighter, missile!);
    return true;
  },
  "fly home"(fighter) {
    flyHome(fighter);
    return false;
  },
  attack(fighter, { prey }) {
    const { heading, isOut } = isRaider(fighter)
      ? { heading: raidHeading(fighter, prey!), isOut: false }
      : attackCourse(fighter, fighter.quarry!);
    steerOn(fighter, heading);
    if (!isAfterShip(fighter)) fireAtPrey(fighter, prey as MissileTarget);
    if (!isOut) steerRoundPeaks(fighter, prey!);
    return isOut;
  },
  patrol(fighter) {
    const middle = circleOf(fighter);
    const radius = fighter.vector ? CIRCLE : fighter.patrolRadius || CIRCLE;
    flyCircle(fighter, middle, radius);
    steerRoundPeaks(fighter, middle);
    return false;
  },
};

function fly(fighter: EnemyFighter): void {
  const sight = lookRound(fighter);
  if (fighter.isEngaging) joinFight(fighter);
  const task = nextTask(fighter, sight);
  if (task !== "break away") fighter.evade = null;
  workAfterburner(fighter, DO[task](fighter, sight));
  steerOffPeaks(fighter);
  const step = slideOffPeaks(fighter, stepOf(fighter));
  fighter.x += step.x;
  fighter.y += step.y;
  emitFighterAfterburner(fighter);
}

/** One tick of a live fighter outside its shelter. */
export function updateFighter(fighter: EnemyFighter): void {
  fighterPreMove(fighter);
  if (fighter.sortieLeft) fighter.sortieLeft--;
  if (fighter.ground) stepGroundFighter(fighter);
  else fly(fighter);
}
