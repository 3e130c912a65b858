/** Rooms, as their answer to a clap. */

import { biquad, filterOne } from "../../common/biquad.js";
import { seeded } from "../../common/chance.js";
import { fft } from "../../common/fourier.js";
import { RATE, TAU } from "../../common/signal.js";
import { type Stereo, silence } from "./sound.js";

export interface Room {
  /** How long it rings, and when it answers. */
  seconds: number;
  wait: number;
  /** The highest notes at first, and those that are left in the end. */
  brightHz: number;
  darkHz: number;
  seed: number;
}

/** The answer of a room to a clap: a few first reflections, then noise that dies away, the highs first. */
export function room({ seconds, wait, brightHz, darkHz, seed }: Room): Stereo {
  const chance = seeded(seed);
  const n = Math.round((seconds * 1.25 + wait) * RATE);
  const out = silence(n);
  const start = Math.round(wait * RATE);
  for (const channel of out) {
    let y = 0;
    let z = 0;
    for (let i = start; i < n; i++) {
      const t = (i - start) / RATE;
      const hz = darkHz + (brightHz - darkHz) * Math.exp((-4 * t) / seconds);
      const k = 1 - Math.exp((-TAU * hz) / RATE);
      y += k * (2 * chance() - 1 - y);
      z += k * (y - z);
      channel[i] = (z / Math.sqrt(k)) * Math.exp((-6.9 * t) / seconds) * Math.min(1, t / 0.03 + 0.15);
    }
    for (let tap = 0; tap < 7; tap++)
      channel[start + Math.round((0.003 + 0.045 * chance()) * RATE)] +=
        (chance() < 0.5 ? -1 : 1) * 1.6 * (1 - tap / 9);
    filterOne(filterOne(channel, biquad("high", 170)), biquad("high", 110));
  }
  let energy = 0;
  for (const v of out[0]) energy += v * v;
  for (const channel of out) for (let i = 0; i < n; i++) channel[i] /= Math.sqrt(energy);
  return out;
}

/** The sound `x`, its channels joined, heard in a room. */
export function reverberate(x: Stereo, answer: Stereo): Stereo {
  const size = 2 ** 19;
  const block = size - answer[0].length;
  const n = x[0].length;
  const out = silence(n);
  // One complex transform carries both ears: the answer's left is its real part, its right the imaginary one.
  const hr = new Float64Array(size);
  const hi = new Float64Array(size);
  const re = new Float64Array(size);
  const im = new Float64Array(size);
  hr.set(answer[0]);
  hi.set(answer[1]);
  fft(hr, hi);
  for (let from = 0; from < n; from += block) {
    re.fill(0);
    im.fill(0);
    let loud = false;
    for (let i = 0; i < block && from + i < n; i++) {
      re[i] = (x[0][from + i] + x[1][from + i]) / 2;
      loud ||= re[i] !== 0;
    }
    if (!loud) continue;
    fft(re, im);
    for (let i = 0; i < size; i++) {
      const r = re[i] * hr[i] - im[i] * hi[i];
      im[i] = re[i] * hi[i] + im[i] * hr[i];
      re[i] = r;
    }
    fft(re, im, true);
    for (let i = 0; i < size && from + i < n; i++) {
      out[0][from + i] += re[i];
      out[1][from + i] += im[i];
    }
  }
  return out;
}
