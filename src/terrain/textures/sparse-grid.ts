/**
 * A grid of 32-bit words, an RGBA texel or a number each, that is the same nearly everywhere: only the blocks in which
 * something differs are held. A piece's roads would fill 16 MB otherwise, and cross a tenth of it.
 */

/** Side of a block in cells: the grid is written in bands of this many rows. */
export const BLOCK = 24;
const BLOCK_CELLS = BLOCK * BLOCK;
const NOWHERE = -1;

export class SparseGrid {
  private readonly columns: number;
  /** Each block's place in its band's list; `NOWHERE` for one that is all background. */
  private readonly place_b: Int16Array;
  private readonly blocks_y: Uint32Array[];

  constructor(
    readonly W: number,
    readonly H: number,
    private readonly background: number,
  ) {
    this.columns = Math.ceil(W / BLOCK);
    const bands = Math.ceil(H / BLOCK);
    this.place_b = new Int16Array(this.columns * bands).fill(NOWHERE);
    this.blocks_y = new Array(bands).fill(new Uint32Array(0));
  }

  get bands(): number {
    return this.blocks_y.length;
  }

  at(column: number, row: number): number {
    const band = Math.floor(row / BLOCK);
    const place = this.place_b[band * this.columns + Math.floor(column / BLOCK)];
    if (place === NOWHERE) return this.background;
    return this.blocks_y[band][place * BLOCK_CELLS + (row % BLOCK) * BLOCK + (column % BLOCK)];
  }

  /** Takes over a band of `BLOCK` rows of `W` cells. */
  writeBand(band: number, rows: Uint32Array): void {
    const { W, columns, place_b } = this;
    let count = 0;
    for (let column = 0; column < columns; column++)
      place_b[band * columns + column] = this.isPlain(rows, column) ? NOWHERE : count++;
    const blocks = new Uint32Array(count * BLOCK_CELLS);
    for (let column = 0; column < columns; column++) {
      const place = place_b[band * columns + column];
      if (place === NOWHERE) continue;
      const width = Math.min(BLOCK, W - column * BLOCK);
      for (let row = 0; row < BLOCK; row++) {
        const from = row * W + column * BLOCK;
        const to = place * BLOCK_CELLS + row * BLOCK;
        for (let i = 0; i < width; i++) blocks[to + i] = rows[from + i];
      }
    }
    this.blocks_y[band] = blocks;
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
    const { W, H, columns, place_b } = this;
    const blocks = this.blocks_y[band];
    const height = Math.min(BLOCK, H - band * BLOCK);
    rows.fill(this.background, 0, height * W);
    for (let column = 0; column < columns; column++) {
      const place = place_b[band * columns + column];
      if (place === NOWHERE) continue;
      const width = Math.min(BLOCK, W - column * BLOCK);
      for (let row = 0; row < height; row++) {
        const from = place * BLOCK_CELLS + row * BLOCK;
        const to = row * W + column * BLOCK;
        for (let i = 0; i < width; i++) rows[to + i] = blocks[from + i];
      }
    }
  }
}
