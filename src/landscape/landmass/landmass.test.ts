/*
 * Builds outlines from fixed seeds, clips or partitions them, and checks the resulting geometry by
 * areas, signed distances and edge counts. The theatre size is shared module state that the
 * outline builders read when called, so a hook sets it before each test and outlines are built
 * only inside test bodies. Sector tests go through `buildLandmass`; the clipping and lake tests
 * call the polygon and lake helpers directly.
 */
import assert from "node:assert/strict";
import test, { afterEach, beforeEach } from "node:test";
import { setTheaterSize, THEATER_SIZE } from "../../core/constants.js";
import { buildLandmass } from "./build-landmass.js";
import { isLakeSlit, lakeDistance, lakeOutline, withLake } from "./lake.js";
import type { Polygon } from "./landmass.js";
import { bayOutline, coastOutline, interiorOutline } from "./outlines.js";
import { clipToConvex, convexDistance, pointInPolygon, polygonArea } from "./polygon.js";

// A small theatre shows the same faults in a fraction of the time.
beforeEach(() => setTheaterSize(100_000));
afterEach(() => setTheaterSize(400_000));

test("clipping keeps the shore's flags and doesn't mind which way the cell runs", () => {
  const land: Polygon = [
    { x: 0, y: 0, coast: true },
    { x: 10, y: 0, coast: true },
    { x: 10, y: 10 },
    { x: 0, y: 10 },
  ];
  const cell = [
    { x: -5, y: -5 },
    { x: 4, y: -5 },
    { x: 4, y: 20 },
    { x: -5, y: 20 },
  ];
  for (const convex of [cell, cell.toReversed()]) {
    const part = clipToConvex(land, convex);
    // The cell covers x from -5 to 4, so a 4 by 10 strip of the square remains; `Math.abs` drops
    // the sign that depends on running direction.
    assert.equal(Math.abs(polygonArea(part)), 40);
    assert.ok(part.includes(land[0]) && part.includes(land[3]));
    // Only (0, 0) keeps its flag: (10, 0) is cut away, and the new corner at (4, 0) is made
    // without one.
    assert.equal(part.filter((vertex) => vertex.coast).length, 1);
    assert.equal(convexDistance(0, 0, convex), 4);
    // Three units past the edge at x = 4, hence negative.
    assert.equal(convexDistance(7, 0, convex), -3);
  }
  assert.deepEqual(
    clipToConvex(
      land,
      cell.map(({ x, y }) => ({ x: x + 100, y })),
    ),
    [],
  );
});

test("the lake is a hole in the land, joined to its edge by a slit that is no shore", () => {
  // Overrides the hook's size with the lake's reference size, so its radii are unscaled.
  setTheaterSize(245_650);
  const lake = lakeOutline("alpha");
  const outline = withLake(
    coastOutline("alpha", 1, () => 22_000, 8000),
    lake,
  );
  assert.ok(!pointInPolygon(lake.cx, lake.cy, outline));
  // Ten units either side of the slit must both be land, since the slit has no width.
  assert.ok(pointInPolygon(lake.x1 + 5000, lake.slitY + 10, outline));
  assert.ok(pointInPolygon(lake.x1 + 5000, lake.slitY - 10, outline));
  assert.ok(lakeDistance(lake, lake.cx, lake.cy) < -10_000);
  // The map's corner is farther than 3000 from the lake's box, so `reach` itself comes back.
  assert.equal(lakeDistance(lake, 0, 0, 3000), 3000);
  const edges = outline.map((vertex, i) => [vertex, outline[(i + 1) % outline.length]] as const);
  // The slit is walked once in and once out.
  assert.equal(edges.filter(([a, b]) => isLakeSlit(a, b, lake)).length, 2);
  // The ring ends on a copy of its start that keeps the `lake` flag, so n shore points give n
  // edges.
  assert.equal(edges.filter(([a, b]) => a.lake && b.lake).length, lake.pts.length);
});

test("every piece of the map's land belongs to one sector's tile or to an outer piece", () => {
  const outlines: [string, Polygon][] = [
    ["coast", coastOutline("bravo", -1, (y) => 60_000 + y / 20, 5000)],
    ["interior", interiorOutline()],
    ["bay", bayOutline("bravo", 1).outline],
  ];
  for (const [name, outline] of outlines) {
    const { sectors, outer, grid } = buildLandmass("bravo", outline, 0, { count: 10 });
    assert.equal(sectors.length, 10, name);
    const cells = [...sectors.flatMap((sector) => sector.tiles), ...outer].map((piece) => piece.cell);
    for (let cell = 0; cell < grid.land.length; cell += 7) {
      const x = grid.x0 + ((cell % grid.G) + 0.5) * grid.cs;
      const y = grid.y0 + (Math.floor(cell / grid.G) + 0.5) * grid.cs;
      const isOnMap = Math.min(x, y, THEATER_SIZE - x, THEATER_SIZE - y) > 0;
      if (!grid.land[cell] || !isOnMap) continue;
      // Strictly inside only: a point on a shared border would count for neither piece.
      const owners = cells.filter((owner) => convexDistance(x, y, owner) > 0.001);
      assert.equal(owners.length, 1, `${name} at ${x}, ${y}`);
    }
  }
});

test("land too small for a sector is still built, and no two sectors share a site", () => {
  // Many sites on few cells.
  const outline: Polygon = [
    { x: 50_000, y: 50_000, coast: true },
    { x: 62_000, y: 50_000, coast: true },
    { x: 62_000, y: 61_000, coast: true },
    { x: 50_000, y: 61_000, coast: true },
  ];
  for (let seed = 0; seed < 20; seed++) {
    const { sectors, outer } = buildLandmass(`sites${seed}`, outline, 0, { count: 12 });
    const pieces = [...sectors, ...outer];
    const area = pieces.reduce((sum, piece) => sum + piece.area, 0);
    // The pieces must add up to the whole 12,000 by 11,000 rectangle, within one square unit.
    assert.ok(Math.abs(area - 12_000 * 11_000) < 1, `seed ${seed}: ${area}`);
    assert.equal(new Set(pieces.map(({ x, y }) => `${x} ${y}`)).size, pieces.length);
  }
});
