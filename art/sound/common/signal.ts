/** What all sounds here share: samples in arrays, at one rate. */

/** Samples a second. */
export const RATE = 48000;
export const TAU = 2 * Math.PI;

/** One channel. */
export type Samples = Float32Array | Float64Array;

export function fromDecibels(decibels: number): number {
  return 10 ** (decibels / 20);
}
