/** The theatre page: from Overview down through the map's sectors to the taskbar, and back up. */

import { pageElement } from "../../../core/screen/page.js";
import type { Direction } from "../directions.js";
import { nearestIn } from "../nearest.js";
import { centreOf, isElement, isShown, isUsable, type SectorStop, type Stop } from "../stops.js";

export function theatreRoute(from: Stop, direction: Direction, sectors: readonly SectorStop[]): Stop | null {
  const page = pageElement("theaterMap");
  if (!isShown(page)) return null;
  const overview = pageElement("theaterOverviewButton");
  if (!isElement(from)) {
    if (direction === "left" || direction === "right") return null;
    const beyond = pageElement(direction === "down" ? "startButton" : "theaterOverviewButton");
    const others = sectors.filter(({ sector }) => sector !== from.sector);
    return nearestIn(others, from, direction, centreOf) ?? (isUsable(beyond) ? beyond : null);
  }
  if (from.matches(".btab")) return direction === "down" ? overview : null;
  if (from === overview) {
    if (direction === "down")
      return nearestIn(sectors, centreOf(from), direction, centreOf) ?? sectors[0] ?? null;
    return direction === "up" ? from : null;
  }
  if (direction !== "up" || !from.matches("#startButton, #tbSpeaker, #shutdownButton")) return null;
  return sectors.reduce<SectorStop | null>(
    (lowest, stop) => (lowest && lowest.y >= stop.y ? lowest : stop),
    null,
  );
}
