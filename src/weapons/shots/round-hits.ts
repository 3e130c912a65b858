/** Our gun rounds against the enemy's units. */

import { audio } from "../../audio/index.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import type { Round } from "../../core/sortie/projectile.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { projectiles, worldTargets } from "../../core/world/world-lists.js";
import { isPart, type WorldTarget } from "../../core/world/world-target.js";
import { hitSparks, roundStrikes } from "../../effects/index.js";
import { compoundAttacked } from "../../enemy/index.js";
import { wingAudible } from "../../friendly/index.js";
import { groundSeenAt, terrainLiftAt } from "../../world/index.js";
import { bodyY, isAirTarget, PLAIN_HIT_R } from "../aim.js";
import { killTarget } from "../blasts/kill.js";
import { ricochet } from "./ricochet.js";

const PLAIN_DAMAGE = 20;
/** A target is drawn at most this far from its map point, world units: across, and up on high ground. */
const DRAWN_ASIDE = 60;
const DRAWN_ABOVE = 800;
/** The widest hit circle that any target has, world units. */
const MOST_HIT_R = 110;
/** Share of its distance from the target's middle at which a hit is shown. */
const ON_BODY = 0.3;
/** How far off its line a miss is seen to strike, world units: a burst never falls on a thread. */
const SPREAD = 26;
/** Quieter sounds are left out. */
const AUDIBLE = 0.02;

/** Where a round strikes a target; null for a miss. Its whole step is tested, so that it never passes between two ticks. */
function strikePoint({ x, y, vx, vy }: Round, target: WorldTarget): Point | null {
  const sy = vy * VIEW_SQUASH;
  const ax = x - vx;
  const ay = y * VIEW_SQUASH - sy;
  const tx = target.x - ax;
  const ty = bodyY(target) * VIEW_SQUASH - ay;
  const passes = (tx * vx + ty * sy) / (vx * vx + sy * sy || 1);
  const along = asShare(passes);
  if (Math.hypot(vx * along - tx, sy * along - ty) >= (target.hitR ?? PLAIN_HIT_R)) return null;
  // Seen on the body, though a round counts as soon as it comes near: where it passes, drawn in towards the middle.
  return {
    x: ax + tx + (vx * passes - tx) * ON_BODY,
    y: (ay + ty + (sy * passes - ty) * ON_BODY) / VIEW_SQUASH,
  };
}

/** The farthest that a target's hit circle lies from its map point. */
const REACH_ASIDE = MOST_HIT_R + DRAWN_ASIDE;
const REACH_ABOVE = MOST_HIT_R / VIEW_SQUASH + DRAWN_ABOVE;

/** What this tick's rounds may reach: each of them is held against every one. */
let inReach: WorldTarget[] = [];

/** Once per tick, before any round flies. */
export function findRoundTargets(): void {
  let left = Infinity;
  let right = -Infinity;
  let top = Infinity;
  let bottom = -Infinity;
  for (const shot of projectiles) {
    if (shot.type !== "bullet" || shot.ricochet) continue;
    left = Math.min(left, shot.x, shot.x + shot.vx);
    right = Math.max(right, shot.x, shot.x + shot.vx);
    top = Math.min(top, shot.y, shot.y + shot.vy);
    bottom = Math.max(bottom, shot.y, shot.y + shot.vy);
  }
  inReach = worldTargets.filter(
    (target) =>
      target.x > left - REACH_ASIDE &&
      target.x < right + REACH_ASIDE &&
      target.y > top - REACH_ABOVE &&
      target.y < bottom + REACH_ABOVE &&
      target.alive &&
      kindOf(target).takesRounds,
  );
}

export function hitWithRound(round: Round): void {
  const { x, y } = round;
  for (const target of inReach) {
    if (Math.abs(target.x - x) > REACH_ASIDE || Math.abs(target.y - y) > REACH_ABOVE) continue;
    const at = target.alive ? strikePoint(round, target) : null;
    if (!at) continue;
    hurt(round, target, at);
    return;
  }
}

function hurt(round: Round, target: WorldTarget, at: Readonly<Point>): void {
  round.lifespan = 0;
  if (!target.heavyOnly) target.health -= round.damage || PLAIN_DAMAGE;
  if (isPart(target)) compoundAttacked(target);
  if (round.isTracer) ricochet(round, at.x, at.y);
  const volume = round.fromWingman || round.fromCarrier ? wingAudible(round.x, round.y) : 1;
  if (kindOf(target).isHard && volume > AUDIBLE) audio.playOneShot("enemy-cannon-hit", 0.8 * volume);
  // Back from the drawn point to the ground point under it.
  const lift = isAirTarget(target) ? terrainLiftAt(at.x, at.y) : target.y - bodyY(target);
  hitSparks(at.x, at.y + lift);
  if (target.health <= 0) killTarget(target);
}

/**
 * A round that hits nothing is seen to strike the ground near what it was aimed at. Whatever stands in its line farther
 * off it hits all the same: the gun reaches as far as the pilot can see.
 */
export function strikeGround(round: Round): void {
  const { x, y, ox, oy, strikesAt } = round;
  if ((x - ox) ** 2 + (y - oy) ** 2 < strikesAt * strikesAt) return;
  round.strikesAt = Infinity;
  const at = groundSeenAt(x, y);
  roundStrikes(at.x + between(-SPREAD, SPREAD), at.y + between(-SPREAD, SPREAD));
}
