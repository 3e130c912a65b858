/** The piers of the canyon's bridges, and the shadows that tell how high they are: piers' and deck's climb down the walls. */

import type { Graphics } from "pixi.js";
import { LIFT_PER_HEIGHT, TERRAIN_SUN } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import { groundSeenAt, terrainLiftAt } from "../../world/index.js";
import { NEARER, type Pier } from "./bridge-piers.js";

/** Half a shaft's width at its head and at its foot, world units. */
const HEAD_HW = 13;
const FOOT_HW = 27;
/** Its lit face ends this far right of its middle, as a share of its half width. */
const EDGE = 0.22;
const COLORS = {
  lit: 0xb3aa9b,
  dark: 0x67625f,
  plinth: { top: 0xc9c3b6, lit: 0xa79f92, dark: 0x5f5b5a },
  cap: 0x7a746d,
  joint: 0x3d3a3a,
  shadow: 0x1c2436,
} as const;

const [sunX, sunY, sunZ] = TERRAIN_SUN;
const sunFlat = Math.hypot(sunX, sunY);
/** Away from the sun on the map, and how far its ray falls on the way, as drawn lift to a world unit. */
const away = { x: -sunX / sunFlat, y: -sunY / sunFlat };
const RAY_FALL = (sunZ / sunFlat) * LIFT_PER_HEIGHT;
/** A ray is followed in such steps, world units; past the second none has come down in a canyon. */
const RAY_STEP = 24;
const LONGEST_RAY = 2600;

/** Where the shadow of a point lands that hangs at `lift` over a map point, as it is drawn; null behind nearer ground. */
function shadowOf(x: number, y: number, lift: number): Point | null {
  const heightAt = (far: number): number =>
    lift - far * RAY_FALL - terrainLiftAt(x + away.x * far, y + away.y * far);
  let far = 0;
  let above = heightAt(0);
  let next = above;
  while (next > 0 && far < LONGEST_RAY) {
    far += RAY_STEP;
    above = next;
    next = heightAt(far);
  }
  // Between the last two steps, so that the shadows of a deck's points lie in line.
  if (far > 0 && next < 0) far -= (RAY_STEP * next) / (next - above);
  const at = { x: x + away.x * far, y: y + away.y * far };
  const drawnY = at.y - terrainLiftAt(at.x, at.y);
  return groundSeenAt(at.x, drawnY).y > at.y + NEARER ? null : { x: at.x, y: drawnY };
}

/** A band along a line of points, interrupted where they are out of sight. `half_i` is half its width at each. */
function fillBand(
  graphics: Graphics,
  points: readonly (Point | null)[],
  across: Point,
  half_i: (i: number) => number,
  alpha: number,
): void {
  let left: number[] = [];
  let right: number[] = [];
  for (let i = 0; i <= points.length; i++) {
    const point = points[i];
    if (point) {
      const half = half_i(i);
      left.push(point.x + across.x * half, point.y + across.y * half);
      right.unshift(point.x - across.x * half, point.y - across.y * half);
      continue;
    }
    if (left.length > 2) graphics.poly([...left, ...right]).fill({ color: COLORS.shadow, alpha });
    left = [];
    right = [];
  }
}

/** Points along a shaft whose shadows are worked out. */
const SHAFT_POINTS = 14;

export function drawPierShadow(graphics: Graphics, { x, y, lift, head }: Pier): void {
  const points = Array.from({ length: SHAFT_POINTS + 1 }, (_, k) =>
    shadowOf(x, y, lerp(lift, head, k / SHAFT_POINTS) + 1),
  );
  const half = (k: number): number => lerp(FOOT_HW, HEAD_HW, k / SHAFT_POINTS);
  // Where the sun stands along the bridge these lie in one line, over one another.
  fillBand(graphics, points, { x: -away.y, y: away.x }, half, 0.15);
}

/** The half shade at its edges: how much wider each layer is, world units, and how dark. */
const SOFT_EDGE = [
  [9, 0.16],
  [0, 0.2],
  [-9, 0.16],
] as const;
/** Of each stretch between two of a deck's points so many shadows are worked out: it may end at a rim. */
const FINER = 4;

