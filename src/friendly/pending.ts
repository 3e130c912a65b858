/**
 * The friendly aircraft and their controllers that nobody has built yet, as others call them or will: the drones
 * stay at home, the tanker cannot be called, and Magic is silent.
 */

import type { Texture } from "pixi.js";
import type { Pose } from "../core/geometry.js";
import type { NamedPoint } from "../core/sortie/waypoint.js";
import { type CcaDrone, type DroneId, type DroneState, drones } from "../core/sortie/wingman.js";

// The player's and the wingman's drones.
export function dronesNewSortie(): void {
  for (const id of ["lead", "wing"] as const) {
    drones[id].state = "off";
    drones[id].weapons = {};
  }
}
export function updateUavs(): void {}
export function drawUavs(): void {}
export function initUavSprites(_page: Texture | null, _data: unknown): void {}
export function initUavPitchSprites(_page: Texture | null, _data: unknown): void {}
const AIRBORNE: ReadonlySet<DroneState> = new Set(["wing", "join", "rtb", "fuel"]);
export function droneAirborne(drone: CcaDrone): boolean {
  return AIRBORNE.has(drone.state);
}
/** The drone that fires this weapon for its leader now. */
export function droneFor(_leader: DroneId, _weapon: string): CcaDrone | null {
  return null;
}
export function droneRounds(_leader: DroneId, _weapon: string): number {
  return 0;
}
/** Where a shot leaves the drone: its drawn centre, and `gx`, `gy` on the ground below. */
export interface DroneLaunch extends Pose {
  gx: number;
  gy: number;
}
/** Takes one round off the drone. */
export function droneTake(drone: CcaDrone, _weapon: string): DroneLaunch {
  return { x: drone.x, y: drone.y, gx: drone.x, gy: drone.y, heading: drone.heading };
}
export function droneHit(_drone: CcaDrone, _damage: number): void {}

// The ship's own guns.
/** The ship's own fight at sea: its waypoint on the nearest enemy hull. */
export function surfaceWaypoint(): NamedPoint | null {
  return null;
}
