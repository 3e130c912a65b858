/*
 * Runs `leadRoundAirfields` on straight roads laid deliberately close to airports from
 * `makeAirport`. The plans hold only the piece's origin, its roads and the airports. Roads are in
 * the piece's coordinates and airports in the world's, so the origin is taken off when a road is
 * made and added again when it is checked.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { AIRPORT_HEADINGS } from "../../core/airfields/airfield-layouts.js";
import { AIRPORT_UPM } from "../../core/airfields/airfield-scales.js";
import { inAirport, makeAirport, runwayCoords, runwayPoint } from "../../core/airfields/airport-geometry.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { resample } from "../../landscape/index.js";
import type { Road } from "../terrain-data.js";
import type { RoadPlan } from "./road-plan.js";
import { leadRoundAirfields } from "./round-airfields.js";

test("a road over an airfield's corner is led round it, and others stay as they are", () => {
  const airport = makeAirport("AP1", 20_000, 10_000, 305);
  const [before, corner, after] = airport.footprint;
  const at = (a: typeof corner, share: number): number[] => [
    corner.x + (a.x - corner.x) * share - 15_000,
    corner.y + (a.y - corner.y) * share - 10_000,
  ];
  // It cuts the corner from 300 units outside one side to as much outside the next.
  const [ax, ay] = at(before, 0.2);
  const [bx, by] = at(after, 0.2);
  // t runs from -0.5 to 1.5 in steps of 0.05, so the road goes on by half the cut's length beyond
  // either side.
  const pts = Array.from({ length: 41 }, (_, i) => (i - 10) / 20).flatMap((t) => [
    ax + (bx - ax) * t,
    ay + (by - ay) * t,
  ]);
  const cutting: Road = { kind: "main", pts };
  const past: Road = { kind: "main", pts: pts.map((p) => p + 9000) };
  // A copy, so that a change made in place would show too.
  const unchanged = [...past.pts];
  const data = { wx: 15_000, wy: 10_000, roads: [cutting, past] };
  finishNow(leadRoundAirfields({ data, airports: [airport] } as unknown as RoadPlan));
  assert.deepEqual(past.pts, unchanged);
  // Comparing with `pts` works because the stage gives the road a new array and leaves the old one
  // alone.
  assert.deepEqual(
    [...cutting.pts.slice(0, 2), ...cutting.pts.slice(-2)],
    [...pts.slice(0, 2), ...pts.slice(-2)],
  );
  // The margin of 10 is smaller than the distance at which roads are led round, which leaves the
  // smoothed bend some play.
  for (let k = 0; k < cutting.pts.length; k += 2)
    assert.ok(!inAirport(airport, cutting.pts[k] + 15_000, cutting.pts[k + 1] + 10_000, 10));
});

test("a road to the gate keeps off the fence's corner beside it, whatever the runway's heading", () => {
  for (const heading of AIRPORT_HEADINGS) {
    const airport = makeAirport("AP1", 0, 0, heading);
    // Starts 330 m along, beyond the fence's reach, and within its width at 100 m across.
    const { x, y } = runwayPoint(airport, 330 * AIRPORT_UPM, 100 * AIRPORT_UPM);
    const road: Road = { kind: "main", pts: resample([x, y, airport.gate.x, airport.gate.y], 30) };
    const plan = { data: { wx: 0, wy: 0, roads: [road] }, airports: [airport] } as unknown as RoadPlan;
    finishNow(leadRoundAirfields(plan));
    // The fence is painted from 30 to 238 m to the runway's right, up to 306 and 296 m from its threshold.
    for (let k = 0; k < road.pts.length; k += 2) {
      const { along, cross } = runwayCoords(airport, road.pts[k], road.pts[k + 1]);
      const isBeside = cross > 30 * AIRPORT_UPM && cross < 238 * AIRPORT_UPM;
      // Only points level with the fence are limited: at 100 m across, 310 m along passes and 290
      // m fails.
      assert.ok(!isBeside || along > 300 * AIRPORT_UPM, `${heading}: over the fence at ${along}, ${cross}`);
    }
  }
});
