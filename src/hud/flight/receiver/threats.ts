/** Everything hostile on the warning receiver, and the jet's own locks and missiles. */

import { isRadarGuided } from "../../../core/arsenal/arsenal.js";
import { gameState } from "../../../core/campaign/game-state.js";
import { bearingTo, DEGREE, type Point } from "../../../core/geometry.js";
import { player, playerCentre } from "../../../core/jet/player.js";
import type { Missile, Projectile } from "../../../core/sortie/projectile.js";
import { activeWaypoints } from "../../../core/sortie/waypoint.js";
import { wingman } from "../../../core/sortie/wingman.js";
import { now } from "../../../core/time/clock.js";
import { headingOf } from "../../../core/world/target-heading.js";
import { hasRadar, kindOf, type TargetKind } from "../../../core/world/target-kinds.js";
import { projectiles, worldTargets } from "../../../core/world/world-lists.js";
import type { Compound, WorldTarget } from "../../../core/world/world-target.js";
import type { StampBatch } from "../../../effects/index.js";
import { locksOnJet } from "../../../enemy/index.js";
import { playerShooter } from "../../../weapons/index.js";
import { AMBER, GREEN, LINE, RED, WHITE } from "../hud-style.js";
import { iconSymbol, lineSymbol, newSymbol, stampLine } from "../symbol-sheet.js";
import { SCOPE, scope, toScope, toScopeHeld } from "./scope.js";

/** Missiles flash between their colour and black, ms. */
const RWR_MSL_FLASH_MS = 125;
/** The line of a radar that is about to fire flashes until its missile flies, ms. */
const LOCK_FLASH_MS = 200;
const NOTCH_COLOR = 0x40e0ff;
const FIGHTER_COLOR = 0xff4a3a;

const FIGHTER = iconSymbol("fighter", 3, true);
const DRONE = iconSymbol("sam", 1);
const SITE = iconSymbol("structure", 4);
const COMPOUND = iconSymbol("structure", 3);
const UNIT = iconSymbol("ground", 1);
const TARGET_RING = newSymbol(16, 16, (context) => {
  context.beginPath();
  context.arc(0, 0, 7, 0, 2 * Math.PI);
  context.lineWidth = 1.5;
  context.stroke();
});
const NOTCH_REACH = 0.92 * SCOPE;
const NOTCH = newSymbol(2 * NOTCH_REACH, 2, (context) => {
  for (let at = -NOTCH_REACH; at + 7 <= NOTCH_REACH; at += 12) context.fillRect(at, -1, 7, 2);
});
export const THIN_LINE = lineSymbol(LINE);
const BROAD_LINE = lineSymbol(4);

const MIDDLE = { x: 0, y: 0 } as const;

function followsRadar({ isEnemy, lifespan, name }: Missile): boolean {
  return isEnemy === true && lifespan > 0 && isRadarGuided(name);
}

export function launcherOf({ origin }: Missile): WorldTarget | null {
  return origin?.alive ? origin : null;
}

/** A line from a radar to the aircraft that it holds. */
function drawBeam(marks: StampBatch, radar: Readonly<Point>, held: Readonly<Point>, isLit = false): void {
  const from = toScopeHeld(radar);
  const to = toScopeHeld(held);
  if (isLit) stampLine(marks, BROAD_LINE, from, to, AMBER, 140);
  stampLine(marks, THIN_LINE, from, to, AMBER, isLit ? 255 : 153);
}

/** Lines to the radars that hold the jet or the wingman; the answer is how many. */
export function drawGuidance(marks: StampBatch): number {
  const locks = locksOnJet();
  const isLit = Math.floor(now() / LOCK_FLASH_MS) % 2 === 0;
  for (const radar of locks) drawBeam(marks, radar, player, isLit);
  let count = locks.length;
  for (const missile of projectiles) {
    if (missile.type !== "missile" || !followsRadar(missile)) continue;
    const atWingman = missile.target === wingman && wingman.active && missile.name === "AA-RADAR";
    const launcher = missile.target === player || atWingman ? launcherOf(missile) : null;
    if (!launcher) continue;
    drawBeam(marks, launcher, atWingman ? wingman : player);
    count++;
  }
  return count;
}

function isGuidedAtJet(shot: Projectile): shot is Missile {
  return shot.type === "missile" && shot.target === player && followsRadar(shot) && shot.siteX < Infinity;
}

/** Where the radars stand that hold the jet, with or without a missile on its way. */
function radarsOnJet(): Readonly<Point>[] {
  const guiding = projectiles.filter(isGuidedAtJet).map(({ siteX, siteY }) => ({ x: siteX, y: siteY }));
  return [...locksOnJet(), ...guiding];
}

