/** The piers of the canyon's bridges, and the shadows that tell how high they are: piers' and deck's climb down the walls. */

import type { Graphics } from "pixi.js";
import { LIFT_PER_HEIGHT, TERRAIN_SUN } from "../../core/constants.js";
import { lerp } from "../../core/numbers.js";
import { terrainLiftAt } from "../../world/index.js";
import type { Pier } from "./bridge-piers.js";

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

/** Where the shadow of a point lands that hangs at `lift` over a map point: x, y as they are drawn. */
function shadowOf(x: number, y: number, lift: number): [x: number, y: number] {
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
  return [x + away.x * far, y + away.y * far - terrainLiftAt(x + away.x * far, y + away.y * far)];
}

/** A band between two lines of points, both given from the same end. */
function fillBand(
  graphics: Graphics,
  left: readonly number[],
  right: readonly number[],
  alpha: number,
): void {
  const back: number[] = [];
  for (let i = right.length - 2; i >= 0; i -= 2) back.push(right[i], right[i + 1]);
  graphics.poly([...left, ...back]).fill({ color: COLORS.shadow, alpha });
}

/** Points along a shaft whose shadows are worked out. */
const SHAFT_POINTS = 14;

export function drawPierShadow(graphics: Graphics, { x, y, lift }: Pier, top: number): void {
  const left: number[] = [];
  const right: number[] = [];
  for (let k = 0; k <= SHAFT_POINTS; k++) {
    const up = k / SHAFT_POINTS;
    const [sx, sy] = shadowOf(x, y, lerp(lift, top, up) + 1);
    const half = lerp(FOOT_HW, HEAD_HW, up);
    left.push(sx - away.y * half, sy + away.x * half);
    right.push(sx + away.y * half, sy - away.x * half);
  }
  // Where the sun stands along the bridge these lie in one line, over one another.
  fillBand(graphics, left, right, 0.15);
}

/** The half shade at its edges: how much wider each layer is, world units, and how dark. */
const SOFT_EDGE = [
  [9, 0.16],
  [0, 0.2],
  [-9, 0.16],
] as const;

/** `left` and `right` are the deck's edges as they are drawn, at the height `top`. */
export function drawDeckShadow(
  graphics: Graphics,
  left: readonly number[],
  right: readonly number[],
  top: number,
): void {
  for (const [wider, alpha] of SOFT_EDGE) {
    const edges: [number[], number[]] = [[], []];
    for (let i = 0; i < left.length; i += 2) {
      const dx = right[i] - left[i];
      const dy = right[i + 1] - left[i + 1];
      const out = wider / (Math.hypot(dx, dy) || 1);
      edges[0].push(...shadowOf(left[i] - dx * out, left[i + 1] + top - dy * out, top));
      edges[1].push(...shadowOf(right[i] + dx * out, right[i + 1] + top + dy * out, top));
    }
    fillBand(graphics, ...edges, alpha);
  }
}

/** Rings that the shuttering left, from head to foot. */
const JOINTS = 12;

/** A tapering shaft with a lit and a dark face, on a plinth in the deck's own shade. `under` is the deck's depth. */
export function drawPier(graphics: Graphics, { x, y, lift }: Pier, top: number, under: number): void {
  const foot = y - lift;
  const head = y - top + under;
  const shaft = foot - 24;
  const { plinth, shadow } = COLORS;
  graphics.ellipse(x + 8, foot + 4, 74, 44).fill({ color: shadow, alpha: 0.18 });
  graphics.ellipse(x + 4, foot + 2, 54, 32).fill({ color: shadow, alpha: 0.24 });
  graphics.poly([x - 42, foot - 26, x + 6, foot - 8, x + 6, foot + 26, x - 42, foot + 4]).fill(plinth.lit);
  graphics.poly([x + 6, foot - 8, x + 42, foot - 30, x + 42, foot + 2, x + 6, foot + 26]).fill(plinth.dark);
  graphics.poly([x - 42, foot - 26, x - 6, foot - 46, x + 42, foot - 30, x + 6, foot - 8]).fill(plinth.top);

  const headEdge = x + HEAD_HW * EDGE;
  const footEdge = x + FOOT_HW * EDGE;
  graphics
    .poly([x - HEAD_HW, head, headEdge, head, footEdge, shaft + 6, x - FOOT_HW, shaft])
    .fill(COLORS.lit);
  graphics
    .poly([headEdge, head, x + HEAD_HW, head, x + FOOT_HW, shaft - 4, footEdge, shaft + 6])
    .fill(COLORS.dark);
  for (let joint = 1; joint < JOINTS; joint++) {
    const down = joint / JOINTS;
    const half = lerp(HEAD_HW, FOOT_HW, down);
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
      head + 90,
      x - HEAD_HW - 3,
      head + 60,
    ])
    .fill({ color: shadow, alpha: 0.45 });
  graphics.rect(x - 30, head - 8, 60, 20).fill(COLORS.cap);
}
