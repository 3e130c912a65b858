/** Where the window stood when it was closed, and where it may stand now: `window.json` in the profile folder. */

import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";

/** Screen px. */
export interface Bounds {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface WindowState {
  fullscreen: boolean;
  maximized: boolean;
  /** The last bounds that were neither fullscreen, maximised nor minimised. */
  bounds: Bounds;
}

const FILE = "window.json";
/** Of a remembered window this much must still lie on a display, so that it can be seen and dragged. */
const VISIBLE_PX = 100;
/** A title bar may stick out over the top of the work area by this much. */
const TOP_SLACK_PX = 20;
const DEFAULT_SHARE = 0.8;

function isBounds(value: unknown): value is Bounds {
  const bounds = value as Bounds | null | undefined;
  return [bounds?.x, bounds?.y, bounds?.width, bounds?.height].every(Number.isFinite);
}

/** The state at the last close; null when there is none or it cannot be read. */
export function readWindowState(profileFolder: string): Partial<WindowState> | null {
  try {
    const state = JSON.parse(readFileSync(join(profileFolder, FILE), "utf8")) as Partial<WindowState> | null;
    if (state === null || typeof state !== "object") return null;
    return { ...state, bounds: isBounds(state.bounds) ? state.bounds : undefined };
  } catch {
    return null;
  }
}

/** A window that cannot be remembered starts as on the first day; that is no reason to disturb anyone. */
export function writeWindowState(profileFolder: string, state: WindowState): void {
  try {
    mkdirSync(profileFolder, { recursive: true });
    writeFileSync(join(profileFolder, FILE), JSON.stringify(state));
  } catch {}
}

/** Centred bounds of the given size, never left of or above the work area. */
export function centred(workArea: Bounds, width: number, height: number): Bounds {
  return {
    x: workArea.x + Math.max(0, Math.floor((workArea.width - width) / 2)),
    y: workArea.y + Math.max(0, Math.floor((workArea.height - height) / 2)),
    width,
    height,
  };
}

/** The first day's window: a 16:9 box over most of the primary display. */
export function defaultBounds(workArea: Bounds): Bounds {
  const width = Math.round(workArea.width * DEFAULT_SHARE);
  return centred(workArea, width, Math.min(Math.round((width * 9) / 16), workArea.height));
}

/** True while enough of the window would lie on one of the displays. */
export function isOnDisplay(bounds: Bounds, workAreas: readonly Bounds[]): boolean {
  return workAreas.some(
    (area) =>
      bounds.x < area.x + area.width - VISIBLE_PX &&
      bounds.x + bounds.width > area.x + VISIBLE_PX &&
      bounds.y >= area.y - TOP_SLACK_PX &&
      bounds.y < area.y + area.height - VISIBLE_PX,
  );
}

/** The bounds themselves where they can be seen, else the first day's. The primary display comes first. */
export function seenBounds(bounds: Bounds | undefined, workAreas: readonly Bounds[]): Bounds {
  return bounds && isOnDisplay(bounds, workAreas) ? bounds : defaultBounds(workAreas[0]);
}
