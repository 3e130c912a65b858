/** The town buildings on the map: how they come into the tree grid, take damage and fall to ruins. */

import { gameState } from "../../core/game-state.js";
import { buildingFrame } from "../../core/palm-sprites.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { slicedJob, type TimeSlicedJob, type Work } from "../../core/time-sliced-job.js";
import { TREE_STRIDE, treeGrid } from "../../core/tree-grid.js";
import { unitHealth } from "../../core/unit-health.js";
import { BUILDING_KEYS, BUILDING_SCALE, BUILDING_TYPES, ruinScale } from "../../terrain/building-types.js";
import { BUILDING_CELL, buildingsInCell, createBuildingJob } from "../../terrain/index.js";
import type { Building, TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands, terrainLift } from "../ground-lift.js";
import { addTreeEntry, touchTreeGrid } from "../growth/tree-entries.js";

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
}

/** The job that puts a finished piece's buildings into the tree grid; those that the save remembers come as ruins. */
export function createBuildingPlacement(piece: TerrainPiece, data: TerrainData): TimeSlicedJob {
  const random = new SeededRandom(`${piece.seed}-buildings`);
  const planning = createBuildingJob(data, piece, () => random.next());
  const placing = slicedJob(placeBuildings(piece, data));
  return { step: (budgetMs) => planning.step(budgetMs) && placing.step(budgetMs) };
}

function* placeBuildings(piece: TerrainPiece, data: TerrainData): Work {
  const destroyed = new Set(gameState.destroyedTargets);
  for (const [i, building] of data.buildings!.entries()) {
    if (i % BUILDINGS_PER_UNIT === 0) yield "go on";
    const { x, y, type, k } = building;
    const frame = buildingFrame(BUILDING_KEYS.indexOf(type), k);
    const lift = terrainLift(data, x, y);
    const cell = addTreeEntry(x + piece.x, y + piece.y, frame, lift, UNTINTED, BUILDING_SCALE);
    building.id = `bld:${piece.seed}:${i}`;
    building.cell = cell;
    building.cellI = treeGrid.get(cell)!.length - TREE_STRIDE;
    building.hp = unitHealth[`building_${BUILDING_TYPES[type].cls}`] ?? PLAIN_HEALTH;
    if (destroyed.has(building.id)) showRuin(building);
  }
  touchTreeGrid();
}

function showRuin(building: Building): void {
  const { type, k, cell, cellI } = building;
  const entries = treeGrid.get(cell!)!;
  building.ruined = true;
  entries[cellI! + 2] = buildingFrame(BUILDING_KEYS.indexOf(`d_${BUILDING_TYPES[type].cls}`), k);
  entries[cellI! + 5] = BUILDING_SCALE * ruinScale(type);
  touchTreeGrid();
}

/** Knocks a standing building down for good. */
export function ruinBuilding(building: Building): void {
  const { id, cell, ruined } = building;
  if (ruined || cell === undefined || !id) return;
  showRuin(building);
  if (!gameState.destroyedTargets.includes(id)) gameState.destroyedTargets.push(id);
}

/** A blast at a world point: damage falls with the distance from a building's walls. The answer is what fell. */
export function damageBuildingsAt(x: number, y: number, radius: number, damage: number): FallenBuilding[] {
  const fallen: FallenBuilding[] = [];
  for (const piece of builtIslands) {
    const data = piece.terrain!;
    const lx = x - piece.x;
    const ly = y - piece.y;
    const right = data.ox + data.W * data.texel;
    const bottom = data.oy + data.H * data.texel;
    if (lx < data.ox - radius || ly < data.oy - radius || lx > right + radius || ly > bottom + radius)
      continue;
    for (const building of buildingsWithin(data, lx, ly, radius)) {
      const distance = wallDistance(building, lx, ly);
      if (building.ruined || building.cell === undefined || distance >= radius) continue;
      building.hp! -= damage * (1 - distance / radius);
      if (building.hp! > 0) continue;
      ruinBuilding(building);
      fallen.push({
        x: building.x + piece.x,
        y: building.y + piece.y,
        h: BUILDING_TYPES[building.type].h,
        lift: treeGrid.get(building.cell)![building.cellI! + 3],
      });
    }
  }
  return fallen;
}

function buildingsWithin(data: TerrainData, x: number, y: number, radius: number): Set<Building> {
  const found = new Set<Building>();
  for (
    let cx = Math.floor((x - radius) / BUILDING_CELL) * BUILDING_CELL;
    cx <= x + radius;
    cx += BUILDING_CELL
  )
    for (
      let cy = Math.floor((y - radius) / BUILDING_CELL) * BUILDING_CELL;
      cy <= y + radius;
      cy += BUILDING_CELL
    )
      for (const building of buildingsInCell(data, cx, cy)) found.add(building);
  return found;
}

function wallDistance({ x: bx, y: by, ux, uy, nx, ny, hu, hn }: Building, x: number, y: number): number {
  const along = Math.abs((x - bx) * ux + (y - by) * uy) - hu;
  const across = Math.abs((x - bx) * nx + (y - by) * ny) - hn;
  return Math.hypot(Math.max(0, along), Math.max(0, across));
}
