/** The door to the flown world: its set-up, its questions, and the ground that streams in ahead of the jet. */

export { builtIslands, terrainIslands, terrainLift, terrainLiftAt } from "./ground-lift.js";
export { landAt, landNameAt, ownsPoint } from "./land-queries.js";
export {
  bridgeDestroyed,
  buildQueueSize,
  damageBuildingsAt,
  drawBridges,
  groundLiftAt,
  initBridgeSprites,
  ruinBuilding,
  setupIslands,
  TREE_NO_SHADOW,
  terrainReadyNear,
  terrainTilesSettled,
  treeGridVersion,
  updatePeakOverlays,
  updateTerrainBuilds,
  updateTerrainCache,
} from "./pending.js";
export {
  lakeSlit,
  landform,
  mapLake,
  pushEast,
  RIVERS_ON,
  setLandform,
  setMapLake,
  setRiversOn,
} from "./theatre-land.js";
