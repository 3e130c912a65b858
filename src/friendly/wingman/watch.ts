/** What she sees of the lead and of the fight round him, and tells him. */

import { lastRadio } from "../../audio/index.js";
import { enemyMissileNamed } from "../../core/arsenal/arsenal.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import { isNearView } from "../../core/screen/camera.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { SAM_RANGE_MI } from "../../core/sortie/weapon-constants.js";
import { wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { hasRadar, kindOf } from "../../core/world/target-kinds.js";
import { projectiles, worldTargets } from "../../core/world/world-lists.js";
import { siteOf } from "../../core/world/world-target.js";
import { isLeadAirborne } from "../lead.js";
import { callKill, forgetKill } from "./kill-calls.js";
import { clockFromLead } from "./radar-sweep.js";
import { answer, answerLater, tell } from "./radio.js";
import { forgetShots, judgeShots } from "./shot-verdicts.js";
import { distanceTo, usable } from "./targets.js";

/** How far she sees what happens to the lead, a launch and a kill, and a radar that comes into reach; world units. */
const SEES_LEAD = 10 * PIXELS_PER_MILE;
const SEES_LAUNCH = 12 * PIXELS_PER_MILE;
const RADAR_NEAR = (SAM_RANGE_MI + 2) * PIXELS_PER_MILE;
const GUNS_NEAR = 1.5 * PIXELS_PER_MILE;
/** After so long without a round near him the guns are news again, ms. */
const GUNS_QUIET = 40_000;
/** So much damage at once is worth a word; the memory of it fades by this share a tick. */
const HURT = 20;
const FADING = 0.995;
/** Shares of a tank: below the first without a better figure, and taken on again before she warns anew. */
const PLAIN_BINGO = 0.15;
const REFUELLED = 0.1;
/** Radars are looked for this often, ticks. */
const RADARS_EVERY = 30;
/** A quiet sortie: nobody has spoken for so long, and she hasn't checked in for so long, ms. */
const QUIET = 150_000;
const CHECK_IN = 240_000;
const COVER_CALL = 6000;

interface Seen {
  leadHealth: number | null;
  leadDamage: number;
  hasCalledEjection: boolean;
  /** The lead's share of a tank when she called his fuel; null: not yet. */
  fuelCalledAt: number | null;
  checkedInAt: number;
  /** When the guns last fired at him, ms. */
  gunsAt: number;
  /** Radars that she has called, by their site's id. */
  nails: Set<string>;
}

const nothingSeen = (): Seen => ({
  leadHealth: null,
  leadDamage: 0,
  hasCalledEjection: false,
  fuelCalledAt: null,
  checkedInAt: warTime(),
  gunsAt: Number.NEGATIVE_INFINITY,
  nails: new Set(),
});

let seen: Seen | null = null;
let ticks = 0;

export function resetCalls(): void {
  forgetShots();
  forgetKill();
  seen = null;
  wingman.blindCalled = false;
  wingman.joinCall = false;
}

/** Each tick while she flies. */
export function watchLead(): void {
  seen ??= nothingSeen();
  judgeShots();
  callKill();
  if (player.ejected) leadEjected();
  if (!playerEngageable()) {
    seen.leadHealth = null;
    return;
  }
  watchDamage(seen);
  watchFuel(seen);
  watchSky(seen);
  if (++ticks % RADARS_EVERY === 0) watchRadars(seen);
  checkIn(seen);
}

function watchDamage(seen: Seen): void {
  const { health } = player;
  seen.leadDamage = (seen.leadDamage + Math.max(0, (seen.leadHealth ?? health) - health)) * FADING;
  seen.leadHealth = health;
  if (seen.leadDamage < HURT) return;
  seen.leadDamage = 0;
  if (distanceTo(playerCentre()) < SEES_LEAD) tell("lead_hit", { cooldown: 10, priority: 2 });
}

function watchFuel(seen: Seen): void {
  const fuel = player.fuel / player.maxFuel;
  if (seen.fuelCalledAt !== null) {
    if (fuel > seen.fuelCalledAt + REFUELLED) seen.fuelCalledAt = null;
  } else if (fuel < (player.bingoFuel || PLAIN_BINGO) && isLeadAirborne()) {
    seen.fuelCalledAt = fuel;
    tell("lead_fuel", { priority: 2 });
  }
}

const isNearLead = (point: Readonly<Point>, reach: number): boolean => away(point, playerCentre()) < reach;

/** Missiles at the lead, those that have lost him, and tracers round him. */
function watchSky(seen: Seen): void {
  let isUnderFire = false;
  for (const shot of projectiles) {
    if (shot.type === "enemy-bullet") isUnderFire ||= isNearLead(shot, GUNS_NEAR);
    else if (shot.type === "missile" && shot.isEnemy) watchMissile(shot);
  }
  if (!isUnderFire || !isNearView(wingman, 0)) return;
  // Who flies on through the fire knows of it.
  if (warTime() - seen.gunsAt > GUNS_QUIET && !tell("aaa", { cooldown: 25 })) return;
  seen.gunsAt = warTime();
}

function watchMissile(missile: Missile): void {
  const isAtLead = missile.target === player;
  if (isAtLead && !missile.sabreSeen) {
    missile.sabreSeen = true;
    if (!enemyMissileNamed(missile.name)?.isSurfaceLaunched || distanceTo(missile) >= SEES_LAUNCH) return;
    missile.onLead = true;
    tell("sam_launch", { dir: clockFromLead(missile), priority: 3, cooldown: 3 });
  } else if (missile.onLead && !isAtLead && !missile.defeatCalled) {
    missile.defeatCalled = true;
    tell("missile_defeated", { cooldown: 5 });
  }
}

/** New radars come into reach of the lead: several at once make one call. */
function watchRadars({ nails }: Seen): void {
  let hasFound = false;
  for (const target of worldTargets) {
    if (kindOf(target).place === "sea" || !usable(target) || !hasRadar(target)) continue;
    if (!isNearLead(target, RADAR_NEAR) || distanceTo(target) > SEES_LAUNCH) continue;
    const { id } = siteOf(target);
    if (nails.has(id)) continue;
    nails.add(id);
    hasFound = true;
  }
  if (hasFound) tell("nails", { cooldown: 15 });
}

/** On a long quiet flight she says that she is still there. */
function checkIn(seen: Seen): void {
  if (wingman.task !== "wing" || !isLeadAirborne()) return;
  if (warTime() - lastRadio() <= QUIET || warTime() - seen.checkedInAt <= CHECK_IN) return;
  seen.checkedInAt = warTime();
  tell("ops_normal");
}

/** Once a sortie. */
export function leadEjected(): void {
  seen ??= nothingSeen();
  if (seen.hasCalledEjection) return;
  seen.hasCalledEjection = true;
  answer("lead_eject", { priority: 3 });
  answerLater(COVER_CALL, "cover", () => wingman.active && wingman.task === "cover");
}
