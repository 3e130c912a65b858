import assert from "node:assert/strict";
import { test } from "node:test";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { smooth } from "../../landscape/index.js";
import { terrainHeight } from "../ground-queries.js";
import type { Road, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { FADE } from "./flats.js";
import { shapeRims } from "./rims.js";

const SIDE = 60;
const TEXEL = 100;
const LEVEL = 14;
/** A compound's disc in the middle of high land that rises to the north-east, as the ground's formulas leave it. */
const DISC_R = 650;

function compoundInHighLand(seed: number, roads: Road[]): TerrainData {
  const heights = new Float32Array(SIDE * SIDE);
  for (let at = 0; at < heights.length; at++) {
    const x = ((at % SIDE) + 0.5 - SIDE / 2) * TEXEL;
    const y = (Math.floor(at / SIDE) + 0.5 - SIDE / 2) * TEXEL;
    const land = 220 + x / 170 - y / 50;
    heights[at] = land + (LEVEL - land) * (1 - smooth(DISC_R, FADE * DISC_R, Math.hypot(x, y)));
  }
  const corner = (-SIDE / 2) * TEXEL;
  const grid = { W: SIDE, H: SIDE, texel: TEXEL, ox: corner, oy: corner, wx: 0, wy: 0 };
  const sd = new Float32Array(heights.length).fill(5000);
  return {
    ...grid,
    seed,
    heights,
    sd,
    roads,
    sites: [],
    riverD: null,
    cellD: null,
  } as unknown as TerrainData;
}

const piece = {
  landmass: null,
  x: 0,
  y: 0,
  airports: [],
  groundworks: [{ x: 0, y: 0 }],
} as unknown as TerrainPiece;

test("round a compound in high country the hills have spurs and bays, and none stands alone", () => {
  // Half round the compound before it leaves, along the foot of the spurs.
  const road: Road = {
    kind: "secondary",
    pts: [300, 0, 850, 100, 950, 450, 750, 850, 300, 1100, -300, 1150, -900, 950, -1300, 500, -2900, 300],
  };
  for (let seed = 1; seed <= 20; seed++) {
    const before = compoundInHighLand(seed, [road]);
    const data = compoundInHighLand(seed, [road]);
    finishNow(shapeRims(data, piece));
    const change = (x: number, y: number): number => terrainHeight(data, x, y) - terrainHeight(before, x, y);

    for (let x = -250; x <= 250; x += 50) assert.equal(change(x, 200), 0, "the yard is no longer level");
    for (let k = 0; k + 3 < road.pts.length; k += 2)
      for (let share = 0; share <= 1; share += 0.1) {
        const x = road.pts[k] + (road.pts[k + 2] - road.pts[k]) * share;
        const y = road.pts[k + 1] + (road.pts[k + 3] - road.pts[k + 1]) * share;
        assert.ok(Math.abs(change(x, y)) < 10, `the road is lifted by ${change(x, y)}`);
      }
    const changes = Array.from({ length: 36 }, (_, k) =>
      change(900 * Math.cos((k * Math.PI) / 18), 900 * Math.sin((k * Math.PI) / 18)),
    );
    assert.ok(Math.max(...changes) - Math.min(...changes) > 40, "it is a round crater");

    for (let row = 4; row < SIDE - 4; row++)
      for (let column = 4; column < SIDE - 4; column++) {
        const at = row * SIDE + column;
        const isNew = isKnoll(data.heights, at) && !isKnoll(before.heights, at);
        assert.ok(!isNew, `a knoll at ${column},${row} of seed ${seed}`);
      }
  }
});

/** Whether a place stands well above all ground some way round it. */
function isKnoll(heights: Float32Array, at: number): boolean {
  for (let dy = -4; dy <= 4; dy++)
    for (let dx = -4; dx <= 4; dx++)
      if (Math.max(Math.abs(dx), Math.abs(dy)) === 4 && heights[at + dy * SIDE + dx] > heights[at] - 25)
        return false;
  return true;
}
