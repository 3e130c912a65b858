/** The door to the terrain pieces: their building and the questions about a finished one. */

export { buildTerrainData, createTerrainJob, plannedCity } from "./build/terrain-job.js";
export { ruinScale } from "./building-types.js";
export { createBuildingJob } from "./buildings/building-job.js";
export { buildingBlocked } from "./buildings/buildings.js";
export { lookOf, quarterAt } from "./buildings/quarters.js";
export {
  bandLine,
  columnLine,
  farmHash,
  fromFarm,
  hasFarmstead,
  hasLane,
  isHedged,
} from "./fields/farm-layout.js";
export { isInParish } from "./fields/parishes.js";
export { workedBlocks } from "./fields/worked-blocks.js";
export { forgetTerrain, forgetWorkings } from "./forget-workings.js";
export { lendGrid, takeAllBack, takeBack } from "./grids.js";
export {
  isFarmland,
  readGrid,
  readPaving,
  readRiverBank,
  readRoadEdge,
  readWoods,
  terrainHeight,
} from "./ground-queries.js";
export { readBridgeId } from "./roads/bridges.js";
export { clearYards, roadsPastYards } from "./roads/clear-yard.js";
export { rerasterRoads } from "./roads/road-texture.js";
export { settlementAt } from "./texels.js";
export { growthAt } from "./tree-growth.js";
