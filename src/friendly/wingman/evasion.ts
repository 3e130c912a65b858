/**
 * What she does about missiles that come for her. She turns square to the radar that guides one, where chaff hides her,
 * and puts her afterburner out before a heat seeker; flares and chaff follow as it comes near.
 */

import { isRadarGuided } from "../../core/arsenal/arsenal.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { bearingTo, headingDiff } from "../../core/geometry.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { wingman } from "../../core/sortie/wingman.js";
import { now } from "../../core/time/clock.js";
import { projectiles } from "../../core/world/world-lists.js";
import { ejectChaff, ejectFlare, releaseCountermeasures } from "../../weapons/index.js";
import { moveOn, steerAlong } from "../steering.js";
import { tell } from "./radio.js";
import { distanceTo } from "./targets.js";

/** She turns away from a radar's line once its missile is this near, and throws decoys at the second, world units. */
const TURNS_AT = 7 * PIXELS_PER_MILE;
const DECOYS_AT = 2 * PIXELS_PER_MILE;
/** Speed in the turn, units a tick: a fast jet turns wide. */
const DEFENDING = 11;
/** Between two programmes, ms, and from a flare to its chaff, ticks. */
const NEXT_PROGRAMME = 1500;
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
  for (let i = 0; i < projectiles.length; i++) {
    const shot = projectiles[i];
    if (shot.type !== "missile") continue;
    if (isAfterHer(shot)) {
      if (!threat || distanceTo(shot) < distanceTo(threat)) threat = shot;
    } else if (shot.wingFlared && !shot.wingDefeatCalled) {
      shot.wingDefeatCalled = true;
      tell("missile_defeated", { cooldown: 5 });
    }
  }
}

/** Flies her square to the radar's line of sight; false when there is nothing to turn from. */
export function evade(): boolean {
  if (!threat || !isRadarGuided(threat.name) || threat.siteX === Infinity) return false;
  if (distanceTo(threat) > TURNS_AT) return false;
  if (!threat.wingSpiked) {
    threat.wingSpiked = true;
    tell("mudspike", { cooldown: 20, priority: 3 });
  }
  const away = bearingTo({ x: threat.siteX, y: threat.siteY }, wingman);
  const [left, right] = [away - 90, away + 90];
  const square = headingDiff(wingman.heading, left) < headingDiff(wingman.heading, right) ? left : right;
  steerAlong(wingman, square, DEFENDING);
  moveOn(wingman);
  return true;
}

function release(kind: "flares" | "chaff"): void {
  wingman[kind]--;
  const { x, y, heading, ab } = wingman;
  const flare = kind === "flares" ? ejectFlare(wingman, heading + FLARE_WAY) : null;
  const chaff = kind === "chaff" ? ejectChaff(wingman, heading + CHAFF_WAY, CHAFF_PIECES) : null;
  releaseCountermeasures(wingman, x, y, heading, flare, chaff, ab > HOT);
}

/** Each tick, after she has flown. */
export function throwDecoys(): void {
  if (wingman.chaffIn > 0 && --wingman.chaffIn === 0 && wingman.chaff > 0) release("chaff");
  if (!threat || distanceTo(threat) > DECOYS_AT || now() - wingman.lastFlare <= NEXT_PROGRAMME) return;
  if (wingman.flares + wingman.chaff === 0) return;
  wingman.lastFlare = now();
  threat.wingFlared = true;
  if (wingman.chaff > 0) wingman.chaffIn = CHAFF_DELAY;
  if (wingman.flares > 0) release("flares");
}
