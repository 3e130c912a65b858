/**
 * The exact distance of every cell to the edge between a mask's two kinds of cells, in time linear in the cells. Down
 * each column the nearest cell of the other kind is counted out; along each row the squared distances are then the lower
 * envelope of one parabola per column (Felzenszwalb and Huttenlocher).
 */

import type { Work } from "../../core/time/time-sliced-job.js";

/** Stands for "no cell of the other kind in this column". */
const NONE = 65_535;
/** Cells to the edge, squared, where the whole grid is of one kind. */
const FAR = 1e20;
/** Cells counted out, and rows finished, between two looks at the clock. */
const CELLS_PER_UNIT = 1 << 13;
const ROWS_PER_UNIT = 4;

/**
 * Fills `out` with the distances in world units, `cs` to a cell: positive at cells marked 1, negative at the others.
 * `away`, as large, is only worked in.
 */
export function* edgeDistances(
  mask: Uint8Array,
  W: number,
  H: number,
  cs: number,
  out: Float32Array,
  away = new Uint16Array(W * H),
): Work {
  yield* countColumns(mask, W, away);
  const line = new Envelope(W);
  for (let y = 0; y < H; y++) {
    const row = mask.subarray(y * W, (y + 1) * W);
    const marked = row.indexOf(1) >= 0;
    const unmarked = row.indexOf(0) >= 0;
    const away_x = away.subarray(y * W, (y + 1) * W);
    const out_x = out.subarray(y * W, (y + 1) * W);
    if (marked) line.measure(row, 1, away_x, cs, out_x);
    if (unmarked) line.measure(row, 0, away_x, -cs, out_x);
    if (y % ROWS_PER_UNIT === 0) yield "go on";
  }
}

/** Cells from each one to the nearest of the other kind in its column, found by a sweep down and one up. */
function* countColumns(mask: Uint8Array, W: number, away: Uint16Array): Work {
  away.fill(NONE, 0, W);
  for (let at = W; at < away.length; at++) {
    const above = away[at - W];
    away[at] = mask[at] !== mask[at - W] ? 1 : above === NONE ? NONE : above + 1;
    if ((at & (CELLS_PER_UNIT - 1)) === 0) yield "go on";
  }
  for (let at = away.length - W - 1; at >= 0; at--) {
    const below = mask[at] !== mask[at + W] ? 1 : away[at + W] + 1;
    if (below < away[at]) away[at] = below;
    if ((at & (CELLS_PER_UNIT - 1)) === 0) yield "go on";
  }
}

/** A row's lower envelope: the columns whose parabolas are in it, how high each one starts, and from where it is lowest. */
class Envelope {
  private readonly column_k: Int32Array;
  private readonly depth_k: Float64Array;
  private readonly from_k: Float64Array;

  constructor(W: number) {
    this.column_k = new Int32Array(W);
    this.depth_k = new Float64Array(W);
    this.from_k = new Float64Array(W + 1);
  }

  /** Fills in the distances of a row's cells of one kind. */
  measure(row: Uint8Array, kind: 0 | 1, away_x: Uint16Array, cs: number, out_x: Float32Array): void {
    const { column_k, depth_k, from_k } = this;
    this.find(row, kind, away_x);
    let k = 0;
    for (let x = 0; x < row.length; x++) {
      if (row[x] !== kind) continue;
      while (from_k[k + 1] < x) k++;
      const dx = x - column_k[k];
      // The edge runs half way between two cells.
      out_x[x] = (Math.sqrt(dx * dx + depth_k[k]) - 0.5) * cs;
    }
  }

  private find(row: Uint8Array, kind: 0 | 1, away_x: Uint16Array): void {
    const { column_k, depth_k, from_k } = this;
    let count = 0;
    for (let x = 0; x < row.length; x++) {
      const away = row[x] === kind ? away_x[x] : 0;
      if (away === NONE) continue;
      const depth = away * away;
      let from = -Infinity;
      for (; count > 0; count--) {
        const c = column_k[count - 1];
        from = (depth + x * x - (depth_k[count - 1] + c * c)) / (2 * x - 2 * c);
        if (from > from_k[count - 1]) break;
      }
      column_k[count] = x;
      depth_k[count] = depth;
      from_k[count++] = from;
    }
    if (count === 0) {
      column_k[0] = 0;
      depth_k[0] = FAR;
      from_k[0] = -Infinity;
      count = 1;
    }
    from_k[count] = Infinity;
  }
}
