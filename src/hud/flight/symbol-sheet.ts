/**
 * The symbols that move over the displays by the hundred. They are painted once, side by side on one sheet, so that a
 * batch of stamps can show them all.
 */

import { Rectangle, Texture } from "pixi.js";
import type { Point } from "../../core/geometry.js";
import type { StampBatch } from "../../effects/index.js";
import { type PaintedIcon, paintIcon } from "../symbols/tactical-icons.js";
import { evenDots, newCanvasSource, type Paint, paintDensity, paintRims, resizeSource } from "./painting.js";

export interface DisplaySymbol {
  /** What its lines cover, px. */
  width: number;
  height: number;
  /** In white, to be tinted where it is shown. */
  paint: Paint;
  /** A piece of a line, painted past its ends so that it can be stretched. */
  isLine: boolean;
  /** Its place on the sheet. */
  texture: Texture;
}

const SHEET_WIDTH = 320;
/** Room for the soft rim on every side, px. */
const RIM = 4;
/** Length of the piece that lines are stretched from, px. */
const PIECE = 2;

const symbols: DisplaySymbol[] = [];
const sheet = newCanvasSource();

export function newSymbol(width: number, height: number, paint: Paint, isLine = false): DisplaySymbol {
  const texture = new Texture({ source: sheet, frame: new Rectangle() });
  const symbol = { width, height, paint, isLine, texture };
  symbols.push(symbol);
  return symbol;
}

/** A map symbol, whose glow reaches past its outline. */
export function iconSymbol(type: PaintedIcon, size: number, isBold = false): DisplaySymbol {
  const side = 3 * size + 6;
  return newSymbol(side, side, (context) => paintIcon(context, type, size, isBold));
}

/** A line for `stampLine`. */
export function lineSymbol(width: number): DisplaySymbol {
  const paint: Paint = (context) => context.fillRect(-RIM - PIECE, -width / 2, 2 * (RIM + PIECE), width);
  return newSymbol(PIECE, width, paint, true);
}

export function stampLine(
  batch: StampBatch,
  line: DisplaySymbol,
  from: Readonly<Point>,
  to: Readonly<Point>,
  tint: number,
  opacity: number,
): void {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const middle = { x: from.x + dx / 2, y: from.y + dy / 2 };
  const stamp = batch.next(line.texture, middle, tint, opacity);
  stamp.rotation = Math.atan2(dy, dx);
  stamp.scaleX = Math.sqrt(dx * dx + dy * dy) / line.texture.frame.width;
}

/** Paints every symbol for the screen's size. */
export function paintSymbols(): void {
  const density = paintDensity(true);
  layOutSheet(density);
  const context = sheet.context2D;
  context.clearRect(0, 0, sheet.pixelWidth, sheet.pixelHeight);
  for (const { paint, isLine, texture } of symbols) {
    const { frame } = texture;
    const { x, y, width, height } = frame;
    context.save();
    context.beginPath();
    context.rect(x, y, width, height);
    context.clip();
    context.setTransform(density, 0, 0, density, x + width / 2, y + height / 2);
    context.fillStyle = context.strokeStyle = "white";
    paint(context);
    context.restore();
    frame.scale(1 / density);
    if (isLine) frame.pad(-RIM, 0);
    texture.updateUvs();
  }
  paintRims(sheet, density);
  sheet.update();
}

/** Gives each symbol its frame in rows, in dots of the sheet. */
function layOutSheet(density: number): void {
  const side = (length: number): number => evenDots(length + 2 * RIM, density);
  const sheetWidth = side(SHEET_WIDTH);
  let x = 0;
  let y = 0;
  let rowHeight = 0;
  for (const { width, height, texture } of symbols) {
    if (x + side(width) > sheetWidth) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    texture.frame.set(x, y, side(width), side(height));
    x += side(width);
    rowHeight = Math.max(rowHeight, side(height));
  }
  resizeSource(sheet, sheetWidth / density, (y + rowHeight) / density, density);
}
