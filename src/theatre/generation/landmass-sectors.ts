/** Plans the theatre's land and populates its sectors. */

import { gameState } from "../../core/campaign/game-state.js";
import { isSecured, setBaySector } from "../../core/campaign/mission.js";
import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import {
  addCanyonRivers,
  addDelta,
  bigIslandOutline,
  buildLandmass,
  coastOutline,
  interiorOutline,
  lakeOutline,
  meanderPassRiver,
  planCanyon,
  planLandmassRivers,
  planWall,
  RiverIndex,
  withLake,
} from "../../landscape/index.js";
import type { Landform } from "../../landscape/landform/landform.js";
import type { Landmass, LandmassSector, Polygon } from "../../landscape/landmass/landmass.js";
import type { River } from "../../landscape/rivers/river.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { RIVERS_ON, setLandform, setMapLake } from "../../world/index.js";
import { pushU } from "../balance/zones.js";
import { generateIsland } from "../population/generate-island.js";
import { sectorName } from "../population/island-names.js";
import { islandSeed, type TheatrePlan } from "./theatre-plan.js";

/** Land kept off the ship's route, world units. */
const ROUTE_CORRIDOR = 15_000;
const LAGOON_CORRIDOR = 8000;
/** A sector with this much land counts as large, square world units. */
const LARGE_SECTOR = 2e9;

/** The big island's dimensions are given for a map of this side. */
const REFERENCE_SIZE = 400_000;

/** A tall island beside the route, as close to it as the route's widest swing allows. */
function bigIslandBesideRoute({ seed, landSide, pathX }: TheatrePlan): Polygon {
  const random = new SeededRandom(`${seed}-bigisland-place`);
  const scale = THEATER_SIZE / REFERENCE_SIZE;
  const rx = random.range(60_000, 66_000) * scale;
  const ry = random.range(115_000, 130_000) * scale;
  const cy = random.range(185_000, 215_000) * scale;
  let swing = pathX(cy - 1.3 * ry);
  for (let y = cy - 1.3 * ry; y <= cy + 1.3 * ry; y += 2000)
    swing = landSide > 0 ? Math.max(swing, pathX(y)) : Math.min(swing, pathX(y));
  const cx = swing + landSide * (ROUTE_CORRIDOR + 1.25 * rx + 6000);
  return bigIslandOutline(seed, cx, cy, rx, ry);
}

interface Land {
  outline: Polygon;
  /** A sector's usual area, square world units. */
  sectorArea: number;
  lake?: Landmass["lake"];
}

function planLand(plan: TheatrePlan): Land {
  const { seed, origin, landSide, pathX, bay } = plan;
  if (bay) return { outline: bay.outline, sectorArea: 80_000 ** 2 };
  if (plan.mode === "interior") return { outline: interiorOutline(), sectorArea: 80_000 ** 2 };
  if (plan.mode === "bigisland") return { outline: bigIslandBesideRoute(plan), sectorArea: 40_000 ** 2 };
  if (plan.mode === "coast")
    return { outline: coastOutline(seed, landSide, pathX, ROUTE_CORRIDOR), sectorArea: 55_000 ** 2 };
  const lake = lakeOutline(seed);
  const coast = coastOutline(seed, 1, () => origin.x, LAGOON_CORRIDOR);
  return { outline: withLake(coast, lake), sectorArea: 70_000 ** 2, lake };
}

/** Missions 3 and 4 have land of their own; the others share the campaign's seed. */
function landSeed({ seed, mode }: TheatrePlan): string {
  return mode === "interior" || mode === "bay" ? `${seed}-m${gameState.mission}` : seed;
}

function planLandform({ push, bay, baySide }: TheatrePlan, seed: string): Landform | null {
  if (bay) return planWall(seed, bay, baySide);
  return push ? planCanyon(seed, push) : null;
}

