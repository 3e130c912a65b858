/** The biome texture: how dry and cold the land is, where farmers till it and where forests run across it. */

import type { Point } from "../../core/geometry.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import { ROW_POINTS } from "../../landscape/ground/ground-row.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { fbmAlong, forestAlong, noisePoints, pointRow, smooth } from "../../landscape/index.js";
import { lendGrid } from "../grids.js";
import type { Settlement, TerrainData } from "../terrain-data.js";
import { texelSlope } from "../texels.js";

/** Farmland reaches this many radii from a settlement, and a little further. */
const FIELD_REACH: Readonly<Record<Settlement["kind"], number>> = { village: 1.7, town: 1.6, city: 1.3 };
const FIELD_MARGIN = 700;
/** Farms stand in clusters: where the noise exceeds this, about two thirds of the ring. */
const FIELD_KEEP = -0.12;
/** The steepest ground that is tilled, rise over run. */
const STEEPEST_FIELD = 0.07;
/** Nearer to the sea, or lower, grow neither crops nor forests, world units. */
const LEAST_INLAND = 120;
const LEAST_HEIGHT = 9;
/** Up the mountains forests thin out from the first on and end at the second, shares of the highest ground. */
const THIN_FOREST = 0.36;
const TREE_LINE = 0.5;
/** Fields give way where a forest is denser than the first, and no one tills it from the second on. */
const FOREST_EDGE = 0.05;
const FOREST = 0.4;
/**
 * The neighbouring piece knows nothing of these farms, so they thin out towards the cell's edge, world units: the largest
 * field fits into the first, and none is cut.
 */
const BARE_EDGE = 300;
const FULL_FIELDS = 900;
/** Noise of the farm clusters: one for a whole landmass, so that its pieces join. */
const LANDMASS_FIELDS = 7331;

/** A settlement as its farmers see it. */
interface Farms {
  x: number;
  y: number;
  r: number;
  /** How far its fields reach. */
  reach: number;
}

function farmsOf({ kind, x, y, r }: Settlement): Farms {
  return { x, y, r, reach: r * FIELD_REACH[kind] + FIELD_MARGIN };
}

/** How strongly a settlement farms a place, and 1 right beside one: nobody leaves that to the wild. */
interface Claim {
  value: number;
  beside: number;
}
const beside_i = new Float64Array(ROW_POINTS);

/** The strongest claim that a settlement lays to a place as farmland. */
function claimTo(settlements: readonly Farms[], at: Readonly<Point>): Claim {
  const claim = { value: 0, beside: 0 };
  for (const { x, y, r, reach } of settlements) {
    const d = Math.sqrt((at.x - x) ** 2 + (at.y - y) ** 2);
    if (d >= reach) continue;
    claim.beside = Math.max(claim.beside, 1 - smooth(r + 250, r + 800, d));
    const fade = Math.min(500, 0.4 * (reach - r));
    claim.value = Math.max(
      claim.value,
      smooth(0.8 * r, 0.8 * r + 150, d) * (1 - smooth(reach - fade, reach, d)),
    );
  }
  return claim;
}

function isWithin(flats: readonly Flat[], { x, y }: Readonly<Point>, radii: number): boolean {
  return flats.some((flat) => (x - flat.x) ** 2 + (y - flat.y) ** 2 < (radii * flat.r) ** 2);
}

/** Part of a row of texels, worked out at once. */
interface Stretch {
  y: number;
  row: number;
  from: number;
  end: number;
}

/** Writes the texture, a stretch of a row at a time; a theatre without a climate has none. */
export function* packBiome(data: TerrainData, flats: readonly Flat[]): Work {
  if (!data.arid) return;
  data.biomeTex = lendGrid(Uint8Array, data.W * data.H * 4);
  const farms = data.sites.map(farmsOf);
  for (let row = 0; row < data.H; row++) {
    const y = data.oy + (row + 0.5) * data.texel;
    const near = farms.filter((site) => Math.abs(y - site.y) < site.reach);
    for (let from = 0; from < data.W; from += ROW_POINTS) {
      const stretch = { y, row, from, end: Math.min(data.W, from + ROW_POINTS) };
      growWoods(data, flats, stretch);
      layFields(data, flats, near, stretch);
      packTexels(data, stretch);
      yield "go on";
    }
  }
}

/** How dense the forest is on the texels of the stretch at hand, and how much of each is tilled. */
const woods_t = new Float64Array(ROW_POINTS);
const fields_t = new Float64Array(ROW_POINTS);
/** Those of them that come into question: their places in the stretch. */
const place_i = new Uint8Array(ROW_POINTS);
const trees = pointRow();
const band_i = new Float64Array(ROW_POINTS);

function growWoods(data: TerrainData, flats: readonly Flat[], { y, row, from, end }: Stretch): void {
  const { W, texel, ox, wx, wy, heights, maxH } = data;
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
    const at = row * W + from + place_i[i];
    const left = forestLeft(data, flats, { x: trees.x_i[i], y });
    const lowland = 1 - smooth(THIN_FOREST, TREE_LINE, heights[at] / maxH);
    woods_t[place_i[i]] = band_i[i] * (1 - smooth(0.25, 0.45, arid[at])) * lowland * left;
  }
}

