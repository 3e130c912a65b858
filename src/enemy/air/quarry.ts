/** Whom an enemy fighter hunts: the nearest of our aircraft, and in some side missions the tanker or the ship. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { drones, wingman } from "../../core/sortie/wingman.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { droneAirborne } from "../../friendly/index.js";
import { jetHidden, seesIntoCanyon } from "../../world/index.js";

type Quarry = NonNullable<EnemyFighter["quarry"]>;

/** The jet is hunted from any distance, the others from so near, world units squared. */
const COMPANION_SQ = (20 * PIXELS_PER_MILE) ** 2;
/** A fighter changes over to somebody who is nearer than this share of the distance, squared. */
const SWITCH = 0.8 ** 2;

/** The nearest of those seen so far, and the one whom the fighter hunts already. */
const nearest: { who: Quarry | null; d2: number } = { who: null, d2: 0 };
const kept: { who: Quarry | null; d2: number } = { who: null, d2: 0 };

function consider(fighter: EnemyFighter, who: Quarry, at: Readonly<Point>, reachSq: number): void {
  const d2 = (at.x - fighter.x) ** 2 + (at.y - fighter.y) ** 2;
  if (d2 >= reachSq) return;
  if (who === fighter.quarry) {
    kept.who = who;
    kept.d2 = d2;
  }
  if (d2 >= nearest.d2) return;
  nearest.who = who;
  nearest.d2 = d2;
}

/** Nobody hunts a jet that takes off or lands: it could not defend itself. */
function isJetFairGame(fighter: EnemyFighter): boolean {
  if (!playerEngageable() || player.isTakingOff || player.isLanding) return false;
  return !jetHidden() || seesIntoCanyon(fighter);
}

/** Whom it hunts from now on; it does not change over for a little. */
export function findQuarry(fighter: EnemyFighter): Quarry | null {
  nearest.who = kept.who = null;
  nearest.d2 = Infinity;
  if (isJetFairGame(fighter)) consider(fighter, player, playerCentre(), Infinity);
  if (wingman.active && !wingman.landing) consider(fighter, wingman, wingman, COMPANION_SQ);
  if (droneAirborne(drones.lead)) consider(fighter, drones.lead, drones.lead, COMPANION_SQ);
  if (droneAirborne(drones.wing)) consider(fighter, drones.wing, drones.wing, COMPANION_SQ);
  return kept.who && nearest.d2 > SWITCH * kept.d2 ? kept.who : nearest.who;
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
