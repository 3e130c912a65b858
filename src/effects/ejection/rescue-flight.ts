/**
 * Jolly One fetches the player: in from the direction of home, the hoist, and off again into black.
 *
 *   in → hoist → out
 */

import { audio, say } from "../../audio/index.js";
import { AIRCRAFT_UPM, LIFT_PER_HEIGHT } from "../../core/constants.js";
import { bearingTo, type Point, type Pose, pointAlong, radians, turnBetween } from "../../core/geometry.js";
import { asShare, eased, lerp } from "../../core/numbers.js";
import { startFade } from "../screen-fade.js";
import { type Ejection, ejection } from "./ejection.js";
import { rotorWash } from "./ejection-smoke.js";
import { hasHelicopter } from "./helicopter.js";

/** `x`, `y` is his ground point. */
export interface RescueFlight extends Pose {
  phase: "in" | "hoist" | "out";
  /** Ticks in the phase. */
  t: number;
  atEnd: () => void;
  /** Above the pilot's ground, height units. */
  z: number;
  /** World units a tick on the way out. */
  speed: number;
  start: Point;
  hover: Point;
  /** Towards home, and the heading from which he turns there. */
  homeHeading: number;
  turnFrom: number;
  /** How far the cable is out, and how far it has lifted the pilot; 0 to 1. */
  cable: number;
  pilotUp: number;
  /** Where he is drawn after this tick and after the last one. */
  drawn: Pose;
  drawnBefore: Pose;
}

const IN_TICKS = 210;
const HOIST_TICKS = 230;
const OUT_TICKS = 170;
/** The black comes before the end, so that nobody sees the last of it. */
const FADE_AT = 120;
/** He comes from so far away, world units. */
const AWAY = 2400;
/** Heights above the pilot's ground, height units. */
const ARRIVING = 330;
const HOVERING = 95;
const LEAVING = 300;
/** The hoist hangs so far forward and to the right of his middle, metres. */
const HOOK = { forward: 1.7, right: 2.05 } as const;
/** Ticks of the hoist: the cable is down, the pilot is hooked on, he is aboard, the cable is in. */
const CABLE_DOWN = 45;
const HOOKED_ON = 70;
const ABOARD = 185;
const CABLE_IN = 215;
const TURN_TICKS = 70;
const SPEED_UP_FROM = 25;
const SPEED_UP = 0.12;
const TOP_SPEED = 9;
/** Above this height his rotor moves nothing on the ground. */
const WASH_BELOW = 200;
/** From so far away only a murmur of the rotor is left. */
const HEARD = 3000;
const MURMUR = 0.05;

export let rescueFlight: RescueFlight | null = null;

const jollySays = (event: string): void => {
  say(event, { speaker: "jolly", force: true });
};

/** Where he hovers so that the hook hangs right over a point. */
function hoverOver({ x, y }: Readonly<Point>, heading: number): Point {
  const sin = Math.sin(radians(heading));
  const cos = Math.cos(radians(heading));
  return {
    x: x - (HOOK.forward * sin + HOOK.right * cos) * AIRCRAFT_UPM,
    y: y - (-HOOK.forward * cos + HOOK.right * sin) * AIRCRAFT_UPM,
  };
}

function placeDrawn({ drawn, x, y, z, heading }: RescueFlight, pilot: Ejection): void {
  drawn.x = x;
  drawn.y = y - (pilot.ground + z) * LIFT_PER_HEIGHT;
  drawn.heading = heading;
}

