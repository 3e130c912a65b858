/** Theatre command's card beside the map: the briefing, the latest news and the weather of the next sortie. */

import { gameState } from "../../../core/campaign/game-state.js";
import { LAST_MISSION } from "../../../core/campaign/mission.js";
import { makeElement } from "../../../core/screen/page.js";
import { shownName } from "../../../core/world/shown-name.js";
import { ensureForecast, forecastLabel } from "../../../effects/index.js";
import type { SeaStateName } from "../../../effects/sea/sea-state.js";
import type { Forecast, ForecastKind } from "../../../effects/weather/forecast-record.js";
import { missionUpdates } from "../../../missions/index.js";
import { isTheatreWon } from "../../../theatre/index.js";
import { MISSIONS, NEWS, OTHER_ENDINGS, WAR_IS_OVER } from "./briefings.js";

/**
 * Counts lines written, not updates looked at.
 */
const MAX_NEWS = 3;

/**
 * Begins in lower case, as the cloud texts do; atisText() capitalises each part when it makes
 * sentences of them.
 */
const VISIBILITY: Readonly<Record<ForecastKind, string>> = {
  clear: "visibility 10 km or more",
  showers: "visibility 8 km, 4 km in showers",
  rain: "visibility 5 km in rain",
  storm: "visibility 3 km in heavy rain and thunderstorms",
  patchySnow: "visibility 6 km, 2 km in snow showers",
  snow: "visibility 2 km in snow",
};
const CLOUD: Readonly<Record<ForecastKind, string>> = {
  clear: "few clouds at 3,500 ft",
  showers: "scattered clouds at 2,500 ft, towering cumulus",
  rain: "broken clouds at 1,800 ft, overcast at 4,000",
  storm: "broken clouds at 1,500 ft, cumulonimbus",
  patchySnow: "scattered clouds at 2,000 ft, broken at 4,500",
  snow: "overcast at 1,200 ft",
};
const SEA: Readonly<Record<SeaStateName, string>> = {
  calm: "Sea calm",
  slight: "Sea slight, 1 to 2 ft",
  rough: "Sea rough, 6 to 8 ft",
};
/**
 * Kinds without an entry add no runway sentence to the broadcast.
 */
const RUNWAY: Readonly<Partial<Record<ForecastKind, string>>> = {
  snow: "Runway contaminated, braking medium",
  patchySnow: "Runway wet, patches of snow",
};

