/*
 * Checks the pure geometry of window bounds with two made-up displays, and the reading and writing
 * of the state with real files in a temporary folder. No browser or screen is needed, since the
 * work areas are passed in as plain boxes.
 */
import assert from "node:assert/strict";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { test } from "node:test";
import { defaultBounds, isOnDisplay, readWindowState, writeWindowState } from "./window-state.js";

const left = { x: 0, y: 0, width: 1920, height: 1040 };
const right = { x: 1920, y: 200, width: 1280, height: 1024 };

test("a remembered window returns only where it can be seen and dragged", () => {
  // Each window is 800 × 450. At x = -750 its right edge lies at 50, short of the 100 px that must
  // show; at y = 1000 it starts below 1040 - 100 = 940.
  const cases: [what: string, x: number, y: number, seen: boolean][] = [
    ["on the first display", 100, 100, true],
    ["on the second", 2000, 300, true],
    ["its title bar a little over the top", 100, -15, true],
    ["its title bar out of reach", 100, -30, false],
    ["a sliver at the left", -750, 100, false],
    ["a sliver at the bottom", 100, 1000, false],
    ["on a display that is gone", 4000, 100, false],
  ];
  for (const [what, x, y, seen] of cases)
    assert.equal(isOnDisplay({ x, y, width: 800, height: 450 }, [left, right]), seen, what);
});

// On the first display 1920 × 0.8 = 1536 and 1536 × 9 / 16 = 864. On the low one 2400 would need a
// height of 1350, which is cut to 600, so the box is no longer 16:9.
test("the first window is a centred 16:9 box that fits a wide, low display", () => {
  assert.deepEqual(defaultBounds(left), { x: 192, y: 88, width: 1536, height: 864 });
  assert.deepEqual(defaultBounds({ x: 10, y: 0, width: 3000, height: 600 }), {
    x: 310,
    y: 0,
    width: 2400,
    height: 600,
  });
});

test("what cannot be read counts as never written", () => {
  const folder = mkdtempSync(join(tmpdir(), "window-state-"));
  try {
    assert.equal(readWindowState(folder), null);
    const state = { fullscreen: true, maximized: false, bounds: left };
    writeWindowState(join(folder, "new"), state);
    assert.deepEqual(readWindowState(join(folder, "new")), state);
    // "{" fails to parse and "null" gives null, but "[]" passes as an object without bounds;
    // comparing `?.bounds` covers both outcomes.
    for (const broken of ["{", "null", "[]", '{"bounds":{"x":"left"}}']) {
      writeFileSync(join(folder, "window.json"), broken);
      assert.equal(readWindowState(folder)?.bounds, undefined, broken);
    }
  } finally {
    rmSync(folder, { recursive: true });
  }
});
