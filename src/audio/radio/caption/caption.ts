/** The radio's caption over the flight: who speaks, with a portrait, and the words. */

import { makeElement, pageElement } from "../../../core/screen/page.js";
import { warTime } from "../../../core/time/clock.js";
import { waitInPlay } from "../../../core/time/waits.js";

/** How long a caption stays at least, ms. */
export const CAPTION_MS = 3200;
/** A long text shrinks until it fits, px on a screen of 2160 lines. */
const FONT_SIZES = [32, 30, 28, 26, 24, 22, 20, 18];

const withoutPortrait = new Set<string>();
let shownAt = 0;
/** Captions shown so far: an older one's end doesn't hide the next. */
let shown = 0;

/** When the last caption was shown, ms of the war's clock; 0 before the first. */
export function lastRadio(): number {
  return shownAt;
}

function portrait(speaker: string, box: HTMLElement): HTMLElement[] {
  box.classList.toggle("with-portrait", !withoutPortrait.has(speaker));
  if (withoutPortrait.has(speaker)) return [];
  const picture = makeElement("img", "rc-portrait") as HTMLImageElement;
  picture.onerror = () => {
    withoutPortrait.add(speaker);
    picture.remove();
    box.classList.remove("with-portrait");
  };
  picture.src = `images/portraits/${speaker}.jpg`;
  return [picture];
}

export function showCaption(speaker: string, name: string, words: string, ms: number): void {
  shownAt = warTime();
  const box = pageElement("radioCaption");
  const text = makeElement("div", "rc-text");
  text.append(makeElement("b", "", name.toUpperCase()), ` ${words}`);
  box.replaceChildren(...portrait(speaker, box), text);
  for (const size of FONT_SIZES) {
    text.style.setProperty("--size", String(size));
    if (text.scrollHeight <= text.clientHeight) break;
  }
  box.classList.add("show");
  const mine = ++shown;
  void waitInPlay(ms).then(() => {
    if (shown === mine) hideCaption();
  });
}

export function hideCaption(): void {
  pageElement("radioCaption").classList.remove("show");
}