/** The texels that are tilled: how steep they are, and what settlements claim of them. */
const clusters = noisePoints();
const slope_i = new Float64Array(ROW_POINTS);
const claim_i = new Float64Array(ROW_POINTS);

function layFields(
  data: TerrainData,
  flats: readonly Flat[],
  near: readonly Farms[],
  stretch: Stretch,
): void {
  fields_t.fill(0);
  if (near.length === 0) return;
  const arable = findArable(data, stretch);
  const tilled = arable === 0 ? 0 : findTilled(data, flats, near, stretch, arable);
  if (tilled === 0) return;
  clusters.v = (stretch.y + data.noy) / 1400;
  fbmAlong(clusters, tilled, { octaves: 2, seed: data.owned ? LANDMASS_FIELDS : data.seed + 23 });
  fillFields(data, stretch.row * data.W + stretch.from, tilled);
}

/** Lists the stretch's arable texels; the answer is how many. */
function findArable(data: TerrainData, { row, from, end }: Stretch): number {
  const first = row * data.W + from;
  let count = 0;
  for (let place = 0; place < end - from; place++) {
    if (!isArable(data, first + place)) continue;
    slope_i[count] = texelSlope(data, first + place);
    if (slope_i[count] < STEEPEST_FIELD) place_i[count++] = place;
  }
  return count;
}

/** Of the arable texels leaves those on the list that a settlement claims; the answer is how many. */
function findTilled(
  { texel, ox, nox }: TerrainData,
  flats: readonly Flat[],
  near: readonly Farms[],
  { y, from }: Stretch,
  arable: number,
): number {
  let count = 0;
  for (let i = 0; i < arable; i++) {
    const spot = { x: ox + (from + place_i[i] + 0.5) * texel, y };
    const claim = claimTo(near, spot);
    if (claim.value === 0 || isWithin(flats, spot, 1.3)) continue;
    place_i[count] = place_i[i];
    slope_i[count] = slope_i[i];
    claim_i[count] = claim.value;
    beside_i[count] = claim.beside;
    clusters.u_k[count++] = (spot.x + nox) / 1400;
  }
  return count;
}

function fillFields({ cellD, arid, cold }: TerrainData, first: number, count: number): void {
  for (let i = 0; i < count; i++) {
    const at = first + place_i[i];
    fields_t[place_i[i]] =
      claim_i[i] *
      (cellD ? smooth(BARE_EDGE, FULL_FIELDS, cellD[at]) : 1) *
      Math.max(beside_i[i], smooth(FIELD_KEEP - 0.12, FIELD_KEEP + 0.12, clusters.noise_k[i])) *
      (1 - smooth(0.3, 0.6, arid![at])) *
      (1 - 0.5 * cold![at]) *
      (1 - smooth(0.05, STEEPEST_FIELD, slope_i[i]));
  }
}

/** Inland, off heights, deserts, rivers and towns, and inside the piece's own cell. */
function isArable(data: TerrainData, at: number): boolean {
  const { heights, sd, maxH, riverD, urban, cellD } = data;
  if (!isInland(data, at) || (cellD && cellD[at] <= BARE_EDGE)) return false;
  if (sd[at] <= 120 || heights[at] >= 0.62 * maxH || data.arid![at] >= 0.6) return false;
  return (!riverD || riverD[at] > -90) && (!urban || urban[at] < 60);
}

function packTexels(data: TerrainData, { row, from, end }: Stretch): void {
  const { W } = data;
  const arid = data.arid!;
  const cold = data.cold!;
  const pixels = data.biomeTex!;
  for (let column = from; column < end; column++) {
    const at = row * W + column;
    const woods = woods_t[column - from];
    const o = 4 * at;
    pixels[o] = Math.round(arid[at] * 255);
    pixels[o + 1] = Math.round(cold[at] * 255);
    pixels[o + 2] = Math.round(fields_t[column - from] * (1 - smooth(FOREST_EDGE, FOREST, woods)) * 255);
    pixels[o + 3] = 255 - Math.round(woods * 255);
  }
}

function isInland({ heights, sd }: TerrainData, at: number): boolean {
  return sd[at] > LEAST_INLAND && heights[at] > LEAST_HEIGHT;
}

/** Off beaches and heights, out of deserts, rivers and towns. */
function bearsTrees(data: TerrainData, at: number): boolean {
  const { heights, maxH, riverD, urban } = data;
  const h = heights[at];
  if (!isInland(data, at) || h <= 12 || h >= TREE_LINE * maxH || data.arid![at] >= 0.45) return false;
  return (!riverD || riverD[at] > 30) && (!urban || urban[at] < -60);
}

/** How much of a forest is left round settlements and levelled ground, 0 to 1. */
function forestLeft({ sites }: TerrainData, flats: readonly Flat[], at: Readonly<Point>): number {
  if (isWithin(flats, at, 1.4)) return 0;
  let left = 1;
  for (const { x, y, r } of sites) {
    const square = (at.x - x) ** 2 + (at.y - y) ** 2;
    if (square < (1.25 * r) ** 2) left *= smooth(1.05 * r, 1.25 * r, Math.sqrt(square));
  }
  return left;
}
