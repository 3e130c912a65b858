/*
 * Checks how patrol circles are moved clear of land, by fitting plain boats against square
 * islands. The land shapes are state that the tests share: one island is laid down before each
 * test, and a test that needs other land sets it before it fits a boat.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { away } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import type { Vessel } from "../../core/world/world-target.js";
import { insideShore, setLandShapes } from "../../world/land-queries.js";
import { fitSeaPatrol } from "./patrol-fit.js";

function land(x: number, y: number, half: number): Island {
  const points = [
    { x: x - half, y: y - half },
    { x: x + half, y: y - half },
    { x: x + half, y: y + half },
    { x: x - half, y: y + half },
  ];
  return { name: "", points, riverIndex: null, landmass: null } as unknown as Island;
}

/**
 * It starts on its circle and without patrolFitted, so that the first fit takes effect.
 */
function boat(patrolRadius: number): Vessel {
  return { type: "boat", x: 0, y: -patrolRadius, islandCenterX: 0, islandCenterY: 0, patrolRadius } as Vessel;
}

/** An island due east of the circle's centre. */
beforeEach(() => setLandShapes([land(12_000, 0, 1500)]));

// Eight steps out put the inner ring at 15,840 − 2,349 = 13,491, still on the island; nine put it
// at 13,971. Nine steps inward would clear it too, but outward is tried first.
test("a circle through an island moves out until it clears the coast, the boat keeping its bearing", () => {
  const cut = boat(12_000);
  fitSeaPatrol(cut);
  // Its shore reaches 13,500 units out and boats keep 2,349 from a coast; radii go in steps of 480.
  assert.equal(Math.round(cut.patrolRadius), 16_320);
  assert.ok(Math.abs(cut.x) < 1e-6 && Math.abs(cut.y + cut.patrolRadius) < 1e-6);

  const { patrolRadius } = cut;
  // With land everywhere a second fit would change the radius, if patrolFitted did not stop it.
  setLandShapes([land(0, 0, 50_000)]);
  fitSeaPatrol(cut);
  assert.equal(cut.patrolRadius, patrolRadius, "it is fitted once");
});

test("land on the outer edge of a circle's clearance counts, whatever the radius", () => {
  const margin = 700 * (60 / (40 * 0.44704));
  // The island begins half a unit inside the outer ring, at angle 0, which is always sampled; many
  // radii vary the rounding.
  for (let radius = 12_000; radius < 12_010; radius += 0.1) {
    setLandShapes([land(radius + margin + 0.5, 0, 1)]);
    const grazing = boat(radius);
    fitSeaPatrol(grazing);
    assert.notEqual(grazing.patrolRadius, radius);
  }
});

test("a boat with land all round holds its spot", () => {
  setLandShapes([land(0, 0, 50_000)]);
  const trapped = boat(3000);
  fitSeaPatrol(trapped);
  assert.deepEqual([trapped.patrolRadius, trapped.x, trapped.y], [0, 0, -3000]);
});

test("a boat whose own circle has no room patrols the nearest water that it can sail", () => {
  // A chain of islands east of it leaves no circle round its own clear, and its own spot lies on land.
  const chain = Array.from({ length: 12 }, (_, i) => land(900 * i, 0, 500));
  // Islands 1,000 wide, 900 apart, join into a bar from −500 to 10,400. The largest radius tried
  // is 3000 × 1.96 = 5,880, so each circle crosses it.
  setLandShapes([...chain, land(0, -3000, 1000)]);
  const stranded = boat(3000);
  fitSeaPatrol(stranded);
  const { x, y, islandCenterX, islandCenterY, patrolRadius } = stranded;
  assert.ok(
    patrolRadius > 0 && Math.abs(Math.hypot(x - islandCenterX, y - islandCenterY) - patrolRadius) < 1,
  );
  assert.ok(Math.hypot(x, y + 3000) < 8000);
  for (let angle = 0; angle < 6.3; angle += 0.1)
    assert.ok(
      !insideShore(
        islandCenterX + patrolRadius * Math.cos(angle),
        islandCenterY + patrolRadius * Math.sin(angle),
      ),
    );
});

test("boats that would begin in each other begin apart, each headed the way it goes round", () => {
  const boats = [1, -1, 1].map((patrolDir) => ({ ...boat(6000), patrolDir }) as Vessel);
  for (const each of boats) fitSeaPatrol(each, boats);
  for (const each of boats) {
    const { x, y, patrolDir, rotation = 0 } = each;
    assert.ok(boats.every((other) => other === each || away(other, each) > 1000));
    // This cross product is the whole radius, 6,000, when the hull points along the circle in its
    // sense, and negative when it points backwards.
    assert.ok(patrolDir * (x * Math.sin(rotation) - y * Math.cos(rotation)) > 5999);
  }
});
