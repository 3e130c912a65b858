/** Signals made from formulas of time, and laid over each other. */

import { RATE } from "../common/signal.js";

export type Signal = Float64Array;

/** Left and right. */
export type Stereo = [Signal, Signal];

/** Seconds as a whole number of samples. */
export const samples = (s: number) => Math.round(s * RATE);

export const clamp = (x: number, lo: number, hi: number) => Math.min(hi, Math.max(lo, x));

/** 0 below a, 1 above b, an S-curve between. */
export const smooth = (a: number, b: number, x: number) => {
  const t = clamp((x - a) / (b - a), 0, 1);
  return t * t * (3 - 2 * t);
};

/**
 * A value between samples.
 * @param round the signal repeats
 */
export function cubic(x: Signal, p: number, round: boolean) {
  const i = Math.floor(p);
  const f = p - i;
  const n = x.length;
  const at = (k: number) => (round ? x[((k % n) + n) % n] : k < 0 || k >= n ? 0 : x[k]);
  const a = at(i - 1);
  const b = at(i);
  const c = at(i + 1);
  const d = at(i + 2);
  return b + 0.5 * f * (c - a + f * (2 * a - 5 * b + 4 * c - d + f * (3 * (b - c) + d - a)));
}

/** A signal made from a formula of time in seconds. */
export function make(seconds: number, f: (t: number, i: number) => number): Signal {
  const x = new Float64Array(samples(seconds));
  for (let i = 0; i < x.length; i++) x[i] = f(i / RATE, i);
  return x;
}

/** Each sample times a formula of time. */
export function shape(x: Signal, f: (t: number, i: number) => number) {
  for (let i = 0; i < x.length; i++) x[i] *= f(i / RATE, i);
  return x;
}

export function eachEar(x: Stereo, work: (signal: Signal, ear: number) => Signal): Stereo {
  return [work(x[0], 0), work(x[1], 1)];
}

/** The same signal for both ears, or the pair as it is. */
export const stereo = (x: Signal | Stereo): Stereo => (Array.isArray(x) ? x : [x.slice(), x.slice()]);

/**
 * Adds a signal into another.
 * @param at seconds
 * @param loop wrap round the end
 */
export function mix(to: Signal, from: Signal, at: number = 0, level: number = 1, loop: boolean = false) {
  const start = samples(at);
  const n = to.length;
  for (let i = 0; i < from.length; i++) {
    const j = start + i;
    if (loop) to[((j % n) + n) % n] += level * from[i];
    else if (j >= 0 && j < n) to[j] += level * from[i];
  }
  return to;
}

/**
 * Adds a signal into a pair at a place between the ears.
 * @param at seconds
 * @param pan -1 left to 1 right
 */
export function pan(to: Stereo, from: Signal, at: number, level: number, pan: number, loop: boolean = false) {
  const a = ((pan + 1) * Math.PI) / 4;
  mix(to[0], from, at, level * Math.cos(a) * Math.SQRT2, loop);
  mix(to[1], from, at, level * Math.sin(a) * Math.SQRT2, loop);
}

/**
 * Plays a signal at a changing speed (Doppler, tape).
 * @param seconds length of the result
 */
export function varispeed(x: Signal, speed: (t: number) => number, seconds: number = x.length / RATE) {
  let p = 0;
  return make(seconds, (t) => {
    const v = p < x.length - 2 ? cubic(x, p, false) : 0;
    p += speed(t);
    return v;
  });
}
