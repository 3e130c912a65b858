/** What a blast does to everything round it. */

import { chance } from "../../core/chance.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import { killer } from "../../core/sortie/killer.js";
import { worldTargets } from "../../core/world/world-lists.js";
import {
  type BridgeTarget,
  type CompoundPart,
  isBridge,
  isPart,
  type WorldTarget,
} from "../../core/world/world-target.js";
import { burn } from "../../effects/index.js";
import { compoundAttacked } from "../../enemy/index.js";
import { missionImpact } from "../../missions/index.js";
import { damageBuildingsAt, onCanyonDeck } from "../../world/index.js";
import { killTarget } from "./kill.js";

/** Town buildings feel a blast within this share of its radius; so many of those that fall burn. */
const BUILDING_SHARE = 0.5;
const FIRE_SITES = 6;

/** From the middle of the largest building to its corner, world units. */
const LARGEST_HALL = 220;

/** Squared distance to a bridge's deck, bank to bank. */
function deckDistSq({ ax, ay, bx, by, hw }: BridgeTarget, x: number, y: number): number {
  const dx = bx - ax;
  const dy = by - ay;
  const t = asShare(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1));
  const awayX = ax + dx * t - x;
  const awayY = ay + dy * t - y;
  return Math.max(0, Math.sqrt(awayX * awayX + awayY * awayY) - hw) ** 2;
}

/** True on the deck of a bridge that stands. */
export function isOnBridge(x: number, y: number): boolean {
  for (const target of worldTargets)
    if (isBridge(target) && target.alive && deckDistSq(target, x, y) === 0) return true;
  return onCanyonDeck({ x, y }) !== null;
}

/** True for a map point within a part's walls. */
function isInside(part: CompoundPart, x: number, y: number): boolean {
  const kind = compoundSprites.parts[part.part];
  if (!kind) return false;
  const [width, length] = kind.size;
  const cos = Math.cos(part.front);
  const sin = Math.sin(part.front);
  const along = (x - part.x) * cos + (y - part.y) * sin;
  const across = (y - part.y) * cos - (x - part.x) * sin;
  return Math.abs(along) < (length * COMPOUND_UPM) / 2 && Math.abs(across) < (width * COMPOUND_UPM) / 2;
}

export interface Blast {
  x: number;
  y: number;
  /** World units; the damage falls from the centre to nothing here. */
  radius: number;
  damage: number;
  /** Strong enough for igloos and deep bunkers. */
  isHeavy?: boolean;
  /** It goes off inside what it falls on, which feels all of it however far from its middle that is. */
  breaksIn?: boolean;
  /** A target that it must leave alone. */
  spare?: WorldTarget;
}

export function hurtTargets(blast: Blast): void {
  const { x, y, radius, isHeavy = false, breaksIn = false, spare } = blast;
  const reach = breaksIn ? Math.max(radius, LARGEST_HALL) : radius;
  const isReached = (target: WorldTarget): boolean => {
    if (!target.alive || target.compound === true || target === spare) return false;
    if (target.heavyOnly && !isHeavy) return false;
    return (Math.abs(target.x - x) < reach && Math.abs(target.y - y) < reach) || isBridge(target);
  };
  // All of them first: a kill may change the world's list.
  for (const target of worldTargets.filter(isReached)) hurt(target, blast);
}

function blastDistSq(target: WorldTarget, { x, y, breaksIn }: Blast): number {
  if (isBridge(target)) return deckDistSq(target, x, y);
  if (breaksIn && isPart(target) && isInside(target, x, y)) return 0;
  return (target.x - x) ** 2 + (target.y - y) ** 2;
}

function hurt(target: WorldTarget, blast: Blast): void {
  if (!target.alive) return;
  const { x, y, radius, damage } = blast;
  const square = blastDistSq(target, blast);
  if (square >= radius * radius) return;
  target.health -= damage * (1 - Math.sqrt(square) / radius);
  if (isPart(target)) compoundAttacked(target);
  if (isBridge(target)) target.lastHit = { x, y };
  if (target.health <= 0) killTarget(target);
}

/** A blast in a town: buildings fall, and the first few of them burn. */
export function blastBuildings(x: number, y: number, radius: number, damage: number): void {
  const fallen = damageBuildingsAt(x, y, radius * BUILDING_SHARE, damage);
  missionImpact(
    x,
    y,
    fallen.filter(({ isScenery }) => !isScenery),
    killer,
  );
  for (let i = 0; i < Math.min(fallen.length, FIRE_SITES); i++) {
    const { x: bx, y: by, h, lift } = fallen[i];
    const big = Math.min(2, 0.6 + h / 30);
    burn(bx, by, {
      lift,
      fire: 0.5 + 0.3 * chance(),
      fireTime: 1200 + 1200 * chance(),
      size: 14 * big,
      smoke: 0.12,
      smokeTime: 3600 + 2400 * chance(),
      smokeSize: 26 * big,
    });
  }
}
