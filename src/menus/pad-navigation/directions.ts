/** The four ways in which the pad moves the highlight, and how a held push repeats. */

import type { Point } from "../../core/geometry.js";

export type Direction = "left" | "right" | "up" | "down";

/** On the screen, where y grows downwards. */
export const DIRS: Readonly<Record<Direction, Readonly<Point>>> = {
  left: { x: -1, y: 0 },
  right: { x: 1, y: 0 },
  up: { x: 0, y: -1 },
  down: { x: 0, y: 1 },
};

const DPAD: readonly (readonly [button: number, direction: Direction])[] = [
  [14, "left"],
  [15, "right"],
  [12, "up"],
  [13, "down"],
];
/** How far the stick must be pushed to begin a move, and to keep it up. */
const STICK_PUSH = 0.55;
const STICK_HOLD = 0.35;

/** A held push moves again after the first of these, and then each time the second has passed, ms. */
const REPEAT_DELAY = 380;
const REPEAT_EVERY = 140;

/** Where the D-pad is pressed. */
export function pressedDirection({ buttons }: Gamepad): Direction | null {
  return DPAD.find(([button]) => buttons[button]?.pressed)?.[1] ?? null;
}

/** Where the left stick is pushed. */
export function pushedDirection({ axes }: Gamepad, held: Direction | null): Direction | null {
  const [x = 0, y = 0] = axes;
  if (Math.hypot(x, y) < (held ? STICK_HOLD : STICK_PUSH)) return null;
  if (Math.abs(x) > Math.abs(y)) return x < 0 ? "left" : "right";
  return y < 0 ? "up" : "down";
}

/** Turns a push into moves. */
export class Repeat {
  held: Direction | null = null;
  private since = 0;
  private last = 0;

  /** The move that is due at `time`: "first" as the push begins, "again" while it goes on. */
  step(direction: Direction | null, time: number): "first" | "again" | null {
    const isNew = direction !== this.held;
    this.held = direction;
    if (!direction) return null;
    if (isNew) this.since = time;
    else if (time - this.since <= REPEAT_DELAY || time - this.last <= REPEAT_EVERY) return null;
    this.last = time;
    return isNew ? "first" : "again";
  }
}
