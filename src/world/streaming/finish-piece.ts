/** What happens to a piece when its terrain is finished, and when it is unloaded. */

import { SHOW_BUILDINGS, SHOW_TREES } from "../../core/constants.js";
import { app } from "../../core/renderer.js";
import type { TimeSlicedJob } from "../../core/time-sliced-job.js";
import { pieceRoadsIn, pieceRoadsOut, townGarrison } from "../../enemy/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { registerBridges } from "../bridges/bridge-targets.js";
import { createGroundMesh, destroyGroundMesh } from "../ground/ground-mesh.js";
import { addPeakOverlay, dropPeakOverlay, peaksStartAt } from "../ground/peak-layers.js";
import { invalidateTerrainTiles } from "../ground/tile-cache.js";
import { builtIslands } from "../ground-lift.js";
import { createBuildingPlacement, createTreeJob } from "../pending.js";
import { placeHQ } from "./city-hq.js";

/** Shows the built ground in place of the flat art. Without a screen there is nothing to show. */
function showGround(piece: TerrainPiece, data: TerrainData): void {
  if (!app.renderer || !piece.terrainContainer) return;
  try {
    piece.groundMesh = createGroundMesh(data, peaksStartAt());
    piece.terrainContainer.addChildAt(piece.groundMesh.container, 0);
    piece.terrainGraphics!.visible = false;
    invalidateTerrainTiles(piece);
    addPeakOverlay(piece);
  } catch (error) {
    console.error("Terrain mesh failed; keeping flat island art.", error);
  }
}

function hideGround(piece: TerrainPiece): void {
  dropPeakOverlay(piece);
  if (piece.groundMesh) destroyGroundMesh(piece.groundMesh);
  piece.groundMesh = null;
  if (piece.terrainGraphics) piece.terrainGraphics.visible = true;
}

/** The piece joins the flown world; the answer is what still has to be placed on it, buildings before trees. */
export function finishTerrain(piece: TerrainPiece, data: TerrainData): TimeSlicedJob[] {
  piece.terrain = data;
  builtIslands.push(piece);
  showGround(piece, data);
  placeHQ(piece, data);
  registerBridges(piece, data);
  pieceRoadsIn(piece, data);
  townGarrison(piece, data);
  if (piece.keep) {
    // Built once before: its buildings and trees still stand.
    Object.assign(data, piece.keep);
    piece.keep = null;
    if (data.road) data.road.edge = null;
    data.riverD = null;
    return [];
  }
  const jobs: TimeSlicedJob[] = [];
  if (SHOW_BUILDINGS) jobs.push(createBuildingPlacement(piece, data));
  if (SHOW_TREES) jobs.push(createTreeJob(piece, data));
  return jobs;
}

/** Frees a far piece. Its trees, buildings and bridges stay in the world's lists. */
export function evictTerrain(piece: TerrainPiece): void {
  const { buildings = [], buildingHash = new Map() } = piece.terrain ?? {};
  piece.keep = { buildings, buildingHash };
  hideGround(piece);
  pieceRoadsOut(piece);
  piece.terrain = null;
  builtIslands.splice(builtIslands.indexOf(piece), 1);
  invalidateTerrainTiles(piece);
}

/** Takes a piece out of the drawing altogether: its theatre is left. */
export function clearPieceArt(piece: TerrainPiece): void {
  hideGround(piece);
  piece.terrainContainer?.destroy({ children: true });
  piece.terrainContainer = undefined;
  piece.terrainGraphics = undefined;
}
