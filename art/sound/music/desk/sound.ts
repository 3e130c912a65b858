/** Stereo sound on the desk. What is named by a verb changes the sound that it is given and returns it. */

import { type Biquad, filterOne } from "../../common/biquad.js";
import { RATE, TAU } from "../../common/signal.js";

/** Left and right. */
export type Stereo = [Float32Array, Float32Array];

export const silence = (length: number): Stereo => [new Float32Array(length), new Float32Array(length)];

/** Adds `from` into `into`, from sample `at` on. */
export function add(into: Stereo, from: Stereo, gain = 1, at = 0) {
  for (let c = 0; c < 2; c++) {
    const target = into[c];
    const source = from[c];
    const end = Math.min(source.length, target.length - at);
    for (let i = Math.max(0, -at); i < end; i++) target[at + i] += gain * source[i];
  }
  return into;
}

export function filter(x: Stereo, ...filters: Biquad[]) {
  for (const f of filters) {
    filterOne(x[0], f);
    filterOne(x[1], f);
  }
  return x;
}

/** A low-pass whose cut-off follows `hzAt(second)`, two gentle poles. */
export function sweepLow(x: Stereo, hzAt: (t: number) => number) {
  for (const channel of x) {
    let y = 0;
    let z = 0;
    let k = 0;
    for (let i = 0; i < channel.length; i++) {
      if (i % 64 === 0) k = 1 - Math.exp((-TAU * Math.min(hzAt(i / RATE) * 1.55, 23000)) / RATE);
      y += k * (channel[i] - y);
      z += k * (y - z);
      channel[i] = z;
    }
  }
  return x;
}

/** Multiplies by `gainAt(second)`, read every 64 samples with a straight line between. */
export function ride(x: Stereo, gainAt: (t: number) => number) {
  const n = x[0].length;
  let from = gainAt(0);
  for (let i = 0; i < n; i += 64) {
    const to = gainAt((i + 64) / RATE);
    const end = Math.min(n, i + 64);
    for (let k = i; k < end; k++) {
      const g = from + ((to - from) * (k - i)) / 64;
      x[0][k] *= g;
      x[1][k] *= g;
    }
    from = to;
  }
  return x;
}

/** Sets the place between the speakers, -1 to 1, at equal power. */
export function pan(x: Stereo, place: number) {
  const a = ((place + 1) * Math.PI) / 4;
  const l = Math.SQRT2 * Math.cos(a);
  const r = Math.SQRT2 * Math.sin(a);
  for (let i = 0; i < x[0].length; i++) {
    x[0][i] *= l;
    x[1][i] *= r;
  }
  return x;
}

export function scale(x: Stereo, gain: number): void {
  for (const channel of x) for (let i = 0; i < channel.length; i++) channel[i] *= gain;
}
