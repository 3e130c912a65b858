/** How far ships and boats keep from each other and from land. Their speeds read 40 mph to a unit a tick. */

const METRES_PER_SECOND_PER_MPH = 0.44704;
/** World units to a metre at that scale: 60 ticks a second. */
const UNITS_PER_M = 60 / (40 * METRES_PER_SECOND_PER_MPH);
/** Between hulls. */
const SEP_M = 200;
export const SEP = SEP_M * UNITS_PER_M;
/** Of clear water ahead. */
const COAST_M = 700;
export const COAST = COAST_M * UNITS_PER_M;
