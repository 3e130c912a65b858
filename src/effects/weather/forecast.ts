/**
 * The next sortie's weather: rolled once for each day of the campaign and kept with it, so that the laptop's broadcast
 * tells what will be flown, also after a reload. A day is a sortie.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { missionRank } from "../../core/campaign/mission.js";
import { between, chance } from "../../core/chance.js";
import { SEA_STATES, type SeaStateName } from "../sea/sea-state.js";
import type { Forecast, ForecastKind } from "./forecast-record.js";
import { FORECASTS, PHONETIC, type PlanEntry, planFor } from "./weather-plan.js";

type Range = readonly [low: number, high: number];

/** What comes with a kind of weather. */
interface Conditions {
  /** Knots. */
  wind: Range;
  /** Share of the days with gusts, and how far those exceed the wind, knots. */
  gusts: number;
  gustExcess: Range;
  /** Share of the days on which the sea is one state rougher than its usual. */
  sea: SeaStateName;
  rougher: number;
  /** Inches of mercury. */
  altimeter: Range;
  /** What it can turn into partway. */
  turnsInto: readonly ForecastKind[];
}

const HIGH_PRESSURE: Range = [29.92, 30.24];
const LOW_PRESSURE: Range = [29.62, 29.9];
const NO_GUSTS = { gusts: 0, gustExcess: [0, 0] } as const;

const CONDITIONS: Readonly<Record<ForecastKind, Conditions>> = {
  clear: { wind: [4, 12], ...NO_GUSTS, sea: "calm", rougher: 0.5, altimeter: HIGH_PRESSURE, turnsInto: [] },
  showers: {
    wind: [8, 16],
    ...NO_GUSTS,
    sea: "slight",
    rougher: 0,
    altimeter: HIGH_PRESSURE,
    turnsInto: ["clear", "rain"],
  },
  rain: {
    wind: [12, 20],
    gusts: 0.4,
    gustExcess: [5, 9],
    sea: "slight",
    rougher: 0.3,
    altimeter: LOW_PRESSURE,
    turnsInto: ["showers", "storm"],
  },
  storm: {
    wind: [18, 28],
    gusts: 1,
    gustExcess: [8, 15],
    sea: "rough",
    rougher: 0,
    altimeter: [29.4, 29.7],
    turnsInto: [],
  },
  patchySnow: {
    wind: [5, 12],
    ...NO_GUSTS,
    sea: "slight",
    rougher: 0,
    altimeter: HIGH_PRESSURE,
    turnsInto: ["clear", "snow"],
  },
  snow: {
    wind: [8, 16],
    ...NO_GUSTS,
    sea: "slight",
    rougher: 0,
    altimeter: LOW_PRESSURE,
    turnsInto: ["patchySnow"],
  },
};

const ROUGHER: Readonly<Record<SeaStateName, SeaStateName>> = {
  calm: "slight",
  slight: "rough",
  rough: "rough",
};

/** Share of the sorties with weather that see it change partway, and when, minutes after the launch. */
const CHANGE_CHANCE = 0.2;
const CHANGE_AT: Range = [4, 12];

const draw = ([low, high]: Range): number => between(low, high);
const rounded = (value: number, digits: number): number => Number(value.toFixed(digits));
const isKind = (value: unknown): value is ForecastKind =>
  typeof value === "string" && Object.hasOwn(FORECASTS, value);

/** Wind, sea and pressure as they go with a kind of weather. */
export function conditions(kind: ForecastKind): Pick<Forecast, "wind" | "sea" | "alt"> {
  const { wind, gusts, gustExcess, sea, rougher, altimeter } = CONDITIONS[kind];
  const kts = Math.round(draw(wind));
  const gust = chance() < gusts ? kts + Math.round(draw(gustExcess)) : 0;
  return {
    wind: { dir: 10 * Math.round(between(1, 36)), kts, gust },
    sea: chance() < rougher ? ROUGHER[sea] : sea,
    alt: rounded(draw(altimeter), 2),
  };
}

/** One of the plan's kinds, as often as its weight says. */
function weighted({ kinds }: PlanEntry): ForecastKind {
  const weights = Object.entries(kinds) as [ForecastKind, number][];
  let rest = chance() * weights.reduce((sum, [, weight]) => sum + weight, 0);
  for (const [kind, weight] of weights) {
    rest -= weight;
    if (rest <= 0) return kind;
  }
  return weights.at(-1)?.[0] ?? "clear";
}

function rollChange(kind: ForecastKind, plan: PlanEntry): Forecast["change"] {
  const targets = CONDITIONS[kind].turnsInto.filter((to) => to === "clear" || plan.kinds[to]);
  if (!plan.chance || targets.length === 0 || chance() >= CHANGE_CHANCE) return null;
  return { atMin: rounded(draw(CHANGE_AT), 1), to: targets[Math.floor(chance() * targets.length)] };
}

function roll(day: number): Forecast {
  const plan = planFor(gameState.mission, missionRank());
  const lock = isKind(gameState.forecastLock) ? gameState.forecastLock : null;
  gameState.forecastLock = null;
  const kind = lock ?? (chance() < plan.chance ? weighted(plan) : "clear");
  const letter = PHONETIC[day % PHONETIC.length];
  return { kind, day, ...conditions(kind), letter, change: lock ? null : rollChange(kind, plan) };
}

function soundWind(wind: Partial<NonNullable<Forecast["wind"]>> | null | undefined): Forecast["wind"] {
  const { dir, kts, gust = 0 } = wind ?? {};
  const isSound = [dir, kts, gust].every((value) => Number.isFinite(value) && value! >= 0 && value! <= 360);
  return isSound ? { dir: dir!, kts: kts!, gust } : null;
}

/** The stored forecast if it is the day's and can be flown; null: it must be rolled. */
function storedFor(day: number): Forecast | null {
  const stored = gameState.forecast as Partial<Forecast> | null | undefined;
  if (!stored || stored.day !== day || !isKind(stored.kind) || !PHONETIC.includes(stored.letter!))
    return null;
  if (!Object.hasOwn(SEA_STATES, stored.sea ?? "") || !(stored.alt! > 25 && stored.alt! < 35)) return null;
  const { change } = stored;
  if (change !== null && !(isKind(change?.to) && change.atMin > 0)) return null;
  const wind = soundWind(stored.wind);
  if (!wind) stored.wind = null;
  return stored as Forecast;
}

/** The number of the next sortie. */
function today(): number {
  const { day } = gameState;
  return Number.isInteger(day) && day! >= 0 ? day! : 0;
}

let keep: (forecast: Forecast) => void = () => {};
/** Who writes a forecast into the saves as soon as it is rolled. */
export function setForecastKeeper(keeper: (forecast: Forecast) => void): void {
  keep = keeper;
}

/** The weather of the next sortie, the same at every call until it is flown. */
export function ensureForecast(): Forecast {
  const day = today();
  gameState.day = day;
  const stored = storedFor(day);
  if (stored) {
    // It was rolled after the scene that fixed it: older saves still hold the lock, and would fix the next day's, too.
    gameState.forecastLock = null;
    return stored;
  }
  const forecast = roll(day);
  gameState.forecast = { ...forecast };
  if (gameState.seed) keep(forecast);
  return forecast;
}

/** A story scene tells the next sortie's weather; the caller saves the record. */
export function lockNextForecast(kind: string): void {
  if (!isKind(kind)) return;
  gameState.forecastLock = kind;
  if (gameState.forecast?.day === today()) gameState.forecast = null;
}

export function forecastLabel(kind: string): string {
  return isKind(kind) ? FORECASTS[kind] : kind;
}
