import assert from "node:assert/strict";
import { test } from "node:test";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { Buildings, buildingAt, typeNumber } from "./buildings.js";
import { openStreets } from "./open-streets.js";
import { forgetRoads, isByRoad, listSegment } from "./roadsides.js";

test("a house across a street makes way for it, in its own place of the list", () => {
  const buildings = new Buildings();
  const places = [0, 500, 1000];
  for (const x of places) buildings.add(buildingAt({ x, y: 0 }, typeNumber("postwar_slab"), 0));
  // Past the first, 15 units beside the second's middle, and none near the third.
  const { ux, uy, nx, ny } = buildings.at(0);
  forgetRoads();
  for (const [x, aside] of [
    [0, 60],
    [500, 15],
  ]) {
    const [px, py] = [x + ux * aside, uy * aside];
    listSegment([px - 200 * nx, py - 200 * ny, px + 200 * nx, py + 200 * ny], 0, 11);
  }
  const before = places.map((_, b) => buildings.at(b));
  finishNow(openStreets(buildings));
  assert.equal(buildings.count, 3);
  assert.deepEqual(buildings.at(0), before[0]);
  assert.deepEqual(buildings.at(2), before[2]);
  const { x, y, hu, hn } = buildings.at(1);
  assert.ok(hu < before[1].hu);
  for (let share = -1; share <= 1; share += 0.1)
    for (const deep of [-1, 0, 1])
      assert.ok(
        !isByRoad({ x: x + ux * hu * share + nx * hn * deep, y: y + uy * hu * share + ny * hn * deep }, 0),
      );
});
