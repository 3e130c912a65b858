/** The fire of SAM sites, warships, boats, tanks and vehicles at the aircraft nearest to them. */

import type { Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { warTime } from "../../core/time/clock.js";
import { isLandUnit, kindOf, type TargetKind } from "../../core/world/target-kinds.js";
import type { LandUnit, Vessel, WorldTarget } from "../../core/world/world-target.js";
import { jetHidden, radarBlocked, terrainLiftAt } from "../../world/index.js";
import { reportDetection } from "../command.js";
import { vesselEmitterPos } from "../sea/hull-points.js";
import { tankMuzzle } from "../vehicles/tank-sprites.js";
import { vehicleMuzzle } from "../vehicles/vehicle-sprites.js";
import { rearm } from "./rearm.js";
import { fireRound, launchSam, soundGun } from "./shots.js";
import { layTurret } from "./turret.js";
import { gunVictim, SAM_RANGE, type Victim } from "./victim.js";

/** Squared, world units. */
export const SAM_RANGE_SQ = SAM_RANGE ** 2;
export const GUN_RANGE_SQ = 1500 ** 2;
/** Between two launches and two rounds, ms; a nearby ammunition store shortens them. */
export const SAM_INTERVAL = 15_000;
const GUN_INTERVAL = 400;
/** Radians a tick. */
export const LAUNCHER_TURN = 0.012;
export const GUN_TURN = 0.017;

type Gun = NonNullable<TargetKind["gun"]>;

export function updateUnitFire(unit: WorldTarget): void {
  const { launches, gun } = kindOf(unit);
  if (unit.unarmed && !launches) return;
  const victim = gunVictim(unit);
  if (!victim || victim.d2 > SAM_RANGE_SQ) return;
  if (launches) {
    if (gun) fireFromShip(unit as Vessel, victim, gun);
    else fireFromSite(unit as LandUnit, victim);
  } else if (gun && victim.d2 <= GUN_RANGE_SQ) fireGun(unit, victim, gun);
}

const top: Point = { x: 0, y: 0 };

/** A site sees neither into the canyon nor through the mountain wall. */
function fireFromSite(site: LandUnit, victim: Readonly<Victim>): void {
  const isHidden = victim.o === player && jetHidden();
  if (isHidden || radarBlocked(site, victim)) return;
  if (!site.vehicle) {
    site.turretRotation ??= site.rotation;
    layTurret(site, victim, LAUNCHER_TURN);
  }
  if (warTime() - (site.lastFireTime ?? -Infinity) <= SAM_INTERVAL * rearm(site)) return;
  site.lastFireTime = warTime();
  reportDetection(site);
  top.x = site.x;
  top.y = site.y - terrainLiftAt(site.x, site.y);
  launchSam(site, "SAM-MISSLE", top);
}

function fireFromShip(ship: Vessel, victim: Readonly<Victim>, gun: Gun): void {
  if (!ship.samDown && warTime() - (ship.lastFireTime ?? -Infinity) > SAM_INTERVAL) {
    ship.lastFireTime = warTime();
    reportDetection(ship);
    launchSam(ship, "SHIP-SAM", vesselEmitterPos(ship, "sam"));
  }
  if (victim.d2 > GUN_RANGE_SQ) return;
  const isAimed = layTurret(ship, victim, GUN_TURN);
  soundGun(ship, isAimed, gun.sound);
  if (!isAimed || warTime() - (ship.lastCannonTime ?? -Infinity) <= GUN_INTERVAL) return;
  ship.lastCannonTime = warTime();
  reportDetection(ship);
  fireRound(ship, gun.hits, vesselEmitterPos(ship, "cannon"));
}

function muzzleOf(unit: WorldTarget): Readonly<Point> {
  if (!isLandUnit(unit)) return vesselEmitterPos(unit as Vessel, "cannon");
  return unit.vehicle ? vehicleMuzzle(unit) : tankMuzzle(unit);
}

/** A boat, a tank or a vehicle. */
function fireGun(unit: WorldTarget, victim: Readonly<Victim>, gun: Gun): void {
  const isAimed = layTurret(unit, victim, GUN_TURN);
  soundGun(unit, isAimed, gun.sound);
  if (!isAimed || warTime() - (unit.lastFireTime ?? -Infinity) <= GUN_INTERVAL * rearm(unit)) return;
  unit.lastFireTime = warTime();
  reportDetection(unit);
  fireRound(unit, gun.hits, muzzleOf(unit));
}
