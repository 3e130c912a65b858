/**
 * The weather that is seen and heard. One state eases towards one of seven looks; it never changes how anything flies.
 * In flight the forecast chooses the look, or a developer's key does until the next launch.
 */

import type { Container } from "pixi.js";
import { gameState } from "../../core/campaign/game-state.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { camera } from "../../core/screen/camera.js";
import { airLayer, bombSpriteLayer } from "../../core/screen/layers.js";
import { app, uiScale } from "../../core/screen/renderer.js";
import { readSetting, storeSetting } from "../../core/settings.js";
import { now } from "../../core/time/clock.js";
import { SEASON, WINTER } from "../../landscape/ground/climate.js";
import { setSceneGrade } from "../tilt-shift.js";
import { clearVehicles } from "./bare-ground.js";
import { forgetFlow, moveWeather } from "./drift.js";
import { showDrops } from "./falling.js";
import { type Moment, sceneGrade } from "./ground-grade.js";
import { inputs } from "./inputs.js";
import { lightning, updateLightning } from "./lightning.js";
import {
  WEATHER,
  WEATHER_ORDER,
  type WeatherColours,
  type WeatherName,
  type WeatherNumbers,
  type WeatherPreset,
} from "./presets.js";
import { updateRainSound } from "./rain-sound.js";
import { drawSkyMap } from "./sky-map.js";

const KIND_KEY = "q71.weather";
const HAZE_KEY = "q71.haze";

/** Longest step, seconds: after a stall the weather goes on where it was. */
const LONGEST_STEP = 0.1;
const FIRST_STEP = 0.016;
/**
 * The share of fresh snow that stays where a winter's land isn't white already. That is on a canyon's mild floor: as white
 * as the upland, nobody would see how deep it lies.
 */
const LEFT_IN_WINTER = 0.3;
/** Fainter weather isn't drawn. */
const FAINT = 0.003;
/** Weather time starts again after this long, seconds. */
const TIME_ROUND = 4000;
/** Ground dries, and snow comes and goes, this many times as slowly as the sky changes. */
const SLOWER: Readonly<Partial<Record<keyof WeatherNumbers, number>>> = { wet: 2, settle: 4 };
/**
 * What falls, and how fast: it is so from the first drop and stays so to the last, or a shower that ends would hang in the
 * air, and flurries turn to rain.
 */
const FALL: readonly (keyof WeatherNumbers)[] = ["fall", "snow"];
/** Before rain turns to snow the air clears, in this share of the time: no drop becomes a flake on its way. */
const CLEARED: readonly (keyof WeatherNumbers)[] = ["density", "sheets"];
const CLEARING = 0.25;
/** Lightning waits until a storm has mostly set in. */
const STORM_DARK = 0.2;

type Look = WeatherNumbers & { [Name in keyof WeatherColours]: number[] };

const COLOURS = ["airCol", "tint", "dropCol", "cloud"] as const satisfies readonly (keyof WeatherColours)[];
const NUMBERS = (Object.keys(WEATHER.clear) as (keyof WeatherPreset)[]).filter(
  (key) => typeof WEATHER.clear[key] === "number",
) as (keyof WeatherNumbers)[];

const copied = ({ lightning: _, ...look }: Readonly<WeatherPreset>): Look =>
  structuredClone(look) as unknown as Look;

/** Also on the global object, for tuning while the game runs. */
export const weather = {
  kind: "clear" as WeatherName,
  /** What shows now, and what it eases towards with the time constant `ease`, seconds. */
  cur: copied(WEATHER.clear),
  target: WEATHER.clear,
  ease: 3,
  /** Set by hand with the development key, until the next launch. */
  manual: false,
  /** The sortie's wind: degrees that it blows from, and knots. */
  windFrom: 270,
  windKts: 12,
  /** Factor on every weather's haze. */
  hazeMul: 1,
  setHaze(factor: number): void {
    weather.hazeMul = Math.max(0, factor);
    storeSetting(HAZE_KEY, String(weather.hazeMul));
  },
  presets: WEATHER,
  set: setWeather,
};

/** How much of the sun gets through to cast shadows: 1 on a clear day. */
export function sunlight(): number {
  return weather.cur.sun;
}

let clouds: Container | null = null;
/** Its tint follows the weather. */
export function setWeatherClouds(container: Container): void {
  clouds = container;
}

const isWeather = (kind: string | null): kind is WeatherName => kind !== null && Object.hasOwn(WEATHER, kind);

/** Turns the weather, over `weather.ease` or at once. */
export function setWeather(kind: string, atOnce = false): void {
  if (!isWeather(kind)) return;
  weather.kind = kind;
  weather.target = WEATHER[kind];
  lightning.nextFlash = between(3, 9);
  gameState.weather = kind;
  if (atOnce) weather.cur = copied(weather.target);
}

function stepWeather(): void {
  const next = WEATHER_ORDER[(WEATHER_ORDER.indexOf(weather.kind) + 1) % WEATHER_ORDER.length];
  weather.manual = true;
  weather.ease = 3;
  setWeather(next);
  storeSetting(KIND_KEY, next);
  console.log("weather:", next);
}

