/** The fire of SAM sites, warships, boats, tanks and vehicles at the aircraft nearest to them. */

import type { Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { now } from "../../core/time/clock.js";
import type { LandUnit, Vessel, WorldTarget } from "../../core/world/world-target.js";
import { jetHidden, radarBlocked, terrainLiftAt } from "../../world/index.js";
import { reportDetection } from "../pending.js";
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

export function updateUnitFire(unit: WorldTarget): void {
  if (unit.unarmed && unit.type !== "sam") return;
  const victim = gunVictim(unit);
  if (!victim || victim.d2 > SAM_RANGE_SQ) return;
  if (unit.type === "sam") fireFromSite(unit as LandUnit, victim);
  else if (unit.type === "ship") fireFromShip(unit as Vessel, victim);
  else if (victim.d2 <= GUN_RANGE_SQ) fireGun(unit as LandUnit | Vessel, victim);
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
  if (now() - (site.lastFireTime ?? -Infinity) <= SAM_INTERVAL * rearm(site)) return;
  site.lastFireTime = now();
  reportDetection(site);
  top.x = site.x;
  top.y = site.y - terrainLiftAt(site.x, site.y);
  launchSam(site, "SAM-MISSLE", top);
}

function fireFromShip(ship: Vessel, victim: Readonly<Victim>): void {
  if (!ship.samDown && now() - (ship.lastFireTime ?? -Infinity) > SAM_INTERVAL) {
    ship.lastFireTime = now();
    reportDetection(ship);
    launchSam(ship, "SHIP-SAM", vesselEmitterPos(ship, "sam"));
  }
  if (victim.d2 > GUN_RANGE_SQ) return;
  const isAimed = layTurret(ship, victim, GUN_TURN);
  soundGun(ship, isAimed, "enemy-cannon-inter-1");
  if (!isAimed || now() - (ship.lastCannonTime ?? -Infinity) <= GUN_INTERVAL) return;
  ship.lastCannonTime = now();
  reportDetection(ship);
  fireRound(ship, "ship", vesselEmitterPos(ship, "cannon"));
}

/** A boat, a tank or a vehicle. */
function fireGun(unit: LandUnit | Vessel, victim: Readonly<Victim>): void {
  const isAimed = layTurret(unit, victim, GUN_TURN);
  soundGun(unit, isAimed, unit.vehicle === "jeep" ? "enemy-cannon-inter-2" : "enemy-cannon-inter-1");
  if (!isAimed || now() - (unit.lastFireTime ?? -Infinity) <= GUN_INTERVAL * rearm(unit)) return;
  unit.lastFireTime = now();
  reportDetection(unit);
  if (unit.type === "boat") fireRound(unit, "boat", vesselEmitterPos(unit as Vessel, "cannon"));
  else
    fireRound(unit, "vehicle", unit.vehicle ? vehicleMuzzle(unit as LandUnit) : tankMuzzle(unit as LandUnit));
}
