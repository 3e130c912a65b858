/*
 * Checks direction and speed of the drift at map point 0, 0 with the clock at 0, where the field
 * neither turns nor scales the wind.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { feelWind, setWind } from "./wind.js";

test("smoke drifts away from where the wind comes from, faster in a stronger wind", () => {
  const drift = (from: number, knots: number) => {
    setWind(from, knots);
    const one = () => new Float32Array(1);
    const thing = {
      x: new Float64Array(1),
      y: new Float64Array(1),
      wk: one().fill(1),
      windX: one(),
      windY: one(),
    };
    feelWind(thing, 0);
    return { x: thing.windX[0], y: thing.windY[0] };
  };
  const westerly = drift(270, 10);
  // 1.75 * (0.05 + 0.016 * 10) = 0.3675, all of it eastward.
  assert.ok(Math.abs(westerly.x - 0.3675) < 1e-6 && Math.abs(westerly.y) < 1e-6);
  assert.ok(drift(0, 20).y > 0.6);
  // Even at 0 knots the calm drift of 0.0875 goes west.
  assert.ok(drift(90, 0).x < 0);
});
