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

/** A ring: the oldest reading lies at `next` once it is full. */
const readings: PadReading[] = [];
let next = 0;
let lastTime = -1;

const rounded = (value: number): number => Math.round(value * 1000) / 1000;

/** Notes the pad's state, at most once at a time. The ring's records are written anew. */
export function tracePad(pad: Gamepad): void {
  const t = now();
  if (t === lastTime) return;
  lastTime = t;
  readings[next] ??= { t, pad, axes: [], buttons: [] };
  const reading = readings[next];
  next = (next + 1) % KEPT;
  reading.t = t;
  reading.pad = pad;
  reading.axes.length = pad.axes.length;
  reading.buttons.length = pad.buttons.length;
  for (let i = 0; i < pad.axes.length; i++) reading.axes[i] = rounded(pad.axes[i]);
  for (let i = 0; i < pad.buttons.length; i++) reading.buttons[i] = rounded(pad.buttons[i].value);
}

function movement(kind: "AXIS" | "BUTTON", i: number, values: readonly number[]): string | null {
  const low = Math.min(...values);
  const high = Math.max(...values);
  if (!(high - low > MOVED)) return null;
  return `  ${kind} ${i}: first ${values[0]}  low ${low}  high ${high}  last ${values.at(-1)}`;
}

/** What the pad's readings did around a moment. */
export function padTraceDump(mark = now()): string {
  const window = readings
    .filter(({ t }) => t >= mark - BEFORE_MARK && t <= mark + AFTER_MARK)
    .sort((a, b) => a.t - b.t);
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
