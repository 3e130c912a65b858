/** The glass that the pages paint on: surfaces as sharp as the screen shows them, and their inks and type. */

import { MONO_FONT } from "../../core/screen/fonts.js";

/** Normal symbols; selections and the wingman; neutral; the way to go; cautions; warnings; scales. */
export const INK = {
  green: "#4dff5e",
  cyan: "#5ef4ff",
  white: "#e9f5ea",
  magenta: "#ff62ee",
  amber: "#ffb22e",
  red: "#ff4a3d",
  dim: "#2f9a3a",
  drone: "#b4b8bc",
  jolly: "#7dff7a",
} as const;

/** One cleared surface, in the display's own px. */
export interface Glass {
  context: CanvasRenderingContext2D;
  w: number;
  h: number;
  /** How much larger type is set, where the window is so small that it could not be read. */
  type: number;
  /** Width of the light round its letters, in the screen's own px. */
  glow: number;
}

/** Never less than this many pixels to one of the display's, however small the window. */
const LEAST_SHARPNESS = 0.5;

/** Width of the light round letters, px of the display. */
const GLOW = 4;

/** Clears a surface and fits its pixels to those of the screen; `scale` is what the layout gave its display. */
export function surfaceOf(canvas: HTMLCanvasElement, scale: number, type: number): Glass {
  const w = canvas.clientWidth;
  const h = canvas.clientHeight;
  const k = (devicePixelRatio || 1) * Math.max(LEAST_SHARPNESS, scale);
  canvas.width = Math.max(1, Math.round(w * k));
  canvas.height = Math.max(1, Math.round(h * k));
  const context = canvas.getContext("2d");
  if (!context) throw new Error("no surface to paint on");
  context.scale(k, k);
  return { context, w, h, type, glow: GLOW * k };
}

export function glowText(
  { context, type, glow }: Glass,
  text: string,
  x: number,
  y: number,
  colour: string,
  px: number,
  align: CanvasTextAlign = "center",
): void {
  context.font = `bold ${px * type}px ${MONO_FONT}`;
  context.textAlign = align;
  context.textBaseline = "middle";
  context.fillStyle = colour;
  context.shadowColor = `${colour}90`;
  context.shadowBlur = glow;
  context.fillText(text, x, y);
  context.shadowBlur = 0;
}

export function stroke(context: CanvasRenderingContext2D, colour: string, width: number, alpha = 1): void {
  context.strokeStyle = colour;
  context.lineWidth = width;
  context.globalAlpha = alpha;
  context.stroke();
  context.globalAlpha = 1;
}

export function strokeLine(
  context: CanvasRenderingContext2D,
  from: readonly [number, number],
  to: readonly [number, number],
  colour: string,
  width: number,
): void {
  context.beginPath();
  context.moveTo(...from);
  context.lineTo(...to);
  stroke(context, colour, width);
}

export function strokeCircle(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  r: number,
  colour: string,
  width: number,
  alpha = 1,
): void {
  context.beginPath();
  context.arc(x, y, r, 0, 2 * Math.PI);
  stroke(context, colour, width, alpha);
}

export function fillDot(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  r: number,
  colour: string,
): void {
  context.beginPath();
  context.arc(x, y, r, 0, 2 * Math.PI);
  context.fillStyle = colour;
  context.fill();
}

/** A compass rose's figure: its letter, else tens of degrees. */
export function roseLabel(degrees: number, digits: number): string {
  return { 0: "N", 90: "E", 180: "S", 270: "W" }[degrees] ?? String(degrees / 10).padStart(digits, "0");
}
