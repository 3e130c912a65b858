/**
 * What each kind of target is, said once. Whoever boxes, hunts, hits, hears or names targets asks its kind's record;
 * nobody asks "is it a ship?". A new kind is one row, and the compiler names what the row lacks.
 */

import type { GunKind } from "../sortie/weapon-constants.js";
import {
  type CompoundPart,
  type EnemyFighter,
  isPart,
  type LandUnit,
  type WorldTarget,
} from "./world-target.js";

/** How a target moves, is drawn and ends: the enemy's subsystem has a function of each for every body. */
export type TargetBody =
  "site" | "tank" | "vehicle" | "hull" | "fighter" | "drone" | "marked" | "compound" | "part" | "bridge";

/** The column of smoke that a wreck leaves. */
export type WreckSmoke = "armour" | "vehicle" | "small" | "ship";

export interface TargetKind {
  /** One of it, and several. What stands in brackets is for the order of battle alone. */
  names: readonly [one: string, many: string];
  body: TargetBody;
  /** What stands on land is drawn on its terrain, all else at its map point. */
  place: "land" | "sea" | "air";
  /** No mountain hides it, and the jet sees it from down in the canyon. */
  fliesHigh: boolean;
  /** The voice line "contact_…" by which the wingman calls it; null: she does not. A part is called by its compound. */
  call: string | null;
  /** Where the balance table has no row for it. */
  health: number;
  /** Its sector is not cleared while it lives. */
  holdsSector: boolean;
  /** Command sends it by road to where it is needed. */
  followsCalls: boolean;

  /** The helmet puts a green box round it. */
  isBoxed: boolean;
  /** The radar finds it all round, and never loses it once found. */
  staysOnRadar: boolean;
  /** How the warning receiver and the map mark it; null: not at all. */
  mark: "fighter" | "drone" | "site" | "compound" | "unit" | null;

  /** Gun rounds hit it, and ring on it when it is hard. Bomblets kill it where it stands. */
  takesRounds: boolean;
  isHard: boolean;
  takesBomblets: boolean;
  /** What an anti-radiation missile does to it; null where it has no radar, or its part's role says it. */
  radarHit: "kills" | "blinds" | null;

  /** The missile that it launches at aircraft. */
  launches: "SAM-MISSLE" | "SHIP-SAM" | null;
  /** Its gun, as it hits and as it sounds; null without one. */
  gun: { hits: GunKind; sound: "enemy-cannon-inter-1" | "enemy-cannon-inter-2" } | null;
  /** Worth the heaviest weapon aboard. */
  isBig: boolean;
  /** Size of the blast in which it ends; 0 where it ends in another way. */
  blast: number;
  smoke: WreckSmoke | null;
}

interface VehicleKind extends TargetKind {
  /** The list it belongs to: `sam` for a launcher. */
  type: "ground" | "sam";
  /** World units a tick. */
  speed: number;
  /** It takes a track as readily as a street. */
  likesTracks: boolean;
}

interface CompoundKind extends TargetKind {
  /** Its names until it has a place, where others hold then. */
  unplacedNames: TargetKind["names"] | null;
  /** The events by which Sabre and Magic report its end; null: Magic has no word for it. */
  sabreOnLoss: string;
  magicOnLoss: string | null;
  /** It stands among a city's houses. */
  isInCity: boolean;
  /** No street or car park shows in its yard. */
  clearsStreets: boolean;
  /** Houses and trees keep so far from its centre, world units. */
  houseRoom: number;
  treeRoom: number;
}

const HEAVY_GUN = "enemy-cannon-inter-1";
const LIGHT_GUN = "enemy-cannon-inter-2";

