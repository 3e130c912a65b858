/*
 * Checks which road `joinRoad` picks and whom it leaves alone, on one piece put into the shared
 * `builtIslands` list and cleared from it at the end.
 */
import assert from "node:assert/strict";
import test from "node:test";
import type { LandUnit, VehicleKey } from "../../core/world/world-target.js";
import type { Road, TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands } from "../../world/index.js";
import { joinRoad } from "./join-road.js";

test("a vehicle joins the nearest road in reach; a track is one for jeeps first", () => {
  // Points count from the piece's middle at x 1000: the track lies at 3000 in the world, the
  // street at -1500.
  const road = (kind: Road["kind"], x: number): Road => ({ kind, pts: [x, 0, x, 500] });
  const roads = [road("taxiway", 10), road("track", 2000), road("street", -2500)];
  const terrain: Partial<TerrainData> = { roads };
  const piece = { name: "KEY", x: 1000, y: 0, cell: null, terrain } as TerrainPiece;
  builtIslands.push(piece);
  const join = (vehicle: VehicleKey, x: number, more: Partial<LandUnit> = {}): LandUnit => {
    const unit = { vehicle, x, y: 0, home: "KEY", ...more } as LandUnit;
    joinRoad(unit);
    return unit;
  };
  const jeep = join("jeep", 1000);
  assert.deepEqual([jeep.x, jeep.heading, jeep.road], [3000, Math.PI / 2, 1]);
  // For a truck the track's 2000 count as 4000, beyond reach, so the street 2500 away wins.
  assert.equal(join("gun_truck", 1000).x, -1500);
  // 1501 from the track, doubled, is 3002: just out of reach.
  assert.deepEqual([join("gun_truck", 4501).x, join("gun_truck", 4501).noRoad], [4501, true]);
  assert.equal(join("jeep", 1000, { parked: true }).x, 1000);
  assert.equal(join("jeep", 1000, { moved: true }).x, 1000, "on its way it doesn't jump");
  assert.equal(join("jeep", 1000, { goal: { x: 0, y: 0 } }).x, 1000);
  // No piece matches its home, so `noRoad` stays unset and a later call can search.
  assert.equal(join("jeep", 1000, { home: "ELSEWHERE" }).noRoad, undefined);
  builtIslands.length = 0;
});
