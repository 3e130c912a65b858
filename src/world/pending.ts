/** What other subsystems already call of the flown world and what isn't built yet: no trees, no buildings. */

import type { TimeSlicedJob } from "../core/time-sliced-job.js";
import type { Building, TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";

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
