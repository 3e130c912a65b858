/** The black over everything: launches, landings and the takeoff's loading screen lie behind or in it. */

import { now } from "../time/clock.js";
import { pageElement, settleLook } from "./page.js";

/** When the black stands whole; infinite while it lifts or is not up. */
let blackAt = Infinity;
let hiding: ReturnType<typeof setTimeout> | undefined;

function fadeTo(opacity: 0 | 1, ms: number, easing: string): void {
  const black = pageElement("launchFade");
  black.style.transition = `opacity ${ms}ms ${easing}`;
  black.style.opacity = String(opacity);
}

/** Fades the window to black. */
export function fadeToBlack(ms: number): void {
  clearTimeout(hiding);
  const black = pageElement("launchFade");
  if (black.hidden) {
    black.hidden = false;
    black.style.transition = "none";
    black.style.opacity = "0";
    settleLook(black);
  }
  blackAt = now() + ms;
  fadeTo(1, ms, "ease-in");
}

/** True once the black stands whole. */
export function isAllBlack(): boolean {
  return now() >= blackAt;
}

/** Lifts the black; nothing when there is none or it is lifting already. */
export function liftBlack(ms = 1000): void {
  if (blackAt === Infinity) return;
  blackAt = Infinity;
  fadeTo(0, ms, "ease-out");
  hiding = setTimeout(() => {
    pageElement("launchFade").hidden = true;
  }, ms + 100);
}
