/** The town buildings on the map: how they come into the tree grid, take damage and fall to ruins. */

import { gameState } from "../core/campaign/game-state.js";
import { unitHealth } from "../core/campaign/unit-health.js";
import { LIFT_PER_HEIGHT, UNITS_PER_METRE } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { buildingFrame } from "../core/pictures/palm-sprites.js";
import { SeededRandom } from "../core/seeded-random.js";
import { slicedJob, type TimeSlicedJob, type Work } from "../core/time/time-sliced-job.js";
import { TREE_FRAME, TREE_SIZE, TREE_TINT, treeCellAt, treeGrid } from "../core/world/tree-grid.js";
import {
  BUILDING_KEYS,
  BUILDING_SCALE,
  BUILDING_TYPES,
  type BuildingType,
} from "../terrain/building-types.js";
import type { Building, Buildings } from "../terrain/buildings/buildings.js";
import { buildingBlocked, createBuildingJob, lookOf, ruinScale, settlementAt } from "../terrain/index.js";
import type { TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { builtIslands, terrainLift } from "./ground-lift.js";
import { addTreeEntry, touchTreeGrid } from "./growth/tree-entries.js";
import { ownsPoint } from "./land-queries.js";

/** Health of a building whose kind the balance table lacks. */
const PLAIN_HEALTH = 100;
const UNTINTED = 0xffffff;
/** Buildings placed between two looks at the clock. */
const BUILDINGS_PER_UNIT = 100;

/** A town building that a blast brought down: its middle, its height in metres and the ground's lift. */
export interface FallenBuilding {
  x: number;
  y: number;
  h: number;
  lift: number;
  /** A cottage of the country, whose loss counts no more than a tree's. */
  isScenery: boolean;
}

/** The job that puts a finished piece's buildings on the map; those that the save remembers come as ruins. */
export function createBuildingPlacement(piece: TerrainPiece, data: TerrainData): TimeSlicedJob {
  const random = new SeededRandom(`${piece.seed}-buildings`);
  const planning = createBuildingJob(data, piece, random);
  const placing = slicedJob(placeBuildings(piece, data));
  return { step: (budgetMs) => planning.step(budgetMs) && placing.step(budgetMs) };
}

/** What the save knows a building by: its piece and its place in the piece's list. */
function buildingId({ seed }: TerrainPiece, index: number): string {
  return `bld:${seed}:${index}`;
}

/** The places in a piece's list of the buildings that the save remembers as ruins. */
function fallenIn(piece: TerrainPiece): Set<number> {
  const start = buildingId(piece, 0).slice(0, -1);
  return new Set(
    gameState.destroyedTargets
      .filter((id) => id.startsWith(start))
      .map((id) => Number(id.slice(start.length))),
  );
}

function* placeBuildings(piece: TerrainPiece, data: TerrainData): Work {
  const buildings = data.buildings!;
  const fallen = fallenIn(piece);
  for (let i = 0; i < buildings.count; i++) {
    if (i % BUILDINGS_PER_UNIT === 0) yield "go on";
    const building = buildings.at(i);
    const { type } = building;
    const isRuin = fallen.has(i);
    const look = lookOf(data.sites[settlementAt(data, building.x, building.y)], type, building.x, building.y);
    const standing = {
      frame: buildingFrame(BUILDING_KEYS.indexOf(look.type), building.k),
      tint: look.tint,
      size: BUILDING_SCALE * look.scale,
    };
    buildings.ruined_b[i] = isRuin ? 1 : 0;
    buildings.entry_b[i] = addTreeEntry({
      x: building.x + data.wx,
      y: building.y + data.wy,
      lift: terrainLift(data, building.x, building.y),
      ...(isRuin ? ruinOf(building) : standing),
    });
  }
}

/** A ruin has lost its paint. */
function ruinOf({ type, k }: Readonly<Building>): Shown {
  return {
    frame: buildingFrame(BUILDING_KEYS.indexOf(`d_${BUILDING_TYPES[type].cls}`), k),
    tint: UNTINTED,
    size: BUILDING_SCALE * ruinScale(type),
  };
}

function healthOf(type: BuildingType): number {
  return unitHealth[`building_${BUILDING_TYPES[type].cls}`] ?? PLAIN_HEALTH;
}

/** What the tree grid shows of a building. */
interface Shown {
  frame: number;
  tint: number;
  size: number;
}

/** Shows a building otherwise; returns how it was shown. */
function reshow(entries: Float32Array, entry: number, { frame, tint, size }: Readonly<Shown>): Shown {
  const before = {
    frame: entries[entry + TREE_FRAME],
    tint: entries[entry + TREE_TINT],
    size: entries[entry + TREE_SIZE],
  };
  entries[entry + TREE_FRAME] = frame;
  entries[entry + TREE_TINT] = tint;
  entries[entry + TREE_SIZE] = size;
  return before;
}

/** A piece of scenery that fell since the takeoff, and how it stood. */
interface FallenScenery {
  buildings: Buildings;
  index: number;
  cell: number;
  stood: Shown;
}

const fallenScenery: FallenScenery[] = [];

/** Knocks a standing building down; true when it fell. One that isn't on the map yet stays as it is. */
function ruinBuilding(piece: TerrainPiece, index: number): boolean {
  const buildings = piece.terrain?.buildings;
  if (!buildings || buildings.ruined_b[index]) return false;
  const building = buildings.at(index);
  const cell = treeCellAt(building.x + piece.x, building.y + piece.y);
  const entries = treeGrid.get(cell);
  const entry = buildings.entry_b[index];
  if (!entries || entry >= entries.length) return false;
  const stood = reshow(entries, entry, ruinOf(building));
  if (index < buildings.lasting) gameState.destroyedTargets.push(buildingId(piece, index));
  else fallenScenery.push({ buildings, index, cell, stood });
  buildings.ruined_b[index] = 1;
  touchTreeGrid();
  return true;
}

/** The next sortie finds all scenery standing: no save knows that it fell. */
export function rebuildScenery(): void {
  for (const { buildings, index, cell, stood } of fallenScenery) {
    const entries = treeGrid.get(cell);
    if (!entries) continue;
    reshow(entries, buildings.entry_b[index], stood);
    buildings.ruined_b[index] = 0;
    buildings.damage_b[index] = 0;
  }
  if (fallenScenery.length > 0) touchTreeGrid();
  fallenScenery.length = 0;
}

/** One house that somebody is after. */
export interface MarkedHouse extends Point {
  /** Half of its longer side, world units. */
  half: number;
  health: number;
  isRuin(): boolean;
  ruin(): void;
}

/** The house at a place in a built piece's list; null for a ruin and for scenery. */
export function houseIn(piece: TerrainPiece, index: number): MarkedHouse | null {
  const buildings = piece.terrain?.buildings;
  if (!buildings || buildings.ruined_b[index] || index >= buildings.lasting) return null;
  const { x, y, hu, hn, type } = buildings.at(index);
  return {
    x: x + piece.x,
    y: y + piece.y,
    half: Math.max(hu, hn),
    health: healthOf(type),
    isRuin: () => buildings.ruined_b[index] === 1,
    ruin: () => void ruinBuilding(piece, index),
  };
}

/** A blast at a world point: damage falls with the distance from a building's walls. The answer is what fell. */
export function damageBuildingsAt(x: number, y: number, radius: number, damage: number): FallenBuilding[] {
  const fallen: FallenBuilding[] = [];
  for (const piece of builtIslands) {
    const data = piece.terrain!;
    const { buildings } = data;
    const lx = x - piece.x;
    const ly = y - piece.y;
    const right = data.ox + data.W * data.texel;
    const bottom = data.oy + data.H * data.texel;
    if (!buildings || lx < data.ox - radius || ly < data.oy - radius) continue;
    if (lx > right + radius || ly > bottom + radius) continue;
    for (const index of buildings.near({ x: lx, y: ly }, radius)) {
      const building = buildings.at(index);
      const distance = wallDistance(building, lx, ly);
      if (distance >= radius) continue;
      buildings.damage_b[index] += damage * (1 - distance / radius);
      if (buildings.damage_b[index] < healthOf(building.type) || !ruinBuilding(piece, index)) continue;
      fallen.push({
        x: building.x + piece.x,
        y: building.y + piece.y,
        h: BUILDING_TYPES[building.type].h,
        lift: terrainLift(data, building.x, building.y),
        isScenery: index >= buildings.lasting,
      });
    }
  }
  return fallen;
}

function wallDistance(
  { x: bx, y: by, ux, uy, nx, ny, hu, hn }: Readonly<Building>,
  x: number,
  y: number,
): number {
  const along = Math.abs((x - bx) * ux + (y - by) * uy) - hu;
  const across = Math.abs((x - bx) * nx + (y - by) * ny) - hn;
  return Math.sqrt(Math.max(0, along) ** 2 + Math.max(0, across) ** 2);
}

/** No house hides anything that lies farther behind it, world units. */
const LONGEST_HIDDEN = 450;

/** True where a town building stands between a point of the ground and the camera, or less than `margin` beside it. */
export function isBehindBuilding({ x, y }: Readonly<Point>, margin: number): boolean {
  for (const piece of builtIslands) {
    const { wx, wy, buildings } = piece.terrain!;
    if (!buildings || !ownsPoint(piece, { x, y })) continue;
    for (const index of buildings.near({ x: x - wx, y: y - wy }, LONGEST_HIDDEN)) {
      const { type, x: bx, y: by, hu, hn } = buildings.at(index);
      const reach = Math.hypot(hu, hn) + margin;
      const behind = by + wy - y;
      const hidden = BUILDING_TYPES[type].h * UNITS_PER_METRE * LIFT_PER_HEIGHT;
      if (Math.abs(bx + wx - x) < reach && behind > -reach && behind < hidden + reach) return true;
    }
  }
  return false;
}

/** True where a town building stands, or less than `margin` world units from one. */
export function isBuiltOver(at: Readonly<Point>, margin: number): boolean {
  return builtIslands.some((piece) => {
    const { wx, wy } = piece.terrain!;
    return ownsPoint(piece, at) && buildingBlocked(piece.terrain!, { x: at.x - wx, y: at.y - wy }, margin);
  });
}
