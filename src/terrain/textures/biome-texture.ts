/** The biome texture: how dry and cold the land is, where farmers till it and where forests run across it. */

import type { Work } from "../../core/time/time-sliced-job.js";
import { ROW_POINTS } from "../../landscape/ground/ground-row.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { fbm, forestAlong, pointRow, smooth } from "../../landscape/index.js";
import { lendGrid } from "../grids.js";
import type { Settlement, TerrainData } from "../terrain-data.js";
import { texelSlope } from "../texels.js";

/** Farmland reaches this many radii from a settlement, and a little further. */
const FIELD_REACH: Readonly<Record<Settlement["kind"], number>> = { village: 1.7, town: 1.5, city: 1.25 };
const FIELD_MARGIN = 300;
/** Farms stand in clusters: where the noise exceeds this, about a third of the ring. */
const FIELD_KEEP = 0.1;
/** The steepest ground that is tilled, rise over run. */
const STEEPEST_FIELD = 0.07;
/** Nearer to the sea, or lower, grow neither crops nor forests, world units. */
const LEAST_INLAND = 120;
const LEAST_HEIGHT = 9;
/**
 * The neighbouring piece knows nothing of these farms, so they thin out towards the cell's edge, world units: the largest
 * field fits into the first, and none is cut.
 */
const BARE_EDGE = 300;
const FULL_FIELDS = 900;
/** Noise of the farm clusters: one for a whole landmass, so that its pieces join. */
const LANDMASS_FIELDS = 7331;

function fieldReach({ kind, r }: Settlement): number {
  return r * FIELD_REACH[kind] + FIELD_MARGIN;
}

/** The strongest claim that a settlement lays to a point as farmland. */
function farmland(settlements: readonly Settlement[], x: number, y: number): number {
  let strongest = 0;
  for (const settlement of settlements) {
    const { r } = settlement;
    const reach = fieldReach(settlement);
    const d = Math.sqrt((x - settlement.x) ** 2 + (y - settlement.y) ** 2);
    if (d >= reach) continue;
    const fade = Math.min(500, 0.4 * (reach - r));
    strongest = Math.max(
      strongest,
      smooth(0.95 * r, 0.95 * r + 150, d) * (1 - smooth(reach - fade, reach, d)),
    );
  }
  return strongest;
}

function isWithin(flats: readonly Flat[], x: number, y: number, radii: number): boolean {
  for (let i = 0; i < flats.length; i++) {
    const flat = flats[i];
    if ((x - flat.x) ** 2 + (y - flat.y) ** 2 < (radii * flat.r) ** 2) return true;
  }
  return false;
}

/** Writes the texture, a stretch of a row at a time; a theatre without a climate has none. */
export function* packBiome(data: TerrainData, flats: readonly Flat[]): Work {
  if (!data.arid) return;
  data.biomeTex = lendGrid(Uint8Array, data.W * data.H * 4);
  for (let row = 0; row < data.H; row++) {
    const y = data.oy + (row + 0.5) * data.texel;
    const near = data.sites.filter((site) => Math.abs(y - site.y) < fieldReach(site));
    for (let from = 0; from < data.W; from += ROW_POINTS) {
      const end = Math.min(data.W, from + ROW_POINTS);
      growWoods(data, flats, y, row, from, end);
      packTexels(data, flats, near, y, row, from, end);
      yield "go on";
    }
  }
}

/** How dense the forest is on the texels of the stretch at hand. */
const woods_t = new Float64Array(ROW_POINTS);
/** Those of them that trees can stand on at all: their places in the stretch, and the bands of forest there. */
const place_i = new Uint8Array(ROW_POINTS);
const trees = pointRow();
const band_i = new Float64Array(ROW_POINTS);

