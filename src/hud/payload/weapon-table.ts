/** Reads the weapon table's file and finds the weapons' pictures. */

import type { WeaponRecord, WeaponType } from "./weapon-record.js";

/** A weapon hangs on a rack that weighs this share more. */
const RACK_WEIGHT = 1.3;
const COLUMNS = 12;
/** A row without these first columns is no weapon. */
const NEEDED_COLUMNS = 6;

/** Weapon pictures by the stem of their file's name in the table. */
const MODEL_OF: ReadonlyMap<string, string> = new Map([
  ["aim-9x", "aim9x"],
  ["aim-120d", "aim120d"],
  ["aim-260", "jatm"],
  ["mk-82", "mk82"],
  ["mk-84", "mk84"],
  ["sdb", "sdb"],
  ["gbu-12", "gbu12"],
  ["gbu-31", "gbu31"],
  ["agm-88", "agm88"],
  ["agm-158", "jassm"],
  ["mako", "mako"],
  ["mako-mini", "mako"],
  ["cbu-105", "cbu105"],
  ["agm-179", "jagm"],
  ["aesm", "aesm"],
]);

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
export function weaponPicture(weapon: WeaponRecord): string {
  if (!weapon.image) return "";
  const model = MODEL_OF.get(weapon.image.replace(/\.[^.]*$/, ""));
  return model ? `images/models/${model}.png` : `images/${weapon.image}`;
}
