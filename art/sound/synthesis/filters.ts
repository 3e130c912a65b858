/** Filters whose frequency may move, and what gives a whole sound its balance. */

import { biquad, filterOne } from "../common/biquad.js";
import { fft, pow2 } from "../common/fourier.js";
import { RATE } from "../common/signal.js";
import { convolve } from "./convolution.js";
import { clamp, eachEar, type Signal, type Stereo, samples, smooth } from "./signal.js";

/**
 * A two-pole filter whose frequency may move.
 * @param freq Hz
 */
export function filter(
  x: Signal,
  kind: "low" | "high" | "band",
  freq: number | ((t: number, i: number) => number),
  q: number = Math.SQRT1_2,
): Signal {
  const out = new Float64Array(x.length);
  const moving = typeof freq === "function";
  const k = 1 / q;
  let a = 0;
  let b = 0;
  let g = 0;
  for (let i = 0; i < x.length; i++) {
    if (moving ? i % 16 === 0 : i === 0) {
      g = Math.tan((Math.PI * clamp(moving ? freq(i / RATE, i) : (freq as number), 5, 21000)) / RATE);
    }
    const h = (x[i] - (k + g) * a - b) / (1 + g * (g + k));
    const band = g * h + a;
    const low = g * band + b;
    a = g * h + band;
    b = g * band + low;
    out[i] = kind === "low" ? low : kind === "high" ? h : k * band;
  }
  return out;
}

/** Lifts or lowers all around a frequency or, as a shelf, all beyond it. */
export function tone(
  x: Signal,
  kind: "bell" | "lowShelf" | "highShelf",
  hertz: number,
  decibels: number,
  q = 0.8,
): Signal {
  return filterOne(x.slice(), biquad(kind, hertz, q, decibels));
}

/**
 * Runs a process round a loop, so that its memory at the start is that of the end.
 * @param process keeps the length
 * @param lead seconds of run-up
 */
export function around(x: Signal, process: (x: Signal) => Signal, lead: number = 1) {
  const n = x.length;
  const m = Math.min(n, samples(lead));
  const long = new Float64Array(n + m);
  long.set(x.subarray(n - m));
  long.set(x, m);
  return process(long).slice(m, m + n);
}

/** Soft saturation, level kept for weak signals. */
export const saturate = (x: Signal, drive: number): Signal => x.map((v) => Math.tanh(v * drive) / drive);

/**
 * Filters a sound so that its octaves have wanted shares, as read off recordings of the real thing. The filter
 * is gentle and without ringing ahead of a hit.
 * @param octaves dB of the total in the octaves round 31, 63, 125 ... 16000 Hz
 * @param most largest correction, dB
 */
export function balance(x: Stereo, octaves: number[], loop: boolean = false, most: number = 14): Stereo {
  const n = x[0].length;
  const m = pow2(n);
  const re = new Float64Array(m);
  const im = new Float64Array(m);
  re.set(x[0]);
  im.set(x[1]);
  fft(re, im);
  const have = octaves.map(() => 1e-12);
  const octave = (f: number) => Math.log2(f / 31.25);
  for (let k = 1; k < m; k++) {
    const o = Math.round(octave((Math.min(k, m - k) * RATE) / m));
    if (o >= 0 && o < have.length) have[o] += re[k] ** 2 + im[k] ** 2;
  }
  const total = have.reduce((a, b) => a + b);
  const want = octaves.reduce((a, d) => a + 10 ** (d / 10), 0);
  const change = octaves.map((d, o) => clamp(d - 10 * Math.log10((want * have[o]) / total), -most, most));
  // the curve becomes a filter without delay by way of its cepstrum
  const size = 16384;
  const log = new Float64Array(size);
  const zero = new Float64Array(size);
  for (let k = 0; k < size; k++) {
    const p = clamp(octave((Math.max(1, Math.min(k, size - k)) * RATE) / size), 0, octaves.length - 1);
    const o = Math.min(octaves.length - 2, Math.floor(p));
    const f = smooth(0, 1, p - o);
    log[k] = ((change[o] * (1 - f) + change[o + 1] * f) * Math.LN10) / 20;
  }
  fft(log, zero, true);
  for (let k = 1; k < size / 2; k++) {
    log[k] *= 2;
    log[size - k] = 0;
  }
  zero.fill(0);
  fft(log, zero);
  for (let k = 0; k < size; k++) {
    const g = Math.exp(log[k]);
    const a = zero[k];
    log[k] = g * Math.cos(a);
    zero[k] = g * Math.sin(a);
  }
  fft(log, zero, true);
  const h = log.slice(0, size / 2);
  for (let i = 0; i < h.length; i++) h[i] *= smooth(h.length, h.length * 0.6, i);
  return eachEar(x, (s) => convolve(s, h, loop));
}
