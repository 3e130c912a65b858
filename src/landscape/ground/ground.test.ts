/*
 * Checks the height model, the climate, the coast distances and the polygon fill against bounds,
 * hand-worked levels or a brute-force search. The height tests build their models from the one
 * `island` and name each point's coast distance themselves. A climate that is set outlives the
 * call, so it is cleared after each test.
 */
import assert from "node:assert/strict";
import test, { afterEach } from "node:test";
import type { Point } from "../../core/geometry.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { edgeDistances } from "../grids/distance-transform.js";
import { rasterize } from "../grids/grid-fill.js";
import type { Landform } from "../landform/landform.js";
import { climateAt, forestAlong, setClimate } from "./climate.js";
import type { PointRow } from "./ground-row.js";
import { heightFns } from "./height-model.js";
import { terrainParams } from "./terrain-params.js";

afterEach(() => setClimate(null));

const island = { landmass: null, x: 50_000, y: 20_000, size: 12_000, seed: "test" };

test("the ground rises from sea level at the coast and stays below the top of the relief", () => {
  const { heightAt } = heightFns(terrainParams(island), () => 4000);
  let highest = 0;
  for (let x = -10_000; x <= 10_000; x += 500)
    for (let y = -10_000; y <= 10_000; y += 500) {
      assert.ok(Math.abs(heightAt(x, y, 0.01)) < 0.01);
      highest = Math.max(highest, heightAt(x, y, 4000));
    }
  assert.ok(highest > 150 && highest < 0.97 * 320, `highest ${highest}`);
});

test("an airfield lies level: at 14 in the lowland, on the plateau in a highland", () => {
  const params = terrainParams(island);
  params.flats.push({ x: 2000, y: 1000, r: 900 });
  const { heightAt } = heightFns(params, () => 4000);
  // The disc is flat out to 900 and fades until 1.8 * 900 = 1620, so offsets up to 800 must meet
  // the level itself.
  const spots = [0, 400, 800].map((off) => heightAt(2000 + off, 1000, 4000));
  for (const height of spots) assert.ok(Math.abs(height - 14) < 1e-9);
  // Climate is read anew for each row, so the model made above turns cold too. Noise of 0, well
  // inland, would give 14 + 120 * 0.75 = 104.
  setClimate("any", { cold: 1 });
  assert.ok(heightAt(2000, 1000, 8000) > 60);
});

test("on a mountain wall's flank an airfield and its compounds lie level, and so does the next one", () => {
  const params = terrainParams(island);
  const flank = {
    kind: "wall",
    extraAlong: (row: PointRow, _: Point, extra_i: Float64Array) => {
      for (let i = 0; i < row.count; i++) extra_i[i] = 100 + 0.05 * row.x_i[i];
    },
  };
  // Has to be set before `heightFns`, which takes the landform out of the parameters once.
  params.landform = flank as unknown as Landform;
  const compound = { x: 3100, y: 1000, r: 300 };
  const neighbour = { x: 4200, y: 1000, r: 400 };
  // The airfield lies at 14 + 100 + 0.05 * 2000 = 214. The compound overlaps it (1100 apart, radii
  // 300 + 900) and must share that level, though it is listed first and its own would be 269. The
  // neighbour overlaps neither and gets 14 + 310 = 324.
  params.flats.push(compound, { x: 2000, y: 1000, r: 900 }, neighbour);
  const { heightAt } = heightFns(params, () => 4000);
  for (const x of [1200, 2000, 2800, 3100, 3390])
    assert.ok(Math.abs(heightAt(x, 1000, 4000) - 214) < 1e-6, `at ${x}`);
  for (const x of [3810, 4200, 4590])
    assert.ok(Math.abs(heightAt(x, 1000, 4000) - 324) < 1e-6, `at ${x}: its own level`);
});

test("a river's valley is cut before the ground is levelled", () => {
  const { heightAt } = heightFns(terrainParams(island), () => 4000);
  assert.equal(heightAt(500, 500, 3000, 3), 3);
});

test("deserts are never snowy, and a fixed climate grows no forest bands", () => {
  setClimate("alpha");
  let deserts = 0;
  for (let k = 0; k < 4000; k++) {
    const { arid, cold } = climateAt({ x: (k % 64) * 8000, y: Math.floor(k / 64) * 8000 });
    if (arid === 1) {
      deserts++;
      assert.equal(cold, 0);
    }
  }
  assert.ok(deserts > 0);
  setClimate("alpha", { arid: 1 });
  // Starts from 1, so that a call that left the array alone would fail.
  const woods = new Float64Array(1).fill(1);
  forestAlong({ y: 0, count: 1, x_i: new Float64Array(1) }, { x: 1234, y: 5678 }, woods);
  assert.equal(woods[0], 0);
});

test("distances to the coast are exact, half a cell short of the nearest one beyond it", () => {
  const W = 23;
  const H = 17;
  const land = new Uint8Array(W * H);
  for (const cell of [5, 130, 131, 153, 300]) land[cell] = 1;
  const distances = new Float32Array(W * H);
  finishNow(edgeDistances(land, W, H, 10, distances));
  for (let cell = 0; cell < land.length; cell++) {
    let nearest = Infinity;
    for (let other = 0; other < land.length; other++)
      if (land[other] !== land[cell])
        nearest = Math.min(
          nearest,
          Math.hypot((other % W) - (cell % W), Math.floor(other / W) - Math.floor(cell / W)),
        );
    // Positive on land, negative off it, in cells of 10: a land cell beside water gets 5, a water
    // cell touching land only at a corner (√2 - 0.5) * -10, about -9.14.
    const expected = (nearest - 0.5) * (land[cell] ? 10 : -10);
    assert.ok(Math.abs(distances[cell] - expected) < 1e-4);
  }
});

test("a hole stays empty whichever way it runs, and a slit leaves no trace", () => {
  const hole = [
    { x: 3, y: 3 },
    { x: 3, y: 6 },
    { x: 6, y: 6 },
    { x: 6, y: 3 },
  ];
  // In one of the two directions the hole runs the same way round as the outline. A fill by
  // nonzero winding would then fill it in.
  for (const ring of [hole, hole.toReversed()]) {
    const slit = { x: 9, y: ring[0].y };
    const outline = [
      { x: 0, y: 0 },
      { x: 9, y: 0 },
      slit,
      ...ring,
      ring[0],
      slit,
      { x: 9, y: 9 },
      { x: 0, y: 9 },
    ];
    const mask = rasterize(outline, 9, 9);
    assert.equal(
      mask.reduce((sum, cell) => sum + cell, 0),
      81 - 9,
    );
    // The sum alone would also hold if nine other cells were empty.
    assert.equal(mask[4 * 9 + 4], 0);
  }
});
