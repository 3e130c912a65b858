/** Turns a chain of cells into a river that looks like one: smooth, meandering, widening to its mouth. */

import { clamp } from "../../core/numbers.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import { arcLengths, chaikin, resample } from "../ground/lines.js";
import { smooth } from "../noise/smooth.js";
import { type HeightGrid, LOWEST_BED, type River, riverDepth, riverHalfWidth, WIDEST } from "./river.js";

/** A river as a chain of cells from source to mouth, the last being the sea's or the junction's. */
export interface RiverPath {
  cells: number[];
  /** Index of the path it flows into, −1 for a main stem. */
  parent: number;
}

/** Numbers to a vertex of the line: x, y, the area drained and the ground's height. */
const STRIDE = 4;
/** Values of the meander noise before it repeats. */
const LATTICE = 200;
/** At the coast a river is this many times its width. */
const ESTUARY = 2.6;

/** `rivers` holds the courses of the paths before this one. */
export function courseOf(
  path: RiverPath,
  rivers: readonly River[],
  grid: HeightGrid,
  area_c: Float64Array,
  random: SeededRandom,
): River {
  const { cs } = grid;
  const { cells } = path;
  const isTributary = path.parent >= 0;
  const line = resample(chaikin(cellLine(cells, grid, area_c), 3, STRIDE), clampStep(0.22 * cs), STRIDE);
  const s = arcLengths(line, STRIDE);
  const total = s[s.length - 1];
  const meander = meanderNoise(random);
  const sea = cells[cells.length - 1];
  // A river that leaves over the border of the generated land doesn't reach the sea there.
  const coast = isTributary || grid.land[sea] ? null : s[nearestVertex(line, ...coastPoint(cells, grid))];

  const river: River = { pts: [], hw: [], bed: [], parent: path.parent };
  /** How far along the meander noise the river has come in its own loops, which are longer the wider it is. */
  let loops = 97.3;
  let lowest = Infinity;
  for (let i = 0; i < s.length; i++) {
    const at = i * STRIDE;
    const before = Math.max(0, at - STRIDE);
    const after = Math.min(line.length - STRIDE, at + STRIDE);
    const tx = line[after] - line[before];
    const ty = line[after + 1] - line[before + 1];
    const tangent = Math.hypot(tx, ty) || 1;
    let hw = riverHalfWidth(line[at + 2]) * (0.35 + 0.65 * smooth(0, 4000, s[i]));
    if (coast !== null) hw = estuary(hw, coast - s[i]);

    if (i > 0) loops += (s[i] - s[i - 1]) / Math.max(600, 12 * hw + 200);
    const swing =
      0.3 * cs * meander(s[i] / (7 * cs)) +
      0.22 * cs * meander(s[i] / (2.7 * cs) + 41.7) +
      Math.min(2.2 * hw, 0.2 * cs) * meander(loops);
    const off = swing * smooth(0, 2 * cs, s[i] + cs) * smooth(0, 2 * cs, total - s[i]);
    river.pts.push(line[at] - (ty / tangent) * off, line[at + 1] + (tx / tangent) * off);
    river.hw.push(hw);
    lowest = Math.min(lowest, line[at + 3] - riverDepth(hw));
    river.bed.push(Math.max(LOWEST_BED, lowest));
  }
  if (isTributary) join(river, rivers[path.parent], ...cellCentre(sea, grid));
  return river;
}

function clampStep(step: number): number {
  return clamp(step, 40, 150);
}

function cellCentre(cell: number, { W, x0, y0, cs }: HeightGrid): [number, number] {
  return [x0 + ((cell % W) + 0.5) * cs, y0 + (Math.floor(cell / W) + 0.5) * cs];
}

/** The cells' centres with what they drain and how high they lie; a sea mouth ends at height 0. */
function cellLine(cells: readonly number[], grid: HeightGrid, area_c: Float64Array): number[] {
  const { W, x0, y0, cs, land, h } = grid;
  const last = cells.length - 1;
  const line: number[] = [];
  for (let k = 0; k <= last; k++) {
    const cell = cells[k];
    line.push(x0 + ((cell % W) + 0.5) * cs, y0 + (Math.floor(cell / W) + 0.5) * cs);
    // The last cell is the sea's or the parent's: the river brings there what it had before.
    line.push(area_c[k === last ? cells[last - 1] : cell], land[cell] ? h[cell] : 0);
  }
  return line;
}

/** Smooth noise along the river, about −1 to 1, from 200 draws. */
function meanderNoise(random: SeededRandom): (t: number) => number {
  const value_k = new Float64Array(LATTICE);
  for (let k = 0; k < LATTICE; k++) value_k[k] = 2 * random.next() - 1;
  return (t) => {
    const u = t % (LATTICE - 1);
    const k = Math.floor(u);
    return value_k[k] + ((value_k[k + 1] - value_k[k]) * (1 - Math.cos(Math.PI * (u - k)))) / 2;
  };
}

/** Where the river's last land cell meets the sea. */
function coastPoint(cells: readonly number[], grid: HeightGrid): [number, number] {
  const [ax, ay] = cellCentre(cells[cells.length - 2], grid);
  const [bx, by] = cellCentre(cells[cells.length - 1], grid);
  return [(ax + bx) / 2, (ay + by) / 2];
}

function nearestVertex(line: readonly number[], x: number, y: number, stride = STRIDE): number {
  let best = 0;
  let least = Infinity;
  for (let k = 0; k < line.length; k += stride) {
    const square = (line[k] - x) ** 2 + (line[k + 1] - y) ** 2;
    if (square < least) {
      least = square;
      best = k / stride;
    }
  }
  return best;
}

/** The half width near a sea mouth, `upstream` of the coast: flared there, its own some way inland. */
function estuary(hw: number, upstream: number): number {
  const reach = clamp(30 * hw, 1200, 2600);
  return Math.min(WIDEST, hw * (1 + (ESTUARY - 1) * (1 - smooth(0, reach, upstream))));
}

/** A tributary bends towards its parent over this way, world units. */
const APPROACH = 2500;

/** Ends a tributary on its parent's vertex nearest to their junction, at that river's level and no wider than it. */
function join(river: River, parent: River, x: number, y: number): void {
  const { pts, hw, bed } = river;
  const at = nearestVertex(parent.pts, x, y, 2);
  const last = hw.length - 1;
  const dx = parent.pts[2 * at] - pts[2 * last];
  const dy = parent.pts[2 * at + 1] - pts[2 * last + 1];
  let way = 0;
  for (let i = last - 1; i > 0 && way < APPROACH; i--) {
    way += Math.hypot(pts[2 * i + 2] - pts[2 * i], pts[2 * i + 3] - pts[2 * i + 1]);
    const share = 1 - smooth(0, APPROACH, way);
    pts[2 * i] += dx * share;
    pts[2 * i + 1] += dy * share;
  }
  pts[2 * last] = parent.pts[2 * at];
  pts[2 * last + 1] = parent.pts[2 * at + 1];
  hw[last] = Math.min(hw[last], parent.hw[at]);
  for (let i = 0; i < last; i++) bed[i] = Math.max(bed[i], parent.bed[at]);
  bed[last] = parent.bed[at];
}
