/** Grows a finished piece's trees: scattered ones, forests, parks; then takes the shadows that nobody would see. */

import { slicedJob, type TimeSlicedJob, type Work } from "../../core/time-sliced-job.js";
import { forgetWorkings } from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { growForests } from "./forest-swaths.js";
import { plantParks } from "./park-trees.js";
import { scatterTrees } from "./scattered-trees.js";
import { markInnerTrees } from "./stands.js";
import { packTreeCell } from "./tree-entries.js";
import { newWoodland } from "./woodland.js";

function* growTrees(piece: TerrainPiece, data: TerrainData): Work {
  const wood = newWoodland(piece, data);
  yield* scatterTrees(wood);
  yield* growForests(wood);
  plantParks(wood);
  for (const key of wood.touched) yield* markInnerTrees(key);
  for (const key of wood.touched) {
    packTreeCell(key);
    yield "go on";
  }
  forgetWorkings(data);
}

export function createTreeJob(piece: TerrainPiece, data: TerrainData): TimeSlicedJob {
  return slicedJob(growTrees(piece, data));
}
