/**
 * The river texture: per texel the way to the nearest centreline, the water's half width and its open share. Offsets,
 * not a mask, so that a river narrower than a texel keeps its banks sharp.
 */

import { RIVER_HW_MAX, RIVER_RANGE, type RiverSample } from "../../landscape/rivers/river.js";

/** Banks within this many texels are stored; farther texels only point towards the river. */
const NEAR_TEXELS = 1.5;

function channel(component: number): number {
  return Math.round((component * 0.5 + 0.5) * 255);
}

export function packRiverTexel(
  pixels: Uint8Array,
  at: number,
  river: RiverSample,
  texel: number,
  isDry: boolean,
): void {
  const o = 4 * at;
  const { dE, dC, vx, vy } = river;
  if (!isDry && dE <= NEAR_TEXELS * texel && dC < RIVER_RANGE) {
    pixels[o] = channel(vx / RIVER_RANGE);
    pixels[o + 1] = channel(vy / RIVER_RANGE);
    pixels[o + 2] = Math.max(1, Math.round(Math.min(1, river.hw / RIVER_HW_MAX) * 255));
    pixels[o + 3] = Math.round(Math.min(1, river.open) * 255);
    return;
  }
  // A far texel keeps the nearest river's direction: no blend with a near one passes through a false river.
  const points = dC > 0.01 && dC < RIVER_RANGE;
  pixels[o] = channel(points ? vx / dC : 1);
  pixels[o + 1] = channel(points ? vy / dC : 0);
  pixels[o + 2] = 0;
  pixels[o + 3] = 0;
}