function planRivers(landmass: Landmass): River[] {
  if (!RIVERS_ON) return [];
  const { relief, seed } = landmass;
  const rivers = planLandmassRivers(landmass);
  if (relief?.kind === "canyon") return addCanyonRivers(landmass, rivers);
  if (relief?.kind === "wall" && rivers.length > 0) {
    const pass = relief.passPoints[0];
    meanderPassRiver(landmass, rivers, pass, seed);
    addDelta(landmass, rivers, pass, seed);
  }
  return rivers;
}

/** Plans the whole landmass with its sectors' outlines, landform and rivers. */
export function planLandmass(plan: TheatrePlan, sectorCount: number): Landmass {
  const { outline, sectorArea, lake = null } = planLand(plan);
  const seed = landSeed(plan);
  setMapLake(lake);
  const landmass = buildLandmass(seed, outline, sectorArea, {
    count: sectorCount,
    noRanges: plan.mode === "bay",
  });
  landmass.lake = lake;
  landmass.relief = planLandform(plan, seed);
  setLandform(landmass.relief);
  landmass.edgeOutlets = plan.mode === "interior" || plan.mode === "bay";
  landmass.rivers = planRivers(landmass);
  landmass.riverIndex = new RiverIndex(landmass.rivers);
  return landmass;
}

/** The lowest-scoring sector; of equal ones the first. */
function leastOf(
  sectors: readonly LandmassSector[],
  score: (sector: LandmassSector) => number,
): LandmassSector | null {
  return sectors.reduce<LandmassSector | null>(
    (best, sector) => (best && score(best) <= score(sector) ? best : sector),
    null,
  );
}

/** The sector on the carrier's bay, and the one that is ours from the start of missions 3 and 4. */
function specialSectors({ bay, push, origin }: TheatrePlan, { sectors }: Landmass) {
  const fromOrigin = (sector: Point): number => Math.hypot(sector.x - origin.x, sector.y - origin.y);
  const baySector = bay
    ? leastOf(
        sectors.filter((sector) => sector.coastal),
        fromOrigin,
      )
    : null;
  const others = sectors.filter((sector) => sector !== baySector);
  const heldSector = push ? leastOf(others, ({ x, y }) => pushU(x, y) ?? 0) : null;
  return { baySector, heldSector };
}

/** Names and populates every sector, in the landmass's order. */
export function populateSectors(plan: TheatrePlan, landmass: Landmass): void {
  const names = new SeededRandom(`${plan.seed}-sector-names`);
  const { baySector, heldSector } = specialSectors(plan, landmass);
  landmass.islands = landmass.sectors.map((sector, k) => {
    const name = sectorName(names, plan.names);
    plan.names.add(name);
    const held = sector === heldSector;
    const seed = islandSeed(`${plan.seed}-sector-${k}`);
    const island = generateIsland(seed, sector.x, sector.y, sector.size, plan, {
      land: sector.land,
      cell: sector.cell,
      name,
      large: sector.area >= LARGE_SECTOR,
      landmass,
      held,
    });
    island.pieces = sector.tiles.map((tile, j) => landPiece(landmass, tile, name, `${seed}-t${j}`, island));
    if (held) {
      island.held = true;
      if (!isSecured(name)) gameState.sectorsSecured.push(name);
    }
    if (sector === baySector) {
      island.bay = true;
      setBaySector(name);
    }
    return island;
  });
  landmass.outerPieces = landmass.outer.map((square, j) =>
    landPiece(landmass, square, "", `${landmass.seed}-outer-${j}`, null),
  );
}

/** A piece of ground to be built on its own: a sector's tile, or a square past the map's edge. */
function landPiece(
  landmass: Landmass,
  { x, y, size, cell, land }: Landmass["outer"][number],
  name: string,
  seed: string,
  sector: Island | null,
): TerrainPiece {
  return {
    name,
    seed,
    sector,
    outer: !sector,
    x,
    y,
    size,
    cell,
    landmass,
    points: land,
    fringePoints: land,
    beachPoints: land,
    highlandPoints: [],
    airports: [],
    structures: [],
    groundworks: [],
  };
}
