/**
 * Talks the jet in: the tower clears it for its runway; on the ship Paddles, who stands at the deck's edge, corrects
 * line and speed until the jet is aboard.
 */

import { say } from "../../audio/index.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayNumber } from "../../core/airfields/airport-geometry.js";
import { KNOTS_PER_SPEED, PIXELS_PER_MILE } from "../../core/constants.js";
import { away, headingDiff, type Point } from "../../core/geometry.js";
import { deckAim } from "../../core/jet/landing-aim.js";
import { isGearDown, player, playerCentre } from "../../core/jet/player.js";
import { APPROACH_KTS } from "../../core/jet/speeds.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { warTime } from "../../core/time/clock.js";
import { worldAirports } from "../../core/world/world-lists.js";

/** How near the jet is when the ship, Paddles' corrections, his wave-off and the tower come in, world units. */
const SHIP_REACH = 3 * PIXELS_PER_MILE;
const CORRECTED = 1.5 * PIXELS_PER_MILE;
const WAVED_OFF = 0.5 * PIXELS_PER_MILE;
const TOWER_REACH = 5 * PIXELS_PER_MILE;
const RUNWAY_CONE = 60;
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

function isWithin(reach: number, place: Readonly<Point>): boolean {
  return away(place, playerCentre()) <= reach;
}

function isLinedUp({ landingEnabled, threshold, heading }: Airport): boolean {
  return (
    landingEnabled && isWithin(TOWER_REACH, threshold) && headingDiff(heading, player.heading) <= RUNWAY_CONE
  );
}

function approachTo(key: string): Approach {
  if (approach?.key !== key) approach = { key, said: new Set(), gone: 0, next: 0 };
  approach.gone = 0;
  return approach;
}

/** Each tick of free flight. */
export function updateApproach(): void {
  if (isGearDown()) {
    if (carrier.active && !carrier.deckClosed && isWithin(SHIP_REACH, carrierPivotWorld())) {
      callOnDeck(approachTo("ship"));
      return;
    }
    const field = worldAirports.find(isLinedUp);
    if (field) {
      clearToLand(approachTo(field.id), field);
      return;
    }
  }
  if (approach && ++approach.gone > FORGOTTEN) approach = null;
}

function clearToLand({ said }: Approach, { heading }: Airport): void {
  if (said.has("cleared")) return;
  said.add("cleared");
  say("cleared", { speaker: "tower", dir: runwayNumber(heading), force: true });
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
  const ship = carrierPivotWorld();
  if (!isWithin(CORRECTED, ship) || warTime() < pass.next) return;
  const toRight = deckAim().cross;
  const tooFast = player.currentSpeed * KNOTS_PER_SPEED - APPROACH_KTS;
  const isHopeless = Math.abs(toRight) > OFF_LINE.tooMuch || Math.abs(tooFast) > OFF_SPEED.tooMuch;
  if (isHopeless && isWithin(WAVED_OFF, ship) && !pass.said.has("waveoff")) call("waveoff", AFTER.waveOff, 3);
  else if (toRight > OFF_LINE.word) call("lineup_left", AFTER.correction);
  else if (toRight < -OFF_LINE.word) call("lineup_right", AFTER.correction);
  else if (tooFast < -OFF_SPEED.word) call("power", AFTER.correction);
  else if (tooFast > OFF_SPEED.word) call("easy", AFTER.correction);
  else if (!pass.said.has("roger_ball")) call("roger_ball", AFTER.correction);
  else call("on_glideslope", AFTER.onGlideslope);
}
