/*
 * Pins down the exact wording of theatre command's news and of its weather broadcast. The news is
 * tested from the mission log in the game state through to the finished sentence, the broadcast
 * from a forecast handed in directly. Both depend on the shared gameState, so each test sets the
 * mission it needs before it asks for text.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { gameState, newGameState } from "../../../core/campaign/game-state.js";
import type { MissionLogEntry } from "../../../core/campaign/mission-record.js";
import type { Forecast } from "../../../effects/weather/forecast-record.js";
import { atisText, updateLines } from "./theatre-card.js";

/**
 * The even day matters: on an odd one a clear sky reads "sky clear" instead of "few clouds". A
 * gust of 0 leaves out the gusting part.
 */
const KILO: Forecast = {
  kind: "clear",
  day: 2,
  wind: { dir: 90, kts: 8, gust: 0 },
  sea: "calm",
  alt: 30.05,
  letter: "Kilo",
  change: null,
};

/** What the card says of one entry in the side missions' record, a day later. */
function newsOf(entry: Partial<MissionLogEntry>): string | undefined {
  // The entry is spread last, so a row overrides just the fields it names. Logged on day 4 and
  // read on day 5, it comes out as "yesterday".
  const log = [{ type: "bridge", result: "success", rank: 2, day: 4, sector: "KEY", ...entry } as const];
  Object.assign(gameState, newGameState(), {
    mission: 2,
    day: 5,
    missions: { log, next: null, flight: 0, due: 1 },
  });
  return updateLines("Varossan army", "east")[0];
}

// The first row has no ending, as in an older save, and falls back to the usual line for a bridge
// won.
test("the news say no more than is known of a tasking's end, and older saves read as before", () => {
  const rows: [Partial<MissionLogEntry>, string][] = [
    [{}, "A bridge near KEY was dropped yesterday, ahead of an armoured column."],
    [{ ending: "column destroyed" }, "A column bound for a bridge near KEY was destroyed yesterday."],
    [{ type: "tanker", ending: "tanker saved" }, "An attack on the tanker failed yesterday."],
    [
      { type: "swarm", ending: "field held" },
      "A drone swarm hit the field at KEY yesterday. It stayed open.",
    ],
    [
      { type: "convoy", result: "failed" },
      "The convoy reached KEY yesterday. Its SAM gear may turn up further east.",
    ],
  ];
  for (const [entry, words] of rows) assert.equal(newsOf(entry), words);
});

test("the broadcast tells wind, sight, cloud, sea and runway in full sentences", (t) => {
  // Fixes the clock, since the broadcast prints the current UTC time: 14:32 becomes "1432Z".
  t.mock.timers.enable({ apis: ["Date"], now: Date.UTC(2026, 11, 30, 14, 32) });
  gameState.mission = 1;
  assert.equal(
    atisText(KILO),
    "Information Kilo, 1432Z. Wind 090 at 8 knots. Visibility 10 km or more. Few clouds at 3,500 ft. Sea calm. Altimeter 30.05.",
  );
  // Mission 3 drops the sea from the broadcast, though KILO still has one.
  gameState.mission = 3;
  const snow: Forecast = { ...KILO, kind: "snow", wind: { dir: 350, kts: 20, gust: 31 } };
  assert.equal(
    atisText(snow),
    "Information Kilo, 1432Z. Wind 350 at 20 gusting 31 knots. Visibility 2 km in snow. Overcast at 1,200 ft. Runway contaminated, braking medium. Altimeter 30.05.",
  );
  // A storm gets a trend even with no change forecast.
  assert.match(
    atisText({ ...KILO, kind: "storm" }),
    /Trend: thunderstorms coming and going, rain between\.$/,
  );
});
