/**
 * The theatre page: from Overview down through the map's sectors to the taskbar, and back up. A card with more on it than
 * it shows is read like a page of the wiki: it lies to the right of the map, and below Overview.
 */

import { pageElement } from "../../../core/screen/page.js";
import { theaterManager } from "../../../theatre/index.js";
import type { Direction } from "../directions.js";
import { nearestIn } from "../nearest.js";
import { hasMore, readOn } from "../scrolling.js";
import { centreOf, isElement, isShown, isUsable, type SectorStop, type Stop } from "../stops.js";

function fromSector(from: SectorStop, direction: Direction, sectors: readonly SectorStop[]): Stop {
  const others = sectors.filter(({ sector }) => sector !== from.sector);
  const next = nearestIn(others, from, direction, centreOf);
  if (next || direction === "left") return next ?? from;
  const card = pageElement("sectorInfo");
  if (direction === "right") return hasMore(card) ? card : from;
  const beyond = pageElement(direction === "down" ? "startButton" : "theaterOverviewButton");
  return isUsable(beyond) ? beyond : from;
}

function fromCard(card: HTMLElement, direction: Direction, sectors: readonly SectorStop[]): Stop {
  readOn(card, direction);
  if (direction !== "left") return card;
  const shown = sectors.find(({ sector }) => sector === theaterManager.selectedIsland);
  return shown ?? nearestIn(sectors, centreOf(card), direction, centreOf) ?? card;
}

function fromOverview(from: HTMLElement, direction: Direction, sectors: readonly SectorStop[]): Stop | null {
  const card = pageElement("sectorInfo");
  if (direction === "up") return from;
  if (direction !== "down") return null;
  if (hasMore(card)) return card;
  return nearestIn(sectors, centreOf(from), direction, centreOf) ?? sectors[0] ?? null;
}

export function theatreRoute(from: Stop, direction: Direction, sectors: readonly SectorStop[]): Stop | null {
  if (!isShown(pageElement("theaterMap"))) return null;
  if (!isElement(from)) return fromSector(from, direction, sectors);
  if (from.id === "sectorInfo") return fromCard(from, direction, sectors);
  if (from.id === "theaterOverviewButton") return fromOverview(from, direction, sectors);
  if (from.matches(".btab")) return direction === "down" ? pageElement("theaterOverviewButton") : null;
  if (direction !== "up" || !from.matches("#startButton, #tbSpeaker, #shutdownButton")) return null;
  return sectors.reduce<SectorStop | null>(
    (lowest, stop) => (lowest && lowest.y >= stop.y ? lowest : stop),
    null,
  );
}
