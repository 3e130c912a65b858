import assert from "node:assert/strict";
import { test } from "node:test";
import { gameState } from "../../../core/campaign/game-state.js";
import type { Forecast } from "../../../effects/weather/forecast-record.js";
import { atisText } from "./theatre-card.js";

const KILO: Forecast = {
  kind: "clear",
  day: 2,
  wind: { dir: 90, kts: 8, gust: 0 },
  sea: "calm",
  alt: 30.05,
  letter: "Kilo",
  change: null,
};

test("the broadcast tells wind, sight, cloud, sea and runway in full sentences", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: Date.UTC(2026, 11, 30, 14, 32) });
  gameState.mission = 1;
  assert.equal(
    atisText(KILO),
    "Information Kilo, 1432Z. Wind 090 at 8 knots. Visibility 10 km or more. Few clouds at 3,500 ft. Sea calm. Altimeter 30.05.",
  );
  gameState.mission = 3;
  const snow: Forecast = { ...KILO, kind: "snow", wind: { dir: 350, kts: 20, gust: 31 } };
  assert.equal(
    atisText(snow),
    "Information Kilo, 1432Z. Wind 350 at 20 gusting 31 knots. Visibility 2 km in snow. Overcast at 1,200 ft. Runway contaminated, braking medium. Altimeter 30.05.",
  );
  assert.match(
    atisText({ ...KILO, kind: "storm" }),
    /Trend: thunderstorms coming and going, rain between\.$/,
  );
});
