/** The door to the land as formulas: heights and climate, outlines, rivers, highways, canyon and mountain wall. */

export { CellHeap } from "./grids/cell-heap.js";
export { edgeDistances } from "./grids/distance-transform.js";
export { rasterize } from "./grids/grid-fill.js";
export {
  climateAlong,
  climateAt,
  climateOn,
  forestAlong,
  islandClimate,
  setClimate,
  setSeason,
} from "./ground/climate.js";
export { groundRow, noisePoints, pointRow } from "./ground/ground-row.js";
export { heightFns } from "./ground/height-model.js";
export { chaikin, resample, simplify, turned } from "./ground/lines.js";
export { terrainParams } from "./ground/terrain-params.js";
export { planCanyon } from "./landform/plan-canyon.js";
export { planWall } from "./landform/plan-wall.js";
export { buildLandmass } from "./landmass/build-landmass.js";
export { isLakeSlit, lakeDistance, lakeOutline, withLake } from "./landmass/lake.js";
export { OutlineIndex } from "./landmass/outline-index.js";
export { bayOutline, bigIslandOutline, coastOutline, interiorOutline } from "./landmass/outlines.js";
export { clipToConvex, convexDistance, pointInPolygon, polygonArea } from "./landmass/polygon.js";
export { fbm, fbmAlong, seedFromString } from "./noise/noise.js";
export { smooth } from "./noise/smooth.js";
export { buildReliefMap } from "./relief-map/relief-map.js";
export { addCanyonRivers } from "./rivers/canyon-rivers.js";
export { addDelta } from "./rivers/delta.js";
export { islandHeightGrid, landmassHeights } from "./rivers/height-grid.js";
export { meanderPassRiver } from "./rivers/pass-river.js";
export { planIslandRivers, planLandmassRivers } from "./rivers/plan-rivers.js";
export { RiverIndex } from "./rivers/river-index.js";
