/** The door to the landscape: the height model's climate, the land's outlines and planners, and their questions. */

export { climateAt, climateOn, forestSwathAt, setClimate, setSeason } from "./ground/climate.js";
export { fbm, mulberry32, noise, ridged, seedFromString } from "./ground/noise.js";
export { smin, smooth } from "./ground/smooth.js";
export { HighwayIndex } from "./highways/highway-index.js";
export { isLakeSlit, lakeDistance } from "./landmass/lake.js";
export { clipToConvex, convexDistance, pointInPolygon, polygonArea } from "./landmass/polygon.js";
export {
  addCanyonRivers,
  addDelta,
  bayOutline,
  bigIslandOutline,
  buildLandmass,
  buildReliefMap,
  coastOutline,
  interiorOutline,
  islandHeightGrid,
  lakeOutline,
  meanderPassRiver,
  planCanyon,
  planHighways,
  planIslandRivers,
  planLandmassRivers,
  planWall,
  withLake,
} from "./pending.js";
export { RiverIndex } from "./rivers/river-index.js";