const ON_LAND = {
  place: "land",
  fliesHigh: false,
  holdsSector: true,
  isBoxed: true,
  staysOnRadar: false,
  mark: "unit",
  takesRounds: true,
  isHard: true,
  takesBomblets: true,
  radarHit: null,
  isBig: false,
  launches: null,
  followsCalls: false,
} as const;
/** With its launcher up. */
const LAUNCHER = { staysOnRadar: true, mark: "site", radarHit: "kills", launches: "SAM-MISSLE" } as const;
const WHEELS = {
  ...ON_LAND,
  body: "vehicle",
  type: "ground",
  followsCalls: true,
  call: "vehicles",
  blast: 0.85,
  likesTracks: false,
} as const;

const VEHICLES = {
  jeep: {
    ...WHEELS,
    names: ["jeep", "jeeps"],
    health: 30,
    speed: 1,
    likesTracks: true,
    gun: { hits: "vehicle", sound: LIGHT_GUN },
    blast: 0.6,
    smoke: "small",
  },
  gun_truck: {
    ...WHEELS,
    names: ["gun truck", "gun trucks"],
    health: 60,
    speed: 0.75,
    gun: { hits: "vehicle", sound: HEAVY_GUN },
    smoke: "vehicle",
  },
  apc: {
    ...WHEELS,
    names: ["APC", "APCs"],
    call: "armour",
    health: 120,
    speed: 0.65,
    gun: { hits: "vehicle", sound: HEAVY_GUN },
    smoke: "armour",
  },
  supply_truck: {
    ...WHEELS,
    names: ["supply truck (unarmed)", "supply trucks (unarmed)"],
    health: 50,
    speed: 0.75,
    gun: null,
    smoke: "vehicle",
  },
  /** On the move; it is a SAM site for as long as it has set up. */
  sam_truck: {
    ...WHEELS,
    names: ["SAM launcher", "SAM launchers"],
    type: "sam",
    call: "sam",
    health: 80,
    speed: 0.6,
    gun: null,
    smoke: "vehicle",
  },
  // It has its work.
  crane: {
    ...WHEELS,
    followsCalls: false,
    names: ["crane", "cranes"],
    health: 90,
    speed: 0.5,
    gun: null,
    smoke: "vehicle",
  },
} as const satisfies Readonly<Record<string, VehicleKind>>;

/** A compound falls with its last part: nothing hits it itself. */
const COMPOUND = {
  body: "compound",
  unplacedNames: null,
  sabreOnLoss: "compound_destroyed",
  magicOnLoss: null,
  followsCalls: false,
  isInCity: false,
  clearsStreets: false,
  houseRoom: 600,
  treeRoom: 600,
  place: "land",
  fliesHigh: false,
  health: 500,
  holdsSector: true,
  isBoxed: false,
  staysOnRadar: true,
  mark: "compound",
  takesRounds: false,
  isHard: false,
  takesBomblets: false,
  radarHit: null,
  isBig: false,
  launches: null,
  gun: null,
  blast: 0,
  smoke: null,
} as const;

const COMPOUNDS = {
  supply_depot: { ...COMPOUND, names: ["supply depot", "supply depots"], call: "depot" },
  command_post: { ...COMPOUND, names: ["command post", "command posts"], call: "command" },
  marina: { ...COMPOUND, names: ["port", "ports"], call: "port" },
  city_hq: {
    ...COMPOUND,
    names: ["city HQ", "city HQs"],
    call: "hq",
    isInCity: true,
    houseRoom: 300,
    treeRoom: 260,
  },
  motor_pool: {
    ...COMPOUND,
    names: ["motor pool", "motor pools"],
    call: "motorpool",
    sabreOnLoss: "motorpool_destroyed",
  },
  ammo_storage: {
    ...COMPOUND,
    names: ["ammunition storage area (2,000-pound bombs)", "ammunition storage areas (2,000-pound bombs)"],
    call: "ammo",
    sabreOnLoss: "ammo_destroyed",
  },
  drone_factory: {
    ...COMPOUND,
    names: ["drone factory", "drone factories"],
    unplacedNames: ["drone factory (not located yet: fly closer)", "drone factories (not located yet)"],
    call: "factory",
    magicOnLoss: "factory_destroyed",
    isInCity: true,
    clearsStreets: true,
    houseRoom: 560,
    treeRoom: 540,
  },
  radar_station: {
    ...COMPOUND,
    names: ["radar station", "radar stations"],
    call: "radarsite",
    sabreOnLoss: "radarsite_destroyed",
  },
  airfield_shelters: {
    ...COMPOUND,
    names: ["row of aircraft shelters", "rows of aircraft shelters"],
    call: "shelters",
    sabreOnLoss: "shelters_destroyed",
  },
  airfield_sam: { ...COMPOUND, names: ["SAM site (airfield)", "SAM sites (airfield)"], call: "sam" },
  coastal_battery: {
    ...COMPOUND,
    names: ["coastal anti-ship battery", "coastal anti-ship batteries"],
    call: "battery",
    sabreOnLoss: "battery_destroyed",
  },
  // It stays hidden.
  command_bunker: {
    ...COMPOUND,
    names: ["command bunker (2,000-pound bombs)", "command bunkers (2,000-pound bombs)"],
    call: "command",
    staysOnRadar: false,
  },
} as const satisfies Readonly<Record<string, CompoundKind>>;

