/** The sortie's wind, which bends and gusts over the map, so that two columns a few miles apart lean differently. */

import { radians } from "../../core/geometry.js";

/** Makes the drift of smoke visible from the air. */
const SMOKE_WIND = 1.75;
/** Drift in a calm and for each knot, units a tick before `SMOKE_WIND`. */
const CALM_DRIFT = 0.05;
const DRIFT_PER_KNOT = 0.016;

/** World units a tick, x to the east and y to the south. */
const wind = { x: 0.22 * SMOKE_WIND, y: -0.08 * SMOKE_WIND };
/** The wind field's clock, ticks. */
let clock = 0;

/** Sets the sortie's wind: the compass direction that it blows from, degrees, and knots. */
export function setWind(from: number, knots: number | undefined): void {
  const speed = SMOKE_WIND * (CALM_DRIFT + DRIFT_PER_KNOT * Math.max(0, knots ?? 0));
  const towards = radians(from + 180);
  wind.x = Math.sin(towards) * speed;
  wind.y = -Math.cos(towards) * speed;
}

export function updateWind(): void {
  clock++;
}

const { sin, cos } = Math;

/** How far the wind is turned at a map point: up to 45 degrees, in radians. */
function turnAt(x: number, y: number): number {
  const wide = sin(x / 5200 + 0.00031 * clock) * cos(y / 6100 - 0.00023 * clock);
  return 0.5 * wide + 0.28 * sin((x + y) / 2300 + 0.0011 * clock);
}

/** The share of its strength that it has there: 0.4 to 1.65. */
function strengthAt(x: number, y: number): number {
  const wide = sin(x / 3100 - y / 4300 + 0.0017 * clock) * sin(y / 2700 + 0.0009 * clock);
  const narrow = sin(0.0041 * clock + x / 1500) * sin(0.0023 * clock - y / 1900);
  return Math.max(0.4, 1 + (0.4 * wide + 0.25 * narrow));
}

/** What drifts by the thousand: of each its map point, its share of the wind, and the wind as it feels it. */
export interface Drifting {
  x: Float64Array;
  y: Float64Array;
  wk: Float32Array;
  windX: Float32Array;
  windY: Float32Array;
}

/** One of them feels the wind as it is now. */
export function feelWind({ x, y, wk, windX, windY }: Readonly<Drifting>, i: number): void {
  const turn = turnAt(x[i], y[i]);
  const strength = strengthAt(x[i], y[i]);
  windX[i] = (wind.x * cos(turn) - wind.y * sin(turn)) * strength * wk[i];
  windY[i] = (wind.x * sin(turn) + wind.y * cos(turn)) * strength * wk[i];
}
