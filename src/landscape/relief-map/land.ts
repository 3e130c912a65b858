/** The relief's pixels, without a canvas. Each cell's colour is worked out once, and mixed for the pixels between them. */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { type Climate, climateAlong, SEASON } from "../ground/climate.js";
import { groundRow, ROW_POINTS, WORLD } from "../ground/ground-row.js";
import { reshaped } from "../ground/height-model.js";
import { smooth } from "../noise/smooth.js";
import type { HeightGrid } from "../rivers/river.js";
import { ReliefPalette } from "./colours.js";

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

/** Numbers of a cell: land share, whiteness, and the red, green and blue that it is painted in, 0 to 255. */
const FIELDS = 5;
/** Snow is at least this white before it is lit. */
const SNOW_WHITE = 0.7;
/** The whole picture is held back a little, so that what is drawn on the map stands out. */
const BRIGHTNESS = 0.85;
/** Slopes up to this steep, rise over run, are shaded less. */
const GENTLE = 0.05;
/** How strongly slopes are shaded, and the darkest and lightest that they get. */
const SHADING = 9;
const DARKEST = 0.55;
const LIGHTEST = 1.35;
/** What rises above all hills is shaded as if it rose by this share, or the whole mountain wall would be white or grey. */
const LOWERED = 0.2;
/** A canyon's sides are shaded by this share of their slope: so high, they'd all be as dark or as bright as can be. */
const SOFTER = 0.2;
/** Its floor is coloured like this height, and darkened down to the last share at the depth given. */
const CANYON_GROUND = 40;
const CANYON_DEPTH = 700;
const CANYON_DARKEST = 0.4;

/** Heights to paint. */
export interface ReliefSource extends HeightGrid {
  /** Where the cells are coarser than the picture: its pixels that are land. */
  shore?: Uint8Array;
  /** A small island's one climate. */
  climate?: Climate | null;
  /** How far a canyon cuts down into each cell: 0, or less. */
  cut?: Float32Array;
}

/** Paints each source's land in the season's colours; later ones cover earlier ones. */
export function paintRelief(picture: ReliefPicture, sources: readonly ReliefSource[]): void {
  const palette = new ReliefPalette(SEASON);
  for (const source of sources) new SourcePainter(picture, source, palette).paint();
}

/**
 * How brightly a slope is lit that rises so far to the east and to the south over `run`: 1 is level ground's light. The
 * plains' gentlest swells are left out, as a map's draughtsman would: they'd look like orange peel.
 */
function slopeLight(east: number, south: number, run: number): number {
  const facing = (0.6 * east + 0.8 * south) / run;
  const shade = SHADING * facing * (0.25 + 0.75 * smooth(0.01, GENTLE, Math.abs(facing)));
  return Math.max(DARKEST, Math.min(LIGHTEST, 1 + shade));
}

/** The height that ground is shaded by. */
function shown(height: number): number {
  return Math.min(height, TERRAIN_MAX_HEIGHT) + LOWERED * Math.max(0, height - TERRAIN_MAX_HEIGHT);
}

/** The cells whose centres lie next to a row or column of pixels, from `first` on, and where between them each pixel is. */
interface Between {
  /** The pixels that a grid covers, from `from` to `to`. */
  from: number;
  to: number;
  first: number;
  cells: number;
  /** By pixel: the cell before it, counted from `first`, and its share of the way to the next one. */
  cell_p: Int32Array;
  share_p: Float32Array;
}

/** `start` is where the grid begins, `count` its cells, `cs` their side. */
function between({ size, corner, px }: ReliefPicture, start: number, count: number, cs: number): Between {
  const from = Math.max(0, Math.floor((start - corner) / px));
  const to = Math.min(size - 1, Math.ceil((start + count * cs - corner) / px));
  const cell_p = new Int32Array(size);
  const share_p = new Float32Array(size);
  const place = (p: number): number => (corner + (p + 0.5) * px - start) / cs - 0.5;
  const first = Math.max(0, Math.min(count - 2, Math.floor(place(from))));
  const last = Math.max(first, Math.min(count - 2, Math.floor(place(to))));
  for (let p = from; p <= to; p++) {
    const at = Math.max(0, Math.min(count - 1, place(p)));
    const cell = Math.min(last, Math.floor(at));
    cell_p[p] = cell - first;
    share_p[p] = at - cell;
  }
  return { from, to, first, cells: last + 2 - first, cell_p, share_p };
}

/** Paints one source, row by row. */
class SourcePainter {
  private readonly columns: Between;
  private readonly rows: Between;
  /** The numbers of the cells in sight. */
  private readonly fields: Float32Array;
  /** One row of pixels' numbers at the cells' centres. */
  private readonly row: Float32Array;
  /** Some cells of a row, how brightly each is lit, and its red, green and blue before that, 0 to 1. */
  private readonly ground = groundRow();
  private readonly light_i = new Float64Array(ROW_POINTS);
  private readonly colour_i = new Float32Array(3 * ROW_POINTS);

