/** What belongs to a sortie ends with it. */

import { projectiles } from "../core/world/world-lists.js";
import { clearBomblets } from "./blasts/bomblets.js";
import { clearIglooChains } from "./blasts/igloo-chains.js";
import { stopCountermeasures } from "./decoys/countermeasures.js";
import { coolShooter } from "./shooter.js";
import { playerShooter, wingmanShooter } from "./shooters.js";
import { stopJassmSounds } from "./shots/jassm-sound.js";

export function weaponsNewSortie(): void {
  projectiles.length = 0;
  coolShooter(playerShooter);
  coolShooter(wingmanShooter);
  clearBomblets();
  clearIglooChains();
  stopJassmSounds();
  stopCountermeasures();
}
