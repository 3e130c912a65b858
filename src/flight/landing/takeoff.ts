/** The takeoff: full afterburner for a second lets the brakes go, the jet rolls, lifts off and climbs out. */

import { JET_FLIGHT_SCALE, JET_GROUND_SCALE, SHADOW_OFFSET } from "../../core/constants.js";
import { frameForHeading, fromFrame, headingDiff, toFrame } from "../../core/geometry.js";
import { centreJet, player, playerCentre } from "../../core/jet/player.js";
import {
  carrier,
  carrierApproachHeading,
  carrierDeckFrame,
  carrierLocalToWorld,
} from "../../core/ship/carrier.js";
import { warTime } from "../../core/time/clock.js";
import { rumble } from "../../effects/index.js";
import { terrainLiftAt } from "../../world/index.js";

/** Full afterburner is held this long before the jet rolls. */
export const RUN_UP_MS = 1000;
const ROLL_TICKS = 60;
/** On the way from a standstill to the speed of the climb. */
const MEAN_ROLL_SPEED = 4.5;
const LIFT_OFF_SPEED = 8;
const CLIMB_TICKS = 360;
/** A climbing jet that turns away from its runway by more than this leaves the centre line. */
const LINE_TOLERANCE = 8;

/** The jet stands on deck and rides with the ship, or stands on its runway. */
function standStill(): void {
  player.currentSpeed = 0;
  if (player.isLandingAtAirport) return;
  player.heading = carrierApproachHeading();
  centreJet(carrierLocalToWorld(carrier.deckSpot));
}

function runUp(): void {
  if (player.afterburnerIntensity < 1) {
    player.takeoffStartTime = 0;
    return;
  }
  if (player.takeoffStartTime === 0) player.takeoffStartTime = warTime();
  if (warTime() - player.takeoffStartTime <= RUN_UP_MS) return;
  player.isTakeoffStarted = true;
  player.takeoffProgress = 0;
  // The catapult's stroke.
  if (!player.isLandingAtAirport) rumble(0.15, 0.35, 1000);
}

function liftOff(): void {
  player.isTakingOff = false;
  player.isTakeoffStarted = false;
  player.isForcedSprite = false;
  player.currentSpeed = LIFT_OFF_SPEED;
  player.isClimbing = true;
  player.climbProgress = 0;
  const { x, y } = playerCentre();
  player.climbLine = player.isLandingAtAirport
    ? { x, y, heading: player.heading, lift: terrainLiftAt(x, y) }
    : null;
}

/** The jet gathers speed from the ship's own, or from none, to that of the climb; `progress` 0 to 1 of the roll. */
function rollSpeed(progress: number): number {
  const from = player.isLandingAtAirport ? 0 : carrier.speed;
  const power = (LIFT_OFF_SPEED - from) / (MEAN_ROLL_SPEED - from) - 1;
  return from + (LIFT_OFF_SPEED - from) * progress ** power;
}

function roll(): void {
  player.isRefueling = false;
  // The middle of this tick's share of the roll tells its way.
  player.currentSpeed = rollSpeed(player.takeoffProgress + 0.5 / ROLL_TICKS);
  player.takeoffProgress += 1 / ROLL_TICKS;
  if (!player.isLandingAtAirport) player.heading = carrierApproachHeading();
  player.shadowOffsetMultiplier = 0;
  player.shadowScale = JET_GROUND_SCALE / JET_FLIGHT_SCALE;
  if (player.takeoffProgress >= 1) liftOff();
}

export function updateTakeoff(): void {
  if (!player.isTakingOff || player.isCrashing) return;
  player.currentFrame = player.isLandingAtAirport ? frameForHeading(player.heading) : carrierDeckFrame();
  if (!player.isTakeoffStarted) {
    standStill();
    runUp();
  }
  if (player.isTakeoffStarted) roll();
}

/** Keeps the shadow on the runway's centre line while the jet gains height above it. */
function holdClimbLine(): void {
  const line = player.climbLine;
  if (!line) return;
  if (headingDiff(player.heading, line.heading) > LINE_TOLERANCE) {
    player.climbLine = null;
    return;
  }
  const height = player.shadowOffsetMultiplier;
  const { x, y } = playerCentre();
  const ground = { x: x + SHADOW_OFFSET.x * height - line.x, y: y + SHADOW_OFFSET.y * height - line.y };
  const { right } = toFrame(ground, line.heading);
  const off = fromFrame({ ahead: 0, right }, line.heading);
  player.x -= off.x;
  player.y -= off.y;
}

export function updateClimbOut(): void {
  if (!player.isClimbing) return;
  player.climbProgress += 1 / CLIMB_TICKS;
  const progress = Math.min(1, player.climbProgress);
  player.visualScale = JET_GROUND_SCALE + (JET_FLIGHT_SCALE - JET_GROUND_SCALE) * progress;
  player.shadowOffsetMultiplier = progress;
  player.shadowScale = player.visualScale / JET_FLIGHT_SCALE;
  holdClimbLine();
  if (progress < 1) return;
  player.isClimbing = false;
  player.climbLine = null;
}
