/** Mountain ranges: spines that follow the land's middle at a distance from its coasts, with peaks, passes and spurs. */

import { asShare, clamp } from "../../core/numbers.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import { arcLengths, chaikin } from "../ground/lines.js";
import { type LineNoise, noise1 } from "../noise/line-noise.js";
import type { LandmassGrid, MountainRange, RangeSpur } from "./landmass.js";
import { cellAt, cellX, cellY } from "./planning-grid.js";

/** The map's land has a range for each such area, 1 to 3 of them; the land past the map as many in proportion. */
const AREA_PER_RANGE = 1.8e10;
const MOST_RANGES = 9;
const TRIES = 60;
/** A range starts this far from the others' spines and ends this near to them, world units. */
const START_APART = 45_000;
const KEEP_APART = 30_000;
/** One step of a spine, and the fewest points that make a range. */
const STEP = 2500;
const FEWEST_POINTS = 10;
/** A spine turns no further than this from its first direction, radians: an island's contours close on themselves. */
const MOST_TURN = 0.96;

/** The generated land as the ranges see it: distances inland, its own border counting as coast. */
interface Inland {
  grid: LandmassGrid;
  /** Distance from coast and border at a point. */
  depth(x: number, y: number): number;
  /** Ranges start and keep this far inland. */
  minStart: number;
  keepIn: number;
}

function inlandOf(grid: LandmassGrid, landCells: Int32Array): Inland {
  const { G, cs, x0, y0, dist } = grid;
  const side = G * cs;
  const depth = (x: number, y: number): number => {
    const cell = cellAt(grid, x, y);
    return cell < 0 ? 0 : Math.min(dist[cell], x - x0, y - y0, x0 + side - x, y0 + side - y);
  };
  let deepest = 0;
  for (const cell of landCells) {
    const column = cell % G;
    const row = (cell - column) / G;
    const toBorder = (Math.min(column, row, G - 1 - column, G - 1 - row) + 0.5) * cs;
    deepest = Math.max(deepest, Math.min(dist[cell], toBorder));
  }
  return { grid, depth, minStart: Math.min(22_000, 0.6 * deepest), keepIn: Math.min(10_000, 0.3 * deepest) };
}

function cellsOf(land: Uint8Array): Int32Array {
  const cells = new Int32Array(land.length);
  let count = 0;
  for (let cell = 0; cell < land.length; cell++) if (land[cell]) cells[count++] = cell;
  return cells.subarray(0, count);
}

/** `mapCells` is how many of the grid's land cells lie on the map. */
export function buildRanges(random: SeededRandom, grid: LandmassGrid, mapCells: number): MountainRange[] {
  const { land, cs } = grid;
  const landCells = cellsOf(land);
  const onMap = clamp(Math.round((mapCells * cs * cs) / AREA_PER_RANGE), 1, 3);
  const wanted = Math.min(MOST_RANGES, Math.round((onMap * landCells.length) / Math.max(1, mapCells)));
  const inland = inlandOf(grid, landCells);
  const ranges: MountainRange[] = [];
  for (let tries = 0; tries < TRIES && ranges.length < wanted; tries++) {
    const spine = findSpine(random, inland, landCells, ranges);
    if (spine) ranges.push(raiseRange(random, wander(random, chaikin(spine, 2))));
  }
  return ranges;
}

/** True when some range has a vertex nearer than `reach`. */
function nearRange(ranges: readonly MountainRange[], x: number, y: number, reach: number): boolean {
  for (const { pts, s } of ranges)
    for (let k = 0; k < s.length; ) {
      const gap = Math.sqrt((pts[2 * k] - x) ** 2 + (pts[2 * k + 1] - y) ** 2) - reach;
      if (gap < 0) return true;
      // No vertex can be near before the spine has run as far as this one is off.
      const next = s[k++] + gap;
      while (k < s.length && s[k] < next) k++;
    }
  return false;
}

/** How the depth inland changes about a point, rise over run. */
function gradient({ depth }: Inland, x: number, y: number): [number, number] {
  return [(depth(x + 3000, y) - depth(x - 3000, y)) / 6000, (depth(x, y + 3000) - depth(x, y - 3000)) / 6000];
}

function findSpine(
  random: SeededRandom,
  inland: Inland,
  landCells: Int32Array,
  ranges: readonly MountainRange[],
): number[] | null {
  const { grid } = inland;
  let best = -Infinity;
  let startX = 0;
  let startY = 0;
  for (let draw = 0; draw < 40; draw++) {
    const cell = landCells[Math.floor(random.next() * landCells.length)];
    const x = cellX(grid, cell);
    const y = cellY(grid, cell);
    const depth = inland.depth(x, y);
    if (depth < inland.minStart || nearRange(ranges, x, y, START_APART)) continue;
    const score = depth + 15_000 * random.next();
    if (score > best) {
      best = score;
      startX = x;
      startY = y;
    }
  }
  if (best === -Infinity) return null;

  // It sets out along the contour, so that it runs with the coast and not into it.
  const [gx, gy] = gradient(inland, startX, startY);
  const direction = Math.hypot(gx, gy) > 0.05 ? Math.atan2(gx, -gy) : random.next() * 2 * Math.PI;
  const longest = random.range(60_000, 120_000);
  const ahead = walk(random, inland, ranges, startX, startY, direction, longest);
  const behind = walk(random, inland, ranges, startX, startY, direction + Math.PI, longest);
  const spine: number[] = [];
  for (let k = behind.length - 2; k >= 0; k -= 2) spine.push(behind[k], behind[k + 1]);
  spine.push(startX, startY, ...ahead);
  return spine.length < 2 * FEWEST_POINTS ? null : spine;
}

