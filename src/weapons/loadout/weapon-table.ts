/** Reads the weapon table's file and finds the weapons' pictures. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import type { WeaponRecord, WeaponType } from "./weapon-record.js";

/** A weapon hangs on a rack that weighs this share more. */
const RACK_WEIGHT = 1.3;
const COLUMNS = 12;
/** A row without these first columns is no weapon. */
const NEEDED_COLUMNS = 6;

function whole(field: string): number {
  return Number.parseInt(field, 10) || 0;
}

function readRow(line: string): WeaponRecord {
  const fields = line.split(",");
  if (fields.length < NEEDED_COLUMNS) throw new Error(`no weapon: "${line}"`);
  while (fields.length < COLUMNS) fields.push("");
  const [name, shortName, weight, type, damage, unlocked, rank, wingtip, door, bay, wing, image] = fields;
  const csvUnlocked = unlocked.trim().toLowerCase() === "true";
  return {
    name,
    shortName,
    weight: whole(weight),
    mountedWeight: Math.round(whole(weight) * RACK_WEIGHT),
    type: type as WeaponType,
    damage: whole(damage),
    csvUnlocked,
    unlocked: csvUnlocked,
    unlockRank: whole(rank),
    rack: { wingtip: whole(wingtip), door: whole(door), bay: whole(bay), wing: whole(wing) },
    image: image.trim(),
  };
}

/** The weapons in the file's order; its first line names the columns. */
export function parsePayloadsCsv(text: string): WeaponRecord[] {
  return text
    .replaceAll("\r", "")
    .trim()
    .split("\n")
    .slice(1)
    .map((line) => readRow(line));
}

/** The path of a weapon's picture, or nothing. */
export function weaponPicture({ name, image }: WeaponRecord): string {
  const weapon = weaponNamed(name);
  if ("sprite" in weapon) return `images/models/${weapon.sprite}.png`;
  return image && `images/${image}`;
}
