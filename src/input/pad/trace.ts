/** Remembers the gamepad's last readings, so that a performance capture can tell what a controller really did. */

import { now } from "../../core/time/clock.js";
import { hostFamily, profileFor } from "./profiles.js";

interface PadReading {
  t: number;
  pad: Gamepad;
  axes: number[];
  buttons: number[];
}

const KEPT = 1000;
const BEFORE_MARK = 10_000;
const AFTER_MARK = 3000;
/** Inputs whose readings spread less have not moved. */
const MOVED = 0.02;

/** Oldest first. */
const readings: PadReading[] = [];

const rounded = (value: number): number => Math.round(value * 1000) / 1000;

/** Notes the pad's state, at most once at a time. */
export function tracePad(pad: Gamepad): void {
  const t = now();
  if (t === readings.at(-1)?.t) return;
  readings.push({
    t,
    pad,
    axes: pad.axes.map(rounded),
    buttons: pad.buttons.map(({ value }) => rounded(value)),
  });
  if (readings.length > KEPT) readings.shift();
}

function movement(kind: "AXIS" | "BUTTON", i: number, values: readonly number[]): string | null {
  const low = Math.min(...values);
  const high = Math.max(...values);
  if (!(high - low > MOVED)) return null;
  return `  ${kind} ${i}: first ${values[0]}  low ${low}  high ${high}  last ${values.at(-1)}`;
}

/** What the pad's readings did around a moment. */
export function padTraceDump(mark = now()): string {
  const window = readings.filter(({ t }) => t >= mark - BEFORE_MARK && t <= mark + AFTER_MARK);
  const last = window.at(-1);
  if (!last) return "CONTROLLER: no pad read in the window";
  const { pad, axes, buttons } = last;
  const family = hostFamily() === "firefox" ? "firefox" : "chromium";
  const moved = [
    ...axes.map((_, i) =>
      movement(
        "AXIS",
        i,
        window.map((reading) => reading.axes[i] ?? 0),
      ),
    ),
    ...buttons.map((_, i) =>
      movement(
        "BUTTON",
        i,
        window.map((reading) => reading.buttons[i] ?? 0),
      ),
    ),
  ];
  return [
    `CONTROLLER "${pad.id}"  mapping "${pad.mapping || "none"}"  axes ${axes.length}  buttons ${buttons.length}  ${family}  frames ${window.length}`,
    ...(pad.connected ? [`bindings ${JSON.stringify(profileFor(pad).bind)}`] : []),
    "inputs that moved (first = at the window start, then lowest / highest):",
    ...moved.filter((line) => line !== null),
  ].join("\n");
}