/** For beginners: the two headings that put the jet square across its line to such a radar. */
export function drawNotchGuides(marks: StampBatch): void {
  if (gameState.difficulty !== "ensign") return;
  // One radar's missiles share a guide.
  const bearings = new Set(radarsOnJet().map((radar) => bearingTo(playerCentre(), radar)));
  for (const bearing of bearings) {
    const guide = marks.next(NOTCH.texture, MIDDLE, NOTCH_COLOR, 217);
    guide.rotation = bearing * DEGREE;
  }
}

/** The jet's radar lock, and the compound that a strike missile would hit. */
export function drawLocks(marks: StampBatch): void {
  const { sensor, target } = playerShooter.lock;
  if (sensor === "radar" && target) drawLock(marks, target, GREEN, 0xccffcc);
  if (sensor !== "compound" || !target) return;
  drawLock(marks, target, WHITE, WHITE);
  marks.next(TARGET_RING.texture, toScopeHeld(target), WHITE);
}

function drawLock(marks: StampBatch, target: Readonly<Point>, glow: number, core: number): void {
  const to = toScopeHeld(target);
  stampLine(marks, BROAD_LINE, MIDDLE, to, glow, 60);
  stampLine(marks, THIN_LINE, MIDDLE, to, core, 242);
}

export function isWaypoint({ x, y }: WorldTarget): boolean {
  for (let i = 0; i < activeWaypoints.length; i++)
    if (activeWaypoints[i].x === x && activeWaypoints[i].y === y) return true;
  return false;
}

export function isCompound(target: WorldTarget): target is Compound {
  return target.compound === true;
}

export function hasActiveRadar({ parts }: Compound): boolean {
  return parts.some((part) => part.alive && hasRadar(part));
}

/**
 * Every detected enemy: aircraft at any distance, the rest inside the square. Single units, a compound's parts among
 * them, go below the sites that they belong to. The answer is how many.
 */
export function drawContacts(marks: StampBatch, unitMarks: StampBatch): number {
  const { reach } = scope;
  let count = 0;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.detection <= 0 || !target.alive) continue;
    const kind = kindOf(target);
    if (kind.mark === null) continue;
    const isAircraft = kind.place === "air";
    const isBeyond = Math.abs(target.x - player.x) > reach || Math.abs(target.y - player.y) > reach;
    if ((isBeyond && !isAircraft) || isWaypoint(target)) continue;
    count++;
    const opacity = Math.round(255 * target.detection);
    if (isAircraft) markAircraft(marks, target, kind, opacity);
    else markOnGround(marks, unitMarks, target, kind, opacity);
  }
  return count;
}

function markAircraft(marks: StampBatch, target: WorldTarget, kind: TargetKind, opacity: number): void {
  const at = toScopeHeld(target);
  const mark =
    kind.mark === "fighter"
      ? marks.next(FIGHTER.texture, at, FIGHTER_COLOR, opacity)
      : marks.next(DRONE.texture, at, RED, opacity);
  mark.rotation = headingOf(target) * DEGREE;
}

/** Orange where a radar of the air defence is active, white where it is silent, red the rest. */
function markOnGround(
  marks: StampBatch,
  unitMarks: StampBatch,
  target: WorldTarget,
  kind: TargetKind,
  opacity: number,
): void {
  const at = toScopeHeld(target);
  if (kind.mark === "site") marks.next(SITE.texture, at, target.samDown ? WHITE : AMBER, opacity);
  else if (isCompound(target))
    marks.next(COMPOUND.texture, at, hasActiveRadar(target) ? AMBER : WHITE, opacity);
  else {
    const mark = unitMarks.next(UNIT.texture, at, target.spotted ? AMBER : RED, opacity);
    mark.rotation = headingOf(target) * DEGREE;
  }
}

/** Every missile in the air, flashing; the answer is how many of them are the enemy's. */
export function drawMissiles(marks: StampBatch): number {
  const isLit = Math.floor(now() / RWR_MSL_FLASH_MS) % 2 === 0;
  const { reach } = scope;
  let count = 0;
  for (let i = 0; i < projectiles.length; i++) {
    const missile = projectiles[i];
    if (missile.type !== "missile" || missile.lifespan <= 0) continue;
    if (Math.abs(missile.x - player.x) > reach || Math.abs(missile.y - player.y) > reach) continue;
    if (missile.isEnemy) count++;
    const colour = missile.isEnemy ? (isRadarGuided(missile.name) ? AMBER : RED) : GREEN;
    const opacity = isLit && !missile.isEnemy ? 128 : 255;
    marks.next(UNIT.texture, toScope(missile), isLit ? colour : 0x000000, opacity);
  }
  return count;
}
