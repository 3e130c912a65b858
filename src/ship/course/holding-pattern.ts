/** The carrier's holding pattern: two half turns joined by straight legs, clear of land. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Pose } from "../../core/geometry.js";
import type { HoldingPattern } from "../../core/ship/carrier-course.js";
import { landAt } from "../../world/index.js";
import { isSurelyNearLand, seaGrid } from "./sea-grid.js";

/** Turn radius and leg length tried, the widest first, world units. */
const SIZES: readonly (readonly [R: number, S: number])[] = [
  [4000, 10_000],
  [4000, 7000],
  [3000, 7000],
  [3000, 4000],
];
/** Clearances from land tried, world units. */
const CLEARANCES = [4000, 3000];
/** The whole loop keeps this far from the theatre's edge, world units. */
const EDGE = 1000;
/** Spacing of the points tested along the loop, and of the rings tested round each, world units. */
const LOOP_STEP = 500;
const RING_STEP = 1000;
/** Length of the loop that is tested in one go, world units. */
const SEARCH_STEP = 4 * LOOP_STEP;
const RING_DIRECTIONS = 24;

const ringX = Float64Array.from({ length: RING_DIRECTIONS }, (_, i) =>
  Math.cos((i / RING_DIRECTIONS) * 2 * Math.PI),
);
const ringY = Float64Array.from({ length: RING_DIRECTIONS }, (_, i) =>
  Math.sin((i / RING_DIRECTIONS) * 2 * Math.PI),
);

export function holdLength({ R, S }: HoldingPattern): number {
  return 2 * Math.PI * R + 2 * S;
}

/** The ship's turning point and heading where she is on the loop. */
export function holdPose(loop: Readonly<HoldingPattern>): Pose {
  const { px, py, h, side, R, S, s } = loop;
  const length = holdLength(loop);
  const along = ((s % length) + length) % length;
  const halfTurn = Math.PI * R;

  // Where it lies from the start: towards the loop's side, along the first heading, and how far the ship has turned.
  let across = 0;
  let ahead = along - length;
  let turned = 0;
  if (along < halfTurn) {
    turned = along / R;
    across = R * (1 - Math.cos(turned));
    ahead = R * Math.sin(turned);
  } else if (along < halfTurn + S) {
    turned = Math.PI;
    across = 2 * R;
    ahead = halfTurn - along;
  } else if (along < 2 * halfTurn + S) {
    turned = (along - S) / R;
    across = R * (1 - Math.cos(turned));
    ahead = R * Math.sin(turned) - S;
  }

  const start = (h * Math.PI) / 180;
  const sin = Math.sin(start);
  const cos = Math.cos(start);
  return {
    x: px + side * across * cos + ahead * sin,
    y: py + side * across * sin - ahead * cos,
    heading: (h + (side * turned * 180) / Math.PI + 720) % 360,
  };
}

/**
 * Finds a loop from a point and heading that stays at least `minClear` from land; null where none fits. Pauses after
 * every few points, so that a tick can take the search a step at a time.
 */
export function* planHold(
  px: number,
  py: number,
  heading: number,
  minClear = 3000,
): Generator<void, HoldingPattern | null> {
  const clearances = new Set(CLEARANCES.map((clear) => Math.max(clear, minClear)));
  for (const clear of clearances) {
    for (const [R, S] of SIZES) {
      for (const side of [1, -1] as const) {
        const loop: HoldingPattern = { px, py, h: heading, side, R, S, s: 0, clear };
        if (!isClear(loop, 0, Number.POSITIVE_INFINITY, mayBeOpen)) continue;
        let from = 0;
        for (
          ;
          from < holdLength(loop) && isClear(loop, from, from + SEARCH_STEP, isOpen);
          from += SEARCH_STEP
        )
          yield;
        loop.s = 0;
        if (from >= holdLength(loop)) return loop;
      }
    }
  }
  return null;
}

type OpenWaterTest = (x: number, y: number, clear: number) => boolean;

/** Sends a ship from one distance along the loop to another, and tests every point that she comes by. */
function isClear(loop: HoldingPattern, from: number, to: number, test: OpenWaterTest): boolean {
  const end = Math.min(to, holdLength(loop));
  for (loop.s = from; loop.s < end; loop.s += LOOP_STEP) {
    const { x, y } = holdPose(loop);
    if (!test(x, y, loop.clear)) return false;
  }
  return true;
}

/** The quick test goes round first, so that the dear one mostly meets open water. */
function mayBeOpen(x: number, y: number, clear: number): boolean {
  const far = THEATER_SIZE - EDGE;
  if (x < EDGE || y < EDGE || x > far || y > far) return false;
  return !isSurelyNearLand(seaGrid(), x, y, clear);
}

/** No land at a point nor on rings round it up to the clearance. */
function isOpen(x: number, y: number, clear: number): boolean {
  if (landAt(x, y)) return false;
  for (let d = RING_STEP; ; d += RING_STEP) {
    const radius = Math.min(d, clear);
    for (let i = 0; i < RING_DIRECTIONS; i++)
      if (landAt(x + radius * ringX[i], y + radius * ringY[i])) return false;
    if (radius === clear) return true;
  }
}
