import assert from "node:assert/strict";
import { test } from "node:test";
import { BLOCK, SparseGrid } from "./sparse-grid.js";

test("a sparse grid gives back what was written, also past its last whole block", () => {
  const W = 2 * BLOCK + 5;
  const H = BLOCK + 3;
  const grid = new SparseGrid(W, H, 7);
  const bands = [new Uint32Array(W * BLOCK).fill(7), new Uint32Array(W * BLOCK).fill(7)];
  bands[0][3 * W + 1] = 0xffff_ffff;
  bands[1][2 * W + W - 1] = 9;
  for (const [band, rows] of bands.entries()) grid.writeBand(band, rows);
  assert.deepEqual(
    [grid.at(1, 3), grid.at(W - 1, H - 1), grid.at(W - 1, 3), grid.at(BLOCK, H - 1)],
    [0xffff_ffff, 9, 7, 7],
  );
  const rows = new Uint32Array(W * 3);
  grid.readBand(1, rows);
  assert.deepEqual(rows, bands[1].subarray(0, W * 3));
});
