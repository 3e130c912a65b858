/** Where each weapon comes from, and its data sheet: what the weapon table does not know. */

import type { WeaponName } from "../../../../core/arsenal/arsenal.js";
import { AIR_TO_AIR_INFO } from "./info/air-to-air.js";
import { FREE_FALL_INFO } from "./info/free-fall.js";
import { GUIDED_BOMB_INFO } from "./info/guided-bombs.js";
import { RADAR_KILLER_INFO } from "./info/radar-killers.js";
import { STRIKE_INFO } from "./info/strike-missiles.js";

export interface WeaponInfo {
  /** How it came about, what it has done since, and what it is good for here. */
  history: readonly [origin: string, service: string, here: string];
  /** The last of them is when to fire. */
  specs: readonly (readonly [label: string, value: string])[];
}

const INFO: Readonly<Record<WeaponName, WeaponInfo>> = {
  ...AIR_TO_AIR_INFO,
  ...FREE_FALL_INFO,
  ...GUIDED_BOMB_INFO,
  ...RADAR_KILLER_INFO,
  ...STRIKE_INFO,
};

export const infoOf = (weapon: string): WeaponInfo => INFO[weapon as WeaponName];
