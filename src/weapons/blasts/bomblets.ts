/** Bomblets on the ground, about to go off. They count in ticks, so they wait while the game is paused. */

import { audio } from "../../audio/index.js";
import { chance } from "../../core/chance.js";
import { away, nearestOf, type Point } from "../../core/geometry.js";
import { type Killer, setKiller } from "../../core/sortie/killer.js";
import type { BombletSpot } from "../../core/sortie/projectile.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { explode } from "../../effects/index.js";
import { blastBuildings, hurtTargets } from "./blast-damage.js";
import { cbuVictim } from "./cluster-zone.js";
import { killTarget } from "./kill.js";

interface PendingBomblet extends BombletSpot {
  /** Ticks left. */
  delay: number;
  /** The first of its bomb: it is heard. */
  isFirst: boolean;
  volume: number;
  by: Killer;
  damage: number;
}

/** Ticks over which a bomb's bomblets land. */
const LANDING_TICKS = 48;
/** A bomblet without a victim finds one this near to its spot, world units. */
const CBU_SEEK = 90;
const BLAST_RADIUS = 120;

const pending: PendingBomblet[] = [];

export function addBomblets(spots: readonly BombletSpot[], damage: number, volume: number, by: Killer): void {
  const last = Math.max(1, spots.length - 1);
  spots.forEach((spot, i) => {
    const delay = Math.round((i * LANDING_TICKS) / last);
    pending.push({ ...spot, delay, isFirst: i === 0, volume, by, damage });
  });
}

/** The sortie is over: nothing more goes off. */
export function clearBomblets(): void {
  pending.length = 0;
}

export function updateBomblets(): void {
  if (pending.length === 0) return;
  let kept = 0;
  const due: PendingBomblet[] = [];
  for (const bomblet of pending) {
    if (--bomblet.delay > 0) pending[kept++] = bomblet;
    else due.push(bomblet);
  }
  pending.length = kept;
  for (const bomblet of due) goOff(bomblet);
}

/** The nearest victim that a bomblet finds from where it comes down. */
function cbuSeek(at: Readonly<Point>): WorldTarget | null {
  const victims = worldTargets.filter((target) => away(target, at) < CBU_SEEK && cbuVictim(target));
  return nearestOf(victims, at);
}

function goOff({ x, y, kill, isFirst, volume, by, damage }: PendingBomblet): void {
  if (isFirst && volume > 0.02) audio.playOneShot("cluster-bombs", 6 * volume, "hot");
  setKiller(by);
  const victim = kill?.alive ? kill : null;
  const at = victim ?? cbuSeek({ x, y }) ?? { x, y };
  explode(at.x, at.y, "small", { size: 1.1, burn: chance() < 0.3 ? 0.2 : 0, shrapnel: 3 });
  blastBuildings(at.x, at.y, BLAST_RADIUS, damage);
  hurtTargets({ x: at.x, y: at.y, radius: BLAST_RADIUS, damage });
  // Every unit that was given a spot dies, wherever it has driven since.
  if (victim?.alive) killTarget(victim);
}
