/** What the selected weapon would hit. Finding it draws nothing, so a flight without a screen has its locks too. */

import { audio } from "../../audio/index.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { isGearUp, player, playerCentre } from "../../core/jet/player.js";
import { isGameRunning } from "../../core/run-flags.js";
import { ARM_WEAPONS, RADAR_SQ } from "../../core/sortie/weapon-constants.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Compound, CompoundPart, WorldTarget } from "../../core/world/world-target.js";
import { droneRounds } from "../../friendly/index.js";
import { radarBlocked } from "../../world/index.js";
import { bodyOf } from "../aim.js";
import { type WeaponFamily, weaponFamily } from "../families.js";
import { gbuRange } from "../trigger/bomb-shots.js";
import { distanceSq, isOnScreen, offNose } from "./bearing.js";

/** Degrees either side of the nose. */
const STRIKE_CONE = 30;
const GBU_CONE = 40;
/** The guided-bomb box takes what is drawn this near to the screen, px at zoom 1. */
const GBU_MARGIN = 50;

/** The family whose lock is looked for now; null while the jet can't aim, and behind menus and laptop. */
export function aimingFamily(): WeaponFamily | null {
  const name = player.weapons[player.selectedWeaponIndex];
  const canAim = isGearUp() && !player.maneuver && player.alpha > 0 && !player.isCrashing;
  return isGameRunning && canAim && name !== undefined ? weaponFamily(name) : null;
}

export function findLocks(): void {
  const name = player.weapons[player.selectedWeaponIndex];
  const family = aimingFamily();
  player.strikeTarget = family === "strike" ? strikeLock(name) : null;
  if (family === "anti-radiation") findEmitter(name);
  else {
    player.lockedTarget = null;
    player.hasLock = false;
  }
  if (family === "guided-bomb" || family === "jagm") findGuidedTarget(name, family);
  else clearGuidedTarget();
}

/** The compound nearest the nose that the warning receiver knows. */
function strikeLock(name: string): Compound | null {
  const hasRound = player.weaponQuantities[player.selectedWeaponIndex] > 0 || droneRounds("lead", name) > 0;
  let best: Compound | null = null;
  let least = STRIKE_CONE;
  for (let i = 0; hasRound && i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.compound !== true || !target.alive || target.unplaced || target.detection <= 0) continue;
    if (distanceSq(target) > RADAR_SQ) continue;
    const off = offNose(target);
    if (off > least) continue;
    best = target as Compound;
    least = off;
  }
  if (best && best !== player.lastStrikeTarget) audio.playLock();
  player.lastStrikeTarget = best;
  return best;
}

function isEmitter(target: WorldTarget): boolean {
  if (target.type === "sam") return true;
  if (target.type === "ship") return !target.samDown;
  if (target.type !== "part") return false;
  const { role } = target as CompoundPart;
  return role === "radar" || role === "sam";
}

/** The nearest radar in the missile's cone. */
function findEmitter(name: string): void {
  const { lockMi, cone } = ARM_WEAPONS[name];
  let best: WorldTarget | null = null;
  let least = (lockMi * PIXELS_PER_MILE) ** 2;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (!target.alive || !isEmitter(target)) continue;
    const square = distanceSq(target);
    if (square > least || offNose(target) > cone) continue;
    if (radarBlocked(playerCentre(), target)) continue;
    best = target;
    least = square;
  }
  player.lockedTarget = best;
  if (best && !player.hasLock) audio.playLock();
  player.hasLock = best !== null;
}

function clearGuidedTarget(): void {
  player.gbuTarget = null;
  player.gbuFireReady = false;
  player.gbuHasAcquired = false;
  player.gbuToneReady = false;
}

/** The nearest thing on the screen ahead; a bomb must also be near enough to reach it. */
function findGuidedTarget(name: string, family: WeaponFamily): void {
  let best: WorldTarget | null = null;
  let least = Infinity;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (!target.alive || target.compound === true || target.type === "fighter" || target.unplaced) continue;
    const square = distanceSq(target);
    if (square >= least || offNose(target) > GBU_CONE) continue;
    if (!isOnScreen(target.x, bodyOf(target).y, GBU_MARGIN)) continue;
    best = target;
    least = square;
  }
  if (!best) {
    clearGuidedTarget();
    return;
  }
  player.gbuTarget = best;
  if (!player.gbuHasAcquired) audio.playOneShot("ground-targeted", 1.3);
  player.gbuHasAcquired = true;
  const reach = family === "jagm" ? Infinity : gbuRange(name, player.currentSpeed);
  player.gbuFireReady = least <= reach * reach;
  if (player.gbuFireReady && !player.gbuToneReady) audio.playOneShot("ground-tone", 0.8);
  player.gbuToneReady = player.gbuFireReady;
}
