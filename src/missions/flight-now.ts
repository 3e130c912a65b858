/** How the flight and the campaign stand now, as side missions ask. */

import { weaponNamed } from "../core/arsenal/arsenal.js";
import { CANNON } from "../core/arsenal/guns-and-bombs.js";
import type { Weapon } from "../core/arsenal/weapon.js";
import { isSecured } from "../core/campaign/mission.js";
import { PIXELS_PER_KM } from "../core/constants.js";
import { away, type Point } from "../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../core/jet/player.js";
import { isNearView } from "../core/screen/camera.js";
import { carrier, carrierPivotWorld } from "../core/ship/carrier.js";
import { isWingmanUp, wingman } from "../core/sortie/wingman.js";
import { projectiles, worldAirports } from "../core/world/world-lists.js";
import { theaterManager } from "../theatre/index.js";
import { landNameAt } from "../world/index.js";
import type { Aboard } from "./tasking.js";

/** The wingman this close to a landing place counts as landing, world units. */
const FIELD_R = 4 * PIXELS_PER_KM;
/** Round the view, world units: room for a column and for the jet's next seconds. */
const IN_VIEW = 1000;
/** Slower than this nobody plans for the jet to come, world units a tick. */
const LEAST_SPEED = 6;

/** The enemy's sector on whose land a point lies; null at sea and behind the line. */
export function enemySectorAt(at: Readonly<Point>): string | null {
  const name = landNameAt(at);
  return name && !isSecured(name) ? name : null;
}

/** The enemy's sectors, the nearest to a point first. */
export function enemySectorsNear(at: Readonly<Point>): { name: string; x: number; y: number }[] {
  const theirs = theaterManager.islands.filter(({ name }) => name && !isSecured(name));
  return theirs.sort((a, b) => away(a, at) - away(b, at));
}

/** Nobody may come up out of nothing where the player sees it happen. */
export const wouldBeSeen = (at: Readonly<Point>): boolean => isNearView(at, IN_VIEW);

/** The jet flies and can be engaged. */
export function isAirborne(): boolean {
  const { isTakingOff, isTakeoffStarted, isClimbing, isLanding } = player;
  return !isTakingOff && !isTakeoffStarted && !isClimbing && !isLanding && playerEngageable();
}

/** Ticks that the jet needs to a point. */
export function jetTicksTo(at: Readonly<Point>): number {
  return away(playerCentre(), at) / Math.max(LEAST_SPEED, player.currentSpeed);
}

export function isSabreLanding(): boolean {
  if (!wingman.active || wingman.down) return false;
  if (wingman.landing || wingman.task === "rtb") return true;
  if (carrier.active && away(wingman, carrierPivotWorld()) < FIELD_R) return true;
  return worldAirports.some((airport) => airport.landingEnabled && away(wingman, airport) < FIELD_R);
}

export function isMissileAfterJet(): boolean {
  return projectiles.some((shot) => "target" in shot && shot.target === player);
}

/** A missile or a bomb of the flight is on its way. */
export function isOwnWeaponInAir(): boolean {
  return projectiles.some(
    ({ type, isEnemy, fromCarrier }) => (type === "missile" || type === "bomb") && !isEnemy && !fromCarrier,
  );
}

/** Everything with rounds left, the wingman's while she is up. */
export function weaponsAboard(): Aboard {
  const aboard = new Set(player.weapons.filter((_, i) => player.weaponQuantities[i] > 0));
  if (isWingmanUp())
    for (const [name, count] of Object.entries(wingman.weapons)) if (count > 0) aboard.add(name);
  return aboard;
}

function has(aboard: Aboard, isFit: (weapon: Weapon) => boolean): boolean {
  return [...aboard].some((name) => isFit(weaponNamed(name)));
}

/** Something that destroys vehicles and boats: standoff missiles take compounds alone, others only radars. */
export function hitsGround(aboard: Aboard): boolean {
  return has(aboard, ({ madeFor }) => madeFor === "ground");
}
export function hitsAircraft(aboard: Aboard): boolean {
  return has(aboard, ({ madeFor }) => madeFor === "aircraft");
}
export function hasGun(aboard: Aboard): boolean {
  return aboard.has(CANNON);
}
/** Something that finds one house among others. */
export function hitsOneHouse(aboard: Aboard): boolean {
  return has(aboard, ({ madeFor, sight }) => madeFor === "ground" && sight.by === "box");
}
/** A whole bomb or missile on one point: neither rounds nor bomblets drop a bridge or stop a group of fast boats. */
export function strikesOnePoint(aboard: Aboard): boolean {
  return has(aboard, ({ madeFor, sight }) => madeFor === "ground" && /^(box|reticle)$/.test(sight.by));
}
