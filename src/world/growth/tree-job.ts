/** Grows a finished piece's trees: scattered ones, forests, parks; then what stands on the piece joins the map. */

import { slicedJob, type TimeSlicedJob, type Work } from "../../core/time/time-sliced-job.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { plantGardens, plantHedges } from "./farm-trees.js";
import { growForests } from "./forest-swaths.js";
import { plantParks } from "./park-trees.js";
import { scatterTrees } from "./scattered-trees.js";
import { markInnerTrees } from "./stands.js";
import { joinTreeGrid } from "./tree-entries.js";
import { newWoodland } from "./woodland.js";

function* growTrees(piece: TerrainPiece, data: TerrainData): Work {
  const wood = newWoodland(piece, data);
  yield* scatterTrees(wood);
  yield* growForests(wood);
  yield* plantParks(wood);
  yield* plantHedges(wood);
  yield* plantGardens(wood);
}

export function createTreeJob(piece: TerrainPiece, data: TerrainData): TimeSlicedJob {
  return slicedJob(growTrees(piece, data));
}

function* finishGrowth(): Work {
  yield* markInnerTrees();
  yield* joinTreeGrid();
}

/** A piece's buildings and trees appear, without the shadows that nobody would see. */
export function createGrowthFinish(): TimeSlicedJob {
  return slicedJob(finishGrowth());
}
