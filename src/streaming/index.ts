/** The door to the land's coming and going: the flown world is laid out here, built ahead of the jet and let go. */

export { setupIslands } from "./setup-islands.js";
export {
  buildInFlight,
  buildQueueSize,
  groundView,
  terrainReadyNear,
  updateTerrainBuilds,
} from "./terrain-builds.js";