  constructor(
    private readonly picture: ReliefPicture,
    private readonly source: ReliefSource,
    private readonly palette: ReliefPalette,
  ) {
    const { x0, y0, cs, W, H } = source;
    this.columns = between(picture, x0, W, cs);
    this.rows = between(picture, y0, H, cs);
    this.row = new Float32Array(this.columns.cells * FIELDS);
    this.fields = new Float32Array(this.rows.cells * this.row.length);
  }

  paint(): void {
    const { columns, rows, ground } = this;
    const end = columns.first + columns.cells;
    for (let row = rows.first; row < rows.first + rows.cells; row++)
      for (let column = columns.first; column < end; column += ROW_POINTS) {
        ground.count = Math.min(ROW_POINTS, end - column);
        this.fillFields(row, column);
      }
    for (let y = rows.from; y <= rows.to; y++) {
      this.mixRow(rows.cell_p[y] * this.row.length, rows.share_p[y]);
      this.paintRow(y);
    }
  }

  /** Works the next cells of a row out, from `column` on: as many as the row of ground holds. */
  private fillFields(row: number, column: number): void {
    const { ground, fields, light_i, colour_i, columns } = this;
    const { x0, y0, cs, W, land } = this.source;
    const { count, x_i } = ground;
    for (let i = 0; i < count; i++) x_i[i] = x0 + (column + i + 0.5) * cs;
    ground.y = y0 + (row + 0.5) * cs;
    const { climate } = this.source;
    if (climate) {
      ground.arid_i.fill(climate.arid, 0, count);
      ground.cold_i.fill(climate.cold, 0, count);
    } else climateAlong(ground, WORLD);
    this.lightRow(row, column);
    this.palette.colourRow(ground, colour_i);
    let at = ((row - this.rows.first) * columns.cells + column - columns.first) * FIELDS;
    for (let i = 0, c = 0; i < count; i++, c += 3, at += FIELDS) {
      fields[at] = land[row * W + column + i];
      fields[at + 1] = Math.min(colour_i[c], colour_i[c + 1], colour_i[c + 2]);
      fields[at + 2] = colour_i[c] * light_i[i];
      fields[at + 3] = colour_i[c + 1] * light_i[i];
      fields[at + 4] = colour_i[c + 2] * light_i[i];
    }
  }

  /** Fills in the cells' heights, and how brightly each is lit. */
  private lightRow(row: number, column: number): void {
    const { count, height_i } = this.ground;
    const { cs, W, H, h, cut } = this.source;
    const above = row > 0 ? -W : 0;
    const below = row + 1 < H ? W : 0;
    for (let i = 0; i < count; i++) {
      const cell = row * W + column + i;
      const west = column + i > 0 ? cell - 1 : cell;
      const east = column + i + 1 < W ? cell + 1 : cell;
      const depth = cut ? cut[cell] : 0;
      let height = h[cell];
      let light = 255 * BRIGHTNESS;
      if (cut && depth < 0) {
        light *= slopeLight(
          SOFTER * (cut[east] - cut[west]),
          SOFTER * (cut[cell + below] - cut[cell + above]),
          2 * cs,
        );
        height = reshaped(height, depth);
        if (height < 0) {
          light *= CANYON_DARKEST + (1 - CANYON_DARKEST) * asShare(1 + height / CANYON_DEPTH);
          height = CANYON_GROUND;
        }
      } else
        light *= slopeLight(
          shown(h[east]) - shown(h[west]),
          shown(h[cell + below]) - shown(h[cell + above]),
          2 * cs,
        );
      height_i[i] = height;
      this.light_i[i] = light;
    }
  }

  /** Mixes the row of cells that begins at `from` with the next one. */
  private mixRow(from: number, share: number): void {
    const { fields, row } = this;
    const next = from + row.length;
    for (let k = 0; k < row.length; k++)
      row[k] = fields[from + k] + (fields[next + k] - fields[from + k]) * share;
  }

  private paintRow(y: number): void {
    const { row } = this;
    const { from, to, cell_p, share_p } = this.columns;
    const { size, pixels, snow } = this.picture;
    const { shore } = this.source;
    for (let x = from; x <= to; x++) {
      const a = cell_p[x] * FIELDS;
      const b = a + FIELDS;
      const t = share_p[x];
      const mixed = row[a] + (row[b] - row[a]) * t;
      const land = shore && mixed > 0 && mixed < 1 ? landShare(shore, size, x, y) : mixed;
      if (land < 0.5) continue;
      const pixel = y * size + x;
      snow[pixel] = land > 0.625 && row[a + 1] + (row[b + 1] - row[a + 1]) * t > SNOW_WHITE ? 1 : 0;
      pixels[pixel * 4] = row[a + 2] + (row[b + 2] - row[a + 2]) * t;
      pixels[pixel * 4 + 1] = row[a + 3] + (row[b + 3] - row[a + 3]) * t;
      pixels[pixel * 4 + 2] = row[a + 4] + (row[b + 4] - row[a + 4]) * t;
      pixels[pixel * 4 + 3] = 255 * Math.min(1, 4 * (land - 0.5));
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