/** Sends him for the pilot; `atEnd` runs behind the black. Without a pilot or a helicopter it runs at once. */
export function startRescue(home: Readonly<Point>, atEnd: () => void): void {
  if (!ejection || rescueFlight || !hasHelicopter()) {
    atEnd();
    return;
  }
  const homeHeading = (bearingTo(ejection, home) + 360) % 360;
  const heading = (homeHeading + 180) % 360;
  const hover = hoverOver(ejection, heading);
  const start = pointAlong(hover, homeHeading, AWAY);
  const flight: RescueFlight = {
    ...start,
    heading,
    phase: "in",
    t: 0,
    atEnd,
    z: ARRIVING,
    speed: 0,
    start,
    hover,
    homeHeading,
    turnFrom: heading,
    cable: 0,
    pilotUp: 0,
    drawn: { x: 0, y: 0, heading },
    drawnBefore: { x: 0, y: 0, heading },
  };
  placeDrawn(flight, ejection);
  Object.assign(flight.drawnBefore, flight.drawn);
  rescueFlight = flight;
  audio.startHeli();
  jollySays("smoke");
}

export function rescueActive(): boolean {
  return rescueFlight !== null;
}

export function endRescueFlight(): void {
  if (!rescueFlight) return;
  rescueFlight = null;
  audio.stopHeli();
}

function enter(flight: RescueFlight, phase: RescueFlight["phase"]): void {
  flight.phase = phase;
  flight.t = 0;
}

function flyIn(flight: RescueFlight): void {
  const { start, hover } = flight;
  const s = flight.t / IN_TICKS;
  const way = 1 - (1 - s) ** 3;
  flight.x = lerp(start.x, hover.x, way);
  flight.y = lerp(start.y, hover.y, way);
  flight.z = lerp(ARRIVING, HOVERING, eased(s));
  if (s < 1) return;
  enter(flight, "hoist");
  jollySays("hover");
}

function hoist(flight: RescueFlight): void {
  const { t } = flight;
  flight.z = HOVERING + 2 * Math.sin(0.05 * t);
  flight.cable = t < ABOARD ? asShare(t / CABLE_DOWN) : asShare(1 - (t - ABOARD) / (CABLE_IN - ABOARD));
  flight.pilotUp = asShare((t - HOOKED_ON) / (ABOARD - HOOKED_ON));
  if (t === ABOARD) jollySays("pickup");
  if (t === HOIST_TICKS) enter(flight, "out");
}

function flyOut(flight: RescueFlight): void {
  const { t, turnFrom, homeHeading } = flight;
  // The pilot's ground lies exactly behind him: he turns right.
  const turn = Math.abs(turnBetween(turnFrom, homeHeading));
  flight.heading = (turnFrom + turn * eased(asShare(t / TURN_TICKS))) % 360;
  if (t > SPEED_UP_FROM) flight.speed = Math.min(TOP_SPEED, flight.speed + SPEED_UP);
  Object.assign(flight, pointAlong(flight, flight.heading, flight.speed));
  flight.z += 0.02 * (LEAVING - flight.z);
  if (t === FADE_AT) startFade();
}

const PHASES: Readonly<Record<RescueFlight["phase"], (flight: RescueFlight) => void>> = {
  in: flyIn,
  hoist,
  out: flyOut,
};

/** Each tick while he flies for this pilot. */
export function flyRescueFlight(flight: RescueFlight, pilot: Ejection): void {
  flight.t++;
  Object.assign(flight.drawnBefore, flight.drawn);
  PHASES[flight.phase](flight);
  if (flight.phase === "out" && flight.t === OUT_TICKS) {
    endRescueFlight();
    flight.atEnd();
    return;
  }
  if (flight.z < WASH_BELOW && flight.t % 2 === 0)
    rotorWash(flight, pilot.water, 1 - (flight.z - HOVERING) / (WASH_BELOW - HOVERING));
  placeDrawn(flight, pilot);
  const away = Math.hypot(flight.x - pilot.x, flight.y - pilot.y);
  audio.setHeliVolume(Math.max(MURMUR, 1 - away / HEARD));
}

/** How far the camera looks from the pilot towards him. */
export function cameraPull({ phase, t }: Readonly<RescueFlight>): number {
  if (phase === "in") return 0.3 * eased(asShare(t / 60)) * (1 - t / IN_TICKS);
  return phase === "out" ? 0.65 * eased(asShare(t / 120)) : 0;
}
