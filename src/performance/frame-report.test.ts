/*
 * Runs recorded frames through framesBetween and frameReport and checks the finished text. The
 * frame record is module state that nothing here clears, so the first test has to find it empty;
 * the second passes its own empty list and does not depend on it.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { framesBetween, lastFrameTime, perfRecord } from "./frame-record.js";
import { frameReport } from "./frame-report.js";

const scene = {
  takenAt: "2026-12-24T17:15:03.120Z",
  seed: "vorn",
  mission: 2,
  screen: [1920, 1080],
  pixelRatio: 1,
  canvas: [1920, 1080],
} as const;

test("a capture holds the frames around its moment, marks it and the frames that were long", () => {
  assert.equal(lastFrameTime(), null);
  // More frames than the record keeps, 20 ms apart, with one long one.
  for (let frame = 0; frame < 5000; frame++) perfRecord(frame * 20, frame === 4501 ? 50 : 20, 1, 2, 3, 1);
  assert.equal(lastFrameTime(), 4999 * 20);
  assert.equal(framesBetween(0, 1e9).length, 4096);
  // 5000 frames into 4096 slots overwrite the first 904, so the oldest one left is stamped 904 *
  // 20 = 18,080.
  assert.equal(framesBetween(0, 1e9)[0].t, 904 * 20);

  // The span holds the stamps 89,960 to 90,040; frame 4501, at 90,020, is the long one.
  const lines = frameReport(framesBetween(89_950, 90_050), { t: 90_000, paused: false }, scene).split("\n");
  assert.equal(lines[0], "Vornhawk perf capture  2026-12-24T17:15:03.120Z");
  assert.equal(lines[1], "seed vorn  mission 2  screen 1920x1080 @1  canvas 1920x1080");
  assert.equal(
    lines[2],
    "frames 5 (10 s before F9 to 3 s after)  frame ms: median 20.0  p95 50.0  max 50.0  (50 fps at the median)",
  );
  // Nine lines precede the rows: four of summary, three of legend, a blank and the column heads.
  // The final line break leaves an empty string at the end.
  const rows = lines.slice(9, -1);
  assert.deepEqual(
    rows.map((row) => [row.slice(0, 16).trim(), row.slice(14 * 8)]),
    [
      ["-40.0    20.0", ""],
      ["-20.0    20.0", ""],
      ["0.0    20.0", "   <- F9"],
      ["20.0    50.0", "   long"],
      ["40.0    20.0", ""],
    ],
  );
});

test("a capture of a pause ends where the game was held, and one without frames has zeros", () => {
  const paused = frameReport([], { t: 1, paused: true }, scene);
  assert.match(paused, /frames 0 \(10 s before the pause; captured while paused\) {2}frame ms: median 0\.0/);
  assert.match(paused, /\n {3}<- paused \(the game held from here\)\n$/);
});
