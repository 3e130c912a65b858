/** What the picture of a fighter needs to know of its last tick: where it was, how it banks, how deep it flies. */

import { turnBetween } from "../../core/geometry.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { canyonFollow } from "../../flight/index.js";

/** It rolls into a turn that is faster than this, degrees a tick, up to this bank, by this share of the way a tick. */
const TURNING = 0.3;
const FULL_BANK = 45;
const ROLL = 0.08;
/** With more bank than this it is drawn banked, and does not drop into the canyon. */
export const BANKED = 22;

/** Once a tick, before a live fighter moves. */
export function fighterPreMove(fighter: EnemyFighter): void {
  fighter.prevX = fighter.x;
  fighter.prevY = fighter.y;
  const turn = turnBetween(fighter.prevHeading, fighter.heading);
  const wanted = Math.abs(turn) > TURNING ? Math.sign(turn) * FULL_BANK : 0;
  fighter.bank += (wanted - fighter.bank) * ROLL;
  fighter.prevHeading = fighter.heading;
  canyonFollow(fighter, !fighter.ground, Math.abs(fighter.bank) <= BANKED);
}
