/** How far ships and boats keep from each other and from land. Their speeds read 40 mph to a unit a tick. */

const METRES_PER_SECOND_PER_MPH = 0.44704;
/** World units to a metre at that scale: 60 ticks a second. */
const UNITS_PER_M = 60 / (40 * METRES_PER_SECOND_PER_MPH);
/** Between hulls. */
export const SEP = 200 * UNITS_PER_M;
/** Of clear water ahead. */
export const COAST = 700 * UNITS_PER_M;
