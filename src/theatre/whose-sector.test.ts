import assert from "node:assert/strict";
import { test } from "node:test";
import type { Island } from "../core/world/island.js";
import type { Polygon } from "../landscape/landmass/landmass.js";
import { setLandShapes } from "../world/index.js";
import { theaterManager } from "./theater-manager.js";
import { sectorAt, whoseAirspace, whoseLand } from "./whose-sector.js";

const square = (x0: number, x1: number): Polygon => [
  { x: x0, y: 0 },
  { x: x1, y: 0 },
  { x: x1, y: 10_000 },
  { x: x0, y: 10_000 },
];

/** From west to east: the mainland's sector, whose cell reaches out to sea, a small island and a large one. */
const islands = [
  { name: "COAST", x: 5000, points: square(0, 10_000), cell: square(0, 20_000), landmass: {}, airports: [] },
  { name: "ROCK", x: 30_500, points: square(30_000, 31_000), size: 800, landmass: null, airports: [] },
  {
    name: "REEF",
    x: 36_000,
    points: square(32_000, 40_000),
    size: 6000,
    landmass: null,
    airports: [{ x: 36_000, y: 5000 }],
  },
].map((island) => ({ y: 5000, riverIndex: null, ...island })) as unknown as Island[];

test("on land there is one answer to whose a point is, at sea one for the land and one for the air", () => {
  theaterManager.islands = islands;
  setLandShapes(islands);
  const places: [x: number, on: string | null, land: string | null, air: string | null][] = [
    [9000, "COAST", "COAST", "COAST"],
    [15_000, null, "COAST", "REEF"],
    // Nearer, for its size, to the large island than to the small one that it lies on.
    [30_100, "ROCK", "ROCK", "ROCK"],
    [41_000, null, "REEF", "REEF"],
    [90_000, null, null, null],
  ];
  for (const [x, on, land, air] of places) {
    const at = { x, y: 5000 };
    const found = [sectorAt(at), whoseLand(at), whoseAirspace(at)].map((island) => island?.name ?? null);
    assert.deepEqual(found, [on, land, air], `x ${x}`);
  }
});
