import assert from "node:assert/strict";
import test, { before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre, theatreDigest } from "../../../tools/without-screen/theatre-digest.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { TheaterMode } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { compoundsOf } from "../../core/world/island.js";
import { pointInPolygon } from "../../landscape/index.js";
import { mapLake } from "../../world/index.js";
import { motorPoolsNewSortie } from "../balance/new-sortie.js";
import { zoneTargets } from "../balance/zones.js";
import { standsInWater } from "../population/dry-yards.js";
import { islandFighters, sectorTargets } from "../sector-targets.js";
import { touch } from "./sea-islands.js";

before(loadGameData);

test("every layout has its sectors and islands, each with a name and an airfield of its own", () => {
  const rows: [TheaterMode, { sectors: number; islands: number; landform: string | null }][] = [
    ["archipelago", { sectors: 0, islands: 10, landform: null }],
    ["bigisland", { sectors: 6, islands: 4, landform: null }],
    ["coast", { sectors: 8, islands: 2, landform: null }],
    ["inland", { sectors: 10, islands: 0, landform: null }],
    ["interior", { sectors: 10, islands: 0, landform: "canyon" }],
    ["bay", { sectors: 10, islands: 0, landform: "wall" }],
  ];
  for (const [layout, expected] of rows) {
    const { islands, landmass, heldSector } = newTheatre(layout, "alpha");
    const sectors = islands.filter((island) => island.landmass).length;
    const found = {
      sectors,
      islands: islands.length - sectors,
      landform: landmass?.relief?.kind ?? null,
    };
    assert.deepEqual(found, expected, layout);
    assert.equal(new Set(islands.map((island) => island.name)).size, islands.length);
    assert.ok(islands.every((island) => island.airports.length > 0));
    assert.equal(mapLake !== null, layout === "inland");
    const isHeld = gameState.mission >= 3;
    assert.deepEqual(gameState.sectorsSecured, isHeld ? [heldSector!.name] : []);
    assert.ok(!heldSector || sectorTargets(heldSector).length === 0);
  }
});

test("no unit stands on an airfield, and no port on another", () => {
  // Of each, this theatre had one.
  for (const { airports, groundTargets, samSites, structures } of newTheatre("coast", "scan11").islands) {
    for (const { id, x, y } of [...samSites, ...groundTargets])
      assert.ok(!airports.some((airport) => inAirport(airport, x, y)), id);
    const ports = structures.filter((compound) => compound.type === "marina");
    for (const a of ports)
      for (const b of ports) assert.ok(a === b || Math.hypot(a.x - b.x, a.y - b.y) > 450, `${a.id}, ${b.id}`);
  }
});

test("islands keep a channel between them, and nothing enemy is built in the sea or on a river", () => {
  // In each of these, two islands touched or a compound stood in the water.
  const rows: [TheaterMode, string][] = [
    ["archipelago", "soak2"],
    ["archipelago", "soak83"],
    ["bigisland", "soak41"],
    ["bigisland", "aud26"],
    ["coast", "soak7"],
    ["inland", "soak3"],
  ];
  for (const [layout, seed] of rows) {
    const { islands } = newTheatre(layout, seed);
    const outlines = islands.filter(({ landmass }) => !landmass).map(({ points }) => points);
    assert.ok(outlines.every((a) => outlines.every((b) => a === b || !touch(a, b))));
    for (const island of islands) {
      for (const compound of island.structures) assert.ok(!standsInWater(island, compound), compound.id);
      for (const { id, x, y } of island.groundTargets) assert.ok(pointInPolygon(x, y, island.points), id);
    }
  }
});

test("coastal batteries stand on the shore, while towns are planned as if they had stayed inland", () => {
  const { islands } = newTheatre("archipelago", "soak3");
  const batteries = islands.flatMap((island) =>
    compoundsOf(island, "coastal_battery").map((battery) => ({ island, battery })),
  );
  assert.ok(batteries.length > 1);
  for (const { island, battery } of batteries) {
    const toShore = (at: Point): number =>
      Math.min(...island.points.map(({ x, y }) => Math.hypot(x - at.x, y - at.y)));
    const planned = island.groundworks.find(({ id }) => id === battery.id)!;
    assert.ok(toShore(battery) < 900 && toShore(planned) > 1000, battery.id);
  }
});

test("a radar station that made way for an airfield alerts nobody", () => {
  // This island is too small for both.
  const island = newTheatre("archipelago", "soak32").islands.find(({ name }) => name === "FROST BLUFF")!;
  assert.ok(island.structures.every(({ type }) => type !== "radar_station"));
  const fighters = islandFighters(island);
  assert.ok(fighters.length > 0 && fighters.every(({ station }) => !station));
});

