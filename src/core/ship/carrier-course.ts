/** The ship's saved courses: the holding pattern and the reroute. */

/** Two half turns joined by straight legs, begun and ended at one point of the ship's route. */
export interface HoldingPattern {
  /** Where the loop starts and ends, world units, and the ship's heading there. */
  px: number;
  py: number;
  h: number;
  /** +1: the first turn goes to starboard; -1: to port. */
  side: 1 | -1;
  /** The turns' radius and the straight legs' length, world units. */
  R: number;
  S: number;
  /** Distance flown along the loop. */
  s: number;
  /** The clearance from land it was planned with. */
  clear: number;
}

/** A path through open water to a sector's coast. */
export interface CarrierRoute {
  /** Points that the ship's pivot passes through, [x, y] in world units. */
  pts: [number, number][];
  /** Index of the point steered for. */
  i: number;
  /** The sector it leads to. */
  sector: string;
}
