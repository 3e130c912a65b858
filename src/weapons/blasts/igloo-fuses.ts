/** Which igloos of an ammunition store a neighbour's blast is about to set off. */

import { chance } from "../../core/chance.js";
import { type Killer, killer } from "../../core/sortie/killer.js";
import type { Compound, CompoundPart } from "../../core/world/world-target.js";
import { IGLOO } from "../../enemy/fire/rearm.js";

/** An igloo sets off those this near, metres: the one beside it, not those across the aisle. */
const CHAIN_M = 55;
/** Ticks until it does: 0.7 s and up to half a second more. */
const CHAIN_MIN_TICKS = 42;
const CHAIN_MORE_TICKS = 30;

/** Igloos about to go up, the ticks they have left, and whose shot began it. */
export const fuses: { igloo: CompoundPart; ticks: number; by: Killer }[] = [];

/** Sets the standing igloos round a blown one off, a moment later. */
export function lightFuses(store: Compound, from: CompoundPart): void {
  for (const igloo of store.parts) {
    if (igloo.part !== IGLOO || !igloo.alive || igloo.chaining) continue;
    if (Math.hypot(igloo.lx - from.lx, igloo.ly - from.ly) > CHAIN_M) continue;
    igloo.chaining = true;
    fuses.push({ igloo, ticks: CHAIN_MIN_TICKS + Math.round(chance() * CHAIN_MORE_TICKS), by: killer });
  }
}

/** What was about to blow in the last sortie no longer does. */
export function clearIglooChains(): void {
  for (const { igloo } of fuses) igloo.chaining = false;
  fuses.length = 0;
}
