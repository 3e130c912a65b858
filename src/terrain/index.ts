/** The door to the terrain pieces: their building and the questions about a finished one. */

export { createTerrainJob } from "./build/terrain-job.js";
export { createBuildingJob } from "./buildings/building-job.js";
export { BUILDING_CELL, buildingBlocked, buildingsInCell } from "./buildings/building-map.js";
export { forgetWorkings } from "./forget-workings.js";
export {
  pavedAt,
  riverBankDistance,
  roadEdgeDistance,
  terrainHeight,
  terrainSlope,
  treeSuitability,
  woodsAt,
} from "./ground-queries.js";
export { rerasterRoads } from "./roads/road-texture.js";
