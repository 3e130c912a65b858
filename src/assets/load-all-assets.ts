/**
 * The one asset load of a run: cuts the jet's, the trees', the buildings' and the hulls' sheets, and hands every
 * other sheet to the subsystem that draws it. Without a required file the game does not start; without an
 * optional one it says on the console what it does instead.
 */

import type { Texture } from "pixi.js";
import { audio } from "../audio/index.js";
import { AIRPORT_HEADINGS } from "../core/airfields/airfield-layouts.js";
import { type AssetFiles, loadPages, servedFiles } from "../core/pictures/asset-files.js";
import { initCompoundSprites, initSnowedCompounds } from "../core/pictures/compound-sprites.js";
import { initFighterSprites } from "../core/pictures/fighter-sprites.js";
import { palmSprites } from "../core/pictures/palm-sprites.js";
import { cutGrid } from "../core/pictures/sheet-frames.js";
import {
  BOAT_SPRITE_DATA,
  boatAtlasTextures,
  type FramePoints,
  Q71_SPRITE_DATA,
  SHIP_SPRITE_DATA,
  setTankWreckTexture,
  shipAtlasTextures,
  TANK_SPRITE_DATA,
  TURRET_SPRITE_DATA,
  tankAtlasTextures,
  terrainImages,
  turretAtlasTextures,
} from "../core/pictures/sprite-registry.js";
import { carrierBodySprite, carrierLayer, oceanSprite } from "../core/screen/layers.js";
import { initBridgeSprites, initSnowedBridges } from "../drawing/index.js";
import { initEjectionSprites, initFx, initOrdnanceSprites } from "../effects/index.js";
import {
  initDroneSprites,
  initFighterWreckSprites,
  initVehicleSprites,
  initWreckSprites,
} from "../enemy/index.js";
import { initTankerSprites, initUavPitchSprites, initUavSprites } from "../friendly/index.js";
import { getCarrierMesh, setupCarrier3D } from "../ship/index.js";
import { cutRegularSheet, loadGearJet, loadManeuverJet, loadPitchedJet } from "./jet-sheets.js";
import { loadRequiredFiles, type RequiredData, type RequiredPictures } from "./required-files.js";
import { SOUND_FILES } from "./sound-list.js";
import { cutBuildings, cutTrees } from "./tree-sheets.js";

/**
 * Required files come first, and a failure there rejects the whole load before any optional set is
 * begun. The optional sets follow together, once the shared tables and the flat carrier picture
 * are in place.
 */
export async function loadAllAssets(files: AssetFiles = servedFiles(Date.now())): Promise<void> {
  const { pictures, data } = await loadRequiredFiles(files);
  // The number of pages stands in the compounds' data, so these pictures can only be asked for
  // after the required files are there.
  const compoundPages = await loadPages(
    files,
    data.compounds.pages,
    (page) => `sprites/compound-atlas-${page}.png`,
  );
  await loadAirfields(files);
  handOutRequired(pictures, data, compoundPages);
  await Promise.all([
    ...OPTIONAL_SETS.map((set) => loadOptional(set, files)),
    loadTankWreck(files),
    showCarrier3D(files),
    loadSounds(files),
  ]);
}

/** Of the optional sounds only those that the build found; without its list all are tried. */
async function loadSounds(files: AssetFiles): Promise<void> {
  // A missing or unreadable list becomes null, which means "unknown" and not "none": then each
  // optional sound is tried.
  const built = await files.data<string[]>("sounds.json").catch(() => null);
  // A required sound is asked for even when the list lacks it, so that its absence shows up; an
  // optional one that is not listed costs no request.
  const there = SOUND_FILES.filter(({ file, optional }) => !optional || !built || built.includes(file));
  await Promise.all(
    there.map(({ name, file, optional }) => audio.loadSound(name, files.address(`audio/${file}`), optional)),
  );
}

/** One picture per landing heading. */
async function loadAirfields(files: AssetFiles): Promise<void> {
  // Promise.all keeps the order of the headings, whichever picture arrives first, so the index
  // below pairs each picture with its own heading. These pictures are required: one failure
  // rejects the load.
  const pictures = await Promise.all(
    AIRPORT_HEADINGS.map((heading) => files.picture(`sprites/airport-${heading}.webp`)),
  );
  AIRPORT_HEADINGS.forEach((heading, i) => {
    terrainImages.airports[heading] = pictures[i];
  });
}

