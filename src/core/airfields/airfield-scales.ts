/** Sizes of every airfield that landing, parking and drawing share. */

import { COMPOUND_UPM } from "../constants.js";

/** World units to a metre of the airfield's model: airfields are drawn as large as compounds. */
export const AIRPORT_UPM = COMPOUND_UPM;

/** Along the runway from its threshold, world units: a landing's glide ends, a parked jet starts its takeoff roll. */
export const AIRPORT_TOUCHDOWN = 220;
export const AIRPORT_TAKEOFF = 180;
/**
 * The box that captures a landing, in runway coordinates of the landing indicator's ground point; the jet itself
 * is then some 500 units further back.
 */
export const AIRPORT_AIM = { from: -400, to: 350, half: 130 } as const;
