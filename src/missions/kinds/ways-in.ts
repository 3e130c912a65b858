/** By which roads a tasking's vehicles come: all ways end at one place, and each is as long as its drive shall last. */

import type { Point } from "../../core/geometry.js";
import type { VehicleRoute } from "../../core/world/world-target.js";
import {
  anyOf,
  byLength,
  isBridgeDown,
  landOf,
  placesAt,
  searchWays,
  seekRoad,
  wayFrom,
} from "../../enemy/index.js";
import type { Ways } from "../../enemy/roads/routes/ways.js";
import { wouldBeSeen } from "../flight-now.js";
import type { Placing } from "../tasking.js";

export type Way = Pick<VehicleRoute, "pts" | "k" | "bridges">;

/** Where no road is long enough a shorter drive will do, down to the last of these shares. */
const SHARES = [1, 0.85, 0.7, 0.55];

/** Every way of at most so many world units to the nearest road within reach of a place. */
export function* waysByRoad(to: Readonly<Point>, reach: number, most: number): Placing<Ways> {
  const land = landOf(to);
  const goal = land && (yield* seekRoad(to, land, reach));
  return goal ? yield* searchWays(goal, byLength, most) : null;
}

export const isOpenWay = ({ bridges }: Way): boolean => !bridges.some(isBridgeDown);

/** A way of this length over bridges that stand, from a start that is fit. */
export function* wayOfLength(
  ways: Ways,
  length: number,
  isFit: (start: Readonly<Point>) => boolean,
): Placing<Way> {
  for (const share of SHARES) {
    const places = yield* placesAt(ways, share * length);
    const starts = places.filter((place) => isFit(place) && !wouldBeSeen(place));
    const way = yield* anyOf(starts, (start) => {
      const found = wayFrom(ways, start);
      return found && isOpenWay(found) ? found : null;
    });
    if (way) return way;
  }
  return null;
}
