/**
 * A grid of 32-bit words, an RGBA texel or a number each, that is the same nearly everywhere: only the blocks in which
 * something differs are held. A piece's roads would fill 16 MB otherwise, and cross a tenth of it.
 */

import { lendGrid, takeBack } from "../grids.js";

/** Side of a block in cells: the grid is written in bands of this many rows. */
export const BLOCK = 24;
const BLOCK_CELLS = BLOCK * BLOCK;
const NOWHERE = -1;
/** Blocks to an array: grids of all sizes share them. */
const PAGE = 64;

export class SparseGrid {
  private readonly columns: number;
  /** Where each block is held, band after band; `NOWHERE` for one that has always been all background. */
  private readonly place_b: Int32Array;
  private readonly pages: Uint32Array[] = [];
  private held = 0;

  constructor(
    readonly W: number,
    readonly H: number,
    private readonly background: number,
  ) {
    this.columns = Math.ceil(W / BLOCK);
    this.place_b = new Int32Array(this.columns * this.bands).fill(NOWHERE);
  }

  get bands(): number {
    return Math.ceil(this.H / BLOCK);
  }

  at(column: number, row: number): number {
    const place = this.place_b[Math.floor(row / BLOCK) * this.columns + Math.floor(column / BLOCK)];
    if (place === NOWHERE) return this.background;
    return this.pages[Math.floor(place / PAGE)][
      (place % PAGE) * BLOCK_CELLS + (row % BLOCK) * BLOCK + (column % BLOCK)
    ];
  }

  /** Takes over a band of `BLOCK` rows of `W` cells. */
  writeBand(band: number, rows: Uint32Array): void {
    const { W, columns, place_b, pages } = this;
    for (let column = 0; column < columns; column++) {
      const b = band * columns + column;
      if (place_b[b] === NOWHERE) {
        if (this.isPlain(rows, column)) continue;
        place_b[b] = this.held++;
        if (place_b[b] % PAGE === 0) pages.push(lendGrid(Uint32Array, PAGE * BLOCK_CELLS));
      }
      const page = pages[Math.floor(place_b[b] / PAGE)];
      const width = Math.min(BLOCK, W - column * BLOCK);
      for (let row = 0; row < BLOCK; row++) {
        const from = row * W + column * BLOCK;
        const to = (place_b[b] % PAGE) * BLOCK_CELLS + row * BLOCK;
        for (let i = 0; i < width; i++) page[to + i] = rows[from + i];
      }
    }
  }

  private isPlain(rows: Uint32Array, column: number): boolean {
    const { W, background } = this;
    const west = column * BLOCK;
    const east = Math.min(W, west + BLOCK);
    for (let row = 0; row < BLOCK; row++)
      for (let at = row * W + west; at < row * W + east; at++) if (rows[at] !== background) return false;
    return true;
  }

  /** Fills in a band's rows; of the last one, those that the grid has. */
  readBand(band: number, rows: Uint32Array): void {
    const { W, H, columns, place_b, pages } = this;
    const height = Math.min(BLOCK, H - band * BLOCK);
    rows.fill(this.background, 0, height * W);
    for (let column = 0; column < columns; column++) {
      const place = place_b[band * columns + column];
      if (place === NOWHERE) continue;
      const page = pages[Math.floor(place / PAGE)];
      const width = Math.min(BLOCK, W - column * BLOCK);
      for (let row = 0; row < height; row++) {
        const from = (place % PAGE) * BLOCK_CELLS + row * BLOCK;
        const to = row * W + column * BLOCK;
        for (let i = 0; i < width; i++) rows[to + i] = page[from + i];
      }
    }
  }

  /** Gives its memory back: nobody may read it any more. */
  close(): void {
    takeBack(...this.pages);
    this.pages.length = 0;
  }
}
