/** The usual second-order filters. */

import { RATE, type Samples, TAU } from "./signal.js";

export interface Biquad {
  b0: number;
  b1: number;
  b2: number;
  a1: number;
  a2: number;
}

export type BiquadKind = "low" | "high" | "bell" | "lowShelf" | "highShelf";

/** `decibels` is what a bell or a shelf adds. */
export function biquad(kind: BiquadKind, hertz: number, q = Math.SQRT1_2, decibels = 0): Biquad {
  // The cap at 0.49 of the rate, 23,520 Hz, keeps w below half a turn, so for a positive pitch and
  // q the sine and alpha stay positive and the feedback dies away.
  const w = (TAU * Math.min(hertz, RATE * 0.49)) / RATE;
  const cos = Math.cos(w);
  const alpha = Math.sin(w) / (2 * q);
  // The root of the bell's gain: the numerator multiplies alpha by a and the denominator divides
  // by it, so the centre gains a squared. 6 dB gives an a of about 1.41 and a gain of 2.
  const a = 10 ** (decibels / 40);
  const root = 2 * Math.sqrt(a) * alpha;
  // The numerator, then the denominator.
  let b: number[];
  let d = [1 + alpha, -2 * cos, 1 - alpha];
  if (kind === "low") b = [(1 - cos) / 2, 1 - cos, (1 - cos) / 2];
  else if (kind === "high") b = [(1 + cos) / 2, -1 - cos, (1 + cos) / 2];
  else if (kind === "bell") {
    b = [1 + alpha * a, -2 * cos, 1 - alpha * a];
    d = [1 + alpha / a, -2 * cos, 1 - alpha / a];
  } else {
    // Flips the signs in which the two shelves differ, so one set of formulas serves both.
    const s = kind === "lowShelf" ? 1 : -1;
    const [more, less] = [a + 1, a - 1];
    b = [
      a * (more - s * less * cos + root),
      s * 2 * a * (less - s * more * cos),
      a * (more - s * less * cos - root),
    ];
    d = [more + s * less * cos + root, -s * 2 * (less + s * more * cos), more + s * less * cos - root];
  }
  return { b0: b[0] / d[0], b1: b[1] / d[0], b2: b[2] / d[0], a1: d[1] / d[0], a2: d[2] / d[0] };
}

/** Filters a channel in place. */
export function filterOne<T extends Samples>(x: T, { b0, b1, b2, a1, a2 }: Biquad): T {
  // These two values carry over from sample to sample and start at zero, so a channel has to pass
  // through in one call; in pieces, it would start anew at each seam.
  let s1 = 0;
  let s2 = 0;
  for (let i = 0; i < x.length; i++) {
    const v = x[i];
    const y = b0 * v + s1;
    s1 = b1 * v - a1 * y + s2;
    s2 = b2 * v - a2 * y;
    x[i] = y;
  }
  return x;
}
