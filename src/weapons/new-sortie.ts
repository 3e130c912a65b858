/** What belongs to a sortie ends with it. */

import { projectiles } from "../core/world/world-lists.js";
import { clearBomblets } from "./blasts/bomblets.js";
import { clearIglooChains } from "./blasts/igloo-fuses.js";
import { stopCountermeasures } from "./decoys/countermeasures.js";
import { stopJassmSounds } from "./shots/jassm-sound.js";

export function weaponsNewSortie(): void {
  projectiles.length = 0;
  clearBomblets();
  clearIglooChains();
  stopJassmSounds();
  stopCountermeasures();
}
