/** The files without which the game cannot start, fetched together. */

import type { Texture } from "pixi.js";
import type { AssetFiles } from "../core/pictures/asset-files.js";
import type { CompoundData } from "../core/pictures/compound-sprites.js";
import type { FramePoints, JetFramePoints } from "../core/pictures/sprite-registry.js";
import type { ProbePoints } from "../friendly/tanker/probe.js";
import type { TownData, TreeData } from "./tree-sheets.js";

/**
 * SHARP names entries of this table instead of repeating paths, so a path changed here stays sharp
 * without a second edit.
 */
const REQUIRED_PICTURES = {
  background: "images/sea-water-1024x1024.png",
  carrier: "images/carrier.png",
  sand: "images/sand.jpg",
  lightgrass: "images/lightgrass.jpg",
  darkgrass: "images/darkgrass.jpg",
  grain: "images/ground-grain.jpg",
  jet: "sprites/Q71_Master_Atlas.png",
  tanker: "sprites/mq25-atlas.png",
  boat: "sprites/boat-atlas.png",
  // Warships are drawn larger than their frames, so theirs are painted at twice the size.
  ship: "sprites/ship-atlas@2x.png",
  tank: "sprites/tank-atlas.png",
  turret: "sprites/turret-atlas.png",
  trees: "sprites/palm-atlas.png",
  treeShadows: "sprites/palm-shadow-atlas.png",
  town: "sprites/town-atlas.png",
  townShadows: "sprites/town-shadow-atlas.png",
  vehicles: "sprites/vehicle-atlas.png",
  fighter: "sprites/fighter-atlas.png",
  interceptor: "sprites/interceptor-atlas.png",
  enemyDrone: "sprites/drone-atlas.png",
  ownDrones: "sprites/fq42-atlas.png",
  seaWrecks: "sprites/sea-wreck-atlas.png",
  fighterWrecks: "sprites/fighter-wreck-atlas.png",
  helicopter: "sprites/heli-atlas.png",
  parachute1: "sprites/parachute/parachute1.png",
  parachute2: "sprites/parachute/parachute2.png",
  parachute3: "sprites/parachute/parachute3.png",
  parachute4: "sprites/parachute/parachute4.png",
  parachute5: "sprites/parachute/parachute5.png",
} as const;

/** Drawn at their own size or larger, even on a smaller screen. */
const SHARP: ReadonlySet<string> = new Set([
  REQUIRED_PICTURES.background,
  REQUIRED_PICTURES.sand,
  REQUIRED_PICTURES.lightgrass,
  REQUIRED_PICTURES.darkgrass,
  REQUIRED_PICTURES.grain,
  REQUIRED_PICTURES.ship,
  REQUIRED_PICTURES.seaWrecks,
]);

/**
 * Keys are independent of the picture table's: probe, wrecks and compounds have no picture of the
 * same name.
 */
const REQUIRED_DATA = {
  jet: "sprites/q71_data.json",
  probe: "sprites/q71-probe.json",
  tanker: "sprites/mq25-data.json",
  boat: "sprites/boat-data.json",
  ship: "sprites/ship-data.json",
  tank: "sprites/tank-data.json",
  turret: "sprites/turret-data.json",
  trees: "sprites/palm-data.json",
  town: "sprites/town-data.json",
  vehicles: "sprites/vehicle-data.json",
  fighter: "sprites/fighter-data.json",
  interceptor: "sprites/interceptor-data.json",
  enemyDrone: "sprites/drone-data.json",
  ownDrones: "sprites/fq42-data.json",
  wrecks: "sprites/wreck-data.json",
  helicopter: "sprites/heli-data.json",
  compounds: "sprites/compound-data.json",
} as const;

/** The data files whose content this load reads itself; the others' owners know theirs. */
interface KnownData {
  jet: Record<string, JetFramePoints>;
  probe: ProbePoints;
  boat: FramePoints;
  ship: FramePoints;
  tank: FramePoints;
  turret: FramePoints;
  trees: TreeData;
  town: TownData;
  compounds: CompoundData & { pages: number };
}

/**
 * A row added to the picture table becomes a required property here by itself.
 */
export type RequiredPictures = Record<keyof typeof REQUIRED_PICTURES, Texture>;
/**
 * A key that KnownData lacks, such as fighter, comes out as unknown, and its reader must give it a
 * type. A key in KnownData without a row in the table would still compile, yet be undefined at run
 * time.
 */
export type RequiredData = KnownData & Record<Exclude<keyof typeof REQUIRED_DATA, keyof KnownData>, unknown>;

/**
 * Starts the loads of a whole table at once and hands back the contents under the same keys. One
 * failed load rejects the whole, so no caller sees a table with gaps.
 */
async function loadTable<Key extends string, Content>(
  table: Readonly<Record<Key, string>>,
  load: (path: string) => Promise<Content>,
): Promise<Record<Key, Content>> {
  const keys = Object.keys(table) as Key[];
  // Promise.all keeps the order of the keys, whichever file arrives first. The pairing by index
  // below rests on that: "sand" is the third key, so its content is contents[2].
  const contents = await Promise.all(keys.map((key) => load(table[key])));
  return Object.fromEntries(keys.map((key, i) => [key, contents[i]])) as Record<Key, Content>;
}

export async function loadRequiredFiles(
  files: AssetFiles,
): Promise<{ pictures: RequiredPictures; data: RequiredData }> {
  // Both tables are under way before either is awaited. The second argument follows the path, not
  // the key: true for the sand's picture, false for the carrier's.
  const [pictures, data] = await Promise.all([
    loadTable(REQUIRED_PICTURES, (path) => files.picture(path, SHARP.has(path))),
    loadTable(REQUIRED_DATA, (path) => files.data<unknown>(path)),
  ]);
  // The cast checks nothing. A data file of the wrong shape passes here and shows up only where
  // its content is used.
  return { pictures, data: data as RequiredData };
}
