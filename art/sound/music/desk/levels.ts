/** The glue over the whole, and the ceiling. */

import { fromDecibels, RATE } from "../../common/signal.js";
import type { Stereo } from "./sound.js";

/** A slow, gentle compressor over both channels. */
export function compress(x: Stereo, { threshold = -22, ratio = 1.7, attack = 0.025, release = 0.28 } = {}) {
  const n = x[0].length;
  const up = 1 - Math.exp(-32 / (attack * RATE));
  const down = 1 - Math.exp(-32 / (release * RATE));
  let level = 0;
  let gain = 1;
  for (let i = 0; i < n; i += 32) {
    const end = Math.min(n, i + 32);
    let power = 0;
    for (let k = i; k < end; k++) power += x[0][k] ** 2 + x[1][k] ** 2;
    power /= 2 * (end - i);
    level += (power > level ? up : down) * (power - level);
    const over = Math.max(0, 10 * Math.log10(level + 1e-12) - threshold);
    const next = fromDecibels(-over * (1 - 1 / ratio));
    for (let k = i; k < end; k++) {
      const g = gain + ((next - gain) * (k - i)) / (end - i);
      x[0][k] *= g;
      x[1][k] *= g;
    }
    gain = next;
  }
  return x;
}

/** Weights that read a signal between its samples, at a quarter, a half and three quarters. */
const BETWEEN = [0.25, 0.5, 0.75].map((f) =>
  Array.from({ length: 12 }, (_, i) => {
    const d = i - 5 - f;
    return (Math.sin(Math.PI * d) / (Math.PI * d)) * (0.5 + 0.5 * Math.cos((Math.PI * d) / 6.5));
  }),
);

/** Holds the peaks, those between the samples too, under `ceiling` (decibels). */
export function limit(x: Stereo, ceiling: number) {
  const top = fromDecibels(ceiling);
  const n = x[0].length;
  const hold = Math.round(0.004 * RATE);
  const need = new Float32Array(n).fill(1);
  for (const c of x) {
    for (let i = 5; i < n - 7; i++) {
      let peak = Math.abs(c[i]);
      if (peak > top * 0.6)
        for (const w of BETWEEN) {
          let v = 0;
          for (let k = 0; k < 12; k++) v += w[k] * c[i - 5 + k];
          peak = Math.max(peak, Math.abs(v));
        }
      if (peak > top) need[i] = Math.min(need[i], top / peak);
    }
  }
  // The least gain within reach, then its running mean: the gain is down before the peak comes.
  const least = new Float32Array(n);
  const queue = new Int32Array(n);
  for (let i = 0, head = 0, tail = 0; i < n + hold; i++) {
    if (i < n) {
      while (tail > head && need[queue[tail - 1]] >= need[i]) tail--;
      queue[tail++] = i;
    }
    if (i >= hold) {
      while (queue[head] < i - 2 * hold) head++;
      least[i - hold] = need[queue[head]];
    }
  }
  let sum = 0;
  let gain = 1;
  const ease = 1 - Math.exp(-1 / (0.09 * RATE));
  const smooth = new Float32Array(n);
  for (let i = 0; i < n; i++) {
    gain = least[i] < gain ? least[i] : gain + ease * (least[i] - gain);
    smooth[i] = gain;
  }
  for (let i = -hold; i < n; i++) {
    sum += i + hold < n ? smooth[i + hold] : 1;
    if (i - hold - 1 >= 0) sum -= smooth[i - hold - 1];
    if (i < 0) continue;
    const width = Math.min(2 * hold + 1, i + hold + 1);
    const g = Math.min(sum / width, 1);
    x[0][i] *= g;
    x[1][i] *= g;
  }
  return x;
}
