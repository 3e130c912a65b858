import assert from "node:assert/strict";
import test from "node:test";
import { AIRPORT_HEADINGS } from "./airfield-layouts.js";
import {
  airportFootprintOffsets,
  airportSpriteParams,
  inAirport,
  makeAirport,
  runwayCoords,
  runwayNumber,
  runwayPoint,
} from "./airport-geometry.js";

test("every runway runs 300 m along its own landing heading, with its lights before the threshold", () => {
  for (const heading of AIRPORT_HEADINGS) {
    const airport = makeAirport("FIELD-AP1", 40_000, 70_000, heading);
    const end = runwayCoords(airport, airport.runwayEnd.x, airport.runwayEnd.y);
    assert.ok(Math.abs(end.along - 1755) < 1 && Math.abs(end.cross) < 1, `end of ${heading}`);
    airport.lights.forEach((light, i) => {
      const at = runwayCoords(airport, light.x, light.y);
      assert.ok(
        Math.abs(at.along + (30 + 12 * i) * 5.85) < 1 && Math.abs(at.cross) < 1,
        `light ${i} of ${heading}`,
      );
    });
    const back = runwayPoint(airport, 321, -54);
    const coords = runwayCoords(airport, back.x, back.y);
    assert.ok(Math.abs(coords.along - 321) < 1e-6 && Math.abs(coords.cross + 54) < 1e-6);
  }
});

test("the outline holds the runway but not the gate's road, and grows and shrinks by its margin", () => {
  for (const heading of AIRPORT_HEADINGS) {
    const airport = makeAirport("FIELD-AP1", 0, 0, heading);
    const { threshold, runwayEnd, footprint, gate, flat } = airport;
    assert.ok(inAirport(airport, threshold.x, threshold.y) && inAirport(airport, runwayEnd.x, runwayEnd.y));
    assert.ok(!inAirport(airport, gate.x, gate.y) && inAirport(airport, gate.x, gate.y, 150));
    const edge = { x: (footprint[0].x + footprint[1].x) / 2, y: (footprint[0].y + footprint[1].y) / 2 };
    assert.ok(inAirport(airport, edge.x, edge.y, 1e-6) && !inAirport(airport, edge.x, edge.y, -10));
    for (const corner of footprint)
      assert.ok(Math.hypot(corner.x - flat.x, corner.y - flat.y) <= flat.r + 1e-9);
  }
});

test("runways are numbered by their landing heading", () => {
  const numbers = [0, 360, ...AIRPORT_HEADINGS].map(runwayNumber);
  assert.deepEqual(numbers, ["36", "36", "31", "04", "10", "13", "22", "28"]);
});

test("a heading that was never modelled takes the first layout", () => {
  assert.equal(makeAirport("FIELD-AP1", 0, 0, 42).heading, 305);
  assert.equal(airportSpriteParams(42).alias, "airport-305");
  assert.deepEqual(airportFootprintOffsets(42), airportFootprintOffsets());
});
