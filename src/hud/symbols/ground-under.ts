/** What lies under the jet, read from the theatre's relief picture: displays darken over bright ground. */

import { THEATER_SIZE } from "../../core/constants.js";
import { playerCentre } from "../../core/jet/player.js";
import type { ReliefMap } from "../../landscape/relief-map/relief-map.js";

/** Ground this near to the jet counts, world units. */
const SNOW_NEAR = 3000;
/** It is looked at on one frame in this many. */
const EVERY = 10;
/** This share of sand makes a desert. */
const DESERT_SHARE = 1 / 3;

export type BrightGround = "snow" | "desert" | null;

const SNOW = 1;
const SAND = 2;
const mask: { of: ReliefMap | null; kinds: Uint8Array; size: number } = {
  of: null,
  kinds: new Uint8Array(0),
  size: 0,
};
let frame = 0;
let answer: BrightGround = null;

/** Tells the relief picture's desert from a beach's paler sand. */
function isSand(red: number, green: number, blue: number): boolean {
  return red > 140 && red - green > 25 && red - blue > 60 && green > blue;
}

/** Reads where a theatre's relief is snow and sand. */
export function surveyGround(relief: ReliefMap | null): void {
  if (!relief || mask.of === relief) return;
  const { canvas, pixels, snowMask } = relief;
  const kinds = new Uint8Array(snowMask.length);
  for (let i = 0; i < kinds.length; i++) {
    const o = 4 * i;
    if (snowMask[i]) kinds[i] = SNOW;
    else if (pixels[o + 3] > 128 && isSand(pixels[o], pixels[o + 1], pixels[o + 2])) kinds[i] = SAND;
  }
  Object.assign(mask, { of: relief, kinds, size: canvas.width });
}

function look(): BrightGround {
  const { kinds, size } = mask;
  const scale = size / THEATER_SIZE;
  const jet = playerCentre();
  const cx = jet.x * scale;
  const cy = jet.y * scale;
  const r = SNOW_NEAR * scale;
  let seen = 0;
  let sand = 0;
  const row1 = Math.min(size - 1, Math.ceil(cy + r));
  const column1 = Math.min(size - 1, Math.ceil(cx + r));
  for (let row = Math.max(0, Math.floor(cy - r)); row <= row1; row++)
    for (let column = Math.max(0, Math.floor(cx - r)); column <= column1; column++) {
      if ((column - cx) ** 2 + (row - cy) ** 2 > r * r) continue;
      const kind = kinds[row * size + column];
      if (kind === SNOW) return "snow";
      seen++;
      if (kind === SAND) sand++;
    }
  return seen > 0 && sand >= seen * DESERT_SHARE ? "desert" : null;
}

export function groundUnder(relief: ReliefMap | null): BrightGround {
  if (frame++ % EVERY !== 0) return answer;
  surveyGround(relief);
  answer = relief && look();
  return answer;
}
