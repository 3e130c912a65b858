/** The black fade over the whole window that ends a sortie without a landing. */

import { pageElement, settleLook } from "../core/screen/page.js";

/** The fade itself lasts 800 ms; what follows it starts a little later, so that nobody sees it happen. */
const AFTER_FADE_MS = 900;

let isUp = false;
let hiding: ReturnType<typeof setTimeout> | undefined;

/** Fades to black; nothing while a fade is up. */
export function startFade(): void {
  if (isUp) return;
  isUp = true;
  clearTimeout(hiding);
  const fade = pageElement("screenFade");
  fade.hidden = false;
  settleLook(fade);
  fade.classList.add("black");
}

/** Fades to black and then runs something. */
export function fadeThen(atBlack: () => void): void {
  startFade();
  setTimeout(atBlack, AFTER_FADE_MS);
}

/** Lifts the black again. */
export function clearFade(): void {
  if (!isUp) return;
  isUp = false;
  const fade = pageElement("screenFade");
  fade.classList.remove("black");
  hiding = setTimeout(() => {
    fade.hidden = true;
  }, AFTER_FADE_MS);
}

/** Takes the black away at once; one that is lifting already goes on. */
export function removeFade(): void {
  if (!isUp) return;
  isUp = false;
  const fade = pageElement("screenFade");
  fade.classList.remove("black");
  fade.hidden = true;
}