test("a load makes the same theatre again, with what was destroyed dead and nothing new in its place", () => {
  for (const layout of ["archipelago", "inland"] as const) {
    const theater = newTheatre(layout, "bravo");
    const digest = theatreDigest(theater);
    // A lost shelter would take its fighters along.
    const targets = theater.islands.flatMap(sectorTargets).filter((target) => !target.id.includes("/has-"));
    const destroyed = targets.filter((_, i) => i % 3 === 0).map((target) => target.id);
    gameState.destroyedTargets = destroyed.slice();
    theater.generateTheater("bravo");
    assert.deepEqual(theatreDigest(theater), digest, layout);
    const dead = theater.islands.flatMap(sectorTargets).filter((target) => !target.alive);
    assert.deepEqual(dead.map((target) => target.id).sort(), destroyed.sort());
  }
});

test("a sector's last enemies still hold out after a load", () => {
  for (const last of ["city_hq", "-x"]) {
    const theater = newTheatre("bigisland", "golf");
    const targets = theater.islands.flatMap(sectorTargets);
    const survivors = targets.filter(({ id }) => id.includes(last)).map(({ id }) => id);
    assert.ok(survivors.length > 5);
    gameState.destroyedTargets = targets.map(({ id }) => id).filter((id) => !survivors.includes(id));
    theater.generateTheater("golf");
    const alive = theater.islands.flatMap(sectorTargets).filter((target) => target.alive);
    assert.deepEqual(alive.map(({ id }) => id).sort(), survivors.sort(), last);
  }
});

test("vehicles that the motor pools sent change nothing else of their sectors", () => {
  const theater = newTheatre("inland", "echo");
  const units = (): string[] =>
    theater.islands.flatMap(({ groundTargets }) =>
      groundTargets.filter((unit) => !unit.replacement).map(({ id, x, y }) => `${id} ${x} ${y}`),
    );
  const first = units();
  const truck = theater.islands.flatMap((island) => island.groundTargets).find((unit) => unit.vehicle);
  for (const { groundTargets } of theater.islands)
    for (const unit of groundTargets) if (unit.vehicle === truck?.vehicle) unit.alive = false;
  motorPoolsNewSortie(theater);
  assert.ok(gameState.reinforcements!.length > 3);
  theater.generateTheater("echo");
  assert.deepEqual(units(), first);
  const sent = theater.islands.flatMap((island) => island.groundTargets).filter((unit) => unit.replacement);
  assert.equal(sent.length, gameState.reinforcements!.length);
});

test("a sector that was won comes back empty, and its ground unchanged", () => {
  const theater = newTheatre("inland", "charlie");
  const groundworks = (): string[][] =>
    theater.islands.flatMap(({ pieces = [] }) =>
      pieces.map((piece) => piece.groundworks.map(({ id }) => id)),
    );
  const ground = groundworks();
  gameState.sectorsSecured = theater.islands.map((island) => island.name);
  theater.generateTheater("charlie");
  assert.deepEqual(groundworks(), ground);
  for (const target of theater.islands.flatMap(sectorTargets))
    assert.ok(!target.alive && gameState.destroyedTargets.includes(target.id), target.id);
});

test("later missions' sectors hold what their zones ask for, and no more", () => {
  for (const layout of ["inland", "interior", "bay"] as const)
    for (const island of newTheatre(layout, "delta").islands) {
      if (island.held) continue;
      const wanted = zoneTargets(island.x, island.y);
      const trucks = island.groundTargets.filter((unit) => unit.vehicle === "sam_truck").length;
      const launchers = island.structures.flatMap(({ parts }) => parts).filter((part) => part.role === "sam");
      const found = {
        ground: island.groundTargets.length - trucks,
        sams: island.samSites.length + trucks + launchers.length,
        compounds: island.structures.length,
      };
      assert.equal(found.ground, wanted.ground, `${layout} ${island.name}`);
      assert.ok(found.compounds <= wanted.compounds + 2, `${layout} ${island.name}`);
      assert.ok(found.sams >= wanted.sams - 1 && found.sams <= wanted.sams + 3, `${layout} ${island.name}`);
    }
});

test("an older save finds its highways where they were, though the canyon has lost lakes", () => {
  const theatre = newTheatre("interior", "oxbow6");
  finishNow(theatre.landmass!.highwayPlan.rest());
  assert.match(theatreDigest(theatre).at(-1)!, /highways cc8482b8$/);
});
