/*
 * Checks the pool of puffs through its public calls: the order from oldest to newest, the reuse of
 * places, delayed starts and falling spray. The pool is shared by the module, so it is emptied
 * before each test.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import {
  clearPuffs,
  MAX_PUFFS,
  NO_PUFF,
  nextPuff,
  oldestPuff,
  puff,
  puffCount,
  puffKind,
  puffs,
  updatePuffs,
} from "./puffs.js";

/** The living puffs' map x, from the oldest to the newest. */
function places(): number[] {
  const list: number[] = [];
  for (let i = oldestPuff(); i !== NO_PUFF; i = nextPuff(i)) list.push(Math.round(puffs.x[i]));
  return list;
}

/**
 * Without wind or rise a puff keeps its x, which then serves as its name in the lists.
 */
const still = { wind: 0, vz: 0 };

beforeEach(clearPuffs);

test("one puff too many takes the place of the oldest", () => {
  // One more than fits: the puff at 0 gives way, which leaves 1 to `MAX_PUFFS`.
  for (let x = 0; x <= MAX_PUFFS; x++) puff(puffKind({ ...still, x }));
  const list = places();
  assert.equal(puffCount(), MAX_PUFFS);
  assert.deepEqual([list[0], list.at(-1), list.length], [1, MAX_PUFFS, MAX_PUFFS]);
});

test("puffs that end leave the others in their order, and their places are used again", () => {
  const lives = [9, 1, 9, 1, 9, 1];
  for (const [x, life] of lives.entries()) puff(puffKind({ ...still, x, life }));
  updatePuffs();
  assert.deepEqual(places(), [0, 2, 4]);
  puff(puffKind({ ...still, x: 7 }));
  assert.deepEqual(places(), [0, 2, 4, 7]);
});

test("a puff waits for its moment before it moves", () => {
  // With a drag of 1 the speed stays 1, so the third update is the first to move it.
  const i = puff(puffKind({ ...still, vx: 1, drag: 1, delay: 3 }));
  const moved = [1, 2, 3, 4].map(() => {
    updatePuffs();
    return puffs.x[i];
  });
  assert.deepEqual(moved, [0, 0, 1, 2]);
});

test("spray falls back to the water and stays there", () => {
  // A life of 200 outlasts the 100 ticks, so the place still holds this puff at the end.
  const i = puff(puffKind({ wind: 0, vz: 2, g: 0.2, life: 200 }));
  let highest = 0;
  for (let tick = 0; tick < 100; tick++) {
    updatePuffs();
    highest = Math.max(highest, puffs.z[i]);
  }
  assert.ok(highest > 5);
  assert.equal(puffs.z[i], 0);
});
