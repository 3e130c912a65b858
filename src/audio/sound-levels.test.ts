/*
 * Pins down the numbers behind the sound: files on disk, slider levels, the peak limit, music
 * order, gun distance and radio break-up. Nothing is played; the functions are called directly
 * with plain values.
 */
import assert from "node:assert/strict";
import { existsSync } from "node:fs";
import { test } from "node:test";
import { SOUND_FILES } from "../assets/sound-list.js";
import { mulberry32 } from "../core/seeded-random.js";
import { bendPeak, busLevels } from "./mix/mixer.js";
import { freshOrder } from "./mix/music.js";
import { planEvents, RADIO_DEFAULTS } from "./radio/radio-effect.js";
import { gunVolume } from "./sounds/enemy-guns.js";

test("the game brings every sound that it asks for", () => {
  // Files marked optional may be absent without failing the test.
  const missing = SOUND_FILES.filter(({ file, optional }) => !optional && !existsSync(`game/audio/${file}`));
  assert.deepEqual(missing, []);
});

test("the sliders feel even, the music lies under the effects, and a pause silences both", () => {
  const volumes = { master: 0.5, effects: 1, voice: 0.5, music: 0.5 };
  const { out, musicOut, effects, voice, music } = busLevels(volumes, false);
  // A slider at 0.5 gives 0.25, its square, while 1 stays 1; music gets 0.7 of that square, 0.175.
  assert.deepEqual([out, musicOut, effects, voice, music], [0.25, 0.25, 1, 0.25, 0.175]);
  const muted = busLevels(volumes, true);
  assert.deepEqual([muted.out, muted.musicOut], [0, 0]);
});

test("the loudest moment never passes full scale, and nothing else is touched", () => {
  // Samples up to 0.89 either way must come back exactly, not just nearly.
  for (const sample of [0, 0.3, -0.89]) assert.equal(bendPeak(sample), sample);
  // Even 40 times full scale must stay below 1 and keep its sign.
  for (const sample of [0.95, -1, 1.3, -40]) {
    assert.ok(Math.abs(bendPeak(sample)) < 1, `${sample}`);
    assert.equal(Math.sign(bendPeak(sample)), Math.sign(sample));
  }
});

test("a new game's music holds every track once and never starts the one that plays again", () => {
  // The order is random, so 50 rounds try each of the 8 tracks as the excluded opener at least six
  // times.
  for (let game = 0; game < 50; game++) {
    const order = freshOrder(8, game % 8);
    assert.notEqual(order[0], game % 8);
    assert.deepEqual([...order].sort(), freshOrder(8, null).sort());
  }
});

test("an enemy gun fades evenly with its distance", () => {
  // At 4900 both parts of the fall count: 0.2 to the power 3000/2100 is about 0.1, and the final
  // fade, with 100 of its 1000 units left, takes it to 0.01.
  const heard = [0, 1900, 4000, 4900, 5000].map((distance) => Number(gunVolume(distance).toFixed(4)));
  assert.deepEqual(heard, [1, 1, 0.2, 0.01, 0]);
});

test("a bad signal breaks up, never twice at once; a clean or a very short one doesn't", () => {
  // A fixed seed makes the plan the same on every run, so the count below can't fail by chance.
  const events = planEvents(mulberry32(7), RADIO_DEFAULTS, 1, 10, 60);
  assert.ok(events.length > 40, `${events.length} events in a minute`);
  for (const [i, { at }] of events.entries()) {
    const before = events[i - 1];
    // An event starts no sooner than 0.12 s after the one before has ended; the first has none to
    // compare with.
    if (before) assert.ok(at >= before.at + before.seconds + 0.12);
  }
  assert.deepEqual(planEvents(mulberry32(7), RADIO_DEFAULTS, 0, 10, 60), []);
  assert.deepEqual(planEvents(mulberry32(7), RADIO_DEFAULTS, 1, 10, 0.3), []);
});
