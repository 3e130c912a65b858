import assert from "node:assert/strict";
import { before, test } from "node:test";
import { loadGameData } from "../../tools/without-screen/game-data.js";
import { newTheatre } from "../../tools/without-screen/theatre-digest.js";
import { SUN_AZIMUTH } from "../core/constants.js";
import { SeededRandom } from "../core/seeded-random.js";
import { islandClimate } from "../landscape/index.js";
import { pieceFlats } from "./build/flats.js";
import { pieceGrid } from "./build/piece-grid.js";
import { createTerrainJob } from "./build/terrain-job.js";
import { BUILDING_TYPES, type BuildingType } from "./building-types.js";
import { createBuildingJob } from "./buildings/building-job.js";
import { COUNTRY_HOUSES } from "./buildings/outskirts.js";
import { lookOf } from "./buildings/quarters.js";
import { readPaving, terrainHeight } from "./ground-queries.js";
import type { Settlement, TerrainData } from "./terrain-data.js";
import type { TerrainPiece } from "./terrain-piece.js";
import { coastAt } from "./texels.js";

/** Builds a piece in steps of `budgetMs`. */
function build(piece: TerrainPiece, budgetMs: number, bridges = true): TerrainData {
  piece.roadOpts = () => ({ bridges });
  const job = createTerrainJob(piece);
  while (!job.step(budgetMs));
  const random = new SeededRandom(`${piece.seed}-buildings`);
  const buildings = createBuildingJob(job.data, piece, random);
  while (!buildings.step(budgetMs));
  return job.data;
}

before(loadGameData);

test("an island is the same however its work is cut", () => {
  const island = newTheatre("archipelago", "kestrel").islands[0];
  const first = build(island, 1e9);
  const again = build(island, 0);
  assert.deepEqual(again.packed, first.packed);
  assert.deepEqual(again.roads, first.roads);
  assert.deepEqual(again.buildings, first.buildings);
  assert.ok(first.sites.length > 0 && first.roads.length > 0);
});

test("only on the largest islands may desert and snow meet", () => {
  for (const seed of ["shop", "kestrel", "harbour", "clim9", "clim10"]) {
    const { islands } = newTheatre("archipelago", seed);
    const largest = Math.max(...islands.map(({ size }) => size));
    for (const island of islands)
      if (island.size < largest) assert.ok(islandClimate(island), `${island.name}, ${island.size} across`);
  }
});

test("a small island's one climate colours it, and moves none of its towns", () => {
  const island = newTheatre("archipelago", "shop").islands.find(({ name }) => name === "STORM SANCTUARY")!;
  const { sites, biomeTex } = build(island, 1e9);
  const cold = biomeTex!.filter((_value, i) => i % 4 === 1);
  assert.ok(
    cold.every((value) => value === cold[0]),
    "colder in places",
  );
  const job = createTerrainJob(island);
  job.data.climate = null;
  while (!job.step(1e9));
  assert.deepEqual(sites, job.data.sites);
});

test("campaigns from before the road network have their towns joined too", () => {
  const island = newTheatre("archipelago", "kestrel").islands.find(({ size }) => size > 9000)!;
  const { roads, sites, bridges } = build(island, 1e9, false);
  assert.ok(roads.some(({ kind }) => kind === "main") && sites.length > 2);
  assert.equal(bridges.length, 0);
});

test("a city hemmed in by the canyon is as small as it must be", () => {
  const piece = newTheatre("interior", "kestrel").islands[0].pieces![0];
  const { relief } = piece.landmass!;
  const near = (_x: number, _y: number, margin: number): boolean => margin > 1000;
  piece.landmass = { ...piece.landmass!, relief: Object.assign(Object.create(relief), { near }) };
  const { citySite } = build(piece, 1e9);
  assert.ok(1.4 * citySite!.r + 200 <= 1000, `${citySite!.r}`);
});

test("neighbouring pieces of the mainland agree on the ground at their border, and build nothing across it", () => {
  const sector = newTheatre("coast", "kestrel").islands.find(({ landmass }) => landmass)!;
  const piece = sector.pieces![0];
  const edge = piece.cell!;
  const neighbour = sector
    .landmass!.islands.flatMap(({ pieces = [] }) => pieces)
    .find((other) => other !== piece && other.cell!.filter((p) => isCorner(edge, p)).length >= 2)!;
  const [a, b] = edge.filter((p) => isCorner(neighbour.cell!, p));
  const own = build(piece, 1e9);
  const other = build(neighbour, 1e9);
  for (let t = 0.1; t < 1; t += 0.1) {
    const x = a.x + (b.x - a.x) * t;
    const y = a.y + (b.y - a.y) * t;
    // As far as shade falls on the border, or its light would differ from one side to the other.
    for (let far = 0; far < 3500; far += 250) {
      const [sunX, sunY] = [x + far * Math.cos(SUN_AZIMUTH), y + far * Math.sin(SUN_AZIMUTH)];
      const [here, there] = [own, other].map((data) => terrainHeight(data, sunX - data.wx, sunY - data.wy));
      assert.ok(Math.abs(here - there) < 0.5, `${here} and ${there}, ${far} towards the sun`);
    }
    assert.ok(
      Math.abs(coastAt(own, x - own.wx, y - own.wy) - coastAt(other, x - other.wx, y - other.wy)) < 1,
    );
  }
  const buildings = own.buildings!;
  assert.ok(buildings.count > 100, "a sector has a city");
  for (let i = 0; i < buildings.count; i++) {
    const { x, y, type } = buildings.at(i);
    assert.ok(coastAt(own, x, y) > 0, `${type} in the sea`);
    const isInVillage = own.sites.some((s) => s.kind === "village" && Math.hypot(x - s.x, y - s.y) < 2 * s.r);
    assert.ok(
      readPaving(own, { x, y }) > 0 || isInVillage || COUNTRY_HOUSES.some((house) => house === type),
      `${type} off the pavement`,
    );
  }
});

test("towns that no highway reaches are joined to one another", () => {
  const piece = newTheatre("bay", "kestrel")
    .islands.flatMap(({ pieces = [] }) => pieces)
    .find(({ seed }) => seed === "379a5108-t0")!;
  assert.ok(build(piece, 1e9).roads.some(({ kind }) => kind === "main"));
});

test("the mainland is levelled under every compound", () => {
  for (const piece of newTheatre("bay", "kestrel").islands.flatMap(({ pieces = [] }) => pieces)) {
    const flats = pieceFlats(piece, pieceGrid(piece));
    for (const { id, x, y } of piece.groundworks)
      assert.ok(
        flats.some((flat) => Math.hypot(flat.x + piece.x - x, flat.y + piece.y - y) < 1),
        id,
      );
  }
});

test("blocks and towers look like what they are, and no small house like one of them", () => {
  const city: Settlement = { kind: "city", x: 0, y: 0, r: 4000, angle: 0 };
  const isLarge = (type: BuildingType): boolean => ["block", "tower"].includes(BUILDING_TYPES[type].cls);
  for (const type of Object.keys(BUILDING_TYPES) as BuildingType[])
    for (let x = 0; x < city.r; x += 20) {
      const { type: shown } = lookOf(city, type, x, 0);
      assert.ok(shown === type || !(isLarge(type) || isLarge(shown)), `${type} as ${shown}`);
    }
});

function isCorner(cell: readonly { x: number; y: number }[], { x, y }: { x: number; y: number }): boolean {
  return cell.some((corner) => Math.hypot(corner.x - x, corner.y - y) < 1);
}
