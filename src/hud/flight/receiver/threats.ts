/** Everything hostile on the warning receiver, and the jet's own locks and missiles. */

import { now } from "../../../core/clock.js";
import { gameState } from "../../../core/game-state.js";
import { player, playerCentreX, playerCentreY } from "../../../core/player.js";
import type { Missile } from "../../../core/projectile.js";
import { activeWaypoints } from "../../../core/waypoint.js";
import { wingman } from "../../../core/wingman.js";
import { projectiles, worldTargets } from "../../../core/world-lists.js";
import type { Compound, WorldTarget } from "../../../core/world-target.js";
import { AMBER, GREEN, LINE, RED, WHITE } from "../hud-style.js";
import { type Marks, markShape, placeLine, placeMark, symbolShape } from "../marks.js";
import { place, placeHeld, SCOPE, spot } from "./scope.js";

/** Enemy missiles guided by a radar: a SAM site's, a warship's, a compound's, an interceptor's. */
const RWR_RADAR_SAMS: ReadonlySet<string> = new Set(["SAM-MISSLE", "SHIP-SAM", "STRUCT-SAM", "AA-RADAR"]);
/** Missiles flash between their colour and black, ms. */
const RWR_MSL_FLASH_MS = 125;
const NOTCH_COLOR = 0x40e0ff;
const FIGHTER_COLOR = 0xff4a3a;

const FIGHTER = symbolShape("fighter", 3, true);
const DRONE = symbolShape("sam", 1);
const SITE = symbolShape("structure", 4);
const COMPOUND = symbolShape("structure", 3);
const UNIT = symbolShape("ground", 1);
const TARGET_RING = markShape((graphics) => graphics.circle(0, 0, 7).stroke({ color: WHITE, width: 1.5 }));
const NOTCH = markShape((graphics) => {
  const reach = 0.92 * SCOPE;
  for (let at = -reach; at + 7 <= reach; at += 12) graphics.rect(at, -1, 7, 2).fill(WHITE);
});

function isRadarGuided({ isEnemy, lifespan, name }: Missile): boolean {
  return isEnemy === true && lifespan > 0 && RWR_RADAR_SAMS.has(name);
}

function launcherOf({ originId }: Missile): WorldTarget | null {
  for (let i = 0; originId && i < worldTargets.length; i++)
    if (worldTargets[i].id === originId) return worldTargets[i].alive ? worldTargets[i] : null;
  return null;
}

/** Lines to the radars that guide missiles at the jet or the wingman; the answer is how many. */
export function drawGuidance(marks: Marks): number {
  let count = 0;
  for (let i = 0; i < projectiles.length; i++) {
    const missile = projectiles[i];
    if (missile.type !== "missile" || !isRadarGuided(missile)) continue;
    const atJet = missile.target === player;
    const atWingman = missile.target === wingman && wingman.active && missile.name === "AA-RADAR";
    const launcher = atJet || atWingman ? launcherOf(missile) : null;
    if (!launcher) continue;
    const { x, y } = placeHeld(launcher);
    if (atWingman) placeHeld(wingman);
    else place(player.x, player.y);
    placeLine(marks, spot.x, spot.y, x, y, LINE, AMBER, 0.6);
    count++;
  }
  return count;
}

/** For beginners: the two headings that put the jet square across its line to a guiding radar. */
export function drawNotchGuides(marks: Marks): void {
  if (gameState.difficulty !== "ensign") return;
  for (let i = 0; i < projectiles.length; i++) {
    const missile = projectiles[i];
    if (missile.type !== "missile" || missile.target !== player || !isRadarGuided(missile)) continue;
    const { siteX, siteY } = missile;
    if (siteX === undefined || siteY === undefined || hasEarlierGuide(i, siteX, siteY)) continue;
    const turn = Math.atan2(siteY - playerCentreY(), siteX - playerCentreX()) + Math.PI / 2;
    placeMark(marks, NOTCH, 0, 0, turn, NOTCH_COLOR, 0.85);
  }
}

