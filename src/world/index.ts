/** The door to the flown world: its ground as drawn, trees, houses and bridges on it, and what lies at a point. */

export { bridgeLayout, pierVariant } from "./bridges/bridge-layout.js";
export {
  bridgeDestroyed,
  bridgePlace,
  clearBridges,
  groundLiftAt,
  onGround,
  registerBridges,
  roadOptions,
  roomOnDeck,
} from "./bridges/bridge-targets.js";
export { DECK_HW, deckLifts, onCanyonDeck } from "./bridges/canyon-decks.js";
export { collapseOf } from "./bridges/collapse.js";
export { edgeDistance } from "./ground/edge-distance.js";
export { noiseTexture } from "./ground/noise-texture.js";
export { updatePeakOverlays } from "./ground/peak-layers.js";
export {
  addPieceArt,
  clearPieceArt,
  hideGround,
  pieceArtReady,
  showGroundMask,
  updatePieceArt,
} from "./ground/piece-art.js";
export {
  clearTerrainTiles,
  invalidateTerrainTiles,
  isSeaHidden,
  paleGround,
  terrainTilesSettled,
  updateTerrainCache,
} from "./ground/tile-cache.js";
export { warmUpGround } from "./ground/warm-up-ground.js";
export { builtIslands, groundSeenAt, onTerrain, terrainLiftAt, waitsForGround } from "./ground-lift.js";
export {
  airfieldPicture,
  padPicture,
  setGroundRelief,
  warmUpPictures,
} from "./ground-pictures.js";
export { clearTreeGrid, TREE_NO_SHADOW, treeGridVersion } from "./growth/tree-entries.js";
export { createGrowthFinish, createTreeJob } from "./growth/tree-job.js";
export { insideShore, isOnLand, landAt, landNameAt, ownsPoint, setLandShapes } from "./land-queries.js";
export { isInCanyon, jetHidden, onRim, radarBlocked, seesIntoCanyon } from "./sight.js";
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
export {
  createBuildingPlacement,
  damageBuildingsAt,
  houseIn,
  isBehindBuilding,
  isBuiltOver,
  rebuildScenery,
} from "./town-buildings.js";
