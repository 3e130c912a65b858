/*
 * Drives the weather by its settings, its key and hand-made time steps, without drawing a frame,
 * and checks the state that comes of it. The tests share one `weather` object and one storage, so
 * those on easing set `ease` and a weather at once before they begin. The key's test must come
 * before the haze test: every `initWeather` adds a key listener, and several would step several
 * times a press.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { rainLean } from "./drift.js";
import { WEATHER_ORDER } from "./presets.js";
import { easeLook, initWeather, setWeather, weather } from "./weather.js";

/**
 * `dispatchEvent` returns false only if a listener prevented the default, which needs
 * `cancelable`.
 */
const pressF7 = (): boolean =>
  dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key: "F7" }));

test("the development key steps through the seven weathers, and the last one is there at the next start", (t) => {
  t.mock.method(console, "log", () => {});
  localStorage.setItem("q71.weather", "snow");
  initWeather();
  assert.deepEqual([weather.kind, weather.cur.snow, weather.manual], ["snow", 1, false]);
  // Snow is last in the order, so the first press wraps round to clear.
  const seen = WEATHER_ORDER.map(() => {
    assert.equal(pressF7(), false);
    return weather.kind;
  });
  assert.deepEqual(seen, ["clear", "cloudy", "showers", "rain", "storm", "flurries", "snow"]);
  assert.equal(weather.manual, true);
  setWeather("hail", true);
  assert.equal(localStorage.getItem("q71.weather"), "snow");
  assert.equal(weather.kind, "snow");
});

test("a stored haze that is no number counts as 1", () => {
  for (const [stored, expected] of [
    ["0.5", 0.5],
    ["0", 0],
    ["-3", 0],
    ["thick", 1],
    ["", 1],
    ["Infinity", 1],
  ] as const) {
    localStorage.setItem("q71.haze", stored);
    initWeather();
    assert.equal(weather.hazeMul, expected, stored);
  }
});

test("rain leans with the wind and never rises", () => {
  const degrees = (from: number, knots: number): number =>
    Math.round((1800 / Math.PI) * rainLean(from, knots)) / 10;
  assert.deepEqual(
    [degrees(270, 12), degrees(90, 12), degrees(270, 90), degrees(200, 90)],
    [18.9, -18.9, 60, 60],
  );
});

test("a shower falls as it is from its first drop to its last", () => {
  weather.ease = 12;
  for (const [kind, snow] of [
    ["showers", 0],
    ["flurries", 1],
  ] as const) {
    const { fall } = weather.presets[kind];
    setWeather("cloudy", true);
    setWeather(kind);
    // With `ease` 12, showers reach 0.5 * (1 - e^-5) = 0.497 after 60 steps and sink to about
    // 0.0033 after 60 more. That is just above the 0.003 below which `easeLook` takes over the
    // cloudy `fall` of 0, so a longer loop would fail.
    for (let second = 0; second < 120; second++) {
      if (second === 60) setWeather("cloudy");
      easeLook(1);
      const { density } = weather.cur;
      assert.deepEqual([weather.cur.fall, weather.cur.snow], [fall, snow], `${kind}, ${second} s`);
      assert.ok(second === 59 ? density > 0.45 : density > 0);
    }
    assert.ok(weather.cur.density < 0.01);
  }
});

test("the last drop has fallen before the first flake", () => {
  weather.ease = 3;
  for (const [before, after] of [
    ["storm", "flurries"],
    ["snow", "rain"],
  ] as const) {
    const { fall, snow } = weather.presets[before];
    setWeather(before, true);
    setWeather(after);
    let turnedAt = 0;
    for (let frame = 1; frame < 60 * 20; frame++) {
      // Read before the step, as `easeLook` decides by this value and then already lets the new
      // drops grow.
      const { density } = weather.cur;
      easeLook(1 / 60);
      if (turnedAt > 0 || (weather.cur.fall === fall && weather.cur.snow === snow)) continue;
      turnedAt = frame / 60;
      assert.ok(density < 0.01, `${density} of the drops turn in the air`);
    }
    const { cur, presets } = weather;
    // Clearing has a time constant of 3 * 0.25 = 0.75 s, so density falls from 1 to 0.003 in about
    // 4.4 s.
    assert.ok(turnedAt > 0 && turnedAt < 6, `${before} takes ${turnedAt} s to end`);
    assert.deepEqual([cur.fall, cur.snow], [presets[after].fall, presets[after].snow]);
    assert.ok(cur.density > 0.9 * presets[after].density);
  }
});
