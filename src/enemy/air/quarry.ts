/** Whom an enemy fighter hunts: the nearest of our aircraft, and in some side missions the tanker or the ship. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { drones, wingman } from "../../core/sortie/wingman.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { droneAirborne } from "../../friendly/index.js";
import { jetHidden, seesIntoCanyon } from "../../world/index.js";

type Quarry = NonNullable<EnemyFighter["quarry"]>;

/** The jet is hunted from any distance, the others from so near, world units. */
const COMPANION_REACH = 20 * PIXELS_PER_MILE;
/** A fighter changes over to somebody who is nearer than this share of the distance. */
const SWITCH = 0.8;

/** Nobody hunts a jet that takes off or lands: it could not defend itself. */
function isJetFairGame(fighter: EnemyFighter): boolean {
  if (!playerEngageable() || player.isTakingOff || player.isLanding) return false;
  return !jetHidden() || seesIntoCanyon(fighter);
}

function companionsInAir(): Quarry[] {
  const airborne: Quarry[] = [drones.lead, drones.wing].filter(droneAirborne);
  return wingman.active && !wingman.landing ? [wingman, ...airborne] : airborne;
}

/** Everybody whom it could hunt, and how far away he is. */
function findGame(fighter: EnemyFighter): { who: Quarry; distance: number }[] {
  const game = companionsInAir()
    .map((who) => ({ who, distance: away(fighter, who) }))
    .filter(({ distance }) => distance < COMPANION_REACH);
  if (isJetFairGame(fighter)) game.unshift({ who: player, distance: away(fighter, playerCentre()) });
  return game;
}

/** Whom it hunts from now on; it does not change over for a little. */
export function findQuarry(fighter: EnemyFighter): Quarry | null {
  const game = findGame(fighter);
  if (game.length === 0) return null;
  const nearest = game.reduce((a, b) => (b.distance < a.distance ? b : a));
  const kept = game.find(({ who }) => who === fighter.quarry);
  return kept && nearest.distance > SWITCH * kept.distance ? kept.who : nearest.who;
}

/** It flies for the ship, while there is a deck to hit. */
export function isAfterShip({ raid }: EnemyFighter): boolean {
  return raid === "carrier" && carrier.active && !carrier.deckClosed;
}

export function isAfterTanker({ raid }: EnemyFighter): boolean {
  return raid === true && tanker.active && !tanker.lost;
}

/** What it flies for; null on patrol. */
export function preyOf(fighter: EnemyFighter): Readonly<Point> | null {
  if (isAfterShip(fighter)) return carrierPivotWorld();
  return isAfterTanker(fighter) ? tanker : (fighter.quarry ?? null);
}