const AT_SEA = {
  body: "hull",
  followsCalls: false,
  place: "sea",
  fliesHigh: false,
  holdsSector: true,
  isBoxed: true,
  takesRounds: true,
  isHard: false,
  takesBomblets: false,
} as const;
const IN_THE_AIR = {
  place: "air",
  followsCalls: false,
  isBoxed: false,
  takesRounds: true,
  isHard: false,
  radarHit: null,
  isBig: false,
  launches: null,
  gun: null,
  blast: 0,
  smoke: null,
} as const;

const OTHERS = {
  /** A tank. */
  ground: {
    ...ON_LAND,
    names: ["tank", "tanks"],
    body: "tank",
    followsCalls: true,
    call: "armour",
    health: 50,
    gun: { hits: "vehicle", sound: HEAVY_GUN },
    blast: 0.8,
    smoke: "armour",
  },
  sam: {
    ...ON_LAND,
    ...LAUNCHER,
    call: "sam",
    gun: null,
    names: ["SAM site", "SAM sites"],
    body: "site",
    health: 100,
    isBig: true,
    blast: 0.85,
    smoke: "armour",
  },
  boat: {
    ...AT_SEA,
    names: ["patrol boat (circles the coast)", "patrol boats (circle the coast)"],
    call: "boat",
    isBig: false,
    health: 200,
    staysOnRadar: false,
    mark: "unit",
    radarHit: null,
    launches: null,
    gun: { hits: "boat", sound: HEAVY_GUN },
    blast: 0.7,
    smoke: "vehicle",
  },
  ship: {
    ...AT_SEA,
    names: ["warship", "warships"],
    call: "ship",
    isBig: true,
    health: 550,
    staysOnRadar: true,
    mark: "site",
    radarHit: "blinds",
    launches: "SHIP-SAM",
    gun: { hits: "ship", sound: HEAVY_GUN },
    blast: 1.2,
    smoke: "ship",
  },
  fighter: {
    ...IN_THE_AIR,
    names: ["fighter", "fighters"],
    body: "fighter",
    fliesHigh: true,
    call: "fighter",
    health: 100,
    holdsSector: true,
    staysOnRadar: true,
    mark: "fighter",
    // On the ground.
    takesBomblets: true,
  },
  drone: {
    ...IN_THE_AIR,
    names: ["drone", "drones"],
    body: "drone",
    fliesHigh: false,
    call: "drone",
    health: 100,
    holdsSector: false,
    staysOnRadar: false,
    mark: "drone",
    takesBomblets: false,
  },
  /** A side mission's marked building. */
  tst: {
    ...ON_LAND,
    names: ["marked building", "marked buildings"],
    body: "marked",
    call: null,
    health: 100,
    holdsSector: false,
    isHard: false,
    gun: null,
    blast: 0,
    smoke: null,
  },
  /** A compound's part, which says the rest by its key and its role. */
  part: {
    ...ON_LAND,
    names: ["building", "buildings"],
    body: "part",
    call: "depot",
    isBig: true,
    health: 100,
    gun: null,
    blast: 0,
    smoke: null,
  },
  /** Rounds pass over it, and its sector clears without it. */
  bridge: {
    ...ON_LAND,
    names: ["bridge", "bridges"],
    body: "bridge",
    call: null,
    health: 300,
    holdsSector: false,
    mark: null,
    takesRounds: false,
    isHard: false,
    takesBomblets: false,
    gun: null,
    blast: 0,
    smoke: null,
  },
} as const satisfies Readonly<Record<string, TargetKind>>;

