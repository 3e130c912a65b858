/** Marks weapons that are on safe: an X where the selected one would have aimed. */

import { type Point, pointAlong } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { bodyOf, canAim, drawDisarmX, playerShooter, selectedWeapon } from "../../weapons/index.js";

/** Without a target the mark lies this far ahead. */
const AHEAD = 850;

function markPoint(bombAim: Readonly<Point> | null): Readonly<Point> {
  const { sensor, target } = playerShooter.lock;
  if (sensor === "heat" && target) return target;
  if (sensor === "box" && target) return bodyOf(target as WorldTarget);
  if (bombAim) return bombAim;
  return pointAlong(drawnJet, drawnJet.heading, AHEAD);
}

/** `bombAim`: where this frame's bomb mark lies. */
export function drawSafeMark(bombAim: Readonly<Point> | null): void {
  if (player.disarmed && canAim() && selectedWeapon() !== undefined) drawDisarmX(markPoint(bombAim));
}
