/**
 * What compounds are made of: the kinds of parts, where each type of compound has them, and their pictures. The
 * theatre's generation lays compounds out from here, so the data is loaded before any theatre is made.
 */

import { Rectangle, Texture } from "pixi.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import type { CompoundType } from "../../core/world-target.js";

/** Page, x, y, w, h, trim x, trim y, frame w, frame h, anchor x, anchor y: pixels. */
type FrameRow = readonly number[];

/** One heading's picture; the anchor is a share of its untrimmed frame. */
interface CompoundFrame {
  tex: Texture;
  ax: number;
  ay: number;
}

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
  hull: CompoundFrame[];
  ruin: CompoundFrame[];
  turret: CompoundFrame[];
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
  parts: Record<string, PartTraits & { hull: FrameRow[]; ruin?: FrameRow[]; turret?: FrameRow[] }>;
  pads: Partial<Record<CompoundType, FrameRow>>;
  layouts: Partial<Record<CompoundType, CompoundLayout>>;
}

/** Empty until the boot has loaded the data; a type without a layout is never placed. */
export const compoundSprites = {
  parts: {} as Partial<Record<string, PartKind>>,
  pads: {} as Partial<Record<CompoundType, CompoundFrame>>,
  layouts: {} as Partial<Record<CompoundType, CompoundLayout>>,
  /** World units to a pixel of the parts' and of the pads' pictures. */
  partScale: 0.65,
  padScale: 1,
};

function cutFrame(pages: readonly Texture[], row: FrameRow | undefined): CompoundFrame | null {
  const page = row && pages[row[0]];
  if (!page) return null;
  const [, x, y, w, h, trimX, trimY, frameW, frameH, anchorX, anchorY] = row;
  const tex = new Texture({
    source: page.source,
    frame: new Rectangle(x, y, w, h),
    orig: new Rectangle(0, 0, frameW, frameH),
    trim: new Rectangle(trimX, trimY, w, h),
  });
  return { tex, ax: anchorX / frameW, ay: anchorY / frameH };
}

function cutFrames(pages: readonly Texture[], rows: readonly FrameRow[] = []): CompoundFrame[] {
  return rows.map((row) => cutFrame(pages, row)).filter((frame) => frame !== null);
}

/** Takes the compounds' data and its pictures in page order; without pictures the compounds are there, unseen. */
export function initCompoundSprites(pages: readonly Texture[], data: CompoundData): void {
  compoundSprites.layouts = data.layouts;
  compoundSprites.partScale = COMPOUND_UPM / data.pxPerMetre;
  compoundSprites.padScale = COMPOUND_UPM / data.padPxPerMetre;
  compoundSprites.parts = {};
  for (const [key, kind] of Object.entries(data.parts))
    compoundSprites.parts[key] = {
      ...kind,
      hull: cutFrames(pages, kind.hull),
      ruin: cutFrames(pages, kind.ruin),
      turret: cutFrames(pages, kind.turret),
      barrelU: kind.barrel * COMPOUND_UPM,
    };
  compoundSprites.pads = {};
  for (const type of Object.keys(data.pads) as CompoundType[]) {
    const frame = cutFrame(pages, data.pads[type]);
    if (frame) compoundSprites.pads[type] = frame;
  }
}
