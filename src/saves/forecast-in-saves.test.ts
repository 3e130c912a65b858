/*
 * Plays campaigns through saving, loading and forecasting together, with the date mocked and
 * chance seeded so that runs repeat. A new forecast goes through saveForecast into the newest
 * save, loadGame brings it back, and forecastNewSortie turns it into the weather that is flown.
 * The tests save first and ask for the forecast afterwards, because it is noted in a save already
 * made.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { gameState, type Mission, newGameState } from "../core/campaign/game-state.js";
import { setChance } from "../core/chance.js";
import { SeededRandom } from "../core/seeded-random.js";
import { ensureForecast, forecastNewSortie, lockNextForecast, setForecastKeeper } from "../effects/index.js";
import { weather } from "../effects/weather/weather.js";
import { atisText } from "../hud/laptop/theatre/theatre-card.js";
import { loadGame } from "./load-game.js";
import { saveForecast } from "./save-game.js";
import { listCampaigns, recordSave } from "./save-store.js";

const DAY = 86_400_000;

beforeEach(() => {
  localStorage.clear();
  setChance(new SeededRandom("front"));
  setForecastKeeper(saveForecast);
  Object.assign(gameState, newGameState(), { seed: "front", mission: 2, day: 0, forecast: null });
});

/** What may be seen at the takeoff below each headline of the broadcast. */
const FLOWN: Readonly<Record<string, RegExp>> = {
  "Visibility 10 km or more": /^clear$/,
  "Visibility 8 km, 4 km in showers": /^(showers|cloudy)$/,
  "Visibility 5 km in rain": /^rain$/,
  "Visibility 3 km in heavy rain and thunderstorms": /^storm$/,
  "Visibility 6 km, 2 km in snow showers": /^(flurries|cloudy)$/,
  "Visibility 2 km in snow": /^snow$/,
};

test("over a whole campaign the broadcast tells what is flown, also after a reload", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  const told = new Set<string>();
  for (let day = 0; day < 120; day++) {
    // Thirty days go to each mission, with one more sector every third day: day 29 has mission 1
    // and 9 sectors, day 30 mission 2 and none.
    gameState.mission = (1 + Math.floor(day / 30)) as Mission;
    gameState.sectorsSecured = Array.from({ length: Math.floor((day % 30) / 3) }, (_, i) => `S${i}`);
    recordSave(gameState);
    const broadcast = atisText();
    assert.equal(loadGame(listCampaigns()[0].saves[0].data), true);
    assert.equal(atisText(), broadcast);
    forecastNewSortie();
    // The broadcast's second sentence holds the wind and its third the visibility, which is the
    // key into FLOWN.
    const [, wind, visibility] = broadcast.split(". ");
    assert.match(weather.kind, FLOWN[visibility], broadcast);
    const [from, knots] = wind.match(/\d+/g)!.map(Number);
    assert.deepEqual([weather.windFrom, weather.windKts], [from, knots]);
    told.add(visibility);
    t.mock.timers.tick(DAY);
  }
  // Fails if a headline of the table did not come up in the 120 days, so no row stays untested.
  assert.deepEqual([...told].sort(), Object.keys(FLOWN).sort());
});

test("an older save that is played on takes no newer day's weather back", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  for (let day = 0; day < 3; day++) {
    recordSave(gameState);
    ensureForecast();
    forecastNewSortie();
    t.mock.timers.tick(DAY);
  }
  const [newest, , oldest] = listCampaigns()[0].saves.map(({ data }) => structuredClone(data));
  delete oldest.forecast;
  loadGame(oldest);
  assert.equal(ensureForecast().day, 0);
  // saveForecast returns early, as the newest save's day is not the forecast's day 0.
  assert.deepEqual(listCampaigns()[0].saves[0].data, newest);
});

test("who flies one sortie an evening meets a scene's storm once", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  gameState.mission = 1;
  lockNextForecast("storm");
  recordSave(gameState);
  // Writes the storm into the save just made and clears its lock there, so later loads do not
  // bring the lock back.
  ensureForecast();
  const flown: string[] = [];
  for (let evening = 0; evening < 3; evening++) {
    loadGame(listCampaigns()[0].saves[0].data);
    flown.push(ensureForecast().kind);
    forecastNewSortie();
    t.mock.timers.tick(DAY);
    // Saved after the sortie, so the next evening's load goes on from here instead of meeting the
    // storm's day again.
    recordSave(gameState);
  }
  assert.deepEqual(flown, ["storm", "clear", "clear"]);
});
