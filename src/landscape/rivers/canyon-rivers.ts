/** The canyon's waters: its floor river and oxbow lakes, and the rivers of the plateau that fall or run down to it. */

import type { HeightModel } from "../ground/height-model.js";
import type { Canyon } from "../landform/landform.js";
import type { Landmass, LandmassGrid } from "../landmass/landmass.js";
import { coastDistanceAt } from "../landmass/planning-grid.js";
import { smooth } from "../noise/smooth.js";
import { landmassModel } from "./height-grid.js";
import { type HeightBelow, inArea, oxbowLakes } from "./oxbow-lakes.js";
import { type River, riverDepth, WIDEST } from "./river.js";

/** Valleys in the canyon are narrow and steep: reach from the bank and rise over run. */
const VALLEY = { vreach: 520, vslope: 0.6 };
/** The floor river runs on this far past the generated land. */
const PAST_EDGE = 3000;
/** Water that comes down within this length falls; a longer way is a run down a wooded slope. */
const LONGEST_FALL = 1200;
/** A river has come down once the canyon is this share of its depth deep. */
const FLOOR = 0.8;

/** The rivers anew: the floor river first, then the oxbow lakes, then the planned rivers that are left. */
export function addCanyonRivers(landmass: Landmass, rivers: River[]): River[] {
  const { relief, grid } = landmass;
  if (relief?.kind !== "canyon") return rivers;
  const height = groundOf(landmassModel(landmass), relief, grid);
  const floor = floorRiver(relief, grid, height);
  const waters: River[] = [floor, ...oxbowLakes(relief, grid, floor, height)];
  /** Each planned river's place in the new list; absent once it is gone. */
  const place = new Map<number, number>();
  for (const [index, river] of rivers.entries()) {
    let rim = 0;
    while (rim < river.hw.length && !relief.blocked({ x: river.pts[2 * rim], y: river.pts[2 * rim + 1] }))
      rim++;
    const parent = place.get(river.parent) ?? -1;
    const kept =
      rim === river.hw.length ? { ...river, parent } : intoCanyon(river, rim, relief, floor, height);
    // Nor is a river left whose parent is gone, or goes another way before they would have met.
    if (!kept || (rim === river.hw.length && river.parent >= 0 && !endsOn(river, waters[parent]))) continue;
    place.set(index, waters.length);
    waters.push(kept);
  }
  return waters;
}

function endsOn({ pts }: River, parent: River | undefined): boolean {
  if (!parent) return false;
  const x = pts[pts.length - 2];
  const y = pts[pts.length - 1];
  for (let k = parent.pts.indexOf(x); k >= 0; k = parent.pts.indexOf(x, k + 1))
    if (k % 2 === 0 && parent.pts[k + 1] === y) return true;
  return false;
}

/** Reads a point's coast distance from the landmass's grid. Beds only fall, and most ground can't be lower than they are. */
function groundOf({ heightAt }: HeightModel, canyon: Canyon, grid: LandmassGrid): HeightBelow {
  return (x, y, limit) =>
    -canyon.depth(canyon.at({ x, y }).s) > limit
      ? Infinity
      : heightAt(x, y, Math.max(grid.cs, coastDistanceAt(grid, x, y)));
}

function floorRiver({ river }: Canyon, grid: LandmassGrid, height: HeightBelow): River {
  const { pts, hw } = river;
  let from = 0;
  while (from < pts.length && !inArea(grid, pts[from], pts[from + 1], PAST_EDGE)) from += 2;
  let to = pts.length - 2;
  while (to > from && !inArea(grid, pts[to], pts[to + 1], PAST_EDGE)) to -= 2;
  const line = pts.slice(from, to + 2);
  const count = line.length / 2;
  const bed: number[] = [];
  let lowest = Infinity;
  for (let k = 0; k < line.length; k += 2) {
    lowest = Math.min(lowest, height(line[k], line[k + 1], lowest + riverDepth(hw)) - riverDepth(hw));
    bed.push(lowest);
  }
  const open = new Array<number>(count).fill(0);
  return { pts: line, hw: new Array<number>(count).fill(hw), bed, open, parent: -1, canyon: true, ...VALLEY };
}

