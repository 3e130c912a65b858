/** Where things are about the tanker: its stations, the end of its refuelling store, and the drogue at rest. */

import { AIRCRAFT_UPM, LIFT_PER_HEIGHT } from "../../core/constants.js";
import { fromFrame, type Point, type Pose, radians } from "../../core/geometry.js";

/** The store's tail under the left wing, metres: out, aft and below the tanker's point. */
const STORE = { left: 3.05, aft: 1.6, below: 0.52 } as const;
export const HOSE_M = 17;
/** At full trail the drogue hangs so far below the store, metres. */
const DROGUE_DROP_M = 2.4;

/** From an aircraft on a heading to a place about it, given in metres, as it is drawn on the map. */
export function offset(heading: number, ahead: number, right: number, up = 0): Point {
  const place = fromFrame({ ahead: ahead * AIRCRAFT_UPM, right: right * AIRCRAFT_UPM }, heading);
  place.y -= up * LIFT_PER_HEIGHT * AIRCRAFT_UPM;
  return place;
}

export const add = (a: Readonly<Point>, b: Readonly<Point>): Point => ({ x: a.x + b.x, y: a.y + b.y });
export const minus = (a: Readonly<Point>, b: Readonly<Point>): Point => ({ x: a.x - b.x, y: a.y - b.y });

/** How the tanker lies: in a tick, or between two when it is drawn. */
export interface TankerPose extends Pose {
  bank: number;
}

/** Where the hose leaves the store, which rolls with the wings. */
export function hosePoint(pose: Readonly<TankerPose>): Point {
  const bank = radians(pose.bank);
  const right = -STORE.left * Math.cos(bank) - STORE.below * Math.sin(bank);
  const up = -STORE.below * Math.cos(bank) + STORE.left * Math.sin(bank);
  return add(pose, offset(pose.heading, -STORE.aft, right, up));
}

/** Where the drogue hangs in still air, the hose being out by the share `out`. */
export function drogueRest(pose: Readonly<TankerPose>, out = 1): Point {
  return add(hosePoint(pose), offset(pose.heading, -HOSE_M * out, 0, -DROGUE_DROP_M * out));
}
