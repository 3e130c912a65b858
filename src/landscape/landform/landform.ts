/** The one big landform of a theatre: the third mission's canyon or the fourth mission's mountain wall. */

import type { Canyon } from "./canyon.js";
import type { MountainWall } from "./mountain-wall.js";

export type { Canyon, CanyonBridge, CanyonTower, CanyonWater } from "./canyon.js";
export type { MountainWall, PassPoint } from "./mountain-wall.js";
export type { WallPass } from "./wall-profile.js";

/** `kind` tells them apart: "canyon" or "wall". */
export type Landform = Canyon | MountainWall;
