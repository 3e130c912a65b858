import assert from "node:assert/strict";
import { test } from "node:test";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { hasNoPlace, isShaded } from "./steep-land.js";

/** A canyon along x: its floor between two walls, 100 world units a texel. */
function canyon(): TerrainData {
  const W = 60;
  const H = 60;
  const heights = Float32Array.from({ length: W * H }, (_, at) => {
    const row = Math.floor(at / W);
    return row > 20 && row < 40 ? -680 : 30;
  });
  return { W, H, texel: 100, ox: 0, oy: 0, heights } as unknown as TerrainData;
}

test("trees stand neither in a wall nor behind the rim that hides it, and in the shade of the northern wall", () => {
  const data = canyon();
  const cases: [name: string, y: number, height: number, noPlace: boolean, shaded: boolean][] = [
    ["on the land above", 1000, 30, false, false],
    ["in the northern wall", 2075, -320, true, true],
    ["at its foot", 2400, -680, false, true],
    ["on the sunny floor", 2950, -680, false, false],
    ["behind the southern rim", 3600, -680, true, false],
  ];
  for (const [name, y, height, noPlace, shaded] of cases) {
    const tree = { x: 3000, y, height };
    assert.deepEqual([hasNoPlace(data, tree), isShaded(data, tree)], [noPlace, shaded], name);
  }
});

test("no tree shows through a mountain wall's face from behind it", () => {
  const heights = Float32Array.from({ length: 3600 }, (_, at) => (Math.abs(at / 60 - 40) < 5 ? 1900 : 300));
  const data = { W: 60, H: 60, texel: 100, ox: 0, oy: 0, heights, treeTop: 440 } as unknown as TerrainData;
  const isBehind = (y: number): boolean => hasNoPlace(data, { x: 3000, y, height: 300 });
  assert.deepEqual([500, 2500, 5000].map(isBehind), [false, true, false]);
});
