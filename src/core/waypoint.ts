/** The places that the player can navigate to, nearest first; the tick rebuilds the list in place. */

import type { Point } from "./geometry.js";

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
