/**
 * The exact Euclidean distance of every cell to the nearest target cell, in time linear in the cells: each line's
 * squared distances are the lower envelope of one parabola per cell (Felzenszwalb and Huttenlocher). Both passes
 * take a range of lines, so that a build can spread them over frames.
 */

/** Stands for "no target in this line". */
const FAR = 1e20;

/** 0 at the mask's cells of the target value, far elsewhere: the grid that the two passes turn into distances. */
export function edtInit(mask: Uint8Array, W: number, H: number, target: 0 | 1 = 1): Float64Array {
  const grid = new Float64Array(W * H);
  for (let i = 0; i < grid.length; i++) grid[i] = mask[i] === target ? 0 : FAR;
  return grid;
}

/** Squared distances along one line of `n` values: `f` in, `d` out, `v` and `z` (one longer) as scratch. */
function edt1d(f: Float64Array, n: number, d: Float64Array, v: Int32Array, z: Float64Array): void {
  let k = 0;
  v[0] = 0;
  z[0] = -FAR;
  z[1] = FAR;
  for (let q = 1; q < n; q++) {
    let s = boundary(f, q, v[k]);
    while (k > 0 && s <= z[k]) s = boundary(f, q, v[--k]);
    k++;
    v[k] = q;
    z[k] = s;
    z[k + 1] = FAR;
  }
  k = 0;
  for (let q = 0; q < n; q++) {
    while (z[k + 1] < q) k++;
    const r = v[k];
    d[q] = (q - r) * (q - r) + f[r];
  }
}

/** Where the parabola of cell `q` comes to lie below that of an earlier cell `r`. */
function boundary(f: Float64Array, q: number, r: number): number {
  return (f[q] + q * q - (f[r] + r * r)) / (2 * q - 2 * r);
}

/** The first pass: columns `from` up to `to`, left squared. */
export function edtColumns(grid: Float64Array, W: number, H: number, from = 0, to = W): void {
  const line = new Float64Array(H);
  const out = new Float64Array(H);
  const v = new Int32Array(H);
  const z = new Float64Array(H + 1);
  for (let x = from; x < to; x++) {
    for (let y = 0; y < H; y++) line[y] = grid[y * W + x];
    edt1d(line, H, out, v, z);
    for (let y = 0; y < H; y++) grid[y * W + x] = out[y];
  }
}

/** The second pass, once every column is done: rows `from` up to `to` become distances in cells. */
export function edtRows(grid: Float64Array, W: number, H: number, from = 0, to = H): void {
  const out = new Float64Array(W);
  const v = new Int32Array(W);
  const z = new Float64Array(W + 1);
  for (let y = from; y < to; y++) {
    const row = grid.subarray(y * W, (y + 1) * W);
    edt1d(row, W, out, v, z);
    for (let x = 0; x < W; x++) row[x] = Math.sqrt(out[x]);
  }
}
