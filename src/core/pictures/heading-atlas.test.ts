import assert from "node:assert/strict";
import { test } from "node:test";
import { frameForCompass } from "./heading-atlas.js";

test("frames start in the south-west and turn anticlockwise", () => {
  const frames = [
    [225, 64, 0],
    [0, 64, 40],
    [90, 64, 24],
    [180, 64, 8],
    [270, 64, 56],
    [0, 32, 20],
    [270, 32, 28],
    // Half way between two frames the later one shows.
    [222.1875, 64, 1],
    [227.8125, 64, 0],
  ];
  for (const [heading, headings, frame] of frames)
    assert.equal(frameForCompass(heading, headings), frame, `${heading} degrees of ${headings}`);
});
