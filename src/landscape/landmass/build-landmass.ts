/**
 * Cuts a landmass into sectors, terrain tiles and outer pieces. Sectors are the Voronoi cells of sites that were
 * spread evenly over the map's land, so they come out compact, of like size and convex: whose ground a point is can
 * be told by a few lines.
 */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { coastDistance } from "../grids/coast-distance.js";
import { rasterize } from "../grids/grid-fill.js";
import { HighwayPlan } from "../highways/highway-plan.js";
import { RiverIndex } from "../rivers/river-index.js";
import {
  LANDMASS_MARGIN,
  LANDMASS_MAX_TEX,
  type Landmass,
  type LandmassCell,
  type LandmassGrid,
  type LandmassSector,
  type Polygon,
} from "./landmass.js";
import { cellX, cellY } from "./planning-grid.js";
import { clipHalfPlane, clipToConvex, pointInPolygon, polygonArea } from "./polygon.js";
import { rasterRanges } from "./range-field.js";
import { buildRanges } from "./ranges.js";
import { relaxSites, shareCells, spreadSites } from "./sites.js";

/** Side of a planning cell, world units. */
const CELL = 1000;
/** Land to one terrain tile, square world units. */
const TILE_AREA = 2.4e9;
/** Land under this share of a sector's due is no sector, and under this share of a square no outer piece. */
const LEAST_SECTOR = 0.08;
const LEAST_OUTER = 0.01;
/** The finest terrain texel of a landmass, world units. */
const MIN_TEXEL = 80;
/** No outer square is smaller, world units. */
const MIN_OUTER_SIDE = 20_000;

export interface LandmassOptions {
  /** How many sectors; else as many as the area passed gives. */
  count?: number;
  /** The mission's own mountains are its only ones. */
  noRanges?: boolean;
  tileArea?: number;
}

export function buildLandmass(
  seed: string,
  outline: Polygon,
  targetArea: number,
  { count: wanted, noRanges = false, tileArea = TILE_AREA }: LandmassOptions = {},
): Landmass {
  const grid = landGrid(outline);
  const mapLand = landCellsOnMap(grid);
  const landArea = mapLand.length * CELL * CELL;
  const count = Math.max(2, wanted ?? Math.round(landArea / targetArea));
  const sectorArea = wanted ? landArea / count : targetArea;

  const sites = spreadSites(new SeededRandom(`${seed}-sectors`), grid, mapLand, count);
  relaxSites(sites, grid, mapLand, 12);
  const sectors: LandmassSector[] = [];
  /** Land too small for a sector: built like the land past the map, so that no hole stays in the ground. */
  const slivers: LandmassCell[] = [];
  const map = square(0, 0, THEATER_SIZE);
  sites.forEach((site, index) => {
    const piece = landOf(outline, voronoi(sites, index, map), site);
    if (!piece) return;
    if (piece.area < LEAST_SECTOR * sectorArea) slivers.push(piece);
    else sectors.push({ ...piece, coastal: hasShore(piece.land), site: index, tiles: [] });
  });
  cutTiles(new SeededRandom(`${seed}-tiles`), outline, grid, mapLand, sites, sectors, tileArea);

  const ranges = noRanges ? [] : buildRanges(new SeededRandom(`${seed}-ranges`), grid, mapLand.length);
  const span = Math.max(...sectors.flatMap((sector) => sector.tiles.map((tile) => landSpan(tile.land))), 0);
  return {
    seed,
    outline,
    sectors,
    outer: [...outerPieces(outline, span), ...slivers],
    ranges,
    rangeField: rasterRanges(ranges, grid),
    texel: Math.max(MIN_TEXEL, Math.ceil((span + 2 * LANDMASS_MARGIN) / (LANDMASS_MAX_TEX - 8))),
    grid,
    lake: null,
    relief: null,
    edgeOutlets: false,
    rivers: [],
    riverIndex: new RiverIndex([]),
    plannedRivers: null,
    islands: [],
    outerPieces: [],
    highwayPlan: new HighwayPlan(),
    get highways() {
      return this.highwayPlan.finished.lines;
    },
    get highwayIndex() {
      return this.highwayPlan.finished.index;
    },
    get canyonDecks() {
      return this.highwayPlan.finished.decks;
    },
  };
}

/** The planning grid: the map and half a map past each edge. */
function landGrid(outline: Polygon): LandmassGrid {
  const corner = -Math.ceil(Math.ceil(THEATER_SIZE / CELL) / 2) * CELL;
  const G = Math.ceil((1.5 * THEATER_SIZE - corner) / CELL);
  const land = rasterize(outline, G, G, CELL, corner, corner);
  return { cs: CELL, G, x0: corner, y0: corner, land, dist: coastDistance(land, G, G, CELL) };
}

