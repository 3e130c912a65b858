import assert from "node:assert/strict";
import { test } from "node:test";
import { SeededRandom } from "../core/seeded-random.js";
import { lendGrid, reservedBytes, takeAllBack, takeBack } from "./grids.js";

test("lent arrays never share a number, and what is given back joins up again", () => {
  takeAllBack();
  const reserve = reservedBytes();
  const random = new SeededRandom("grids");
  const lent: Int32Array[] = [];
  for (let mark = 1; mark <= 2000; mark++) {
    const grid = lendGrid(Int32Array, 1 + Math.floor(random.next() * 50_000));
    lent.push(grid.fill(mark));
    if (random.next() < 0.4) continue;
    const [back] = lent.splice(Math.floor(random.next() * lent.length), 1);
    assert.ok(back[0] > 0 && back.every((number) => number === back[0]));
    takeBack(back.fill(0));
  }
  takeBack(...lent);
  assert.equal(lendGrid(Uint8Array, reserve).length, reserve);
  assert.equal(reservedBytes(), reserve, "one gap as large as all");
  takeAllBack();
});
