/**
 * Marks that move over a display. Their shapes are drawn once and shared; each frame only places them, so that nothing
 * is drawn anew or made.
 */

import { type Container, Graphics, type GraphicsContext } from "pixi.js";
import { type TacticalIcon, TacticalIcons } from "../symbols/tactical-icons.js";

export interface Marks {
  layer: Container;
  pool: Graphics[];
  used: number;
}

export function newMarks(layer: Container): Marks {
  return { layer, pool: [], used: 0 };
}

/** Draws a shape in white, to be tinted where it is shown. */
export function markShape(draw: (graphics: Graphics) => void): GraphicsContext {
  const graphics = new Graphics();
  draw(graphics);
  return graphics.context;
}

/** A map symbol as a mark. */
export function symbolShape(type: TacticalIcon, size: number, bold = false): GraphicsContext {
  return markShape((graphics) =>
    TacticalIcons.drawIconGraphics(graphics, type, 0, 0, 0, 0xffffff, size, 1, bold),
  );
}

/** A line of length and width 1 to the right, for stretching. */
const line = markShape((graphics) => graphics.rect(0, -0.5, 1, 1).fill(0xffffff));

/** Begins a frame: what isn't placed again disappears with `endMarks`. */
export function beginMarks(marks: Marks): void {
  marks.used = 0;
}

function nextMark(marks: Marks, shape: GraphicsContext): Graphics {
  let mark = marks.pool[marks.used++];
  if (!mark) {
    mark = new Graphics(shape);
    marks.pool.push(mark);
    marks.layer.addChild(mark);
  }
  if (mark.context !== shape) mark.context = shape;
  mark.visible = true;
  return mark;
}

/** Places a shape; the turn is clockwise in radians. */
export function placeMark(
  marks: Marks,
  shape: GraphicsContext,
  x: number,
  y: number,
  turn = 0,
  tint = 0xffffff,
  alpha = 1,
): void {
  const mark = nextMark(marks, shape);
  mark.position.set(x, y);
  mark.rotation = turn;
  mark.scale.set(1, 1);
  mark.tint = tint;
  mark.alpha = alpha;
}

export function placeLine(
  marks: Marks,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  width: number,
  tint: number,
  alpha: number,
): void {
  const mark = nextMark(marks, line);
  mark.position.set(x0, y0);
  mark.rotation = Math.atan2(y1 - y0, x1 - x0);
  mark.scale.set(Math.hypot(x1 - x0, y1 - y0), width);
  mark.tint = tint;
  mark.alpha = alpha;
}

export function endMarks({ pool, used }: Marks): void {
  for (let i = used; i < pool.length && pool[i].visible; i++) pool[i].visible = false;
}
