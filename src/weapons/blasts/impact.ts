/** A bomb or missile arrives: its sound, its damage and its explosion. */

import { audio } from "../../audio/index.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import type { BlastOptions } from "../../effects/effect-options.js";
import { explode } from "../../effects/index.js";
import { isOnQuay } from "../../enemy/index.js";
import { setLastBombImpact } from "../../flight/index.js";
import { wingAudible } from "../../friendly/index.js";
import { groundLiftAt } from "../../world/index.js";
import { CLUSTER_BOMB } from "../families.js";
import { blastBuildings, hurtTargets, isOnBridge } from "./blast-damage.js";
import { scatterBomblets } from "./cluster-bomb.js";

/** Radius and damage of a blast of size 1. */
const RADIUS = 150;
const DAMAGE = 150;
/** Only blasts from this size on break igloos and deep bunkers. */
const HEAVY = 2;
const AUDIBLE = 0.02;

interface Charge {
  scale: number;
  loudness: number;
  thump?: "thump-bomb" | "thump-bomb-40";
}

const TWO_THOUSAND_LB: Charge = { scale: 2.5, loudness: 1.35, thump: "thump-bomb" };
const PLAIN_MISSILE: Charge = { scale: 1, loudness: 0.8 };
const CHARGES: Readonly<Record<string, Charge>> = {
  "Mk-84 General Purpose": TWO_THOUSAND_LB,
  "GBU-31 JDAM": TWO_THOUSAND_LB,
  "Mk-82 Snakeye": { scale: 1.2, loudness: 1.04, thump: "thump-bomb-40" },
  "GBU-12 Paveway II": { scale: 1, loudness: 0.8, thump: "thump-bomb-40" },
  "Small Diameter Bomb": { scale: 0.6, loudness: 0.8, thump: "thump-bomb-40" },
  "AGM-158 JASSM": { scale: 1, loudness: 0.8, thump: "thump-bomb" },
  "MAKO Hypersonic": { scale: 1, loudness: 0.8, thump: "thump-bomb" },
  "MAKO A1 Mini": { scale: 1, loudness: 0.8, thump: "thump-bomb" },
};

/** What a blast strikes. A bridge takes no crater, and once it has fallen nothing of it burns on the water. */
function groundUnder(x: number, y: number): BlastOptions {
  if (isOnBridge(x, y)) return { onDeck: true, lift: groundLiftAt(x, y), crater: false, burn: 0 };
  return { onDeck: isOnQuay(x, y) };
}

/**
 * The blast of a weapon at a map point. `shot` is the bomb itself, or names a target that the blast must spare; `where`
 * is "air" for a hit on an aircraft.
 */
export function triggerImpact(
  x: number,
  y: number,
  weapon: string,
  shot: Bomb | { spare: WorldTarget } | null = null,
  where: "air" | null = null,
  volume = shot && "fromWingman" in shot && shot.fromWingman ? wingAudible(x, y) : 1,
): void {
  const bomb = shot && "bombType" in shot ? shot : null;
  if (bomb && !bomb.fromWingman) setLastBombImpact(x, y);
  if (weapon === CLUSTER_BOMB && bomb) {
    scatterBomblets(bomb, volume);
    return;
  }
  const { scale, loudness, thump } = CHARGES[weapon] ?? PLAIN_MISSILE;
  if (volume > AUDIBLE) {
    audio.playOneShot("crash", loudness * volume);
    if (thump) audio.playOneShot(thump, volume, true);
  }
  const radius = RADIUS * scale;
  const damage = bomb?.damage || DAMAGE * scale;
  blastBuildings(x, y, radius, damage);
  const spare = shot && "spare" in shot ? shot.spare : undefined;
  // Before the damage: it may bring down the bridge that was struck.
  const ground = groundUnder(x, y);
  hurtTargets({ x, y, radius, damage, isHeavy: scale >= HEAVY, spare });
  if (where === "air") explode(x, y, "air", { size: 0.7 });
  else if (scale >= HEAVY) explode(x, y, "large", { size: 1, ...ground });
  else if (scale >= 0.9) explode(x, y, "medium", { size: scale / 1.2, ...ground });
  else explode(x, y, "small", { size: 1.7, burn: 0.3, ...ground });
}
