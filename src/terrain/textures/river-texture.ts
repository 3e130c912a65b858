/**
 * The river texture: per texel the way to the nearest centreline, the water's half width and its open share. Offsets,
 * not a mask, so that a river narrower than a texel keeps its banks sharp.
 */

import { RIVER_HW_MAX, RIVER_RANGE, type RiverSample } from "../../landscape/rivers/river.js";

/** Banks within this many texels are stored; farther texels only point towards the river. */
const NEAR_TEXELS = 1.5;

export function packRiverTexel(
  pixels: Uint8Array,
  at: number,
  river: RiverSample,
  texel: number,
  isDry: boolean,
): void {
  const o = 4 * at;
  const { dE, dC } = river;
  const isNear = !isDry && dE <= NEAR_TEXELS * texel && dC < RIVER_RANGE;
  // A far texel keeps the nearest river's direction: no blend with a near one passes through a false river.
  const hasWay = isNear || (dC > 0.01 && dC < RIVER_RANGE);
  const unit = isNear ? RIVER_RANGE : dC;
  const x = hasWay ? river.vx / unit : 1;
  const y = hasWay ? river.vy / unit : 0;
  pixels[o] = Math.round((x * 0.5 + 0.5) * 255);
  pixels[o + 1] = Math.round((y * 0.5 + 0.5) * 255);
  pixels[o + 2] = isNear ? Math.max(1, Math.round(Math.min(1, river.hw / RIVER_HW_MAX) * 255)) : 0;
  pixels[o + 3] = isNear ? Math.round(Math.min(1, river.open) * 255) : 0;
}
