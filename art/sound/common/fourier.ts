/** The Fourier transform. */

import { TAU } from "./signal.js";

/** Cosines and sines by length. */
const twiddles = new Map<number, { cos: Float64Array; sin: Float64Array }>();

/** In-place transform; the length is a power of two. The inverse divides by the length. */
export function fft(re: Float64Array, im: Float64Array, inverse: boolean = false) {
  const n = re.length;
  let table = twiddles.get(n);
  if (!table) {
    // Half a turn is enough, as no step below reads past n / 2 - 1. The inverse only flips the
    // sine's sign, so both directions share a table.
    table = { cos: new Float64Array(n / 2), sin: new Float64Array(n / 2) };
    for (let i = 0; i < n / 2; i++) {
      table.cos[i] = Math.cos((TAU * i) / n);
      table.sin[i] = Math.sin((TAU * i) / n);
    }
    twiddles.set(n, table);
  }
  const { cos, sin } = table;
  const sign = inverse ? 1 : -1;
  // Puts the values in bit-reversed order, j being i with its bits mirrored: for n = 8, 1 swaps
  // with 4 and 3 with 6. Testing i < j keeps a pair from being swapped back.
  for (let i = 1, j = 0; i < n; i++) {
    let bit = n >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i < j) {
      const a = re[i];
      const b = im[i];
      re[i] = re[j];
      im[i] = im[j];
      re[j] = a;
      im[j] = b;
    }
  }
  for (let half = 1; half < n; half <<= 1) {
    // Short halves take wide strides through the table: n = 8 with half = 2 reads entries 0 and 2.
    const step = n / (2 * half);
    for (let block = 0; block < n; block += 2 * half) {
      for (let k = 0, w = 0; k < half; k++, w += step) {
        const p = block + k;
        const q = p + half;
        const c = cos[w];
        const s = sign * sin[w];
        const xr = re[q] * c - im[q] * s;
        const xi = re[q] * s + im[q] * c;
        // q is written first because it needs the old value at p.
        re[q] = re[p] - xr;
        im[q] = im[p] - xi;
        re[p] += xr;
        im[p] += xi;
      }
    }
  }
  if (inverse)
    for (let i = 0; i < n; i++) {
      re[i] /= n;
      im[i] /= n;
    }
}

/** The next power of two. */
export const pow2 = (n: number) => 2 ** Math.ceil(Math.log2(n));
