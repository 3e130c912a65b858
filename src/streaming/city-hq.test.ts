/*
 * Checks that placeHQ gives a sector's waiting headquarters and drone factory to one piece, and
 * where on it they stand. Each test starts from a fresh sector of two square pieces and hands
 * placeHQ hand-made terrain, or none. The target list is shared by the whole program, so it is
 * emptied and refilled before each test.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import type { Island } from "../core/world/island.js";
import { worldTargets } from "../core/world/world-lists.js";
import type { Compound } from "../core/world/world-target.js";
import type { TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { placeHQ } from "./city-hq.js";

function compound(type: "city_hq" | "drone_factory"): Compound {
  return { type, unplaced: true, x: 0, y: 0, parts: [{ type: "part" }], decor: [] } as unknown as Compound;
}

function piece(x: number, side: number): TerrainPiece {
  const points = [
    { x, y: 0 },
    { x: x + side, y: 0 },
    { x: x + side, y: side },
    { x, y: side },
  ];
  return { x, y: 0, points, structures: [] } as unknown as TerrainPiece;
}

/** Land that rises to the north-west: its coast distance grows that way. */
function terrain(sites: Partial<TerrainData["sites"][number]>[]): TerrainData {
  const size = 4;
  // The values run from 0 in the first cell to -6 in the last. With cells 1,000 apart from -1,000,
  // the grid reaches 2,000 both ways, so all four factory sites lie on it.
  const sd = Float32Array.from({ length: size * size }, (_, i) => -(i % size) - Math.floor(i / size));
  return {
    W: size,
    H: size,
    texel: 1000,
    ox: -1000,
    oy: -1000,
    sd,
    sites,
    citySite: null,
  } as unknown as TerrainData;
}

const town = { kind: "town" as const, x: 500, y: 400, angle: 0 };
let small: TerrainPiece;
let large: TerrainPiece;
let headquarters: Compound;
let factory: Compound;

beforeEach(() => {
  small = piece(0, 100);
  large = piece(10_000, 200);
  headquarters = compound("city_hq");
  factory = compound("drone_factory");
  const sector = { pieces: [small, large], structures: [headquarters, factory] } as unknown as Island;
  small.sector = sector;
  large.sector = sector;
  worldTargets.length = 0;
  // Parts join the targets only for a compound that is already listed, so both must be here first.
  worldTargets.push(headquarters, factory);
});

test("the headquarters goes to the sector's largest piece, whichever is built first", () => {
  placeHQ(small, terrain([town]));
  assert.ok(headquarters.unplaced);
  // The village comes first in the list but is passed over: x is 10,000 + 500.
  placeHQ(large, terrain([{ ...town, kind: "village", x: 0 }, town]));
  assert.deepEqual([headquarters.unplaced, headquarters.x, headquarters.y], [false, 10_500, 400]);
  assert.deepEqual(large.structures, [headquarters, factory]);
  assert.equal(worldTargets.length, 4, "their parts can be hit now");
});

test("the drone factory stands on the most inland of the city's diagonals", () => {
  placeHQ(large, terrain([town]));
  // About 707, which puts the factory at 9,793 and -307.
  const diagonal = 1000 * Math.SQRT1_2;
  assert.deepEqual(
    [factory.x, factory.y].map(Math.round),
    [10_500 - diagonal, 400 - diagonal].map(Math.round),
  );
});

test("a piece that could not be built has them at its centre, so that its sector can be cleared", () => {
  placeHQ(large, null);
  assert.deepEqual([headquarters.unplaced, headquarters.x, headquarters.y], [false, 10_000, 0]);
  assert.equal(factory.unplaced, false);
});
