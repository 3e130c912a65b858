/** What becomes of a unit that has died: its blast and fire once, then its wreck. */

import type { EnemyFighter, LandUnit, Vessel, WorldTarget } from "../core/world/world-target.js";
import { burn, explode, wreckEffects } from "../effects/index.js";
import { fighterDestroyed } from "./air/shot-down.js";
import { startSeaWreck, updateSeaWreck } from "./sea/sea-wreck.js";

/** How large a tank, a jeep and every other vehicle go up. */
const TANK_BLAST = 0.8;
const JEEP_BLAST = 0.6;
const VEHICLE_BLAST = 0.85;
const SHIP_BLAST = 1.2;
const BOAT_BLAST = 0.7;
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
  switch (target.type) {
    case "fighter":
      fighterDestroyed(target as EnemyFighter);
      break;
    case "ground":
    case "sam":
      if (target.standing) target.standing--;
      if (target.wreckInitialized) break;
      target.wreckInitialized = true;
      target.standing = wreckEffects(target, blastOf(target as LandUnit)) + HIDDEN_AFTER;
      break;
    case "ship":
    case "boat":
      updateHullWreck(target as Vessel);
      break;
  }
}

function blastOf({ vehicle, type }: LandUnit): number {
  if (!vehicle && type === "ground") return TANK_BLAST;
  return vehicle === "jeep" ? JEEP_BLAST : VEHICLE_BLAST;
}

function updateHullWreck(vessel: Vessel): void {
  if (vessel.preDestroyed) return;
  if (!vessel.wreckInitialized) {
    vessel.wreckInitialized = true;
    sink(vessel, vessel.type === "ship" ? SHIP_BLAST : BOAT_BLAST);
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
