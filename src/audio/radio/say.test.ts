/*
 * Runs say and the radio queue on stubbed fetches and a stubbed audio context, so a call travels
 * from its line through the recording check to the air without real sound. Both tests share what
 * say remembers of lines already said, so the second one starts far enough on in war time for the
 * first to be forgotten.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { passWarTime, warTime } from "../../core/time/clock.js";
import { audio } from "../audio-manager.js";
import { RadioQueue } from "./radio-queue.js";
import { say } from "./say.js";
import { loadVoiceLines } from "./voice-lines.js";

const LINES = `id,speaker,event,dir,priority,text,direction
routine,magic,picture,,1,Clean.,
urgent,sabre,mudspike,,3,Mud spike.,`;

test("of two calls in one moment the urgent one is heard first, however late its recording is found", async ({
  mock,
}) => {
  mock.method(globalThis, "fetch", async (path: string) => {
    // The urgent answer comes 20 ms late, so the routine call would reach the queue alone if say
    // didn't hold back calls of one moment until all their answers are in.
    if (path.includes("urgent")) await new Promise((resolve) => setTimeout(resolve, 20));
    return new Response(LINES);
  });
  const heard: string[] = [];
  const queue = new RadioQueue(async (source) => {
    heard.push(source);
    return true;
  });
  // A truthy context is enough to send speak to the radio; with null, as in the next test, it only
  // shows the caption.
  mock.getter(audio, "ctx", () => ({}) as AudioContext);
  mock.method(audio, "radio", queue.call.bind(queue));
  await loadVoiceLines();
  say("picture", { speaker: "magic" });
  await new Promise<void>((onEnd) => void say("mudspike", { onEnd }));
  // The routine call is still waiting here: the urgent one ends before the gap that precedes the
  // next call.
  assert.deepEqual(heard, ["audio/voice/urgent.mp3"]);
});

test("small talk stays unsaid rather than repeat a line of the last minute", async ({ mock }) => {
  mock.method(globalThis, "fetch", async () => new Response(LINES));
  mock.getter(audio, "ctx", () => null);
  await loadVoiceLines();
  // The line is said at 1000, is still worn at 1010 and 1059, is free after 61 s, and is worn
  // again at 1070, 9 s after its second use.
  const heardAt = [1000, 1010, 1059, 1061, 1070].filter((second) => {
    passWarTime(second * 1000 - warTime());
    return say("mudspike", { fresh: true }) !== null;
  });
  assert.deepEqual(heardAt, [1000, 1061]);
  // Without fresh a worn line may come back, as it is the only one of its event.
  assert.ok(say("mudspike", { force: true }), "an answer is always given");
});
