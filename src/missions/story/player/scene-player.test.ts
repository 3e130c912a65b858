/*
 * Plays a scene of three lines on a mocked clock and compares the times of cards, silenced voices
 * and the end with the player's constants. Recordings, voices and the card stack are replaced, so
 * only the order and timing of the steps are tested. All times count from the moment the scene
 * starts, including those while the window is hidden.
 */
import assert from "node:assert/strict";
import { type TestContext, test } from "node:test";
import { run, startClock } from "../../../../tools/without-screen/played-time.js";
import { audio } from "../../../audio/index.js";
import { pageElement } from "../../../core/screen/page.js";
import { now } from "../../../core/time/clock.js";
import type { SceneLine } from "../scene-table.js";
import { holdUnseenScene, playScene } from "./scene-player.js";

const LINES = ["first", "unrecorded", "last"].map(
  (id, i) => ({ id, speaker: "sabre", text: "Come and see.", line: i + 1 }) as SceneLine,
);
const VOICE_MS = 4000;

/** Starts the scene, and tells when each card came and when the campaign went on, in ms from its start. */
function startScene(t: TestContext): { cards: number[]; stopped: number[]; over: number | null } {
  startClock(t);
  const begun = now();
  const seen: ReturnType<typeof startScene> = { cards: [], stopped: [], over: null };
  // The player asks for a recording before it plays one; the 404 makes the second line go without
  // a voice.
  globalThis.fetch = (async (path: string) =>
    new Response(null, { status: path.includes("unrecorded") ? 404 : 200 })) as typeof fetch;
  t.mock.method(audio, "playDry", async () => ({
    duration: VOICE_MS / 1000,
    done: new Promise<void>((resolve) => setTimeout(resolve, VOICE_MS)),
    // Stopping only notes the time; done still resolves at its full length. The player must
    // therefore ignore the end of a voice it has moved on from.
    stop: () => seen.stopped.push(now() - begun),
  }));
  playScene({ room: "ship_day", picture: null, setting: "", lines: LINES }, () => {
    assert.ok(
      pageElement("scenePlayer").classList.contains("show"),
      "the next screen comes up behind the black",
    );
    seen.over = now() - begun;
  });
  t.mock.method(pageElement("sp-stack"), "append", () => seen.cards.push(now() - begun));
  return seen;
}

function press(key: string): void {
  dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key, repeat: false }));
}

/** A test's clock steps by 50 ms, and a line waits for its recording. */
function near(times: readonly (number | null)[], wanted: readonly number[]): void {
  assert.equal(times.length, wanted.length, `${times}`);
  for (const [i, time] of wanted.entries())
    assert.ok(Math.abs((times[i] ?? 0) - time) <= 200, `${times}, not ${wanted}`);
}

test("left alone, a scene says every line to its end, and shows one without a voice as long as it takes to read", async (t) => {
  const seen = startScene(t);
  await run(t, 30_000);
  // The voice of 4000 and the gap of 1000 put the second card at 7500. Its three words would take
  // 3 × 330 + 1200 = 2190 ms to read, so the least of 3000 holds and the third comes at 10,500.
  near(seen.cards, [2500, 7500, 10_500]);
  // After the third card come its voice, the gap, the hold at the end and the long fade: 22,500 in
  // all.
  near([seen.over], [10_500 + VOICE_MS + 1000 + 2000 + 5000]);
});

test("a scene waits while its window is put away, also one that begins there", async (t) => {
  const muted: boolean[] = [];
  t.mock.method(audio, "toggleMute", (on: boolean) => muted.push(on));
  const turnWindow = (hidden: boolean): void => {
    Object.assign(document, { hidden });
    holdUnseenScene();
  };
  // No scene plays yet, so this call holds nothing; playScene itself must look at the window when
  // it begins.
  turnWindow(true);
  const seen = startScene(t);
  await run(t, 10_000);
  turnWindow(false);
  await run(t, 1000);
  turnWindow(true);
  await run(t, 20_000);
  assert.deepEqual(seen.cards, []);
  turnWindow(false);
  await run(t, 30_000);
  // Only the 1000 ms seen between the two hidden spans count, so 1500 of the first 2500 are left
  // at 31,000.
  near(seen.cards, [32_500, 37_500, 40_500]);
  assert.deepEqual(muted, [true, false, true, false]);
  // The pause holds a flight's sound, and only the player lets it go.
  turnWindow(true);
  turnWindow(false);
  // The scene was over at about 52,500, well before the clock reached 61,000, so turning the
  // window no longer mutes anything.
  assert.equal(muted.length, 4);
});

test("an impatient player hears no line twice, no two at once, and gets out at any time", async (t) => {
  const seen = startScene(t);
  await run(t, 1000);
  press(" ");
  await run(t, 2000);
  press("Enter");
  // In the same instant as the press before: the second line is passed before its recording has
  // been looked up, and must not go on by itself later.
  press("ArrowRight");
  await run(t, 500);
  // Past the last line only the way out is left; a second press does not stretch it.
  press(" ");
  press(" ");
  await run(t, 500);
  press("Escape");
  await run(t, 500);
  // The fade of 1000 began at 4000. Neither this press nor the next may start it again, so the end
  // stays at 5000.
  press("Escape");
  press(" ");
  await run(t, 3000);
  near(seen.cards, [1000, 3000, 3000]);
  // Two stops only, for the first and the third line; the one between them had no voice.
  near(seen.stopped, [3000, 3500]);
  near([seen.over], [5000]);
});
