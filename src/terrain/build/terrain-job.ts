/**
 * Builds one terrain piece: coast, ground, rivers, towns and roads, then the textures that draw it. The same piece
 * always builds the same data, however the work is cut, so that an unloaded piece comes back as it was.
 */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { mulberry32 } from "../../core/seeded-random.js";
import { finishNow, slicedJob, type Work, type WorkUnit } from "../../core/time/time-sliced-job.js";
import type { HeightModel } from "../../landscape/ground/height-model.js";
import type { Flat, TerrainParams } from "../../landscape/ground/terrain-params.js";
import { heightFns, islandClimate, seedFromString, terrainParams } from "../../landscape/index.js";
import { WALL_TREE_TOP } from "../../landscape/landform/landform.js";
import { layParishes } from "../fields/parishes.js";
import { filledGrid, lendGrid, takeBack } from "../grids.js";
import { levelOutposts } from "../outposts.js";
import { plannedRivers } from "../rivers.js";
import { buildRoads } from "../roads/road-job.js";
import type { TerrainData } from "../terrain-data.js";
import type { TerrainJob, TerrainPiece } from "../terrain-piece.js";
import { packBiome } from "../textures/biome-texture.js";
import { packTerrain } from "../textures/terrain-texture.js";
import { CellDistance } from "./cell-distance.js";
import { chooseCitySite } from "./city-site.js";
import { measureCoast } from "./coast-distance.js";
import { pieceFlats } from "./flats.js";
import { shapeGround } from "./ground-rows.js";
import { type PieceGrid, pieceGrid } from "./piece-grid.js";
import { slopeRangeSteps } from "./range-seams.js";
import { shapeRims } from "./rims.js";

/** Every piece of a theatre has its job from the start, so the large grids come with its first step. */
const NOT_YET = new Float32Array(0);
/** Tells a piece's stream for towns and roads from its noise. */
const ROAD_STREAM = 0x51ed27;
/** Towns and roads end this many texels inside the piece's cell: the neighbour draws over the outermost. */
const CELL_BORDER = 1.5;
/** Texels masked between two looks at the clock. */
const TEXELS_PER_UNIT = 1 << 13;

function newTerrainData(piece: TerrainPiece, grid: PieceGrid): TerrainData {
  const { W, H, texel, ox, oy } = grid;
  const { seed, nox, noy, fringe, beachW, massif } = terrainParams(piece);
  return {
    W,
    H,
    texel,
    ox,
    oy,
    wx: piece.x,
    wy: piece.y,
    seed,
    nox,
    noy,
    owned: piece.landmass !== null,
    fringe,
    beachW,
    maxH: TERRAIN_MAX_HEIGHT,
    treeTop: piece.landmass?.relief?.kind === "wall" ? WALL_TREE_TOP : 0,
    massif,
    climate: piece.landmass ? null : islandClimate(piece),
    heights: NOT_YET,
    sd: NOT_YET,
    maxDepth: 1,
    citySite: null,
    sites: [],
    roads: [],
    urbanScale: 1,
    urbanGrids: [],
    parks: [],
    bridges: [],
    deckSpans: [],
    brokenSpans: [],
  };
}

/** Lets the edge of the piece's own cell pass for a coast while `work` runs, so that nothing is built across it. */
function* withinCell(data: TerrainData, work: Work): Work {
  const { cellD, texel } = data;
  const trueDistance = data.sd;
  if (cellD) {
    data.sd = lendGrid(Float32Array, trueDistance.length);
    for (let at = 0; at < cellD.length; at++) {
      data.sd[at] = Math.min(trueDistance[at], cellD[at] - CELL_BORDER * texel);
      if ((at & (TEXELS_PER_UNIT - 1)) === 0) yield "go on";
    }
  }
  yield* work;
  if (cellD) takeBack(data.sd);
  data.sd = trueDistance;
}

/** What the ground is shaped by. */
interface GroundPlan {
  model: HeightModel;
  flats: Flat[];
}

/** Measures the coast and chooses where the city goes. */
function* planGround(
  data: TerrainData,
  piece: TerrainPiece,
  grid: PieceGrid,
  hasRoadNet: boolean,
): Generator<WorkUnit, GroundPlan, void> {
  if (piece.landmass) yield* piece.landmass.highwayPlan.rest();
  const params: TerrainParams = { ...terrainParams(piece), isDrawn: true, flats: pieceFlats(piece, grid) };
  const { flats } = params;
  const model = heightFns(params, () => data.maxDepth);
  const cell = piece.cell && new CellDistance(piece.cell, piece.x, piece.y);
  data.sd = lendGrid(Float32Array, data.W * data.H);
  yield* measureCoast(data, grid);
  if (!piece.outer) {
    data.citySite = yield* chooseCitySite(data, piece, params, model, cell, hasRoadNet);
    flats.push(data.citySite);
  }
  return { model, flats };
}

/** Where a piece's city will stand, on the map: known without building the rest. */
export function plannedCity(piece: TerrainPiece, hasRoadNet: boolean): Point {
  const grid = pieceGrid(piece);
  const data = newTerrainData(piece, grid);
  finishNow(planGround(data, piece, grid, hasRoadNet));
  takeBack(data.sd);
  const { x, y } = data.citySite ?? { x: 0, y: 0 };
  return { x: piece.x + x, y: piece.y + y };
}

function* buildTerrain(data: TerrainData, piece: TerrainPiece, grid: PieceGrid): Work {
  const options = piece.roadOpts?.() ?? {};
  data.heights = yield* filledGrid(Float32Array, data.W * data.H);
  const { model, flats } = yield* planGround(data, piece, grid, options.bridges === true);
  if (!piece.outer) yield "rest";
  yield* shapeGround(data, model, flats, plannedRivers(piece), piece.cell);
  const random = mulberry32(seedFromString(piece.seed) ^ ROAD_STREAM);
  yield* withinCell(data, buildRoads(data, piece, flats, random, options));
  // Towns went by the climate of each place; a small island's colours go by one.
  if (data.climate) {
    data.arid?.fill(data.climate.arid);
    data.cold?.fill(data.climate.cold);
  }

  yield* levelOutposts(data, piece);
  data.parishes = yield* layParishes(data);
  yield* shapeRims(data, piece);
  yield* slopeRangeSteps(data, piece.landmass?.rangeField, [...flats, ...data.sites]);
  yield* packTerrain(data);
  yield* packBiome(data, flats);
  takeBack(data.cellD, data.arid, data.cold);
  data.cellD = null;
  data.arid = null;
  data.cold = null;
}

export function createTerrainJob(piece: TerrainPiece): TerrainJob {
  const grid = pieceGrid(piece);
  const data = newTerrainData(piece, grid);
  const work = slicedJob(buildTerrain(data, piece, grid));
  const job: TerrainJob = {
    island: piece,
    data,
    done: false,
    step(budgetMs) {
      job.done ||= work.step(budgetMs);
      return job.done;
    },
  };
  return job;
}

/** Builds a piece's terrain at once, whatever it takes: for tools and previews. */
export function buildTerrainData(piece: TerrainPiece): TerrainData {
  const job = createTerrainJob(piece);
  while (!job.step(Infinity));
  return job.data;
}
