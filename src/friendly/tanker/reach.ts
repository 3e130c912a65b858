/** Who gets to the tanker on the fuel that he has left: asked by all who would fly to it, and by those who send them. */

import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { drones, wingman } from "../../core/sortie/wingman.js";
import { flyingDistance, fuelFor } from "../../flight/index.js";
import { PATTERN_LEG } from "./start-point.js";

/** Share of a full tank for the last slow miles up to the drogue, and for whoever is on it first; by hand it takes longer. */
const APPROACH = 0.05;
const BY_HAND = 0.08;

/** `fuel`: share of a full tank. The tanker flies half as fast, and may fly off by one of its legs meanwhile. */
export function canReachTanker(from: Readonly<Point>, fuel: number, approach = APPROACH): boolean {
  const distance = flyingDistance(from, tanker);
  return isTankerUp() && fuel > fuelFor(distance + Math.min(distance, PATTERN_LEG)) + approach;
}

export const canJetReachTanker = (): boolean =>
  canReachTanker(playerCentre(), player.fuel / player.maxFuel, BY_HAND);

/** The wingman or a drone is on the way to it, or there. */
export const isAwaited = (): boolean =>
  (wingman.active && wingman.task === "fuel") || drones.lead.state === "fuel" || drones.wing.state === "fuel";
