/** Where things head, in compass degrees: each kind of target keeps that in the measure in which it is moved. */

import { DEGREE, type Point, type Pose } from "../geometry.js";
import { kindOf, type TargetBody } from "./target-kinds.js";
import {
  type CompoundPart,
  isWorldTarget,
  type LandUnit,
  type Vessel,
  type WorldTarget,
} from "./world-target.js";

const byRotation = ({ rotation = 0 }: WorldTarget): number => rotation / DEGREE;
const byHeading = ({ heading }: WorldTarget): number => heading;

const HEADINGS: Readonly<Record<TargetBody, (target: WorldTarget) => number>> = {
  fighter: byHeading,
  drone: byHeading,
  tank: (tank) => {
    const { patrolTimer, patrolHeading } = tank as LandUnit;
    // Until it first drives, its hull alone says it.
    return patrolTimer === undefined ? byRotation(tank) : patrolHeading!;
  },
  vehicle: byRotation,
  site: byRotation,
  hull: (vessel) => (vessel as Vessel).hd / DEGREE + 90,
  compound: byRotation,
  part: (part) => (part as CompoundPart).front / DEGREE + 90,
  marked: byRotation,
  bridge: byRotation,
};

/** Of an aircraft of ours, which says it itself, or of any target. */
export function headingOf(thing: Readonly<Pose>): number {
  return isWorldTarget(thing) ? HEADINGS[kindOf(thing).body](thing) : thing.heading;
}

/** How far off its nose something has a place, 0 to 180 degrees. */
export function offNose(from: Readonly<Pose>, { x, y }: Readonly<Point>): number {
  const heading = headingOf(from) * DEGREE;
  const dx = x - from.x;
  const dy = y - from.y;
  const ahead = dx * Math.sin(heading) - dy * Math.cos(heading);
  const aside = dx * Math.cos(heading) + dy * Math.sin(heading);
  return Math.atan2(Math.abs(aside), ahead) / DEGREE;
}
