/** Soft steps and blends that all ground is shaped with. */

/** The smoothstep from 0 at `e0` to 1 at `e1`. */
export function smooth(e0: number, e1: number, x: number): number {
  const t = (x - e0) / (e1 - e0);
  return t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t);
}

/** The smaller of two values, rounded over a width of `k` where they meet. */
export function smin(a: number, b: number, k: number): number {
  const h = Math.max(k - Math.abs(a - b), 0) / k;
  return Math.min(a, b) - (h * h * k) / 4;
}
