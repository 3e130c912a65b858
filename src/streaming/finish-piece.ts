/** What happens to a piece when its terrain is finished, and when it is unloaded. */

import { SHOW_BUILDINGS, SHOW_TREES } from "../core/constants.js";
import type { TimeSlicedJob } from "../core/time/time-sliced-job.js";
import { pieceRoadsIn, pieceRoadsOut, townGarrison } from "../enemy/index.js";
import { forgetTerrain, forgetWorkings } from "../terrain/index.js";
import type { TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { builtIslands } from "../world/ground-lift.js";
import {
  createBuildingPlacement,
  createGrowthFinish,
  createTreeJob,
  hideGround,
  invalidateTerrainTiles,
  registerBridges,
} from "../world/index.js";
import { placeHQ } from "./city-hq.js";

/** The piece joins the flown world; the answer is what still has to be placed on it, buildings before trees. */
export function finishTerrain(piece: TerrainPiece, data: TerrainData): TimeSlicedJob[] {
  piece.terrain = data;
  builtIslands.push(piece);
  placeHQ(piece, data);
  registerBridges(piece, data);
  pieceRoadsIn(piece, data);
  townGarrison(piece, data);
  if (piece.keep) {
    // Built once before: its buildings and trees still stand.
    Object.assign(data, piece.keep);
    piece.keep = null;
    forgetWorkings(data);
    return [];
  }
  const jobs: TimeSlicedJob[] = [];
  if (SHOW_BUILDINGS) jobs.push(createBuildingPlacement(piece, data));
  if (SHOW_TREES) jobs.push(createTreeJob(piece, data));
  jobs.push(createGrowthFinish(data));
  return jobs;
}

/** Frees a far piece. Its trees, buildings and bridges stay in the world's lists. */
export function evictTerrain(piece: TerrainPiece): void {
  const data = piece.terrain!;
  piece.keep = { buildings: data.buildings };
  hideGround(piece);
  pieceRoadsOut(piece);
  piece.terrain = null;
  forgetTerrain(data);
  builtIslands.splice(builtIslands.indexOf(piece), 1);
  invalidateTerrainTiles(piece);
}
