/** The pass river's delta: branches that leave it above its mouth and fan out into the bay. */

import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Landmass, LandmassGrid } from "../landmass/landmass.js";
import { isOnLand } from "../landmass/planning-grid.js";
import { smooth } from "../noise/smooth.js";
import { LOWEST_BED, type River, WIDEST } from "./river.js";

/** The pass river comes this near to its pass, world units. */
const PASS_REACH = 12_000;
/** The branches' directions off the river's own, radians: two or three of them. */
const FANS = [
  [-0.75, 0.6],
  [-0.6, 0.35, 0.85],
] as const;
const STEP = 250;
/** A branch that is still on land after so many steps is none; each runs this many more out into the bay. */
const MOST_STEPS = 120;
const STEPS_OUT = 6;

/** Answers how many branches it added to the list. */
export function addDelta(landmass: Landmass, rivers: River[], pass: Point, seed: string): number {
  const { grid } = landmass;
  const stem = mainStem(grid, rivers, pass);
  if (stem < 0) return 0;
  const { pts, hw, bed } = rivers[stem];
  let mouth = 0;
  while (mouth < hw.length - 1 && isOnLand(grid, pts[2 * mouth], pts[2 * mouth + 1])) mouth++;

  const random = new SeededRandom(`${seed}-delta`);
  const back = random.range(9000, 13_000);
  let split = mouth;
  for (let way = 0; split > 0 && way < back; split--)
    way += Math.hypot(pts[2 * split] - pts[2 * split - 2], pts[2 * split + 1] - pts[2 * split - 1]);
  const x = pts[2 * split];
  const y = pts[2 * split + 1];
  const base = Math.atan2(pts[2 * mouth + 1] - y, pts[2 * mouth] - x);
  let added = 0;
  for (const offset of random.next() < 0.5 ? FANS[0] : FANS[1]) {
    const angle = base + offset * random.range(0.85, 1.15);
    const line = branchLine(random, grid, x, y, base, angle);
    if (!line) continue;
    const count = line.length / 2;
    const width = Math.max(18, 0.55 * hw[split]);
    const branch: River = { pts: line, hw: [], bed: [], parent: stem, delta: true };
    for (let i = 0; i < count; i++) {
      const t = i / (count - 1);
      branch.hw.push(Math.min(WIDEST, width * (1 + 1.2 * smooth(0.7, 1, t))));
      branch.bed.push(Math.max(LOWEST_BED, bed[split] * (1 - t) + LOWEST_BED * t));
    }
    rivers.push(branch);
    added++;
  }
  return added;
}

/** The main stem of the river system that comes nearest to the pass and ends in the sea; −1 for none. */
function mainStem(grid: LandmassGrid, rivers: readonly River[], pass: Point): number {
  let stem = -1;
  let least = PASS_REACH * PASS_REACH;
  for (let index = 0; index < rivers.length; index++) {
    let root = index;
    while (rivers[root].parent >= 0) root = rivers[root].parent;
    const end = rivers[root].pts;
    if (isOnLand(grid, end[end.length - 2], end[end.length - 1])) continue;
    const { pts } = rivers[index];
    for (let k = 0; k < pts.length; k += 2) {
      const square = (pts[k] - pass.x) ** 2 + (pts[k + 1] - pass.y) ** 2;
      if (square < least) {
        least = square;
        stem = root;
      }
    }
  }
  return stem;
}

/** Winds its way to the sea and a little out into it; null when it never gets there. */
function branchLine(
  random: SeededRandom,
  grid: LandmassGrid,
  startX: number,
  startY: number,
  base: number,
  startAngle: number,
): number[] | null {
  const line = [startX, startY];
  let x = startX;
  let y = startY;
  let angle = startAngle;
  for (let step = 0; step < MOST_STEPS; step++) {
    angle += 0.035 * (base - angle) + (random.next() - 0.5) * 0.25;
    x += STEP * Math.cos(angle);
    y += STEP * Math.sin(angle);
    line.push(x, y);
    if (isOnLand(grid, x, y)) continue;
    for (let out = 1; out <= STEPS_OUT; out++)
      line.push(x + STEP * out * Math.cos(angle), y + STEP * out * Math.sin(angle));
    return line;
  }
  return null;
}
