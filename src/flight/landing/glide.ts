/**
 * From the capture to a standstill: the glide down, the touchdown, and the wires or the runway.
 * On the ship everything happens in the deck's own coordinates, so that the jet follows it as it moves and turns.
 */

import { audio } from "../../audio/index.js";
import { AIRPORT_TOUCHDOWN } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayPoint } from "../../core/airfields/airport-geometry.js";
import { JET_FLIGHT_SCALE, JET_GROUND_SCALE } from "../../core/constants.js";
import { frameForHeading, type Point, turnTowards } from "../../core/geometry.js";
import { centreJet, hasTouchedDown, player } from "../../core/jet/player.js";
import { clamp, lerp } from "../../core/numbers.js";
import { carrier, carrierApproachHeading, carrierLocalToWorld } from "../../core/ship/carrier.js";
import { rumble } from "../../effects/index.js";
import { daverWelcome, towerWelcome } from "../../friendly/index.js";
import { secureSectorAt } from "../sectors/securing.js";

/** Ticks from the touchdown to a standstill. */
const RUNWAY_TICKS = 240;
/** Speed at which the jet rolls, on top of what the runway's own push gives it. */
const ROLL_SPEED = 0.5;
const RUNWAY_PUSH = 3;
/** Degrees a tick. */
const LEVELS = 1;
const LINES_UP = 1;

/** The point between two others that the jet has reached. */
function partWay(from: Readonly<Point>, to: Readonly<Point>, share: number): Point {
  return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) };
}

/** A rolling jet keeps to its runway or to the angled deck. */
export function updateRollSpeed(): void {
  if (!hasTouchedDown()) return;
  player.currentSpeed = ROLL_SPEED;
  player.heading = player.airportTarget?.heading ?? carrierApproachHeading();
}

/** Shot down or out of fuel on the glide: the landing is off, and the jet goes down from where it is. */
function breakOffGlide(): void {
  player.isLanding = false;
  player.isForcedSprite = false;
}

function touchDown(): void {
  audio.playOneShot("landing", 1);
  rumble(0.15, 0.35, 160);
  if (player.isLandingAtAirport) towerWelcome();
  else daverWelcome();
}

/** A capture finds the jet in its last turn: within a fifth of a second it levels out and points down the deck or runway. */
function lineUp(): void {
  player.targetBank = 0;
  player.bankAngle -= clamp(player.bankAngle, -LEVELS, LEVELS);
  turnTowards(player, player.airportTarget?.heading ?? carrierApproachHeading(), LINES_UP);
  player.currentFrame = frameForHeading(player.heading);
}

function settleOntoGround(): void {
  const progress = player.landingProgress;
  player.visualScale = lerp(JET_FLIGHT_SCALE, JET_GROUND_SCALE, progress);
  player.shadowOffsetMultiplier = 1 - progress;
  player.shadowScale = player.visualScale / JET_FLIGHT_SCALE;
}

let isOver = false;

/** Answers once that the jet has landed and come to a standstill. */
export function takeStandstill(): boolean {
  const wasOver = isOver;
  isOver = false;
  return wasOver;
}

/** The landed jet stands as one that waits for its next takeoff. */
function stopJet(heading: number): void {
  player.heading = heading;
  player.currentSpeed = 0;
  player.isLanding = false;
  player.isTakingOff = true;
  player.takeoffProgress = 0;
  isOver = true;
}

function followRunway(airport: Airport): void {
  if (!hasTouchedDown()) {
    const touchdown = runwayPoint(airport, AIRPORT_TOUCHDOWN);
    const start = { x: player.airportLandingStartX, y: player.airportLandingStartY };
    centreJet(partWay(start, touchdown, player.landingProgress));
    return;
  }
  player.landingRolloutProgress += 1 / RUNWAY_TICKS;
  const push = RUNWAY_PUSH * Math.max(0, 1 - player.landingRolloutProgress);
  player.x += airport.dir.x * push;
  player.y += airport.dir.y * push;
  if (player.landingRolloutProgress < 1) return;
  stopJet(airport.heading);
  secureSectorAt(airport);
}

/** The wire takes the jet's speed from it evenly, from that of the glide to none at the deck's spot; ticks. */
function wireTicks(): number {
  const { deckTouchdown, deckSpot } = carrier;
  const glide = Math.hypot(deckTouchdown.x - player.landingStartX, deckTouchdown.y - player.landingStartY);
  const run = Math.hypot(deckSpot.x - deckTouchdown.x, deckSpot.y - deckTouchdown.y);
  return (2 * run * player.landingTicks) / Math.max(1, glide);
}

/** The way lies on the deck, wherever the ship now is. */
function followDeck(): void {
  const { deckTouchdown, deckSpot } = carrier;
  if (!hasTouchedDown()) {
    const start = { x: player.landingStartX, y: player.landingStartY };
    centreJet(carrierLocalToWorld(partWay(start, deckTouchdown, player.landingProgress)));
    return;
  }
  player.landingRolloutProgress = Math.min(1, player.landingRolloutProgress + 1 / wireTicks());
  const pulledUp = 1 - (1 - player.landingRolloutProgress) ** 2;
  centreJet(carrierLocalToWorld(partWay(deckTouchdown, deckSpot, pulledUp)));
  if (player.landingRolloutProgress === 1) stopJet(carrierApproachHeading());
}

export function updateLanding(): void {
  if (!player.isLanding) return;
  if (!hasTouchedDown()) {
    if (player.isCrashing) {
      breakOffGlide();
      return;
    }
    player.landingProgress = Math.min(1, player.landingProgress + 1 / player.landingTicks);
    if (hasTouchedDown()) touchDown();
  }
  lineUp();
  settleOntoGround();
  if (player.airportTarget) followRunway(player.airportTarget);
  else followDeck();
}
