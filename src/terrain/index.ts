/** The door to the terrain pieces: their building and the questions about a finished one. */

export {
  heightRange,
  riverBankDistance,
  terrainHeight,
  terrainSlope,
  woodsAt,
} from "./ground-queries.js";
export {
  buildingBlocked,
  buildingsInCell,
  createBuildingJob,
  createTerrainJob,
  packTerrain,
  pavedAt,
  rerasterRoads,
  roadEdgeDistance,
  treeSuitability,
} from "./pending.js";