/** A river whose vertex `rim` is its first inside the canyon, led down to the floor river; null when it can't be. */
function intoCanyon(
  { pts, hw, bed }: River,
  rim: number,
  canyon: Canyon,
  floor: River,
  height: HeightBelow,
): River | null {
  // Its source lies in the canyon.
  if (rim < 3) return null;
  let foot = rim;
  while (foot < hw.length && !isDown(canyon, pts[2 * foot], pts[2 * foot + 1])) foot++;
  if (foot === hw.length) return null;

  const river: River = {
    pts: pts.slice(0, 2 * foot + 2),
    hw: hw.slice(0, foot + 1),
    bed: bed.slice(0, foot + 1),
    open: new Array<number>(foot + 1).fill(0),
    parent: 0,
    fall: null,
    ...VALLEY,
  };
  let drop = 0;
  for (let i = rim; i <= foot; i++) drop += step(pts, i);
  const falls = drop < LONGEST_FALL;
  if (falls)
    for (let i = rim; i < foot; i++) {
      river.bed[i] = bed[rim - 1];
      river.open![i] = 1;
    }
  const end = crossFloor(river, floor);
  if (falls) {
    const x = pts[2 * foot];
    const y = pts[2 * foot + 1];
    river.fall = { x: pts[2 * rim - 2], y: pts[2 * rim - 1], fx: x, fy: y, hw: hw[foot] };
    digPool(river, foot);
  }
  // Below the lip the bed follows the ground of the canyon, but never under the river it flows into.
  let lowest = bed[rim - 1];
  for (let i = falls ? foot : rim; i < river.hw.length; i++) {
    const depth = riverDepth(river.hw[i]);
    lowest = Math.min(lowest, height(river.pts[2 * i], river.pts[2 * i + 1], lowest + depth) - depth);
    river.bed[i] = Math.max(lowest, floor.bed[end]);
  }
  river.bed[river.bed.length - 1] = floor.bed[end];
  return river;
}

/** Length of the line's segment that ends at vertex `i`. */
function step(pts: readonly number[], i: number): number {
  return Math.hypot(pts[2 * i] - pts[2 * i - 2], pts[2 * i + 1] - pts[2 * i - 1]);
}

function isDown(canyon: Canyon, x: number, y: number): boolean {
  return canyon.extra(x, y) < -FLOOR * canyon.depth(canyon.at({ x, y }).s);
}

/** Leads a stream from the river's end over the floor to the floor river; answers the vertex it joins there. */
function crossFloor(river: River, floor: River): number {
  const last = river.hw.length - 1;
  const fx = river.pts[2 * last];
  const fy = river.pts[2 * last + 1];
  const hw = river.hw[last];
  let end = 0;
  let least = Infinity;
  for (let i = 0; i < floor.hw.length; i++) {
    const square = (floor.pts[2 * i] - fx) ** 2 + (floor.pts[2 * i + 1] - fy) ** 2;
    if (square < least) {
      least = square;
      end = i;
    }
  }
  const length = Math.sqrt(least);
  const dx = floor.pts[2 * end] - fx;
  const dy = floor.pts[2 * end + 1] - fy;
  const phase = (0.013 * fx + 0.007 * fy) % 6.28;
  const steps = Math.max(2, Math.round(length / 60));
  for (let k = 1; k <= steps; k++) {
    const t = k / steps;
    const wobble =
      k === steps ? 0 : (Math.sin(Math.PI * t) * 140 * Math.sin((t * length) / 700 + phase)) / (length || 1);
    river.pts.push(fx + dx * t - dy * wobble, fy + dy * t + dx * wobble);
    river.hw.push(k === steps ? Math.min(hw, floor.hw[end]) : hw);
    river.bed.push(0);
    river.open!.push(0);
  }
  return end;
}

/** Widens the stream into a plunge pool of open water below a fall. */
function digPool({ pts, hw, open }: River, foot: number): void {
  let way = 0;
  for (let i = foot; i < hw.length; i++) {
    if (i > foot) way += step(pts, i);
    hw[i] = Math.min(WIDEST, hw[i] + Math.min(1.2 * hw[i] + 25, 90) * (1 - smooth(120, 320, way)));
    open![i] = 1 - smooth(200, 800, way);
  }
}