/** Missiles of one site share a guide. */
function hasEarlierGuide(before: number, x: number, y: number): boolean {
  for (let i = 0; i < before; i++) {
    const other = projectiles[i];
    if (other.type !== "missile" || other.target !== player || !isRadarGuided(other)) continue;
    if (
      Math.round(other.siteX ?? Infinity) === Math.round(x) &&
      Math.round(other.siteY ?? 0) === Math.round(y)
    )
      return true;
  }
  return false;
}

/** The jet's radar lock, and the compound that a strike missile would hit. */
export function drawLocks(marks: Marks): void {
  if (player.amraamTarget) {
    const { x, y } = placeHeld(player.amraamTarget);
    placeLine(marks, 0, 0, x, y, 4, GREEN, 0.25);
    placeLine(marks, 0, 0, x, y, 1.5, 0xccffcc, 0.95);
  }
  if (player.strikeTarget) {
    const { x, y } = placeHeld(player.strikeTarget);
    placeLine(marks, 0, 0, x, y, 4, WHITE, 0.2);
    placeLine(marks, 0, 0, x, y, 1.5, WHITE, 0.95);
    placeMark(marks, TARGET_RING, x, y, 0, WHITE, 0.95);
  }
}

function isWaypoint({ x, y }: WorldTarget): boolean {
  for (let i = 0; i < activeWaypoints.length; i++)
    if (activeWaypoints[i].x === x && activeWaypoints[i].y === y) return true;
  return false;
}

function isCompound(target: WorldTarget): target is Compound {
  return target.compound === true;
}

function hasActiveRadar({ parts }: Compound): boolean {
  for (let i = 0; i < parts.length; i++)
    if (parts[i].alive && (parts[i].role === "sam" || parts[i].role === "radar")) return true;
  return false;
}

/**
 * Every detected enemy: aircraft at any distance, the rest inside the square. Single units, a compound's parts among
 * them, go below the sites that they belong to. The answer is how many.
 */
export function drawContacts(marks: Marks, unitMarks: Marks): number {
  let count = 0;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.detection <= 0 || !target.alive || target.type === "bridge") continue;
    const isAircraft = target.type === "fighter" || target.type === "drone";
    if ((!isAircraft && !place(target.x, target.y).isInside) || isWaypoint(target)) continue;
    count++;
    if (isAircraft) drawAircraft(marks, target);
    else drawGroundContact(marks, unitMarks, target);
  }
  return count;
}

function drawAircraft(marks: Marks, target: WorldTarget): void {
  const { x, y } = placeHeld(target);
  const turn = ((target.heading ?? 0) * Math.PI) / 180;
  if (target.type === "fighter") placeMark(marks, FIGHTER, x, y, turn, FIGHTER_COLOR, target.detection);
  else placeMark(marks, DRONE, x, y, turn, RED, target.detection);
}

/** Orange where a radar of the air defence is active, white where it is silent, red the rest. */
function drawGroundContact(marks: Marks, unitMarks: Marks, target: WorldTarget): void {
  const { x, y } = spot;
  const { type, detection } = target;
  if (type === "sam" || type === "ship")
    placeMark(marks, SITE, x, y, 0, target.samDown ? WHITE : AMBER, detection);
  else if (isCompound(target))
    placeMark(marks, COMPOUND, x, y, 0, hasActiveRadar(target) ? AMBER : WHITE, detection);
  else placeMark(unitMarks, UNIT, x, y, target.rotation ?? 0, target.spotted ? AMBER : RED, detection);
}

/** Every missile in the air, flashing; the answer is how many of them are the enemy's. */
export function drawMissiles(marks: Marks): number {
  const isLit = Math.floor(now() / RWR_MSL_FLASH_MS) % 2 === 0;
  let count = 0;
  for (let i = 0; i < projectiles.length; i++) {
    const missile = projectiles[i];
    if (missile.type !== "missile" || missile.lifespan <= 0) continue;
    const { x, y, isInside } = place(missile.x, missile.y);
    if (!isInside) continue;
    if (missile.isEnemy) count++;
    const colour = missile.isEnemy ? (RWR_RADAR_SAMS.has(missile.name) ? AMBER : RED) : GREEN;
    placeMark(marks, UNIT, x, y, 0, isLit ? colour : 0x000000, isLit && !missile.isEnemy ? 0.5 : 1);
  }
  return count;
}
