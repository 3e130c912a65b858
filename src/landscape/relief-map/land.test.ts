/*
 * Paints small made-up grids into plain pixel arrays, without a canvas, and checks single pixels.
 * One grid, with a coast and a canyon, is painted in two seasons; the other is level high ground
 * under three climates. The season is shared state set before painting, while a climate can travel
 * with its source.
 */
import assert from "node:assert/strict";
import test from "node:test";
import { SUMMER, setSeason, WINTER } from "../ground/climate.js";
import { paintRelief } from "./land.js";

test("the picture is clear at sea, opaque on land and white in winter", () => {
  const W = 20;
  const land = new Uint8Array(W * W);
  for (let cell = 0; cell < land.length; cell++) land[cell] = cell % W < 10 ? 1 : 0;
  const h = Float32Array.from(land, (cell) => 40 * cell);
  // A stretch of canyon floor.
  const cut = new Float32Array(W * W);
  for (const row of [3, 4, 5]) cut.fill(-700, row * W, row * W + 8);
  const size = 40;
  const paint = (season: number) => {
    setSeason(season);
    const pixels = new Uint8ClampedArray(size * size * 4);
    const snow = new Uint8Array(size * size);
    const picture = { size, corner: 0, px: 500, pixels, snow };
    paintRelief(picture, [{ x0: 0, y0: 0, cs: 1000, W, H: W, land, h, cut }]);
    return { pixels, snow };
  };
  // A cell is two pixels wide: pixel row 9 has its centre at y 4750, between the centres of cell
  // rows 4 and 5, both cut.
  const [inland, sea, floor] = [size * 20 + 5, size * 20 + 35, size * 9 + 5];
  const summer = paint(SUMMER);
  assert.equal(summer.pixels[sea * 4 + 3], 0);
  assert.equal(summer.pixels[inland * 4 + 3], 255);
  assert.ok(summer.pixels[inland * 4 + 1] > summer.pixels[inland * 4] && !summer.snow[inland]);
  const winter = paint(WINTER);
  assert.ok(winter.snow[inland] && winter.pixels[inland * 4] > 150);
  // Whiteness is judged before light is applied, so the darkened floor still counts as snow.
  assert.ok(winter.snow[floor] && winter.pixels[floor * 4] < 120);
  setSeason();
});

test("between the snow on the heights and a desert's sand lies bare rock", () => {
  const W = 4;
  const size = 4;
  const isWhite = (arid: number): boolean => {
    const snow = new Uint8Array(size * size);
    const picture = { size, corner: 0, px: 1000, pixels: new Uint8ClampedArray(size * size * 4), snow };
    const heights = { land: new Uint8Array(W * W).fill(1), h: new Float32Array(W * W).fill(290) };
    paintRelief(picture, [
      { x0: 0, y0: 0, cs: 1000, W, H: W, ...heights, climate: { arid, cold: 1 - arid } },
    ]);
    return snow[5] === 1;
  };
  // At 0.25 the cold is fully suppressed but sand has not begun, leaving rock.
  assert.deepEqual([0, 0.25, 1].map(isWhite), [true, false, false]);
});
