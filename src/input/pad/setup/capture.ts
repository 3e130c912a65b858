/**
 * Learns one control by watching the pad: the readings with hands off, then the input that moves farthest, its way
 * back, and at last its rest once it has settled.
 */

import type { PadActionRow } from "../actions.js";
import { button, isCentredButton, type PadBinding, rawOf } from "../binding.js";

export type CapturePhase = "base" | "detect" | "release" | "steady";

/** One axis or button and what it has read since the capture began. */
interface WatchedInput {
  s: "a" | "b";
  i: number;
  base: number;
  /** The farthest it has been from its base, and its reading there. */
  distance: number;
  far: number;
  /** A stick's axis that the browser reports as a button. */
  isMidButton: boolean;
}

export interface Capture {
  row: PadActionRow;
  phase: CapturePhase;
  frames: number;
  inputs: WatchedInput[];
  leader: WatchedInput | null;
  lastReading: number;
  steadyFrames: number;
}

/** What a frame of a capture brings: nothing yet, a binding, or too little movement for one. */
export type CaptureResult = PadBinding | "tooLittle" | null;

const BASE_FRAMES = 20;
const BASE_EASING = 0.2;
/** How far an input must move to count. */
const AXIS_MOVED = 0.6;
const MID_BUTTON_MOVED = 0.3;
const BUTTON_MOVED = 0.5;
/** Share of the way back that counts as let go. */
const RETURNED = 0.7;
const STEADY = 0.02;
const STEADY_FRAMES = 10;
/** What rests this long on its far side has been let go: the hands were on it when the capture began. */
const MISTAKEN_FRAMES = 180;
const MIN_TRAVEL = 0.3;

export function newCapture(row: PadActionRow): Capture {
  return {
    row,
    phase: "base",
    frames: 0,
    inputs: [],
    leader: null,
    lastReading: 0,
    steadyFrames: 0,
  };
}

const rounded = (value: number): number => Math.round(value * 1000) / 1000;

/** A stick's buttons are read as they are: an untouched half is a stick's middle, not a trigger let go. */
function reading(pad: Gamepad, { row }: Capture, { s, i }: WatchedInput): number {
  const raw = s === "b" && row.kind === "stick" ? pad.buttons[i]?.value : rawOf(pad, { s, i });
  return Number.isFinite(raw) ? (raw as number) : 0;
}

function watchBase(capture: Capture, pad: Gamepad): void {
  if (capture.frames === 0) {
    const watch = (s: "a" | "b", i: number): WatchedInput => {
      const input: WatchedInput = { s, i, base: 0, distance: 0, far: 0, isMidButton: false };
      input.base = reading(pad, capture, input);
      return input;
    };
    capture.inputs = [...pad.axes.map((_, i) => watch("a", i)), ...pad.buttons.map((_, i) => watch("b", i))];
  }
  for (const input of capture.inputs) input.base += (reading(pad, capture, input) - input.base) * BASE_EASING;
  if (++capture.frames < BASE_FRAMES) return;
  for (const input of capture.inputs)
    input.isMidButton = isCentredButton({ ...input, rest: input.base, full: 1 });
  capture.phase = "detect";
}

function isEligible({ row }: Capture, { s, isMidButton }: WatchedInput): boolean {
  if (row.kind === "stick") return s === "a" || isMidButton;
  return row.kind === "analog" || s === "b";
}

/** How surely this is the control meant; 0 while it has not moved enough. */
function score(capture: Capture, { s, distance, isMidButton }: WatchedInput): number {
  const isAxis = s === "a";
  const least = isAxis ? AXIS_MOVED : isMidButton ? MID_BUTTON_MOVED : BUTTON_MOVED;
  if (distance < least) return 0;
  const isLikely = capture.row.kind === (isAxis ? "analog" : "button");
  return distance * (isMidButton ? 2 : 1) + (isLikely ? 0.5 : 0);
}

function findLeader(capture: Capture, pad: Gamepad): void {
  let best = 0;
  for (const input of capture.inputs) {
    const now = reading(pad, capture, input);
    const distance = Math.abs(now - input.base);
    if (distance > input.distance) {
      input.distance = distance;
      input.far = now;
    }
    const points = isEligible(capture, input) ? score(capture, input) : 0;
    if (points <= best) continue;
    best = points;
    capture.leader = input;
  }
}

function bindingOf(
  { row }: Capture,
  { s, i, base, far, isMidButton }: WatchedInput,
  now: number,
): CaptureResult {
  if (row.kind === "stick") {
    if (isMidButton) return { s, i, rest: 0.5, full: far > base ? 1 : 0 };
    return { s, i, rest: 0, full: far > base ? 1 : -1 };
  }
  const binding = { s, i, rest: rounded(now), full: rounded(far) };
  if (Math.abs(binding.full - binding.rest) < MIN_TRAVEL) return "tooLittle";
  return s === "b" && binding.full < binding.rest && !isCentredButton(binding) ? button(i) : binding;
}

/** One drawn frame of a capture. */
export function stepCapture(capture: Capture, pad: Gamepad): CaptureResult {
  if (capture.phase === "base") {
    watchBase(capture, pad);
    return null;
  }
  findLeader(capture, pad);
  const { leader } = capture;
  if (!leader) return null;
  const now = reading(pad, capture, leader);
  if (capture.phase === "detect") capture.phase = "release";
  capture.steadyFrames = Math.abs(now - capture.lastReading) < STEADY ? capture.steadyFrames + 1 : 0;
  capture.lastReading = now;
  if (capture.phase === "release") {
    if (Math.abs(now - leader.far) > RETURNED * Math.abs(leader.far - leader.base)) {
      capture.phase = "steady";
      capture.steadyFrames = 0;
    } else if (capture.steadyFrames >= MISTAKEN_FRAMES) return "tooLittle";
    return null;
  }
  return capture.steadyFrames >= STEADY_FRAMES ? bindingOf(capture, leader, now) : null;
}
