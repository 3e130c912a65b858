import assert from "node:assert/strict";
import { type TestContext, test } from "node:test";
import { run, startClock } from "../../tools/without-screen/played-time.js";
import { AudioManager } from "./audio-manager.js";

const silentParam = () => ({
  value: 1,
  cancelScheduledValues() {},
  setValueAtTime() {},
  setTargetAtTime() {},
  linearRampToValueAtTime() {},
});

class SilentNode {
  gain = silentParam();
  playbackRate = silentParam();
  /**
   * Infinity until someone calls `stop`, so a forgotten source fails the last check.
   */
  stopsAt = Number.POSITIVE_INFINITY;
  /**
   * Hands back its target, as the real one does, because the mixer chains its connections.
   */
  connect = (to: unknown): unknown => to;
  addEventListener(): void {}
  start(): void {}
  stop(at = 0): void {
    this.stopsAt = at;
  }
}

/** A sound engine without loudspeakers, whose clock stands still, and the sources that it starts. */
function silentEngine(t: TestContext): { engine: AudioManager; sources: SilentNode[] } {
  const sources: SilentNode[] = [];
  const context = {
    currentTime: 0,
    createGain: () => new SilentNode(),
    createBufferSource() {
      sources.push(new SilentNode());
      return sources.at(-1);
    },
  };
  const nodes = ["GainNode", "BiquadFilterNode", "DynamicsCompressorNode", "WaveShaperNode"];
  const globals = Object.fromEntries(nodes.map((name) => [name, SilentNode]));
  const before = Object.fromEntries(
    Object.keys(globals).map((name) => [name, Reflect.get(globalThis, name)]),
  );
  Object.assign(globalThis, globals, {
    // An arrow function could not be called with `new`; the object returned here takes the new
    // instance's place.
    AudioContext: function OpenedContext() {
      return context;
    },
  });
  t.after(() => Object.assign(globalThis, before, { AudioContext: undefined }));
  t.mock.method(globalThis, "fetch", async () => new Response(null, { status: 404 }));
  const engine = new AudioManager();
  for (const name of ["engine", "crash", "thunder"])
    engine.sounds.set(name, { duration: 12 } as unknown as AudioBuffer);
  return { engine, sources };
}

/** Milliseconds until the laptop may open. */
async function quietAfter(t: TestContext, engine: AudioManager): Promise<number> {
  let isQuiet = false;
  void engine.quiet(15).then(() => {
    isQuiet = true;
  });
  let waited = 0;
  // The cap lies above the 15 s limit of `quiet`, so a wait that never ends fails the test instead
  // of hanging it.
  for (; !isQuiet && waited < 20_000; waited += 100) await run(t, 100);
  return waited;
}

test("a landing waits for a blast to end, but not for thunder, which goes with its flight", async (t) => {
  startClock(t);
  const { engine, sources } = silentEngine(t);
  engine.startEngine();
  engine.playThunder("thunder", 1);
  assert.ok((await quietAfter(t, engine)) < 1000);
  engine.playOneShot("crash", 1);
  assert.ok((await quietAfter(t, engine)) >= 15_000);
  engine.stopEngine();
  assert.ok(sources.length > 3);
  // On a clock at 0, stop times are plain seconds from now.
  for (const { stopsAt } of sources) assert.ok(stopsAt < 1, "something of the flight is heard on");
});
