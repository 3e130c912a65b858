import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { gameState, newGameState } from "../core/campaign/game-state.js";
import { setChance } from "../core/chance.js";
import { SeededRandom } from "../core/seeded-random.js";
import { ensureForecast, forecastNewSortie, setForecastKeeper } from "../effects/index.js";
import type { Forecast } from "../effects/weather/forecast-record.js";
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

test("over a whole campaign the broadcast tells what is flown, also after a reload", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  const kinds = new Set<string>();
  for (let day = 0; day < 40; day++) {
    recordSave(gameState);
    const told = atisText();
    assert.equal(loadGame(listCampaigns()[0].saves[0].data), true);
    assert.equal(atisText(), told);
    const { kind, letter } = ensureForecast();
    forecastNewSortie();
    assert.equal((gameState.forecast as unknown as Forecast).kind, kind);
    assert.match(told, new RegExp(`^Information ${letter}`));
    kinds.add(kind);
    t.mock.timers.tick(DAY);
  }
  assert.deepEqual([...kinds].sort(), ["clear", "rain", "showers", "storm"]);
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
  assert.deepEqual(listCampaigns()[0].saves[0].data, newest);
});
