/**
 * Pictures of the trees and town buildings, by frame number: first every tree kind in its rotations, then every
 * building and ruin in its own. The asset load fills the table; terrain streaming places the frames on the map.
 */

import type { Texture } from "pixi.js";
import type { Point } from "../geometry.js";

export interface PalmSprites {
  /** Per frame the picture and its shadow's, and their anchors as shares of the full frame. */
  tree: Texture[];
  shadow: Texture[];
  treeAnchor: Point[];
  shadowAnchor: Point[];
  /** Per frame: how much larger than the tree's the shadow picture is drawn. */
  shadowScale: number[];
  /** How many tree kinds there are, their names in frame order and the rotations of each. */
  types: number;
  names: string[];
  rotations: number;
  /** The first building's frame. */
  buildingBase: number;
  /** The buildings' whole sheet with snow on their roofs, frame for frame the same; null where it is missing. */
  snowedTown: Texture | null;
}

export const palmSprites: PalmSprites = {
  tree: [],
  shadow: [],
  treeAnchor: [],
  shadowAnchor: [],
  shadowScale: [],
  types: 0,
  names: [],
  rotations: 16,
  buildingBase: 0,
  snowedTown: null,
};

/** Every building and ruin is drawn from this many sides. */
export const BUILDING_ROTATIONS = 16;

/** The frame of a building, by its key's place in `BUILDING_KEYS`, in one rotation. */
export function buildingFrame(key: number, rotation: number): number {
  return palmSprites.buildingBase + key * BUILDING_ROTATIONS + rotation;
}
