/** Side missions that nobody has built yet, as others call them or will. Each lets the game go on. */

import type { Point } from "../core/geometry.js";
import type { NamedPoint } from "../core/sortie/waypoint.js";
import type { WorldTarget } from "../core/world/world-target.js";
import type { MissionUpdate, Tasking } from "./tasking.js";

// The tasking that runs now.
export function activeMission(): Tasking | null {
  return null;
}
/** The tasking or the ring round a field near a point, for the wingman's choice of targets. */
export function missionNear(_x: number, _y: number): Tasking | null {
  return null;
}
/** A mobile launcher that nobody has found yet. */
export function missionNeedsSearch(_tasking: Tasking): boolean {
  return false;
}
/** Two closed laps round the tasking's circle. */
export function searchLaps(_tasking: Tasking): Point[][] {
  return [];
}
/** Where the running tasking leads, and where a ring round one of our fields stands. */
export function missionWaypoint(): NamedPoint | null {
  return null;
}
export function retakeWaypoint(): NamedPoint | null {
  return null;
}
export function updateMissions(): void {}
export function missionsNewSortie(): void {}

// What the side missions are told of the world.
export function missionSawKill(_target: WorldTarget): void {}
/** A blast in a town: the buildings that fell and whose weapon it was. */
export function missionImpact(
  _x: number,
  _y: number,
  _fell: readonly unknown[],
  _by: "lead" | "wing" | null,
): void {}
export function missionSectorSecured(_sector: string): void {}
export function intruderEntered(_unit: WorldTarget, _sector: string): void {}

// What the laptop shows of them.
/** The enemy holds a ring round this sector's airfield. */
export function contestedSector(_sector: string): boolean {
  return false;
}
export function missionUpdates(): MissionUpdate[] {
  return [];
}
