/**
 * Which bridges are down, and which of them the enemy knows of. He learns of one when a unit comes up to it; from then
 * on no route leads over it. What is down is read off the campaign's list of destroyed things: a bridge's id holds its
 * place, so this is known before its piece of land is built.
 */

import { gameState } from "../../../core/campaign/game-state.js";
import type { Point } from "../../../core/geometry.js";
import { bridgePlace } from "../../../world/index.js";
import type { RoadEdge } from "./road-network.js";

/** A crossing and a bridge this near each other on both axes are the same, world units. */
const SAME_BRIDGE = 150;
/** A crossing this near to a place found down is closed, world units. */
const CLOSED = 120;

/** From here to a bridge's middle a driver sees that it is down, world units. */
export const BRIDGE_SIGHT = 300;

/** Every bridge that is down, and how many of the campaign's destroyed things have been looked through for them. */
const fallen: Point[] = [];
let looked = 0;
/** Those that a unit has found. */
const known: Point[] = [];

/** Takes the campaign's record up, whatever was known of another one. */
export function resetBridges(): void {
  fallen.length = 0;
  looked = 0;
  known.length = 0;
  for (const place of gameState.bridgesKnownDown ?? [])
    if (Array.isArray(place) && Number.isFinite(place[0]) && Number.isFinite(place[1]))
      known.push({ x: place[0], y: place[1] });
}

function findFallen(): void {
  const { destroyedTargets } = gameState;
  for (; looked < destroyedTargets.length; looked++) {
    const place = bridgePlace(destroyedTargets[looked]);
    if (place) fallen.push(place);
  }
}

export function isBridgeDown({ x, y }: Readonly<Point>): boolean {
  findFallen();
  for (const bridge of fallen)
    if (Math.abs(bridge.x - x) < SAME_BRIDGE && Math.abs(bridge.y - y) < SAME_BRIDGE) return true;
  return false;
}

export function isKnownDown({ x, y }: Readonly<Point>): boolean {
  for (const place of known) if ((place.x - x) ** 2 + (place.y - y) ** 2 <= CLOSED ** 2) return true;
  return false;
}

/** A unit has found a bridge down. */
export function rememberBridge({ x, y }: Readonly<Point>): void {
  if (isKnownDown({ x, y })) return;
  known.push({ x, y });
  gameState.bridgesKnownDown = known.map((place) => [Math.round(place.x), Math.round(place.y)]);
}

/** No bridge of it is known to be down. */
export function isOpen({ bridges }: RoadEdge): boolean {
  return known.length === 0 || !bridges.some(isKnownDown);
}
