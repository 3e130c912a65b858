/** An ammunition store goes up igloo by igloo, each set off by its neighbour. */

import { chance } from "../../core/chance.js";
import { type Killer, killer, setKiller } from "../../core/sortie/killer.js";
import type { Compound, CompoundPart } from "../../core/world/world-target.js";
import { explode } from "../../effects/index.js";
import { IGLOO } from "../../enemy/fire/rearm.js";
import { killTarget } from "./kill.js";

/** An igloo sets off those this near, metres: the one beside it, not those across the aisle. */
const CHAIN_M = 55;
/** Ticks until it does: 0.7 s and up to half a second more. */
const CHAIN_MIN_TICKS = 42;
const CHAIN_MORE_TICKS = 30;

/** Igloos about to go up, the ticks they have left, and whose shot began it. */
const fuses: { igloo: CompoundPart; ticks: number; by: Killer }[] = [];

/** Sets the standing igloos round a blown one off, a moment later. */
function lightFuses(store: Compound, from: CompoundPart): void {
  for (const igloo of store.parts) {
    if (igloo.part !== IGLOO || !igloo.alive || igloo.chaining) continue;
    if (Math.hypot(igloo.lx - from.lx, igloo.ly - from.ly) > CHAIN_M) continue;
    igloo.chaining = true;
    fuses.push({ igloo, ticks: CHAIN_MIN_TICKS + Math.round(chance() * CHAIN_MORE_TICKS), by: killer });
  }
}

/** Its ammunition blows up all round it. */
export function blowIgloo(igloo: CompoundPart): void {
  explode(igloo.x, igloo.y, "large", { size: 1.6, burn: 1, loudness: 1 });
  for (let i = 0; i < 4; i++) {
    const angle = chance() * Math.PI * 2;
    const reach = 40 + chance() * 120;
    const x = igloo.x + Math.cos(angle) * reach;
    const y = igloo.y + Math.sin(angle) * reach * 0.75;
    explode(x, y, "medium", { size: 0.5 + chance() * 0.5, delay: 8 + 10 * i, burn: 0.5 });
  }
  lightFuses(igloo.compound, igloo);
}

/** Each tick: the igloos whose time has come. */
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

/** What was about to blow in the last sortie no longer does. */
export function clearIglooChains(): void {
  for (const { igloo } of fuses) igloo.chaining = false;
  fuses.length = 0;
}
