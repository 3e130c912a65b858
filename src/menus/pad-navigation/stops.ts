/** What the highlight can stand on: whatever can be clicked on a screen, and the sectors on the theatre's map. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { pageElement } from "../../core/screen/page.js";
import type { Island } from "../../core/world/island.js";
import { theaterManager } from "../../theatre/index.js";

/** A sector with its place on the screen. */
export interface SectorStop extends Point {
  sector: Island;
}
export type Stop = HTMLElement | SectorStop;

export const isElement = (stop: Stop | null): stop is HTMLElement => stop instanceof HTMLElement;

const SEL =
  "button, [role=button], a[href], [data-wiki], summary, input, select, .choice, .save-row, [data-pad]";
/** Keys are bound on the keyboard alone, the wiki's pages are read as a whole, and LB and RB step through the tabs. */
const SKIP = "#keyTable, #keyDefaults, #wikiArticle *, .btab";

/** First come first served: where the highlight begins on a screen. */
const FIRST_STOPS = [
  "[data-pad-default]",
  "#menuNav .active",
  "#theaterOverviewButton",
  "#leadLoadoutButton",
  "#wikiNav a.active",
  "#wikiNav a",
  "#resumeButton",
  ".primary",
];

/** It is laid out, visible and in no section that is closed. */
export function isShown(element: Element): boolean {
  return element.isConnected && element.checkVisibility({ visibilityProperty: true });
}

export function isUsable(element: Element | null): element is HTMLElement {
  return element !== null && !element.matches(":disabled") && isShown(element);
}

export function isStop(element: Element): boolean {
  return element.matches(SEL) && !element.closest(SKIP) && isUsable(element);
}

export function centreOf(stop: Stop): Point {
  if (!isElement(stop)) return stop;
  const { x, y, width, height } = stop.getBoundingClientRect();
  return { x: x + width / 2, y: y + height / 2 };
}

export function sectorStops(root: Element): SectorStop[] {
  const map = pageElement("mapCanvas");
  if (!root.contains(map) || !isShown(map)) return [];
  const { x, y, width, height } = map.getBoundingClientRect();
  return theaterManager.islands.map((sector) => ({
    sector,
    x: x + (sector.x / THEATER_SIZE) * width,
    y: y + (sector.y / THEATER_SIZE) * height,
  }));
}

export function elementStops(root: Element): HTMLElement[] {
  return [...root.querySelectorAll<HTMLElement>(SEL)].filter(isStop);
}

export function firstStop(root: Element): Stop | null {
  const elements = elementStops(root);
  for (const kind of FIRST_STOPS) {
    const first = elements.find((element) => element.matches(kind));
    if (first) return first;
  }
  return elements[0] ?? sectorStops(root)[0] ?? null;
}
