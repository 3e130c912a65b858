/*
 * Plays short campaigns through the real forecast and flight code, with a seeded generator so that
 * every run draws the same numbers. All of it works on shared module state, so a test first calls
 * `campaign`, then lets `ensureForecast` roll the day, `forecastNewSortie` launch it and, where
 * time matters, `updateForecast` tick it on. A forecast is thus followed from the plan's odds
 * through the stored record to the weather that shows.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import { setChance } from "../../core/chance.js";
import { player } from "../../core/jet/player.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { sea } from "../sea/sea-state.js";
import { ensureForecast, lockNextForecast, setForecastKeeper } from "./forecast.js";
import { forecastNewSortie, updateForecast } from "./forecast-flight.js";
import type { Forecast, ForecastKind } from "./forecast-record.js";
import { weather } from "./weather.js";
import { planFor, planText } from "./weather-plan.js";

function campaign(mission: 1 | 2 | 3 | 4, secured: number, seed = "weather"): void {
  setChance(new SeededRandom(seed));
  const sectorsSecured = Array.from({ length: secured }, (_, i) => `S${i}`);
  Object.assign(gameState, newGameState(), { seed, mission, sectorsSecured, day: 0 });
  gameState.forecast = null;
  gameState.forecastLock = null;
}

// The seed set by `campaign` is not empty, so each fresh roll calls the keeper; an empty one keeps
// the tests from writing saves.
beforeEach(() => {
  setForecastKeeper(() => {});
  player.isCrashing = false;
});

/** Flies so many days, and returns what each one's forecast said. */
function fly(days: number): Forecast[] {
  // The forecast is read before the launch, because the launch moves the campaign to its next day
  // and a later call would roll that one.
  return Array.from({ length: days }, () => {
    const forecast = ensureForecast();
    forecastNewSortie();
    return forecast;
  });
}

const share = (days: readonly Forecast[], kind: ForecastKind): number =>
  days.filter((day) => day.kind === kind).length / days.length;

test("each mission gets the weather of its plan", () => {
  // Shares are of all sorties, so a kind's weight is multiplied by the plan's chance: 0.5 times
  // 35% gives rain 0.175.
  const cases: [mission: 1 | 2 | 3 | 4, secured: number, expected: Partial<Record<ForecastKind, number>>][] =
    [
      [1, 2, { clear: 1 }],
      [1, 3, { clear: 0.65, showers: 0.35 }],
      [1, 9, { clear: 0.3, showers: 0.21, rain: 0.28, storm: 0.21 }],
      [2, 0, { clear: 0.5, showers: 0.2, rain: 0.175, storm: 0.125 }],
      [3, 1, { clear: 0.6, patchySnow: 0.2, snow: 0.2 }],
      [4, 5, { clear: 0.6, showers: 0.2, rain: 0.14, storm: 0.06 }],
    ];
  for (const [mission, secured, expected] of cases) {
    campaign(mission, secured);
    // With 3000 days a share near one half has a standard deviation of about 0.009, so the
    // tolerance of 0.035 is nearly four of them.
    const days = fly(3000);
    for (const kind of new Set([
      ...days.map((day) => day.kind),
      ...(Object.keys(expected) as ForecastKind[]),
    ]))
      assert.ok(
        Math.abs(share(days, kind) - (expected[kind] ?? 0)) < 0.035,
        `${mission}/${secured}: ${kind}`,
      );
    const changed = days.filter(({ change }) => change);
    for (const { change, kind } of changed)
      assert.ok(change!.atMin >= 4 && change!.atMin <= 12 && change!.to !== kind);
    // Clear weather turns into nothing, so a plan that gives only clear days must show no change
    // at all.
    assert.equal(changed.length > 0, expected.clear !== 1);
  }
});

test("the plan reads as a line, and has an entry for every count of sectors", () => {
  assert.equal(planFor(1, 99).chance, 0);
  assert.equal(
    planText(planFor(2, 4)),
    "Weather on 50% of sorties (a few showers 40%, rain 35%, rain with thunderstorms 25%); otherwise clear",
  );
});

test("a day's forecast stands until it is flown, and is what is flown", () => {
  campaign(1, 9);
  const letters: string[] = [];
  for (let day = 0; day < 60; day++) {
    const told = structuredClone(ensureForecast());
    assert.deepEqual(ensureForecast(), told);
    // The save that holds it is loaded again.
    gameState.forecast = JSON.parse(JSON.stringify(gameState.forecast));
    forecastNewSortie();
    assert.equal(gameState.day, day + 1);
    assert.deepEqual([weather.windFrom, weather.windKts], [told.wind!.dir, told.wind!.kts]);
    // Showers may launch between two spells, which shows as cloudy; a storm starts in its spell at
    // every launch.
    const shown = { clear: ["clear"], showers: ["showers", "cloudy"], rain: ["rain"], storm: ["storm"] };
    assert.ok(shown[told.kind as keyof typeof shown].includes(weather.kind), `${told.kind}: ${weather.kind}`);
    assert.equal(sea.kind, "calm");
    letters.push(told.letter);
  }
  assert.deepEqual([letters[0], letters[25], letters[26]], ["Alpha", "Zulu", "Alpha"]);
});

