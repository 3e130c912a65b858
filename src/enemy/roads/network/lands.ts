/** Which land a point belongs to. Ground units never leave theirs: the whole mainland is one, each sea island another. */

import type { Point } from "../../../core/geometry.js";
import type { Island } from "../../../core/world/island.js";
import { theaterManager, whoseLand } from "../../../theatre/index.js";
import { landform } from "../../../world/index.js";

const MAINLAND = "L";
/** The name of the land that an island or a sector belongs to. */
export function landKey(island: Pick<Island, "landmass" | "name">): string {
  return island.landmass ? MAINLAND : island.name;
}

/** The land at a point; null far out at sea. */
export function landOf(at: Readonly<Point>): string | null {
  const island = whoseLand(at);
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
