/** Lays enemy compounds out: every part stands where its type's layout has it, turned with the whole. */

import { unitHealth } from "../../core/campaign/unit-health.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import { clamp } from "../../core/numbers.js";
import { compoundSprites, type LayoutPart, type PartKind } from "../../core/pictures/compound-sprites.js";
import { newTarget } from "../../core/world/new-target.js";
import { TARGET_KINDS } from "../../core/world/target-kinds.js";
import type {
  Compound,
  CompoundDecor,
  CompoundPart,
  CompoundPlace,
  CompoundType,
} from "../../core/world/world-target.js";
import { QUAY_WALL_M } from "./quays.js";

/** Degrees between two hull frames, the finest turn of a compound, and the angle that frame 0 shows. */
const HULL_STEP = 45;
const FRAME_ZERO = 135;
/** Degrees to a step of the heading that generation draws. */
const DRAWN_STEP = 22.5;

/** A port walks inland in such steps until it stands on land, world units, at most so many. */
const SHORE_STEP = 10;
const SHORE_STEPS = 120;

/** A round's hit radius as a share of a part's longer side, and its bounds, world units. */
const HIT_SHARE = 0.4;
const HIT_MIN = 40;
const HIT_MAX = 110;

/** Says whether a world point is inside the island's coast. */
type LandTest = (x: number, y: number) => boolean;

export function snapTo45(degrees: number): number {
  return Math.round(degrees / HULL_STEP) * HULL_STEP;
}

function hullFrame(frontDegrees: number): number {
  return ((Math.round((FRAME_ZERO - frontDegrees) / HULL_STEP) % 8) + 8) % 8;
}

/** A compound as generation places it, before `buildCompound` gives it its parts. */
export function newCompound(
  type: CompoundType,
  id: string,
  x: number,
  y: number,
  frameIndex: number,
  destroyed: ReadonlySet<string>,
): Compound {
  const dead = destroyed.has(id);
  const maxHealth = unitHealth[type] ?? TARGET_KINDS[type].health;
  return newTarget({
    id,
    type,
    x,
    y,
    health: dead ? 0 : maxHealth,
    maxHealth,
    alive: !dead,
    preDestroyed: dead,
    detection: dead ? 1 : 0,
    frameIndex,
    compound: true,
    parts: [],
    decor: [],
    rotDeg: snapTo45(frameIndex * DRAWN_STEP),
    rot: 0,
  });
}

/**
 * Gives a compound its parts, its turn and its gate. `zone` leaves parts out that only harder zones have. A port
 * turns to face the sea and, with a land test, walks inland until its quay wall lies `shoreIn` metres from the
 * island's outline.
 */
export function buildCompound(
  compound: Compound,
  destroyed: ReadonlySet<string>,
  zone = 4,
  onLand: LandTest | null = null,
  shoreIn = 6,
): void {
  const layout = compoundSprites.layouts[compound.type];
  if (!layout) return;
  compound.parts = [];
  compound.decor = [];
  const count: Record<string, number> = {};
  for (const entry of layout.parts) {
    const kind = compoundSprites.parts[entry.key];
    if (!kind || zone < (entry.minZone ?? 0)) continue;
    if (kind.decor) {
      compound.decor.push(newDecor(entry));
      continue;
    }
    count[entry.key] = (count[entry.key] ?? 0) + 1;
    compound.parts.push(newPart(compound, entry, kind, count[entry.key], destroyed));
  }
  if (compound.type === "marina") berthPort(compound, onLand, shoreIn);
  else layoutCompound(compound, compound.x, compound.y, compound.rotDeg);
  settleCompound(compound);
}

/** Lays a port out whose centre is a point of the beach: its quay then stands at the shore and faces the water. */
export function berthPort(port: Compound, onLand: LandTest | null, shoreIn: number): void {
  const rotDeg = snapTo45(port.frameIndex * DRAWN_STEP - 180);
  const { x, y } = portCentre(port, rotDeg, onLand, shoreIn);
  layoutCompound(port, x, y, rotDeg);
}