export type VehicleKey = keyof typeof VEHICLES;
export type CompoundType = keyof typeof COMPOUNDS;
export type TargetType = CompoundType | keyof typeof OTHERS;

export const VEHICLE_KINDS: Readonly<Record<VehicleKey, VehicleKind>> = VEHICLES;
export const COMPOUND_KINDS: Readonly<Record<CompoundType, CompoundKind>> = COMPOUNDS;
export const TARGET_KINDS: Readonly<Record<TargetType | VehicleKey, TargetKind>> = {
  ...VEHICLES,
  ...COMPOUNDS,
  ...OTHERS,
};

/** Trucks with their launcher up. */
const SET_UP: Readonly<Record<string, TargetKind>> = Object.fromEntries(
  Object.entries(VEHICLES).map(([key, truck]) => [key, { ...truck, ...LAUNCHER }]),
);

/** A vehicle's kind, or that of its type. */
export function kindOf({ type, vehicle }: Readonly<Pick<WorldTarget, "type" | "vehicle">>): TargetKind {
  return vehicle && type === "sam" ? SET_UP[vehicle] : TARGET_KINDS[vehicle ?? type];
}

/** What a pilot calls one of it. */
export function plainName(target: Readonly<WorldTarget>): string {
  return kindOf(target).names[0].replace(/ \(.*/, "");
}

/** What an anti-radiation missile does to a target: a part's role says whether it has a radar. */
export function radarHitOn(target: WorldTarget): TargetKind["radarHit"] {
  if (!isPart(target)) return kindOf(target).radarHit;
  return target.role === "radar" || isLauncher(target) ? "kills" : null;
}

/** It finds or fires at aircraft by a radar that still works. */
export function hasRadar(target: WorldTarget): boolean {
  return radarHitOn(target) !== null && !target.samDown;
}

/** A radar that brings missiles upon aircraft: its own, or those of the compound that it belongs to. */
export function guidesMissiles(target: WorldTarget): boolean {
  if (!hasRadar(target)) return false;
  return !isPart(target) || target.compound.parts.some((part) => part.alive && isLauncher(part));
}

/** It stands on the land's own ground and may drive there: a tank, a vehicle or a SAM site. */
export function isLandUnit(target: WorldTarget): target is LandUnit {
  const { body } = kindOf(target);
  return body === "tank" || body === "vehicle" || body === "site";
}

/** A part that launches missiles at aircraft. */
export function isLauncher({ role }: Readonly<CompoundPart>): boolean {
  return role === "sam";
}

/** A truck that carries a launcher, up or not. */
export function isSamTruck({ vehicle }: Readonly<WorldTarget>): boolean {
  return vehicle !== undefined && VEHICLES[vehicle].type === "sam";
}

/** A launcher of the enemy's own, on a site or on a truck, ready or not. */
export function isSamUnit(target: Readonly<WorldTarget>): boolean {
  return target.type === "sam" || isSamTruck(target);
}

/** An enemy jet with a pilot: he is called out, hunted and kept away from, and his end is a splash. */
export function isBandit(target: WorldTarget): target is EnemyFighter {
  return kindOf(target).body === "fighter";
}
