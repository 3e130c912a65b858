/** Rounds the sharp corners that roads have where they turn off outside a settlement: nobody paves a corner. */

import type { Work } from "../../core/time/time-sliced-job.js";
import type { Road } from "../terrain-data.js";
import type { RoadPlan } from "./road-plan.js";

/** A bend begins and ends up to this far from the corner, world units. */
const BEND = 220;
/** Points that a bend is drawn through. */
const BEND_STEPS = 6;
/** A turn of less than about 30 degrees is no corner: its cosine. */
const STRAIGHT = 0.87;
/** Points are told apart by eighths of a world unit; keys spread their rows apart. */
const PER_UNIT = 8;
const KEY_STRIDE = 2 ** 24;

const key = (x: number, y: number): number =>
  Math.round(x * PER_UNIT) * KEY_STRIDE + Math.round(y * PER_UNIT);

/** Rounds what is a corner of one road alone: where roads meet, the junction stays. */
export function* roundCorners({ data: { roads }, piece }: RoadPlan): Work {
  const seen = new Set<number>();
  const junctions = new Set<number>();
  for (const { kind, pts } of roads) {
    // Roads meet a street at its ends alone.
    const step = kind === "street" || kind === "lane" ? pts.length - 2 : 2;
    for (let k = 0; k < pts.length; k += step) {
      const at = key(pts[k], pts[k + 1]);
      if (seen.has(at)) junctions.add(at);
      seen.add(at);
    }
    yield "go on";
  }
  for (const road of roads) {
    // The mainland's highways run on into the next piece, which has them as they are.
    if (road.kind === "highway" && piece.landmass) continue;
    const { pts } = road;
    // Where the last bend ended: the next one begins after it.
    let done = 0;
    for (let k = 2; k + 3 < pts.length; k += 2) {
      if (!isCorner(road, k) || junctions.has(key(pts[k], pts[k + 1]))) continue;
      done = roundCorner(road, k, done, junctions);
      k = done;
    }
    yield "go on";
  }
}

function isCorner({ pts }: Road, k: number): boolean {
  const ax = pts[k] - pts[k - 2];
  const ay = pts[k + 1] - pts[k - 1];
  const bx = pts[k + 2] - pts[k];
  const by = pts[k + 3] - pts[k + 1];
  return ax * bx + ay * by < STRAIGHT * Math.hypot(ax, ay) * Math.hypot(bx, by);
}

/**
 * Where a bend begins or ends, going from the corner at `k` point by point, `end` at most: its place, and the last point
 * that it replaces.
 */
function bendEnd(
  { pts }: Road,
  k: number,
  step: 2 | -2,
  end: number,
  junctions: ReadonlySet<number>,
): { x: number; y: number; last: number } {
  let left = BEND;
  for (let at = k; ; at += step) {
    const next = at + step;
    const dx = pts[next] - pts[at];
    const dy = pts[next + 1] - pts[at + 1];
    const length = Math.hypot(dx, dy);
    const isEnd = next === end || junctions.has(key(pts[next], pts[next + 1]));
    if (!isEnd && length < left) {
      left -= length;
      continue;
    }
    // The road's end and a junction keep a short straight before them.
    const share = Math.min(left / length, isEnd ? 0.7 : 1);
    return { x: pts[at] + dx * share, y: pts[at + 1] + dy * share, last: at };
  }
}

/** Puts a bend in a corner's place, after the point at `done`; returns the place of its last point. */
function roundCorner(road: Road, k: number, done: number, junctions: ReadonlySet<number>): number {
  const { pts } = road;
  const from = bendEnd(road, k, -2, done, junctions);
  const to = bendEnd(road, k, 2, pts.length - 2, junctions);
  const bend: number[] = [];
  for (let step = 0; step <= BEND_STEPS; step++) {
    const t = step / BEND_STEPS;
    const a = (1 - t) ** 2;
    const b = 2 * t * (1 - t);
    const c = t * t;
    bend.push(a * from.x + b * pts[k] + c * to.x, a * from.y + b * pts[k + 1] + c * to.y);
  }
  pts.splice(from.last, to.last + 2 - from.last, ...bend);
  return from.last + bend.length - 2;
}
