/*
 * Checks the words a sector's card shows, from the tally of living enemies up to the state line
 * that sums up the sector. Sectors are put together by hand from real vehicles and compounds,
 * which need the game data loaded first, and are cast to Island with just the fields these tests
 * touch. The campaign state is one shared object that the card reads, so it is reset before each
 * test.
 */
import assert from "node:assert/strict";
import test, { before, beforeEach } from "node:test";
import { loadGameData } from "../../../../tools/without-screen/game-data.js";
import { gameState, newGameState } from "../../../core/campaign/game-state.js";
import type { Island } from "../../../core/world/island.js";
import type {
  Compound,
  CompoundPart,
  EnemyFighter,
  LandUnit,
  VehicleKey,
} from "../../../core/world/world-target.js";
import { buildCompound, newCompound, newVehicle } from "../../../enemy/index.js";
import { islandRemaining } from "../../../theatre/index.js";
import { sectorDescription } from "./sector-card.js";

/**
 * Shared by every builder call here; being read-only, it can't carry anything from one test to the
 * next.
 */
const NONE: ReadonlySet<string> = new Set();
const fighter = { id: "KEY-fighter-1", alive: true } as EnemyFighter;

before(loadGameData);
// Object.assign fills the existing gameState instead of replacing it, because the modules under
// test hold the same object. Without the reset, the "KEY" secured in the last test could colour
// another.
beforeEach(() => {
  Object.assign(gameState, newGameState(), { sectorsCleared: [] });
});

function island(units: LandUnit[], structures: Compound[] = []): Island {
  const made: Partial<Island> = {
    name: "KEY",
    groundTargets: units,
    samSites: [],
    seaTargets: [],
    airTargets: [],
    structures,
  };
  return made as Island;
}

function vehicle(key: VehicleKey, number: number, x = 0): LandUnit {
  return newVehicle(key, `KEY-${key}-${number}`, "KEY", { x, y: 0 }, 0, NONE);
}

// The two fighters are the one in the shelter and the living one in its queue; the dead one in the
// queue is left out. The dead apc gets no line at all, rather than a line with a count of 0.
test("the order of battle counts what lives, one line a kind, in the order met", () => {
  const row = newCompound("airfield_shelters", "KEY-airfield_shelters-1", 0, 0, 0, NONE);
  buildCompound(row, NONE);
  const shelter = row.parts.find((part) => part.part === "has") as CompoundPart;
  shelter.fighter = fighter;
  shelter.queue = [fighter, { ...fighter, alive: false }];
  const factory = { ...newCompound("drone_factory", "KEY-drone_factory-1", 0, 0, 0, NONE), unplaced: true };
  // Without its vehicle the unit is counted as a tank. The same object stands twice in the list
  // below and counts twice, so units are not told apart by id.
  const tank = { ...vehicle("jeep", 9), vehicle: undefined };
  const units = [vehicle("supply_truck", 1), tank, tank, { ...vehicle("apc", 1), alive: false }];
  assert.deepEqual(islandRemaining(island(units, [row, factory])), [
    "2 fighters in shelters",
    "1 supply truck (unarmed)",
    "2 tanks",
    "1 row of aircraft shelters",
    "1 drone factory (not located yet: fly closer)",
  ]);
});

test("a sector's card tells its state", () => {
  const sector = Object.assign(island([vehicle("jeep", 1)]), {
    x: 51_400,
    y: 99_600,
    size: 7900,
    airports: [],
  });
  // Drops the grid, size and airfield lines and the blank one after them, leaving the state. It is
  // a function because the state changes between the checks.
  const state = (): string => sectorDescription(sector).split("\n").slice(4).join("\n");
  assert.equal(sectorDescription(sector).split("\n")[0], "Grid 51 NM E, 100 NM S");
  assert.equal(state(), "Estimated order of battle:\n• 1 jeep");
  sector.groundTargets[0].alive = false;
  assert.equal(state(), "Cleared: land at its airfield to secure it.");
  gameState.sectorsSecured = ["KEY"];
  assert.equal(state(), "Secured. Its airfield is open.");
});
