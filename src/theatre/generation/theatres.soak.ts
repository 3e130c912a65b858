/**
 * Makes many theatres of every layout, each twice, and looks for one that fails, differs or lacks something:
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx src/theatre/generation/theatres.soak.ts [seeds] [layout …]
 */

import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { LAYOUTS, newTheatre, theatreDigest } from "../../../tools/without-screen/theatre-digest.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { TheaterMode } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import { baySector } from "../../core/campaign/mission.js";
import { fitSeaPatrol } from "../../enemy/index.js";
import { pointInPolygon } from "../../landscape/index.js";
import { insideShore, setLandShapes } from "../../world/index.js";
import { without } from "../balance/removal.js";
import { standsInWater } from "../population/dry-yards.js";
import { isClear } from "../population/spots.js";
import { sectorTargets } from "../sector-targets.js";
import type { TheaterManager } from "../theater-manager.js";
import { touch } from "./sea-islands.js";

/**
 * Makes a theatre for each layout and seed, digests it, runs the checks on it, then makes it again
 * and compares the digests. Faults are gathered as words and printed with layout and seed, so one
 * bad theatre doesn't stop the others. The checks also read shared state, such as the mission and
 * the bay's sector, so they must run while the theatre just made is the current one. The counts
 * here are the ten of a theatre less its sea islands: for bigisland 10 − 4 = 6.
 */
const SECTORS: Readonly<Record<TheaterMode, number>> = {
  archipelago: 0,
  bigisland: 6,
  coast: 8,
  inland: 10,
  interior: 10,
  bay: 10,
};

/** Seeds that are tried as well: each had a fault that hundreds of others lack. */
const RARE: Readonly<Partial<Record<TheaterMode, readonly string[]>>> = {
  bigisland: ["aud26"],
};

/** Nearer than this one port's pad lies on another's, world units. */
const PORT_WIDTH = 450;

/** Large sea islands; where the ship's route leaves one no room, smaller islands make up the number. */
const LARGE_ISLANDS: Readonly<Partial<Record<TheaterMode, number>>> = {
  archipelago: 3,
  bigisland: 1,
  coast: 1,
};

/**
 * Matches the exact size that large islands are given; medium and fill-up ones are at most 18,000,
 * so they never count.
 */
function lacksLargeIsland({ islands }: TheaterManager, layout: TheaterMode): boolean {
  const large = islands.filter((island) => !island.landmass && island.size === 30_000);
  return large.length < (LARGE_ISLANDS[layout] ?? 0);
}

/** What is wrong with a theatre, in words. */
function faults({ islands, heldSector, landmass }: TheaterManager, layout: TheaterMode): string[] {
  const found: string[] = [];
  const expect = (isRight: boolean, fault: string): void => {
    if (!isRight) found.push(fault);
  };
  const sectors = islands.filter((island) => island.landmass);
  const seaIslands = islands.filter((island) => !island.landmass);
  expect(islands.length === 10, `${islands.length} islands and sectors`);
  expect(sectors.length === SECTORS[layout], `${sectors.length} sectors`);
  // The starter is planned first and drawn from 4000 to 6000, so a bigger first sea island means
  // the starter found no place. Layouts that are all land pass.
  expect(seaIslands.length === 0 || seaIslands[0].size <= 6000, "no starter island");
  expect(new Set(islands.map((island) => island.name)).size === islands.length, "a name twice");
  // `>=` binds before `===`: a held sector must exist from mission 3 on, and must be missing
  // before it.
  expect((heldSector !== null) === gameState.mission >= 3, "the held sector");
  expect((baySector() !== null) === (layout === "bay"), "the bay's sector");
  expect(heldSector?.name !== baySector() || heldSector === null, "the bay held from the start");
  const hasRoads = !landmass || landmass.highways.length > 0;
  expect(hasRoads, "no highways");

  const ids = new Set<string>();
  setLandShapes(islands);
  for (const island of islands) {
    const { name, airports, groundTargets, points, pieces, samSites, structures } = island;
    const targets = sectorTargets(island);
    expect(airports.length > 0, `no airfield on ${name}`);
    for (const { x, y } of airports) expect(pointInPolygon(x, y, points), `an airfield off ${name}`);
    for (const { id, x, y } of [...groundTargets, ...samSites])
      expect(pointInPolygon(x, y, points), `${id} in the sea`);
    for (const { id, x, y } of [...groundTargets, ...samSites])
      expect(!airports.some((airport) => inAirport(airport, x, y)), `${id} on an airfield`);
    // Sectors of one landmass adjoin, so land is held only against sea islands, never sector
    // against sector.
    for (const other of seaIslands)
      expect(other === island || !touch(island.points, other.points), `${name} touches ${other.name}`);
    for (const compound of structures)
      expect(!standsInWater(island, compound), `${compound.id} in the water`);
    const ports = structures.filter((compound) => compound.type === "marina");
    // The port itself is taken out first, or it would be found at distance 0 from its own place.
    for (const port of ports)
      expect(isClear(without(ports, new Set([port])), port.x, port.y, PORT_WIDTH), `${port.id} on another`);
    // Only the held sector may be without targets.
    expect(targets.length > 0 || island === heldSector, `no enemies on ${name}`);
    expect(!landmass?.islands.includes(island) || (pieces?.length ?? 0) > 0, `no ground under ${name}`);
    for (const hull of island.seaTargets) {
      fitSeaPatrol(hull);
      expect(!insideShore(hull.x, hull.y), `${hull.id} on land`);
      expect(hull.patrolRadius > 0, `${hull.id} without a course`);
    }
    for (const { id, x, y } of targets) {
      // The set spans all islands, so an id shared by two of them is found too.
      expect(!ids.has(id), `${id} twice`);
      // The sum is finite only if both are: NaN or an infinity in either spoils it.
      expect(Number.isFinite(x + y), `${id} nowhere`);
      ids.add(id);
    }
  }
  return found;
}

loadGameData();
/**
 * With `50 coast`, 50 seeds of the coast alone; with nothing, 300 of every layout.
 */
const [seeds = "300", ...wanted] = process.argv.slice(2);
const layouts = LAYOUTS.filter((layout) => wanted.length === 0 || wanted.includes(layout));
for (const layout of layouts) {
  const times: number[] = [];
  let crowded = 0;
  const common = Array.from({ length: Number(seeds) }, (_, i) => `soak${i + 1}`);
  for (const seed of [...common, ...(RARE[layout] ?? [])]) {
    const start = performance.now();
    const theater = newTheatre(layout, seed);
    times.push(performance.now() - start);
    // Taken before the checks, which call `fitSeaPatrol` on this theatre's hulls.
    const first = theatreDigest(theater).join("\n");
    const found = faults(theater, layout);
    if (lacksLargeIsland(theater, layout)) crowded++;
    if (theatreDigest(newTheatre(layout, seed)).join("\n") !== first) found.push("differs the second time");
    if (found.length === 0) continue;
    console.error(`${layout} ${seed}: ${found.join("; ")}`);
    // Sets the exit code without ending the run, so the remaining seeds and layouts are still
    // tried.
    process.exitCode = 1;
  }
  // Without the comparison, numbers sort as text, with 100 before 20.
  times.sort((a, b) => a - b);
  // Of an even number of times this takes the upper middle one: index 150 of 300.
  const [median, slowest] = [times[times.length >> 1], times[times.length - 1]].map(Math.round);
  const room = crowded > 0 ? `, ${crowded} without room for every large island` : "";
  console.log(`${layout}: ${seeds} seeds, ${median} ms each, ${slowest} ms the slowest${room}`);
}
