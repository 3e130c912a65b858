/** The one loop that flies and resolves every shot in the game, whoever fired it. */

import { setKiller } from "../../core/sortie/killer.js";
import type { Projectile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import { explode } from "../../effects/index.js";
import { updateBomblets } from "../blasts/bomblets.js";
import { advanceTrigger } from "../trigger/cooldown.js";
import { fallBomb } from "./bombs.js";
import { hitEnemyRound } from "./enemy-rounds.js";
import { guideMissile, launchMissile } from "./guidance.js";
import { updateJassmSounds } from "./jassm-sound.js";
import { hitWithMissile } from "./missile-hits.js";
import { bendRicochet } from "./ricochet.js";
import { findRoundTargets, hitWithRound, strikeGround } from "./round-hits.js";

/** A missile that ran out of energy bursts small. */
const SPENT_BURST = 0.3;

function ownerOf({ type, isEnemy, fromWingman, fromCarrier }: Projectile): "lead" | "wing" | null {
  if (fromWingman) return "wing";
  return isEnemy || fromCarrier || type === "enemy-bullet" ? null : "lead";
}

/** One tick of a round or a missile; true once it is gone. */
function fly(shot: Exclude<Projectile, { type: "bomb" }>): boolean {
  if (shot.type === "missile") {
    if (!shot.kSped) launchMissile(shot);
  } else if (shot.ricochet) bendRicochet(shot);
  shot.prevX = shot.x;
  shot.prevY = shot.y;
  shot.x += shot.vx;
  shot.y += shot.vy;
  shot.lifespan--;
  if (shot.type === "missile") {
    if (guideMissile(shot)) return true;
    if (shot.target) hitWithMissile(shot, shot.target);
  } else if (shot.type === "enemy-bullet") hitEnemyRound(shot);
  else if (!shot.ricochet) {
    hitWithRound(shot);
    if (shot.lifespan > 0) strikeGround(shot);
  }
  if (shot.lifespan > 0) return false;
  if (shot.type === "missile" && shot.spent) explode(shot.x, shot.y, "air", { size: SPENT_BURST });
  return true;
}

export function updateProjectiles(): void {
  advanceTrigger();
  updateJassmSounds();
  updateBomblets();
  findRoundTargets();
  // From the last to the first: what one sets off is flown from the next tick on.
  for (let i = projectiles.length - 1; i >= 0; i--) {
    const shot = projectiles[i];
    setKiller(ownerOf(shot));
    if (shot.type === "bomb" ? fallBomb(shot) : fly(shot)) projectiles.splice(i, 1);
  }
}
