/**
 * Takes streets and car parks out of a compound's yard, for the eye and for traffic. The drone factory comes to its city
 * when streets and houses stand already; the plan of the streets stays as it is, since the houses' places follow from it.
 */

import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import { COMPOUND_KINDS } from "../../core/world/target-kinds.js";
import type { Compound } from "../../core/world/world-target.js";
import { lendGrid, takeBack } from "../grids.js";
import { YARD_STEPS } from "../scales.js";
import type { Road, RoadTexture, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { BLOCK } from "../textures/sparse-grid.js";
import { dropJunctions } from "./junctions.js";
import { isOnPad } from "./reserved-ground.js";
import { NO_ROAD } from "./road-texture.js";

/** Kept clear round the pad, world units. */
const MARGIN = 30;
/** From the pad's middle to past its farthest corner, world units. */
const REACH = 1200;
/** The byte of the paved distance that marks a yard. */
const UNPAVED = 128 - YARD_STEPS;

/** True for what lies in the yard, local to the piece. */
type InYard = (x: number, y: number) => boolean;

/** Texels along one side of a grid from `middle - REACH` to `middle + REACH`: the first and past the last. */
function span(origin: number, texel: number, count: number, middle: number): [from: number, end: number] {
  const from = Math.floor((middle - REACH - origin) / texel);
  return [Math.max(0, from), Math.min(count, from + Math.ceil((2 * REACH) / texel))];
}

function clearPaving(
  { packed, W, H, texel, ox, oy }: TerrainData,
  x: number,
  y: number,
  inYard: InYard,
): void {
  if (!packed) return;
  const [west, east] = span(ox, texel, W, x);
  const [north, south] = span(oy, texel, H, y);
  for (let row = north; row < south; row++)
    for (let column = west; column < east; column++) {
      const at = 4 * (row * W + column) + 3;
      if (packed.pixels[at] <= UNPAVED) continue;
      if (inYard(ox + (column + 0.5) * texel, oy + (row + 0.5) * texel)) packed.pixels[at] = UNPAVED;
    }
}

function clearStreets(
  { texels, W, H, texel, ox, oy }: RoadTexture,
  x: number,
  y: number,
  inYard: InYard,
): void {
  const [west, east] = span(ox, texel, W, x);
  const [north, south] = span(oy, texel, H, y);
  const rows = lendGrid(Uint32Array, W * BLOCK);
  for (let band = Math.floor(north / BLOCK); band * BLOCK < south; band++) {
    texels.readBand(band, rows);
    for (let row = Math.max(north, band * BLOCK); row < Math.min(south, (band + 1) * BLOCK); row++)
      for (let column = west; column < east; column++)
        if (inYard(ox + (column + 0.5) * texel, oy + (row + 0.5) * texel))
          rows[(row - band * BLOCK) * W + column] = NO_ROAD;
    texels.writeBand(band, rows);
  }
  takeBack(rows);
}

/** The yards of a piece, as tests of its own places. */
function yardsOf({ structures, x, y }: TerrainPiece): { at: Compound; inYard: InYard }[] {
  return structures.flatMap((at) => {
    const pad = compoundSprites.layouts[at.type]?.pad;
    if (at.unplaced || !COMPOUND_KINDS[at.type].clearsStreets || !pad) return [];
    return { at, inYard: (px, py) => isOnPad(at, pad, MARGIN, px + x, py + y) };
  });
}

/** Clears all yards of a piece; the answer is true where there was one. */
export function* clearYards(piece: TerrainPiece, data: TerrainData): Generator<WorkUnit, boolean> {
  const yards = yardsOf(piece);
  for (const { at, inYard } of yards) {
    const x = at.x - piece.x;
    const y = at.y - piece.y;
    clearPaving(data, x, y, inYard);
    yield "go on";
    if (data.road) clearStreets(data.road, x, y, inYard);
    if (data.junctions) dropJunctions(data.junctions, inYard);
  }
  return yards.length > 0;
}

/** A road is looked at this often on its way past a yard, world units. */
const STEP = 15;

/** What is left of a piece's roads outside its yards, a road at a time: each street that led into one ends before it. */
export function* roadsPastYards(piece: TerrainPiece, roads: readonly Road[]): Generator<Road, void> {
  const yards = yardsOf(piece);
  if (yards.length === 0) {
    yield* roads;
    return;
  }
  const isOpen = (x: number, y: number): boolean => !yards.some(({ inYard }) => inYard(x, y));
  for (const road of roads) {
    if (!yards.some(({ at }) => comesNear(road.pts, at.x - piece.x, at.y - piece.y))) yield road;
    else for (const pts of openStretches(road.pts, isOpen)) yield { ...road, pts };
  }
}

/** True when a line passes the square round a yard's middle: a highway has thousands of steps far from any. */
function comesNear(pts: readonly number[], x: number, y: number): boolean {
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const isWithin =
      Math.min(pts[k], pts[k + 2]) < x + REACH &&
      Math.max(pts[k], pts[k + 2]) > x - REACH &&
      Math.min(pts[k + 1], pts[k + 3]) < y + REACH &&
      Math.max(pts[k + 1], pts[k + 3]) > y - REACH;
    if (isWithin) return true;
  }
  return false;
}

/** A line without what lies on closed ground. */
function openStretches(pts: number[], isOpen: InYard): number[][] {
  const stretches: number[][] = [[]];
  for (let k = 0; k < pts.length; k += 2) {
    const dx = (pts[k + 2] ?? pts[k]) - pts[k];
    const dy = (pts[k + 3] ?? pts[k + 1]) - pts[k + 1];
    const steps = Math.max(1, Math.ceil(Math.hypot(dx, dy) / STEP));
    for (let i = 0; i < steps; i++) {
      const x = pts[k] + (dx * i) / steps;
      const y = pts[k + 1] + (dy * i) / steps;
      if (isOpen(x, y)) stretches[stretches.length - 1].push(x, y);
      else stretches.push([]);
    }
  }
  return stretches.length === 1 ? [pts] : stretches.filter(({ length }) => length > 2);
}
