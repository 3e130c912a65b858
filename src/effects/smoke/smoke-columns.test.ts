/*
 * Checks how columns merge, age, save and end, through `plumeSave` and the number of puffs.
 * Columns and puffs are module state that all tests share. Both are emptied before each test,
 * since `clearFx` alone leaves the columns.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { clearFx, updateFx } from "../update-fx.js";
import { puffCount } from "./puffs.js";
import { clearPlumes, endPlume, plumeLoad, plumeSave, plumesNewSortie, smokePlume } from "./smoke-columns.js";

const MINUTE = 3600;

beforeEach(() => {
  clearPlumes();
  clearFx();
});

test("a kill feeds the column that burns near it, unless that is nearly over", () => {
  // Feeding needs less than 220 units on each axis and at most 0.8 of the life burnt.
  const cases = [
    { apart: 200, burnt: 0, columns: 1 },
    { apart: 230, burnt: 0, columns: 2 },
    { apart: 200, burnt: 0.9, columns: 2 },
  ];
  for (const { apart, burnt, columns } of cases) {
    clearPlumes();
    const first = smokePlume(0, 0, "armour");
    assert.ok(first);
    first.t = burnt * first.life;
    smokePlume(apart, 0, "fuel");
    assert.equal(plumeSave().length, columns, JSON.stringify({ apart, burnt }));
  }
});

test("however often it is fed, a column stays within bounds", () => {
  for (let kill = 0; kill < 60; kill++) smokePlume(0, 0, "fuel");
  const [column] = plumeSave();
  assert.ok(column.life - column.t <= 30 * MINUTE);
  // Strength climbs from 1 by 0.3 a feed and is capped after two, size from 1.7 by 0.12 after six.
  assert.deepEqual([column.str, column.size], [1.6, 2.4]);
});

test("columns outlive a load unchanged and a launch four minutes older, when they burn that long", () => {
  smokePlume(100, 200, "fuel");
  smokePlume(5000, 200, "small");
  const saved = plumeSave();
  plumeLoad(saved);
  assert.deepEqual(plumeSave(), saved);
  plumesNewSortie();
  // The small column lasts at most 3 * 1.15 = 3.45 minutes and drops out; fuel lasts at least
  // 12.75.
  assert.deepEqual(plumeSave(), [{ ...saved[0], t: 4 * MINUTE }]);
});

test("an old column stands in full as soon as it is in view, also after all effects were cleared", () => {
  smokePlume(100, 200, "fuel", { t: 2 * MINUTE });
  for (let view = 0; view < 2; view++) {
    updateFx();
    // One tick fills in about 0.09 * 1500 * 0.8 = 108 puffs.
    assert.ok(puffCount() > 50);
    clearFx();
  }
});

test("smoke on the water ends with the hull, at the latest with the sortie", () => {
  smokePlume(0, 0, "ship", { isAfloat: true });
  smokePlume(50, 0, "fuel");
  assert.equal(plumeSave().length, 1, "only what burns ashore is kept");
  for (let tick = 0; tick < 60; tick++) updateFx();
  // Puffs live 1500 ticks or more, so the old ones must go before a count of 0 can show that no
  // new ones rise.
  clearFx();
  endPlume(0, 0);
  endPlume(50, 0);
  for (let tick = 0; tick < 60; tick++) updateFx();
  assert.equal(puffCount(), 0);
});

test("what leaves no smoke leaves no column", () => {
  assert.equal(smokePlume(0, 0, "tent"), null);
  assert.deepEqual(plumeSave(), []);
});
