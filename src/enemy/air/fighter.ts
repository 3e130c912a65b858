/**
 * The mind of an enemy fighter. On the ground it taxies and takes off. In the air it does one of four things in each
 * tick, which `nextTask` decides: it breaks away from a missile, flies home, attacks, or patrols.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { offNose, type Point } from "../../core/geometry.js";
import type { Missile, MissileTarget } from "../../core/sortie/projectile.js";
import { type EnemyFighter, radarStands } from "../../core/world/world-target.js";
import { wallSteer } from "../../flight/index.js";
import { enemyTick } from "../enemy-tick.js";
import { emitFighterAfterburner } from "./afterburner.js";
import { breakAway, missileAfter } from "./break-away.js";
import { fireAtPrey } from "./fighter-missiles.js";
import { fighterPreMove } from "./fighter-pose.js";
import { stepGroundFighter } from "./ground-run.js";
import { flyHome, headsHome } from "./homeward.js";
import { findQuarry, isAfterShip, isAfterTanker, preyOf } from "./quarry.js";
import { flyCircle, steerFor, steerRoundPeaks } from "./steering.js";

/** World units a tick: 320 and 480 knots. */
export const SPEED = 8;
export const INTERCEPTOR_SPEED = 12;
/** Full afterburner's factor on its speed; the shares by which it spools up and down in a tick. */
const EVADE_AB = 1.6;
const SPOOL_UP = 0.08;
const SPOOL_DOWN = 0.02;
/** Beyond this it gives up; within it a radar station calls it in. World units squared. */
export const INTEREST_SQ = (30 * PIXELS_PER_MILE) ** 2;
/** Its own eyes: how far they see, world units squared, and how far off the nose, degrees. */
export const SIGHT_SQ = (20 * PIXELS_PER_MILE) ** 2;
export const SIGHT_CONE = 30;
/** The circle about a place that it was sent to, and the one of a patrol that has none, world units. */
const CIRCLE = 3000;

type Task = "break away" | "fly home" | "attack" | "patrol";

interface Sight {
  /** What comes for it. */
  missile: Missile | null;
  isHomeward: boolean;
  /** What it could attack, and its squared distance. */
  prey: Readonly<Point> | null;
  d2: number;
  /** Its own speed without the afterburner, world units a tick. */
  speed: number;
}
/** What the fighter whose turn it is knows: one record, filled anew for each. */
const seen: Sight = { missile: null, isHomeward: false, prey: null, d2: 0, speed: 0 };

/** Whether it attacks: it begins when it sees its prey or is called in, and gives up when that is far away. */
function decideToAttack(fighter: EnemyFighter): void {
  const { prey, d2 } = seen;
  if (!prey) {
    fighter.isEngaging = false;
    return;
  }
  const isRaiding = isAfterShip(fighter) || isAfterTanker(fighter);
  if (isRaiding) fighter.isEngaging = true;
  if (d2 > INTEREST_SQ && !isAfterShip(fighter)) fighter.isEngaging = false;
  if (fighter.isEngaging) return;
  const isInSight = d2 < SIGHT_SQ && offNose(fighter, prey) <= SIGHT_CONE;
  const { station } = fighter;
  fighter.isEngaging = isInSight || (d2 < INTEREST_SQ && !!station && radarStands(station));
}

function lookRound(fighter: EnemyFighter): void {
  const isHomeward = headsHome(fighter);
  seen.isHomeward = isHomeward;
  fighter.quarry = isHomeward ? null : findQuarry(fighter);
  seen.prey = isHomeward ? null : preyOf(fighter);
  seen.d2 = Infinity;
  if (seen.prey) seen.d2 = (seen.prey.x - fighter.x) ** 2 + (seen.prey.y - fighter.y) ** 2;
  // Whoever goes for the ship lets nothing turn him away.
  seen.missile = isAfterShip(fighter) ? null : missileAfter(fighter);
  seen.speed = fighter.raidSpeed ?? (fighter.fast ? INTERCEPTOR_SPEED : SPEED);
  decideToAttack(fighter);
}

function nextTask(fighter: EnemyFighter): Task {
  if (seen.missile) return "break away";
  if (seen.isHomeward) return "fly home";
  return fighter.isEngaging ? "attack" : "patrol";
}

const circle: Point = { x: 0, y: 0 };

/** The middle of its circle: the place that it was sent to, while that holds, or its patrol's. */
function circleOf(fighter: EnemyFighter): Readonly<Point> {
  if (fighter.vector && fighter.vector.until <= enemyTick.now) fighter.vector = null;
  if (fighter.vector) {
    circle.x = fighter.vector.x;
    circle.y = fighter.vector.y;
  } else {
    circle.x = fighter.islandCenterX;
    circle.y = fighter.islandCenterY;
  }
  return circle;
}

const DO: Readonly<Record<Task, (fighter: EnemyFighter) => void>> = {
  "break away"(fighter) {
    breakAway(fighter, seen.missile!, flyingSpeed(fighter));
  },
  "fly home"(fighter) {
    flyHome(fighter, seen.speed);
  },
  attack(fighter) {
    const prey = seen.prey!;
    steerFor(fighter, prey, seen.speed);
    if (!isAfterShip(fighter)) fireAtPrey(fighter, prey as MissileTarget);
    steerRoundPeaks(fighter, prey, seen.speed);
  },
  patrol(fighter) {
    const middle = circleOf(fighter);
    const radius = fighter.vector ? CIRCLE : fighter.patrolRadius || CIRCLE;
    flyCircle(fighter, middle, radius, seen.speed);
    steerRoundPeaks(fighter, middle, seen.speed);
  },
};

const flyingSpeed = ({ ab }: EnemyFighter): number => seen.speed * (1 + (EVADE_AB - 1) * ab);

function fly(fighter: EnemyFighter): void {
  lookRound(fighter);
  const task = nextTask(fighter);
  const isBreaking = task === "break away";
  fighter.ab += isBreaking ? SPOOL_UP * (1 - fighter.ab) : -SPOOL_DOWN * fighter.ab;
  if (!isBreaking) fighter.evade = null;
  DO[task](fighter);
  const speed = flyingSpeed(fighter);
  // Whole units are near enough to look ahead by, and unlike fractions they leave nothing behind.
  wallSteer(fighter, speed | 0);
  const way = (fighter.heading * Math.PI) / 180;
  fighter.x += Math.sin(way) * speed;
  fighter.y -= Math.cos(way) * speed;
  emitFighterAfterburner(fighter);
}

/** One tick of a live fighter outside its shelter. */
export function updateFighter(fighter: EnemyFighter): void {
  fighterPreMove(fighter);
  if (fighter.sortieLeft) fighter.sortieLeft--;
  if (fighter.ground) stepGroundFighter(fighter);
  else fly(fighter);
}