test("a stored forecast that cannot be flown is rolled anew, one without a wind is kept", () => {
  const sound: Forecast = {
    kind: "storm",
    day: 4,
    wind: { dir: 270, kts: 20, gust: 30 },
    sea: "rough",
    alt: 29.5,
    letter: "Echo",
    change: null,
  };
  // Mission 1 with no sectors rolls clear, so a storm afterwards means that the stored record was
  // kept. `toString` checks that inherited property names don't pass as kinds.
  const cases: [broken: object, isKept: boolean][] = [
    [{}, true],
    [{ wind: undefined }, true],
    [{ wind: { dir: "north" } }, true],
    [{ kind: "hail" }, false],
    [{ kind: "toString" }, false],
    [{ day: 3 }, false],
    [{ sea: "boiling" }, false],
    [{ alt: null }, false],
    [{ letter: undefined }, false],
    [{ change: { atMin: 5, to: "hail" } }, false],
    [{ change: undefined }, false],
  ];
  for (const [broken, isKept] of cases) {
    campaign(1, 0);
    gameState.day = 4;
    gameState.forecast = { ...sound, ...broken };
    assert.equal(ensureForecast().kind, isKept ? "storm" : "clear", JSON.stringify(broken));
    // A marker: a launch without a wind leaves the old value, so 7 must survive, while the sound
    // record sets 20.
    weather.windKts = 7;
    forecastNewSortie();
    if (isKept) assert.equal(weather.windKts, "wind" in broken ? 7 : 20);
  }
});

test("a story scene settles the next sortie's weather alone", () => {
  campaign(1, 0);
  ensureForecast();
  lockNextForecast("hail");
  assert.equal(ensureForecast().kind, "clear");
  // The day is already rolled as clear; the lock discards that, and the next roll uses the lock
  // up.
  lockNextForecast("storm");
  const [locked, next] = fly(2);
  assert.deepEqual(
    [locked.kind, locked.change, next.kind, gameState.forecastLock],
    ["storm", null, "clear", null],
  );
});

/** Flies on, and notes at which second the weather turned and into what. */
function turns(minutes: number): [second: number, kind: string][] {
  const list: [number, string][] = [];
  let last = weather.kind;
  // 3600 ticks make a minute. The seconds count from this call, so they match the time since
  // launch only when it follows the launch directly.
  for (let tick = 1; tick <= minutes * 3600; tick++) {
    updateForecast();
    if (weather.kind !== last) list.push([tick / 60, weather.kind]);
    last = weather.kind;
  }
  return list;
}

test("showers come and go, storms last, and a change comes once at its time", () => {
  campaign(1, 9);
  lockNextForecast("showers");
  forecastNewSortie();
  const showers = turns(20);
  // Even the longest times, 60 s and then 70 and 120 s in turn, give 13 turns in 20 minutes.
  assert.ok(showers.length >= 10 && showers[0][0] <= 60);
  showers.slice(1).forEach(([second, kind], i) => {
    const length = second - showers[i][0];
    // The kind names what begins, so the length belongs to what just ended: turning cloudy closes
    // a spell, turning to showers closes a gap.
    const [least, most] = kind === "cloudy" ? [30, 70] : [50, 120];
    assert.ok(length >= least - 0.1 && length <= most + 0.1, `${length} s before ${kind}`);
  });

  campaign(1, 9);
  gameState.forecast = { ...ensureForecast(), kind: "rain", change: { atMin: 5, to: "storm" } };
  forecastNewSortie();
  assert.equal(weather.kind, "rain");
  // The storm comes at 300 s and lasts 420 to 600 s, so rain returns between 720 and 900 s. A
  // third turn can't come before 1140 s, after these 17 minutes.
  const [first, second] = turns(17);
  assert.deepEqual(first, [300, "storm"]);
  assert.ok(second[1] === "rain" && second[0] >= 720 && second[0] <= 900);
});

test("a developer's key and a crash hold the weather", () => {
  campaign(1, 9);
  lockNextForecast("showers");
  forecastNewSortie();
  weather.manual = true;
  // The first turn is due within 60 s, so five quiet minutes prove the hold.
  assert.deepEqual(turns(5), []);
  weather.manual = false;
  player.isCrashing = true;
  assert.deepEqual(turns(5), []);
  weather.manual = true;
  forecastNewSortie();
  assert.equal(weather.manual, false);
});
