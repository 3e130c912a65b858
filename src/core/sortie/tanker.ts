/** The tanker's record. */

export interface Tanker {
  /** Its sprite's anchor on the map, at the jets' flying height. */
  x: number;
  y: number;
  prevX: number;
  prevY: number;
  /** World units a tick. */
  speed: number;
  heading: number;
  prevHeading: number;
  /** Degrees, positive with the right wing down. */
  bank: number;
  prevBank: number;
  /** Flying this sortie. */
  active: boolean;
  /** On its racetrack, or on the way back to the ship. */
  mode: "pattern" | "rtb";
  /** Distance left on the straight leg, degrees left of the turn and the turn's side. */
  leg: number;
  turnLeft: number;
  turnDir: 1 | -1;
  /** 0 stowed to 1 trailed. */
  hoseOut: number;
  /** The drogue as an offset from the tanker, with its spring velocity. */
  drogue: { x: number; y: number; vx: number; vy: number } | null;
  /** The jet's contact on the drogue. */
  lock: unknown;
  /** Tick before which no new contact is made. */
  relockAt: number;
  gaveFuel: boolean;
  /** Ticks since it was called up. */
  t: number;
  hasAnnouncedClear: boolean;
  /** Shot down; called up; the wingman's visit and whether she was fed; spawn distance; health. */
  lost?: boolean;
  called?: boolean;
  sabre?: unknown;
  sabreFed?: boolean;
  spawnD?: number;
  health?: number;
}

export const tanker: Tanker = {
  x: 0,
  y: 0,
  prevX: 0,
  prevY: 0,
  speed: 5,
  heading: 0,
  prevHeading: 0,
  bank: 0,
  prevBank: 0,
  active: false,
  mode: "pattern",
  leg: 0,
  turnLeft: 180,
  turnDir: 1,
  hoseOut: 0,
  drogue: null,
  lock: null,
  relockAt: 0,
  gaveFuel: false,
  t: 0,
  hasAnnouncedClear: false,
};

/** On its racetrack, with fuel to give. */
export function isTankerUp(): boolean {
  return tanker.active && tanker.mode === "pattern";
}
