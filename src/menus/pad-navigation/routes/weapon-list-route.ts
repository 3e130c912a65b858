/** The payload page's list of weapons: up and down from row to row, staying on the same kind of button. */

import { pageElement } from "../../../core/screen/page.js";
import type { Direction } from "../directions.js";
import { isShown, isUsable } from "../stops.js";

const isLive = (button: Element): boolean => isUsable(button) && !button.classList.contains("disabled");

/** What can be stood on in a row, from left to right: its buttons, or the row itself when it has none. */
export function rowStops(row: HTMLElement): HTMLElement[] {
  const buttons = [...row.querySelectorAll<HTMLElement>("button")].filter(isUsable);
  return buttons.length === 0 && "pad" in row.dataset && isShown(row) ? [row] : buttons;
}

/** The rows with something to stand on, and the one that is left. */
export function weaponRows(left: Element | null = null): HTMLElement[] {
  const rows = [...pageElement("weaponList").querySelectorAll<HTMLElement>(".weapon-row")];
  return rows.filter((row) => isShown(row) && (row === left || rowStops(row).length > 0));
}

/** Where a row is entered from outside the list: at its MAX, as long as that does something. */
export function rowStart(row: HTMLElement | undefined): HTMLElement | null {
  return (row && rowStops(row)[0]) ?? null;
}

/** Where a press that has used up a button of the list leaves the highlight: on the whole row, below CLEAR ALL on the first. */
export function rowOfUsedUp(button: Element): HTMLElement | null {
  if (!pageElement("weaponList").contains(button)) return null;
  return button.closest<HTMLElement>(".weapon-row") ?? weaponRows()[0] ?? null;
}

/** The button of a row that does what the one just left does in its own. */
function sameButton(from: HTMLElement, row: HTMLElement): HTMLElement | null {
  const stops = rowStops(row);
  const byId = (start: string, end = ""): HTMLElement | undefined =>
    stops.find(({ id }) => id.startsWith(start) && id.endsWith(end));
  const max = byId("max-");
  const clear = byId("empty-");
  const [way] = from.id.split("-", 1);
  if (way === "empty") return clear ?? max ?? stops[0] ?? null;
  if (way !== "inc" && way !== "dec") return max ?? clear ?? stops[0] ?? null;
  const kind = from.id.slice(from.id.lastIndexOf("-"));
  const arrows = stops.filter((stop) => stop.matches(".arrow-btn"));
  const sameWay = arrows.filter(({ id }) => id.startsWith(way));
  return (
    byId(`${way}-`, kind) ??
    sameWay.find(isLive) ??
    arrows.find(isLive) ??
    sameWay[0] ??
    arrows[0] ??
    max ??
    clear ??
    stops[0] ??
    null
  );
}

export function weaponListRoute(from: HTMLElement, direction: Direction): HTMLElement | null {
  if (!pageElement("weaponSelection").contains(from) || (direction !== "up" && direction !== "down"))
    return null;
  const start = pageElement("launchMissionButton");
  const clearAll = pageElement("clearAllWeapons");
  const row = from.closest<HTMLElement>(".weapon-row");
  if (!row) return direction === "up" && isUsable(start) ? start : null;
  const rows = weaponRows(row);
  const next = rows[rows.indexOf(row) + (direction === "down" ? 1 : -1)];
  if (next) return sameButton(from, next);
  return [direction === "down" ? pageElement("tbSpeaker") : clearAll, start].find(isUsable) ?? null;
}
