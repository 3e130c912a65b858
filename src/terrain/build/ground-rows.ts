/** The ground itself, row by row: heights, river banks and the climate of every texel. */

import type { Work } from "../../core/time-sliced-job.js";
import type { Climate } from "../../landscape/ground/climate.js";
import { type Carve, FLAT_REACH, type HeightModel } from "../../landscape/ground/height-model.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { climateAt, climateOn, riverSample, smin } from "../../landscape/index.js";
import type { RiverSample } from "../../landscape/rivers/river.js";
import type { RiverIndex } from "../../landscape/rivers/river-index.js";
import { filledGrid } from "../grids.js";
import type { TerrainData } from "../terrain-data.js";
import { packRiverTexel } from "../textures/river-texture.js";
import type { CellDistance } from "./cell-distance.js";

/** A valley's edge is rounded over this height. */
const VALLEY_BLEND = 6;
/**
 * Only its own cell of a landmass piece is built on and drawn, with an overlap of a few texels. The ground is shaped as far
 * beyond as mountains there throw their shadows back, world units; further out the grid only serves the coast's distance.
 */
const SHADOWS = 620;
const OVERLAP = 5;
const beyondCell = (texel: number): number => SHADOWS + OVERLAP * texel;
/** Stands for the distance to the cell further out, world units. */
const OUTSIDE = 1e9;
/** No water is drawn up to this many radii from the middle of levelled ground. */
const DRY = 1.15;
/** Texels shaped between two looks at the clock: in the mountains one takes some microseconds. */
const TEXELS_PER_UNIT = 128;

/** What the texels are shaped from. */
interface Ground {
  data: TerrainData;
  model: HeightModel;
  rivers: RiverIndex | null;
  cell: CellDistance | null;
  /** The river nearest to the texel at hand, and the climate there. */
  river: RiverSample;
  climate: Climate;
  carve: Carve | undefined;
}

export function* shapeGround(
  data: TerrainData,
  model: HeightModel,
  flats: readonly Flat[],
  rivers: RiverIndex | null,
  cell: CellDistance | null,
): Work {
  const texels = data.W * data.H;
  const hasClimate = climateOn();
  data.cellD = cell && (yield* filledGrid(Float32Array, texels, -OUTSIDE));
  data.riverD = rivers && (yield* filledGrid(Float32Array, texels));
  data.riverTex = rivers && (yield* filledGrid(Uint8Array, texels * 4));
  data.arid = hasClimate ? yield* filledGrid(Float32Array, texels) : null;
  data.cold = hasClimate ? yield* filledGrid(Float32Array, texels) : null;

  const river = riverSample();
  const carve: Carve = (_x, _y, height) =>
    river.allow < height + VALLEY_BLEND ? smin(height, river.allow, VALLEY_BLEND) : height;
  const ground: Ground = {
    data,
    model,
    rivers,
    cell,
    river,
    climate: { arid: 0, cold: 0 },
    carve: rivers ? carve : undefined,
  };
  const { W, H, texel, ox, oy } = data;
  for (let row = 0; row < H; row++) {
    const y = oy + (row + 0.5) * texel;
    const { west, east } = cell?.span(y, beyondCell(texel)) ?? { west: ox, east: Infinity };
    const end = Math.min(W, Math.ceil((east - ox) / texel));
    const nearFlats = flats.filter((flat) => Math.abs(y - flat.y) < FLAT_REACH * flat.r);
    for (let from = Math.max(0, Math.floor((west - ox) / texel)); from < end; from += TEXELS_PER_UNIT) {
      shapeTexels(ground, nearFlats, row, from, Math.min(end, from + TEXELS_PER_UNIT));
      yield "go on";
    }
  }
}

/** Shapes a stretch of a row, `nearFlats` being the discs that may reach into it. */
function shapeTexels(
  { data, model, rivers, cell, river, climate, carve }: Ground,
  nearFlats: readonly Flat[],
  row: number,
  from: number,
  end: number,
): void {
  const { W, texel, ox, oy, wx, wy, sd, heights, cellD, riverD, riverTex, arid, cold } = data;
  const y = oy + (row + 0.5) * texel;
  for (let column = from; column < end; column++) {
    const at = row * W + column;
    const x = ox + (column + 0.5) * texel;
    if (cellD && cell) {
      cellD[at] = cell.at(x, y);
      if (cellD[at] < -beyondCell(texel)) continue;
    }
    if (rivers && riverD && riverTex) {
      rivers.sample(x + wx, y + wy, river);
      riverD[at] = river.dE;
      packRiverTexel(riverTex, at, river, texel, isOnFlat(nearFlats, x, y));
    }
    if (sd[at] > 0) heights[at] = model.heightAt(x, y, sd[at], carve, nearFlats);
    if (!arid || !cold) continue;
    const { arid: dry, cold: frost } = sd[at] > 0 ? model.clim : climateAt(x + wx, y + wy, climate);
    arid[at] = dry;
    cold[at] = frost;
  }
}

function isOnFlat(flats: readonly Flat[], x: number, y: number): boolean {
  for (let i = 0; i < flats.length; i++) {
    const flat = flats[i];
    if ((x - flat.x) ** 2 + (y - flat.y) ** 2 < (DRY * flat.r) ** 2) return true;
  }
  return false;
}
