import assert from "node:assert/strict";
import test, { before, beforeEach } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import { setTheaterSize, THEATER_SIZE } from "../../core/constants.js";
import type { Island } from "../../core/world/island.js";
import type { Compound, CompoundType, LandUnit, VehicleKey } from "../../core/world/world-target.js";
import { buildCompound, newCompound, newVehicle } from "../../enemy/index.js";
import { sectorTargets } from "../sector-targets.js";
import { settleClearedSectors } from "./cleared-sectors.js";
import { capMission1Radar, easeMission1 } from "./mission1.js";
import { motorPoolsNewSortie } from "./new-sortie.js";
import { rampMission2, rampZones } from "./sector-strength.js";
import { setPushCorner, zoneTargets } from "./zones.js";

const NONE: ReadonlySet<string> = new Set();

before(loadGameData);
beforeEach(() => {
  Object.assign(gameState, newGameState(), { seed: "test", sectorsCleared: [] });
  setTheaterSize(245_650);
});

function compound(island: string, type: CompoundType, number: number): Compound {
  const structure = newCompound(type, `${island}-${type}-${number}`, 0, 0, 0, NONE);
  buildCompound(structure, NONE);
  return structure;
}

/** An island with SAM sites, jeeps and compounds. */
function island(name: string, x: number, y: number, sams = 0, jeeps = 0, types: CompoundType[] = []): Island {
  const unit = (key: VehicleKey, id: string): LandUnit => newVehicle(key, id, name, { x, y }, 0, NONE);
  const made: Partial<Island> = {
    name,
    x,
    y,
    ease: 4,
    ease2: true,
    zoned: true,
    groundTargets: Array.from({ length: jeeps }, (_, i) => unit("jeep", `${name}-jeep-${i + 1}`)),
    samSites: Array.from({ length: sams }, (_, i) => unit("sam_truck", `${name}-sam-${i + 1}`)),
    seaTargets: [],
    airTargets: [],
    structures: types.map((type, i) => compound(name, type, i + 1)),
  };
  return made as Island;
}

test("zones grow from mission to mission as the difficulty's last island did", () => {
  // Mission 2's bands, from the south-west to the north-east.
  const places = [0, 0.35, 0.5, 0.7, 1].map((u) => [u * THEATER_SIZE, (1 - u) * THEATER_SIZE] as const);
  const expected = {
    ensign: ["17/5/10", "19/5/11", "21/6/12", "23/7/13", "25/7/14"],
    lieutenant: ["24/12/10", "27/14/11", "30/15/12", "33/17/13", "36/18/14"],
    ace: ["54/22/7", "61/24/8", "68/27/9", "75/30/10", "82/32/11"],
  };
  const at = (x: number, y: number): string => Object.values(zoneTargets(x, y)).join("/");
  for (const difficulty of ["ensign", "lieutenant", "ace"] as const) {
    Object.assign(gameState, { difficulty, mission: 2 });
    assert.deepEqual(
      places.map(([x, y]) => at(x, y)),
      expected[difficulty],
    );
  }
  gameState.mission = 4;
  setPushCorner("test", "bay", 1);
  const last = (difficulty: typeof gameState.difficulty): string => {
    gameState.difficulty = difficulty;
    return at(0, 0);
  };
  assert.deepEqual(["36/10/21", "52/26/21", "118/47/16"], [last("ensign"), last("lieutenant"), last("ace")]);
});

test("mission 1's radar threats grow from none in the south", () => {
  const caps = (count: number): number[] => {
    const islands = Array.from({ length: count }, (_, i) => island(`I${i}`, 0, -i, 9));
    capMission1Radar(islands);
    return islands.map((each) => each.samSites.length);
  };
  assert.deepEqual(caps(3), [0, 0, 6]);
  assert.deepEqual(caps(4), [0, 0, 6, 6]);
  assert.deepEqual(caps(6), [0, 0, 4, 5, 6, 6]);
  assert.deepEqual(caps(8), [0, 0, 3, 3, 4, 5, 6, 6]);
});

