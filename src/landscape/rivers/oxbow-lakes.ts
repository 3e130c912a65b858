/** The canyon's oxbow lakes: loops that the floor river has cut off, where it hasn't drained them since. */

import type { Canyon } from "../landform/landform.js";
import type { LandmassGrid } from "../landmass/landmass.js";
import { type River, riverDepth } from "./river.js";
import { RiverIndex } from "./river-index.js";

/** The valley round a lake: reach from the bank and rise over run. */
const SHORES = { vreach: 200, vslope: 0.6 };
/** Side by side, lakes would look stamped: the next one lies at least so far off, world units. */
const APART = 4500;
/** Ground left between a lake and where the floor river has dug deeper than its water, world units. */
const BANK = 100;
/** Fewer points are no lake. */
const FEWEST_POINTS = 14;
/** Half width at a lake's ends, as a share. A blunt end would be drawn with a bar across it. */
const TIP = 0.05;
const FORMER_TIP = 0.35;

/** The ground's height at a point, or anything above `limit` where it isn't lower than that. */
export type HeightBelow = (x: number, y: number, limit: number) => number;

export function inArea({ G, cs, x0, y0 }: LandmassGrid, x: number, y: number, margin: number): boolean {
  const side = G * cs;
  return x > x0 - margin && y > y0 - margin && x < x0 + side + margin && y < y0 + side + margin;
}

export function oxbowLakes(
  { oxbows }: Canyon,
  grid: LandmassGrid,
  floor: River,
  height: HeightBelow,
): River[] {
  const valley = new RiverIndex([floor]);
  const lakes: River[] = [];
  for (const { pts, hw } of oxbows) {
    const last = lakes.at(-1)?.pts;
    const isNear = last && Math.hypot(pts[0] - last[0], pts[1] - last[1]) < APART;
    if (isNear || !inArea(grid, pts[0], pts[1], 0)) continue;
    let level = Infinity;
    for (let k = 0; k < pts.length; k += 2) level = Math.min(level, height(pts[k], pts[k + 1], level));
    const left = withoutEnds(pts, (x, y) => isDrained(valley, x, y, hw + BANK, level));
    if (left.length >= 2 * FEWEST_POINTS) lakes.push(lake(left, hw, TIP, level));
  }
  return lakes;
}

/** Every loop as the river left it: highways go round them all, and stay where saves know them. */
export function formerLakes({ oxbows }: Canyon, grid: LandmassGrid): River[] {
  return oxbows
    .filter(({ pts }) => inArea(grid, pts[0], pts[1], 0))
    .map(({ pts, hw }) => lake(pts, hw, FORMER_TIP, 0));
}

/** True where the river has dug below a lake's level, `towards` world units from here in its direction. */
function isDrained(valley: RiverIndex, x: number, y: number, towards: number, level: number): boolean {
  const { vx, vy, dC } = valley.sample(x, y);
  const step = towards / dC;
  return valley.sample(x + vx * step, y + vy * step).allow < level;
}

/** A line of flat x, y without those points at its ends. */
function withoutEnds(pts: readonly number[], isGone: (x: number, y: number) => boolean): number[] {
  let from = 0;
  let to = pts.length;
  while (from < to && isGone(pts[from], pts[from + 1])) from += 2;
  while (from < to && isGone(pts[to - 2], pts[to - 1])) to -= 2;
  return pts.slice(from, to);
}

/** Its ends taper over four points, from `tip` of its half width. */
function lake(pts: number[], hw: number, tip: number, level: number): River {
  const count = pts.length / 2;
  const widths = Array.from(
    { length: count },
    (_, i) => hw * Math.min(1, tip + ((1 - tip) * Math.min(i, count - 1 - i)) / 4),
  );
  return {
    pts,
    hw: widths,
    bed: widths.map((width) => level - riverDepth(width)),
    open: new Array<number>(count).fill(0),
    parent: -1,
    lake: true,
    ...SHORES,
  };
}
