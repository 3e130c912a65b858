/** How drops, curtains of rain and clouds move: with the wind, and past the jet as it flies. */

import { VIEW_SQUASH } from "../../core/constants.js";
import { radians } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { camera } from "../../core/screen/camera.js";
import { CELL_PX, CELLS_ROUND } from "./falling.js";
import { inputs } from "./inputs.js";
import type { WeatherNumbers } from "./presets.js";

/** Share of the fall's speed and of the land's flow past the jet, by layer of drops, far to near. */
const LAYER_SPEED = [0.65, 1.5, 2.4] as const;
const JET_FLOW = [1.2, 2.2, 3] as const;

/** Px a second on a screen of 1080 lines: the fall against which the wind leans the drops, and its push by knot. */
const LEAN_FALL = 1050;
const WIND_LEAN = 30;
const LEAN_MAX = Math.PI / 3;

/** The noises repeat after these. */
const SHEET_ROUND = 64;
const CLOUD_ROUND = 64 * 5200;
/** World units a second by `wind`. */
const CLOUD_DRIFT = 0.12;
/** A move of the view in one frame that is no flight, world units. */
const JUMP = 3000;
/** Time constants of following, seconds. */
const FOLLOW_VIEW = 0.25;
const FOLLOW_SHEETS = 0.6;

const TRACE = { rain: 0.028, snow: 0.007 } as const;
const SHEET_PX = { rain: [900, 110], snow: [520, 260] } as const;

/** The land's flow across the screen, px a second on a screen of 1080 lines; the camera's last place. */
const flow = { x: 0, y: 0 };
const last = { x: 0, y: 0, isKnown: false };
const sheets = { x: 0, y: 1 };

const wrap = (value: number, round: number): number => ((value % round) + round) % round;
const follow = (dt: number, timeConstant: number): number => 1 - Math.exp(-dt / timeConstant);

/** After a pause without weather the flow is measured afresh. */
export function forgetFlow(): void {
  last.isKnown = false;
}

function measureFlow(dt: number): void {
  const { uZoom, uSquash, uScale } = inputs.uniforms;
  const dx = camera.x - last.x;
  const dy = camera.y - last.y;
  const isFlight = last.isKnown && Math.abs(dx) + Math.abs(dy) < JUMP && dt > 0;
  const share = follow(dt, FOLLOW_VIEW);
  if (isFlight) {
    flow.x += ((-dx * uZoom) / uScale / dt - flow.x) * share;
    flow.y += ((-dy * uSquash) / uScale / dt - flow.y) * share;
  } else if (!last.isKnown) flow.x = flow.y = 0;
  last.x = camera.x;
  last.y = camera.y;
  last.isKnown = true;
}

/** Drops always fall down the screen, leaning with the wind: radians from straight down, to the right. */
export function rainLean(windFrom: number, windKts: number): number {
  const to = radians(windFrom + 180);
  const push = windKts * WIND_LEAN;
  const down = Math.max(0.3 * LEAN_FALL, LEAN_FALL - Math.cos(to) * push * VIEW_SQUASH);
  return clamp(Math.atan2(Math.sin(to) * push, down), -LEAN_MAX, LEAN_MAX);
}

function moveDrops(look: Readonly<WeatherNumbers>, lean: number, dt: number): void {
  const { uFall, uTime } = inputs.uniforms;
  const wander = look.snow > 0.5 ? 0.6 * Math.sin(0.07 * uTime) * look.wind : 0;
  const x = Math.sin(lean) * look.fall + wander;
  const y = Math.cos(lean) * look.fall;
  for (let layer = 0; layer < CELL_PX.length; layer++) {
    const round = CELLS_ROUND * CELL_PX[layer];
    const at = 4 * layer;
    uFall[at + 2] = x * LAYER_SPEED[layer] + flow.x * JET_FLOW[layer];
    uFall[at + 3] = y * LAYER_SPEED[layer] + flow.y * JET_FLOW[layer];
    uFall[at] = wrap(uFall[at] + uFall[at + 2] * dt, round);
    uFall[at + 1] = wrap(uFall[at + 1] + uFall[at + 3] * dt, round);
  }
}

/** The curtains hang along the way of the middle drops, each set moving with other drops. */
function moveSheets(isSnow: boolean, dt: number): void {
  const { uFall, uSheetDir, uSheetLen, uSheetOff } = inputs.uniforms;
  const speed = Math.hypot(uFall[6], uFall[7]);
  const share = follow(dt, FOLLOW_SHEETS);
  sheets.x += ((speed > 1 ? uFall[6] / speed : 0) - sheets.x) * share;
  sheets.y += ((speed > 1 ? uFall[7] / speed : 1) - sheets.y) * share;
  const length = Math.hypot(sheets.x, sheets.y) || 1;
  uSheetDir[0] = sheets.x / length;
  uSheetDir[1] = sheets.y / length;
  uSheetLen.set(isSnow ? SHEET_PX.snow : SHEET_PX.rain);
  for (let set = 0; set < 2; set++) {
    const vx = 0.5 * uFall[4 + 4 * set + 2];
    const vy = 0.5 * uFall[4 + 4 * set + 3];
    const along = (vx * uSheetDir[0] + vy * uSheetDir[1]) / uSheetLen[0];
    const across = (vy * uSheetDir[0] - vx * uSheetDir[1]) / uSheetLen[1];
    uSheetOff[2 * set] = wrap(uSheetOff[2 * set] + along * dt, SHEET_ROUND);
    uSheetOff[2 * set + 1] = wrap(uSheetOff[2 * set + 1] + across * dt, SHEET_ROUND);
  }
}

/** Clouds' shadows and fog go where the smoke goes. */
function moveClouds(windFrom: number, wind: number, dt: number): void {
  const { uFogOff } = inputs.uniforms;
  const from = radians(windFrom);
  const way = wind * CLOUD_DRIFT * dt;
  uFogOff[0] = wrap(uFogOff[0] + Math.sin(from) * way, CLOUD_ROUND);
  uFogOff[1] = wrap(uFogOff[1] - Math.cos(from) * way, CLOUD_ROUND);
}

/** Each frame with weather, `dt` seconds on. */
export function moveWeather(
  look: Readonly<WeatherNumbers>,
  windFrom: number,
  windKts: number,
  dt: number,
): void {
  const isSnow = look.snow > 0.5;
  measureFlow(dt);
  moveDrops(look, rainLean(windFrom, windKts), dt);
  moveSheets(isSnow, dt);
  moveClouds(windFrom, look.wind, dt);
  inputs.uniforms.uExpo = isSnow ? TRACE.snow : TRACE.rain;
}
