/** The campaign record: the one thing that a save stores. */

import { NEW_THEATER_SIZE } from "../constants.js";
import type { Point } from "../geometry.js";
import type { CarrierRoute, HoldingPattern } from "../ship/carrier-course.js";
import type { VehicleKey } from "../world/world-target.js";
import type { DifficultyName, TheaterMode } from "./difficulty.js";
import type { MissionRecord } from "./mission-record.js";

export type Mission = 1 | 2 | 3 | 4;

/** Where the next sortie takes off. */
export interface LandedLocation {
  type?: "carrier" | "airport";
  airportId: string | null;
  x: number | null;
  y: number | null;
  heading: number;
  isLandingAtAirport?: boolean;
}

/** The ship's saved pose; `x` null: not placed yet, its route decides. */
export interface CarrierSave {
  heading: number;
  x: number | null;
  y: number | null;
  hold?: HoldingPattern | null;
  route?: CarrierRoute | null;
  relocated?: boolean;
}

/** A vehicle that a motor pool sent in place of a lost one. */
export interface Reinforcement {
  id: string;
  /** The name of its island or sector. */
  island: string;
  key: VehicleKey;
  /** The id of the vehicle that it replaces. */
  for: string;
  x: number;
  y: number;
  /** Radians. */
  rot: number;
}

/** What another subsystem keeps here: it alone knows the fields. */
export type SavedRecord = Record<string, unknown>;

/** The campaign. Keys without a value are null, so that a save always holds them. */
export interface GameState {
  /** The campaign's seed text; null: no campaign, and nothing is saved. */
  seed: string | null;
  /** Tells this campaign from others on the same seed, through all its missions; older saves have none. */
  campaign?: string;
  difficulty: DifficultyName;
  mission: Mission;
  /** Sectors counted as secured in earlier missions. */
  rankBase: number;
  theaterMode: TheaterMode;
  /** Side of the theatre, world units; a save without it was played at 400,000. */
  theaterSize?: number;
  /** Names of this mission's secured sectors, in the order secured. */
  sectorsSecured: string[];
  /** Secured and not yet announced on the theatre page. */
  recentlySecured: string[];
  /** Sectors whose targets are all destroyed; null: not yet worked out. */
  sectorsCleared: string[] | null;
  /** Ids of everything destroyed. */
  destroyedTargets: string[];
  unlockedWeapons: string[];
  /** Released and not yet seen on the payload page. */
  newWeapons: string[];
  /** Seen, still marked NEW until the next takeoff. */
  highlightWeapons: string[];
  landedLocation: LandedLocation;
  carrier: CarrierSave;
  /** Generation formats, 1 in every new campaign; a save without one has its theatre rebuilt the older way. */
  carrierPath?: number;
  airportPairs?: number;
  airportHeadings?: number;
  militaryBases?: number;
  roadNet?: number;
  /** Where the wingman came down, until she is rescued. */
  wingmanDown: Point | null;
  /** The rescue helicopter's saved state. */
  jolly: SavedRecord | null;
  playerStats: { totalFuelUsed: number; missionsCompleted: number };

  // Owned by other subsystems, saved with the rest.
  loadouts?: unknown;
  smoke?: unknown;
  day?: number;
  forecast?: SavedRecord | null;
  forecastLock?: unknown;
  weather?: string | null;
  seaState?: "calm" | "slight" | "rough" | null;
  vehicles?: unknown;
  /** Where the enemy has found a bridge down: x, y. */
  bridgesKnownDown?: [number, number][];
  fighters?: unknown;
  reinforcements?: Reinforcement[];
  carrierSectors?: string[];
  /** The side missions' record: its log outlives the mission, its tag is the scene that the next one opens with. */
  missions?: MissionRecord | null;
  /** Numbers of the story scenes played in this mission. */
  scenesSeen?: number[];
}

/** The start values, made anew at each call so that no two campaigns share a list. */
export function newGameState(): GameState {
  return {
    seed: null,
    difficulty: "ensign",
    mission: 1,
    rankBase: 0,
    theaterMode: "archipelago",
    theaterSize: NEW_THEATER_SIZE,
    sectorsSecured: [],
    recentlySecured: [],
    sectorsCleared: null,
    destroyedTargets: [],
    unlockedWeapons: [],
    newWeapons: [],
    highlightWeapons: [],
    landedLocation: { type: "carrier", airportId: null, x: null, y: null, heading: 357 },
    carrier: { heading: 357, x: null, y: null },
    carrierPath: 1,
    airportPairs: 1,
    airportHeadings: 1,
    militaryBases: 1,
    roadNet: 1,
    wingmanDown: null,
    jolly: null,
    playerStats: { totalFuelUsed: 0, missionsCompleted: 0 },
  };
}

export const gameState: GameState = newGameState();
