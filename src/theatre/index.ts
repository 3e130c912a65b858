/** The door to the theatre: a campaign's islands and sectors with all that stands on them, and the ship's course. */

export { fastFightersNewSortie, motorPoolsNewSortie } from "./balance/new-sortie.js";
export { pushU } from "./balance/zones.js";
export { warmUpTheatre } from "./generation/warm-up.js";
export { holdLength, holdPose } from "./ship-course/holding-pattern.js";
export { carrierPathAt, carrierPathHeading, layOnCourse, setCarrierPath } from "./ship-course/route-north.js";
export { distances, seaGrid } from "./ship-course/sea-grid.js";
export { TheaterManager, theaterManager } from "./theater-manager.js";