/** `pts` is the deck's middle line on the map, `halfWidth` its own. */
export function drawDeckShadow(
  graphics: Graphics,
  pts: readonly number[],
  lift_i: readonly number[],
  halfWidth: number,
): void {
  const points: (Point | null)[] = [];
  for (let at = 0; at <= FINER * (lift_i.length - 1); at++) {
    const i = Math.min(lift_i.length - 2, Math.floor(at / FINER));
    const share = at / FINER - i;
    const x = lerp(pts[2 * i], pts[2 * i + 2], share);
    const y = lerp(pts[2 * i + 1], pts[2 * i + 3], share);
    points.push(shadowOf(x, y, lerp(lift_i[i], lift_i[i + 1], share)));
  }
  const dx = pts[pts.length - 2] - pts[0];
  const dy = pts[pts.length - 1] - pts[1];
  const length = Math.hypot(dx, dy) || 1;
  const across = { x: -dy / length, y: dx / length };
  for (const [wider, alpha] of SOFT_EDGE) fillBand(graphics, points, across, () => halfWidth + wider, alpha);
}

/** Rings that the shuttering left, from head to foot. */
const JOINTS = 12;

/** What a pier stands on, in the deck's own shade. */
function drawPlinth(graphics: Graphics, x: number, foot: number): void {
  const { plinth, shadow } = COLORS;
  graphics.ellipse(x + 8, foot + 4, 74, 44).fill({ color: shadow, alpha: 0.18 });
  graphics.ellipse(x + 4, foot + 2, 54, 32).fill({ color: shadow, alpha: 0.24 });
  graphics.poly([x - 42, foot - 26, x + 6, foot - 8, x + 6, foot + 26, x - 42, foot + 4]).fill(plinth.lit);
  graphics.poly([x + 6, foot - 8, x + 42, foot - 30, x + 42, foot + 2, x + 6, foot + 26]).fill(plinth.dark);
  graphics.poly([x - 42, foot - 26, x - 6, foot - 46, x + 42, foot - 30, x + 6, foot - 8]).fill(plinth.top);
}

/** A tapering shaft with a lit and a dark face, down to where nearer ground hides it. `under` is the deck's depth. */
export function drawPier(graphics: Graphics, pier: Pier, under: number): void {
  const { x, y } = pier;
  const foot = y - pier.lift;
  const head = y - pier.head + under;
  const whole = foot - 24;
  const shaft = Math.min(whole, y - pier.seenFrom);
  if (shaft <= head) return;
  if (shaft === whole) drawPlinth(graphics, x, foot);
  const footHalf = lerp(HEAD_HW, FOOT_HW, (shaft - head) / (whole - head));
  const headEdge = x + HEAD_HW * EDGE;
  const footEdge = x + footHalf * EDGE;
  graphics
    .poly([x - HEAD_HW, head, headEdge, head, footEdge, shaft + 6, x - footHalf, shaft])
    .fill(COLORS.lit);
  graphics
    .poly([headEdge, head, x + HEAD_HW, head, x + footHalf, shaft - 4, footEdge, shaft + 6])
    .fill(COLORS.dark);
  for (let joint = 1; joint < JOINTS; joint++) {
    const down = joint / JOINTS;
    const half = lerp(HEAD_HW, footHalf, down);
    const at = lerp(head, shaft, down);
    graphics
      .moveTo(x - half, at)
      .lineTo(x + half * EDGE, at + 6 * down)
      .lineTo(x + half, at - 3 * down)
      .stroke({ width: 3, color: COLORS.joint, alpha: 0.35 });
  }
  graphics
    .poly([
      x - HEAD_HW - 1,
      head,
      x + HEAD_HW + 1,
      head,
      x + HEAD_HW + 3,
      Math.min(head + 90, shaft),
      x - HEAD_HW - 3,
      Math.min(head + 60, shaft),
    ])
    .fill({ color: COLORS.shadow, alpha: 0.45 });
  graphics.rect(x - 30, head - 8, 60, 20).fill(COLORS.cap);
}