/** The points of a spine from its start, without it: along the contours, gently winding, until coast or range. */
function walk(
  random: SeededRandom,
  inland: Inland,
  ranges: readonly MountainRange[],
  startX: number,
  startY: number,
  direction: number,
  longest: number,
): number[] {
  const points: number[] = [];
  let x = startX;
  let y = startY;
  let angle = direction;
  let turn = 0;
  for (let walked = 0; walked < longest; walked += STEP) {
    const [ux, uy] = gradient(inland, x, y);
    const steepness = Math.hypot(ux, uy);
    let dx = Math.cos(angle);
    let dy = Math.sin(angle);
    if (steepness > 0.05) {
      const along = Math.sign(-uy * dx + ux * dy) || 1;
      dx = 0.8 * dx + (0.2 * along * -uy) / steepness;
      dy = 0.8 * dy + (0.2 * along * ux) / steepness;
      if (inland.depth(x, y) < 1.6 * inland.keepIn) {
        dx += (0.35 * ux) / steepness;
        dy += (0.35 * uy) / steepness;
      }
    }
    turn = 0.86 * turn + (random.next() - 0.5) * 0.2;
    const off = Math.atan2(dy, dx) + turn - direction;
    const turned = off - 2 * Math.PI * Math.round(off / (2 * Math.PI));
    angle = direction + clamp(turned, -MOST_TURN, MOST_TURN);
    x += STEP * Math.cos(angle);
    y += STEP * Math.sin(angle);
    if (inland.depth(x, y) < inland.keepIn || nearRange(ranges, x, y, KEEP_APART)) break;
    points.push(x, y);
  }
  return points;
}

/** The spine moved sideways in long and short bends, its ends held. */
function wander(random: SeededRandom, spine: readonly number[]): number[] {
  const s = arcLengths(spine);
  const length = s[s.length - 1];
  const long = noise1(random, 25_000, -1, length + 1);
  const short = noise1(random, 9000, -1, length + 1);
  return spine.flatMap((_, k) => {
    if (k % 2 === 1) return [];
    const a = Math.max(0, k - 2);
    const b = Math.min(spine.length - 2, k + 2);
    const tx = spine[b] - spine[a];
    const ty = spine[b + 1] - spine[a + 1];
    const tangent = Math.hypot(tx, ty) || 1;
    const at = s[k / 2];
    const off = 5000 * (long(at) + 0.4 * short(at)) * Math.min(1, at / 10_000, (length - at) / 10_000);
    return [spine[k] - (ty / tangent) * off, spine[k + 1] + (tx / tangent) * off];
  });
}

/** Gives a spine its width, its peaks and low passes, its jagged edges and its spurs. */
function raiseRange(random: SeededRandom, pts: number[]): MountainRange {
  const s = arcLengths(pts);
  const total = s[s.length - 1];
  const along = (spacing: number): LineNoise => noise1(random, spacing, -1, total + 1);
  const width = along(30_000);
  const height = along(16_000);
  const pass = along(9000);
  const width2 = along(11_000);
  const half = random.range(8000, 12_500);
  const w = s.map((at) => half * Math.max(0.45, 0.9 + 0.4 * width(at) + 0.25 * width2(at)));
  const hf = s.map((at) => {
    const sunk = Math.min(0.75, Math.max(0, pass(at) - 0.45) * 1.6);
    const taper = asShare(Math.min(at / 14_000, (total - at) / 14_000));
    return Math.max(0, (0.72 + 0.28 * height(at)) * (1 - sunk) * taper);
  });
  const jag = (): MountainRange["edge"][0] => {
    const a = along(14_000);
    const b = along(4500);
    const c = along(1600);
    return (at) => 0.3 * a(at) + 0.14 * b(at) + 0.07 * c(at);
  };
  const edge: MountainRange["edge"] = [jag(), jag()];
  const range: MountainRange = { pts, w, hf, s, edge, spurs: [] };
  for (const side of [0, 1] as const)
    for (let at = random.range(0, 5000) + 6000; at < total - 6000; at += random.range(4500, 9000))
      range.spurs.push(growSpur(random, range, side, at));
  return range;
}

function growSpur(
  random: SeededRandom,
  { pts, w, hf, s }: MountainRange,
  side: 0 | 1,
  at: number,
): RangeSpur {
  let i = 0;
  while (i + 2 < s.length && s[i + 1] <= at) i++;
  const t = (at - s[i]) / (s[i + 1] - s[i] || 1);
  const dx = pts[2 * i + 2] - pts[2 * i];
  const dy = pts[2 * i + 3] - pts[2 * i + 1];
  const half = w[i] + (w[i + 1] - w[i]) * t;
  const outwards = side === 1 ? Math.atan2(-dx, dy) : Math.atan2(dx, -dy);
  let heading = outwards + random.range(-0.7, 0.7);
  const len = half * (random.next() < 0.3 ? random.range(0.5, 0.9) : random.range(1, 1.7));
  let x = pts[2 * i] + dx * t;
  let y = pts[2 * i + 1] + dy * t;
  const line = [x, y];
  for (let step = 0; step < 5; step++) {
    heading += random.range(-0.3, 0.3);
    x += (len / 5) * Math.cos(heading);
    y += (len / 5) * Math.sin(heading);
    line.push(x, y);
  }
  return { pts: line, len, hw: half * random.range(0.45, 0.7), hf: hf[i] + (hf[i + 1] - hf[i]) * t, side };
}
