/**
 * The mainland's ground for the relief picture, as finely as a mapmaker would draw it. The planning grid's cells are
 * nearly as wide as a mountain ridge: drawn from them alone, ranges look like froth.
 */

import type { HeightModel } from "../ground/height-model.js";
import type { LandmassGrid } from "../landmass/landmass.js";
import { raiseLand } from "../rivers/height-grid.js";
import type { HeightGrid } from "../rivers/river.js";
import type { ReliefPicture } from "./land.js";

/** Side of a fine cell in the picture's pixels. */
const PIXELS = 2;
/** Where the planning cells about a place differ by more than this, the ground between them is worked out anew. */
const ROUGH = 30;
/** So is ground this low: it may be a trench that only the planning of rivers knows. */
const LOW = 15;

/** Fine cells over the picture, and where each of them lies between the planning grid's. */
export class FineCells {
  /** To a side. */
  readonly count: number;
  private readonly cs: number;
  /** By column or row: the planning cell before it, and its share of the way to the next one. */
  private readonly before_i: Int32Array;
  private readonly share_i: Float64Array;

  constructor(
    private readonly picture: ReliefPicture,
    private readonly grid: LandmassGrid,
  ) {
    const { size, px, corner } = picture;
    this.count = size / PIXELS;
    this.cs = PIXELS * px;
    this.before_i = new Int32Array(this.count);
    this.share_i = new Float64Array(this.count);
    for (let i = 0; i < this.count; i++) {
      const at = (corner + (i + 0.5) * this.cs - grid.x0) / grid.cs - 0.5;
      this.before_i[i] = Math.floor(at);
      this.share_i[i] = at - this.before_i[i];
    }
  }

  /** The planning grid's values at the fine cells. */
  mix(values: ArrayLike<number>): Float32Array {
    const { count, before_i, share_i } = this;
    const { G } = this.grid;
    const mixed = new Float32Array(count * count);
    for (let j = 0, cell = 0; j < count; j++)
      for (let i = 0; i < count; i++, cell++) {
        const a = before_i[j] * G + before_i[i];
        const c = a + G;
        const north = values[a] + (values[a + 1] - values[a]) * share_i[i];
        const south = values[c] + (values[c + 1] - values[c]) * share_i[i];
        mixed[cell] = north + (south - north) * share_i[j];
      }
    return mixed;
  }

  /** The ground: `shore` marks the picture's pixels that are land, `h` are the planning grid's heights. */
  raise(shore: Uint8Array, h: Float32Array, model: HeightModel): HeightGrid {
    const { count, cs } = this;
    const { size, corner } = this.picture;
    const land = new Uint8Array(count * count);
    for (let j = 0, cell = 0; j < count; j++)
      for (let i = 0; i < count; i++, cell++) land[cell] = shore[PIXELS * (j * size + i)];
    const ground = { x0: corner, y0: corner, cs, W: count, H: count, land, h: this.mix(h) };
    raiseLand({ ...ground, land: this.findRough(h) }, this.mix(this.grid.dist), model, 0, 0);
    return ground;
  }

  /** Marks the fine cells whose height the planning grid is too coarse for. */
  private findRough(h: Float32Array): Uint8Array {
    const { count, before_i } = this;
    const { G, land } = this.grid;
    const rough = new Uint8Array(count * count);
    for (let j = 0, cell = 0; j < count; j++)
      for (let i = 0; i < count; i++, cell++) {
        const a = before_i[j] * G + before_i[i];
        const c = a + G;
        if (!land[a] || !land[a + 1] || !land[c] || !land[c + 1]) continue;
        const lowest = Math.min(h[a], h[a + 1], h[c], h[c + 1]);
        const highest = Math.max(h[a], h[a + 1], h[c], h[c + 1]);
        rough[cell] = lowest <= LOW || highest - lowest >= ROUGH ? 1 : 0;
      }
    return rough;
  }
}
