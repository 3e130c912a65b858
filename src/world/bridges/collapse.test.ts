import assert from "node:assert/strict";
import { test } from "node:test";
import { passWarTime } from "../../core/time/clock.js";
import type { BridgeTarget } from "../../core/world/world-target.js";
import { bridgeLayout } from "./bridge-layout.js";
import { collapseBridge, collapseOf } from "./collapse.js";

/** Five spans of 200 world units, eastward from (0, 0): the road's width makes the spans that long. */
function bridge(state: Partial<BridgeTarget> = {}): BridgeTarget {
  const half = ((200 / (16 * 4.5)) * 9 - 1.2) * 2.25;
  return { x: 500, y: 0, ax: 0, ay: 0, bx: 1000, by: 0, hw: half, alive: true, ...state } as BridgeTarget;
}

test("the spans nearest the hit fall one after another, tipping towards it", () => {
  passWarTime(5000);
  const cases: [x: number, falls: [span: number, start: number, toward: number][]][] = [
    [
      50,
      [
        [0, 5000, -1],
        [1, 5260, -1],
      ],
    ],
    [0, [[0, 5000, -1]]],
    [
      500,
      [
        [2, 5000, 1],
        [1, 5260, 1],
        [3, 5520, -1],
      ],
    ],
  ];
  for (const [x, falls] of cases) {
    const hit = bridge({ lastHit: { x, y: 0 } });
    assert.equal(bridgeLayout(hit).spans.length, 5);
    assert.equal(collapseOf(hit), null, "it stands until it is brought down");
    collapseBridge(hit);
    const fallen = [...collapseOf(hit)!].map(([span, { t0, toward }]) => [span, t0, toward]);
    assert.deepEqual(fallen, falls, `hit at ${x}`);
  }
});

test("a bridge that the save knows as destroyed lies in the river from its middle on", () => {
  const spans = [...collapseOf(bridge({ alive: false }))!];
  assert.deepEqual(
    spans.map(([span]) => span),
    [2, 1, 3],
  );
  assert.ok(spans.every(([, { landed }]) => landed));
});
