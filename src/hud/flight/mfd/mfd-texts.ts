/** The display's texts: taken in order each time a page is drawn, and kept for the next time. */

import { type Container, Sprite, Texture } from "pixi.js";
import { GREEN } from "../hud-style.js";
import { CHAR_WIDTH } from "../type/letters.js";
import { addWords, restyleWords, setWords, type Words } from "../type/words.js";

export const MFD = { left: 220, top: 870, width: 195, height: 200 } as const;

/** Rows of a list, their height and their type's size, px. */
const MFD_ROWS = 9;
const ROW_HEIGHT = 20;
const ROW_TYPE = 16;
const ROW_TOP = 9;
/** Capitals stand this much lower in their line than in its middle: the selection's bar is centred on them. */
const BAR_DROP = 2;
const SIDE_ROOM = 12;
/** A longer list takes the swap triangle's corner. */
const ROWS_ABOVE_TRIANGLE = 7;
/** Between a row's name and its note: the same ten letters fit as on the home page. */
const NOTE_GAP = 7;
/** A selected row's type. */
const ON_BAR = 0x001a00;

export interface MfdTexts {
  layer: Container;
  /** Behind the selected row. */
  bar: Sprite;
  pool: Words[];
  used: number;
  /** They reach into the swap triangle's corner. */
  takesCorner: boolean;
}

export function newMfdTexts(layer: Container): MfdTexts {
  const bar = layer.addChild(new Sprite({ texture: Texture.WHITE, roundPixels: true }));
  return { layer, bar, pool: [], used: 0, takesCorner: false };
}

export function beginTexts(texts: MfdTexts): void {
  texts.used = 0;
  texts.takesCorner = false;
  texts.bar.visible = false;
}

export function endTexts({ pool, used }: MfdTexts): void {
  for (let i = used; i < pool.length; i++) pool[i].view.visible = false;
}

/** Writes at a place of the panel; `align` 1 writes up to it. */
export function write(
  texts: MfdTexts,
  words: string,
  x: number,
  y: number,
  size: number,
  fill: number = GREEN,
  align: 0 | 1 = 0,
): void {
  let text = texts.pool[texts.used++];
  if (!text) {
    text = addWords(texts.layer, size);
    texts.pool.push(text);
  }
  text.view.visible = true;
  text.view.tint = fill;
  restyleWords(text, size, fill !== ON_BAR, align);
  setWords(text, words);
  text.view.position.set(MFD.left + x, MFD.top + y);
}

/** An airfield's name: its sector's words and its number there. */
const AIRFIELD = /^(\S+) (\S).*-AP(\d)$/;

/**
 * A name of `most` letters. A designation stands for the whole, as in CVN-78 CARRIER; an airfield is called by its
 * sector's first word, the second one's initial and its number; any other name is cut.
 */
function shorten(name: string, most: number): string {
  const [first] = name.split(" ");
  if (/\d/.test(first) && first.length <= most) return first;
  const [, word, initial, number] = AIRFIELD.exec(name) ?? [];
  if (word) return `${word.slice(0, most - 3)} ${initial}${number}`;
  return `${name.slice(0, most - 1).trimEnd()}.`;
}

/** Names that have been cut, by the letters that there was room for: a page is written again at each of its changes. */
const shortened = new Map<number, Map<string, string>>();

/** A name for the room, px, that it shares with a note of so many letters. */
export function cut(name: string, room: number, size: number, noteLength = 0): string {
  const most = Math.max(3, Math.floor(room / (CHAR_WIDTH * size)) - noteLength);
  if (name.length <= most) return name;
  let known = shortened.get(most);
  if (!known) {
    known = new Map();
    shortened.set(most, known);
  }
  let words = known.get(name);
  if (words === undefined) {
    words = shorten(name, most);
    known.set(name, words);
  }
  return words;
}

export interface ListRow {
  name: string;
  /** On the right, with its colour where that differs from the row's. */
  note: string;
  noteFill?: number;
  fill: number;
  /** The bar's colour while selected. */
  bar: number;
}

function showBar(bar: Sprite, y: number, colour: number): void {
  bar.visible = true;
  bar.tint = colour;
  bar.position.set(MFD.left + 7, MFD.top + y + BAR_DROP);
  bar.setSize(MFD.width - 14, ROW_HEIGHT);
}

/** A list of rows; a long one is scrolled so that the selection is seen. */
export function writeList(texts: MfdTexts, rows: readonly ListRow[], selected: number): void {
  const first = Math.max(0, Math.min(rows.length - MFD_ROWS, selected - MFD_ROWS + 1));
  const shown = Math.min(MFD_ROWS, rows.length - first);
  texts.takesCorner = shown > ROWS_ABOVE_TRIANGLE;
  for (let i = 0; i < shown; i++) {
    const { name, note, fill, noteFill = fill, bar } = rows[first + i];
    const y = ROW_TOP + i * ROW_HEIGHT;
    const isSelected = first + i === selected;
    if (isSelected) showBar(texts.bar, y, bar);
    const noteX = MFD.width - SIDE_ROOM;
    if (note) write(texts, note, noteX, y, ROW_TYPE, isSelected ? ON_BAR : noteFill, 1);
    const room = MFD.width - 2 * SIDE_ROOM - (note ? NOTE_GAP : 0);
    const words = cut(name, room, ROW_TYPE, note.length);
    write(texts, words, SIDE_ROOM, y, ROW_TYPE, isSelected ? ON_BAR : fill);
  }
}
