/** The door to the theatre: its land and sectors, and the campaign map. */

export { fastFightersNewSortie, motorPoolsNewSortie } from "./balance/new-sortie.js";
export { pushU, sectorZone } from "./balance/zones.js";
export { islandRemaining } from "./page/remaining.js";
export { TheaterManager, theaterManager } from "./theater-manager.js";
