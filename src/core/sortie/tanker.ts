/** The tanker's record. */

import type { OwnWay, Point, Pose } from "../geometry.js";

/** The jet on the drogue. */
export interface TankerContact {
  /** Ticks since it was captured, and its place then. */
  t: number;
  from: OwnWay;
  /** Ticks that the steering and the throttle have been held against it. */
  steer: number;
  brake: number;
}

/** The wingman's visit: she waits beside the tanker, then it is her turn on the drogue. */
export interface WingmanVisit {
  phase: "slot" | "lock";
  /** Ticks in her slot. */
  waited: number;
  /** Ticks on the drogue, and those in which it has been hers to take. */
  t: number;
  clear: number;
  /** The tanker's tick in which she last flew it. */
  seen: number;
  /** Her place as she started for the drogue. */
  from: OwnWay;
  leadWasOn: boolean;
}

/** The drogue as an offset from the tanker, now and a tick ago, with its speed. */
export interface Drogue extends Point {
  prevX: number;
  prevY: number;
  vx: number;
  vy: number;
}

export interface Tanker extends Pose {
  /** `x` and `y`: its sprite's anchor on the map, at the jets' flying height. */
  prevX: number;
  prevY: number;
  prevHeading: number;
  /** World units a tick. */
  speed: number;
  /** Degrees, positive with the right wing down. */
  bank: number;
  prevBank: number;
  /** Flying; shot down in this sortie. */
  active: boolean;
  lost: boolean;
  /** On its racetrack, or on the way home. */
  mode: "pattern" | "rtb";
  /** Distance left on the straight leg, degrees left of the turn and the turn's side. */
  leg: number;
  turnLeft: number;
  turnDir: 1 | -1;
  /** Ticks since it was called up, and how far from the jet that was. */
  t: number;
  spawnD: number;
  health: number;
  /** 0 stowed to 1 trailed. */
  hoseOut: number;
  drogue: Drogue | null;
  lock: TankerContact | null;
  sabre: WingmanVisit | null;
  /** Tick before which the jet makes no new contact. */
  relockAt: number;
  hasAnnouncedClear: boolean;
  /** The player asked for it and has had no fuel yet; he has had fuel; the wingman or a drone has. */
  called: boolean;
  gaveFuel: boolean;
  sabreFed: boolean;
}

export const tanker: Tanker = {
  x: 0,
  y: 0,
  heading: 0,
  prevX: 0,
  prevY: 0,
  prevHeading: 0,
  speed: 5,
  bank: 0,
  prevBank: 0,
  active: false,
  lost: false,
  mode: "pattern",
  leg: 0,
  turnLeft: 180,
  turnDir: 1,
  t: 0,
  spawnD: 0,
  health: 0,
  hoseOut: 0,
  drogue: null,
  lock: null,
  sabre: null,
  relockAt: 0,
  hasAnnouncedClear: false,
  called: false,
  gaveFuel: false,
  sabreFed: false,
};

/** On its racetrack, with fuel to give. */
export function isTankerUp(): boolean {
  return tanker.active && tanker.mode === "pattern";
}
