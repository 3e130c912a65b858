/** What a campaign remembers of its side missions: a part of the campaign record. */

import type { Point } from "../geometry.js";
import type { VehicleKey } from "../world/world-target.js";

export type TaskingType =
  | "launcher"
  | "tst"
  | "tanker"
  | "carrier"
  | "boats"
  | "csar"
  | "convoy"
  | "bridge"
  | "retake"
  | "swarm"
  | "intruder";

export type TaskingResult = "success" | "failed" | "wrong" | "expired";

/** Won, but not as its kind usually is: the column died and its bridge stands, an attacker lives, drones got through. */
export type TaskingEnding = "column destroyed" | "tanker saved" | "field held";

/** How a tasking ended. */
export interface MissionLogEntry {
  type: TaskingType;
  result: TaskingResult;
  ending?: TaskingEnding;
  /** Sectors secured in its mission by then, the number of its sortie, and the sector in which it happened. */
  rank: number;
  day: number;
  sector: string | null;
  /** The campaign's mission; older entries have none. */
  mission?: number;
}

/** The kind that the next offer will be, if it fits then. */
export interface ScheduledTasking {
  type: TaskingType;
  sector: string | null;
  /** The laptop may announce it. */
  hint: boolean;
}

/** A vehicle round a field: back at every launch for as long as it lives. */
export interface SavedVehicle extends Point {
  id: string;
  key: VehicleKey;
  /** Radians from north, clockwise. */
  rot: number;
  alive: boolean;
  /** A crane's boom. */
  aim?: number;
  /** It drives about in the streets of this town. */
  leash?: Point & { r: number };
}

/** The enemy's ring round one of our airfields. */
export interface RetakeRing extends Point {
  apId: string;
  /** The airfield's name as displays show it. */
  field: string;
  sector: string;
  mission: number;
  units: SavedVehicle[];
  /** Calls that have been made. */
  calls: string[];
}

/** Air-defence gear that a convoy brought through: it turns up at a later launch. */
export type ConvoySam =
  { pending: true } | (Point & { pending: false; id: string; sector: string; rot: number });

/** A hull on its way down the coast. */
export interface CoastHull extends Point {
  id: string;
  kind: "ship" | "boat";
  /** The next point of its route, and its course, radians from east. */
  wp: number;
  hd: number;
  health?: number;
}

export interface MissionRecord {
  /** Ticks flown since the last offer, and how many of them the next one takes. */
  flight?: number;
  due?: number;
  next?: ScheduledTasking | null;
  /** An attack on the ship that came due far from her: it is offered once the jet is with her. */
  atShip?: TaskingType;
  /** Ticks of flight until the enemy next drives over the line. */
  incursion?: number;
  /** Oldest first; it outlives the campaign's mission. */
  log?: MissionLogEntry[];
  /** What the next story scene opens with. */
  tag?: string;
  retake?: RetakeRing | null;
  /** By mission: a ring has been raised in it. */
  retakeDone?: Record<number, true>;
  /** By sector: who holds it again. */
  fallen?: Record<string, { units: SavedVehicle[] }>;
  /** The second mission's traffic down the coast: the sector counts at which a run has set off, and who is afloat. */
  coast?: { done: number[]; units: CoastHull[] };
  sams?: ConvoySam[];
}
