/** How the aircraft that fly with the player perform: all of them fly like his own. */

import { AIR_TURN_K } from "../core/constants.js";
import { radians } from "../core/geometry.js";

/** The hardest turn at military power, degrees a tick. */
export const TURN = 1.2 * AIR_TURN_K;
/** Pulled to the limit, as beside a leader who breaks or before a missile, it is so many times as hard. */
export const HARDEST = 1.2;
/** Speeds, units a tick: cruising, and on the afterburner. */
export const CRUISE = 10;
export const BURNER = 15;

/** The radius of the tightest circle flown at a speed, world units. */
export const circleAt = (speed: number): number => speed / radians(TURN);
