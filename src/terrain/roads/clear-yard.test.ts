import assert from "node:assert/strict";
import { test } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { Road } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { roadsPastYards } from "./clear-yard.js";

test("a street through the drone factory ends before its yard on either side; others stay as they are", () => {
  loadGameData();
  const factory = { type: "drone_factory", x: 50_000, y: 40_000, rot: 0 };
  const piece = { x: 50_000, y: 40_000, structures: [factory] } as unknown as TerrainPiece;
  const half = (compoundSprites.layouts.drone_factory!.pad!.w / 2) * COMPOUND_UPM;
  const through: Road = { kind: "street", pts: [-3000, 0, 3000, 0] };
  const past: Road = { kind: "street", pts: [-3000, 2500, 0, 2500, 3000, 2600] };
  const [west, east, ...others] = roadsPastYards(piece, [through, past]);
  assert.deepEqual(others, [past]);
  const inner = [west.pts[west.pts.length - 2], east.pts[0]];
  for (const x of inner) assert.ok(Math.abs(x) > half && Math.abs(x) < half + 60, `${x}, yard to ${half}`);
  assert.deepEqual([west.pts[0], east.pts[east.pts.length - 2]], [-3000, 3000]);
});