function growWoods(
  data: TerrainData,
  flats: readonly Flat[],
  y: number,
  row: number,
  from: number,
  end: number,
): void {
  const { W, texel, ox, wx, wy } = data;
  const arid = data.arid!;
  let count = 0;
  for (let column = from; column < end; column++) {
    if (!bearsTrees(data, row * W + column)) continue;
    place_i[count] = column - from;
    trees.x_i[count++] = ox + (column + 0.5) * texel;
  }
  trees.y = y;
  trees.count = count;
  forestAlong(trees, { x: wx, y: wy }, band_i);
  woods_t.fill(0);
  for (let i = 0; i < count; i++) {
    if (band_i[i] === 0) continue;
    const dry = arid[row * W + from + place_i[i]];
    woods_t[place_i[i]] =
      band_i[i] * (1 - smooth(0.25, 0.45, dry)) * clearingsAt(data, flats, trees.x_i[i], y);
  }
}

function packTexels(
  data: TerrainData,
  flats: readonly Flat[],
  near: readonly Settlement[],
  y: number,
  row: number,
  from: number,
  end: number,
): void {
  const { W, texel, ox } = data;
  const arid = data.arid!;
  const cold = data.cold!;
  const pixels = data.biomeTex!;
  for (let column = from; column < end; column++) {
    const at = row * W + column;
    const x = ox + (column + 0.5) * texel;
    const woods = woods_t[column - from];
    const fields =
      near.length > 0 && isInland(data, at) ? fieldsAt(data, flats, near, at, x, y) * (1 - woods) : 0;
    const o = 4 * at;
    pixels[o] = Math.round(arid[at] * 255);
    pixels[o + 1] = Math.round(cold[at] * 255);
    pixels[o + 2] = Math.round(fields * 255);
    pixels[o + 3] = 255 - Math.round(woods * 255);
  }
}

function isInland({ heights, sd }: TerrainData, at: number): boolean {
  return sd[at] > LEAST_INLAND && heights[at] > LEAST_HEIGHT;
}

function fieldsAt(
  data: TerrainData,
  flats: readonly Flat[],
  near: readonly Settlement[],
  at: number,
  x: number,
  y: number,
): number {
  const { heights, sd, maxH, riverD, urban, cellD } = data;
  const h = heights[at];
  const arid = data.arid![at];
  const inside = cellD ? smooth(BARE_EDGE, FULL_FIELDS, cellD[at]) : 1;
  if (inside === 0 || sd[at] <= 250 || h >= 0.62 * maxH || arid >= 0.6) return 0;
  if ((riverD && riverD[at] <= 25) || (urban && urban[at] >= -20)) return 0;
  const slope = texelSlope(data, at);
  if (slope >= STEEPEST_FIELD) return 0;
  const claim = farmland(near, x, y);
  if (claim === 0 || isWithin(flats, x, y, 1.3)) return 0;
  const clusters = fbm(
    (x + data.nox) / 1400,
    (y + data.noy) / 1400,
    2,
    data.owned ? LANDMASS_FIELDS : (data.seed + 23) | 0,
  );
  return (
    claim *
    inside *
    smooth(FIELD_KEEP - 0.05, FIELD_KEEP + 0.05, clusters) *
    (1 - smooth(0.3, 0.6, arid)) *
    (1 - 0.5 * data.cold![at]) *
    (1 - smooth(0.05, STEEPEST_FIELD, slope))
  );
}

/** Off beaches and heights, out of deserts, rivers and towns. */
function bearsTrees(data: TerrainData, at: number): boolean {
  const { heights, maxH, riverD, urban } = data;
  const h = heights[at];
  if (!isInland(data, at) || h <= 12 || h >= 0.5 * maxH || data.arid![at] >= 0.45) return false;
  return (!riverD || riverD[at] > 30) && (!urban || urban[at] < -60);
}

/** How much of a forest is left round settlements and levelled ground, 0 to 1. */
function clearingsAt({ sites }: TerrainData, flats: readonly Flat[], x: number, y: number): number {
  if (isWithin(flats, x, y, 1.4)) return 0;
  let left = 1;
  for (let i = 0; i < sites.length; i++) {
    const { x: sx, y: sy, r } = sites[i];
    const square = (x - sx) ** 2 + (y - sy) ** 2;
    if (square < (1.25 * r) ** 2) left *= smooth(1.05 * r, 1.25 * r, Math.sqrt(square));
  }
  return left;
}
