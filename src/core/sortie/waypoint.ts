/** The places that the player can navigate to, nearest first; the tick rebuilds the list in place. */

import type { Point } from "../geometry.js";
import { warTime } from "../time/clock.js";

export interface NamedPoint extends Point {
  name: string;
}

export interface Waypoint extends NamedPoint {
  /** Miles from the jet, with one decimal. */
  dist: string;
  type: "tanker" | "carrier" | "airport" | "jolly" | "mission";
  /** An airfield's: open for landing, and the landing direction as a unit vector. */
  landingEnabled?: boolean;
  dir?: Point;
}

export const activeWaypoints: Waypoint[] = [];

/** The place asked for before it is listed, and when, ms of the game's clock. */
export const waypointRequest = { name: null as string | null, atMs: 0 };

/** Selects the waypoint of this name as soon as it is listed; null takes a request back. */
export function requestWaypoint(name: string | null): void {
  waypointRequest.name = name;
  waypointRequest.atMs = warTime();
}