/** Every required sheet goes to those who draw it. A file that does not hold what it should is named. */
function handOutRequired(p: RequiredPictures, data: RequiredData, compoundPages: Texture[]): void {
  // The steps run one after the other, and the first that throws ends the load. The name beside a
  // step serves only the error message, so a new step needs the file that is most likely at fault;
  // the wrecks' file stands twice because two subsystems read it.
  const steps: [file: string, step: () => void][] = [
    ["q71_data.json", () => Object.assign(Q71_SPRITE_DATA, data.jet)],
    ["Q71_Master_Atlas.png", () => cutRegularSheet(p.jet)],
    ["palm-data.json", () => cutTrees(p.trees, p.treeShadows, data.trees)],
    ["town-data.json", () => cutBuildings(p.town, p.townShadows, data.town)],
    ["vehicle-data.json", () => initVehicleSprites(p.vehicles, data.vehicles)],
    ["fighter-data.json", () => initFighterSprites(p.fighter, data.fighter)],
    [
      "interceptor-data.json",
      () => initFighterSprites(p.interceptor, data.interceptor, "interceptorSprites"),
    ],
    ["drone-data.json", () => initDroneSprites(p.enemyDrone, data.enemyDrone)],
    ["fq42-data.json", () => initUavSprites(p.ownDrones, data.ownDrones)],
    ["wreck-data.json", () => initWreckSprites(p.seaWrecks, data.wrecks)],
    ["wreck-data.json", () => initFighterWreckSprites(p.fighterWrecks, data.wrecks)],
    ["mq25-data.json", () => initTankerSprites(p.tanker, data.tanker, data.probe)],
    ["heli-data.json", () => initEjectionSprites(parachutes(p), p.helicopter, data.helicopter)],
    ["compound-data.json", () => initCompoundSprites(compoundPages, data.compounds)],
    ["boat-data.json", () => addHull(boatAtlasTextures, BOAT_SPRITE_DATA, p.boat, data.boat)],
    ["ship-data.json", () => addHull(shipAtlasTextures, SHIP_SPRITE_DATA, p.ship, data.ship)],
    ["tank-data.json", () => addHull(tankAtlasTextures, TANK_SPRITE_DATA, p.tank, data.tank)],
    ["turret-data.json", () => addHull(turretAtlasTextures, TURRET_SPRITE_DATA, p.turret, data.turret)],
  ];
  for (const [file, step] of steps) {
    try {
      step();
    } catch (cause) {
      // A bare "cannot read properties of undefined" would not tell which sheet is bad. The
      // message names it, as in "sprites/tank-data.json does not fit the game: …", and the first
      // error is kept as the cause.
      throw new Error(`sprites/${file} does not fit the game: ${(cause as Error).message}`, { cause });
    }
  }
  const { sand, lightgrass, darkgrass, grain } = p;
  // Only these four keys are copied into the shared object, so the airports that `loadAirfields`
  // put there before stay.
  Object.assign(terrainImages, { sand, lightgrass, darkgrass, grain });
  oceanSprite.texture = p.background;
  // The flat ship is set first in any case; `showCarrier3D` runs later and may replace it.
  carrierBodySprite.texture = p.carrier;
}

const parachutes = (p: RequiredPictures): Texture[] => [
  p.parachute1,
  p.parachute2,
  p.parachute3,
  p.parachute4,
  p.parachute5,
];

/**
 * The array and the points are shared with the modules that import them, so they are filled in
 * place and never replaced. Textures are appended: a second load would put its frames behind the
 * first ones and leave the old indices as they are.
 */
function addHull(textures: Texture[], points: FramePoints, picture: Texture, data: FramePoints): void {
  textures.push(...cutGrid(picture));
  Object.assign(points, data);
}

/** A set that may be missing, and what the console then says the game does without it. */
interface OptionalSet {
  /**
   * The whole sentence for the console; the error itself is printed after it.
   */
  without: string;
  /**
   * Must reject when something is missing, since that is what brings up the warning. It is called
   * detached from its object, so it must not use `this`.
   */
  load(files: AssetFiles): Promise<void>;
}

/** A sheet of its own with its data file beside it. */
function pitchedSet(name: string, use: (sheet: Texture, data: unknown) => void): OptionalSet {
  return {
    without: `${name} pitch sprites missing: it drops into the canyon level.`,
    async load(files) {
      // Neither file depends on the other, so both are fetched at once. `use` runs only when both
      // have arrived, and a subsystem never gets a sheet without its data.
      const [sheet, data] = await Promise.all([
        files.picture(`sprites/${name}-pitch-atlas.png`),
        files.data<unknown>(`sprites/${name}-pitch-data.json`),
      ]);
      use(sheet, data);
    },
  };
}

