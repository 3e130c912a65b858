/** The laptop's tabs and taskbar, and what surrounds the payload page's list of weapons. */

import { pageElement } from "../../../core/screen/page.js";
import type { Direction } from "../directions.js";
import { isShown, isUsable } from "../stops.js";
import { rowStart, rowStops, weaponRows } from "./weapon-list-route.js";
import { wikiEntries, wikiRoute } from "./wiki-route.js";

const TABS = ["backToTheaterButton", "showPayloadButton", "wikiTab"];
/** Each jet's button stands over its drone's; Start Sortie ends both rows. */
const JETS = ["leadLoadoutButton", "wingLoadoutButton"];
const DRONES = ["leadDroneLoadoutButton", "wingDroneLoadoutButton"];
const START = "launchMissionButton";

/** The stop in the weapon list from which More information was entered. */
let entered: HTMLElement | null = null;

const firstUsable = (...elements: (HTMLElement | null | undefined)[]): HTMLElement | null =>
  elements.find((element) => element && isUsable(element)) ?? null;

/** The next usable one in a ring of buttons. */
function along(ring: readonly string[], from: HTMLElement, direction: Direction): HTMLElement | null {
  const ids = direction === "left" ? ring.toReversed() : ring;
  const at = ids.indexOf(from.id);
  return firstUsable(
    ...[...ids.slice(at + 1), ...ids.slice(0, Math.max(at, 0))].map((id) => pageElement(id)),
  );
}

/** While the start menu is open it leads to Shut down. */
function startTarget(): HTMLElement | null {
  return firstUsable(pageElement("shutdownButton"), pageElement("startButton"));
}

function fromTaskbar(from: HTMLElement, direction: Direction): HTMLElement | null {
  const speaker = pageElement("tbSpeaker");
  if (direction === "down") return from;
  if (direction !== "up") return from === speaker ? startTarget() : firstUsable(speaker);
  if (isShown(pageElement("wikiPage"))) return wikiEntries().at(-1) ?? null;
  if (!isShown(pageElement("payloadMenu"))) return null;
  return from === speaker ? rowStart(weaponRows().at(-1)) : firstUsable(pageElement("previewWeaponMore"));
}

/** Into the list of weapons from above. */
function intoList(): HTMLElement | null {
  return rowStart(weaponRows()[0]) ?? firstUsable(pageElement("clearAllWeapons"));
}

function fromSlots(from: HTMLElement, direction: Direction): HTMLElement | null {
  const drone = DRONES.indexOf(from.id);
  const jet = JETS.indexOf(from.id);
  const pair = (ids: readonly string[], first: number): HTMLElement | null =>
    firstUsable(pageElement(ids[first]), pageElement(ids[1 - first]));
  if (direction === "left" || direction === "right") {
    const besideDrone = drone < 0 ? null : along([...DRONES, START], from, direction);
    return besideDrone ?? along([...JETS, START], from, direction);
  }
  if (direction === "up") return drone < 0 ? from : pair(JETS, drone);
  return (jet < 0 ? null : pair(DRONES, jet)) ?? intoList();
}

function fromRow(row: HTMLElement, from: HTMLElement, direction: Direction): HTMLElement | null {
  const stops = rowStops(row);
  const at = stops.indexOf(from);
  if (direction === "right") return stops[at + 1] ?? from;
  if (direction !== "left") return null;
  if (at > 0) return stops[at - 1];
  const more = pageElement("previewWeaponMore");
  if (!isUsable(more)) return null;
  entered = from;
  return more;
}

/** Back to where More information was entered, as long as that still does something. */
function fromMore(direction: Direction): HTMLElement | null {
  if (direction === "down") return startTarget();
  if (direction !== "right") return null;
  const back = entered && document.getElementById(entered.id);
  const row = (back ?? pageElement("weaponList").querySelector(".active"))?.closest<HTMLElement>(
    ".weapon-row",
  );
  const isLive = (stop: HTMLElement): boolean => isUsable(stop) && !stop.classList.contains("disabled");
  if (back && isLive(back)) return back;
  return (row && rowStops(row).find(isLive)) ?? firstUsable(back) ?? rowStart(weaponRows()[0]);
}

export function laptopRoute(from: HTMLElement, direction: Direction): HTMLElement | null {
  if (!pageElement("laptop").contains(from)) return null;
  const inWiki = wikiRoute(from, direction);
  if (inWiki) return inWiki;
  if (from.matches("#startButton, #shutdownButton, #tbSpeaker")) return fromTaskbar(from, direction);
  if (from.matches(".btab") && direction !== "up" && direction !== "down")
    return along(TABS, from, direction);
  if (!isShown(pageElement("payloadMenu"))) return null;
  if (from.matches(".btab"))
    return direction === "down" ? firstUsable(...JETS.map((id) => pageElement(id))) : null;
  if ([...JETS, ...DRONES, START].includes(from.id)) return fromSlots(from, direction);
  if (from.id === "previewWeaponMore") return fromMore(direction);
  const row = from.closest<HTMLElement>(".weapon-row");
  return row && fromRow(row, from, direction);
}
