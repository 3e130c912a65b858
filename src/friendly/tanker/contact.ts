/**
 * The jet on the drogue: captured when its probe reaches it at nearly the tanker's speed and heading, held there in
 * formation while fuel flows, and let go when the pilot steers away, slows down or lights the afterburner.
 */

import { audio } from "../../audio/index.js";
import { KNOTS_PER_SPEED, VIEW_SQUASH } from "../../core/constants.js";
import {
  frameForHeading,
  fromFrame,
  headingDiff,
  type OwnWay,
  type Point,
  toFrame,
} from "../../core/geometry.js";
import { centreJet, player, playerCentre } from "../../core/jet/player.js";
import { asShare, eased, lerp } from "../../core/numbers.js";
import { type TankerContact, tanker } from "../../core/sortie/tanker.js";
import { drogueAt, holdDrogue, isHoseTrailed, letGoOfDrogue } from "./drogue.js";
import { add, drogueRest, minus, offset } from "./geometry.js";
import { jetProbe, smoothTip } from "./probe.js";
import { beginRacetrack } from "./racetrack.js";

/** Captured within these: tip to drogue as seen on the screen, world units; speed, kt; heading, degrees. */
export const CAPTURE = { distance: 36, speed: 35, heading: 25 } as const;
/** Ticks: the jet is eased onto the drogue; no input breaks the contact; none is made after a break. */
const EASE = 40;
export const GRACE = 120;
const RELOCK = 150;
/** Ticks of held steering, and of the throttle pulled back past half, that break it. */
const STEER_BREAK = 24;
const BRAKE_BREAK = 30;
const PULLED_BACK = 0.5;
/** Pounds a tick: a full tank takes 40 seconds. */
export const FUEL_RATE = 8;
/** The tanker's bank as whoever flies on its wing shows it. */
export const BESIDE_BANK = -1.5;
/** The chime sounds once the probe is this near, and again after it was farther off than the second. */
const CLEARED = 1500;
const CLEARED_ANEW = 3000;
const LOUD = 0.8;

/** From the probe's tip to the drogue, as the pilot sees it. Null without either. */
export function gapToDrogue(): Point | null {
  const tip = jetProbe();
  const drogue = drogueAt();
  return tip && drogue && minus(drogue, add(playerCentre(), tip));
}

export const seenLength = ({ x, y }: Readonly<Point>): number => Math.hypot(x, y * VIEW_SQUASH);

function announceClear(away: number): void {
  if (away > CLEARED_ANEW) tanker.hasAnnouncedClear = false;
  if (away >= CLEARED || tanker.hasAnnouncedClear || tanker.mode === "rtb") return;
  tanker.hasAnnouncedClear = true;
  audio.playOneShot("tanker-clear", LOUD);
}

/** Faster than the tanker, knots. */
export const closingKnots = (): number => (player.currentSpeed - tanker.speed) * KNOTS_PER_SPEED;

/** The drogue is out, nobody is on it, and the last contact is a moment ago. */
export function isDrogueFree(): boolean {
  return isHoseTrailed() && !tanker.lock && tanker.sabre?.phase !== "lock" && tanker.t >= tanker.relockAt;
}

function canCapture(away: number): boolean {
  return (
    isDrogueFree() &&
    !player.maneuver &&
    away < CAPTURE.distance &&
    Math.abs(closingKnots()) <= CAPTURE.speed &&
    headingDiff(player.heading, tanker.heading) <= CAPTURE.heading
  );
}

/** Each tick of the jet's free flight near the tanker. */
export function approachDrogue(): void {
  const gap = gapToDrogue();
  if (!gap) return;
  const away = seenLength(gap);
  announceClear(away);
  if (!canCapture(away)) return;
  const from = toFrame(minus(playerCentre(), tanker), tanker.heading);
  tanker.lock = { t: 0, from, steer: 0, brake: 0 };
  if (tanker.mode === "rtb") beginRacetrack();
  player.isRefueling = true;
  audio.playOneShot("tanker-contact", LOUD);
}

export function breakContact(isHeard = true): void {
  if (!tanker.lock) return;
  tanker.lock = null;
  player.isRefueling = false;
  freeDrogue();
  if (isHeard) audio.playOneShot("tanker-disconnect", LOUD);
}

/** It springs back, and the jet has to wait for it. */
export function freeDrogue(): void {
  tanker.relockAt = tanker.t + RELOCK;
  letGoOfDrogue();
}

function wantsOff(lock: TankerContact): boolean {
  if (lock.t < GRACE) return false;
  const isPulledBack = player.isAirBraking && player.airBrakeIntensity > PULLED_BACK;
  lock.steer = player.turnState.isTurning ? lock.steer + 1 : 0;
  lock.brake = isPulledBack ? lock.brake + 1 : 0;
  return lock.steer >= STEER_BREAK || lock.brake >= BRAKE_BREAK || player.isAfterburning;
}

/**
 * Where the middle of a jet is that has been `t` ticks on the drogue: eased there from its first place, then never
 * quite still. `wander`: metres ahead, to the right and up.
 */
export function placeOnDrogue(
  from: Readonly<OwnWay>,
  t: number,
  ease: number,
  wander: readonly [ahead: number, right: number, up: number],
): Point {
  const { heading } = tanker;
  const tip = smoothTip(heading, BESIDE_BANK * tanker.bank);
  const wanted = minus(add(drogueRest(tanker), offset(heading, ...wander)), add(tanker, tip));
  const to = toFrame(wanted, heading);
  const way = eased(asShare(t / ease));
  const place = { ahead: lerp(from.ahead, to.ahead, way), right: lerp(from.right, to.right, way) };
  return add(tanker, fromFrame(place, heading));
}

function wanderOf(t: number): [ahead: number, right: number, up: number] {
  const s = t / 60;
  return [
    0.6 * Math.sin(0.9 * s) + 0.25 * Math.sin(2.3 * s),
    0.45 * Math.sin(0.57 * s + 0.8),
    0.35 * Math.sin(1.21 * s + 2.1),
  ];
}

/** The engine burns some of what has just come in: a tank that one tick fills is full. */
export const isTakingFuel = (): boolean => player.isRefueling && player.fuel < player.maxFuel - FUEL_RATE;

function takeFuel(): void {
  if (player.fuel >= player.maxFuel) return;
  player.fuel = Math.min(player.maxFuel, player.fuel + FUEL_RATE);
  tanker.gaveFuel = true;
  tanker.called = false;
}

/** Each tick, after the jet's own steering: on the drogue the tanker leads. */
export function holdOnTanker(): void {
  const { lock } = tanker;
  if (!lock || !tanker.active) return;
  player.heading = tanker.heading;
  if (wantsOff(lock)) {
    breakContact();
    return;
  }
  lock.t++;
  player.currentSpeed = tanker.speed;
  player.bankAngle = player.targetBank = BESIDE_BANK * tanker.bank;
  player.currentFrame = frameForHeading(tanker.heading);
  centreJet(placeOnDrogue(lock.from, lock.t, EASE, wanderOf(lock.t)));
  const tip = jetProbe();
  if (tip) holdDrogue(add(playerCentre(), tip));
  if (lock.t > EASE / 2) takeFuel();
}
