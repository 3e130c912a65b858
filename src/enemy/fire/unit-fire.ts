/** The fire of SAM sites, warships, boats, tanks and vehicles at the aircraft nearest to them. */

import type { Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { warTime } from "../../core/time/clock.js";
import { isLandUnit, kindOf, type TargetKind } from "../../core/world/target-kinds.js";
import type { LandUnit, Vessel, WorldTarget } from "../../core/world/world-target.js";
import { jetHidden, onTerrain, radarBlocked } from "../../world/index.js";
import { reportDetection } from "../command.js";
import { vesselEmitterPos } from "../sea/hull-points.js";
import { tankMuzzle } from "../vehicles/tank-sprites.js";
import { vehicleMuzzle } from "../vehicles/vehicle-sprites.js";
import { lockedBy, mayLaunch } from "./lock-on.js";
import { rearm } from "./rearm.js";
import { fireRound, launchSam, soundGun } from "./shots.js";
import { layTurret } from "./turret.js";
import { gunVictim, SAM_RANGE, type Victim } from "./victim.js";

/** World units. */
export const GUN_RANGE = 1500;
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
  const victim = launches ? gunVictim(unit, SAM_RANGE, lockedBy(unit)) : gunVictim(unit, GUN_RANGE);
  if (!victim) return;
  if (launches) {
    if (gun) fireFromShip(unit as Vessel, victim, gun);
    else fireFromSite(unit as LandUnit, victim);
  } else if (gun) fireGun(unit, victim, gun);
}

/** A site sees neither into the canyon nor through the mountain wall. */
function fireFromSite(site: LandUnit, victim: Readonly<Victim>): void {
  const isHidden = victim.o === player && jetHidden();
  if (isHidden || radarBlocked(site, victim)) return;
  if (!site.vehicle) {
    site.turretRotation ??= site.rotation;
    layTurret(site, victim, LAUNCHER_TURN);
  }
  if (mayLaunch(site, victim, SAM_INTERVAL * rearm(site)))
    launchSam(site, "SAM-MISSLE", onTerrain(site), victim.o);
}

function fireFromShip(ship: Vessel, victim: Readonly<Victim>, gun: Gun): void {
  if (!ship.samDown && mayLaunch(ship, victim, SAM_INTERVAL))
    launchSam(ship, "SHIP-SAM", vesselEmitterPos(ship, "sam"), victim.o);
  if (victim.d2 > GUN_RANGE ** 2) return;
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
