/**
 * Whoever fires, as his weapons know him. The player's jet and the wingman's are shooters; the drone that flies with
 * each fires its rounds for its leader, by his lock and along his heading.
 */

import type { Sensor } from "../core/arsenal/weapon.js";
import type { Point, Pose } from "../core/geometry.js";
import type { Killer } from "../core/sortie/killer.js";
import type { MissileTarget } from "../core/sortie/projectile.js";

/** Where an aircraft fires from: the middle of what is drawn of it, and its heading. */
export interface ShooterPose extends Pose {
  /** World units a tick. */
  speed: number;
  /** The ground point below: its bombs fall from there. */
  gx: number;
  gy: number;
  /** Drawn size, 1 in flight: how far its muzzle lies ahead. */
  size: number;
}

/** What the weapon in hand is locked on. Another sensor's lock is none. */
export interface Lock {
  sensor: Sensor | null;
  target: MissileTarget | null;
  /** It is near enough and in sight: the weapon may go. */
  isReady: boolean;
  /** When the heat seeker looks for a better one, ms of the clock. */
  lookAgainAt: number;
}

export interface Shooter {
  /** Who gets the credit for what his shots do. */
  readonly by: NonNullable<Killer>;
  pose(): Readonly<ShooterPose>;
  /** Its own rounds of a weapon, without its drone's. */
  rounds(weapon: string): number;
  /** Takes one off its racks. */
  take(weapon: string): void;
  /** Whether the pilot sees a drawn point, or one that is outside his view by less than `margin` world units. */
  sees(point: Readonly<Point>, margin?: number): boolean;
  /** Down in the canyon a radar sees nothing. */
  isRadarBlind(): boolean;
  readonly lock: Lock;
  /** What the gun and free-fall bombs are aimed at: a drawn point for the gun, a map point for bombs. Null: dead ahead. */
  aim: Readonly<Point> | null;
  /** His last shot of any weapon, ms of the clock, and his last gun round, ticks. */
  lastFireTime: number;
  lastRoundTick: number;
}

const NO_LOCK: Lock = { sensor: null, target: null, isReady: false, lookAgainAt: 0 };
const COLD = {
  aim: null,
  lastFireTime: Number.NEGATIVE_INFINITY,
  lastRoundTick: Number.NEGATIVE_INFINITY,
} as const;

export function newShooter(
  aircraft: Pick<Shooter, "by" | "pose" | "rounds" | "take" | "sees" | "isRadarBlind">,
): Shooter {
  return { ...aircraft, ...COLD, lock: { ...NO_LOCK } };
}

/** Turns the sensors off. */
export function dropLock({ lock }: Shooter): void {
  Object.assign(lock, NO_LOCK);
}

/** Before a sortie. */
export function coolShooter(shooter: Shooter): void {
  Object.assign(shooter, COLD);
  dropLock(shooter);
}
