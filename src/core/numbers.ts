/** What the whole game does with plain numbers. */

/** A value held between two others. */
export function clamp(value: number, low: number, high: number): number {
  return Math.max(low, Math.min(high, value));
}

/** A value as a share of a whole: held between 0 and 1. */
export function asShare(value: number): number {
  return clamp(value, 0, 1);
}

/** A share of a way that sets off and arrives gently. */
export function eased(share: number): number {
  return share * share * (3 - 2 * share);
}

/** From one value to another, `share` of the way. */
export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}
