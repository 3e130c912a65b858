/** Whom an enemy fighter hunts: the nearest of our aircraft, and in some side missions the tanker or the ship. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { type CcaDrone, drones, wingman } from "../../core/sortie/wingman.js";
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

/** How far away somebody is whom it could hunt; infinite for everybody else. */
function huntedFrom(fighter: EnemyFighter, who: Quarry): number {
  if (who === player) return isJetFairGame(fighter) ? away(fighter, playerCentre()) : Infinity;
  const isUp = who === wingman ? wingman.active && !wingman.landing : droneAirborne(who as CcaDrone);
  const distance = isUp ? away(fighter, who) : Infinity;
  return distance < COMPANION_REACH ? distance : Infinity;
}

/** Whom it hunts from now on; it does not change over for a little. */
export function findQuarry(fighter: EnemyFighter): Quarry | null {
  let nearest: Quarry | null = null;
  let least = Infinity;
  let kept = Infinity;
  for (const who of [player, wingman, drones.lead, drones.wing]) {
    const distance = huntedFrom(fighter, who);
    if (who === fighter.quarry) kept = distance;
    if (distance >= least) continue;
    nearest = who;
    least = distance;
  }
  return fighter.quarry && kept < Infinity && least > SWITCH * kept ? fighter.quarry : nearest;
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
