/** What lies under the jet, read from the theatre's relief picture: displays darken over land, and more over snow. */

import { THEATER_SIZE } from "../../core/constants.js";
import { playerCentre } from "../../core/jet/player.js";
import type { ReliefMap } from "../../landscape/relief-map/relief-map.js";

/** Ground this near to the jet counts, world units. */
const SNOW_NEAR = 3000;
/** It is looked at on one frame in this many. */
const EVERY = 10;
/** With less of it round the jet he is at sea. */
const LAND_SHARE = 1 / 3;

export type Ground = "snow" | "land" | "sea";

const SNOW = 1;
const LAND = 2;
const mask: { of: ReliefMap | null; kinds: Uint8Array; size: number } = {
  of: null,
  kinds: new Uint8Array(0),
  size: 0,
};
let frame = 0;
let answer: Ground = "sea";

/** Reads where a theatre's relief is snow and other land. */
export function surveyGround(relief: ReliefMap | null): void {
  if (!relief || mask.of === relief) return;
  const { canvas, pixels, snowMask } = relief;
  const kinds = new Uint8Array(snowMask.length);
  for (let i = 0; i < kinds.length; i++) {
    if (snowMask[i]) kinds[i] = SNOW;
    else if (pixels[4 * i + 3] > 128) kinds[i] = LAND;
  }
  Object.assign(mask, { of: relief, kinds, size: canvas.width });
}

function look(): Ground {
  const { kinds, size } = mask;
  const scale = size / THEATER_SIZE;
  const jet = playerCentre();
  const cx = jet.x * scale;
  const cy = jet.y * scale;
  const r = SNOW_NEAR * scale;
  let seen = 0;
  let land = 0;
  const row1 = Math.min(size - 1, Math.ceil(cy + r));
  const column1 = Math.min(size - 1, Math.ceil(cx + r));
  for (let row = Math.max(0, Math.floor(cy - r)); row <= row1; row++)
    for (let column = Math.max(0, Math.floor(cx - r)); column <= column1; column++) {
      if ((column - cx) ** 2 + (row - cy) ** 2 > r * r) continue;
      const kind = kinds[row * size + column];
      if (kind === SNOW) return "snow";
      seen++;
      if (kind === LAND) land++;
    }
  return seen > 0 && land >= seen * LAND_SHARE ? "land" : "sea";
}

export function groundUnder(relief: ReliefMap | null): Ground {
  if (frame++ % EVERY !== 0) return answer;
  surveyGround(relief);
  answer = relief ? look() : "sea";
  return answer;
}
