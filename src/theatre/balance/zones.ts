/** How hard a place is by where it lies on the way of the campaign's push, and what a sector there holds. */

import type { DifficultyName, TheaterMode } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Push } from "../../landscape/landform/push.js";

/** Mission 2 grows harder from the south-west to the north-east: the direction, and where its five bands part. */
const M2_ZONE_N = { x: 0.634, y: -0.773 };
const M2_ZONE_CUTS = [-0.37, -0.165, 0.065, 0.27];

/** Each mission's first zone has 80% of the strength of the last sector before it, its last zone 120%. */
const ZONE_K = [0.8, 0.9, 1, 1.1, 1.2];
const MISSION_GROWTH = 1.2;

interface ZoneTargets {
  ground: number;
  sams: number;
  compounds: number;
}
/** Mission 1's last island, from which the later missions' sectors grow. */
const M1_LAST: Readonly<Record<DifficultyName, ZoneTargets>> = {
  ensign: { ground: 21, sams: 6, compounds: 12 },
  lieutenant: { ground: 30, sams: 15, compounds: 12 },
  ace: { ground: 68, sams: 27, compounds: 9 },
};
/** That island's fighters, before the difficulty. */
const M1_LAST_AIR = 12;

/** The corner from which missions 3 and 4 push across the map; null in the others. */
let pushCorner: Push | null = null;

/** Picks the push's corner for a theatre; `baySide` is mission 4's bay: −1 north-west, +1 north-east. */
export function setPushCorner(seed: string, mode: TheaterMode, baySide: 1 | -1): Push | null {
  pushCorner = null;
  if (mode !== "interior" && mode !== "bay") return null;
  let x = 0;
  let y = THEATER_SIZE;
  if (mode === "bay") x = baySide < 0 ? 0 : THEATER_SIZE;
  else if (new SeededRandom(`${seed}-m3-corner`).next() < 0.5) y = 0;
  pushCorner = { x, y, dx: (x === 0 ? 1 : -1) / Math.SQRT2, dy: (y === 0 ? 1 : -1) / Math.SQRT2 };
  return pushCorner;
}

/** How far along the push a point lies, 0 at its corner to 1; null in missions 1 and 2. */
export function pushU(x: number, y: number): number | null {
  if (!pushCorner) return null;
  const along = (x - pushCorner.x) * pushCorner.dx + (y - pushCorner.y) * pushCorner.dy;
  return asShare(along / (THEATER_SIZE * Math.SQRT2));
}

function m2Zone(x: number, y: number): number {
  const along = (M2_ZONE_N.x * x + M2_ZONE_N.y * y) / THEATER_SIZE;
  return 1 + M2_ZONE_CUTS.filter((cut) => along > cut).length;
}

/** A sector's zone in missions 2 to 4: 1 where the push starts to 5 where it ends. */
export function sectorZone(x: number, y: number): number {
  if (gameState.mission === 2) return m2Zone(x, y);
  return 1 + Math.min(4, Math.floor(5 * (pushU(x, y) ?? 0)));
}

function zoneFactor(x: number, y: number): number {
  return ZONE_K[sectorZone(x, y) - 1] * MISSION_GROWTH ** (gameState.mission - 2);
}

/** What a sector of missions 2 to 4 holds at this place. */
export function zoneTargets(x: number, y: number): ZoneTargets {
  const last = M1_LAST[gameState.difficulty] ?? M1_LAST.ensign;
  const factor = zoneFactor(x, y);
  return {
    ground: Math.round(last.ground * factor),
    sams: Math.round(last.sams * factor),
    compounds: Math.round(last.compounds * factor),
  };
}

/** Its fighters, before the difficulty. */
export function zoneFighters(x: number, y: number): number {
  return Math.round(M1_LAST_AIR * zoneFactor(x, y));
}

/** Shares of a sector's fighters that fly as interceptors, in its shelters and on patrol. */
export function interceptorShare(mission: number, zone: number): { shelters: number; patrols: number } {
  if (mission === 2) return { shelters: zone >= 4 ? 0.5 : 0, patrols: 0 };
  if (mission === 3) return { shelters: 0.5, patrols: 0 };
  if (mission === 4) return { shelters: 0.75, patrols: 0.75 };
  return { shelters: 0, patrols: 0 };
}
