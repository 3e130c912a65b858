/** Moves the highlight one step: along the laptop's own routes, else to the nearest stop that way. */

import { clamp } from "../../core/numbers.js";
import { pageElement } from "../../core/screen/page.js";
import type { Direction } from "./directions.js";
import { highlight, isHeld, moveHighlight } from "./highlight.js";
import { nearestIn } from "./nearest.js";
import { laptopRoute } from "./routes/laptop-route.js";
import { theatreRoute } from "./routes/theatre-route.js";
import { weaponListRoute } from "./routes/weapon-list-route.js";
import { scrollOn } from "./scrolling.js";
import {
  centreOf,
  elementStops,
  firstStop,
  isElement,
  isUsable,
  type SectorStop,
  type Stop,
  sectorStops,
} from "./stops.js";

const SLIDER_STEP = 5;
/** The title's buttons and the card that they open stand side by side: up and down stay in their column. */
const COLUMNS = "#menuNav, #menuCards";

function slide(slider: HTMLInputElement, direction: Direction): void {
  const step = direction === "left" ? -SLIDER_STEP : SLIDER_STEP;
  slider.valueAsNumber = clamp(
    slider.valueAsNumber + step,
    Number(slider.min || 0),
    Number(slider.max || 100),
  );
  slider.dispatchEvent(new Event("input", { bubbles: true }));
}

function isSlider(stop: Stop): stop is HTMLInputElement {
  return stop instanceof HTMLInputElement && stop.type === "range";
}

/** Between Start and the Shut down in its open menu. */
function startMenuRoute(from: Stop, direction: Direction): Stop | null {
  const [start, shutDown] = [pageElement("startButton"), pageElement("shutdownButton")];
  if (!isUsable(shutDown)) return null;
  if (from === start && direction === "up") return shutDown;
  return from === shutDown && direction === "down" ? start : null;
}

function laptopStop(from: Stop, direction: Direction, sectors: readonly SectorStop[]): Stop | null {
  const first = startMenuRoute(from, direction) ?? theatreRoute(from, direction, sectors);
  if (first || !isElement(from)) return first;
  return laptopRoute(from, direction) ?? weaponListRoute(from, direction);
}

/** The highlight's place among what now stands on the screen. */
function placeNow(root: Element, sectors: readonly SectorStop[]): Stop | null {
  const { stop } = highlight;
  if (stop === null || isElement(stop)) return isHeld(stop, root) ? stop : null;
  return sectors.find(({ sector }) => sector === stop.sector) ?? null;
}

export function move(direction: Direction, root: Element): void {
  const sectors = sectorStops(root);
  const from = placeNow(root, sectors);
  if (!from) {
    moveHighlight(firstStop(root));
    return;
  }
  const isAside = direction === "left" || direction === "right";
  if (isSlider(from) && isAside) {
    slide(from, direction);
    return;
  }
  const onRoute = laptopStop(from, direction, sectors);
  if (onRoute) {
    if (onRoute !== from) moveHighlight(onRoute);
    return;
  }
  const column = isElement(from) && !isAside ? from.closest(COLUMNS) : null;
  const others = [...elementStops(column ?? root), ...sectors].filter((stop) => stop !== from);
  const next = nearestIn<Stop>(others, centreOf(from), direction, centreOf);
  if (isElement(from) && scrollOn(from, isElement(next) ? next : null, direction)) return;
  if (next) moveHighlight(next);
}
