/** The cluster bomb's strike zone, its forty landing spots, and which of them get a victim. */

import { chance } from "../../core/chance.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import { fromFrame, nearestOf, toFrame } from "../../core/geometry.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { BombletSpot } from "../../core/sortie/projectile.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import {
  type CompoundPart,
  type EnemyFighter,
  isPlaced,
  type WorldTarget,
} from "../../core/world/world-target.js";

/** Half as much again of the area of nine tenths of a supply depot's pad. */
const PAD_SHARE = 0.9 * Math.sqrt(1.5);
/** The pad while the compounds' data is missing, metres. */
const PLAIN_PAD = { w: 118, h: 92 };
const ALONG = 8;
const ACROSS = 5;
const JITTER = 0.8;
/** Hardened or tall buildings that bomblets don't bring down. */
const CBU_SPARED: ReadonlySet<string> = new Set([
  "ammo_igloo",
  "control_tower",
  "deep_bunker",
  "drone_store",
  "factory_hall",
  "has",
  "hq_bunker",
  "hq_tower",
  "port_warehouse",
  "vehicle_shed",
  "warehouse",
]);

/** World units along the bomb's heading and across it. */
export function cbuZone(): { along: number; across: number } {
  const { w, h } = compoundSprites.layouts.supply_depot?.pad ?? PLAIN_PAD;
  const k = COMPOUND_UPM * PAD_SHARE;
  return { along: Math.max(w, h) * k, across: Math.min(w, h) * k };
}

/** What the cluster bomb kills: soft parts, vehicles, SAM sites, and aircraft on the ground. */
export function cbuVictim(target: WorldTarget): boolean {
  const { takesBomblets, place } = kindOf(target);
  if (!takesBomblets || !target.alive || !isPlaced(target)) return false;
  if (place === "air") return Boolean((target as EnemyFighter).ground);
  return !CBU_SPARED.has((target as CompoundPart).part);
}

/** Forty spots on a loose grid, as offsets from the zone's centre. */
export function cbuSpots(heading: number): BombletSpot[] {
  const { along, across } = cbuZone();
  const spots: BombletSpot[] = [];
  for (let i = 0; i < ALONG; i++)
    for (let j = 0; j < ACROSS; j++) {
      const ahead = ((i + 0.5 + (chance() - 0.5) * JITTER) / ALONG - 0.5) * along;
      const right = ((j + 0.5 + (chance() - 0.5) * JITTER) / ACROSS - 0.5) * across;
      spots.push({ ...fromFrame({ ahead, right }, heading), kill: null });
    }
  return spots;
}

/**
 * Gives every victim in the zone round (cx, cy) a spot of its own: the nearest free one, else a new one. The spots are
 * offsets from (ox, oy).
 */
export function cbuAssign(
  spots: BombletSpot[],
  cx: number,
  cy: number,
  heading: number,
  ox: number,
  oy: number,
): void {
  const { along, across } = cbuZone();
  for (const target of worldTargets) {
    const { ahead, right } = toFrame({ x: target.x - cx, y: target.y - cy }, heading);
    if (Math.abs(ahead) > along / 2 || Math.abs(right) > across / 2) continue;
    if (!cbuVictim(target) || spots.some(({ kill }) => kill === target)) continue;
    const at = { x: target.x - ox, y: target.y - oy };
    const free = nearestOf(
      spots.filter(({ kill }) => !kill),
      at,
    );
    if (free) Object.assign(free, at, { kill: target });
    else spots.push({ ...at, kill: target });
  }
}
