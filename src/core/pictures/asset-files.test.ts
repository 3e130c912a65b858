import assert from "node:assert/strict";
import { test } from "node:test";
import { sheetScale } from "./asset-files.js";

test("a display gets the sheets as large as its 16:9 picture needs them, whatever bars lie beside that", () => {
  for (const [width, height, share] of [
    [1920, 1080, 0.5],
    [2560, 1440, 0.5],
    [2560, 1600, 0.5],
    [3440, 1440, 0.5],
    // 1707 × 1067 at a scale of 1.5.
    [2560.5, 1600.5, 0.5],
    [2880, 1800, 0.75],
    [3200, 2000, 0.75],
    [3456, 2234, 1],
    [3840, 2160, 1],
  ]) {
    const { kept, of } = sheetScale(width, height);
    assert.equal(kept / of, share, `${width} × ${height}`);
  }
});
