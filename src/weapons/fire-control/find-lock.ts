/** What a shooter's weapon would hit: each sensor finds it in its own way and says whether the weapon may go. */

import { canHurt, sensorOf, weaponNamed } from "../../core/arsenal/arsenal.js";
import type { Sensor } from "../../core/arsenal/weapon.js";
import { LIFT_PER_HEIGHT, PIXELS_PER_MILE, TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { away, type Point, type Pose } from "../../core/geometry.js";
import type { MissileTarget } from "../../core/sortie/projectile.js";
import { warTime } from "../../core/time/clock.js";
import { offNose } from "../../core/world/target-heading.js";
import { hasRadar, kindOf } from "../../core/world/target-kinds.js";
import { cheapest } from "../../core/world/world-lists.js";
import { isWorldTarget, siteOf, type WorldTarget } from "../../core/world/world-target.js";
import { radarBlocked } from "../../world/index.js";
import { bodyOf, isAirTarget } from "../aim.js";
import { dropLock, type Shooter } from "../shooter.js";
import { gbuRange } from "../trigger/bomb-shots.js";

/** The heat seeker looks for a better target this often. */
const HEAT_LOOKS_MS = 2000;
/** The box takes what is drawn this near to the view, px at zoom 1. */
const BOX_MARGIN = 50;
/** What lies farther outside it on the map is not drawn in the view however high its ground, world units. */
const FAR_OUTSIDE = BOX_MARGIN + TERRAIN_MAX_HEIGHT * LIFT_PER_HEIGHT;

/** A tasking's marked house is boxed before what is nearer by less, world units: any other shot in its town would lose it. */
const MARKED_FIRST = PIXELS_PER_MILE;

function isAlive(target: MissileTarget): boolean {
  return !isWorldTarget(target) || target.alive;
}

/** Finds a target within so many degrees of the nose and so many world units; `lock.isReady` is whether it may be fired at. */
type Search = (shooter: Shooter, cone: number, reach: number, weapon: string) => void;

/** The aircraft in sight nearest the nose. A held one may leave the view, but not the cone. */
const seekHeat: Search = (shooter, cone) => {
  const { lock } = shooter;
  const pose = shooter.pose();
  if (lock.target && !(isAlive(lock.target) && offNose(pose, lock.target) <= cone)) lock.target = null;
  if (!lock.target || warTime() >= lock.lookAgainAt) {
    const better = cheapest(cone, (target) =>
      isAirTarget(target) && shooter.sees(target) ? offNose(pose, target) : Infinity,
    );
    lock.target = better ?? lock.target;
    if (lock.target) lock.lookAgainAt = warTime() + HEAT_LOOKS_MS;
  }
  lock.isReady = lock.target !== null && shooter.sees(lock.target);
};

/** The aircraft nearest the nose in the radar's wedge, for as long as it stays there. */
const searchAir: Search = (shooter, cone, reach) => {
  const { lock } = shooter;
  const pose = shooter.pose();
  const isInReach = (target: MissileTarget): boolean => away(pose, target) <= reach;
  const held = lock.target;
  if (shooter.isRadarBlind()) lock.target = null;
  else if (!held || !isAlive(held) || !isInReach(held) || offNose(pose, held) > cone)
    lock.target = cheapest(cone, (target) =>
      isAirTarget(target) && isInReach(target) ? offNose(pose, target) : Infinity,
    );
  lock.isReady = lock.target !== null;
};

/** The compound nearest the nose that the warning receiver knows. */
const pickCompound: Search = ({ lock, pose }, cone, reach) => {
  const from = pose();
  lock.target = cheapest(cone, (target) =>
    target.compound === true && target.detection > 0 && away(from, target) <= reach
      ? offNose(from, target)
      : Infinity,
  );
  lock.isReady = lock.target !== null;
};

/** The nearest radar in the missile's cone. */
const listenForRadar: Search = ({ lock, pose }, cone, reach) => {
  const from = pose();
  lock.target = cheapest(reach, (target) => {
    if (!hasRadar(target)) return Infinity;
    const distance = away(from, target);
    const isHeard = distance <= reach && offNose(from, target) <= cone && !radarBlocked(from, target);
    return isHeard ? distance : Infinity;
  });
  lock.isReady = lock.target !== null;
};

/** Near enough, and not so near that the weapon could no longer turn in. */
function isInReach(pose: Readonly<Pose>, body: Readonly<Point>, reach: number, weapon: string): boolean {
  const { turnsIn } = weaponNamed(weapon);
  const distance = away(pose, body);
  if (distance > reach) return false;
  return !turnsIn || distance >= turnsIn.fromMi * PIXELS_PER_MILE || offNose(pose, body) <= turnsIn.ahead;
}

/**
 * The nearest thing in sight ahead that the weapon can hurt, however far; the weapon goes once it is in reach. All of it
 * is measured to the body, where the pilot sees the box: high ground is drawn far up the screen.
 */
const boxTarget: Search = (shooter, cone, reach, weapon) => {
  const { lock } = shooter;
  const pose = shooter.pose();
  const target = cheapest(Infinity, (near) => {
    if (near.compound === true || kindOf(near).fliesHigh || !canHurt(weapon, near)) return Infinity;
    if (!shooter.sees(near, FAR_OUTSIDE)) return Infinity;
    const body = bodyOf(near);
    if (!shooter.sees(body, BOX_MARGIN) || offNose(pose, body) > cone) return Infinity;
    return away(pose, body) - (near.type === "tst" ? MARKED_FIRST : 0);
  });
  lock.target = target;
  lock.isReady = target !== null && isInReach(pose, bodyOf(target), reach, weapon);
};

const SEARCHES: Readonly<Record<Sensor, Search>> = {
  heat: seekHeat,
  radar: searchAir,
  compound: pickCompound,
  emitter: listenForRadar,
  box: boxTarget,
};

/** A bomb is carried to its target by the jet's speed; a missile flies to whatever is in the box. */
function reachOf(weapon: string, speed: number): number {
  const { family, reachMi } = weaponNamed(weapon);
  if (family === "guided-bomb") return gbuRange(weapon, speed);
  return sensorOf(weapon) === "box" ? Infinity : reachMi * PIXELS_PER_MILE;
}

/** Once a tick for the weapon in hand. Null, like a weapon that needs no lock, turns the sensors off. */
export function findLock(shooter: Shooter, weapon: string | null): void {
  const { lock } = shooter;
  const sight = weapon === null ? null : weaponNamed(weapon).sight;
  const sensor = sight && "cone" in sight ? sight.by : null;
  if (lock.sensor !== sensor) dropLock(shooter);
  lock.sensor = sensor;
  if (weapon !== null && sight && "cone" in sight)
    SEARCHES[sight.by](shooter, sight.cone, reachOf(weapon, shooter.pose().speed), weapon);
}

/** Locks what the shooter has picked himself. A strike missile takes the whole compound that a part belongs to. */
export function lockOn({ lock }: Shooter, weapon: string, target: WorldTarget): void {
  lock.sensor = sensorOf(weapon);
  lock.target = lock.sensor === "compound" ? siteOf(target) : target;
  lock.isReady = target.alive;
}
