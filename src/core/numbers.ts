/** What the whole game does with plain numbers. */

// Called by these names, the functions below are so short that the engine builds them into whoever calls them: no
// fraction is then handed over as an object, which thousands of calls in a frame would leave behind.
const { max, min } = Math;

/** A value held between two others. */
export function clamp(value: number, low: number, high: number): number {
  return max(low, min(high, value));
}

/** A value held between 0 and 1. */
export function unit(value: number): number {
  return value < 0 ? 0 : min(1, value);
}

/** A share of a way that sets off and arrives gently. */
export function eased(share: number): number {
  return share * share * (3 - 2 * share);
}

/** From one value to another, `share` of the way. */
export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}
