/** Cuts the pictures of trees, town buildings and their shadows into the one table that places and draws them. */

import type { Texture } from "pixi.js";
import type { Point } from "../core/geometry.js";
import { type AtlasRow, atlasFrame } from "../core/pictures/heading-atlas.js";
import { BUILDING_ROTATIONS, palmSprites } from "../core/pictures/palm-sprites.js";
import { BUILDING_KEYS } from "../terrain/building-types.js";

/** A picture of equal cells, each trimmed to its visible pixels [x, y, w, h]. */
interface TreeCells {
  w: number;
  h: number;
  /** The foot of the trunk in the cell, px. */
  anchor: { x: number; y: number };
  trim?: [number, number, number, number][];
}
export interface TreeData {
  /** Cells in a row. */
  cols: number;
  /** The kinds' names and how many turned views each has. */
  palms: string[];
  rotations: number;
  tree: TreeCells;
  shadow: TreeCells;
}
export interface TownData {
  buildings: Record<string, { building: AtlasRow[]; shadow: AtlasRow[] }>;
}

/** The buildings' shadows are painted at half their resolution. */
const BUILDING_SHADOW_SCALE = 2;

/** The frame row of one cell of the trees' pictures. */
function treeRow(cells: TreeCells, cols: number, frame: number): AtlasRow {
  const [x, y, w, h] = cells.trim?.[frame] ?? [0, 0, cells.w, cells.h];
  const left = (frame % cols) * cells.w;
  const top = Math.floor(frame / cols) * cells.h;
  return [left + x, top + y, w, h, x, y, cells.w, cells.h, cells.anchor.x, cells.anchor.y];
}

function addFrame(textures: Texture[], anchors: Readonly<Point>[], picture: Texture, row: AtlasRow): void {
  const { tex, anchor } = atlasFrame(picture, row);
  textures.push(tex);
  anchors.push(anchor);
}

export function cutTrees(picture: Texture, shadows: Texture, data: TreeData): void {
  const { tree, shadow, treeAnchor, shadowAnchor, shadowScale } = palmSprites;
  const frames = data.palms.length * data.rotations;
  for (let frame = 0; frame < frames; frame++) {
    addFrame(tree, treeAnchor, picture, treeRow(data.tree, data.cols, frame));
    addFrame(shadow, shadowAnchor, shadows, treeRow(data.shadow, data.cols, frame));
    shadowScale.push(1);
  }
  palmSprites.types = data.palms.length;
  palmSprites.names = data.palms;
  palmSprites.rotations = data.rotations;
  palmSprites.buildingBase = frames;
}

/** The buildings' frames follow the trees'. */
export function cutBuildings(picture: Texture, shadows: Texture, data: TownData): void {
  const { tree, shadow, treeAnchor, shadowAnchor, shadowScale } = palmSprites;
  for (const key of BUILDING_KEYS) {
    const views = data.buildings[key];
    if (!views) throw new Error(`${picture.label} has no ${key}`);
    for (let rotation = 0; rotation < BUILDING_ROTATIONS; rotation++) {
      addFrame(tree, treeAnchor, picture, views.building[rotation]);
      addFrame(shadow, shadowAnchor, shadows, views.shadow[rotation]);
      shadowScale.push(BUILDING_SHADOW_SCALE);
    }
  }
}
