/** The textures and frame points that many subsystems draw with; the asset load fills them in place. */

import type { Texture } from "pixi.js";

/** A point in a sprite's full frame, px from its top left corner. */
export interface FramePoint {
  x: number;
  y: number;
}
/** Named points (`cannon`, `wake`, `sam` …) of a sheet's frames, by frame number. */
export type FramePoints = Record<string, Record<string, FramePoint>>;

/** Where the jet's nozzle and, when it stands on a wing, its wingtips are in one frame. */
export interface JetFramePoints {
  afterburner: FramePoint;
  left_wing?: FramePoint;
  right_wing?: FramePoint;
}

/** Textures that the game draws for itself at start-up. */
export const particleTextures: Partial<Record<"glow" | "foam" | "puff", Texture>> = {};

/** Ground fills, the ground's grain, and the airfields' pictures by landing heading. */
export const terrainImages: {
  sand: Texture | null;
  lightgrass: Texture | null;
  darkgrass: Texture | null;
  grain: Texture | null;
  airports: Record<number, Texture>;
} = { sand: null, lightgrass: null, darkgrass: null, grain: null, airports: {} };

/** The jet's frame points by atlas index: bank slot × 64 + heading slot. */
export const Q71_SPRITE_DATA: Record<string, JetFramePoints> = {};

/** Hull sheets: 64 headings each, from north clockwise. */
export const boatAtlasTextures: Texture[] = [];
export const shipAtlasTextures: Texture[] = [];
export const tankAtlasTextures: Texture[] = [];
export const turretAtlasTextures: Texture[] = [];
export const BOAT_SPRITE_DATA: FramePoints = {};
export const SHIP_SPRITE_DATA: FramePoints = {};
export const TANK_SPRITE_DATA: FramePoints = {};
export const TURRET_SPRITE_DATA: FramePoints = {};

export let tankWreckTexture: Texture | null = null;
export function setTankWreckTexture(texture: Texture): void {
  tankWreckTexture = texture;
}