/** Stands while any part does; with none left at the start it was lost before. */
export function settleCompound(compound: Compound): void {
  compound.alive = compound.parts.some((part) => part.alive);
  if (compound.alive) return;
  compound.preDestroyed = true;
  compound.health = 0;
}

/** Where a port's centre goes so that its quay stands at the shore; `compound` holds a point of the beach. */
function portCentre(
  compound: Compound,
  rotDeg: number,
  onLand: LandTest | null,
  shoreIn: number,
): { x: number; y: number } {
  const turn = (rotDeg * Math.PI) / 180;
  const inlandX = Math.sin(turn);
  const inlandY = -Math.cos(turn);
  let { x, y } = compound;
  let further = QUAY_WALL_M * COMPOUND_UPM;
  if (onLand) {
    for (let step = 0; step < SHORE_STEPS && !onLand(x, y); step++) {
      x += inlandX * SHORE_STEP;
      y += inlandY * SHORE_STEP;
    }
    further += shoreIn * COMPOUND_UPM;
  }
  return { x: x + inlandX * further, y: y + inlandY * further };
}

function newDecor({ key, x, y, yaw, z = 0 }: LayoutPart): CompoundDecor {
  return { key, lx: x, ly: y, yaw, z, x: 0, y: 0, front: 0, j: 0 };
}

function newPart(
  compound: Compound,
  entry: LayoutPart,
  kind: PartKind,
  number: number,
  destroyed: ReadonlySet<string>,
): CompoundPart {
  const id = `${compound.id}/${entry.key}-${number}`;
  const dead = destroyed.has(compound.id) || destroyed.has(id);
  const maxHealth = unitHealth[`part_${entry.key}`] ?? kind.health;
  const longerSide = Math.max(kind.size[0], kind.size[1]);
  return newTarget({
    lx: entry.x,
    ly: entry.y,
    yaw: entry.yaw,
    z: entry.z ?? 0,
    x: 0,
    y: 0,
    front: 0,
    j: 0,
    id,
    type: "part",
    part: entry.key,
    role: kind.role,
    compound,
    health: dead ? 0 : maxHealth,
    maxHealth,
    alive: !dead,
    preDestroyed: dead,
    detection: 0,
    turretRotation: 0,
    fuel: kind.fuel ?? false,
    heavyOnly: kind.heavy ?? false,
    hitR: clamp(longerSide * COMPOUND_UPM * HIT_SHARE, HIT_MIN, HIT_MAX),
  });
}

/** The world point of a layout point, metres from the compound's centre. */
function compoundPoint(compound: Compound, lx: number, ly: number): { x: number; y: number } {
  const cos = Math.cos(compound.rot);
  const sin = Math.sin(compound.rot);
  return {
    x: compound.x + (lx * cos - ly * sin) * COMPOUND_UPM,
    y: compound.y + (lx * sin + ly * cos) * COMPOUND_UPM,
  };
}

/** Puts a compound's centre at a world point, with its parts, scenery and gate round it. */
export function layoutCompound(compound: Compound, x: number, y: number, rotDeg: number): void {
  compound.x = x;
  compound.y = y;
  compound.rotDeg = rotDeg;
  compound.rot = (rotDeg * Math.PI) / 180;
  for (const piece of compound.decor) standPiece(compound, piece);
  for (const part of compound.parts) {
    standPiece(compound, part);
    part.turretRotation = part.front + Math.PI / 2;
  }
  const gate = compoundSprites.layouts[compound.type]?.gate;
  if (gate) compound.gate = compoundPoint(compound, ...gate);
}

function standPiece(compound: Compound, piece: CompoundPlace): void {
  const at = compoundPoint(compound, piece.lx, piece.ly);
  const front = piece.yaw + compound.rotDeg;
  piece.x = at.x;
  piece.y = at.y;
  piece.front = (front * Math.PI) / 180;
  piece.j = hullFrame(front);
}
