/** Whom an enemy fighter hunts: the nearest of our aircraft, and in some side missions the tanker or the ship. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { type CcaDrone, drones, type Wingman, wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { flyingDistance } from "../../flight/index.js";
import { droneAirborne, isLeadAirborne } from "../../friendly/index.js";
import { jetHidden, seesIntoCanyon } from "../../world/index.js";
import { LONGEST_WAY_ROUND } from "./fighter.js";

type Quarry = NonNullable<EnemyFighter["quarry"]>;

/** The jet is hunted from any distance, the others from so near, world units. */
const COMPANION_REACH = 20 * PIXELS_PER_MILE;
/** A fighter changes over to somebody who is nearer than this share of the distance. */
const SWITCH = 0.8;

/** One of our aircraft, where it is, and from how far away it is hunted, world units. */
interface Game extends Point {
  who: Quarry;
  reach: number;
}
let game: readonly Game[] = [];
let foundAt = Number.NaN;

/** Everybody who can be hunted in this tick. Nobody hunts a jet that takes off or lands: it could not defend itself. */
function findGame(): readonly Game[] {
  if (warTime() === foundAt) return game;
  foundAt = warTime();
  const companions: (Wingman | CcaDrone)[] = [drones.lead, drones.wing].filter(droneAirborne);
  if (wingman.active && !wingman.landing) companions.unshift(wingman);
  const found: Game[] = companions.map((who) => ({ who, x: who.x, y: who.y, reach: COMPANION_REACH }));
  if (isLeadAirborne()) found.unshift({ who: player, ...playerCentre(), reach: Infinity });
  game = found;
  return game;
}

/** Whom it hunts from now on: the nearest by the way that it would fly. It does not change over for a little. */
export function findQuarry(fighter: EnemyFighter): Quarry | null {
  let nearest: Quarry | null = null;
  let least = Infinity;
  let kept = Infinity;
  for (const { who, x, y, reach } of findGame()) {
    const straight = Math.sqrt((x - fighter.x) ** 2 + (y - fighter.y) ** 2);
    if (straight >= reach || (straight >= least && who !== fighter.quarry)) continue;
    // From farther off nobody attacks: there the way round needn't be found.
    const distance = straight > LONGEST_WAY_ROUND ? straight : flyingDistance(fighter, { x, y });
    if (distance >= reach || (who === player && jetHidden() && !seesIntoCanyon(fighter))) continue;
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
