/** The forecast as it is flown: set at the launch, with spells that come and go and at most one change partway. */

import { gameState } from "../../core/campaign/game-state.js";
import { between, chance } from "../../core/chance.js";
import { player } from "../../core/jet/player.js";
import { sea, setSeaState } from "../sea/sea-state.js";
import { setWind } from "../smoke/wind.js";
import { conditions, ensureForecast } from "./forecast.js";
import type { Forecast, ForecastKind } from "./forecast-record.js";
import type { WeatherName } from "./presets.js";
import { setWeather, weather } from "./weather.js";

const TICKS_A_SECOND = 60;

/** Weather that comes in spells. All times in seconds. */
interface Spells {
  /** What shows in between. */
  between: WeatherName;
  spell: readonly [number, number];
  gap: readonly [number, number];
  /** From the launch to the first turn. */
  first: readonly [number, number];
  /** Share of the sorties that start in one. */
  startsIn: number;
  /** Time constant of its coming and going. */
  ease: number;
}

const SHOWERY = {
  between: "cloudy",
  spell: [30, 70],
  gap: [50, 120],
  first: [20, 60],
  startsIn: 0.5,
  ease: 12,
} as const;

const FLOWN: Readonly<Record<ForecastKind, { shows: WeatherName; spells?: Spells }>> = {
  clear: { shows: "clear" },
  showers: { shows: "showers", spells: SHOWERY },
  rain: { shows: "rain" },
  storm: {
    shows: "storm",
    spells: { between: "rain", spell: [420, 600], gap: [420, 600], first: [420, 600], startsIn: 1, ease: 25 },
  },
  patchySnow: { shows: "flurries", spells: SHOWERY },
  snow: { shows: "snow" },
};

/** Seconds: at the launch, and for the one change. */
const LAUNCH_EASE = 3;
const CHANGE_EASE = 20;

const run = {
  kind: "clear" as ForecastKind,
  /** Counted this sortie, while the forecast has the weather in hand. */
  ticks: 0,
  change: null as Forecast["change"],
  changed: true,
  /** In a spell. */
  on: false,
  /** The tick of the next turn. */
  next: 0,
};

const ticksIn = ([low, high]: readonly [number, number]): number =>
  Math.round(TICKS_A_SECOND * between(low, high));

function showNow(atOnce = false): void {
  const { shows, spells } = FLOWN[run.kind];
  setWeather(spells && !run.on ? spells.between : shows, atOnce);
}

/** At every launch: the day's forecast is flown, and the campaign goes on to its next day. */
export function forecastNewSortie(): void {
  const forecast = ensureForecast();
  const { kind, day, change, wind } = forecast;
  gameState.day = day + 1;
  weather.manual = false;
  sea.manual = false;
  const spells = FLOWN[kind].spells ?? SHOWERY;
  const on = chance() < spells.startsIn;
  Object.assign(run, { kind, ticks: 0, change, changed: change === null, on, next: ticksIn(spells.first) });
  weather.ease = LAUNCH_EASE;
  showNow(true);
  setSeaState(forecast.sea, true);
  if (!wind) return;
  setWind(wind.dir, wind.kts);
  weather.windFrom = wind.dir;
  weather.windKts = wind.kts;
}

function changeWeather(to: ForecastKind): void {
  const spell = FLOWN[to].spells?.spell ?? SHOWERY.spell;
  Object.assign(run, { kind: to, changed: true, on: true, next: run.ticks + ticksIn(spell) });
  weather.ease = CHANGE_EASE;
  showNow();
  if (!sea.manual) setSeaState(conditions(to).sea);
}

function turnSpell({ spell, gap, ease }: Spells): void {
  run.on = !run.on;
  run.next = run.ticks + ticksIn(run.on ? spell : gap);
  weather.ease = ease;
  showNow();
}

/** Once a tick. A developer's key takes the weather out of its hands until the next launch. */
export function updateForecast(): void {
  if (weather.manual || player.isCrashing) return;
  run.ticks++;
  const { spells } = FLOWN[run.kind];
  if (!run.changed && run.change && run.ticks >= run.change.atMin * 60 * TICKS_A_SECOND)
    changeWeather(run.change.to);
  else if (spells && run.ticks >= run.next) turnSpell(spells);
}
