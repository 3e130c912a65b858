/** The one message over the flight: a title and a few lines. A new one takes the place of the one that shows. */

import { camera, view } from "../../core/screen/camera.js";
import { makeElement, pageElement } from "../../core/screen/page.js";
import { now } from "../../core/time/clock.js";
import { wait } from "../../core/time/waits.js";

/**
 * The view looks ahead of the jet, so that one flying south is where the banner hangs: the banner goes below it, and
 * back up when the jet has come down past the middle. Shares of the view's height.
 */
const JET_IS_HIGH = 0.4;
const JET_IS_LOW = 0.55;

let hiding: ReturnType<typeof setTimeout> | undefined;
/** Until when the last one shows, ms of the game's clock. */
let showsUntil = 0;
/** What it has left to show while a pause covers it, ms. */
let held: number | null = null;
let isShown = false;
let isBelow = false;

/** Every drawn frame: the banner keeps clear of the jet. */
export function placeBanner(): void {
  const jet = 0.5 - (camera.offsetY + camera.baseOffsetY) / view.h;
  const wasBelow = isBelow;
  isBelow = jet < (isBelow ? JET_IS_LOW : JET_IS_HIGH);
  if (isShown && isBelow !== wasBelow) pageElement("hudBanner").classList.toggle("below", isBelow);
}

export function showBanner(title: string, lines: readonly string[] = [], ms = 5000): void {
  const banner = pageElement("hudBanner");
  banner.replaceChildren(
    makeElement("div", "bannerTitle neon-text", title),
    ...lines.map((line) => makeElement("div", "bannerText", line)),
  );
  banner.classList.toggle("below", isBelow);
  banner.classList.add("show");
  isShown = true;
  held = null;
  hideAfter(ms);
}

function hideAfter(ms: number): void {
  clearTimeout(hiding);
  hiding = setTimeout(hideBanner, ms);
  showsUntil = now() + ms;
}

/** Whoever looks at the pause's map meanwhile still reads it afterwards. */
export function holdBanner(): void {
  if (!isShown || held !== null) return;
  clearTimeout(hiding);
  held = showsUntil - now();
}

export function letGoBanner(): void {
  if (held !== null) hideAfter(held);
  held = null;
}

/** Resolves once the message that shows has been read. */
export function bannerRead(): Promise<void> {
  return wait(Math.max(0, showsUntil - now()));
}

function hideBanner(): void {
  clearTimeout(hiding);
  isShown = false;
  pageElement("hudBanner").classList.remove("show");
}