/** The land cells whose centres lie on the map, in cell order. */
function landCellsOnMap(grid: LandmassGrid): Int32Array {
  const cells: number[] = [];
  for (let cell = 0; cell < grid.land.length; cell++) {
    const x = cellX(grid, cell);
    const y = cellY(grid, cell);
    if (grid.land[cell] && x > 0 && x < THEATER_SIZE && y > 0 && y < THEATER_SIZE) cells.push(cell);
  }
  return Int32Array.from(cells);
}

function square(x: number, y: number, side: number): Polygon {
  return [
    { x, y },
    { x: x + side, y },
    { x: x + side, y: y + side },
    { x, y: y + side },
  ];
}

/** What of a convex polygon lies nearer to one site than to any other. */
function voronoi(sites: readonly Point[], index: number, within: Polygon): Polygon {
  const s = sites[index];
  let cell = within;
  for (const o of sites)
    if (o !== s)
      cell = clipHalfPlane(cell, o.x - s.x, o.y - s.y, (o.x * o.x + o.y * o.y - s.x * s.x - s.y * s.y) / 2);
  return cell;
}

/** The land in a convex cell; null where there is none. `fallback` is its centre when the centroid lies off it. */
function landOf(outline: Polygon, cell: Polygon, fallback: Point): LandmassCell | null {
  const land = clipToConvex(outline, cell);
  if (land.length < 3) return null;
  const area = polygonArea(land);
  let x = 0;
  let y = 0;
  land.forEach((p, i) => {
    const q = land[i + 1 < land.length ? i + 1 : 0];
    const cross = p.x * q.y - q.x * p.y;
    x += (p.x + q.x) * cross;
    y += (p.y + q.y) * cross;
  });
  x /= 6 * area;
  y /= 6 * area;
  if (!pointInPolygon(x, y, land)) ({ x, y } = fallback);
  let size = 0;
  for (const p of land) size = Math.max(size, Math.hypot(p.x - x, p.y - y));
  return { cell, land, x, y, size, area: Math.abs(area) };
}

function hasShore(land: Polygon): boolean {
  return land.some((p, i) => p.coast && land[i + 1 < land.length ? i + 1 : 0].coast);
}

/** The larger side of the land's box. */
function landSpan(land: Polygon): number {
  const xs = land.map((p) => p.x);
  const ys = land.map((p) => p.y);
  return Math.max(Math.max(...xs) - Math.min(...xs), Math.max(...ys) - Math.min(...ys));
}

/** Cuts each sector too large for one terrain grid into tiles, the same way the land was cut into sectors. */
function cutTiles(
  random: SeededRandom,
  outline: Polygon,
  grid: LandmassGrid,
  mapLand: Int32Array,
  sites: readonly Point[],
  sectors: readonly LandmassSector[],
  tileArea: number,
): void {
  const cells_s = shareCells(sites, grid, mapLand);
  for (const sector of sectors) {
    const { cell, land, x, y, size, area } = sector;
    const tiles = Math.max(1, Math.round(area / tileArea));
    if (tiles === 1) {
      sector.tiles = [{ cell, land, x, y, size, area }];
      continue;
    }
    const own = cells_s[sector.site];
    const tileSites = spreadSites(random, grid, own, tiles);
    relaxSites(tileSites, grid, own, 10);
    sector.tiles = tileSites
      .map((site, index) => landOf(outline, voronoi(tileSites, index, cell), site))
      .filter((tile) => tile !== null);
  }
}

/** Squares of land past the map's edges, lined up with them and no larger than the tiles. */
function outerPieces(outline: Polygon, tileSpan: number): LandmassCell[] {
  const across = 2 * Math.ceil(THEATER_SIZE / Math.max(MIN_OUTER_SIDE, tileSpan) / 2);
  const side = THEATER_SIZE / across;
  const pieces: LandmassCell[] = [];
  for (let j = -across / 2; j < 1.5 * across; j++)
    for (let i = -across / 2; i < 1.5 * across; i++) {
      if (i >= 0 && i < across && j >= 0 && j < across) continue;
      const centre = { x: (i + 0.5) * side, y: (j + 0.5) * side };
      const piece = landOf(outline, square(i * side, j * side, side), centre);
      if (piece && piece.area > LEAST_OUTER * side * side) pieces.push(piece);
    }
  return pieces;
}
