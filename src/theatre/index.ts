/** The door to the theatre: a campaign's islands and sectors with all that stands on them. */

export { fastFightersNewSortie, motorPoolsNewSortie } from "./balance/new-sortie.js";
export { pushU } from "./balance/zones.js";
export { warmUpTheatre } from "./generation/warm-up.js";
export { printNames } from "./map/sector-labels.js";
export { cityPiece } from "./population/city-piece.js";
export { islandRemaining } from "./remaining.js";
export { holdsOut } from "./sector-targets.js";
export { islandNamed, isTheatreWon, TheaterManager, theaterManager } from "./theater-manager.js";
export { sectorAt, whoseAirspace, whoseLand } from "./whose-sector.js";
