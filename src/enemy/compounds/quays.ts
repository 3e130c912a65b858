/** Ports reach out over the water. */

import { COMPOUND_UPM } from "../../core/constants.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Compound } from "../../core/world/world-target.js";

/** A port's quay wall faces the water this far from the port's centre, metres. */
export const QUAY_WALL_M = 33;

function covers({ x, y, rot }: Compound, atX: number, atY: number): boolean {
  const pad = compoundSprites.layouts.marina?.pad;
  if (!pad) return false;
  const dx = (atX - x) / COMPOUND_UPM;
  const dy = (atY - y) / COMPOUND_UPM;
  const along = dx * Math.cos(rot) + dy * Math.sin(rot);
  const seaward = dy * Math.cos(rot) - dx * Math.sin(rot);
  return Math.abs(along) < pad.w / 2 && seaward < QUAY_WALL_M && seaward > -pad.h / 2;
}

/** True on a port's ground, also where that stands in the sea. */
export function isOnQuay(x: number, y: number): boolean {
  for (const target of worldTargets)
    if (target.type === "marina" && covers(target as Compound, x, y)) return true;
  return false;
}
