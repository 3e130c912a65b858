/** One sound shaped by another: a filter or a room given as its answer to a click. */

import { fft, pow2 } from "../common/fourier.js";
import type { Signal } from "./signal.js";

/**
 * Filters x by h, any length of either.
 * @param loop the sound repeats: what runs over the end comes back at the start
 * @returns as long as x
 */
export function convolve(x: Signal, h: Signal, loop: boolean = false): Signal {
  const n = x.length;
  const m = pow2(n + h.length);
  const re = new Float64Array(m);
  const im = new Float64Array(m);
  re.set(x);
  im.set(h);
  fft(re, im);
  // both real signals share one transform; their spectra are unpicked and multiplied
  const pr = new Float64Array(m);
  const pi = new Float64Array(m);
  for (let k = 0; k < m; k++) {
    const j = (m - k) % m;
    const xr = (re[k] + re[j]) / 2;
    const xi = (im[k] - im[j]) / 2;
    const hr = (im[k] + im[j]) / 2;
    const hi = (re[j] - re[k]) / 2;
    pr[k] = xr * hr - xi * hi;
    pi[k] = xr * hi + xi * hr;
  }
  fft(pr, pi, true);
  const out = pr.slice(0, n);
  if (loop) for (let i = n; i < n + h.length; i++) out[i % n] += pr[i];
  return out;
}
