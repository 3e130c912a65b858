/**
 * Words that change in flight. A canvas text is painted and sent to the graphics card anew with each change, which can
 * cost more than the rest of the HUD; these only place letters that have been painted before.
 */

import { Container, Sprite } from "pixi.js";
import { uiScale } from "../../../core/screen/renderer.js";
import { GREEN } from "../hud-style.js";
import { type Letters, paintLetters } from "./letters.js";

export interface Words {
  /** Placed, tinted and hidden by its owner; labelled with what it says. */
  view: Container;
  size: number;
  hasRim: boolean;
  /** The point of the words that stands on their place: 0 left or top, 1 right or bottom. */
  anchorX: number;
  anchorY: number;
}

const written: Words[] = [];
/** The HUD's scale that the letters are painted for. */
let scale = 1;
/** By size, first the ones without a rim. */
let painted: readonly [Map<number, Letters>, Map<number, Letters>] = [new Map(), new Map()];

export function addWords(layer: Container, size: number, anchorX = 0, anchorY = 0): Words {
  const words: Words = {
    view: new Container({ tint: GREEN, label: "" }),
    size,
    hasRim: true,
    anchorX,
    anchorY,
  };
  layer.addChild(words.view);
  written.push(words);
  return words;
}

function lettersOf({ size, hasRim }: Words): Letters {
  const bySize = painted[Number(hasRim)];
  let letters = bySize.get(size);
  if (!letters) {
    letters = paintLetters(size * scale, hasRim);
    bySize.set(size, letters);
  }
  return letters;
}

function layOut(words: Words): void {
  const { view, anchorX, anchorY } = words;
  const { width, height, byChar } = lettersOf(words);
  const text = view.label;
  const px = 1 / scale;
  while (view.children.length < text.length) view.addChild(new Sprite({ roundPixels: true }));
  for (let i = 0; i < view.children.length; i++) {
    const letter = view.children[i] as Sprite;
    // Letters left over turn blank: hiding them would make the renderer sort its whole scene anew.
    letter.texture = byChar.get(text[i] ?? " ") ?? byChar.get("?")!;
    letter.scale.set(px);
    letter.position.set((i - anchorX * text.length) * width * px, -anchorY * height * px);
  }
}

export function setWords(words: Words, text: string): void {
  if (words.view.label === text) return;
  words.view.label = text;
  layOut(words);
}

/** The same with the words' looks, for a place that shows something else each time. */
export function restyleWords(words: Words, size: number, hasRim: boolean, anchorX: number): void {
  if (words.size === size && words.hasRim === hasRim && words.anchorX === anchorX) return;
  Object.assign(words, { size, hasRim, anchorX });
  layOut(words);
}

/** Shows a whole number. */
export function numberWords(words: Words, text: (value: number) => string): (value: number) => void {
  let shown = Number.NaN;
  return (value) => {
    if (value === shown) return;
    shown = value;
    setWords(words, text(value));
  };
}

/** Paints every letter for the screen's new size, if it has changed. */
export function fitWords(): void {
  if (uiScale() === scale) return;
  scale = uiScale();
  const old = painted;
  painted = [new Map(), new Map()];
  written.forEach(layOut);
  for (const bySize of old)
    for (const { source, byChar } of bySize.values()) {
      for (const texture of byChar.values()) texture.destroy();
      source.destroy();
    }
}
