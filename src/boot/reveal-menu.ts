/** Lets the title stand alone for a moment, then fades the menu's window in. */

import { pageElement } from "../core/screen/page.js";
import { now } from "../core/time/clock.js";
import { nextFrame, wait } from "../core/time/waits.js";

/** The window comes no sooner than this long after the game's modules have loaded, ms. */
const MENU_IN_MS = 4000;
/** The fade lasts 1.5 s; then the transition is taken off again. */
const FADE_MS = 1600;

export async function revealMenu(launchedAt: number): Promise<void> {
  await wait(Math.max(0, MENU_IN_MS - (now() - launchedAt)));
  // Two frames more: the saves just listed are laid out before they show.
  await nextFrame();
  await nextFrame();
  const { classList } = pageElement("menu");
  classList.add("fading");
  classList.remove("held");
  await wait(FADE_MS);
  classList.remove("fading");
}
