/**
 * What she does about missiles that come for her. She turns square to the radar that guides one, where chaff hides her,
 * and puts her afterburner out before a heat seeker; flares and chaff follow as it comes near.
 */

import { isRadarGuided } from "../../core/arsenal/arsenal.js";
import { PIXELS_PER_MILE, speedTurnK } from "../../core/constants.js";
import { bearingTo, headingDiff } from "../../core/geometry.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { projectiles } from "../../core/world/world-lists.js";
import { ejectChaff, ejectFlare, releaseCountermeasures } from "../../weapons/index.js";
import { HARDEST, TURN } from "../performance.js";
import { moveOn, steerAlong } from "../steering.js";
import { tell } from "./radio.js";
import { distanceTo } from "./targets.js";

/** A flare is seen by heat seekers this near, world units. */
const FLARE_AT = 2 * PIXELS_PER_MILE;
/** Chaff follows the flare by half a second: against a radar's missile the programme starts so many ticks before it is there. */
const CHAFF_AT = 62;
/** She flies on until her turn square to the radar just ends as the chaff blooms, ticks before the missile is there. */
const SQUARE_AT = 60;
/** Speed in the turn, units a tick: a fast jet turns wide. */
const DEFENDING = 7.5;
/** A missile still gains speed: she reckons with at least this, units a tick. */
const MISSILE_SPEED = 40;
/** Between two programmes, ms, and from a flare to its chaff, ticks. */
const NEXT_PROGRAMME = 600;
const CHAFF_DELAY = 30;
/** From the nose, degrees. */
const FLARE_WAY = 180 + 57;
const CHAFF_WAY = 180 - 57;
const CHAFF_PIECES = 16;
/** The burner counts as lit above this. */
const HOT = 0.3;

/** The nearest missile that comes for her; null while nobody shoots at her. */
let threat: Missile | null = null;

export function incoming(): Readonly<Missile> | null {
  return threat;
}

function isAfterHer(missile: Missile): boolean {
  return missile.isEnemy === true && missile.target === wingman;
}

/** Each tick, before she flies. */
export function watchMissiles(): void {
  threat = null;
  for (const shot of projectiles) {
    if (shot.type !== "missile") continue;
    if (isAfterHer(shot)) {
      if (!threat || distanceTo(shot) < distanceTo(threat)) threat = shot;
    } else if (shot.wingFlared && !shot.wingDefeatCalled) {
      shot.wingDefeatCalled = true;
      tell("missile_defeated", { cooldown: 60 });
    }
  }
}

/** Until a missile that comes straight at her is there. */
function ticksLeft(missile: Missile): number {
  return distanceTo(missile) / Math.max(MISSILE_SPEED, Math.hypot(missile.vx, missile.vy));
}

/** The heading nearest hers that is square to a radar's line of sight. */
function squareTo(radarX: number, radarY: number): number {
  const away = bearingTo({ x: radarX, y: radarY }, wingman);
  const left = away - 90;
  return headingDiff(wingman.heading, left) < 90 ? left : away + 90;
}

/**
 * Turns her square to the radar that guides the missile, as late as she can; false when there is nothing to turn from.
 * Once begun she goes on: each tick of the turn leaves less of it to fly, and she would put it off again.
 */
export function evade(): boolean {
  if (!threat || !isRadarGuided(threat.name) || threat.siteX === Infinity) return false;
  const square = squareTo(threat.siteX, threat.siteY);
  if (!threat.wingSpiked) {
    const turning = headingDiff(wingman.heading, square) / (TURN * HARDEST * speedTurnK(wingman.speed));
    if (ticksLeft(threat) > turning + SQUARE_AT) return false;
    threat.wingSpiked = true;
    tell("mudspike", { cooldown: 60, priority: 3 });
  }
  steerAlong(wingman, square, DEFENDING, HARDEST);
  moveOn(wingman);
  return true;
}

function release(kind: "flares" | "chaff"): void {
  wingman[kind]--;
  const { heading, ab } = wingman;
  const decoy =
    kind === "flares"
      ? ejectFlare(wingman, heading + FLARE_WAY)
      : ejectChaff(wingman, heading + CHAFF_WAY, CHAFF_PIECES);
  releaseCountermeasures(wingman, wingman, decoy, ab > HOT);
}

/** Each tick, after she has flown. */
export function throwDecoys(): void {
  if (wingman.chaffIn > 0 && --wingman.chaffIn === 0 && wingman.chaff > 0) release("chaff");
  if (!threat || warTime() - wingman.lastFlare <= NEXT_PROGRAMME || wingman.flares + wingman.chaff === 0)
    return;
  if (isRadarGuided(threat.name) ? ticksLeft(threat) > CHAFF_AT : distanceTo(threat) > FLARE_AT) return;
  wingman.lastFlare = warTime();
  threat.wingFlared = true;
  if (wingman.chaff > 0) wingman.chaffIn = CHAFF_DELAY;
  if (wingman.flares > 0) release("flares");
}
