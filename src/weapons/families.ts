/** Every weapon belongs to a family, told by its name; the family decides how it is fired, aimed and drawn. */

import { ARM_WEAPONS, RADAR_AAMS, STRIKE_WEAPONS } from "../core/sortie/weapon-constants.js";

export const CANNON = "25MM CANNON";
export const CLUSTER_BOMB = "CBU-105 SFW";

export type WeaponFamily =
  | "cannon"
  | "heat-seeker"
  | "radar-missile"
  | "strike"
  | "anti-radiation"
  | "jagm"
  | "guided-bomb"
  | "free-fall-bomb";

function familyByName(name: string): WeaponFamily {
  if (name === CANNON) return "cannon";
  if (name in RADAR_AAMS) return "radar-missile";
  if (name.includes("AIM")) return "heat-seeker";
  if (name in STRIKE_WEAPONS) return "strike";
  if (name in ARM_WEAPONS) return "anti-radiation";
  if (name.includes("AGM")) return "jagm";
  return /JDAM|Paveway|Diameter/.test(name) ? "guided-bomb" : "free-fall-bomb";
}

const known = new Map<string, WeaponFamily>();

export function weaponFamily(name: string): WeaponFamily {
  let family = known.get(name);
  if (!family) {
    family = familyByName(name);
    known.set(name, family);
  }
  return family;
}
