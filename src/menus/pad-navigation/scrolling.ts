/** Scrolling lists and pages under the pad. Places are measured in their own layout: the laptop's perspective bends those on the screen. */

import { pageElement } from "../../core/screen/page.js";
import type { Direction } from "./directions.js";
import { isUsable } from "./stops.js";

/** One push scrolls a list so far, and a text that is read as a whole, px. */
const SCROLL_STEP = 140;
const READ_STEP = 160;
/** A stop this far past the edge of a list is still moved onto, px of the screen. */
const NEAR_MARGIN = 80;
/** Room left round a weapon's row, px. */
const ROW_GAP = 8;

/** There is more in it than it shows. */
export function hasMore({ scrollHeight, clientHeight }: Element): boolean {
  return scrollHeight > clientHeight + 2;
}

/** The scrolling area round an element that has more than it shows. */
function scrollerOf(element: Element): HTMLElement | null {
  for (let at = element.parentElement; at; at = at.parentElement)
    if (hasMore(at) && /auto|scroll/.test(getComputedStyle(at).overflowY)) return at;
  return null;
}

/** Up and down turn the pages of a text. */
export function readOn(text: HTMLElement, direction: Direction): void {
  if (direction === "down") text.scrollTop += READ_STEP;
  if (direction === "up") text.scrollTop -= READ_STEP;
}

function pageTop(element: HTMLElement): number {
  const { offsetTop, offsetParent } = element;
  return offsetTop + (offsetParent ? pageTop(offsetParent as HTMLElement) : 0);
}

/** The least scrolling that shows an element whole, with so much room above and below it. */
function reveal(element: HTMLElement, scroller: HTMLElement, above = 0, below = 0): void {
  const top = pageTop(element) - pageTop(scroller);
  const highest = top - above;
  const lowest = top + element.offsetHeight + below - scroller.clientHeight;
  if (scroller.scrollTop > highest) scroller.scrollTop = highest;
  else if (scroller.scrollTop < lowest) scroller.scrollTop = lowest;
}

/** A weapon's whole row shows, not just its button; above the first that can be loaded also the cannon's. */
function revealWeapon(element: HTMLElement, list: HTMLElement): void {
  const row = element.closest<HTMLElement>(".weapon-row");
  const rows = [...list.querySelectorAll(".weapon-row")];
  const first = rows.find((other) => [...other.querySelectorAll("button")].some(isUsable));
  const bar = list.querySelector<HTMLElement>(".weapon-clear-all");
  if (row && row !== first) reveal(row, list, (bar?.offsetHeight ?? 0) + ROW_GAP, ROW_GAP);
  else list.scrollTop = 0;
}

export function bringIntoView(element: HTMLElement): void {
  const scroller = scrollerOf(element);
  if (!scroller) return;
  if (scroller === pageElement("weaponSelection")) revealWeapon(element, scroller);
  else reveal(element, scroller);
}

/** Reads a long list on, unless the next stop is in reach; true when it has moved. */
export function scrollOn(from: HTMLElement, next: Element | null, direction: Direction): boolean {
  const scroller = scrollerOf(from);
  if (!scroller || (direction !== "up" && direction !== "down")) return false;
  const view = scroller.getBoundingClientRect();
  if (next && scroller.contains(next)) {
    const { top, height } = next.getBoundingClientRect();
    const centre = top + height / 2;
    if (direction === "down" ? centre <= view.bottom + NEAR_MARGIN : centre >= view.top - NEAR_MARGIN)
      return false;
  }
  const before = scroller.scrollTop;
  scroller.scrollTop += direction === "down" ? SCROLL_STEP : -SCROLL_STEP;
  return Math.abs(scroller.scrollTop - before) >= 1;
}
