/** The one big landform of a theatre: the third mission's canyon or the fourth mission's mountain wall. */

import type { Canyon } from "./canyon.js";
import type { MountainWall } from "./mountain-wall.js";

export type { Canyon, CanyonBridge, CanyonTower, CanyonWater } from "./canyon.js";
export type { MountainWall, PassPoint } from "./mountain-wall.js";
export type { WallPass } from "./wall-profile.js";

/** Trees grow up the wall's flanks to this height and no further: just under the bare core. */
export const WALL_TREE_TOP = 440;

/** `kind` tells them apart: "canyon" or "wall". */
export type Landform = Canyon | MountainWall;
