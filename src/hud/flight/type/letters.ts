/** The HUD's letters, painted once for each size on the screen: white, so that a tint colours them. */

import { type CanvasSource, Rectangle, Texture } from "pixi.js";
import { MONO_FONT } from "../../../core/screen/fonts.js";
import { newCanvasSource } from "../painting.js";

/** Every letter that the HUD writes: the printable ASCII ones, the dash of an empty order, and the dot between two words. */
const CHARS = `${String.fromCharCode(...Array.from({ length: 95 }, (_, i) => 32 + i))}—·`;
const COLUMNS = 16;
/** A letter's width, its line's height and the height of its upper part, as shares of the type's size. */
export const CHAR_WIDTH = 0.6;
const LINE_HEIGHT = 1.5;
const ASCENT = 1.12;
/** A dark rim round every letter: over a town or surf the panels' shade alone is too thin. */
const RIM = { width: 0.22, colour: "rgba(0, 0, 0, 0.85)" } as const;

export interface Letters {
  /** Whole px of the screen, so that letters stand evenly and sharply. */
  width: number;
  height: number;
  source: CanvasSource;
  byChar: ReadonlyMap<string, Texture>;
}

/** `size` in px of the screen. Type on a bright bar goes without the rim. */
export function paintLetters(size: number, hasRim: boolean): Letters {
  const width = Math.round(CHAR_WIDTH * size);
  const height = Math.round(LINE_HEIGHT * size);
  const source = newCanvasSource();
  source.resize(COLUMNS * width, Math.ceil(CHARS.length / COLUMNS) * height);
  const context = source.context2D;
  Object.assign(context, {
    font: `bold ${size}px ${MONO_FONT}`,
    textAlign: "center",
    lineJoin: "round",
    lineWidth: RIM.width * size,
    strokeStyle: RIM.colour,
    fillStyle: "white",
  });
  const byChar = new Map<string, Texture>();
  [...CHARS].forEach((char, i) => {
    const x = (i % COLUMNS) * width;
    const y = Math.floor(i / COLUMNS) * height;
    context.save();
    // What reaches past a letter's own place would darken its neighbour.
    context.beginPath();
    context.rect(x, y, width, height);
    context.clip();
    // The font's zero has a dot in it, which makes it an 8 on a small screen.
    const shape = char === "0" ? "O" : char;
    if (hasRim) context.strokeText(shape, x + width / 2, y + Math.round(ASCENT * size));
    context.fillText(shape, x + width / 2, y + Math.round(ASCENT * size));
    context.restore();
    byChar.set(char, new Texture({ source, frame: new Rectangle(x, y, width, height) }));
  });
  return { width, height, source, byChar };
}
