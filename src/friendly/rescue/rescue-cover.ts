/**
 * Jolly One flies for a survivor whom the player covers: he holds off on his own side until the area is clear.
 *
 *   lift → out → hold → in → hover → back → land
 */

import { gameState } from "../../core/campaign/game-state.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { JOLLY_SPEED } from "../../core/jet/speeds.js";
import { landingHeading, nearestField, parkedJollies, parkJolly, spotOn } from "./bases.js";
import {
  closeIn,
  enter,
  flyHome,
  flyTo,
  hoist,
  homeOf,
  type JollyFlight,
  type JollyPhase,
  jollySays,
  land,
  lift,
  newJollyFlight,
  rememberPose,
  turnHome,
} from "./jolly-flight.js";
import { rescue } from "./wingman-rescue.js";

interface CoverFlight extends JollyFlight {
  survivor: Point;
  /** The tasking's own, once the survivor is aboard. */
  onPickup: (() => void) | null;
  /** The area is safe. */
  isCleared: boolean;
  /** Where he is on the holding circle, radians. */
  orbit: number;
}

/** He holds so far from the survivor, on a circle of this radius; world units. */
const HOLD_AWAY = 3 * PIXELS_PER_MILE;
const HOLD_R = 1200;
/** Ticks after he was cleared in: his word that he comes, and the earliest for smoke. */
const INBOUND_TICKS = 60;
const SMOKE_TICKS = 300;

export let cover: CoverFlight | null = null;

/** Between the survivor and his base, or over the base when that is nearer. */
function holdingPoint({ base, survivor }: Readonly<CoverFlight>): Point {
  const spot = spotOn(base);
  const share = Math.min(1, HOLD_AWAY / (away(spot, survivor) || 1));
  return { x: survivor.x + (spot.x - survivor.x) * share, y: survivor.y + (spot.y - survivor.y) * share };
}

function flyOut(flight: CoverFlight): void {
  flight.t++;
  if (flight.isCleared) {
    enter(flight, "in");
    return;
  }
  const hold = holdingPoint(flight);
  if (flyTo(flight, hold) >= HOLD_R) return;
  flight.orbit = Math.atan2(flight.y - hold.y, flight.x - hold.x);
  enter(flight, "hold");
}

function circle(flight: CoverFlight): void {
  if (flight.isCleared) {
    enter(flight, "in");
    return;
  }
  flight.orbit += JOLLY_SPEED / HOLD_R;
  const hold = holdingPoint(flight);
  hold.x += Math.cos(flight.orbit) * HOLD_R;
  hold.y += Math.sin(flight.orbit) * HOLD_R;
  flyTo(flight, hold);
}

function flyIn(flight: CoverFlight): void {
  if (++flight.t === INBOUND_TICKS) jollySays("inbound");
  closeIn(flight, flight.survivor, flight.t > SMOKE_TICKS);
}

function takeAboard(flight: CoverFlight): void {
  if (!hoist(flight, flight.survivor)) return;
  const { onPickup } = flight;
  flight.onPickup = null;
  onPickup?.();
}

function bringHome(flight: CoverFlight): void {
  if (land(flight)) cover = null;
}

const PHASES: Readonly<Record<JollyPhase, (flight: CoverFlight) => void>> = {
  lift,
  out: flyOut,
  hold: circle,
  in: flyIn,
  hover: takeAboard,
  back: flyHome,
  land: bringHome,
};

export function flyCover(): void {
  if (!cover) return;
  rememberPose(cover);
  PHASES[cover.phase](cover);
}

/** Neither a rescue nor another cover flight is under way. */
export function coverJollyFree(): boolean {
  return !rescue && !cover && !gameState.wingmanDown;
}

/** He sets out for a survivor. The answer: the base he flies from, and how far the survivor is from it, world units. */
export function coverJollyStart(x: number, y: number, onPickup: () => void): { base: string; dist: number } {
  const survivor = { x, y };
  cover = { ...newJollyFlight(survivor), survivor, onPickup, isCleared: false, orbit: 0 };
  return { base: cover.base.name, dist: away(cover, survivor) };
}

export interface CoverJollyInfo {
  phase: JollyPhase;
  /** To the survivor, world units, and seconds at his speed. */
  dist: number;
  eta: number;
  cleared: boolean;
}

export function coverJollyInfo(): CoverJollyInfo | null {
  if (!cover) return null;
  const dist = away(cover, cover.survivor);
  return { phase: cover.phase, dist, eta: dist / JOLLY_SPEED / 60, cleared: cover.isCleared };
}

/** The area is safe: he comes in. */
export function coverJollyClear(): void {
  if (cover) cover.isCleared = true;
}

/** He is called off, unless he is already on his way home. */
export function coverJollyAbort(): void {
  if (!cover || cover.phase === "back" || cover.phase === "land") return;
  if (cover.phase === "lift") {
    parkJolly(cover.base, cover.heading);
    cover = null;
    return;
  }
  cover.onPickup = null;
  turnHome(cover);
}

/** The next sortie finds him on the ground that he was making for. */
export function coverJollyNewSortie(): void {
  if (!cover) return;
  const { home, phase, base } = cover;
  const { key, ap } = home ?? (phase === "lift" ? base : nearestField(cover));
  parkedJollies.set(key, { heading: landingHeading(ap) });
  cover = null;
}

/** Another campaign knows nothing of him. */
export function forgetCover(): void {
  cover = null;
}

/** Where a save has him stand: he is not saved in the air. */
export function coverParked(): [key: string, parked: { heading: number }] | null {
  if (!cover) return null;
  const { key, ap } = homeOf(cover);
  return [key, { heading: landingHeading(ap) }];
}
