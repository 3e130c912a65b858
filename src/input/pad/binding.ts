/**
 * One control of a gamepad: which input it is and what that reads at rest and at full travel, so that sticks,
 * triggers and buttons read the same whatever the browser makes of them.
 */

export interface PadBinding {
  /** An axis or a button. */
  s: "a" | "b";
  i: number;
  rest: number;
  /** For a stick: the right or lower end. */
  full: number;
}

/** Some browsers report an untouched trigger as a half-pressed button, and an untouched axis as 0. */
const UNTOUCHED_TRIGGER = 0.5;
const MIN_TRAVEL = 0.001;

/** Axes and buttons that have once read something else. */
const touchedAxes = new Set<number>();
const touchedButtons = new Set<number>();
/** One number for an input of any pad. */
const inputOf = (pad: Gamepad, i: number): number => pad.index * 1000 + i;

export const button = (i: number): PadBinding => ({ s: "b", i, rest: 0, full: 1 });
export const axis = (i: number): PadBinding => ({ s: "a", i, rest: 0, full: 1 });

/** A stick's axis that the browser reports as a button rests in its middle. */
export function isCentredButton({ s, rest }: PadBinding): boolean {
  return s === "b" && rest > 0.25 && rest < 0.75;
}

/** What the input reads now; NaN when the pad lacks it. */
export function rawOf(pad: Gamepad, { s, i }: Pick<PadBinding, "s" | "i">): number {
  if (s === "a") return pad.axes[i] ?? Number.NaN;
  const state = pad.buttons[i];
  if (!state) return Number.NaN;
  const { value, pressed } = state;
  if (typeof value !== "number") return pressed ? 1 : 0;
  const input = inputOf(pad, i);
  if (value !== UNTOUCHED_TRIGGER) touchedButtons.add(input);
  else if (!touchedButtons.has(input)) return 0;
  return value === 0 && pressed ? 1 : value;
}

/** How far a control is moved: 0 to 1, or -1 to 1 for a stick. */
export function bindValue(pad: Gamepad, binding: PadBinding | undefined, isSigned = false): number {
  if (!binding) return 0;
  const { s, i, rest, full } = binding;
  const raw = rawOf(pad, binding);
  if (Number.isNaN(raw) || Math.abs(full - rest) < MIN_TRAVEL) return 0;
  const input = inputOf(pad, i);
  if (s === "a") {
    if (raw !== 0) touchedAxes.add(input);
    else if (Math.abs(rest) > 0.5 && !touchedAxes.has(input)) return 0;
  } else if (isCentredButton(binding) && !touchedButtons.has(input)) return 0;
  const travel = (raw - rest) / (full - rest);
  return Math.max(isSigned ? -1 : 0, Math.min(1, travel));
}
