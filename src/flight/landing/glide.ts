/**
 * From the capture to a standstill: the glide down, the touchdown, and the wires or the runway.
 * On the ship everything happens in the deck's own coordinates, so that the jet follows it as it moves and turns.
 */

import { audio } from "../../audio/index.js";
import { AIRPORT_TOUCHDOWN } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayPoint } from "../../core/airfields/airport-geometry.js";
import { JET_FLIGHT_SCALE, JET_GROUND_SCALE } from "../../core/constants.js";
import { frameForHeading, type Point } from "../../core/geometry.js";
import { centreJet, hasTouchedDown, player } from "../../core/jet/player.js";
import { lerp } from "../../core/numbers.js";
import {
  carrier,
  carrierApproachHeading,
  carrierDeckFrame,
  carrierLocalToWorld,
} from "../../core/ship/carrier.js";
import { rumble } from "../../effects/index.js";
import { daverWelcome, towerWelcome } from "../../friendly/index.js";
import { secureSectorAt } from "../sectors/securing.js";

/** Ticks from the touchdown to a standstill. */
const RUNWAY_TICKS = 240;
/** Speed at which the jet rolls, on top of what the runway's own push gives it. */
const ROLL_SPEED = 0.5;
const RUNWAY_PUSH = 3;

const wayPoint: Point = { x: 0, y: 0 };

/** The point between two others that the jet has reached. Every call fills the same record. */
function partWay(fromX: number, fromY: number, to: Point, share: number): Readonly<Point> {
  wayPoint.x = lerp(fromX, to.x, share);
  wayPoint.y = lerp(fromY, to.y, share);
  return wayPoint;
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

function settleOntoGround(): void {
  const progress = player.landingProgress;
  player.bankAngle = 0;
  player.targetBank = 0;
  player.visualScale = lerp(JET_FLIGHT_SCALE, JET_GROUND_SCALE, progress);
  player.shadowOffsetMultiplier = 1 - progress;
  player.shadowScale = player.visualScale / JET_FLIGHT_SCALE;
}

const landing = { isOver: false };

/** Answers once that the jet has landed and come to a standstill. */
export function takeStandstill(): boolean {
  const { isOver } = landing;
  landing.isOver = false;
  return isOver;
}

/** The landed jet stands as one that waits for its next takeoff. */
function stopJet(heading: number): void {
  player.heading = heading;
  player.currentSpeed = 0;
  player.isLanding = false;
  player.isTakingOff = true;
  player.takeoffProgress = 0;
  landing.isOver = true;
}

function followRunway(airport: Airport): void {
  player.currentFrame = frameForHeading(airport.heading);
  if (!hasTouchedDown()) {
    const touchdown = runwayPoint(airport, AIRPORT_TOUCHDOWN);
    const { airportLandingStartX, airportLandingStartY, landingProgress } = player;
    centreJet(partWay(airportLandingStartX, airportLandingStartY, touchdown, landingProgress));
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
  player.currentFrame = carrierDeckFrame();
  const { deckTouchdown, deckSpot } = carrier;
  if (!hasTouchedDown()) {
    const { landingStartX, landingStartY, landingProgress } = player;
    centreJet(carrierLocalToWorld(partWay(landingStartX, landingStartY, deckTouchdown, landingProgress)));
    return;
  }
  player.landingRolloutProgress = Math.min(1, player.landingRolloutProgress + 1 / wireTicks());
  const pulledUp = 1 - (1 - player.landingRolloutProgress) ** 2;
  centreJet(carrierLocalToWorld(partWay(deckTouchdown.x, deckTouchdown.y, deckSpot, pulledUp)));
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
  settleOntoGround();
  if (player.airportTarget) followRunway(player.airportTarget);
  else followDeck();
}
