/** Effects that nobody has built yet, as others call them or will. Each does what lets the game go on. */

import type { Container, Filter, Texture } from "pixi.js";
import { gameState } from "../core/campaign/game-state.js";
import type { Point } from "../core/geometry.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { explode } from "./blasts/explode.js";
import type { Forecast } from "./forecast-record.js";

// Enemy jets: drawn and broken up.
/** The burning pieces of a jet that breaks up. */
export function initFighterWreckSprites(_pieces: Texture | null, _data: unknown): void {}
export function fighterPreMove(_fighter: Point): void {}
/** It bursts, and is gone. */
export function fighterDestroyed(fighter: WorldTarget): void {
  const { x, y, preDestroyed, wreckInitialized } = fighter;
  fighter.wreckInitialized = true;
  if (!preDestroyed && !wreckInitialized) explode(x, y, "air", { size: 0.9, loudness: 0.6 });
}
export function drawFighters(_viewWidth: number, _viewHeight: number): void {}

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

// The weather and its forecast.
export function initWeather(): void {}
export function updateWeather(): void {}
export function setWeather(_preset: string, _now?: boolean): void {}
/** The grade of the ground for a second, partial frame, and that frame's box on the screen, px. */
export function overlayGrade(): Filter | null {
  return null;
}
export function setOverlayGradeBox(_x: number, _y: number, _width: number, _height: number): void {}
export function setWeatherClouds(_clouds: Container): void {}
export function updateForecast(): void {}
export function forecastNewSortie(): void {}
export function lockNextForecast(_kind: string): void {}
export function forecastLabel(kind: string): string {
  return kind;
}
/** Fair weather every day. */
export function ensureForecast(): Forecast {
  return {
    kind: "clear",
    day: gameState.day ?? 0,
    wind: { dir: 270, kts: 8, gust: 0 },
    sea: "calm",
    alt: 29.92,
    letter: "Alpha",
    change: null,
  };
}
