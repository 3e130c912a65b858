import assert from "node:assert/strict";
import { type TestContext, test } from "node:test";
import { run, startClock } from "../../../tools/without-screen/played-time.js";
import { passWarTime } from "../../core/time/clock.js";
import { RadioQueue } from "./radio-queue.js";

/** A radio whose calls end when told to, and whose silences take no time. */
function radio(t: TestContext) {
  startClock(t);
  const heard: string[] = [];
  let endCall = (): void => {};
  const queue = new RadioQueue((source) => {
    heard.push(source);
    return source === "broken"
      ? Promise.resolve(false)
      : new Promise((resolve) => {
          endCall = () => resolve(true);
        });
  });
  /** Long enough for the silence between two calls. */
  const nextCall = (): Promise<void> => run(t, 700);
  return { queue, heard, endCall: () => endCall(), nextCall };
}

test("the most urgent call goes first, and the one on the air is never cut off", async (t) => {
  const { queue, heard, endCall, nextCall } = radio(t);
  const calls = [1, 3, 2].map((priority) => queue.call(`p${priority}`, { priority, maxWait: 60 }));
  await nextCall();
  void queue.call("late", { priority: 9 });
  assert.deepEqual(heard, ["p3"]);
  endCall();
  assert.equal(await calls[1], true);
  await nextCall();
  assert.deepEqual(heard, ["p3", "late"]);
});

test("of equally urgent calls the first goes first", async (t) => {
  const { queue, heard, endCall, nextCall } = radio(t);
  for (const source of ["task", "where", "display"]) void queue.call(source, { maxWait: 60 });
  for (let i = 0; i < 3; i++) {
    await nextCall();
    endCall();
  }
  assert.deepEqual(heard, ["task", "where", "display"]);
});

test("only time with a free radio makes a call old", async (t) => {
  const { queue, heard, endCall, nextCall } = radio(t);
  const first = queue.call("long", {});
  await Promise.resolve();
  const second = queue.call("patient", { maxWait: 3 });
  passWarTime(30_000);
  endCall();
  await first;
  passWarTime(2000);
  await nextCall();
  assert.deepEqual(heard, ["long", "patient"]);
  const third = queue.call("stale", { maxWait: 3 });
  endCall();
  await second;
  passWarTime(8000);
  await nextCall();
  assert.equal(await third, false);
});

test("a recording that cannot be had doesn't hold the radio up, and dropped calls end", async (t) => {
  const { queue, heard } = radio(t);
  const broken = queue.call("broken", { priority: 2 });
  void queue.call("next", {});
  const dropped = queue.call("/sabre_join_1.mp3", { priority: 0 });
  queue.drop((source) => source.includes("/sabre_"));
  assert.equal(await broken, false);
  assert.equal(await dropped, false);
  assert.deepEqual(heard, ["broken", "next"]);
});
