/** Which weather a campaign gets: how often and of which kind, by mission and by how far the player has come in it. */

import type { Mission } from "../../core/campaign/game-state.js";
import type { ForecastKind } from "./forecast-record.js";

export interface PlanEntry {
  /** Sectors secured in this mission, both inclusive. */
  from: number;
  to: number;
  /** Share of the sorties that get weather at all; the rest are clear. */
  chance: number;
  /** Relative weights of what they get. */
  kinds: Readonly<Partial<Record<ForecastKind, number>>>;
}

const WEATHER_PLAN: Readonly<Record<Mission, readonly PlanEntry[]>> = {
  1: [
    { from: 0, to: 2, chance: 0, kinds: {} },
    { from: 3, to: 5, chance: 0.35, kinds: { showers: 1 } },
    { from: 6, to: 7, chance: 0.6, kinds: { showers: 0.5, rain: 0.5 } },
    { from: 8, to: 10, chance: 0.7, kinds: { showers: 0.3, rain: 0.4, storm: 0.3 } },
  ],
  2: [{ from: 0, to: 10, chance: 0.5, kinds: { showers: 0.4, rain: 0.35, storm: 0.25 } }],
  3: [{ from: 0, to: 10, chance: 0.4, kinds: { patchySnow: 0.5, snow: 0.5 } }],
  4: [{ from: 0, to: 10, chance: 0.4, kinds: { showers: 0.5, rain: 0.35, storm: 0.15 } }],
};

/** What the laptop calls each kind. */
export const FORECASTS: Readonly<Record<ForecastKind, string>> = {
  clear: "Clear",
  showers: "A few showers",
  rain: "Rain",
  storm: "Rain with thunderstorms",
  patchySnow: "Patchy snow",
  snow: "Snow",
};

/** A broadcast's letter goes by its day. */
export const PHONETIC: readonly string[] = (
  "Alpha Bravo Charlie Delta Echo Foxtrot Golf Hotel India Juliett Kilo Lima Mike November Oscar Papa Quebec Romeo " +
  "Sierra Tango Uniform Victor Whiskey X-ray Yankee Zulu"
).split(" ");

/** The plan for a mission with so many sectors secured. The first entry stands in for a count that no entry covers. */
export function planFor(mission: number, secured: number): PlanEntry {
  const entries = WEATHER_PLAN[mission as Mission] ?? WEATHER_PLAN[1];
  return entries.findLast(({ from, to }) => from <= secured && secured <= to) ?? entries[0];
}

const percent = (share: number): string => `${Math.round(100 * share)}%`;

/** An entry in one line, for whoever writes the story scenes. */
export function planText({ chance, kinds }: PlanEntry): string {
  const weights = Object.entries(kinds) as [ForecastKind, number][];
  if (!chance || weights.length === 0) return "Clear";
  if (chance >= 1 && weights.length === 1) return FORECASTS[weights[0][0]];
  const sum = weights.reduce((total, [, weight]) => total + weight, 0);
  const list = weights
    .map(([kind, weight]) => `${FORECASTS[kind].toLowerCase()} ${percent(weight / sum)}`)
    .join(", ");
  return chance >= 1
    ? `Weather every sortie: ${list}`
    : `Weather on ${percent(chance)} of sorties (${list}); otherwise clear`;
}
