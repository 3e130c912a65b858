import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { timeStep } from "../core/constants.js";
import { interpolationAlpha, setGameRunning } from "../core/run-flags.js";
import { laterInSortie } from "../core/time/sortie-waits.js";
import { runTicks } from "./main-loop.js";

beforeEach(() => setGameRunning(true));

test("ticks keep pace with any frame rate, and a stall is dropped, not caught up", () => {
  const frames = (rate: number, count: number): number[] =>
    Array.from({ length: count }, () => runTicks(1000 / rate));
  const sum = (ticks: readonly number[]): number => ticks.reduce((all, one) => all + one, 0);

  assert.ok(Math.abs(sum(frames(144, 144)) - 60) <= 1, "60 ticks a second at 144 frames");
  assert.ok(Math.abs(sum(frames(30, 30)) - 60) <= 1, "60 ticks a second at 30 frames");

  assert.equal(runTicks(200), 3);
  assert.ok(interpolationAlpha < 1 && interpolationAlpha > 0.99);
  assert.equal(runTicks(timeStep / 2), 1, "only what a frame lacked is owed");
  assert.ok(interpolationAlpha < 0.5);
});

test("a sortie that ends in a tick flies no further in that frame", () => {
  laterInSortie(0, () => setGameRunning(false));
  assert.equal(runTicks(200), 1);
});
