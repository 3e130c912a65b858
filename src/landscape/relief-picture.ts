/**
 * The relief's pixels, without a canvas. What a cell of the coarse planning grids shows (height, land, slope, climate)
 * is worked out once a cell and only mixed for the pixels between cell centres: slopes of mixed heights are mixed
 * slopes, so nothing is lost.
 */

import { type Climate, climateAt, SEASON } from "./ground/climate.js";
import { smooth } from "./ground/smooth.js";
import { ReliefPalette } from "./relief-colours.js";
import type { HeightGrid } from "./rivers/river.js";

export interface ReliefPicture {
  /** Side in pixels. */
  size: number;
  /** World x and y of the top left, and world units to a pixel. */
  corner: number;
  px: number;
  /** RGBA, clear over the sea. */
  pixels: Uint8ClampedArray;
  /** 1 where a pixel shows snow. */
  snow: Uint8Array;
}

/** Numbers of a cell: height, land share, shade, aridity and coldness. */
const FIELDS = 5;
/** The whole picture is held back a little, so that what is drawn on the map stands out. */
const BRIGHTNESS = 0.85;
/** Slopes up to this steep, rise over run, are shaded less. */
const GENTLE = 0.05;
/** How strongly slopes are shaded, and the darkest and lightest that they get. */
const SHADING = 9;
const DARKEST = 0.55;
const LIGHTEST = 1.35;
/** A canyon's floor is coloured like this height, and darkened down to the last share at the depth given. */
const CANYON_GROUND = 40;
const CANYON_DEPTH = 700;
const CANYON_DARKEST = 0.4;

/** Heights to paint. Where their cells are coarser than the picture, `shore` marks its pixels that are land. */
export interface ReliefSource extends HeightGrid {
  shore?: Uint8Array;
  /** What its cells show, worked out the first time that it is painted. */
  fields?: Float32Array;
}

/** Paints each source's land; later ones cover earlier ones. */
export function paintRelief(
  picture: ReliefPicture,
  sources: readonly ReliefSource[],
  painter = new ReliefPainter(picture),
): void {
  for (const source of sources) paintSource(picture, source, painter);
}

/** Paints pixels of land in the season's colours. */
export class ReliefPainter {
  private readonly palette = new ReliefPalette(SEASON);
  private readonly colour = new Float32Array(3);

  constructor(private readonly picture: ReliefPicture) {}

  /** `land` is the share of the pixel that is land, `shade` 1 on level ground and more where it faces the light. */
  paint(pixel: number, land: number, height: number, shade: number, arid: number, cold: number): void {
    const { colour } = this;
    const { pixels, snow } = this.picture;
    this.palette.colour(height < 0 ? CANYON_GROUND : height, arid, cold, colour);
    const depth =
      height < 0 ? CANYON_DARKEST + (1 - CANYON_DARKEST) * Math.max(0, 1 + height / CANYON_DEPTH) : 1;
    const light = Math.max(DARKEST, Math.min(LIGHTEST, shade)) * depth * 255 * BRIGHTNESS;
    pixels[pixel * 4] = colour[0] * light;
    pixels[pixel * 4 + 1] = colour[1] * light;
    pixels[pixel * 4 + 2] = colour[2] * light;
    pixels[pixel * 4 + 3] = 255 * Math.min(1, 4 * (land - 0.5));
    // The floor of a canyon is darkened on the map alone: its snow is as white as any to the pilot above it.
    snow[pixel] = land > 0.625 && Math.min(colour[0], colour[1], colour[2]) > 0.7 ? 1 : 0;
  }
}

/**
 * How bright a slope is, given its rise over run to the east and to the south. The plains' gentlest swells are left out,
 * as a map's draughtsman would: they'd look like orange peel.
 */
export function slopeShade(east: number, south: number): number {
  const facing = 0.6 * east + 0.8 * south;
  return 1 + SHADING * facing * (0.25 + 0.75 * smooth(0.01, GENTLE, Math.abs(facing)));
}

