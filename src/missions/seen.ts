/** What the world tells the side missions, and what the wingman asks of them. */

import { PIXELS_PER_MILE } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import type { Killer } from "../core/sortie/killer.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { dropConvoySam } from "./convoy-sams.js";
import { noteDead, ringNear } from "./retake/ring.js";
import { runningKind, runningTasking, tellOfBlast } from "./running.js";
import { lapsRound } from "./search-laps.js";
import type { RunningTasking, Tasking } from "./tasking.js";

/** The wingman takes part from so far outside a tasking's area, world units. */
const WINGMAN_REACH = 8 * PIXELS_PER_MILE;

export function missionSawKill(target: WorldTarget): void {
  if (target.mission === "convoy-sam") dropConvoySam(target);
  else if (target.mission === "ring" || target.mission === "garrison") noteDead(target);
}

/** A blast among a town's houses, and what fell: only our own weapons warn anybody. */
export function missionImpact(x: number, y: number, fell: readonly unknown[], by: Killer): void {
  if (by) tellOfBlast({ x, y }, fell.length);
}

/** The tasking near a point, else the ring round a field. */
export function missionNear(x: number, y: number): Tasking | null {
  const tasking = runningTasking();
  if (tasking && Math.hypot(tasking.x - x, tasking.y - y) <= tasking.r + WINGMAN_REACH) return tasking;
  return ringNear({ x, y });
}

/** Its launcher is still hidden. */
export function missionNeedsSearch(tasking: Tasking): boolean {
  const running = runningTasking();
  return tasking === running && (runningKind()?.needsSearch?.(running) ?? false);
}

/** The running tasking wants this target left alone. */
export function isOffLimits(target: WorldTarget): boolean {
  const running = runningTasking();
  return running !== null && (runningKind()?.isOffLimits?.(running, target) ?? false);
}

/** The circle in which the running tasking's launcher hides, for maps; null when nothing does. */
export function searchedArea(): RunningTasking | null {
  const running = runningTasking();
  return running && missionNeedsSearch(running) ? running : null;
}

/** Two closed laps round its circle. */
export function searchLaps(tasking: Tasking): Point[][] {
  return lapsRound(tasking as RunningTasking);
}
