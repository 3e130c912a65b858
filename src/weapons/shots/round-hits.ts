/** Our gun rounds against the enemy's units. */

import { audio } from "../../audio/index.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import type { Round } from "../../core/sortie/projectile.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { projectiles, worldTargets } from "../../core/world/world-lists.js";
import { isPart, type WorldTarget } from "../../core/world/world-target.js";
import { hitSparks, roundStrikes } from "../../effects/index.js";
import { compoundAttacked } from "../../enemy/index.js";
import { wingAudible } from "../../friendly/index.js";
import { groundSeenAt, terrainLiftAt } from "../../world/index.js";
import { bodyOf, isAirTarget, PLAIN_HIT_R } from "../aim.js";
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

/** The round's whole step is tested, so that it never passes through a target between two ticks. */
const step = { x: 0, y: 0, hitX: 0, hitY: 0 };

function strikes({ x, y, vx, vy }: Round, target: WorldTarget, r: number): boolean {
  const sy = vy * VIEW_SQUASH;
  const ax = x - vx;
  const ay = y * VIEW_SQUASH - sy;
  const tx = target.x - ax;
  const ty = bodyOf(target).y * VIEW_SQUASH - ay;
  const along = asShare((tx * vx + ty * sy) / (vx * vx + sy * sy || 1));
  const dx = vx * along - tx;
  const dy = sy * along - ty;
  if (dx * dx + dy * dy >= r * r) return false;
  // Seen on the body, though a round counts as soon as it comes near: where it passes, drawn in towards the middle.
  const passes = (tx * vx + ty * sy) / (vx * vx + sy * sy || 1);
  step.hitX = ax + tx + (vx * passes - tx) * ON_BODY;
  step.hitY = (ay + ty + (sy * passes - ty) * ON_BODY) / VIEW_SQUASH;
  return true;
}

/**
 * What this tick's rounds may reach: the first `reached` of the lists, which never shrink, since a list that is emptied
 * grows anew each time. The numbers stand apart, for each round is held against every target.
 */
const inReach: WorldTarget[] = [];
const targetX: number[] = [];
const targetY: number[] = [];
let reached = 0;

/** The farthest that a target's hit circle lies from its map point. */
const REACH_ASIDE = MOST_HIT_R + DRAWN_ASIDE;
const REACH_ABOVE = MOST_HIT_R / VIEW_SQUASH + DRAWN_ABOVE;

/** Once per tick, before any round flies. */
export function findRoundTargets(): void {
  reached = 0;
  let left = Number.POSITIVE_INFINITY;
  let right = Number.NEGATIVE_INFINITY;
  let top = left;
  let bottom = right;
  for (let i = 0; i < projectiles.length; i++) {
    const shot = projectiles[i];
    if (shot.type !== "bullet" || shot.ricochet) continue;
    left = Math.min(left, shot.x, shot.x + shot.vx);
    right = Math.max(right, shot.x, shot.x + shot.vx);
    top = Math.min(top, shot.y, shot.y + shot.vy);
    bottom = Math.max(bottom, shot.y, shot.y + shot.vy);
  }
  if (left > right) return;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    const { x, y } = target;
    if (x < left - REACH_ASIDE || x > right + REACH_ASIDE) continue;
    if (y < top - REACH_ABOVE || y > bottom + REACH_ABOVE) continue;
    if (!target.alive || !kindOf(target).takesRounds) continue;
    inReach[reached] = target;
    targetX[reached] = x;
    targetY[reached] = y;
    reached++;
  }
}

export function hitWithRound(round: Round): void {
  const { x, y } = round;
  for (let i = 0; i < reached; i++) {
    if (Math.abs(targetX[i] - x) > REACH_ASIDE || Math.abs(targetY[i] - y) > REACH_ABOVE) continue;
    const target = inReach[i];
    if (!target.alive || !strikes(round, target, target.hitR ?? PLAIN_HIT_R)) continue;
    hurt(round, target);
    return;
  }
}

function hurt(round: Round, target: WorldTarget): void {
  const { hitX, hitY } = step;
  round.lifespan = 0;
  if (!target.heavyOnly) target.health -= round.damage || PLAIN_DAMAGE;
  if (isPart(target)) compoundAttacked(target);
  if (round.isTracer) ricochet(round, hitX, hitY);
  const volume = round.fromWingman || round.fromCarrier ? wingAudible(round.x, round.y) : 1;
  if (kindOf(target).isHard && volume > AUDIBLE) audio.playOneShot("enemy-cannon-hit", 0.8 * volume);
  // Back from the drawn point to the ground point under it.
  const lift = isAirTarget(target) ? terrainLiftAt(hitX, hitY) : target.y - bodyOf(target).y;
  hitSparks(hitX, hitY + lift);
  if (target.health <= 0) killTarget(target);
}

/**
 * A round that hits nothing is seen to strike the ground near what it was aimed at. Whatever stands in its line farther
 * off it hits all the same: the gun reaches as far as the pilot can see.
 */
export function strikeGround(round: Round): void {
  const { x, y, ox, oy, strikesAt } = round;
  if ((x - ox) ** 2 + (y - oy) ** 2 < strikesAt * strikesAt) return;
  round.hasStruck = true;
  const at = groundSeenAt(x, y);
  roundStrikes(at.x + between(-SPREAD, SPREAD), at.y + between(-SPREAD, SPREAD));
}
