/** What the setup screen writes about a pad, its controls and their readings. */

import type { PadActionRow } from "../actions.js";
import { isCentredButton, type PadBinding } from "../binding.js";
import { hostFamily, type ProfileInUse } from "../profiles.js";
import type { Capture } from "./capture.js";

/** The standard layout's buttons, by index. */
const STD_NAMES = [
  "A",
  "B",
  "X",
  "Y",
  "LB",
  "RB",
  "LT",
  "RT",
  "BACK",
  "START",
  "L3",
  "R3",
  "D-UP",
  "D-DOWN",
  "D-LEFT",
  "D-RIGHT",
  "HOME",
];
/**
 * Lets a half-pulled trigger show before the browser calls it pressed: 0.04 stays hidden, 0.06 is
 * listed.
 */
const SHOWN_PRESS = 0.05;

export const NOT_SET = "NOT SET";
const RESTING_PROMPT = "SET UP ALL STEPS THROUGH EVERY CONTROL. THE METERS SHOW WHAT EACH ONE READS.";

/** STEER as Steer. */
export function rowLabel({ label }: PadActionRow): string {
  return label[0] + label.slice(1).toLowerCase();
}

/**
 * An axis or a centred button can be bound in either direction, so its sign tells which way it
 * travels from rest: axis 1 with rest 0 and full -1 reads "AXIS 1 -".
 */
export function bindLabel(pad: Gamepad | null, binding: PadBinding | undefined): string {
  if (!binding) return NOT_SET;
  const { s, i, rest, full } = binding;
  const sign = full > rest ? "+" : "-";
  if (s === "a") return `AXIS ${i} ${sign}`;
  if (isCentredButton(binding)) return `BUTTON ${i} ${sign}`;
  // The names hold only for the standard layout; without a pad, or in any other case, the bare
  // index is shown.
  const isStandard = pad?.mapping === "standard" && hostFamily() === "other";
  // An index past the table, such as 17, also falls back to its number.
  return (isStandard && STD_NAMES[i]) || `BUTTON ${i}`;
}

export function padLine(pad: Gamepad, { saved }: ProfileInUse): string {
  const family = hostFamily() === "firefox" ? "FIREFOX" : "BROWSER";
  const mapping = `${family} MAPPING "${pad.mapping || "none"}"`;
  return `${pad.id}  |  ${mapping}  |  ${saved ? "SAVED PROFILE" : "DEFAULTS"}`;
}

/**
 * While the player has to let go, `message` is held back; the other phases put it before their
 * prompt.
 */
export function promptLine(capture: Capture | null, message: string): string {
  if (!capture) return message || RESTING_PROMPT;
  if (capture.phase === "release" || capture.phase === "steady") return "LET GO...";
  // What the last control became, or why it is asked for again.
  const prompt = capture.phase === "base" ? "HANDS OFF THE CONTROLLER..." : capture.row.prompt;
  return `${message} ${prompt}`.trim();
}

export function rawLine(pad: Gamepad): string {
  const axes = pad.axes.map((value, i) => `${i}:${value < 0 ? "-" : "+"}${Math.abs(value).toFixed(2)}`);
  // Indices are attached before the idle buttons are dropped, so those left keep their own
  // numbers.
  const buttons = pad.buttons
    .map(({ value, pressed }, i) => (pressed || value > SHOWN_PRESS ? `${i}:${value.toFixed(2)}` : ""))
    .filter(Boolean);
  return `AXES ${axes.join(" ")}   BUTTONS ${buttons.join(" ") || "-"}`;
}
