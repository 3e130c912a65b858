/**
 * What compounds are made of: the kinds of parts, where each type of compound has them, and their pictures. The
 * theatre's generation lays compounds out from here, so the data is loaded before any theatre is made.
 */

import type { Texture } from "pixi.js";
import { COMPOUND_UPM, UNSQUASH } from "../constants.js";
import type { Point } from "../geometry.js";
import type { CompoundType } from "../world/world-target.js";
import { type AtlasFrame, type PagedRow, pagedAtlasFrame } from "./heading-atlas.js";

interface PartTraits {
  role: "radar" | "sam" | "aa" | "none";
  health: number;
  cls: "emplacement" | "building" | "vehicle" | "tall" | "tank" | "boat";
  /** Only heavy bombs hurt it. */
  heavy?: boolean;
  /** It burns as fuel. */
  fuel?: boolean;
  /** Scenery: never a target. */
  decor?: boolean;
  /** Per hull frame the turret's pivot from the hull's anchor, sprite pixels; null without a turret. */
  mount: [number, number][] | null;
  /** From pivot to muzzle, metres. */
  barrel: number;
  /** Width, length and height, metres. */
  size: [number, number, number];
}

/** A part's kind with its pictures: 8 hull and ruin headings, 16 turret headings. */
export interface PartKind extends PartTraits {
  hull: AtlasFrame[];
  /** The hull under winter's snow; empty for what has none. */
  snowed: AtlasFrame[];
  ruin: AtlasFrame[];
  turret: AtlasFrame[];
  /** Per hull frame the turret's pivot from the drawn base, world units; none without a turret. */
  mounts: Point[];
  /** The barrel in world units. */
  barrelU: number;
}

/** Where a layout has a part: metres from the centre, the front's map angle in degrees. */
export interface LayoutPart {
  key: string;
  x: number;
  y: number;
  yaw: number;
  /** Metres above the ground, on a roof. */
  z?: number;
  /** Only in theatres' harder zones, from this one on. */
  minZone?: number;
}

interface CompoundLayout {
  /** The ground pad's extent, metres. */
  pad?: { w: number; h: number };
  /** Where a road meets it, metres from the centre. */
  gate?: [number, number];
  parts: LayoutPart[];
}

/** `sprites/compound-data.json`. */
export interface CompoundData {
  pxPerMetre: number;
  padPxPerMetre: number;
  parts: Record<string, PartTraits & { hull: PagedRow[]; ruin?: PagedRow[]; turret?: PagedRow[] }>;
  pads: Partial<Record<CompoundType, PagedRow>>;
  layouts: Partial<Record<CompoundType, CompoundLayout>>;
}

/** Empty until the boot has loaded the data; a type without a layout is never placed. */
export const compoundSprites = {
  parts: {} as Partial<Record<string, PartKind>>,
  pads: {} as Partial<Record<CompoundType, AtlasFrame>>,
  layouts: {} as Partial<Record<CompoundType, CompoundLayout>>,
  /** World units to a pixel of the parts' and of the pads' pictures. */
  partScale: 0.65,
  padScale: 1,
};

/** Leaves out those whose page is missing. */
function cutFrames(pages: readonly Texture[], rows: readonly PagedRow[] = []): AtlasFrame[] {
  return rows.filter(([page]) => pages[page]).map((row) => pagedAtlasFrame(pages, row));
}

/** Takes the compounds' data and its pictures in page order; without pictures the compounds are there, unseen. */
export function initCompoundSprites(pages: readonly Texture[], data: CompoundData): void {
  compoundSprites.layouts = data.layouts;
  const partScale = COMPOUND_UPM / data.pxPerMetre;
  compoundSprites.partScale = partScale;
  compoundSprites.padScale = COMPOUND_UPM / data.padPxPerMetre;
  compoundSprites.parts = {};
  for (const [key, kind] of Object.entries(data.parts))
    compoundSprites.parts[key] = {
      ...kind,
      hull: cutFrames(pages, kind.hull),
      snowed: [],
      ruin: cutFrames(pages, kind.ruin),
      turret: cutFrames(pages, kind.turret),
      mounts: (kind.mount ?? []).map(([x, y]) => ({ x: x * partScale, y: y * partScale * UNSQUASH })),
      barrelU: kind.barrel * COMPOUND_UPM,
    };
  compoundSprites.pads = {};
  for (const [type, row] of Object.entries(data.pads))
    [compoundSprites.pads[type as CompoundType]] = cutFrames(pages, [row]);
}

/** Takes the snowed-in hulls, `sprites/compound-winter-data.json`, and their pictures in page order. */
export function initSnowedCompounds(pages: readonly Texture[], data: unknown): void {
  const { hulls } = data as { hulls: Record<string, PagedRow[]> };
  for (const [key, rows] of Object.entries(hulls)) {
    const kind = compoundSprites.parts[key];
    if (kind) kind.snowed = cutFrames(pages, rows);
  }
}
