/**
 * Talks the jet in: the tower clears it for its runway; on the ship Paddles, who stands at the deck's edge, corrects
 * line and speed until the jet is aboard.
 */

import { say } from "../../audio/index.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayNumber } from "../../core/airfields/airport-geometry.js";
import { KNOTS_PER_SPEED, PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo, headingDiff, turnBetween } from "../../core/geometry.js";
import { deckAim, isOnDeckApproach, landingAim } from "../../core/jet/landing-aim.js";
import { isGearDown, player, playerCentre } from "../../core/jet/player.js";
import { APPROACH_KTS } from "../../core/jet/speeds.js";
import { carrier, carrierApproachHeading, carrierPivotWorld } from "../../core/ship/carrier.js";
import { warTime } from "../../core/time/clock.js";
import { worldAirports } from "../../core/world/world-lists.js";
import { DECK_AIM } from "../../flight/landing/capture.js";

/** How near the landing mark is when Paddles comes in, corrects and waves off, and the jet for the tower, world units. */
const SHIP_REACH = 3 * PIXELS_PER_MILE;
const CORRECTED = 1.5 * PIXELS_PER_MILE;
const WAVED_OFF = 0.5 * PIXELS_PER_MILE;
const TOWER_REACH = 5 * PIXELS_PER_MILE;
/** Whoever wants to land heads along deck or runway, within so many degrees. */
const CONE = 60;
/** Off the centre line, world units, and off the approach speed, kt: worth a word, and too much to land. */
const OFF_LINE = { word: 75, tooMuch: 160 };
const OFF_SPEED = { word: 10, tooMuch: 25 };
/** Silence after a call, ms. */
const AFTER = { contact: 4000, waveOff: 8000, correction: 3500, onGlideslope: 6000 };
/** An approach is over after so many ticks without one. */
const FORGOTTEN = 180;

interface Approach {
  /** The ship, or the airfield's id. */
  key: string;
  said: Set<string>;
  /** Ticks since the jet left it. */
  gone: number;
  /** Until when Paddles waits, ms of the game's clock. */
  next: number;
}

let approach: Approach | null = null;

/** The mark's distance counts: how far from it the jet is drawn depends on the jet's course. */
function isMarkWithin(reach: number): boolean {
  return away(landingAim(), carrierPivotWorld()) <= reach;
}

/** The jet flies at this runway and along it, from whichever end. */
function isComingTo({ landingEnabled, threshold, heading }: Airport): boolean {
  const jet = playerCentre();
  if (!landingEnabled || away(threshold, jet) > TOWER_REACH) return false;
  const off = headingDiff(heading, player.heading);
  return Math.min(off, 180 - off) <= CONE && headingDiff(bearingTo(jet, threshold), player.heading) < 90;
}

function approachTo(key: string): Approach {
  if (approach?.key !== key) approach = { key, said: new Set(), gone: 0, next: 0 };
  approach.gone = 0;
  return approach;
}

/** Each tick of free flight. */
export function updateApproach(): void {
  if (isGearDown()) {
    if (carrier.active && !carrier.deckClosed && isMarkWithin(SHIP_REACH)) {
      callOnDeck(approachTo("ship"));
      return;
    }
    const field = worldAirports.find(isComingTo);
    if (field) {
      clearToLand(approachTo(field.id), field);
      return;
    }
  }
  if (approach && ++approach.gone > FORGOTTEN) approach = null;
}

/** A runway takes the jet from one end only: whoever comes to the other is told so, and cleared anew once he has gone round. */
function clearToLand({ said }: Approach, { heading }: Airport): void {
  const isWrongEnd = headingDiff(heading, player.heading) > 90;
  const call = isWrongEnd ? "come round" : "cleared";
  if (said.has(call)) return;
  said.add(call);
  const dir = runwayNumber(heading);
  // The tower's other lines praise the approach.
  const words = isWrongEnd && {
    ids: [`tower_cleared_${dir}_1`],
    suffix: " (from the other end: come round)",
  };
  say("cleared", { speaker: "tower", dir, force: true, ...words });
}

/** What is wrong with an approach from astern: the line, the speed or, where both are right, the nose. */
function correction(toRight: number, tooFast: number, noseToRight: number): string | null {
  if (Math.abs(toRight) > OFF_LINE.word) return toRight > 0 ? "lineup_left" : "lineup_right";
  if (Math.abs(tooFast) > OFF_SPEED.word) return tooFast > 0 ? "easy" : "power";
  if (isOnDeckApproach()) return null;
  return noseToRight > 0 ? "lineup_left" : "lineup_right";
}

function callOnDeck(pass: Approach): void {
  const call = (event: string, silence: number, priority?: number): void => {
    pass.said.add(event);
    pass.next = warTime() + silence;
    say(event, { speaker: "paddles", force: true, priority });
  };
  if (!pass.said.has("contact")) {
    call("contact", AFTER.contact);
    return;
  }
  if (!isMarkWithin(CORRECTED)) {
    // Whoever goes round comes in anew.
    pass.said = new Set(["contact"]);
    return;
  }
  if (warTime() < pass.next) return;
  const { along, cross } = deckAim();
  const isPast = along > DECK_AIM.to;
  const tooFast = player.currentSpeed * KNOTS_PER_SPEED - APPROACH_KTS;
  const isHopeless = isPast || Math.abs(cross) > OFF_LINE.tooMuch || Math.abs(tooFast) > OFF_SPEED.tooMuch;
  if (isHopeless && isMarkWithin(WAVED_OFF) && !pass.said.has("waveoff")) {
    call("waveoff", AFTER.waveOff, 3);
    return;
  }
  const noseToRight = turnBetween(carrierApproachHeading(), player.heading);
  if (isPast || Math.abs(noseToRight) > CONE) return;
  const wrong = correction(cross, tooFast, noseToRight);
  if (wrong) call(wrong, AFTER.correction);
  else if (!pass.said.has("roger_ball")) call("roger_ball", AFTER.correction);
  else call("on_glideslope", AFTER.onGlideslope);
}
