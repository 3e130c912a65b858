import assert from "node:assert/strict";
import test, { before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { easeMeeting } from "./bends.js";
import type { Highway } from "./highway.js";
import { HighwayIndex } from "./highway-index.js";

before(loadGameData);

test("highways stay on the map and on land, and cross the canyon by its bridges alone", () => {
  for (const layout of ["inland", "interior"] as const) {
    const { highways, grid, relief, islands } = newTheatre(layout, "roads").landmass!;
    assert.ok(highways.length >= islands.length, layout);
    for (const { pts } of highways)
      for (let k = 0; k < pts.length; k += 2) {
        const [x, y] = [pts[k], pts[k + 1]];
        assert.ok(Math.min(x, y, THEATER_SIZE - x, THEATER_SIZE - y) > -grid.cs, layout);
        const cell = Math.floor((y - grid.y0) / grid.cs) * grid.G + Math.floor((x - grid.x0) / grid.cs);
        assert.ok(grid.land[cell], `${layout} at sea, ${x}, ${y}`);
        if (relief?.blocked({ x, y }))
          assert.ok(relief.kind === "canyon" && relief.onBridge(x, y, 50), `${layout} at ${x}, ${y}`);
      }
  }
});

test("highways take their bends in a curve, and none doubles back on itself", () => {
  for (const [layout, seed] of [
    ["inland", "audit26"],
    ["interior", "audit5"],
  ] as const)
    for (const highway of newTheatre(layout, seed).landmass!.highways) {
      const pts = [...highway.pts];
      // The road round a lake has no end.
      if (pts[0] === pts.at(-2) && pts[1] === pts.at(-1)) pts.push(pts[2], pts[3]);
      for (let k = 2; k + 3 < pts.length; k += 2) {
        const [ax, ay] = [pts[k] - pts[k - 2], pts[k + 1] - pts[k - 1]];
        const [bx, by] = [pts[k + 2] - pts[k], pts[k + 3] - pts[k + 1]];
        assert.ok(
          ax * bx + ay * by >= 0.8 * Math.hypot(ax, ay) * Math.hypot(bx, by),
          `${layout} at ${pts[k]}, ${pts[k + 1]}`,
        );
      }
    }
});

test("two highways that end in one place run on into one another, unless a third one joins them", () => {
  const line = (dx: number, dy: number): Highway => ({
    pts: Array.from({ length: 80 }, (_, i) => 150 * (i >> 1) * (i % 2 ? dy : dx)),
  });
  const middle = { x: 0, y: 0 };
  const [north, east, west] = [line(0, -1), line(1, 0), line(-1, 0)];
  easeMeeting([north, east, west], middle);
  assert.deepEqual([north, east, west], [line(0, -1), line(1, 0), line(-1, 0)]);
  easeMeeting([north, east], middle);
  assert.deepEqual(north.pts.slice(0, 2), east.pts.slice(0, 2), "they still meet");
  const [x, y] = north.pts;
  assert.ok(x > 50 && y < -50, "the corner is cut");
  assert.deepEqual(north.pts.slice(40), line(0, -1).pts.slice(40), "only near it");
});

test("two highways that come to their end together meet where they part: no stub is left", () => {
  const line = (side: number): Highway => ({
    pts: Array.from({ length: 40 }, (_, i) => [100 * side * Math.max(0, i - 3), -150 * i]).flat(),
  });
  const [east, west] = [line(1), line(-1)];
  easeMeeting([east, west], { x: 0, y: 0 });
  assert.deepEqual(east.pts.slice(0, 2), west.pts.slice(0, 2), "they still meet");
  for (const { pts } of [east, west])
    for (let k = 1; k < pts.length; k += 2) assert.ok(pts[k] < -900, `${pts[k]}`);
});

test("the nearest highway is found within reach", () => {
  const index = new HighwayIndex([{ pts: [0, 0, 10_000, 0] }]);
  assert.equal(index.distance(5000, 3000), 3000);
  assert.equal(index.distance(5000, 30_000), Infinity);
  assert.equal(new HighwayIndex([]).distance(0, 0), Infinity);
});
