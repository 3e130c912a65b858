/** Red circles near the last enemies of a nearly cleared sector: where to look, without giving them away. */

import { gameState } from "../../core/campaign/game-state.js";
import { isSecured } from "../../core/campaign/mission.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { sectorTargets } from "../sector-targets.js";
import type { MapView } from "./map-view.js";
import { targetPlace } from "./sites.js";

const HINT_R = 3 * PIXELS_PER_MILE;
/** Shown while fewer than this share of a sector's targets live. */
const FEW = 0.15;
/** A circle's middle lies up to this far off its enemies, world units. */
const OFFSET = 1000;

interface Group {
  x: number;
  y: number;
  members: number;
  /** Its first member: it fixes how the circle is moved. */
  key: string;
}

/** Enemies near each other share a circle about their middle. */
function groupNearby(island: Island, targets: readonly WorldTarget[]): Group[] {
  const groups: Group[] = [];
  for (const target of targets) {
    const { x, y } = targetPlace(island, target);
    const group = groups.find((other) => Math.hypot(other.x - x, other.y - y) <= HINT_R);
    if (group) {
      group.members++;
      group.x += (x - group.x) / group.members;
      group.y += (y - group.y) / group.members;
    } else groups.push({ x, y, members: 1, key: target.id });
  }
  return groups;
}

/** Moves the circle off its group, always in the same way, so that it neither tells the place nor jumps about. */
function displaced({ x, y, key }: Group): Point {
  let hash = 0;
  for (let i = 0; i < key.length; i++) hash = (Math.imul(hash, 31) + key.charCodeAt(i)) | 0;
  const angle = ((hash & 1023) / 1023) * Math.PI * 2;
  const distance = (((hash >>> 10) & 1023) / 1023) * OFFSET;
  return { x: x + Math.cos(angle) * distance, y: y + Math.sin(angle) * distance };
}

export function remnantHints(island: Island): Point[] {
  const { name } = island;
  if (isSecured(name) || gameState.sectorsCleared?.includes(name)) return [];
  const targets = sectorTargets(island);
  const live = targets.filter((target) => target.alive);
  return live.length < FEW * targets.length ? groupNearby(island, live).map(displaced) : [];
}

/** On a small map they are drawn wider than a symbol, which would hide them, px. */
const LEAST_R = 6.8;
/** A smaller circle is drawn whole: of its dashes two or three specks would be left, px. */
const DASHED_FROM = 12;

export function hintRadius({ scaleX, lineK }: MapView): number {
  return Math.max(HINT_R * scaleX, LEAST_R * lineK);
}

/** Stronger where the map is seen from afar, and on the cockpit's small, dim display. */
export function drawRemnantHints(view: MapView): void {
  const { ctx, hints, scaleX, scaleY, lineK, live } = view;
  const isBold = lineK > 1 || live;
  const r = hintRadius(view);
  ctx.save();
  if (r >= DASHED_FROM) ctx.setLineDash([5, 5]);
  ctx.lineWidth = 1.5 * lineK;
  ctx.fillStyle = `rgba(255, 40, 30, ${isBold ? 0.32 : 0.22})`;
  ctx.strokeStyle = `rgba(255, 60, 40, ${isBold ? 0.9 : 0.55})`;
  for (const { x, y } of hints) {
    ctx.beginPath();
    ctx.arc(x * scaleX, y * scaleY, r, 0, Math.PI * 2);
    ctx.fill();
    ctx.stroke();
  }
  ctx.restore();
}
