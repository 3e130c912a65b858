import assert from "node:assert/strict";
import { test } from "node:test";
import { quadMatrix } from "./quad-matrix.js";

test("a box laid onto a quadrilateral has its corners there", () => {
  const quad = [
    [352.7, 94.3],
    [1658.4, 73.9],
    [1667.1, 938.7],
    [277.3, 891.6],
  ] as const;
  const m = quadMatrix(1440, 900, quad);
  const corners = [
    [0, 0],
    [1440, 0],
    [1440, 900],
    [0, 900],
  ];
  corners.forEach(([x, y], i) => {
    const w = m[3] * x + m[7] * y + m[15];
    assert.ok(Math.abs((m[0] * x + m[4] * y + m[12]) / w - quad[i][0]) < 1e-9);
    assert.ok(Math.abs((m[1] * x + m[5] * y + m[13]) / w - quad[i][1]) < 1e-9);
  });
});
