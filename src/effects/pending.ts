/** Effects that nobody has built yet, as others call them or will. Each does what lets the game go on. */

import type { Texture } from "pixi.js";
import type { Point } from "../core/geometry.js";

// The ejection, the rescue and the black fade.
export function initEjectionSprites(
  _parachutes: readonly Texture[],
  _helicopter: Texture | null,
  _data: unknown,
): void {}
export function resetEjection(): void {}
export function updateEjection(): void {}
export function drawEjection(): void {}
/** The map point on which the camera centres while the pilot is out. */
export function ejectionFocus(): Point | null {
  return null;
}
export function pilotDown(): boolean {
  return false;
}
/** No helicopter flies yet: the pilot is home at once. */
export function startRescue(_home: Point, atEnd: () => void): void {
  atEnd();
}
export function rescueActive(): boolean {
  return false;
}

/** One heading of the rescue helicopter; `hub` and `hook` are relative to the anchor, frame px. */
export interface HeliFrame {
  tex: Texture;
  ax: number;
  ay: number;
  hub: Point;
  hook: Point;
}
export function heliFrameFor(_heading: number): HeliFrame | null {
  return null;
}
