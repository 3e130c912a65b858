/** Finds a weapon's record by the name that the weapon table, the loadouts, the shots and the saves know it by. */

import type { WorldTarget } from "../world/world-target.js";
import { ENEMY_MISSILES, type EnemyMissile } from "./enemy-missiles.js";
import { GUNS_AND_BOMBS } from "./guns-and-bombs.js";
import { MISSILES } from "./missiles.js";
import type { Explosive, MissileFlight, Sensor, Weapon } from "./weapon.js";

export type WeaponName = keyof typeof GUNS_AND_BOMBS | keyof typeof MISSILES;

/** Every weapon that our aircraft may carry. */
export const WEAPONS: ReadonlyMap<string, Weapon> = new Map<string, Weapon>([
  ...Object.entries(GUNS_AND_BOMBS),
  ...Object.entries(MISSILES),
]);
const ENEMYS: ReadonlyMap<string, EnemyMissile> = new Map(Object.entries(ENEMY_MISSILES));

export function weaponNamed(name: string): Weapon {
  const weapon = WEAPONS.get(name);
  if (!weapon) throw new Error(`The weapon "${name}" has no record.`);
  return weapon;
}

/** What finds its target; null for what is aimed by eye, and for the enemy's missiles. */
export function sensorOf(name: string): Sensor | null {
  const sight = WEAPONS.get(name)?.sight;
  return sight && "cone" in sight ? sight.by : null;
}

/** How a missile of ours flies. */
export function flightOf(name: string): MissileFlight {
  const weapon = weaponNamed(name);
  if (weapon.family !== "missile") throw new Error(`"${name}" is no missile.`);
  return weapon.flight;
}

/** Null for a missile of ours. */
export function enemyMissileNamed(name: string): EnemyMissile | null {
  return ENEMYS.get(name) ?? null;
}

export function isRadarGuided(name: string): boolean {
  return enemyMissileNamed(name)?.guidedBy === "radar";
}

/** Any bomb or missile, whosesoever. */
export function explosiveNamed(name: string): Explosive {
  const explosive = enemyMissileNamed(name) ?? weaponNamed(name);
  if (!("charge" in explosive)) throw new Error(`"${name}" does not burst.`);
  return explosive;
}

/** Only a blast of this size or more breaks igloos and deep bunkers. */
const HEAVY = 2;

export function isHeavy(name: string): boolean {
  return explosiveNamed(name).charge.scale >= HEAVY;
}

/** Igloos and deep bunkers fall to heavy bombs alone, and to missiles that take the whole site. */
export function canHurt(name: string, { heavyOnly }: Pick<WorldTarget, "heavyOnly">): boolean {
  const { family, madeFor } = weaponNamed(name);
  return !heavyOnly || madeFor === "compounds" || (family !== "cannon" && isHeavy(name));
}
