/** Rounds the corners that roads have outside a settlement: nobody paves a corner. */

import type { Work } from "../../core/time/time-sliced-job.js";
import type { Road } from "../terrain-data.js";
import type { RoadPlan } from "./road-plan.js";

/** A bend begins and ends up to this far from the corner, world units. */
const BEND = 220;
/** Points that a bend is drawn through, and the fewer of a slight one. */
const BEND_STEPS = 6;
const SLIGHT_STEPS = 3;
/** Cosines of turns: up to about 12 degrees a road goes on straight, and up to 30 it bends only a little. */
const STRAIGHT = 0.978;
const SLIGHT = 0.87;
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
    roundTurns(road, SLIGHT, junctions, roundCorner);
    roundTurns(road, STRAIGHT, junctions, roundSlightly);
    yield "go on";
  }
}

/** Puts a bend in a turn's place, after the point at `done`; returns the place of its last point. */
type Rounding = (road: Road, k: number, junctions: ReadonlySet<number>, done: number) => number;

function roundTurns(road: Road, least: number, junctions: ReadonlySet<number>, round: Rounding): void {
  const { pts } = road;
  // Where the last bend ended: the next one begins after it.
  let done = 0;
  for (let k = 2; k + 3 < pts.length; k += 2) {
    if (turnAt(road, k) >= least || junctions.has(key(pts[k], pts[k + 1]))) continue;
    done = round(road, k, junctions, done);
    k = done;
  }
}

/** The cosine of a road's turn at a point. */
function turnAt({ pts }: Road, k: number): number {
  const ax = pts[k] - pts[k - 2];
  const ay = pts[k + 1] - pts[k - 1];
  const bx = pts[k + 2] - pts[k];
  const by = pts[k + 3] - pts[k + 1];
  const legs = Math.hypot(ax, ay) * Math.hypot(bx, by);
  return legs === 0 ? 1 : (ax * bx + ay * by) / legs;
}

/** True where a road turns by more than about 30 degrees at a point. */
export function isCorner(road: Road, k: number): boolean {
  return turnAt(road, k) < SLIGHT;
}

/** Where a bend begins or ends, and the last point that it replaces. */
interface BendEnd {
  x: number;
  y: number;
  last: number;
}

/** Goes from the corner at `k` point by point, `end` at most. */
function bendEnd(
  { pts }: Road,
  k: number,
  step: 2 | -2,
  end: number,
  junctions: ReadonlySet<number>,
): BendEnd {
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

function roundCorner(road: Road, k: number, junctions: ReadonlySet<number>, done: number): number {
  const from = bendEnd(road, k, -2, done, junctions);
  const to = bendEnd(road, k, 2, road.pts.length - 2, junctions);
  return layBend(road, k, from, to, BEND_STEPS);
}

/** A slight turn is rounded between its neighbours, or a long curve would lose its form. */
function roundSlightly(road: Road, k: number, junctions: ReadonlySet<number>): number {
  const from = bendEnd(road, k, -2, k - 2, junctions);
  const to = bendEnd(road, k, 2, k + 2, junctions);
  return layBend(road, k, from, to, SLIGHT_STEPS);
}

function layBend({ pts }: Road, k: number, from: BendEnd, to: BendEnd, steps: number): number {
  const x = pts[k];
  const y = pts[k + 1];
  const legs = Math.hypot(x - from.x, y - from.y) * Math.hypot(to.x - x, to.y - y) || 1;
  const turn = ((x - from.x) * (to.x - x) + (y - from.y) * (to.y - y)) / legs;
  // The more a road turns back, the less its corner pulls at the bend: so it is part of a circle, not pointed.
  const pull = Math.sqrt((1 + turn) / 2);
  const bend: number[] = [];
  for (let step = 0; step <= steps; step++) {
    const t = step / steps;
    const a = (1 - t) ** 2;
    const b = 2 * t * (1 - t) * pull;
    const c = t * t;
    const sum = a + b + c;
    bend.push((a * from.x + b * x + c * to.x) / sum, (a * from.y + b * y + c * to.y) / sum);
  }
  pts.splice(from.last, to.last + 2 - from.last, ...bend);
  return from.last + bend.length - 2;
}
