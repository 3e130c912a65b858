/** The door to the flown world: its set-up, its questions, and the ground that streams in ahead of the jet. */

export { bridgeDestroyed, groundLiftAt, onGround } from "./bridges/bridge-targets.js";
export { drawBridges, initBridgeSprites } from "./bridges/draw-bridges.js";
export { warmUpGround } from "./ground/ground-programs.js";
export { noiseTexture } from "./ground/noise-texture.js";
export { updatePeakOverlays } from "./ground/peak-layers.js";
export { isSeaHidden, terrainTilesSettled, updateTerrainCache } from "./ground/tile-cache.js";
export { builtIslands, onTerrain, terrainIslands, terrainLift, terrainLiftAt } from "./ground-lift.js";
export { TREE_NO_SHADOW, treeGridVersion } from "./growth/tree-entries.js";
export { landAt, landNameAt, ownsPoint } from "./land-queries.js";
export { setupIslands } from "./setup-islands.js";
export { buildQueueSize, terrainReadyNear, updateTerrainBuilds } from "./streaming/terrain-builds.js";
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
export { damageBuildingsAt, ruinBuilding } from "./towns/town-buildings.js";
