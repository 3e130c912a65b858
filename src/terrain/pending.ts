/** What other subsystems already call of the terrain pieces and what isn't built yet: flat, empty ground. */

import { TERRAIN_MAX_HEIGHT } from "../core/constants.js";
import type { TimeSlicedJob } from "../core/time-sliced-job.js";
import type { Building, PackedTerrain, TerrainData, TerrainJob } from "./terrain-data.js";
import type { TerrainPiece } from "./terrain-piece.js";

/** The flat grid has this many texels a side. */
const REST_TEXELS = 4;

function flatTerrain(piece: TerrainPiece): TerrainData {
  const texels = REST_TEXELS * REST_TEXELS;
  return {
    W: REST_TEXELS,
    H: REST_TEXELS,
    texel: (2 * piece.size) / REST_TEXELS,
    ox: -piece.size,
    oy: -piece.size,
    wx: piece.x,
    wy: piece.y,
    seed: 0,
    nox: 0,
    noy: 0,
    owned: piece.landmass !== null,
    fringe: 0.2 * piece.size,
    beachW: 700,
    maxH: TERRAIN_MAX_HEIGHT,
    treeTop: 0,
    massif: { x: 0, y: 0, r: 0 },
    heights: new Float32Array(texels),
    sd: new Float32Array(texels),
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

export function createTerrainJob(piece: TerrainPiece): TerrainJob {
  const job: TerrainJob = {
    island: piece,
    data: flatTerrain(piece),
    done: false,
    step() {
      job.done = true;
      return true;
    },
  };
  return job;
}

/** The texture that the build packed, else packed in one go. */
export function packTerrain(data: TerrainData): PackedTerrain {
  return data.packed ?? { pixels: new Uint8Array(data.W * data.H * 4), sdScale: data.fringe / 120 };
}

/** Draws the road texture again over a box; true when it changed. */
export function rerasterRoads(
  _data: TerrainData,
  _x0: number,
  _y0: number,
  _x1: number,
  _y1: number,
): boolean {
  return false;
}

/** Distance to the nearest road's edge, negative on a road. */
export function roadEdgeDistance(_data: TerrainData, _x: number, _y: number): number {
  return 112;
}

/** Signed distance to the edge of paved ground, positive on it. */
export function pavedAt(_data: TerrainData, _x: number, _y: number): number {
  return -1;
}

/** How well trees grow at a point, 0 to 1. */
export function treeSuitability(_data: TerrainData, _x: number, _y: number): number {
  return 0;
}

/** Places a piece's town buildings into `data.buildings`, in a fixed order for the given stream. */
export function createBuildingJob(
  data: TerrainData,
  _piece: TerrainPiece,
  _random: () => number,
): TimeSlicedJob {
  data.buildings = [];
  data.buildingHash = new Map();
  return { step: () => true };
}

export function buildingsInCell(_data: TerrainData, _x: number, _y: number): readonly Building[] {
  return [];
}

/** True on a building's footprint grown by `margin`. */
export function buildingBlocked(_data: TerrainData, _x: number, _y: number, _margin = 6): boolean {
  return false;
}
