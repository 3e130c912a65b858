/** What cliffs and mountains mean for the trees beside them: some find no hold, some are out of sight, some stand in shade. */

import { LIFT_PER_HEIGHT, TERRAIN_SUN } from "../../core/constants.js";
import { terrainHeight } from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { Sapling } from "./woodland.js";

/** Rise over run from which no tree holds, measured over this many world units. */
const SHEER = 0.9;
const SPAN = 60;
/**
 * How far south land may stand that hides what is behind it, and in which steps it is looked for, world units: a canyon's
 * depth and a mountain wall's height as they are drawn. At the view's edge a wall's peaks lean out by a quarter more.
 */
const HIDING = {
  canyon: { within: 1100, step: SPAN, lean: 1 },
  wall: { within: 3500, step: 145, lean: 1.25 },
} as const;
/** How far from the sun's side shadows fall on trees, world units. */
const SHADOWS = [90, 220, 440, 800, 1350, 2100, 3000] as const;

const [sunX, sunY, sunZ] = TERRAIN_SUN;
const flat = Math.hypot(sunX, sunY);
const toSun = { x: sunX / flat, y: sunY / flat, slope: sunZ / flat };

/** Below this floor the season is mild, height units: on a canyon's floor snow is rare. */
const MILD = -300;
export const isMild = (height: number): boolean => height < MILD;

/** True where the land has cliffs: elsewhere nobody need ask. */
export const isSteepLand = ({ treeTop, hLo }: TerrainData): boolean => treeTop > 0 || (hLo ?? 0) < -1;

/** A tree's place and its ground's height. */
type Place = Readonly<Pick<Sapling, "x" | "y" | "height">>;

/** How much higher the ground stands so far east and south of a tree. */
function riseTo(data: TerrainData, { x, y, height }: Place, east: number, south: number): number {
  return terrainHeight(data, x + east, y + south) - height;
}

/** No ground of the piece rises higher above a tree. */
function mostRise({ hHi }: TerrainData, { height }: Place): number {
  return (hHi ?? Infinity) - height;
}

/** True where a tree would hang in a wall, or stand behind land that is drawn over it. */
export function hasNoPlace(data: TerrainData, tree: Place): boolean {
  const east = riseTo(data, tree, SPAN, 0);
  const south = riseTo(data, tree, 0, SPAN);
  if (east * east + south * south > (SHEER * SPAN) ** 2) return true;
  const isWall = data.treeTop > 0;
  if (tree.height > 0 && !isWall) return false;
  const { within, step, lean } = isWall ? HIDING.wall : HIDING.canyon;
  const farthest = Math.min(within, mostRise(data, tree) * LIFT_PER_HEIGHT * lean - 40);
  for (let far: number = step; far < farthest; far += step) {
    if (riseTo(data, tree, 0, far) * LIFT_PER_HEIGHT * lean > far + 40) return true;
  }
  return false;
}

/** True where a mountain or a canyon's wall stands before the sun. */
export function isShaded(data: TerrainData, tree: Place): boolean {
  const farthest = mostRise(data, tree) / toSun.slope;
  for (const far of SHADOWS) {
    if (far >= farthest) return false;
    if (riseTo(data, tree, toSun.x * far, toSun.y * far) > far * toSun.slope) return true;
  }
  return false;
}
