/** Reads the weapon table's file and finds the weapons' pictures. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import { parseCSV } from "../../core/csv.js";
import type { WeaponRecord, WeaponType } from "./weapon-record.js";

/** A weapon hangs on a rack that weighs this share more. */
const RACK_WEIGHT = 1.3;

function whole(field: string): number {
  return Number.parseInt(field, 10) || 0;
}

function readRow(row: Readonly<Record<string, string>>): WeaponRecord {
  if (!row.unlocked) throw new Error(`no weapon: "${row.name}"`);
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

/** The weapons in the file's order. */
export function parsePayloadsCsv(text: string): WeaponRecord[] {
  return parseCSV(text).map(readRow);
}

/** The path of a weapon's picture, or nothing. */
export function weaponPicture({ name, image }: WeaponRecord): string {
  const weapon = weaponNamed(name);
  if ("sprite" in weapon) return `images/models/${weapon.sprite}.png`;
  return image && `images/${image}`;
}
