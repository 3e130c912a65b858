/** An ammunition store goes up igloo by igloo, each set off by its neighbour. */

import { setKiller } from "../../core/sortie/killer.js";
import { fuses } from "./igloo-fuses.js";
import { killTarget } from "./kill.js";

/** Once per tick: igloos set off by a neighbour go up when their time has come. */
export function updateIglooChains(): void {
  for (let i = fuses.length - 1; i >= 0; i--) {
    const fuse = fuses[i];
    if (--fuse.ticks > 0) continue;
    fuses.splice(i, 1);
    fuse.igloo.chaining = false;
    if (!fuse.igloo.alive) continue;
    setKiller(fuse.by);
    killTarget(fuse.igloo);
  }
}
