import assert from "node:assert/strict";
import { test } from "node:test";
import { newOneShots, playOnce } from "./one-shots.js";
import type { SoundBoard } from "./sound-board.js";

/** Counts what is started, and at which level. */
function silentBoard(): { board: SoundBoard; clock: { currentTime: number }; levels: { value: number }[] } {
  const levels: { value: number }[] = [];
  const clock = {
    currentTime: 0,
    createBufferSource: () => ({
      connect: (node: unknown) => node,
      playbackRate: {},
      start() {},
      addEventListener() {},
    }),
    createGain() {
      const gain = { value: 1 };
      levels.push(gain);
      return { gain, connect() {} };
    },
  };
  const sounds = new Map([["missile-warning", { duration: 1 }]]);
  const board = { mixer: { ctx: clock }, sounds, playing: new Set() } as unknown as SoundBoard;
  return { board, clock, levels };
}

test("missiles launched in one moment warn once, as loud as the nearest of them", () => {
  const { board, clock, levels } = silentBoard();
  const shots = newOneShots(board);
  for (const level of [0.4, 1.5, 1.5, 0.2]) playOnce(shots, "missile-warning", level, false, 0);
  assert.deepEqual(levels, [{ value: 1.5 }]);
  clock.currentTime = 0.1;
  playOnce(shots, "missile-warning", 1, false, 0);
  assert.deepEqual(levels, [{ value: 1.5 }, { value: 1 }]);
});
