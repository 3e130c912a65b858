/**
 * Where two mountain ranges meet, the crests of each follow its own direction, and the ground changes from one to the other
 * at a line of cells: a step of up to 120 height units, dead straight. Towns and roads are planned on these heights, and once
 * they are, the step becomes a slope.
 */

import type { Work, WorkUnit } from "../../core/time/time-sliced-job.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { smooth } from "../../landscape/index.js";
import type { RangeField } from "../../landscape/landmass/landmass.js";
import { filledGrid, takeBack } from "../grids.js";
import type { TerrainData } from "../terrain-data.js";

/** Farther than this from every range, in its half widths, there are no mountains to meet. */
const FOOT = 1.25;
/** The slope reaches this far to either side of a step, and the ground is its own again beyond the second, world units. */
const SLOPE = 750;
const REACH = 1250;
/** Rivers keep their valleys up to this far from the bank, world units. */
const VALLEY = 400;
/** Levelled ground fades out up to this many radii. */
const LEVELLED = 1.8;
/** Texels worked on between two looks at the clock. */
const TEXELS_PER_UNIT = 64;

/** A stretch of the line between two ranges' ground, local to the piece. */
interface Seam {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

/** The seams that can be seen from a piece's grid. */
function* findSeams(
  { W, H, texel, ox, oy, wx, wy }: TerrainData,
  field: RangeField,
): Generator<WorkUnit, Seam[]> {
  const { G, cs, x0, y0, nearest, dn } = field;
  const column = (x: number): number => Math.max(0, Math.min(G - 2, Math.floor((x + wx - x0) / cs - 0.5)));
  const row = (y: number): number => Math.max(0, Math.min(G - 2, Math.floor((y + wy - y0) / cs - 0.5)));
  const seams: Seam[] = [];
  const lastRow = row(oy + H * texel + REACH);
  const lastColumn = column(ox + W * texel + REACH);
  for (let j = row(oy - REACH); j <= lastRow; j++) {
    for (let i = column(ox - REACH); i <= lastColumn; i++) {
      const at = j * G + i;
      if (Math.min(dn[at], dn[at + 1], dn[at + G], dn[at + G + 1]) > FOOT) continue;
      // A cell's range holds from its middle to the next one's.
      const east = x0 + (i + 1.5) * cs - wx;
      const south = y0 + (j + 1.5) * cs - wy;
      if (nearest[at + 1] !== nearest[at]) seams.push({ x0: east, y0: south - cs, x1: east, y1: south });
      if (nearest[at + G] !== nearest[at]) seams.push({ x0: east - cs, y0: south, x1: east, y1: south });
    }
    yield "go on";
  }
  return seams;
}

/** Writes how much of each texel's own height gives way to the slope, 0 to 1. */
function* markSeams({ W, H, texel, ox, oy }: TerrainData, seams: readonly Seam[], share: Float32Array): Work {
  for (const { x0, y0, x1, y1 } of seams) {
    const lastRow = Math.min(H - 1, Math.floor((y1 + REACH - oy) / texel));
    const lastColumn = Math.min(W - 1, Math.floor((x1 + REACH - ox) / texel));
    for (let row = Math.max(0, Math.floor((y0 - REACH - oy) / texel)); row <= lastRow; row++)
      for (let column = Math.max(0, Math.floor((x0 - REACH - ox) / texel)); column <= lastColumn; column++) {
        const x = ox + (column + 0.5) * texel;
        const y = oy + (row + 0.5) * texel;
        const dx = Math.max(x0 - x, x - x1, 0);
        const dy = Math.max(y0 - y, y - y1, 0);
        const at = row * W + column;
        share[at] = Math.max(share[at], 1 - smooth(SLOPE, REACH, Math.sqrt(dx * dx + dy * dy)));
      }
    yield "go on";
  }
}

/** The mean height of the land round a texel, the nearest counting most. Canyons and the sea are no part of a slope. */
function slopeAt({ W, H, texel, heights }: TerrainData, at: number): number {
  const reach = Math.round(SLOPE / texel);
  const row = Math.floor(at / W);
  const column = at % W;
  let sum = 0;
  let weights = 0;
  for (let j = Math.max(-reach, -row); j <= Math.min(reach, H - 1 - row); j++)
    for (let i = Math.max(-reach, -column); i <= Math.min(reach, W - 1 - column); i++) {
      const height = heights[at + j * W + i];
      if (height <= 0) continue;
      const weight = (reach + 1 - Math.abs(i)) * (reach + 1 - Math.abs(j));
      sum += weight * height;
      weights += weight;
    }
  return sum / weights;
}

/** How freely the picture may differ from the ground at a texel: not on levelled ground, nor in a river's valley. */
function freedom({ W, texel, ox, oy, riverD }: TerrainData, discs: readonly Flat[], at: number): number {
  let free = riverD ? smooth(0, VALLEY, riverD[at]) : 1;
  const x = ox + ((at % W) + 0.5) * texel;
  const y = oy + (Math.floor(at / W) + 0.5) * texel;
  for (const disc of discs)
    free *= smooth(disc.r, LEVELLED * disc.r, Math.sqrt((x - disc.x) ** 2 + (y - disc.y) ** 2));
  return free;
}

/** Makes slopes of a piece's steps. `discs` are levelled, and stay so. */
export function* slopeRangeSteps(
  data: TerrainData,
  field: RangeField | undefined,
  discs: readonly Flat[],
): Work {
  const seams = field ? yield* findSeams(data, field) : [];
  if (seams.length === 0) return;
  const { heights } = data;
  const sloped = yield* filledGrid(Float32Array, heights.length);
  yield* markSeams(data, seams, sloped);
  for (let at = 0, worked = 0; at < sloped.length; at++) {
    const height = heights[at];
    const share = height > 0 && sloped[at] > 0 ? sloped[at] * freedom(data, discs, at) : 0;
    sloped[at] = share > 0 ? height + (slopeAt(data, at) - height) * share : height;
    worked += share > 0 ? 1 : 0.01;
    if (worked < TEXELS_PER_UNIT) continue;
    worked = 0;
    yield "go on";
  }
  data.heights = sloped;
  takeBack(heights);
}
