/** What other subsystems already call of the flown world and what isn't built yet: an empty world whose gates stand open. */

import type { Texture } from "pixi.js";
import type { Island } from "../core/island.js";
import type { TimeSlicedJob } from "../core/time-sliced-job.js";
import type { BridgeTarget } from "../core/world-target.js";
import type { Landmass } from "../landscape/landmass/landmass.js";
import type { Building, TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { terrainLiftAt } from "./ground-lift.js";

/** What the flown world is laid out from. */
export interface TheatreLand {
  /** The landmass's sectors, then the sea islands. */
  islands: readonly Island[];
  landmass: Landmass | null;
}

export function setupIslands(_theatre: TheatreLand): void {}

export function updateTerrainBuilds(_x: number, _y: number, _budgetMs?: number, _range?: number): void {}
export function terrainReadyNear(_x: number, _y: number, _radius?: number): boolean {
  return true;
}
export function buildQueueSize(): number {
  return 0;
}
export function updateTerrainCache(
  _pieces: readonly TerrainPiece[],
  _camera: { x: number; y: number },
  _viewWidth: number,
  _viewHeight: number,
): void {}
export function terrainTilesSettled(): boolean {
  return true;
}
export function updatePeakOverlays(): void {}

export function initBridgeSprites(_pages: readonly Texture[], _data: unknown): void {}
export function drawBridges(): void {}
export function bridgeDestroyed(_bridge: BridgeTarget): void {}
/** The height to draw a ground thing at: a standing bridge's deck where there is one, else the ground. */
export function groundLiftAt(x: number, y: number): number {
  return terrainLiftAt(x, y);
}

/** Raised whenever a cell of the tree grid changes. */
export const treeGridVersion = 0;
/** The tint bit of a tree that is drawn without its shadow. */
export const TREE_NO_SHADOW = 0x1000000;
/** A town building that a blast brought down: its middle, its height in metres and the ground's lift. */
export interface FallenBuilding {
  x: number;
  y: number;
  h: number;
  lift: number;
}
export function damageBuildingsAt(
  _x: number,
  _y: number,
  _radius: number,
  _damage: number,
): FallenBuilding[] {
  return [];
}
export function ruinBuilding(_building: Building): void {}
/** The jobs that put a finished piece's buildings, then its trees, into the tree grid. */
export function createBuildingPlacement(_piece: TerrainPiece, _data: TerrainData): TimeSlicedJob {
  return { step: () => true };
}
export function createTreeJob(_piece: TerrainPiece, _data: TerrainData): TimeSlicedJob {
  return { step: () => true };
}
