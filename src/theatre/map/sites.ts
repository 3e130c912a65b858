/** The enemy's compounds as the map shows them. A city's headquarters has its place before the city is built. */

import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import { type Compound, siteOf, type WorldTarget } from "../../core/world/world-target.js";
import { plannedCity } from "../../terrain/index.js";
import { cityPiece } from "../population/city-piece.js";

export interface MapSite extends Point {
  icon: "compound" | "city_hq";
  alive: boolean;
}

const planned = new WeakMap<Compound, Point>();

function headquartersPlace(island: Island, headquarters: Compound): Point {
  if (!headquarters.unplaced) return headquarters;
  let place = planned.get(headquarters);
  if (!place) {
    place = plannedCity(cityPiece(island), Boolean(gameState.roadNet));
    planned.set(headquarters, place);
  }
  return place;
}

/** Where an enemy is, or will be: a drone factory that waits for its city will stand beside the headquarters. */
export function targetPlace(island: Island, target: WorldTarget): Readonly<Point> {
  if (!siteOf(target).unplaced) return target;
  const headquarters = island.structures.find(({ type }) => type === "city_hq");
  return headquarters ? headquartersPlace(island, headquarters) : target;
}

/** An island's, its headquarters last. A drone factory shows once it has been located. */
export function mapSites(island: Island): MapSite[] {
  const sites: MapSite[] = [];
  const headquarters: MapSite[] = [];
  for (const compound of island.structures) {
    const { type, alive, unplaced } = compound;
    const isHeadquarters = type === "city_hq";
    if (unplaced && !isHeadquarters) continue;
    const { x, y } = isHeadquarters ? headquartersPlace(island, compound) : compound;
    if (isHeadquarters) headquarters.push({ x, y, alive, icon: "city_hq" });
    else sites.push({ x, y, alive, icon: "compound" });
  }
  return [...sites, ...headquarters];
}
