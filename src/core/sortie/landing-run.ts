/** The landing of an aircraft that lands by itself: the wingman's and the drones'. */

import type { Airport } from "../airfields/airport.js";
import type { Point, Pose } from "../geometry.js";

export type LandingPhase = "approach" | "final" | "rollout" | "taxi" | "parked";

export interface LandingRun {
  /** The airfield; null: the ship. */
  ap: Airport | null;
  phase: LandingPhase;
  /** Ticks on the rollout. */
  t: number;
  /** In the approach: out along the downwind leg, or in towards the centre line; null until its first tick. */
  mode: "out" | "intercept" | null;
  /** The side of the centre line of the downwind leg: 1 is right of the landing direction. */
  side: 1 | -1;
  /** Where the final began, a deck point on the ship, and how long it is, world units. */
  from: Point;
  length: number;
  /** How much the aircraft belongs to the ground: 0 up to the final, 1 from the touchdown on. */
  p: number;
  /** On the ship: the deck point where it stands or rolls. */
  local: Point;
  /** The way to the stand, deck points on the ship, and how far it has come on that or on the final, world units. */
  path: Point[];
  s: number;
}

/** Where an aircraft stands: a map point and heading on an airfield; on the ship (`ap` null) a deck point and a heading relative to hers. */
export interface Stand extends Pose {
  ap: Airport | null;
}
