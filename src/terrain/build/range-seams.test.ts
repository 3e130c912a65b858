import assert from "node:assert/strict";
import { test } from "node:test";
import { finishNow } from "../../core/time/time-sliced-job.js";
import type { RangeField } from "../../landscape/landmass/landmass.js";
import type { TerrainData } from "../terrain-data.js";
import { slopeRangeSteps } from "./range-seams.js";

const SIDE = 80;
const MIDDLE = 40;

/** One range's high ground west of another's low one, a texel every 100 world units. */
function twoRanges(): { data: TerrainData; field: RangeField } {
  const heights = Float32Array.from({ length: SIDE * SIDE }, (_, at) => (at % SIDE < MIDDLE ? 160 : 40));
  const place = { W: SIDE, H: SIDE, texel: 100, ox: 0, oy: 0, wx: 0, wy: 0 };
  const [G, cs] = [20, 500];
  const nearest = Uint8Array.from({ length: G * G }, (_, cell) => (cell % G < 8 ? 1 : 2));
  const field = { G, cs, x0: -250, y0: -250, nearest, dn: new Float32Array(G * G).fill(0.5) };
  return {
    data: { ...place, heights, riverD: null } as unknown as TerrainData,
    field: { ...field, hf: nearest, axes: [] } as unknown as RangeField,
  };
}

test("where two ranges meet, the ground has a slope instead of a step", () => {
  const { data, field } = twoRanges();
  const disc = { x: 4000, y: 1500, r: 800 };
  finishNow(slopeRangeSteps(data, field, [disc]));

  const { heights } = data;
  const row = heights.subarray(60 * SIDE, 61 * SIDE);
  const steps = Array.from(row.subarray(1), (height, i) => Math.abs(height - row[i]));
  assert.ok(Math.max(...steps) < 20, `a step of ${Math.max(...steps)} is left`);
  assert.deepEqual([row[5], row[SIDE - 5]], [160, 40], "far off nothing changes");
  assert.equal(heights[15 * SIDE + MIDDLE - 1], 160, "nor where the ground was levelled");
});
