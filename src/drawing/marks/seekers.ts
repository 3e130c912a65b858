/** Tells fire control each frame which seekers and radars are looking, and marks weapons that are on safe. */

import type { Point } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { isGearUp, player } from "../../core/jet/player.js";
import { isGameRunning, isPaused } from "../../core/run-flags.js";
import { RADAR_AAMS } from "../../core/sortie/weapon-constants.js";
import { projectiles } from "../../core/world/world-lists.js";
import { bodyOf, drawDisarmX, updateAmraamRadar, updateSidewinderSeeker } from "../../weapons/index.js";
import { hasRounds, isArmed, selectedWeapon, showsAimMarks } from "./aim-gate.js";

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

const mark: Point = { x: 0, y: 0 };

/** Where a weapon on safe would have aimed. */
function safeMark(bombAim: Readonly<Point> | null): Readonly<Point> {
  const target = selectedWeapon()?.includes("9X") ? player.sidewinderTarget : null;
  if (target) return target;
  const { gbuTarget } = player;
  if (!gbuTarget && bombAim) return bombAim;
  const heading = (drawnJet.heading * Math.PI) / 180;
  mark.x = gbuTarget ? gbuTarget.x : drawnJet.x + SAFE_AHEAD * Math.sin(heading);
  mark.y = gbuTarget ? bodyOf(gbuTarget).y : drawnJet.y - SAFE_AHEAD * Math.cos(heading);
  return mark;
}

/** `bombAim`: where this frame's bomb mark lies. */
export function drawSafeMark(bombAim: Readonly<Point> | null): void {
  if (!player.disarmed || !showsAimMarks() || selectedWeapon() === undefined) return;
  drawDisarmX(safeMark(bombAim));
}
