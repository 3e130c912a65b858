/** Draws what joins the tanker and its guests: the hose, the drogue and the probes. */

import type { Graphics } from "pixi.js";
import { AIRCRAFT_UPM, LIFT_PER_HEIGHT, UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp, lerp } from "../../core/numbers.js";
import { tanker } from "../../core/sortie/tanker.js";
import { add, HOSE_M, hosePoint, minus, offset, type TankerPose } from "./geometry.js";

/** Widths on the screen and opacities, the widest first: nothing smooths the edges of what is filled here. */
type Edge = readonly [width: number, alpha: number];
const HOSE = {
  color: 0x1d2024,
  edges: [
    [5, 0.22],
    [3.6, 0.4],
    [2.2, 1],
  ],
} as const;
const PROBE = {
  shade: {
    color: 0x3a3f45,
    edges: [
      [4.6, 0.35],
      [3.2, 1],
    ],
  },
  metal: { color: 0x9aa2aa, edges: [[1.4, 1]] },
} as const;
const HOSE_POINTS = 17;
/** How far the slack hose sags, metres. */
const SAG = { least: 0.3, most: 4, perSlack: 0.6, always: 0.5 } as const;

/** The basket, twice as large as in life, so that it reads: its radius and length, metres. */
const BASKET = { radius: 0.9, length: 1.3 } as const;
const RIM_POINTS = 14;
/** A paler ring round it softens its edge. */
const SOFT_RIM = 1.3;

/** A line as one outline: a stroke would come out thin across the squashed world and thick along it. */
function fillRibbon(
  graphics: Graphics,
  points: readonly Point[],
  width: number,
  color: number,
  alpha: number,
): void {
  const left: number[] = [];
  const right: number[] = [];
  for (let i = 0; i < points.length; i++) {
    const before = points[Math.max(0, i - 1)];
    const after = points[Math.min(points.length - 1, i + 1)];
    const dx = after.x - before.x;
    const dy = (after.y - before.y) * VIEW_SQUASH;
    const half = width / 2 / (Math.hypot(dx, dy) || 1);
    const x = -dy * half;
    const y = dx * half * UNSQUASH;
    left.push(points[i].x + x, points[i].y + y);
    right.unshift(points[i].x - x, points[i].y - y);
  }
  graphics.poly([...left, ...right]).fill({ color, alpha });
}

interface Look {
  readonly color: number;
  readonly edges: readonly Edge[];
}

function ribbon(graphics: Graphics, points: readonly Point[], { color, edges }: Look): void {
  for (const [width, alpha] of edges) fillRibbon(graphics, points, width, color, alpha);
}

export function drawHose(graphics: Graphics, pose: Readonly<TankerPose>, drogue: Readonly<Point>): void {
  const from = hosePoint(pose);
  const way = minus(drogue, from);
  const span = Math.hypot(way.x, way.y * VIEW_SQUASH) / AIRCRAFT_UPM;
  const slack = (HOSE_M * tanker.hoseOut - span) * SAG.perSlack + SAG.always;
  const sag = clamp(slack, SAG.least, SAG.most) * LIFT_PER_HEIGHT * AIRCRAFT_UPM;
  const points = Array.from({ length: HOSE_POINTS }, (_, i) => {
    const share = i / (HOSE_POINTS - 1);
    return {
      x: lerp(from.x, drogue.x, share),
      y: lerp(from.y, drogue.y, share) + sag * 4 * share * (1 - share),
    };
  });
  ribbon(graphics, points, HOSE);
}

/** A small basket that opens aft, its coupling at `at`. */
export function drawDrogue(graphics: Graphics, at: Readonly<Point>, heading: number): void {
  const rim = add(at, offset(heading, -BASKET.length, 0));
  const onRim = (angle: number, radius: number = BASKET.radius): Point =>
    add(rim, offset(heading, 0, Math.cos(angle) * radius, Math.sin(angle) * radius));
  const ringOf = (radius: number): Point[] =>
    Array.from({ length: RIM_POINTS }, (_, i) => onRim((i / RIM_POINTS) * 2 * Math.PI, radius));
  const ring = ringOf(BASKET.radius);
  graphics.poly(ringOf(BASKET.radius * SOFT_RIM)).fill({ color: 0xeef0f2, alpha: 0.3 });
  graphics.poly([at, onRim(0), onRim(Math.PI)]).fill(0xb9bec4);
  graphics.poly([at, onRim(Math.PI / 2), onRim(-Math.PI / 2)]).fill(0xb9bec4);
  graphics.poly(ring).fill({ color: 0xeef0f2, alpha: 0.9 }).stroke({ color: 0x33383d, width: 1, alpha: 0.9 });
  graphics.circle(at.x, at.y, 1.6).fill(0x24282c);
}

/** The answer is where its tip is drawn. */
export function drawProbe(
  graphics: Graphics,
  base: Readonly<Point>,
  end: Readonly<Point>,
  out: number,
): Point {
  const tip = { x: lerp(base.x, end.x, out), y: lerp(base.y, end.y, out) };
  ribbon(graphics, [base, tip], PROBE.shade);
  ribbon(graphics, [base, tip], PROBE.metal);
  return tip;
}