/** Once at boot, after the layers and the tilt-shift. */
export function initWeather(): void {
  const haze = Number.parseFloat(readSetting(HAZE_KEY) ?? "1");
  weather.hazeMul = Number.isFinite(haze) ? Math.max(0, haze) : 1;
  const stored = readSetting(KIND_KEY);
  setWeather(isWeather(stored) ? stored : "clear", true);
  Object.assign(globalThis, { weather });
  window.addEventListener("keydown", (event) => {
    if (event.key !== "F7") return;
    event.preventDefault();
    stepWeather();
  });
}

/** The shown weather goes on towards the one that is to come, `dt` seconds on. */
export function easeLook(dt: number): void {
  const { cur, target, ease } = weather;
  if (cur.density < FAINT) for (const key of FALL) cur[key] = target[key];
  const turns = target.density > 0 && target.snow !== cur.snow;
  for (const key of NUMBERS) {
    if (FALL.includes(key) && (turns || target.density === 0)) continue;
    const clears = turns && CLEARED.includes(key);
    const slower = clears ? CLEARING : (SLOWER[key] ?? 1);
    cur[key] += ((clears ? 0 : target[key]) - cur[key]) * (1 - Math.exp(-dt / (ease * slower)));
  }
  const share = 1 - Math.exp(-dt / ease);
  for (const key of COLOURS)
    for (let i = 0; i < 3; i++) cur[key][i] += (target[key][i] - cur[key][i]) * share;
}

const packed = (colour: readonly number[]): number =>
  colour.reduce((tint, channel) => tint * 256 + Math.round(255 * Math.min(1, channel)), 0);

/** Share of the ground's dimmer light that falls on aircraft, their smoke and their marks: those must stay in sight. */
const AIR_SHARE = 0.5;

/** What flies above the ground has the sky's light as well, and lightning's. */
function tintSky(): void {
  const { cloud, tint, dark } = weather.cur;
  const share = AIR_SHARE * (1 - lightning.flash);
  if (clouds) clouds.tint = packed(cloud);
  const light = packed(tint.map((channel) => 1 - share * (1 - channel * (1 - dark))));
  airLayer.tint = light;
  bombSpriteLayer.tint = light;
}

/** How much brighter than the ground the units on it are drawn, as a share: none of the dark falls on them, only the fog. */
export function unitLight(): number {
  const { dark, shade } = weather.cur;
  return 1 / ((1 - dark) * (1 - shade)) - 1;
}

function haze(): number {
  return Math.min(0.9, weather.cur.haze * weather.hazeMul);
}

function isSeen(): boolean {
  const { fog, dark, desat, shade, density, wet, settle } = weather.cur;
  return Math.max(fog, dark, desat, shade, density, wet, settle, haze()) > FAINT;
}

/** Tells the programs what to draw. */
function setInputs(dt: number): void {
  const { cur } = weather;
  const { uniforms } = inputs;
  const { width, height } = app.screen;
  const zoom = camera.zoom || 1;
  uniforms.uCam[0] = camera.x;
  uniforms.uCam[1] = camera.y;
  uniforms.uScreen[0] = width;
  uniforms.uScreen[1] = height;
  uniforms.uZoom = zoom;
  uniforms.uSquash = zoom * VIEW_SQUASH;
  uniforms.uScale = uiScale();
  uniforms.uTime = (uniforms.uTime + dt) % TIME_ROUND;

  uniforms.uHaze = haze();
  uniforms.uFog = cur.fog;
  uniforms.uFogVar = cur.fogVar;
  uniforms.uDark = cur.dark;
  uniforms.uDesat = cur.desat;
  uniforms.uShade = cur.shade;
  uniforms.uWet = cur.wet;
  uniforms.uSettle = cur.settle * (SEASON === WINTER ? LEFT_IN_WINTER : 1);
  uniforms.uSheets = cur.sheets;
  uniforms.uDensity = cur.density;
  uniforms.uDropA = cur.dropA;
  uniforms.uSnow = cur.snow;
  uniforms.uFlash = lightning.flash;

  uniforms.uTint.set(cur.tint);
  uniforms.uAirCol.set(cur.airCol);
  uniforms.uDropCol.set(cur.dropCol);
}

function drawWeather(dt: number): void {
  setInputs(dt);
  moveWeather(weather.cur, weather.windFrom, weather.windKts, dt);
  if (isSnowLying()) clearVehicles();
  drawSkyMap();
  showDrops(weather.cur.density);
}

const isStorm = (): boolean => weather.kind === "storm";
const isSnowLying = (): boolean => weather.cur.settle > FAINT;
let lastTime: number | null = null;
/** Fair weather is told once, so that nothing of the last one is left on smoke. */
let isFair = false;

/** Each drawn frame, in menus and in the pause too, once the camera has its place. */
export function updateWeather(): void {
  if (!app.renderer) return;
  const time = now() / 1000;
  const dt = lastTime === null ? FIRST_STEP : Math.min(LONGEST_STEP, time - lastTime);
  lastTime = time;
  const { width, height } = app.screen;
  easeLook(dt);
  updateLightning(dt, isStorm() && weather.cur.dark > STORM_DARK, width, height, isStorm);
  updateRainSound(weather.kind, weather.ease);
  tintSky();
  const isActive = isSeen();
  const moment: Moment = { snow: isSnowLying(), flash: lightning.flash > FAINT };
  setSceneGrade(sceneGrade(isActive ? moment : null, width, height));
  if (isActive || !isFair) drawWeather(dt);
  if (!isActive) forgetFlow();
  isFair = !isActive;
}
