import assert from "node:assert/strict";
import { test } from "node:test";
import { finishNow } from "../../core/time/time-sliced-job.js";
import type { TerrainData } from "../terrain-data.js";
import { fromFarm, toFarm } from "./farm-layout.js";
import { isInParish, layParishes, PARISH, type Parish, parishIn } from "./parishes.js";

const W = 120;

/** Flat land round a village, with whatever roads. */
function farmland(roads: TerrainData["roads"]): TerrainData {
  const grid = { W, H: W, texel: 100, ox: -6000, oy: -6000, nox: 80_000, noy: 30_000 };
  const sites = [{ x: 0, y: 0, r: 700, kind: "village" }];
  return { ...grid, heights: new Float32Array(W * W), sites, roads } as unknown as TerrainData;
}

function parishesAt(data: TerrainData, gx: number, gy: number): Parish[] {
  const parishes = finishNow(layParishes(data));
  const found: Parish[] = [];
  for (let row = -1; row <= 1; row++)
    for (let column = -1; column <= 1; column++) {
      const parish = parishIn(parishes, Math.floor(gx / PARISH) + column, Math.floor(gy / PARISH) + row);
      if (isInParish(parishes, parish, gx, gy)) found.push(parish);
    }
  return found;
}

test("fields lie along the road that passes them", () => {
  for (const degrees of [10, 40, 75, 130]) {
    const dx = Math.cos((degrees * Math.PI) / 180);
    const dy = Math.sin((degrees * Math.PI) / 180);
    const pts = Array.from({ length: 41 }, (_, i) => [(i - 20) * 200 * dx, (i - 20) * 200 * dy]).flat();
    const [{ turn }] = parishesAt(farmland([{ kind: "main", pts }]), 80_000, 30_000);
    const off = ((turn * 180) / Math.PI - degrees + 225) % 90;
    assert.ok(Math.abs(off - 45) < 1, `${degrees}: ${off - 45} off`);
  }
});

test("every place belongs to one parish, and its farm units lead back to it", () => {
  const data = farmland([]);
  for (let gx = 76_000; gx < 84_000; gx += 730)
    for (let gy = 26_000; gy < 34_000; gy += 730) {
      const found = parishesAt(data, gx, gy);
      assert.equal(found.length, 1);
      const [backX, backY] = fromFarm(found[0], ...toFarm(found[0], gx, gy));
      assert.ok(Math.hypot(backX - gx, backY - gy) < 0.5);
    }
});
