/*
 * Checks which picture a wreck takes for its heading and which stage it shows at a tick; neither
 * function needs the sheet to be loaded.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { wreckFrame, wreckStage } from "./sea-wreck.js";

test("a wreck lies as the hull lay", () => {
  // East gives 0.25 × 32 = 8, plus half the sheet, 24; south reaches 32 and wraps to 0.
  const headings = [
    { bow: "east", rotation: 0, frame: 24 },
    { bow: "south", rotation: Math.PI / 2, frame: 0 },
    { bow: "north", rotation: -Math.PI / 2, frame: 16 },
  ];
  for (const { bow, rotation, frame } of headings) assert.equal(wreckFrame(rotation, 32), frame, bow);
});

test("a broken hull goes down stage by stage, a rolled one stays afloat", () => {
  // At 90 the stage begun at 70 is 20 ticks into its fade of 40; at 580, 80 of the last 160 ticks
  // remain.
  const cases = [
    { t: 69, breaks: true, shown: { stage: 0, covers: 1, afloat: 1 } },
    { t: 70, breaks: true, shown: { stage: 1, covers: 0, afloat: 1 } },
    { t: 90, breaks: true, shown: { stage: 1, covers: 0.5, afloat: 1 } },
    { t: 580, breaks: true, shown: { stage: 4, covers: 1, afloat: 0.5 } },
    { t: 660, breaks: true, shown: { stage: 4, covers: 1, afloat: 0 } },
    { t: 290, breaks: false, shown: { stage: 4, covers: 1, afloat: 1 } },
    { t: 99_999, breaks: false, shown: { stage: 4, covers: 1, afloat: 1 } },
  ];
  for (const { t, breaks, shown } of cases) assert.deepEqual(wreckStage(t, breaks), shown, `tick ${t}`);
});
