/** Effects that nobody has built yet, as others call them or will. Each does what lets the game go on. */

import type { Container, Filter, Texture } from "pixi.js";
import { gameState } from "../core/campaign/game-state.js";
import type { Point } from "../core/geometry.js";
import type { Forecast } from "./forecast-record.js";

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
