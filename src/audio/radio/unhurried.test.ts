/*
 * Builds a recording of loud and nearly silent blocks and checks which silences count as full
 * stops, and that each stop lies inside its silence.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { fullStops } from "./unhurried.js";

const RATE = 24_000;

/** Speech and silence by turns, each so many seconds long. */
function recording(...seconds: number[]): Float32Array {
  const parts = seconds.map((length, i) =>
    new Float32Array(Math.round(length * RATE)).fill(i % 2 ? 0.001 : 0.4),
  );
  return Float32Array.from(parts.flatMap((part) => [...part]));
}

test("only the silence after a sentence gets longer: no comma, no pause that was written, no end", () => {
  // The silences last 0.12 s (too short), 0.35 s from 2.12, 1.2 s (too long), 0.3 s from 5.67, and
  // 0.4 s at the end, which no speech follows.
  const samples = recording(1, 0.12, 1, 0.35, 1, 1.2, 1, 0.3, 0.5, 0.4);
  const stops = fullStops(samples, RATE).map((at) => at / RATE);
  assert.equal(stops.length, 2);
  assert.ok(stops[0] >= 2.12 && stops[0] < 2.47, `${stops[0]}`);
  assert.ok(stops[1] >= 5.67 && stops[1] < 5.97, `${stops[1]}`);
});