/** Numbered pictures whose data file says how many there are. */
function pagedSet(
  name: string,
  extension: "png" | "webp",
  use: (pages: Texture[], data: unknown) => void,
  without: string,
): OptionalSet {
  return {
    without,
    async load(files) {
      // The data must come before the pictures, because it holds their number. For "fx" that is
      // sprites/fx-data.json first, then pictures named sprites/fx-, the page number and .webp.
      const data = await files.data<{ pages: number }>(`sprites/${name}-data.json`);
      use(await loadPages(files, data.pages, (page) => `sprites/${name}-${page}.${extension}`), data);
    },
  };
}

/**
 * All sets load at the same time and finish in any order, so none may build on what another has
 * loaded. The name given to a helper is part of the file names: "fq42" stands for
 * sprites/fq42-pitch-atlas.png and sprites/fq42-pitch-data.json.
 */
const OPTIONAL_SETS: readonly OptionalSet[] = [
  pitchedSet("fighter", (sheet, data) => initFighterSprites(sheet, data, "fighterPitchSprites")),
  pitchedSet("interceptor", (sheet, data) => initFighterSprites(sheet, data, "interceptorPitchSprites")),
  pitchedSet("fq42", (sheet, data) => initUavPitchSprites(sheet, data)),
  pagedSet(
    "fx",
    "webp",
    (pages, data) => initFx(pages, data),
    "Effect sprites missing; explosions fall back to particles only.",
  ),
  pagedSet(
    "weapons",
    "png",
    (pages, data) => initOrdnanceSprites(pages, data),
    "Weapon sprites missing; bombs and missiles are drawn as plain shapes.",
  ),
  {
    without: "Snowed-in town missing; roofs stay bare in winter.",
    async load(files) {
      // Only a picture is fetched, with no data file beside it. Until it arrives, and for good if
      // it fails, `snowedTown` keeps the value it had.
      palmSprites.snowedTown = await files.picture("sprites/town-winter-atlas.png");
    },
  },
  pagedSet(
    "compound-winter",
    "png",
    (pages, data) => initSnowedCompounds(pages, data),
    "Snowed-in compounds missing; their roofs stay bare in winter.",
  ),
  pagedSet("bridges", "png", (pages, data) => initBridgeSprites(pages, data), "Bridge sprites missing."),
  pagedSet(
    "bridges-winter",
    "png",
    (pages, data) => initSnowedBridges(pages, data),
    "Snowed-in bridges missing; their pavements stay bare in winter.",
  ),
  {
    without: "Pitched jet sprites missing; the jet stays level on landings and takeoffs.",
    load: loadPitchedJet,
  },
  {
    without: "Manoeuvre jet sprites missing; the rolls stop at 90 deg and the loop is drawn level.",
    load: loadManeuverJet,
  },
  { without: "Landing gear sprites missing; the gear stays up.", load: loadGearJet },
];

/**
 * Catches both a file that cannot be loaded and data that the subsystem chokes on. Nothing is
 * thrown on, as one rejection would make the Promise.all in `loadAllAssets` fail and stop the game
 * for a set it can do without.
 */
async function loadOptional({ without, load }: OptionalSet, files: AssetFiles): Promise<void> {
  try {
    await load(files);
  } catch (error) {
    console.warn(without, error);
  }
}

/** Without the picture a burnt-out tank is simply not drawn. */
async function loadTankWreck(files: AssetFiles): Promise<void> {
  // Unlike the optional sets, this picture goes missing without a warning.
  const picture = await files.picture("sprites/tank-wreck.png").catch(() => null);
  if (picture) setTankWreckTexture(picture);
}

/** The 3D ship takes the flat picture's place when it can be drawn; its mesh lies right above, under the landing light. */
async function showCarrier3D(files: AssetFiles): Promise<void> {
  // The model is passed on as an address, not as loaded data. The mesh is asked for only after
  // this wait, when the setup has finished.
  const texture = await setupCarrier3D(files.address("sprites/carrier.glb"));
  const mesh = getCarrierMesh();
  // Both are needed: if either is missing, the flat picture set by `handOutRequired` stays and
  // nothing is added to the layer.
  if (!texture || !mesh) return;
  carrierBodySprite.texture = texture;
  // The place is looked up rather than fixed, so it holds when the layer gets more children. With
  // the ship at 2 the mesh goes in at 3, and whatever was at 3 moves up to 4 and is still drawn
  // over it.
  carrierLayer.addChildAt(mesh, carrierLayer.getChildIndex(carrierBodySprite) + 1);
}
