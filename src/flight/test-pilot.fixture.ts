/** Flies the jet in tests: through the real tick, over an open sea. */

import { runTicks } from "../boot/main-loop.js";
import type { Airport } from "../core/airfields/airport.js";
import { gameState, newGameState } from "../core/campaign/game-state.js";
import { setChance } from "../core/chance.js";
import { JET_FLIGHT_SCALE, setTheaterSize, timeStep } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { landingAim } from "../core/jet/landing-aim.js";
import { player, playerCentre, resetPlayerState } from "../core/jet/player.js";
import { setGameRunning, setPaused } from "../core/run-flags.js";
import { SeededRandom } from "../core/seeded-random.js";
import {
  carrier,
  carrierApproachHeading,
  carrierLocalToWorld,
  placeCarrierPivot,
} from "../core/ship/carrier.js";
import { particles, projectiles, worldAirports, worldTargets } from "../core/world/world-lists.js";
import { carrierPathHeading, setCarrierPath } from "../ship/course/route-north.js";
import { theaterManager } from "../theatre/index.js";
import { flightNewSortie } from "./new-sortie.js";

const SEA = 400_000;

/** A fresh sortie on the deck of a ship that steams north through an empty theatre. */
export function newSortie(): void {
  setChance(new SeededRandom("test-pilot"));
  setTheaterSize(SEA);
  Object.assign(gameState, newGameState());
  theaterManager.islands = [];
  for (const list of [worldAirports, worldTargets, projectiles]) list.length = 0;
  particles.clear();
  setCarrierPath("test-pilot", SEA / 2, SEA / 2, false);
  placeCarrierPivot({ x: SEA / 2, y: SEA / 2 });
  Object.assign(carrier, {
    heading: carrierPathHeading(SEA / 2),
    active: true,
    hold: null,
    route: null,
    deckClosed: false,
  });
  resetPlayerState();
  Object.assign(player, { isLandingAtAirport: false, airportTarget: null, heading: carrier.heading });
  flightNewSortie();
  setPaused(false);
  setGameRunning(true);
}

/** Lets the game run; `each` steers before every tick. Ends early once it returns true. */
export function fly(ticks: number, each?: () => boolean | undefined): void {
  for (let i = 0; i < ticks; i++) {
    if (each?.()) return;
    runTicks(timeStep);
  }
}

export function flySeconds(seconds: number): void {
  fly(Math.round(seconds * 60));
}

/** Full afterburner until the jet has climbed out, then military power. */
export function takeOff(): void {
  player.isAfterburning = true;
  fly(900, () => !player.isTakingOff && !player.isClimbing);
  player.isAfterburning = false;
}

/** Puts the jet in level flight, its centre over a point. */
export function putInFlight({ x, y }: Point, heading: number, speed = 10): void {
  const half = (player.width * JET_FLIGHT_SCALE) / 2;
  Object.assign(player, {
    x: x - half,
    y: y - half,
    heading,
    currentSpeed: speed,
    visualScale: JET_FLIGHT_SCALE,
    shadowOffsetMultiplier: 1,
    shadowScale: 1,
    isTakingOff: false,
    isForcedSprite: false,
    gear: 0,
    gearTarget: 0,
  });
}

/** Lines the jet up so far before a landing place that its aim runs onto `target`, throttle pulled back. */
function lineUp(target: Point, heading: number, away: number): void {
  putInFlight(target, heading, 3.75);
  const aim = landingAim();
  const course = (heading * Math.PI) / 180;
  player.x += target.x - aim.x - Math.sin(course) * away;
  player.y += target.y - aim.y + Math.cos(course) * away;
  player.isAirBraking = true;
  player.airBrakeIntensity = 1;
}

export function approachCarrier(away = 600): void {
  lineUp(carrierLocalToWorld(carrier.deckTouchdown), carrierApproachHeading(), away);
}

export function approachRunway(airport: Airport, away = 600): void {
  lineUp(airport.threshold, airport.heading, away);
}

export const jetCentre = (): Point => playerCentre();
