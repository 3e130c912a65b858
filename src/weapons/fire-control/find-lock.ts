/** What a shooter's weapon would hit: each sensor finds it in its own way and says whether the weapon may go. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { MissileTarget } from "../../core/sortie/projectile.js";
import { ARM_WEAPONS, RADAR_AAMS, RADAR_SQ } from "../../core/sortie/weapon-constants.js";
import { now } from "../../core/time/clock.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { CompoundPart, WorldTarget } from "../../core/world/world-target.js";
import { radarBlocked } from "../../world/index.js";
import { bodyOf, isAirTarget, isWorldTarget } from "../aim.js";
import { type WeaponFamily, weaponFamily } from "../families.js";
import { dropLock, type Sensor, type Shooter } from "../shooter.js";
import { gbuRange } from "../trigger/bomb-shots.js";
import { distanceSq, offNose } from "./bearing.js";

const SENSORS: Readonly<Record<WeaponFamily, Sensor | null>> = {
  cannon: null,
  "heat-seeker": "heat",
  "radar-missile": "radar",
  strike: "compound",
  "anti-radiation": "emitter",
  jagm: "box",
  "guided-bomb": "box",
  "free-fall-bomb": null,
};

/** Degrees either side of the nose. */
const HEAT_CONE = 90;
const RADAR_CONE = 30;
const COMPOUND_CONE = 30;
const BOX_CONE = 40;
/** The heat seeker looks for a better target this often. */
const HEAT_LOOKS_MS = 2000;
/** The box takes what is drawn this near to the view, px at zoom 1. */
const BOX_MARGIN = 50;

/** The target that costs least, and no more than the limit; a cost of infinity rules one out. */
function cheapest(limit: number, cost: (target: WorldTarget) => number): WorldTarget | null {
  let best: WorldTarget | null = null;
  let least = limit;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (!target.alive || target.unplaced) continue;
    const price = cost(target);
    if (price === Infinity || price > least) continue;
    best = target;
    least = price;
  }
  return best;
}

function isAlive(target: MissileTarget): boolean {
  return !isWorldTarget(target) || target.alive;
}

/** The aircraft in sight nearest the nose. A held one may leave the view, but not the forward half. */
function seekHeat(shooter: Shooter): void {
  const { lock } = shooter;
  const pose = shooter.pose();
  const sees = ({ x, y }: MissileTarget): boolean => shooter.sees(x, y);
  if (lock.target && !(isAlive(lock.target) && offNose(pose, lock.target) <= HEAT_CONE)) lock.target = null;
  if (!lock.target || now() >= lock.lookAgainAt) {
    const better = cheapest(HEAT_CONE, (target) =>
      isAirTarget(target) && sees(target) ? offNose(pose, target) : Infinity,
    );
    lock.target = better ?? lock.target;
    if (lock.target) lock.lookAgainAt = now() + HEAT_LOOKS_MS;
  }
  lock.isReady = lock.target !== null && sees(lock.target);
}

/** The aircraft nearest the nose in the radar's wedge, for as long as it stays there. */
function searchAir(shooter: Shooter, weapon: string): void {
  const { lock } = shooter;
  const pose = shooter.pose();
  const reach = (RADAR_AAMS[weapon].lockMi * PIXELS_PER_MILE) ** 2;
  const isInReach = (target: MissileTarget): boolean => distanceSq(pose, target) <= reach;
  const held = lock.target;
  if (shooter.isRadarBlind()) lock.target = null;
  else if (!held || !isAlive(held) || !isInReach(held) || offNose(pose, held) > RADAR_CONE)
    lock.target = cheapest(RADAR_CONE, (target) =>
      isAirTarget(target) && isInReach(target) ? offNose(pose, target) : Infinity,
    );
  lock.isReady = lock.target !== null;
}

/** The compound nearest the nose that the warning receiver knows. */
function pickCompound({ lock, pose }: Shooter): void {
  const from = pose();
  lock.target = cheapest(COMPOUND_CONE, (target) =>
    target.compound === true && target.detection > 0 && distanceSq(from, target) <= RADAR_SQ
      ? offNose(from, target)
      : Infinity,
  );
  lock.isReady = lock.target !== null;
}

function isEmitter(target: WorldTarget): boolean {
  if (target.type === "sam") return true;
  if (target.type === "ship") return !target.samDown;
  if (target.type !== "part") return false;
  const { role } = target as CompoundPart;
  return role === "radar" || role === "sam";
}

/** The nearest radar in the missile's cone. */
function listenForRadar({ lock, pose }: Shooter, weapon: string): void {
  const { lockMi, cone } = ARM_WEAPONS[weapon];
  const from = pose();
  const reach = (lockMi * PIXELS_PER_MILE) ** 2;
  lock.target = cheapest(reach, (target) => {
    if (!isEmitter(target)) return Infinity;
    const square = distanceSq(from, target);
    return square <= reach && offNose(from, target) <= cone && !radarBlocked(from, target)
      ? square
      : Infinity;
  });
  lock.isReady = lock.target !== null;
}

/** The nearest thing in sight ahead; a bomb must also be near enough to reach it. */
function boxTarget(shooter: Shooter, weapon: string): void {
  const { lock } = shooter;
  const pose = shooter.pose();
  const target = cheapest(Infinity, (near) => {
    if (near.compound === true || near.type === "fighter" || offNose(pose, near) > BOX_CONE) return Infinity;
    return shooter.sees(near.x, bodyOf(near).y, BOX_MARGIN) ? distanceSq(pose, near) : Infinity;
  });
  const reach = weaponFamily(weapon) === "jagm" ? Infinity : gbuRange(weapon, pose.speed);
  lock.target = target;
  lock.isReady = target !== null && distanceSq(pose, target) <= reach * reach;
}

const SEARCHES: Readonly<Record<Sensor, (shooter: Shooter, weapon: string) => void>> = {
  heat: seekHeat,
  radar: searchAir,
  compound: pickCompound,
  emitter: listenForRadar,
  box: boxTarget,
};

export function sensorOf(weapon: string): Sensor | null {
  return SENSORS[weaponFamily(weapon)];
}

/** Once a tick for the weapon in hand. Null, like a weapon that needs no lock, turns the sensors off. */
export function findLock(shooter: Shooter, weapon: string | null): void {
  const { lock } = shooter;
  const sensor = weapon === null ? null : sensorOf(weapon);
  if (lock.sensor !== sensor) dropLock(shooter);
  lock.sensor = sensor;
  if (weapon !== null && sensor) SEARCHES[sensor](shooter, weapon);
}

/** Locks what the shooter has picked himself. A strike missile takes the whole compound that a part belongs to. */
export function lockOn({ lock }: Shooter, weapon: string, target: WorldTarget): void {
  lock.sensor = sensorOf(weapon);
  lock.target =
    lock.sensor === "compound" && target.type === "part" ? (target as CompoundPart).compound : target;
  lock.isReady = target.alive;
}
