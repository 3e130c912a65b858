/** Tells fire control each frame which seekers and radars are looking, and marks weapons that are on safe. */

import { drawnJet } from "../../core/drawn-jet.js";
import type { Point } from "../../core/geometry.js";
import { cannonAimGraphics } from "../../core/layers.js";
import { player } from "../../core/player.js";
import { isGameRunning, isPaused } from "../../core/run-flags.js";
import { RADAR_AAMS } from "../../core/weapon-constants.js";
import { projectiles } from "../../core/world-lists.js";
import { bulletAimY, drawDisarmX, updateAmraamRadar, updateSidewinderSeeker } from "../../weapons/index.js";
import { hasRounds, isArmed, isGearUp, selectedWeapon, showsAimMarks } from "./aim-gate.js";

/** Without a target the safe mark lies this far ahead. */
const SAFE_AHEAD = 850;

/** A radar missile of ours still needs the radar to guide it. */
function isGuidingMissile(): boolean {
  return projectiles.some(
    (shot) => shot.type === "missile" && !shot.isEnemy && shot.target !== null && shot.name in RADAR_AAMS,
  );
}

export function updateSeekers(): void {
  const weapon = selectedWeapon() ?? "";
  const seeks =
    weapon === "AIM-9X Sidewinder" && isGameRunning && !isPaused && showsAimMarks() && hasRounds();
  updateSidewinderSeeker(seeks);

  const radar = RADAR_AAMS[weapon];
  const searches =
    radar !== undefined && isGameRunning && isArmed() && isGearUp() && (hasRounds() || isGuidingMissile());
  updateAmraamRadar(searches, radar?.lockMi);
}

/** Where a weapon on safe would have aimed. */
function safeMark(bombAim: Point | null): Point {
  const target = selectedWeapon()?.includes("9X") ? player.sidewinderTarget : null;
  if (target) return target;
  if (player.gbuTarget) return { x: player.gbuTarget.x, y: bulletAimY(player.gbuTarget) };
  if (bombAim) return bombAim;
  const heading = (drawnJet.heading * Math.PI) / 180;
  return {
    x: drawnJet.x + SAFE_AHEAD * Math.sin(heading),
    y: drawnJet.y - SAFE_AHEAD * Math.cos(heading),
  };
}

/** `bombAim`: where this frame's bomb mark lies. */
export function drawSafeMark(bombAim: Point | null): void {
  if (!player.disarmed || !showsAimMarks() || selectedWeapon() === undefined) return;
  const { x, y } = safeMark(bombAim);
  drawDisarmX(cannonAimGraphics, x, y);
}