test("mission 1's islands lose units of every kind, but not a lone compound worth far more than a quarter", () => {
  const easy = island("EASY", 0, 0, 0, 10, ["supply_depot"]);
  easy.groundTargets.push(newVehicle("jeep", "EASY-xjeep-1", "EASY", easy, 0, NONE));
  easeMission1(easy, 1);
  const ids = easy.groundTargets.map((unit) => unit.id);
  assert.deepEqual(ids, [...[1, 2, 3, 4, 5, 6, 7].map((n) => `EASY-jeep-${n}`), "EASY-xjeep-1"]);
  assert.equal(easy.structures.length, 1);
  const rich = island("RICH", 0, 0, 0, 0, ["supply_depot", "supply_depot", "supply_depot", "supply_depot"]);
  easeMission1(rich, 1);
  assert.deepEqual(
    rich.structures.map(({ id }) => id),
    [1, 2, 3].map((n) => `RICH-supply_depot-${n}`),
  );
});

test("a sector over its zone's numbers loses the spare ones, and keeps its first port", () => {
  Object.assign(gameState, { mission: 2 });
  const depots = Array<CompoundType>(14).fill("supply_depot");
  const sector = island("SECTOR", 0, THEATER_SIZE, 20, 30, ["marina", "marina", "city_hq", ...depots]);
  rampZones([sector]);
  const wanted = zoneTargets(sector.x, sector.y);
  assert.equal(sector.structures.length, wanted.compounds);
  assert.deepEqual(
    sector.structures.filter(({ type }) => type === "marina").map(({ id }) => id),
    ["SECTOR-marina-1"],
  );
  assert.equal(sector.groundTargets.length, wanted.ground);
  const launchers = sector.structures.flatMap(({ parts }) => parts).filter(({ role }) => role === "sam");
  assert.equal(sector.samSites.length + launchers.length, wanted.sams);
});

test("mission 2 keeps one command bunker, in its last sector, and no radar in the first three", () => {
  gameState.mission = 2;
  const types: CompoundType[] = ["command_bunker", "radar_station"];
  const sectors = [40, 10, 30, 20, 50].map((x) => island(`X${x}`, x, x === 40 ? -100 : 0, 0, 0, types));
  rampMission2(sectors);
  const having = (type: CompoundType): string[] =>
    sectors.filter(({ structures }) => structures.some((each) => each.type === type)).map(({ name }) => name);
  assert.deepEqual(having("command_bunker"), ["X40"]);
  assert.deepEqual(having("radar_station"), ["X40", "X50"]);
});

test("won sectors are emptied; an old save counts as won what is mostly destroyed", () => {
  const [secured, mostly, barely] = ["SECURED", "MOSTLY", "BARELY"].map((name) => island(name, 0, 0, 0, 10));
  gameState.sectorsSecured = ["SECURED"];
  gameState.sectorsCleared = null;
  gameState.destroyedTargets = [1, 2, 3, 4, 5, 6].map((n) => `MOSTLY-jeep-${n}`);
  gameState.destroyedTargets.push("BARELY-jeep-1");
  settleClearedSectors([secured, mostly, barely]);
  assert.deepEqual(gameState.sectorsCleared, ["MOSTLY"]);
  assert.ok([secured, mostly].flatMap(sectorTargets).every((target) => !target.alive && target.preDestroyed));
  assert.ok(barely.groundTargets.every((unit) => unit.alive));
  assert.equal(new Set(gameState.destroyedTargets).size, 21);
});

test("each standing motor pool replaces one lost vehicle a sortie", () => {
  const sector = island("SECTOR", 0, 0, 0, 4, ["motor_pool", "motor_pool"]);
  const tank = { ...sector.groundTargets[0], id: "SECTOR-ground-1", vehicle: undefined, alive: false };
  sector.groundTargets.push(tank);
  motorPoolsNewSortie({ islands: [sector] });
  assert.equal(sector.groundTargets.length, 5);
  for (const unit of sector.groundTargets.slice(0, 3)) unit.alive = false;
  motorPoolsNewSortie({ islands: [sector] });
  motorPoolsNewSortie({ islands: [sector] });
  motorPoolsNewSortie({ islands: [sector] });
  const records = gameState.reinforcements ?? [];
  assert.deepEqual(
    records.map((record) => record.for),
    ["SECTOR-jeep-1", "SECTOR-jeep-2", "SECTOR-jeep-3"],
  );
  const spots = new Set(records.map(({ x, y }) => `${Math.round(x)},${Math.round(y)}`));
  assert.equal(spots.size, 3);
});
