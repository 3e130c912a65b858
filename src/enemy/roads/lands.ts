/** Which land a point belongs to. Ground units never leave theirs: the whole mainland is one, each sea island another. */

import type { Island } from "../../core/world/island.js";
import { convexDistance } from "../../landscape/index.js";
import { theaterManager } from "../../theatre/index.js";
import { landNameAt } from "../../world/index.js";

const MAINLAND = "L";
/** A sea island's reach, as a share of its size. */
const ISLAND_REACH = 1.3;

/** The sector of the mainland in whose cell a point lies, its rivers and shores included; null on a sea island there. */
export function sectorAt(x: number, y: number): Island | null {
  const name = landNameAt(x, y);
  if (theaterManager.islands.some((island) => island.name === name && !island.landmass)) return null;
  for (const island of theaterManager.islands)
    if (island.landmass && island.cell && convexDistance(x, y, island.cell) >= 0) return island;
  return null;
}

/** The sector or the sea island at a point; of islands close together the one that reaches farther there. */
export function islandOf(x: number, y: number): Island | null {
  const sector = sectorAt(x, y);
  if (sector) return sector;
  let nearest: Island | null = null;
  let least = ISLAND_REACH;
  for (const island of theaterManager.islands) {
    const away = Math.hypot(island.x - x, island.y - y) / island.size;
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
export function landOf(x: number, y: number): string | null {
  const island = islandOf(x, y);
  return island && landKey(island);
}

/** Every sector of a land, or the one island. */
export function islandsOf(land: string): Island[] {
  return theaterManager.islands.filter((island) => landKey(island) === land);
}
