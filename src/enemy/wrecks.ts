/** What becomes of a unit that has died: its blast and fire once, then its wreck. */

import { kindOf } from "../core/world/target-kinds.js";
import type { EnemyFighter, LowDrone, Vessel, WorldTarget } from "../core/world/world-target.js";
import { burn, explode, wreckEffects } from "../effects/index.js";
import { fighterDestroyed } from "./air/shot-down.js";
import { droneDestroyed } from "./drones/low-drone.js";
import { startSeaWreck, updateSeaWreck } from "./sea/sea-wreck.js";

/** What goes up on a hull's deck, beside the column of water that stands for the whole. */
const DECK_BLAST = 0.8;

/** From its blast until a fireball hides what burns in it, ticks. */
export const HIDDEN_AFTER = 12;

/** False from the moment on at which the fireball has hidden a dead target: when it shows again, it is a wreck. */
export function looksWhole({ alive, preDestroyed, wreckInitialized, standing }: WorldTarget): boolean {
  return alive || (!preDestroyed && (!wreckInitialized || Boolean(standing)));
}

/** One tick of a dead unit. */
export function updateWreck(target: WorldTarget): void {
  const { body, place, blast } = kindOf(target);
  if (body === "fighter") fighterDestroyed(target as EnemyFighter);
  else if (body === "drone") droneDestroyed(target as LowDrone);
  else if (body === "hull") updateHullWreck(target as Vessel, blast);
  else if (place === "land" && blast > 0) updateLandWreck(target, blast);
}

function updateLandWreck(unit: WorldTarget, blast: number): void {
  if (unit.standing) unit.standing--;
  if (unit.wreckInitialized) return;
  unit.wreckInitialized = true;
  unit.standing = wreckEffects(unit, blast) + HIDDEN_AFTER;
}

function updateHullWreck(vessel: Vessel, blast: number): void {
  if (vessel.preDestroyed) return;
  if (!vessel.wreckInitialized) {
    vessel.wreckInitialized = true;
    sink(vessel, blast);
  }
  updateSeaWreck(vessel);
}

function sink(vessel: Vessel, size: number): void {
  const { x, y } = vessel;
  explode(x, y, "water", { size, burn: 0, wreck: true });
  explode(x, y, "medium", {
    size: DECK_BLAST * size,
    delay: 8,
    crater: false,
    burn: 0,
    onDeck: true,
    loudness: 0.6 * size,
  });
  if (startSeaWreck(vessel)) return;
  burn(x, y, {
    lift: 0,
    fire: 0.8,
    fireTime: 1500,
    size: 24 * size,
    smoke: 0.3,
    smokeTime: 3000,
    smokeSize: 34 * size,
  });
}
