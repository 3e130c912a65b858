/** Whose a point of the map is. On land there is one answer; off its shores land and airspace may be two sectors'. */

import { PIXELS_PER_MILE } from "../core/constants.js";
import { away, nearestOf, type Point } from "../core/geometry.js";
import type { Island } from "../core/world/island.js";
import { landNameAt, ownsPoint } from "../world/index.js";
import { islandNamed, theaterManager } from "./theater-manager.js";

/** So far out to sea an airfield's fighters answer, world units. */
const AIRSPACE = 30 * PIXELS_PER_MILE;
/** So far out to sea a sea island reaches, as a share of its size. */
const OFF_SHORE = 1.3;

/** The sector or island on whose land a point lies, its rivers included; null over the sea. */
export function sectorAt(at: Readonly<Point>): Island | null {
  return islandNamed(landNameAt(at)) ?? null;
}

/** Who answers for the air there: at sea whoever has the nearest airfield, if any is near. */
export function whoseAirspace(at: Readonly<Point>): Island | null {
  const below = sectorAt(at);
  if (below) return below;
  const fields = theaterManager.islands.flatMap((island) =>
    island.airports.map(({ x, y }) => ({ x, y, island })),
  );
  const field = nearestOf(fields, at);
  return field && away(field, at) < AIRSPACE ? field.island : null;
}

/**
 * Who a ground unit there belongs to, though it stands on a bank, a bridge or a beach: off its shores a sector reaches as
 * far as its cell, and a sea island a little way out.
 */
export function whoseLand(at: Readonly<Point>): Island | null {
  const { islands } = theaterManager;
  const below = sectorAt(at) ?? islands.find((island) => island.landmass && ownsPoint(island, at));
  if (below) return below;
  const reach = (island: Island): number => away(island, at) / island.size;
  const near = islands.filter((island) => !island.landmass && reach(island) < OFF_SHORE);
  return near.sort((a, b) => reach(a) - reach(b))[0] ?? null;
}
