/** What the whole game does with plain numbers. */

/** A value held between two others. */
export function clamp(value: number, low: number, high: number): number {
  return Math.max(low, Math.min(high, value));
}

/** A value held between 0 and 1. */
export function unit(value: number): number {
  return value < 0 ? 0 : Math.min(1, value);
}

/** From one value to another, `share` of the way. */
export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}
