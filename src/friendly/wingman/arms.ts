/** Her weapons: what she has left, and which of them fits a target. */

import { canHurt, weaponNamed } from "../../core/arsenal/arsenal.js";
import { type Assignment, wingman } from "../../core/sortie/wingman.js";
import { hasRadar, kindOf } from "../../core/world/target-kinds.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { payloadManager, wingmanShooter } from "../../weapons/index.js";
import { droneFor } from "../drones/rounds.js";

/** What she uses on the ground, in this order: missiles, then bombs, those of 2,000 lb last. */
const AT_GROUND = [
  "AGM-179 JAGM",
  "MAKO A1 Mini",
  "MAKO Hypersonic",
  "AGM-158 JASSM",
  "Small Diameter Bomb",
  "GBU-12 Paveway II",
  "Mk-82 Snakeye",
  "CBU-105 SFW",
  "GBU-31 JDAM",
  "Mk-84 General Purpose",
];
/** At radars and at aircraft, the best first. */
const AT_RADARS = ["Advanced Emission Suppression Missile", "AGM-88 HARM"];
const AT_AIRCRAFT = ["AIM-260 JATM", "AIM-120D AMRAAM", "AIM-9X Sidewinder"];

/** She or her drone has a round of it. */
function has(weapon: string): boolean {
  return wingmanShooter.rounds(weapon) > 0 || droneFor("wing", weapon) !== null;
}

/** A marked building stands among others, which only a guided weapon spares. */
const spares = (weapon: string, target: WorldTarget): boolean =>
  target.type !== "tst" || weaponNamed(weapon).sight.by === "box";

/** What she has for a ground target, in the order in which she uses it. */
function aboardFor(target: WorldTarget): string[] {
  return AT_GROUND.filter((weapon) => has(weapon) && canHurt(weapon, target) && spares(weapon, target));
}

/** Nothing that she carries would even scratch it. */
export function isTooHard(target: WorldTarget): boolean {
  return target.heavyOnly === true && aboardFor(target).length === 0;
}

/** Her anti-radiation missile. */
export function arm(): string | undefined {
  return AT_RADARS.find(has);
}

export function airMissiles(): readonly string[] {
  return AT_AIRCRAFT.filter(has);
}

/** How much a weapon is worth against what stands still and is large: missiles, then the heavier, then the guided ones. */
function worth(weapon: string): number {
  const { family } = weaponNamed(weapon);
  const damage = payloadManager.weapon(weapon)?.damage ?? 0;
  return (family === "missile" ? 1e6 : 0) + damage + (family === "guided-bomb" ? 0.5 : 0);
}

/** The weapon for a ground target; without one only her gun is left. */
export function groundWeapon(target: WorldTarget): string | undefined {
  const aboard = aboardFor(target);
  if (!kindOf(target).isBig) return aboard[0];
  return aboard.reduceRight<string | undefined>(
    (best, weapon) => (best === undefined || worth(weapon) > worth(best) ? weapon : best),
    undefined,
  );
}

/** Whether she can still fight this target on this assignment. */
export function hasWeaponFor(assignment: Assignment, target: WorldTarget): boolean {
  if (isTooHard(target)) return false;
  if (wingman.cannon > 0) return true;
  if (assignment === "air") return AT_AIRCRAFT.some(has);
  return (hasRadar(target) && arm() !== undefined) || AT_GROUND.some(has);
}

/** Anything left against radars and their launchers. */
export function seadArmed(): boolean {
  return wingman.cannon > 0 || arm() !== undefined || AT_GROUND.some(has);
}
