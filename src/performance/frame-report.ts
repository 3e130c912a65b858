/** The text of a performance capture: how the frames around a moment went, and each of them in a line. */

import { COLUMNS, type Column, type FrameRow } from "./frame-record.js";

/** The moment captured. */
export interface CaptureMark {
  /** Ms of the monotonic clock. */
  t: number;
  /** Taken while the game was paused: the frames end there. */
  paused: boolean;
}

/** What the report says of the game and its screen. */
export interface CaptureScene {
  /** Local time does not matter to a developer elsewhere: ISO 8601 in UTC. */
  takenAt: string;
  seed: string | null;
  mission: number;
  /** The page in layout px, the screen px of each, and the canvas's own px. */
  screen: readonly [width: number, height: number];
  pixelRatio: number;
  canvas: readonly [width: number, height: number];
}

const COLUMN_WIDTH = 8;
/** A frame this many times longer than the median is marked. */
const LONG_FRAME = 1.5;
const ONE_DECIMAL: ReadonlySet<Column> = new Set(["t", "dt", "phys", "scene", "draw"]);

const LEGEND = [
  "columns: t = ms from F9; dt = frame time; phys / scene / draw = ms in updatePhysics / render() / app.render();",
  "  steps = physics steps; parts = particles; puffs = smoke puffs; fx = blasts, debris, sparks, shrapnel;",
  "  trees = tree sprites drawn; builds = terrain + tree jobs queued; x, y = the jet (world units); spd = knots",
];

const cell = (text: string): string => text.padStart(COLUMN_WIDTH);

export function frameReport(rows: readonly FrameRow[], mark: CaptureMark, scene: CaptureScene): string {
  const times = rows.map((row) => row.dt).sort((a, b) => a - b);
  const median = times[Math.floor(times.length / 2)] ?? 0;
  const p95 = times[Math.floor(times.length * 0.95)] ?? 0;
  const longest = times.at(-1) ?? 0;
  const average = (name: Column): string =>
    (rows.reduce((sum, row) => sum + row[name], 0) / (rows.length || 1)).toFixed(2);
  const span = mark.paused ? "10 s before the pause; captured while paused" : "10 s before F9 to 3 s after";

  const firstAfter = rows.findIndex((row) => row.t >= mark.t);
  const lines = rows.map((row, i) => {
    const cells = COLUMNS.map((name) => {
      const value = name === "t" ? row.t - mark.t : row[name];
      return cell(ONE_DECIMAL.has(name) ? value.toFixed(1) : String(Math.round(value)));
    });
    const marks = (i === firstAfter ? "   <- F9" : "") + (row.dt > LONG_FRAME * median ? "   long" : "");
    return cells.join("") + marks;
  });

  return [
    `Vornhawk perf capture  ${scene.takenAt}`,
    `seed ${scene.seed}  mission ${scene.mission}  screen ${scene.screen.join("x")} @${scene.pixelRatio}  canvas ${scene.canvas.join("x")}`,
    `frames ${rows.length} (${span})  frame ms: median ${median.toFixed(1)}  p95 ${p95.toFixed(1)}  max ${longest.toFixed(1)}  (${Math.round(1000 / (median || 1))} fps at the median)`,
    `averages ms: phys ${average("phys")}  scene ${average("scene")}  draw ${average("draw")}  (cpu = their sum; a frame time well above it is the GPU)`,
    ...LEGEND,
    "",
    COLUMNS.map(cell).join(""),
    ...lines,
    ...(mark.paused ? ["   <- paused (the game held from here)"] : []),
    "",
  ].join("\n");
}
