/** What Jolly One's two jobs have in common: the lift-off, the way, the hoist, the flight home and the landing. */

import { say } from "../../audio/index.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point, type Pose, turnTo } from "../../core/geometry.js";
import { JOLLY_SPEED } from "../../core/jet/speeds.js";
import { eased, lerp } from "../../core/numbers.js";
import { type Base, nearestField, parkJolly, spotOn, unparkJolly } from "./bases.js";

/** Lifting off, on the way out, over the survivor, on the way home, landing; "hold" and "in" belong to the rescue cover. */
export type JollyPhase = "lift" | "out" | "hold" | "in" | "hover" | "back" | "land";

/** He is at his ground point; the phase has lasted `t` ticks. */
export interface JollyFlight extends Pose {
  phase: JollyPhase;
  t: number;
  /** 0 on his spot, 1 at flying height. */
  alt: number;
  /** A tick ago. */
  before: Pose & { alt: number };
  base: Base;
  /** Chosen as he turns for home. */
  home: Base | null;
  hasCalledSmoke: boolean;
  /** Where the landing began. */
  from: Point;
}

const LIFT_TICKS = 150;
const LAND_TICKS = 200;
const HOIST_TICKS = 360;
/** From here the survivor hears that he is near. */
const SMOKE_RANGE = 1.5 * PIXELS_PER_MILE;
/** So near counts as over the survivor, and as over his spot; world units. */
const OVERHEAD = 40;
const OVER_SPOT = 60;
/** Close to where he is going he slows: his speed for each unit still to go, and the least. */
const SLOWING = 0.025;
const CREEP = 0.5;
/** Degrees a tick. */
const TURN = 1.5;

export const jollySays = (event: string, dir?: string): void => {
  say(event, { speaker: "jolly", force: true, dir });
};

export function enter(flight: JollyFlight, phase: JollyPhase): void {
  flight.phase = phase;
  flight.t = 0;
}

/** He starts up on the base nearest the survivor. */
export function newJollyFlight(survivor: Readonly<Point>): JollyFlight {
  const base = nearestField(survivor);
  const { x, y } = spotOn(base);
  const heading = unparkJolly(base);
  return {
    x,
    y,
    heading,
    phase: "lift",
    t: 0,
    alt: 0,
    before: { x, y, heading, alt: 0 },
    base,
    home: null,
    hasCalledSmoke: false,
    from: { x, y },
  };
}

export function rememberPose(flight: JollyFlight): void {
  const { before } = flight;
  before.x = flight.x;
  before.y = flight.y;
  before.heading = flight.heading;
  before.alt = flight.alt;
}

function moveTowards(flight: JollyFlight, to: Readonly<Point>, speed: number): void {
  const distance = away(flight, to);
  if (distance <= 1) return;
  const share = Math.min(1, speed / distance);
  flight.x = lerp(flight.x, to.x, share);
  flight.y = lerp(flight.y, to.y, share);
}

/** One tick on the way to a point; the answer is how far it was before. */
export function flyTo(flight: JollyFlight, point: Readonly<Point>): number {
  const distance = away(flight, point);
  if (distance > 1) turnTo(flight, point, TURN);
  moveTowards(flight, point, Math.min(JOLLY_SPEED, CREEP + SLOWING * distance));
  return distance;
}

/** Straight up from his spot, which on the ship moves under him. */
export function lift(flight: JollyFlight): void {
  const { x, y } = spotOn(flight.base);
  flight.x = x;
  flight.y = y;
  flight.alt = Math.min(1, ++flight.t / LIFT_TICKS);
  if (flight.alt === 1) enter(flight, "out");
}

/** One tick on the way to the survivor: he asks for smoke on the last miles and ends in the hover. */
export function closeIn(flight: JollyFlight, survivor: Readonly<Point>, maySmoke: boolean): void {
  const distance = flyTo(flight, survivor);
  if (maySmoke && !flight.hasCalledSmoke && distance < SMOKE_RANGE) {
    flight.hasCalledSmoke = true;
    jollySays("smoke");
  }
  if (distance >= OVERHEAD) return;
  enter(flight, "hover");
  jollySays("hover");
}

/** One tick over the survivor; true once, when the hoist is up. */
export function hoist(flight: JollyFlight, survivor: Readonly<Point>): boolean {
  moveTowards(flight, survivor, CREEP);
  if (++flight.t < HOIST_TICKS) return false;
  turnHome(flight);
  jollySays("pickup");
  return true;
}

export function turnHome(flight: JollyFlight): void {
  flight.home = nearestField(flight);
  enter(flight, "back");
}

export const homeOf = ({ home, base }: Readonly<JollyFlight>): Base => home ?? base;

export function flyHome(flight: JollyFlight): void {
  if (flyTo(flight, spotOn(homeOf(flight))) >= OVER_SPOT) return;
  flight.from = { x: flight.x, y: flight.y };
  enter(flight, "land");
}

/** Over his spot halfway through, then down on it; true once he stands. */
export function land(flight: JollyFlight): boolean {
  const down = eased(Math.min(1, ++flight.t / LAND_TICKS));
  const spot = spotOn(homeOf(flight));
  const over = Math.min(1, 2 * down);
  flight.x = lerp(flight.from.x, spot.x, over);
  flight.y = lerp(flight.from.y, spot.y, over);
  flight.alt = 1 - down;
  if (down < 1) return false;
  parkJolly(homeOf(flight), flight.heading);
  return true;
}
