/**
 * The pilot's way out of a lost jet: the seat fires, the parachute opens, he drifts down and waits on the ground or in
 * his raft. One ejection at a time; it lasts until the next sortie.
 *
 *   seat → chute → landed
 */

import { audio } from "../../audio/index.js";
import { HIGH_Z, KNOTS_PER_SPEED, LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { landAt, terrainLiftAt } from "../../world/index.js";
import { rumble } from "../rumble.js";
import { burnRocket, flareSmoke, seatSplash } from "./ejection-smoke.js";
import { landingPlace } from "./landing-place.js";

/** Something that falls: its ground point, its height above sea level (height units) and its turn (radians). */
interface Falling extends Point {
  z: number;
  vx: number;
  vy: number;
  vz: number;
  rot: number;
  vr: number;
}

export interface Ejection extends Point {
  /** Ticks since the seat fired, and since the landing. */
  t: number;
  landT: number;
  phase: "seat" | "chute" | "landed";
  /** `x`, `y` is the pilot's ground point; heights are height units above sea level. */
  z: number;
  vx: number;
  vy: number;
  vz: number;
  /** The ground's height below him. */
  ground: number;
  /** How far the parachute is open, 0 to 1. */
  open: number;
  /** How he steers it, world units a tick. */
  glide: Point;
  steering: Point;
  /** He came down in water. */
  water: boolean;
  /** The camera's share of the way from the jet to him. */
  camBlend: number;
  /** Where he is drawn after this tick and after the last one. */
  drawn: Point;
  drawnBefore: Point;
  canopy: Falling;
  /** The empty seat; null before he leaves it and once it has sunk. `fallV` is the speed at which it sinks. */
  seat: (Falling & { fallV: number }) | null;
}

/** The seat fires once the falling jet is slower than this. */
export const EJECT_KTS = 280;
/** His drift under the parachute, world units a tick. */
export const WIND = { x: 0.22, y: -0.08 } as const;
/** The rocket's burn, and when he leaves the seat; ticks. */
export const BURN_TICKS = 20;
const SEPARATION = 32;
const OPENING_TICKS = 45;
/** The fall once the rocket is out, height units a tick². */
const GRAVITY = 0.45;
/** Sinking speeds, height units a tick: with the parachute still closed, and open. */
const SINK_CLOSED = 0.55;
const SINK_OPEN = 1.2;
/** A speed goes this share of the way to the one aimed at, a tick. */
const SETTLING = 0.08;
/** The rocket is heard so long, seconds. */
const ROCKET_SECONDS = 0.6;
/** He looks where he is going this often, and steers this hard at most; ticks, world units a tick. */
const LOOK_EVERY = 30;
const MOST_GLIDE = 1.5;
/** The view follows him onto the ground below him by no more than that, height units a tick. */
const MOST_STEP = 6;
/** He lights his smoke so long after landing, and it puffs this often; ticks. */
const FLARE_FROM = 91;
const FLARE_EVERY = 6;
/** So long he stands there before anybody comes for him, ticks. */
const DOWN_TICKS = 50;
/** The camera's way to him a tick: 84 ticks in all. */
const CAMERA_STEP = 0.012;
/** The empty jet's speed lost a tick, and the speed at which it strikes the ground: the seat lands just after it. */
const JET_BLEED = 0.02792;
const JET_IMPACT = 0.05;
const AFTER_JET = 20;
const SHORTEST_FALL = 60;

export let ejection: Ejection | null = null;
export function forgetEjection(): void {
  ejection = null;
}

const groundHeight = (x: number, y: number): number => terrainLiftAt(x, y) / LIFT_PER_HEIGHT;

/** The jet's last move goes on in everything that leaves it. */
function eject(): void {
  const vx = player.x - player.prevX;
  const vy = player.y - player.prevY;
  const { x, y: drawnY } = playerCentre();
  const jetZ = HIGH_Z * player.shadowOffsetMultiplier;
  const y = drawnY + jetZ * LIFT_PER_HEIGHT;
  // A jet that strikes high ground is no lower than that.
  const ground = groundHeight(x, y);
  const z = Math.max(jetZ, ground);
  const drawn = { x, y: y - (z + 6) * LIFT_PER_HEIGHT };
  ejection = {
    x,
    y,
    t: 0,
    landT: 0,
    phase: "seat",
    z: z + 6,
    vx: 0.55 * vx,
    vy: 0.55 * vy,
    vz: 7.5,
    ground,
    open: 0,
    glide: { x: 0, y: 0 },
    steering: { x: 0, y: 0 },
    water: false,
    camBlend: 0,
    drawn,
    drawnBefore: { ...drawn },
    canopy: { x, y, z: z + 10, vx: 0.3 * vx, vy: 0.3 * vy, vz: 6, rot: 0, vr: 0.25 },
    seat: null,
  };
  player.ejected = true;
  rumble(1, 1, 700);
  audio.playOneShot("missile", 1, false, ROCKET_SECONDS);
}

function moveCanopy({ canopy }: Ejection): void {
  if (canopy.z <= -5) return;
  canopy.x += canopy.vx;
  canopy.y += canopy.vy;
  canopy.vz -= 0.22;
  canopy.z += canopy.vz;
  canopy.rot += canopy.vr;
}

function moveSeat(pilot: Ejection): void {
  const { seat } = pilot;
  if (!seat) return;
  const ground = groundHeight(seat.x, seat.y);
  if (seat.z <= ground) return;
  seat.vx *= 0.99;
  seat.vy *= 0.99;
  seat.x += seat.vx;
  seat.y += seat.vy;
  seat.vz += (-seat.fallV - seat.vz) * SETTLING;
  seat.z = Math.max(ground, seat.z + seat.vz);
  seat.rot += seat.vr;
  if (seat.z > ground || landAt(seat.x, seat.y)) return;
  seatSplash(seat);
  pilot.seat = null;
}

function rise(pilot: Ejection): void {
  if (pilot.t < BURN_TICKS) burnRocket(pilot);
  else pilot.vz -= GRAVITY;
  pilot.z += pilot.vz;
  if (pilot.t === SEPARATION) leaveSeat(pilot);
}

function leaveSeat(pilot: Ejection): void {
  const { x, y, z, vx, vy, ground } = pilot;
  const jetTicks = player.isExploded ? 0 : Math.max(0, (player.currentSpeed - JET_IMPACT) / JET_BLEED);
  const fallV = (z - ground) / Math.max(SHORTEST_FALL, jetTicks + AFTER_JET);
  pilot.phase = "chute";
  pilot.seat = { x, y, z, vx: 1.2 * vx + 0.4, vy: 1.2 * vy, vz: -0.5, rot: 0, vr: 0.18, fallV };
  audio.playOneShot("flare", 0.5);
}

/** Where the wind would set him down is not always a good place. */
function lookForLanding(pilot: Ejection): void {
  const { x, y, steering } = pilot;
  const ticks = Math.max(1, (pilot.z - pilot.ground) / SINK_OPEN);
  const drift = { x: x + WIND.x * ticks, y: y + WIND.y * ticks };
  const place = landingPlace(drift, ticks, MOST_GLIDE * ticks);
  steering.x = clamp((place.x - drift.x) / ticks, -MOST_GLIDE, MOST_GLIDE);
  steering.y = clamp((place.y - drift.y) / ticks, -MOST_GLIDE, MOST_GLIDE);
}

function sink(pilot: Ejection): void {
  const { glide, steering } = pilot;
  pilot.open = Math.min(1, pilot.open + 1 / OPENING_TICKS);
  if ((pilot.t - SEPARATION) % LOOK_EVERY === 1) lookForLanding(pilot);
  glide.x += (steering.x - glide.x) * SETTLING;
  glide.y += (steering.y - glide.y) * SETTLING;
  pilot.x += glide.x;
  pilot.y += glide.y;
  const aimedAt = -SINK_CLOSED - (SINK_OPEN - SINK_CLOSED) * pilot.open;
  pilot.vz += (aimedAt - pilot.vz) * SETTLING;
  pilot.z += pilot.vz;
  if (pilot.z > pilot.ground) return;
  pilot.phase = "landed";
  pilot.water = !landAt(pilot.x, pilot.y);
}

function wait(pilot: Ejection): void {
  pilot.landT++;
  // He may have come down against a cliff, or on ground that is only now built.
  pilot.z += clamp((pilot.ground - pilot.z) * SETTLING, -MOST_STEP, MOST_STEP);
  if (!pilot.water && pilot.landT >= FLARE_FROM && pilot.landT % FLARE_EVERY === 0) flareSmoke(pilot);
}

const PHASES: Readonly<Record<Ejection["phase"], (pilot: Ejection) => void>> = {
  seat: rise,
  chute: sink,
  landed: wait,
};

function drift(pilot: Ejection): void {
  pilot.vx *= 0.97;
  pilot.vy *= 0.97;
  pilot.x += pilot.vx + WIND.x * pilot.open;
  pilot.y += pilot.vy + WIND.y * pilot.open;
}

/** The seat fires by itself; without pictures of the parachute it never does. */
export function ejectWhenDue(canEject: boolean): void {
  const isFalling = player.isCrashing && !player.isExploded;
  if (canEject && !ejection && isFalling && player.currentSpeed * KNOTS_PER_SPEED < EJECT_KTS) eject();
}

export function movePilot(pilot: Ejection): void {
  const { drawn, drawnBefore } = pilot;
  pilot.t++;
  pilot.camBlend = Math.min(1, pilot.camBlend + CAMERA_STEP);
  drawnBefore.x = drawn.x;
  drawnBefore.y = drawn.y;
  moveCanopy(pilot);
  moveSeat(pilot);
  if (pilot.phase !== "landed") drift(pilot);
  pilot.ground = groundHeight(pilot.x, pilot.y);
  PHASES[pilot.phase](pilot);
  drawn.x = pilot.x;
  drawn.y = pilot.y - pilot.z * LIFT_PER_HEIGHT;
}

/** He has been on the ground for a moment: the rescue may come. */
export function pilotDown(): boolean {
  return ejection !== null && ejection.phase === "landed" && ejection.landT > DOWN_TICKS;
}
