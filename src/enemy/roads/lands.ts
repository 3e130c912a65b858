/** Which land a point belongs to. Ground units never leave theirs: the whole mainland is one, each sea island another. */

import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import { islandNamed, theaterManager } from "../../theatre/index.js";
import { landform, landNameAt, ownsPoint } from "../../world/index.js";

const MAINLAND = "L";
/** A sea island's reach, as a share of its size. */
const ISLAND_REACH = 1.3;

/** The sector of the mainland at a point, its rivers and shores included; null on a sea island. */
export function sectorAt(at: Readonly<Point>): Island | null {
  const island = islandNamed(landNameAt(at));
  if (island) return island.landmass && island;
  // Off its shores a sector reaches as far as its cell.
  return theaterManager.islands.find((other) => other.landmass && ownsPoint(other, at)) ?? null;
}

/** The sector or the sea island at a point; of islands close together the one that reaches farther there. */
export function islandOf(at: Readonly<Point>): Island | null {
  const sector = sectorAt(at);
  if (sector) return sector;
  let nearest: Island | null = null;
  let least = ISLAND_REACH;
  for (const island of theaterManager.islands) {
    const away = Math.hypot(island.x - at.x, island.y - at.y) / island.size;
    if (island.landmass || away >= least) continue;
    nearest = island;
    least = away;
  }
  return nearest;
}

/** The name of the land that an island or a sector belongs to. */
export function landKey(island: Pick<Island, "landmass" | "name">): string {
  return island.landmass ? MAINLAND : island.name;
}

/** The land at a point; null far out at sea. */
export function landOf(at: Readonly<Point>): string | null {
  const island = islandOf(at);
  return island && landKey(island);
}

/** Every sector of a land, or the one island. */
export function islandsOf(land: string): Island[] {
  return theaterManager.islands.filter((island) => landKey(island) === land);
}

/** No road leads through the mountain wall: whoever is sent to its other side would wait for a way for ever. */
export function isBehindWall(from: Readonly<Point>, at: Readonly<Point>): boolean {
  return landform?.kind === "wall" && landform.sideAt(from) !== landform.sideAt(at);
}
