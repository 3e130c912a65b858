/** The ground itself, row by row: heights, river banks and the climate of every texel. */

import { SUN_AZIMUTH } from "../../core/constants.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import { type GroundRow, ROW_POINTS } from "../../landscape/ground/ground-row.js";
import type { HeightModel } from "../../landscape/ground/height-model.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { climateAlong, climateOn, groundRow } from "../../landscape/index.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";
import { REACH } from "../../landscape/rivers/river.js";
import type { RiverIndex } from "../../landscape/rivers/river-index.js";
import { filledGrid } from "../grids.js";
import type { TerrainData } from "../terrain-data.js";
import { packRiverTexel } from "../textures/river-texture.js";
import { CellDistance } from "./cell-distance.js";

/**
 * Only its own cell of a landmass piece is built on and drawn. The ground is shaped as far beyond as it changes the light
 * there, world units: all round, since cliffs and rocks take some of the sky away, and farther towards the sun, from where
 * whole mountains throw their shade.
 */
const SKY = 1450;
const SHADE = 2600;
const [sunX, sunY] = [Math.cos(SUN_AZIMUTH), Math.sin(SUN_AZIMUTH)];
const lightReach = (nx: number, ny: number): number => SKY + SHADE * Math.max(0, nx * sunX + ny * sunY);
/** Stands for the distance to the cell further out, world units. */
const OUTSIDE = 1e9;
/** On levelled ground no water is drawn up to this many times as far from the middle as what is built there reaches. */
const DRY = 1.15;

/** What the texels are shaped from. */
interface Ground {
  data: TerrainData;
  model: HeightModel;
  rivers: RiverIndex | null;
  cell: CellDistance | null;
  /** 1 for each of the stretch's texels that no water is drawn on. */
  dry_x: Uint8Array;
  /** The stretch's texels on land, and those at sea: of these only the climate counts. */
  land: GroundRow;
  sea: GroundRow;
}

export function* shapeGround(
  data: TerrainData,
  model: HeightModel,
  flats: readonly Flat[],
  rivers: RiverIndex | null,
  cell: Polygon | null,
): Work {
  const texels = data.W * data.H;
  const hasClimate = climateOn();
  data.cellD = cell && (yield* filledGrid(Float32Array, texels, -OUTSIDE));
  data.riverD = rivers && (yield* filledGrid(Float32Array, texels));
  data.riverTex = rivers && (yield* filledGrid(Uint8Array, texels * 4));
  data.arid = hasClimate ? yield* filledGrid(Float32Array, texels) : null;
  data.cold = hasClimate ? yield* filledGrid(Float32Array, texels) : null;

  const ground: Ground = {
    data,
    model,
    rivers,
    cell: cell && new CellDistance(cell, data.wx, data.wy),
    dry_x: new Uint8Array(ROW_POINTS),
    land: groundRow(),
    sea: groundRow(),
  };
  const { W, H, texel, ox, oy, wx, wy } = data;
  const shaped = cell && new CellDistance(cell, wx, wy, lightReach);
  for (let row = 0; row < H; row++) {
    const y = oy + (row + 0.5) * texel;
    const { west, east } = shaped?.span(y) ?? { west: ox, east: Infinity };
    const end = Math.min(W, Math.ceil((east - ox) / texel));
    const near = flats.filter((flat) => Math.abs(y - flat.y) < DRY * flat.r);
    for (let from = Math.max(0, Math.floor((west - ox) / texel)); from < end; from += ROW_POINTS) {
      shapeTexels(ground, near, row, from, Math.min(end, from + ROW_POINTS));
      yield "go on";
    }
  }
}

/** Shapes a stretch of a row, `flats` being the levelled discs that it runs across. */
function shapeTexels(
  { data, model, rivers, cell, dry_x, land, sea }: Ground,
  flats: readonly Flat[],
  row: number,
  from: number,
  end: number,
): void {
  const { W, texel, ox, oy, wx, wy, sd, heights, cellD } = data;
  const y = oy + (row + 0.5) * texel;
  land.y = y;
  land.count = 0;
  sea.count = 0;
  markDry(data, flats, row, from, dry_x);
  for (let column = from; column < end; column++) {
    const at = row * W + column;
    const x = ox + (column + 0.5) * texel;
    if (cellD && cell) cellD[at] = cell.at(x, y);
    let allow = Infinity;
    if (rivers) allow = readRiver(data, rivers, at, x, y, dry_x[column - from] === 1);
    const texels = sd[at] > 0 ? land : sea;
    const i = texels.count++;
    texels.cell_i[i] = at;
    texels.x_i[i] = x;
    texels.d_i[i] = sd[at];
    texels.allow_i[i] = allow;
  }
  model.raiseRow(land);
  for (let i = 0; i < land.count; i++) heights[land.cell_i[i]] = land.height_i[i];
  sea.y = y;
  climateAlong(sea, { x: wx, y: wy });
  keepClimate(data, land);
  keepClimate(data, sea);
}

/** Answers the highest that the valleys of rivers let the ground stand. */
function readRiver(
  { texel, wx, wy, riverD, riverTex }: TerrainData,
  rivers: RiverIndex,
  at: number,
  x: number,
  y: number,
  isDry: boolean,
): number {
  const river = rivers.sample(x + wx, y + wy);
  if (riverD) riverD[at] = river.dE;
  if (riverTex) packRiverTexel(riverTex, at, river, texel, isDry);
  return river.allow;
}

/** Reads the rivers anew where some are near: one has left the course that towns and roads were planned round. */
export function* rereadRivers(data: TerrainData, flats: readonly Flat[], rivers: RiverIndex): Work {
  const { W, H, texel, ox, oy, riverD } = data;
  const dry_x = new Uint8Array(W);
  for (let row = 0; row < H; row++) {
    markDry(data, flats, row, 0, dry_x);
    const y = oy + (row + 0.5) * texel;
    for (let column = 0; column < W; column++) {
      const at = row * W + column;
      if (riverD && riverD[at] < REACH)
        readRiver(data, rivers, at, ox + (column + 0.5) * texel, y, dry_x[column] === 1);
    }
    yield "go on";
  }
}

function keepClimate({ arid, cold }: TerrainData, { count, cell_i, arid_i, cold_i }: GroundRow): void {
  if (!arid || !cold) return;
  for (let i = 0; i < count; i++) {
    arid[cell_i[i]] = arid_i[i];
    cold[cell_i[i]] = cold_i[i];
  }
}

/** Marks the texels of a stretch that are built on. */
function markDry(
  { ox, oy, texel }: TerrainData,
  flats: readonly Flat[],
  row: number,
  from: number,
  dry_x: Uint8Array,
): void {
  dry_x.fill(0);
  for (const flat of flats) {
    const reach = DRY * (flat.built ?? flat.r);
    const dy = oy + (row + 0.5) * texel - flat.y;
    for (let x = 0; x < dry_x.length; x++) {
      const dx = ox + (from + x + 0.5) * texel - flat.x;
      if (dx * dx + dy * dy < reach * reach) dry_x[x] = 1;
    }
  }
}
