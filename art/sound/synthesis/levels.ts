/** Levels, ceilings, ramps, and how a loop is stored. */

import { loudestMoment, loudness } from "../common/loudness.js";
import { fromDecibels, RATE } from "../common/signal.js";
import { around } from "./filters.js";
import { clamp, eachEar, type Signal, type Stereo, samples, smooth } from "./signal.js";

/**
 * Holds peaks under a ceiling by turning the level down smoothly just before them. Both ears together.
 * @param release seconds
 */
export function limit(x: Stereo, ceiling: number, release: number = 0.08, loop: boolean = false) {
  const n = x[0].length;
  const ahead = samples(0.0015);
  const g = new Float64Array(n).fill(1);
  const back = Math.exp(-1 / (release * RATE));
  let held = 1;
  for (let round = loop ? -n : 0; round < n; round++) {
    const i = (round + n) % n;
    const j = loop ? (i + ahead) % n : Math.min(n - 1, i + ahead);
    const need = Math.min(1, ceiling / (Math.max(Math.abs(x[0][j]), Math.abs(x[1][j])) || 1e-9));
    held = Math.min(need, 1 - (1 - held) * back);
    g[i] = held;
  }
  const even = loop ? around(g, (y) => average(y, ahead)) : average(g, ahead);
  return eachEar(x, (s) => s.map((v, i) => clamp(v * even[i], -ceiling, ceiling)));
}

/** Mean of the last m samples. */
function average(x: Signal, m: number) {
  const out = new Float64Array(x.length);
  let sum = m * x[0];
  for (let i = 0; i < x.length; i++) {
    sum += x[i] - (i >= m ? x[i - m] : x[0]);
    out[i] = sum / m;
  }
  return out;
}

/** The highest sample of a pair. */
export const highest = (x: Stereo) =>
  Math.max(...x.map((s) => s.reduce((m, v) => Math.max(m, Math.abs(v)), 0)));

/** Brings a pair to a level: peak and power as factors, the loudness of the whole or of its loudest moment in LUFS. */
export function normalise(x: Stereo, by: "peak" | "power" | "whole" | "loudest", level: number) {
  let g: number;
  if (by === "peak") g = level / highest(x);
  else if (by === "power")
    g = level / Math.sqrt(x.reduce((e, s) => e + s.reduce((a, v) => a + v * v, 0) / s.length, 0) / x.length);
  else g = fromDecibels(level - (by === "whole" ? loudness(x) : loudestMoment(x)));
  return eachEar(x, (s) => s.map((v) => v * g));
}

/**
 * Short ramps at both ends.
 * @param start seconds
 * @param end seconds
 */
export function ramps(x: Stereo, start: number, end: number) {
  for (const s of x) {
    const n = s.length;
    const a = samples(start);
    const b = samples(end);
    for (let i = 0; i < a; i++) s[i] *= i / a;
    for (let i = 0; i < b; i++) s[n - 1 - i] *= smooth(0, b, i);
  }
  return x;
}

/** Seconds of the loop that stand before its start and after its end in the file. */
export const LOOP_MARGIN = 0.1;

/**
 * A loop as it is stored: its own end before it and its own start after it, so that neither the
 * encoder's padding nor the player's resampling is heard at the join.
 */
export function wrapLoop(x: Stereo): Stereo {
  const m = samples(LOOP_MARGIN);
  return eachEar(x, (s) => {
    const n = s.length;
    const out = new Float64Array(n + 2 * m);
    for (let i = 0; i < out.length; i++) out[i] = s[(i - m + n) % n];
    return out;
  });
}
