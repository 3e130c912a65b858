/** A bomb or missile arrives: its sound, its damage and its explosion. */

import { audio } from "../../audio/index.js";
import { explosiveNamed, isHeavy } from "../../core/arsenal/arsenal.js";
import type { Point } from "../../core/geometry.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import type { BlastOptions } from "../../effects/effect-options.js";
import { explode } from "../../effects/index.js";
import { isOnQuay } from "../../enemy/index.js";
import { setLastBombImpact } from "../../flight/index.js";
import { wingAudible } from "../../friendly/index.js";
import { groundLiftAt } from "../../world/index.js";
import { isCluster } from "../trigger/bomb-shots.js";
import { blastBuildings, hurtTargets, isOnBridge } from "./blast-damage.js";
import { scatterBomblets } from "./cluster-bomb.js";

/** Radius and damage of a blast of size 1. */
const RADIUS = 150;
const DAMAGE = 150;
const AUDIBLE = 0.02;

/** What a blast strikes. A bridge takes no crater, and once it has fallen nothing of it burns on the water. */
function groundUnder(x: number, y: number): BlastOptions {
  if (isOnBridge(x, y)) return { onDeck: true, lift: groundLiftAt(x, y), crater: false, burn: 0 };
  return { onDeck: isOnQuay(x, y) };
}

interface Impact {
  /** The bomb that has come down. */
  bomb?: Bomb;
  /** A target that the blast must leave alone. */
  spare?: WorldTarget;
  /** It has struck an aircraft. */
  isInAir?: boolean;
  volume?: number;
}

/** The blast of a weapon at a map point. */
export function triggerImpact(
  { x, y }: Readonly<Point>,
  weapon: string,
  { bomb, spare, isInAir, volume = bomb?.fromWingman ? wingAudible(x, y) : 1 }: Impact = {},
): void {
  if (bomb && !bomb.fromWingman) setLastBombImpact(x, y);
  if (bomb && isCluster(weapon)) {
    scatterBomblets(bomb, volume);
    return;
  }
  const { scale, loudness, thump } = explosiveNamed(weapon).charge;
  if (volume > AUDIBLE) {
    audio.playOneShot("crash", loudness * volume);
    if (thump) audio.playOneShot(thump, volume, true);
  }
  const radius = RADIUS * scale;
  const damage = bomb?.damage || DAMAGE * scale;
  blastBuildings(x, y, radius, damage);
  // Before the damage: it may bring down the bridge that was struck.
  const ground = groundUnder(x, y);
  hurtTargets({ x, y, radius, damage, isHeavy: isHeavy(weapon), breaksIn: bomb !== undefined, spare });
  if (isInAir) explode(x, y, "air", { size: 0.7 });
  else if (isHeavy(weapon)) explode(x, y, "large", { size: 1, ...ground });
  else if (scale >= 0.9) explode(x, y, "medium", { size: scale / 1.2, ...ground });
  else explode(x, y, "small", { size: 1.7, burn: 0.3, ...ground });
}
