/** Bombs and missiles in flight: models at true size and every heading, a falling bomb's nose dropping step by step. */

import { type Container, Sprite, type Texture } from "pixi.js";
import { AIRCRAFT_SCALE, AIRCRAFT_UPM, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import {
  type AtlasFrame,
  frameAfter,
  type PagedRow,
  pagedAtlasFrame,
  turnsTo,
} from "../../core/pictures/heading-atlas.js";

interface WeaponRecord {
  pitches: readonly number[];
  lengthM: number;
  frames: PagedRow[][];
}

interface WeaponSprites {
  lengthM: number;
  /** By pitch, from level to 45 degrees nose down, and by heading. */
  frames: AtlasFrame[][];
}

/** Nose to tail of a weapon that the sheet lacks, metres. */
const USUAL_LENGTH = 3;

/** By model; empty while there is no sheet. */
const weapons = new Map<string, WeaponSprites>();

export function initOrdnanceSprites(pages: readonly Texture[], data: unknown): void {
  const records = (data as { weapons: Record<string, WeaponRecord> }).weapons;
  for (const [key, { lengthM, frames }] of Object.entries(records)) {
    const cut = (row: PagedRow): AtlasFrame => pagedAtlasFrame(pages, row);
    weapons.set(key, { lengthM, frames: frames.map((headings) => headings.map(cut)) });
  }
}

/** Nose to tail, world units. */
export function weaponLength(model: string): number {
  const length = weapons.get(model)?.lengthM ?? USUAL_LENGTH;
  return length * AIRCRAFT_UPM;
}

/** A layer's sprites, used again every frame. */
interface LayerSprites {
  layer: Container;
  sprites: Sprite[];
  used: number;
}
const pools: LayerSprites[] = [];

function poolOf(layer: Container): LayerSprites {
  for (const pool of pools) if (pool.layer === layer) return pool;
  const pool = { layer, sprites: [], used: 0 };
  pools.push(pool);
  return pool;
}

function nextSprite(layer: Container): Sprite {
  const pool = poolOf(layer);
  let sprite = pool.sprites[pool.used];
  if (!sprite) {
    sprite = new Sprite();
    pool.sprites.push(sprite);
    layer.addChild(sprite);
  }
  pool.used++;
  sprite.visible = true;
  return sprite;
}

/** Before a frame's weapons are drawn into the layers. */
export function beginOrdnance(layers: readonly Container[]): void {
  for (const layer of layers) poolOf(layer).used = 0;
}

/** How a weapon lies in the picture. */
export interface OrdnancePose extends Point {
  /** The map angle along which it points. */
  mapDegrees: number;
  /** From 0, level, to 1, 45 degrees nose down. */
  pitch: number;
  scale: number;
  tint: number;
  alpha: number;
}

/** Draws one weapon. False when it has no picture: the caller then draws a plain shape. */
export function drawOrdnance(layer: Container, model: string, pose: Readonly<OrdnancePose>): boolean {
  const { mapDegrees, pitch, scale, tint, alpha } = pose;
  const frames = weapons.get(model)?.frames;
  if (!frames) return false;
  const headings = frames[clamp(Math.floor(pitch * frames.length), 0, frames.length - 1)];
  const frame = headings[frameAfter(turnsTo(mapDegrees), headings.length)];
  const sprite = nextSprite(layer);
  sprite.texture = frame.tex;
  sprite.anchor.copyFrom(frame.anchor);
  sprite.position.copyFrom(pose);
  sprite.scale.set(AIRCRAFT_SCALE * scale, AIRCRAFT_SCALE * scale * UNSQUASH);
  sprite.tint = tint;
  sprite.alpha = alpha;
  return true;
}

/** After them: hides what the frame did not need. */
export function endOrdnance(layers: readonly Container[]): void {
  for (const layer of layers) {
    const { sprites, used } = poolOf(layer);
    for (let i = used; i < sprites.length; i++) sprites[i].visible = false;
  }
}
