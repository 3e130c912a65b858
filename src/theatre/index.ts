/** The door to the theatre: its land and sectors, its airfields' geometry, and the campaign map. */

export {
  airportSpriteParams,
  inAirport,
  runwayCoords,
  runwayNumber,
  runwayPoint,
} from "./airfields/airport-geometry.js";
export {
  fastFightersNewSortie,
  islandRemaining,
  type MapOptions,
  motorPoolsNewSortie,
  pushU,
  sectorZone,
} from "./pending.js";
export { TheaterManager, theaterManager } from "./theater-manager.js";
