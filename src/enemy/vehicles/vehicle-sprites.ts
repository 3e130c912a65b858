/**
 * The wheeled vehicles drawn, alive or burnt out, and the SAM sites, which are parked SAM trucks: a hull with its
 * shadow, and a turret that turns on its own.
 */

import type { Texture } from "pixi.js";
import { COMPOUND_UPM, UNSQUASH } from "../../core/constants.js";
import { inDegrees, type Point } from "../../core/geometry.js";
import {
  type AtlasFrame,
  type AtlasRow,
  atlasFrame,
  frameAfter,
  turnsTo,
} from "../../core/pictures/heading-atlas.js";
import type { LandUnit, VehicleKey } from "../../core/world/world-target.js";
import { onGround } from "../../world/index.js";
import { showUnit, standing } from "../drawing/unit-sprites.js";
import { looksWhole } from "../wrecks.js";

/** `sprites/vehicle-data.json`. */
interface VehicleData {
  pxPerMetre: number;
  vehicles: Record<VehicleKey, VehicleRows>;
}
interface VehicleRows {
  hull: AtlasRow[];
  turret: AtlasRow[];
  /** Per hull frame the turret's pivot from the hull's anchor, px; null without a turret. */
  mount: [number, number][] | null;
  /** From the pivot to the muzzle, metres. */
  barrel: number;
}

interface VehicleSprites {
  hull: AtlasFrame[];
  turret: AtlasFrame[];
  /** Per hull frame the turret's pivot from the drawn hull's anchor, world units; none without a turret. */
  mounts: Point[];
  /** World units. */
  barrel: number;
}

const BURNT = 0x3a3530;
const WHITE = 0xffffff;

const sprites: Partial<Record<VehicleKey, VehicleSprites>> = {};
/** Of a sheet's pictures. */
let size = standing(1);

export function initVehicleSprites(sheet: Texture, data: unknown): void {
  const { pxPerMetre, vehicles } = data as VehicleData;
  const scale = COMPOUND_UPM / pxPerMetre;
  size = standing(scale);
  for (const [key, { hull, turret, mount, barrel }] of Object.entries(vehicles))
    sprites[key as VehicleKey] = {
      hull: hull.map((row) => atlasFrame(sheet, row)),
      turret: turret.map((row) => atlasFrame(sheet, row)),
      mounts: (mount ?? []).map(([x, y]) => ({ x: x * scale, y: y * scale * UNSQUASH })),
      barrel: barrel * COMPOUND_UPM,
    };
}

/** A unit's sprites; none for a tank. */
function spritesOf({ vehicle, type }: LandUnit): VehicleSprites | undefined {
  const key = vehicle ?? (type === "sam" ? "sam_truck" : undefined);
  return key && sprites[key];
}

/** The frame that points the way its front does. */
function frontFrame({ heading }: LandUnit, frames: readonly unknown[]): number {
  return frameAfter(turnsTo(inDegrees(heading)), frames.length);
}

const UNMOUNTED: Readonly<Point> = { x: 0, y: 0 };

/** Where the turret stands on the drawn hull. */
function pivotOf(unit: LandUnit, { mounts, hull }: VehicleSprites): Point {
  const { x, y } = onGround(unit);
  const mount = mounts[frontFrame(unit, hull)] ?? UNMOUNTED;
  return { x: x + mount.x, y: y + mount.y };
}

function turretFrame(unit: LandUnit, frames: readonly unknown[]): number {
  const { turretRotation } = unit;
  if (turretRotation === undefined) return frontFrame(unit, frames);
  return frameAfter(turnsTo(inDegrees(turretRotation) - 90), frames.length);
}

/** Draws a vehicle or a SAM site; false for a unit that has no such sprites. */
export function drawVehicle(unit: LandUnit): boolean {
  const set = spritesOf(unit);
  if (!set) return false;
  const tint = looksWhole(unit) ? WHITE : BURNT;
  const hull = set.hull[frontFrame(unit, set.hull)];
  showUnit(hull.tex, onGround(unit), size, tint);
  if (set.turret.length === 0) return true;
  const turret = set.turret[turretFrame(unit, set.turret)];
  showUnit(turret.tex, pivotOf(unit, set), size, tint);
  return true;
}

/** Where a vehicle's rounds start: at the drawn muzzle. */
export function vehicleMuzzle(unit: LandUnit): Readonly<Point> {
  const set = spritesOf(unit);
  if (!set) return unit;
  const { x, y } = pivotOf(unit, set);
  const aim = (unit.turretRotation ?? 0) - Math.PI / 2;
  return { x: x + Math.cos(aim) * set.barrel, y: y + Math.sin(aim) * set.barrel };
}
