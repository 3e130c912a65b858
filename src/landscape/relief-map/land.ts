/**
 * The relief's pixels, without a canvas. What a cell of the coarse planning grids shows (height, land, slope, climate)
 * is worked out once a cell and only mixed for the pixels between cell centres: slopes of mixed heights are mixed
 * slopes, so nothing is lost.
 */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { type Climate, climateAt, SEASON } from "../ground/climate.js";
import { smooth } from "../ground/smooth.js";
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
/** What rises above all hills is shaded as if it rose by this share, or the whole mountain wall would be white or grey. */
const LOWERED = 0.2;
/** A canyon's floor is coloured like this height, and darkened down to the last share at the depth given. */
const CANYON_GROUND = 40;
const CANYON_DEPTH = 700;
const CANYON_DARKEST = 0.4;

/** Heights to paint. Where their cells are coarser than the picture, `shore` marks its pixels that are land. */
export interface ReliefSource extends HeightGrid {
  shore?: Uint8Array;
}

/** Paints each source's land; later ones cover earlier ones. */
export function paintRelief(
  picture: ReliefPicture,
  sources: readonly ReliefSource[],
  painter = new ReliefPainter(picture),
): void {
  for (const source of sources) new SourcePainter(picture, source, painter).paint();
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
    let light = Math.max(DARKEST, Math.min(LIGHTEST, shade)) * 255 * BRIGHTNESS;
    if (height < 0) light *= CANYON_DARKEST + (1 - CANYON_DARKEST) * Math.max(0, 1 + height / CANYON_DEPTH);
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

/** Paints one source, row by row: the engine has a short function that is called often at full speed soon. */
class SourcePainter {
  private readonly columns: Between;
  private readonly rows: Between;
  /** The numbers of the cells in sight. */
  private readonly fields: Float32Array;
  /** One row of pixels' numbers at the cells' centres. */
  private readonly row: Float32Array;
  private readonly climate: Climate = { arid: 0, cold: 0 };

  constructor(
    private readonly picture: ReliefPicture,
    private readonly source: ReliefSource,
    private readonly painter: ReliefPainter,
  ) {
    const { x0, y0, cs, W, H } = source;
    this.columns = between(picture, x0, W, cs);
    this.rows = between(picture, y0, H, cs);
    this.row = new Float32Array(this.columns.cells * FIELDS);
    this.fields = new Float32Array(this.rows.cells * this.row.length);
  }

  paint(): void {
    const { rows } = this;
    for (let j = 0; j < rows.cells; j++) this.fillFields(j);
    for (let y = rows.from; y <= rows.to; y++) {
      this.mixRow(rows.cell_p[y] * this.row.length, rows.share_p[y]);
      this.paintRow(y);
    }
  }

  /** Works a row of cells out. */
  private fillFields(j: number): void {
    const { fields, climate, columns } = this;
    const { x0, y0, cs, W, H, land, h } = this.source;
    const row = this.rows.first + j;
    const above = row > 0 ? -W : 0;
    const below = row + 1 < H ? W : 0;
    let at = j * this.row.length;
    for (let i = columns.first; i < columns.first + columns.cells; i++, at += FIELDS) {
      const cell = row * W + i;
      const before = i > 0 ? cell - 1 : cell;
      const after = i + 1 < W ? cell + 1 : cell;
      fields[at] = h[cell];
      fields[at + 1] = land[cell];
      fields[at + 2] = 1;
      if (!land[cell] && !land[before] && !land[after] && !land[cell + above] && !land[cell + below])
        continue;
      fields[at + 2] = slopeShade(
        (shown(h[after]) - shown(h[before])) / (2 * cs),
        (shown(h[cell + below]) - shown(h[cell + above])) / (2 * cs),
      );
      climateAt(x0 + (i + 0.5) * cs, y0 + (row + 0.5) * cs, climate);
      fields[at + 3] = climate.arid;
      fields[at + 4] = climate.cold;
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
    const { row, painter } = this;
    const { from, to, cell_p, share_p } = this.columns;
    const { size } = this.picture;
    const { shore } = this.source;
    for (let x = from; x <= to; x++) {
      const a = cell_p[x] * FIELDS;
      const b = a + FIELDS;
      const t = share_p[x];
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