function cellFields(grid: HeightGrid): Float32Array {
  const { x0, y0, cs, W, H, land, h } = grid;
  const fields = new Float32Array(W * H * FIELDS);
  const climate: Climate = { arid: 0, cold: 0 };
  for (let j = 0; j < H; j++)
    for (let i = 0; i < W; i++) {
      const cell = j * W + i;
      const at = cell * FIELDS;
      const east = h[i + 1 < W ? cell + 1 : cell];
      const west = h[i > 0 ? cell - 1 : cell];
      const south = h[j + 1 < H ? cell + W : cell];
      const north = h[j > 0 ? cell - W : cell];
      fields[at] = h[cell];
      fields[at + 1] = land[cell];
      fields[at + 2] = slopeShade((east - west) / (2 * cs), (south - north) / (2 * cs));
      if (!land[cell] && !(land[cell - 1] || land[cell + 1] || land[cell - W] || land[cell + W])) continue;
      climateAt(x0 + (i + 0.5) * cs, y0 + (j + 0.5) * cs, climate);
      fields[at + 3] = climate.arid;
      fields[at + 4] = climate.cold;
    }
  return fields;
}

function paintSource(
  { size, corner, px }: ReliefPicture,
  source: ReliefSource,
  painter: ReliefPainter,
): void {
  const { x0, y0, cs, W, H, shore } = source;
  source.fields ??= cellFields(source);
  const { fields } = source;
  const row = new Float32Array(W * FIELDS);
  const first = (from: number): number => Math.max(0, Math.floor((from - corner) / px));
  const last = (to: number): number => Math.min(size - 1, Math.ceil((to - corner) / px));
  const left = first(x0);
  const right = last(x0 + W * cs);
  const bottom = last(y0 + H * cs);
  for (let y = first(y0); y <= bottom; y++) {
    mixRows(row, fields, W, H, (corner + (y + 0.5) * px - y0) / cs - 0.5);
    for (let x = left; x <= right; x++) {
      const fx = (corner + (x + 0.5) * px - x0) / cs - 0.5;
      const cell = Math.floor(fx);
      const t = fx - cell;
      const a = Math.max(0, Math.min(W - 1, cell)) * FIELDS;
      const b = Math.max(0, Math.min(W - 1, cell + 1)) * FIELDS;
      const mixed = row[a + 1] + (row[b + 1] - row[a + 1]) * t;
      const land = shore && mixed > 0 && mixed < 1 ? landShare(shore, size, x, y) : mixed;
      if (land < 0.5) continue;
      const height = row[a] + (row[b] - row[a]) * t;
      const shade = row[a + 2] + (row[b + 2] - row[a + 2]) * t;
      const arid = row[a + 3] + (row[b + 3] - row[a + 3]) * t;
      const cold = row[a + 4] + (row[b + 4] - row[a + 4]) * t;
      painter.paint(y * size + x, land, height, shade, arid, cold);
    }
  }
}

/** The share of land in the nine pixels about one: a shore without stairs. */
function landShare(shore: Uint8Array, size: number, x: number, y: number): number {
  let land = 0;
  for (let j = Math.max(0, y - 1); j <= Math.min(size - 1, y + 1); j++)
    for (let i = Math.max(0, x - 1); i <= Math.min(size - 1, x + 1); i++) land += shore[j * size + i];
  return land / 9;
}

/** Mixes the two rows of cells about a height in the grid. */
function mixRows(out: Float32Array, fields: Float32Array, W: number, H: number, fy: number): void {
  const cell = Math.floor(fy);
  const t = fy - cell;
  const a = Math.max(0, Math.min(H - 1, cell)) * W * FIELDS;
  const b = Math.max(0, Math.min(H - 1, cell + 1)) * W * FIELDS;
  for (let k = 0; k < out.length; k++) out[k] = fields[a + k] + (fields[b + k] - fields[a + k]) * t;
}
