/** The one message over the flight: a title and a few lines. A new one takes the place of the one that shows. */

import { camera, view } from "../../core/screen/camera.js";
import { makeElement, pageElement } from "../../core/screen/page.js";
import { countDown, countLeft, holdCount, newCountdown } from "../../core/time/countdown.js";
import { wait } from "../../core/time/waits.js";

/**
 * The view looks ahead of the jet, so that one flying south is where the banner hangs: the banner goes below it, and
 * back up when the jet has come down past the middle. Shares of the view's height.
 */
const JET_IS_HIGH = 0.4;
const JET_IS_LOW = 0.55;

const hiding = newCountdown();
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
  countDown(hiding, ms, hideBanner);
}

/** Whoever looks at the pause's map meanwhile still reads it afterwards. */
export function holdBanner(isHeld: boolean): void {
  holdCount(hiding, isHeld);
}

/** Resolves once the message that shows has been read. */
export function bannerRead(): Promise<void> {
  return wait(countLeft(hiding));
}

function hideBanner(): void {
  isShown = false;
  pageElement("hudBanner").classList.remove("show");
}
