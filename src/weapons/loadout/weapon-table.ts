/** Reads the weapon table's file and finds the weapons' pictures. */

import { WEAPONS, weaponNamed } from "../../core/arsenal/arsenal.js";
import { parseCSV } from "../../core/csv.js";
import type { WeaponRecord, WeaponType } from "./weapon-record.js";

/** A weapon hangs on a rack that weighs this share more. */
const RACK_WEIGHT = 1.3;

function whole(field: string): number {
  return Number.parseInt(field, 10) || 0;
}

/** A row that was cut off, or in which something else stands, must not fly as a weapon. */
function isWhole({ name, weight, damage, image }: Readonly<Record<string, string>>): boolean {
  return WEAPONS.has(name) && [weight, damage].every((field) => /^\d+$/.test(field)) && image !== "";
}

function readRow(row: Readonly<Record<string, string>>): WeaponRecord {
  if (!isWhole(row)) throw new Error(`the row "${row.name}" is damaged`);
  const csvUnlocked = row.unlocked.trim().toLowerCase() === "true";
  const weight = whole(row.weight);
  return {
    name: row.name,
    shortName: row.shortName,
    weight,
    mountedWeight: Math.round(weight * RACK_WEIGHT),
    type: row.type as WeaponType,
    damage: whole(row.damage),
    csvUnlocked,
    unlocked: csvUnlocked,
    unlockRank: whole(row.unlockRank),
    rack: {
      wingtip: whole(row.wingtip_rack),
      door: whole(row.door_rack),
      bay: whole(row.bay_rack),
      wing: whole(row.wing_rack),
    },
    image: row.image.trim(),
  };
}

/** The weapons in the file's order; throws unless it holds them all: a save would forget those that it lacks. */
export function parsePayloadsCsv(text: string): WeaponRecord[] {
  const weapons = parseCSV(text).map(readRow);
  const missing = [...WEAPONS.keys()].find((name) => !weapons.some((weapon) => weapon.name === name));
  if (missing) throw new Error(`it lacks the ${missing}`);
  return weapons;
}

/** The path of a weapon's picture, or nothing. */
export function weaponPicture({ name, image }: WeaponRecord): string {
  const weapon = weaponNamed(name);
  if ("sprite" in weapon) return `images/models/${weapon.sprite}.png`;
  return image && `images/${image}`;
}
