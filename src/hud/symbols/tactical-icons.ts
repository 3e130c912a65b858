/** The one set of map symbols, in two forms: for the renderer's graphics and for a 2D canvas. */

import type { Graphics, GraphicsContext } from "pixi.js";

export type TacticalIcon = "aircraft" | "ground" | "structure" | "sam" | "fighter" | "turret" | "dot";
/** Those that displays show by the hundred. */
export type PaintedIcon = "ground" | "structure" | "sam" | "fighter";

/** A symbol's corners for size 1, flat x, y, its nose up. */
const OUTLINES: Readonly<Record<"aircraft" | "ground" | "structure" | "triangle", readonly number[]>> = {
  aircraft: [0, -1.5, -1, 1, 0, 0.5, 1, 1],
  ground: [0, -1, 1, 0, 0, 1, -1, 0],
  structure: [-1, -1, 1, -1, 1, 1, -1, 1],
  triangle: [0, -1.5, -1, 1, 1, 1],
};
/** On a canvas the triangle is lower. */
const CANVAS_TRIANGLE = [0, -1, -1, 1, 1, 1];

/** Widths and opacities of the soft glow round a symbol. */
const GLOW = [
  { width: 6, alpha: 0.2 },
  { width: 3, alpha: 0.4 },
] as const;
/** The same over a dark rim, which takes some of it away. */
const PAINTED_GLOW = [
  { width: 6, alpha: 0.25 },
  { width: 3, alpha: 0.65 },
] as const;
const OUTLINE_GLOW = [
  { width: 5, alpha: 0.2 },
  { width: 1.6, alpha: 1 },
] as const;
const BOLD_GLOW = [
  { width: 6, alpha: 0.32 },
  { width: 2.2, alpha: 1 },
] as const;

function placed(outline: readonly number[], x: number, y: number, turn: number, size: number): number[] {
  const cos = Math.cos(turn) * size;
  const sin = Math.sin(turn) * size;
  const points: number[] = [];
  for (let k = 0; k < outline.length; k += 2)
    points.push(x + outline[k] * cos - outline[k + 1] * sin, y + outline[k] * sin + outline[k + 1] * cos);
  return points;
}

/** Adds a symbol to a drawing; angles in radians, 0 up and clockwise. A structure always stands upright. */
function drawIconGraphics(
  graphics: Graphics | GraphicsContext,
  type: TacticalIcon,
  x: number,
  y: number,
  rotation: number,
  color: number,
  size = 6,
  alpha = 1,
  bold = false,
): void {
  if (type === "dot") {
    graphics.circle(x, y, 0.5 * size).fill({ color, alpha });
  } else if (type === "turret") {
    const tipX = x + Math.sin(rotation) * 1.5 * size;
    const tipY = y - Math.cos(rotation) * 1.5 * size;
    graphics
      .moveTo(x, y)
      .lineTo(tipX, tipY)
      .stroke({ color, width: size / 2, alpha: 0.1 * alpha });
    graphics
      .moveTo(x, y)
      .lineTo(tipX, tipY)
      .stroke({ color, width: size / 4, alpha: 0.2 * alpha });
    const core = { color: 0xffffff, width: Math.max(1, size / 8), alpha: 0.8 * alpha };
    graphics.moveTo(x, y).lineTo(tipX, tipY).stroke(core);
  } else if (type === "fighter") {
    const points = placed(OUTLINES.triangle, x, y, rotation, size);
    for (const glow of bold ? BOLD_GLOW : OUTLINE_GLOW)
      graphics.poly(points).stroke({ color, width: glow.width, alpha: glow.alpha * alpha, join: "round" });
  } else {
    const outline = OUTLINES[type === "sam" ? "triangle" : type];
    const points = placed(outline, x, y, type === "structure" ? 0 : rotation, size);
    graphics.poly(points).fill({ color, alpha });
    for (const glow of GLOW)
      graphics.poly(points).stroke({ color, width: glow.width, alpha: glow.alpha * alpha, join: "round" });
  }
}

/** Paints a symbol of the first form on a canvas in white, upright round the middle, to be tinted and turned. */
export function paintIcon(
  context: CanvasRenderingContext2D,
  type: PaintedIcon,
  size: number,
  bold = false,
): void {
  const outline = OUTLINES[type === "sam" || type === "fighter" ? "triangle" : type];
  const isOutlined = type === "fighter";
  context.beginPath();
  for (let k = 0; k < outline.length; k += 2) context.lineTo(outline[k] * size, outline[k + 1] * size);
  context.closePath();
  context.strokeStyle = context.fillStyle = "white";
  // A unit's diamond is so small that only a round one is seen; the others keep their corners.
  context.lineJoin = isOutlined || type === "ground" ? "round" : "miter";
  if (!isOutlined) context.fill();
  for (const { width, alpha } of isOutlined ? (bold ? BOLD_GLOW : OUTLINE_GLOW) : PAINTED_GLOW) {
    context.lineWidth = width;
    context.globalAlpha = alpha;
    context.stroke();
  }
  context.globalAlpha = 1;
}

/** Draws a symbol on a canvas in its present opacity, and leaves the canvas as it was. Turrets are not for canvases. */
function drawIconSurface(
  context: CanvasRenderingContext2D,
  type: TacticalIcon,
  x: number,
  y: number,
  rotation: number,
  color: string,
  size = 6,
): void {
  if (type === "turret") return;
  context.save();
  context.translate(x, y);
  context.rotate(rotation);
  context.beginPath();
  if (type === "dot") context.arc(0, 0, 0.5 * size, 0, 2 * Math.PI);
  else {
    const outline = type === "sam" || type === "fighter" ? CANVAS_TRIANGLE : OUTLINES[type];
    for (let k = 0; k < outline.length; k += 2) context.lineTo(outline[k] * size, outline[k + 1] * size);
    context.closePath();
  }
  if (type === "fighter") {
    context.strokeStyle = color;
    context.lineWidth = 1.5;
    context.stroke();
  } else {
    context.fillStyle = color;
    context.fill();
  }
  context.restore();
}

export const TacticalIcons = { drawIconGraphics, drawIconSurface };