function capitalised(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/**
 * Anything up to one day, 0 included, reads "yesterday"; 2 is "two days ago" and 3 or more
 * "several days ago".
 */
function dayWord(daysAgo: number): string {
  if (daysAgo <= 1) return "yesterday";
  return daysAgo === 2 ? "two days ago" : "several days ago";
}

/** The latest side-mission news, at most three lines. */
export function updateLines(army: string, dir: string): string[] {
  const lines: string[] = [];
  for (const { kind, type, ending, sector, ago } of missionUpdates()) {
    // A special ending wins over the usual line, whatever the kind. An update without an ending
    // finds nothing in the map and goes on to NEWS.
    const template = OTHER_ENDINGS.get(ending) ?? NEWS[type]?.[kind];
    // Skipped before it is counted, so an update with no wording doesn't use up one of the three
    // lines.
    if (!template) continue;
    const place = sector ? shownName(sector) : "the front";
    // An update that doesn't say how long ago it was is taken as a day old.
    const when = dayWord(ago ?? 1);
    const values: Record<string, string> = {
      sector: place,
      field: `the field at ${place}`,
      army,
      dir,
      when,
      When: capitalised(when),
    };
    // One pass over the template, with a function for the replacement: a "$" or a brace in a place
    // name is put in as it stands.
    lines.push(template.replace(/\{(\w+)\}/g, (_, name: string) => values[name]));
    if (lines.length === MAX_NEWS) break;
  }
  return lines;
}

function trend(forecast: Forecast): string | null {
  // A forecast change comes before the storm's standing trend, so a storm that is due to turn
  // reports the turn.
  if (forecast.change) return `Trend: ${forecastLabel(forecast.change.to).toLowerCase()} later in the sortie`;
  return forecast.kind === "storm" ? "Trend: thunderstorms coming and going, rain between" : null;
}

function windText({ dir, kts, gust }: NonNullable<Forecast["wind"]>): string {
  // Both a missing gust and one of 0 leave this out.
  const gusts = gust ? ` gusting ${gust}` : "";
  // Three digits for the direction, so 90 reads "090".
  return `Wind ${String(dir).padStart(3, "0")} at ${kts}${gusts} knots`;
}

/** The weather broadcast, with the time at which it is read. */
export function atisText(forecast: Forecast = ensureForecast()): string {
  // The forecast is fetched by the default parameter only when the caller passes none.
  const { kind, day, letter, wind, sea, alt } = forecast;
  // Characters 11 to 15 of the ISO string are the UTC hours and minutes: "14:32" becomes "1432",
  // whatever the local time zone.
  const zulu = new Date().toISOString().slice(11, 16).replace(":", "");
  // Parts that don't apply are null or undefined and get filtered out below, so no empty sentence
  // is left between two full stops.
  const parts = [
    `Information ${letter}, ${zulu}Z`,
    wind && windText(wind),
    VISIBILITY[kind],
    kind === "clear" && day % 2 === 1 ? "sky clear" : CLOUD[kind],
    gameState.mission === 3 ? null : SEA[sea],
    RUNWAY[kind],
    `Altimeter ${alt.toFixed(2)}`,
    trend(forecast),
  ];
  return `${parts
    .filter(Boolean)
    .map((part) => capitalised(part as string))
    .join(". ")}.`;
}

function weatherTag({ kind, change }: Forecast): HTMLElement {
  const later = change ? ` → ${forecastLabel(change.to).toLowerCase()} later` : "";
  return makeElement("span", "tc-wx", forecastLabel(kind) + later);
}

/**
 * Winning the theatre isn't enough: the closing text waits for the last mission.
 */
const isPeace = (): boolean => gameState.mission === LAST_MISSION && isTheatreWon();

/** The whole card, made anew each time it is put up. */
export function theatreCardContent(theatreName: string, push = "north"): DocumentFragment {
  // An unknown mission number gets the first briefing rather than an empty card.
  const briefing = isPeace() ? WAR_IS_OVER : (MISSIONS[gameState.mission] ?? MISSIONS[1]);
  const forecast = ensureForecast();
  const card = document.createDocumentFragment();
  const label = (text: string): HTMLElement => makeElement("h3", "tc-label", text);
  // Fills in the push direction for the briefing texts; the news lines get it from updateLines()
  // instead.
  const paragraph = (text: string): HTMLElement =>
    makeElement("p", "tc-text", text.replaceAll("{dir}", push));

  const welcome = makeElement("p", "tc-welcome", "Welcome to ");
  welcome.append(makeElement("b", "", theatreName), " Theatre, Pilot.");
  card.append(welcome, paragraph(briefing.situation));
  card.append(label("Tasking"), paragraph(briefing.tasking));
  card.append(label("Threat"), paragraph(briefing.threat));

  const news = updateLines(briefing.army, push);
  const list = makeElement("ul", "tc-updates");
  list.append(...news.map((line) => makeElement("li", "", line)));
  card.append(
    label("Updates"),
    news.length > 0 ? list : makeElement("p", "tc-text tc-none", "No new reports."),
  );

  const atis = label("ATIS");
  atis.append(weatherTag(forecast));
  // Given the same forecast as the tag beside the label, so the two can't disagree.
  card.append(atis, makeElement("p", "tc-text tc-atis", atisText(forecast)));
  return card;
}

/** The class that colours a card by the mission's season. */
export function seasonClass(): string {
  // A state without a mission gets the colours of the first.
  return `season-m${gameState.mission ?? 1}`;
}
