import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import type { Point } from "../core/geometry.js";
import type { Island } from "../core/world/island.js";
import type { Polygon } from "../landscape/landmass/landmass.js";
import type { RiverIndex } from "../landscape/rivers/river-index.js";
import { landAt, landNameAt, ownsPoint, setLandShapes } from "./land-queries.js";

function square(x0: number, y0: number, side: number): Polygon {
  return [
    { x: x0, y: y0 },
    { x: x0 + side, y: y0 },
    { x: x0 + side, y: y0 + side },
    { x: x0, y: y0 + side },
  ];
}

/** A river along x = 50, ten units wide. */
const river = { empty: false, covers: ({ x }: Point) => Math.abs(x - 50) < 5 } as unknown as RiverIndex;

beforeEach(() => {
  const sector = {
    name: "Kestrel",
    points: square(0, 0, 100),
    riverIndex: null,
    landmass: { riverIndex: river },
  };
  const islet = { name: "", points: square(200, 0, 10), riverIndex: null, landmass: null };
  const noOutline = { name: "Nowhere", points: [], riverIndex: null, landmass: null };
  setLandShapes([sector, islet, noOutline] as unknown as Island[]);
});

test("a river is water, yet its sector's land", () => {
  assert.equal(landAt(20, 50), true);
  assert.equal(landAt(50, 50), false);
  assert.equal(landNameAt({ x: 50, y: 50 }), "Kestrel");
});

test("an islet without a name is land, the sea is nobody's", () => {
  assert.equal(landAt(205, 5), true);
  assert.equal(landNameAt({ x: 205, y: 5 }), null);
  assert.equal(landAt(150, 5), false);
  assert.equal(landNameAt({ x: 150, y: 5 }), null);
});

test("both neighbours own a point on their common border, whichever way their cells run", () => {
  const west = { cell: square(0, 0, 100) };
  const east = { cell: square(100, 0, 100).reverse() };
  assert.deepEqual([ownsPoint(west, { x: 100, y: 40 }), ownsPoint(east, { x: 100, y: 40 })], [true, true]);
  assert.deepEqual([ownsPoint(west, { x: 101, y: 40 }), ownsPoint(east, { x: 101, y: 40 })], [false, true]);
  assert.equal(ownsPoint({ cell: null }, { x: 9999, y: 9999 }), true);
});
