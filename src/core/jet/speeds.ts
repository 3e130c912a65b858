/** Speeds that flying and the approach controllers share. */

import { KNOTS_PER_SPEED } from "../constants.js";

/** The landing approach, and the slowest that the throttle flies. */
export const APPROACH_KTS = 150;
export const IDLE_SPEED = APPROACH_KTS / KNOTS_PER_SPEED;

/** The rescue helicopter's, world units a tick: 144 kt. */
export const JOLLY_SPEED = 3.6;
