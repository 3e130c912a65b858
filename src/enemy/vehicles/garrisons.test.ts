/*
 * Puts made-up islands through the counting, making and stationing of vehicles. Units from
 * `spawnVehicles` go straight into `assignGarrisons` or `townGarrison`, which change them in
 * place, so the checks read the same array afterwards. Seeded generators make each run draw the
 * same spots.
 */
import assert from "node:assert/strict";
import test from "node:test";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import type { Compound, LandUnit } from "../../core/world/world-target.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { setLandShapes } from "../../world/land-queries.js";
import { assignGarrisons, townGarrison } from "./garrisons.js";
import { spawnVehicles, vehicleCounts } from "./spawn-vehicles.js";

const NONE: ReadonlySet<string> = new Set();

test("islands have vehicles by zone and size", () => {
  // Zone, large, medium, then the counts in the order of the table's keys. Zone 3, large: 3, 2, 3,
  // 2 and 1.4 times 1.5 round to 5, 3, 5, 3 and 2.
  const rows: [number, boolean, boolean, number[]][] = [
    [1, true, false, [3, 3, 2]],
    [1, false, true, [2, 2, 1]],
    [1, false, false, [1, 1, 1]],
    [2, true, false, [3, 3, 3, 2, 1]],
    [2, false, false, [1, 1, 1, 1, 0]],
    [3, true, false, [5, 3, 5, 3, 2]],
    [4, true, false, [5, 5, 5, 5, 3]],
    [4, false, false, [2, 2, 2, 2, 1]],
  ];
  for (const [zone, large, medium, expected] of rows)
    assert.deepEqual(Object.values(vehicleCounts(zone, large, medium)), expected);
});

test("a vehicle without a spot leaves its number unused", () => {
  const units: LandUnit[] = [];
  let asked = 0;
  // The second draw finds no spot, so number 2 is skipped and not handed on to the third jeep.
  const place = (): { x: number; y: number } | null => (++asked === 2 ? null : { x: asked, y: 0 });
  // The id must carry the tag "z" to match; a destroyed vehicle is still made, but dead.
  const lost = new Set(["KEY-zjeep-3"]);
  spawnVehicles(units, "KEY", { jeep: 3 }, new SeededRandom("v"), place, lost, "z");
  assert.deepEqual(
    units.map((unit) => unit.id),
    ["KEY-zjeep-1", "KEY-zjeep-3"],
  );
  assert.deepEqual(
    units.map((unit) => unit.alive),
    [true, false],
  );
});

test("three units patrol, some park round each compound, the rest belong to the towns", () => {
  const units: LandUnit[] = [];
  // No tank among these 26, so only the first supply truck and the first gun truck go on patrol.
  const counts = { jeep: 20, supply_truck: 3, gun_truck: 3 };
  spawnVehicles(units, "KEY", counts, new SeededRandom("v"), () => ({ x: 0, y: 0 }), NONE);
  const depot = { x: 50_000, y: 0 } as Compound;
  const unplaced = { x: 90_000, y: 0, unplaced: true } as Compound;
  assignGarrisons(units, [depot, unplaced], [], new SeededRandom("g"), (_x, y) => y > 0);
  assert.deepEqual(
    units.filter((unit) => unit.garrison === "patrol").map((unit) => unit.vehicle),
    ["supply_truck", "gun_truck"],
  );
  const parked = units.filter((unit) => unit.parked);
  // One placed compound has room for three; the unplaced one must draw nobody.
  assert.equal(parked.length, 3);
  for (const unit of parked) {
    const away = Math.hypot(unit.x - depot.x, unit.y);
    assert.ok(away >= 470 && away <= 590 && unit.y > 0);
  }
  // Two on patrol and three parked leave 21 of 26.
  assert.equal(units.filter((unit) => unit.garrison === "town").length, units.length - 5);
});

test("a built piece takes the town's units in, once, and leaves those under orders where they are", () => {
  const corner = (x: number, y: number): { x: number; y: number } => ({ x, y });
  const units: LandUnit[] = [];
  const at = { x: 9000, y: 9000 };
  spawnVehicles(units, "KEY", { jeep: 3 }, new SeededRandom("v"), () => at, NONE);
  // Without `vehicle` it counts as a tank, which settles at the town's edge.
  units.push({ ...units[0], id: "KEY-ground-1", vehicle: undefined });
  for (const unit of units) unit.garrison = "town";
  units[2].moved = true;
  const made: Partial<Island> = {
    name: "KEY",
    x: 5000,
    y: 5000,
    points: [corner(0, 0), corner(10_000, 0), corner(10_000, 10_000), corner(0, 10_000)],
    groundTargets: units,
    airports: [],
    cell: null,
    landmass: null,
  };
  const island = made as Island;
  // Must come before `townGarrison`, which tests each spot for land and ownership.
  setLandShapes([island]);
  const town: Partial<TerrainData> = { sites: [{ kind: "town", x: -2000, y: 1000, r: 500, angle: 0 }] };
  townGarrison(island, town as TerrainData);
  const away = units.map((unit) => Math.hypot(unit.x - 3000, unit.y - 6000));
  // The town's middle is at 5000 - 2000 and 5000 + 1000. With r 500, vehicles stand within 0.6 of
  // it, 300, and the tank between 1.1 and 1.4, 550 to 700.
  assert.ok(away[0] <= 300 && away[1] <= 300 && away[3] >= 550 && away[3] <= 700);
  assert.deepEqual([units[2].x, units[2].townPlaced], [9000, undefined]);
  // The leash is 500 * 1.3 + 250.
  assert.deepEqual(units[0].leash, { x: 3000, y: 6000, r: 900 });
  const { x } = units[0];
  townGarrison(island, town as TerrainData);
  assert.equal(units[0].x, x);
});
