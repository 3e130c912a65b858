/** What happens to a piece when its terrain is finished, and when it is unloaded. */

import { SHOW_BUILDINGS, SHOW_TREES } from "../core/constants.js";
import { slicedJob, type TimeSlicedJob, type Work } from "../core/time/time-sliced-job.js";
import { clearRoadsOf, pieceRoadsIn, pieceRoadsOut, townGarrison } from "../enemy/index.js";
import { clearYards, forgetTerrain, forgetWorkings } from "../terrain/index.js";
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

/** What depends on a piece's ground: compounds and bridges that are shot at, and whoever drives there. */
function* peoplePiece(piece: TerrainPiece, data: TerrainData): Work {
  placeHQ(piece, data);
  yield "go on";
  // Where the streets are on the graphics card already, the ground is sent again.
  if (yield* clearYards(piece, data)) hideGround(piece);
  yield "go on";
  registerBridges(piece, data);
  yield "go on";
  yield* pieceRoadsIn(piece, data);
  yield "go on";
  townGarrison(piece, data);
}

/** The piece joins the flown world; the answer is what still has to be placed on it, buildings before trees. */
export function finishTerrain(piece: TerrainPiece, data: TerrainData): TimeSlicedJob[] {
  piece.terrain = data;
  builtIslands.push(piece);
  const jobs = [slicedJob(peoplePiece(piece, data))];
  if (piece.keep) {
    // Built once before: its buildings and trees still stand.
    Object.assign(data, piece.keep);
    piece.keep = null;
  } else {
    if (SHOW_BUILDINGS) jobs.push(createBuildingPlacement(piece, data));
    if (SHOW_TREES) jobs.push(createTreeJob(piece, data));
    jobs.push(createGrowthFinish());
  }
  jobs.push(slicedJob(clearRoadsOf(piece)), {
    step() {
      forgetWorkings(data);
      return true;
    },
  });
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
