/** Who gets to the tanker on the fuel that he has left: asked by all who would fly to it, and by those who send them. */

import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { drones, wingman } from "../../core/sortie/wingman.js";
import { flyingDistance, fuelFor } from "../../flight/index.js";
import { BINGO_EXTRA } from "../../flight/jet/fuel.js";
import { PATTERN_LEG } from "./start-point.js";

/** Share of a full tank for the last slow miles up to the drogue, and for whoever is on it first; by hand it takes longer. */
const APPROACH = 0.05;
const BY_HAND = 0.08;
/** The same for a jet that no longer gets home: it keeps nothing in reserve. */
const AT_LAST = 0.02;

/** With the reserve. The tanker flies half as fast, and may fly off by one of its legs meanwhile. */
function fuelToTanker(from: Readonly<Point>): number {
  const distance = flyingDistance(from, tanker);
  return fuelFor(distance + Math.min(distance, PATTERN_LEG));
}

/** `fuel`: share of a full tank. */
export function canReachTanker(from: Readonly<Point>, fuel: number, approach = APPROACH): boolean {
  return isTankerUp() && fuel > fuelToTanker(from) + approach;
}

/** It would run dry on its way there: below that no reserve counts. */
export const isJetTooFar = (): boolean =>
  !canReachTanker(playerCentre(), player.fuel / player.maxFuel, AT_LAST - BINGO_EXTRA);

export const getsJetHome = (): boolean => player.fuel / player.maxFuel >= player.bingoFuel;

function canJetReachTanker(): boolean {
  return canReachTanker(playerCentre(), player.fuel / player.maxFuel, getsJetHome() ? BY_HAND : AT_LAST);
}

/**
 * Where the jet gets its fuel: at the tanker, or at home. As long as it gets home it takes no risk; after that the
 * shorter way is the better one.
 */
export function isTankerForJet(): boolean {
  if (getsJetHome()) return canJetReachTanker();
  return isTankerUp() && fuelToTanker(playerCentre()) + AT_LAST < player.bingoFuel;
}

/** The wingman or a drone is on the way to it, or there. */
export const isAwaited = (): boolean =>
  (wingman.active && wingman.task === "fuel") || drones.lead.state === "fuel" || drones.wing.state === "fuel";
