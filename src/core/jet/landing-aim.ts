/** Where a landing aims: the point on the ground ahead of the jet that its landing indicator marks. */

import { FRAME_HEADINGS, KNOTS_PER_SPEED, SHADOW_OFFSET } from "../constants.js";
import { headingDiff, type Point, pointAlong } from "../geometry.js";
import { carrier, carrierApproachHeading, worldToCarrierLocal } from "../ship/carrier.js";
import { player, playerCentre } from "./player.js";
import { APPROACH_KTS } from "./speeds.js";

/** A landing takes the jet over only when it comes in on line and at approach speed. */
export const HEADING_TOLERANCE = 10;
export const SPEED_TOLERANCE_KTS = 10;

/** From the jet's shadow to the aim point: farther the faster it flies, world units. */
export function landAimDist(): number {
  return 300 + Math.max(0, (player.currentSpeed - 3) / 13) * 900 + 550;
}

/** The jet's shadow, which lands: the jet itself is drawn well north of it. */
export function jetShadow(): Point {
  const height = player.shadowOffsetMultiplier;
  const { x, y } = playerCentre();
  return { x: x + SHADOW_OFFSET.x * height, y: y + SHADOW_OFFSET.y * height };
}

export function landingAim(): Point {
  return pointAlong(jetShadow(), player.heading, landAimDist());
}

/** That point seen from the deck: how far up the angled deck's centre line, and how far to its right, world units. */
export function deckAim(): { along: number; cross: number } {
  const local = worldToCarrierLocal(landingAim());
  const scaleX = carrier.width / carrier.logicalWidth;
  const scaleY = carrier.height / carrier.logicalHeight;
  const { a, b } = carrier.deckLine;
  const lineX = (b.x - a.x) * scaleX;
  const lineY = (b.y - a.y) * scaleY;
  const length = Math.sqrt(lineX * lineX + lineY * lineY);
  const dx = (local.x - a.x) * scaleX;
  const dy = (local.y - a.y) * scaleY;
  return { along: (dx * lineX + dy * lineY) / length, cross: (dy * lineX - dx * lineY) / length };
}

/** The jet as drawn points along a runway or deck, and flies at approach speed. */
export function isOnApproach(landingHeading: number): boolean {
  return (
    Math.abs(player.currentSpeed * KNOTS_PER_SPEED - APPROACH_KTS) <= SPEED_TOLERANCE_KTS &&
    headingDiff(FRAME_HEADINGS[player.currentFrame], landingHeading) <= HEADING_TOLERANCE
  );
}

/** The same along the ship's angled deck. */
export function isOnDeckApproach(): boolean {
  return isOnApproach(carrierApproachHeading());
}

/** A live jet in free flight with its throttle pulled back asks to land. */
export function wantsToLand(): boolean {
  return (
    player.isAirBraking && !player.isLanding && !player.isTakingOff && !player.isCrashing && !player.ejected
  );
}
