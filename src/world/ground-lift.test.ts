/*
 * Takes points of the picture to the ground seen there and back through onTerrain, over one
 * made-up piece that the hooks keep in the shared builtIslands.
 */
import assert from "node:assert/strict";
import { after, before, test } from "node:test";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { builtIslands, groundSeenAt, onTerrain } from "./ground-lift.js";

/** From a canyon's floor up a slope to a hill, north to south. */
const HEIGHTS = [-600, -600, -200, 50, 180, 180];

before(() => {
  // Two equal texels a row, so height changes only from north to south.
  const heights = Float32Array.from(HEIGHTS.flatMap((height) => [height, height]));
  const terrain = { wx: 0, wy: 0, ox: 0, oy: 0, W: 2, H: HEIGHTS.length, texel: 1000, heights };
  builtIslands.push({ cell: null, terrain } as unknown as TerrainPiece);
});
after(() => {
  builtIslands.length = 0;
});

test("what falls on a hill or into a canyon strikes the ground where it is seen", () => {
  for (const y of [1500, 2100, 3500, 4500]) {
    const drawn = onTerrain({ ...groundSeenAt(1000, y) });
    // groundSeenAt interpolates within steps of 50, so a bend in the slope may leave a small
    // error.
    assert.ok(Math.abs(drawn.y - y) < 5, `${y} is hit at ${drawn.y}`);
  }
});
