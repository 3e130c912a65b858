/*
 * Runs the junction search on one or two hand-laid roads and reads the result straight from the
 * packed arrays that the ground's program gets. Each case goes through one helper, which finishes
 * both time-sliced jobs at once, segments first, since the search needs them.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { finishNow } from "../../core/time/time-sliced-job.js";
import type { Road, RoadTexture, TerrainData } from "../terrain-data.js";
import { dropJunctions, findJunctions, type Junctions } from "./junctions.js";
import { roadSegments } from "./road-segments.js";

const frame = { W: 100, H: 100, texel: 40, ox: -2000, oy: -2000 } as RoadTexture;

function junctionsOf(roads: Road[], deckSpans: TerrainData["deckSpans"] = []): Junctions {
  const data = { roads, deckSpans, brokenSpans: [] } as unknown as TerrainData;
  return finishNow(findJunctions(data, finishNow(roadSegments(data)), frame));
}

const main: Road = { kind: "main", pts: [-900, 0, 0, 0, 900, 0] };
const side: Road = { kind: "highway", pts: [0, 600, 0, 0] };

test("a road that ends on another makes a junction, and stops short of a narrower one's far side", () => {
  const { rows, count, cells, W } = junctionsOf([main, side]);
  assert.equal(count, 1);
  const [x, y, , segments] = rows;
  assert.deepEqual([x, y, segments], [0, 0, 3]);
  const ends = [0, 1, 2].map((s) => [...rows.slice(4 + 8 * s, 12 + 8 * s)]);
  const own = ends.find((numbers) => numbers[6] === 1)!;
  // Unshortened, this end would stay at y = 0, on the main road's middle; `shorten` draws it back
  // towards y = 600.
  assert.ok(own[3] > 0 && own[3] < 60, `it ends at ${own[3]}`);
  // The frame begins at -2000, so the origin is 2000 / 96 = 20.8 squares in: column and row 20.
  const square = Math.floor(2000 / 96);
  assert.equal(cells[4 * (square * W + square)], 1);
});

test("a road that leaves another at a flat angle is listed beside it until the texture can tell the two apart", () => {
  const flat: Road = { kind: "main", pts: [0, 0, 1500, 450] };
  const { rows, count } = junctionsOf([main, flat]);
  const size = rows.length / count;
  const places = Array.from({ length: count }, (_, n) => [...rows.slice(n * size, n * size + 3)]);
  // Half way between y = 0.3x and y = 0 runs y = 0.15x. Places come every 220 along the road, and
  // a reach of 165 less 50 leaves 115, just over half of that.
  for (let x = 0; x < 600; x += 20)
    assert.ok(
      places.some(([px, py, reach]) => Math.hypot(px - x, py - 0.15 * x) < reach - 50),
      `${x} is covered`,
    );
  assert.ok(Math.max(...places.map(([x]) => x)) < 900, "and no longer");
  const shared: Road = { kind: "main", pts: [0, 0, 900, 0] };
  assert.equal(junctionsOf([main, shared]).rows[2], 78, "two in one bed are one road");
});

test("a road's plain end, a gentle bend and whatever lies by a bridge stay with the texture", () => {
  const bend: Road = { kind: "main", pts: [-900, 500, 0, 500, 900, 700] };
  assert.equal(junctionsOf([bend]).count, 0);
  assert.equal(junctionsOf([{ kind: "main", pts: [-900, 500, 0, 500, 0, 900] }]).count, 1);
  // The deck is 100 from the junction, within 78 + 44 + 20 = 142.
  assert.equal(junctionsOf([main, side], [{ ax: 100, ay: 0, bx: 200, by: 0, hw: 20 }]).count, 0);
});

test("a cleared yard has no junction left", () => {
  const junctions = junctionsOf([main, side]);
  dropJunctions(junctions, (x, y) => Math.hypot(x, y) < 50);
  // The row stays in place; only its reach becomes 0.
  assert.equal(junctions.rows[2], 0);
});
