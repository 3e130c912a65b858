/**
 * The last frames of flight, each with its times and what the world held: one typed array per column, written in
 * place, so that recording costs a few stores and no memory. Pauses and menus leave no frames.
 */

import { KNOTS_PER_SPEED } from "../core/constants.js";
import { player } from "../core/jet/player.js";
import { activeTreeCount } from "../core/world/tree-grid.js";
import { particles } from "../core/world/world-lists.js";
import { fxCounts } from "../effects/index.js";
import { buildQueueSize } from "../streaming/index.js";

/** 68 seconds at 60 frames a second. */
const CAPACITY = 4096;

/**
 * In the report's order. Times in ms: the frame's stamp, the time since the last one, the physics ticks, the
 * building of the scene and its drawing. Then counts, the jet's place and its speed in knots.
 */
export const COLUMNS = [
  "t",
  "dt",
  "phys",
  "scene",
  "draw",
  "steps",
  "parts",
  "puffs",
  "fx",
  "trees",
  "builds",
  "x",
  "y",
  "spd",
] as const;
export type Column = (typeof COLUMNS)[number];
export type FrameRow = Record<Column, number>;

const columns = Object.fromEntries(COLUMNS.map((name) => [name, new Float64Array(CAPACITY)])) as Record<
  Column,
  Float64Array
>;
/** The slot that the next frame takes, and how many are held. */
let head = 0;
let count = 0;

/** Records one drawn frame of a sortie. */
export function perfRecord(
  t: number,
  dt: number,
  phys: number,
  scene: number,
  draw: number,
  steps: number,
): void {
  const [puffs, fx] = fxCounts();
  columns.t[head] = t;
  columns.dt[head] = dt;
  columns.phys[head] = phys;
  columns.scene[head] = scene;
  columns.draw[head] = draw;
  columns.steps[head] = steps;
  columns.parts[head] = particles.count;
  columns.puffs[head] = puffs;
  columns.fx[head] = fx;
  columns.trees[head] = activeTreeCount;
  columns.builds[head] = buildQueueSize();
  columns.x[head] = player.x;
  columns.y[head] = player.y;
  columns.spd[head] = player.currentSpeed * KNOTS_PER_SPEED;
  head = (head + 1) % CAPACITY;
  count = Math.min(count + 1, CAPACITY);
}

/** The time stamp of the newest frame; null before the first. */
export function lastFrameTime(): number | null {
  return count > 0 ? columns.t[(head + CAPACITY - 1) % CAPACITY] : null;
}

/** The frames stamped between two times, oldest first. */
export function framesBetween(from: number, to: number): FrameRow[] {
  const rows: FrameRow[] = [];
  for (let age = count; age > 0; age--) {
    const slot = (head + CAPACITY - age) % CAPACITY;
    if (columns.t[slot] < from || columns.t[slot] > to) continue;
    rows.push(Object.fromEntries(COLUMNS.map((name) => [name, columns[name][slot]])) as FrameRow);
  }
  return rows;
}
