/** The orange box that the pad moves: where it stands, how it survives a page that is drawn anew, and what it brings into view. */

import { pageElement } from "../../core/screen/page.js";
import { theaterManager } from "../../theatre/index.js";
import { payloadManager } from "../../weapons/index.js";
import { rowOfUsedUp } from "./routes/weapon-list-route.js";
import { bringIntoView } from "./scrolling.js";
import { elementStops, firstStop, isElement, isShown, isStop, isUsable, type Stop } from "./stops.js";

/** Finds an element's successor on a page that has been drawn anew. */
type Finder = (root: Element) => Element | null;

interface Highlight {
  stop: Stop | null;
  find: Finder | null;
  /** The pad is in use: a mouse that moves hides the box, which stays where it is. */
  isShowing: boolean;
}
export const highlight: Highlight = { stop: null, find: null, isShowing: false };

/** The way down to an element from the nearest one with an id, by the places among their neighbours. */
function findByPlace(element: Element): Finder | null {
  const anchor = element.parentElement?.closest("[id]");
  if (!anchor) return null;
  const places: number[] = [];
  for (let at = element; at !== anchor; at = at.parentElement as Element)
    places.unshift([...(at.parentElement as Element).children].indexOf(at));
  return () =>
    places.reduce<Element | null>(
      (at, place) => at?.children[place] ?? null,
      document.getElementById(anchor.id),
    );
}

function finderOf(element: HTMLElement): Finder | null {
  const { id } = element;
  if (id) return () => document.getElementById(id);
  const { wiki } = element.dataset;
  if (wiki === undefined) return findByPlace(element);
  const link = `[data-wiki="${CSS.escape(wiki)}"]`;
  return (root) => pageElement("wikiNav").querySelector(link) ?? root.querySelector(link);
}

/** Standing on a weapon shows it in the picture, as a click on its row would. */
function previewWeapon(element: HTMLElement): void {
  const row = element.closest<HTMLElement>(".weapon-row[data-weapon]");
  if (row && !row.classList.contains("active")) payloadManager.selectWeapon(row.dataset.weapon as string);
}

export function moveHighlight(stop: Stop | null): void {
  if (isElement(highlight.stop)) highlight.stop.classList.remove("pad-focus");
  highlight.stop = stop;
  highlight.find = isElement(stop) ? finderOf(stop) : null;
  if (!stop) return;
  if (!isElement(stop)) {
    theaterManager.selectIsland(stop.sector);
    return;
  }
  if (highlight.isShowing) stop.classList.add("pad-focus");
  bringIntoView(stop);
  previewWeapon(stop);
}

/** Still there to be pressed, on this screen. */
export function isHeld(stop: Stop | null, root: Element): boolean {
  return isElement(stop) && root.contains(stop) && isUsable(stop);
}

function nearestTo(element: Element, root: Element): HTMLElement | null {
  const { x, y } = element.getBoundingClientRect();
  const distance = (stop: HTMLElement): number => {
    const box = stop.getBoundingClientRect();
    return Math.hypot(box.x - x, box.y - y);
  };
  return elementStops(root).reduce<HTMLElement | null>(
    (nearest, stop) => (nearest && distance(nearest) <= distance(stop) ? nearest : stop),
    null,
  );
}

/** The screen that the highlight is on, and where it was left on the one that this covers. */
let here: Element | null = null;
let covered: { root: Element; stop: Stop } | null = null;

/** A screen that comes up is entered at its first stop; one that was only covered for a while, where it was left. */
function enterScreen(root: Element | null): void {
  if (root === here) return;
  const { stop, isShowing } = highlight;
  const back = covered?.root === root ? covered.stop : null;
  covered = here && stop && root && isShown(here) ? { root: here, stop } : null;
  here = root;
  if (root && isHeld(back, root)) moveHighlight(back);
  else moveHighlight(root && isShowing ? firstStop(root) : null);
}

/** A button that its own press has used up gives way: a weapon's to its row, where a second press changes nothing. */
function successorOf(usedUp: Element, root: Element): HTMLElement | null {
  return rowOfUsedUp(usedUp) ?? nearestTo(usedUp, root);
}

/** Finds the highlight's place on the screen in front, also after the page has changed below it. */
export function keepHighlight(root: Element | null): void {
  enterScreen(root);
  if (!root) return;
  const { stop, find, isShowing } = highlight;
  if (!isElement(stop) || isHeld(stop, root)) return;
  const again = stop.isConnected ? stop : find?.(root);
  const isHere = again instanceof HTMLElement && root.contains(again);
  if (isHere && (isStop(again) || again.matches(".weapon-row"))) moveHighlight(again);
  else if (isShowing) {
    const isUsedUp = isHere && isShown(again) && again.matches(":disabled");
    moveHighlight(isUsedUp ? successorOf(again, root) : firstStop(root));
  }
}

export function wakeHighlight(): void {
  if (highlight.isShowing) return;
  highlight.isShowing = true;
  document.body.classList.add("pad-mode");
  if (isElement(highlight.stop)) highlight.stop.classList.add("pad-focus");
}

/** Mouse and keyboard have the screen again; the highlight's place is kept. */
export function hideHighlight(): void {
  if (!highlight.isShowing) return;
  highlight.isShowing = false;
  document.body.classList.remove("pad-mode");
  if (isElement(highlight.stop)) highlight.stop.classList.remove("pad-focus");
}
