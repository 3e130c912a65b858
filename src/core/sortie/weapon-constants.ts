/** Ranges and stores that more than one subsystem reasons about. */

import { PIXELS_PER_MILE } from "../constants.js";

/** SAM sites and trucks, warships and compound launchers fire within this many miles. */
export const SAM_RANGE_MI = 14;
/** Flares and chaff carried, each, by the jet and by the wingman. */
export const CM_STOCK = 30;
/** Campaign rank from which the lead and the wingman each have a drone. */
export const DRONE_RANK = 19;
/** Hardpoints in the drone's internal bay. */
export const DRONE_BAY = 6;
/** The radar's reach, miles. */
const RADAR_MI = 20;
/** The radar's reach squared, world units squared. */
export const RADAR_SQ = (RADAR_MI * PIXELS_PER_MILE) ** 2;
/** Share of enemy rounds reaching an aircraft that hit, by gun. */
export const GUN_HIT_P = { vehicle: 0.7, boat: 0.7, ship: 0.7, aa: 0.7 } as const;
export type GunKind = keyof typeof GUN_HIT_P;
