/** What the taskings that defend the player's ship share: where attacks come from, and what a hit means. */

import { gameState } from "../core/campaign/game-state.js";
import { carrierAbsent } from "../core/campaign/mission.js";
import { between } from "../core/chance.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import { away } from "../core/geometry.js";
import { playerCentre } from "../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../core/ship/carrier.js";
import { explode } from "../effects/index.js";
import type { Outcome } from "./tasking.js";

/** The jet this near can still come to her help, world units. */
const HELP_R = 30 * PIXELS_PER_MILE;

export function whyNoShipAttack(): string | null {
  if (carrier.deckClosed) return "deck closed";
  if (!carrier.active || carrierAbsent()) return "no ship";
  return away(playerCentre(), carrierPivotWorld()) > HELP_R ? "ship > 30 mi" : null;
}

/** Map angle from the ship to the enemy's coast. */
export function enemySea(): number {
  return gameState.mission === 2 || gameState.mission === 3 ? 0 : -Math.PI / 2;
}

/** Her deck stays closed until the next launch. */
export function hitShip(event: string): Outcome {
  carrier.deckClosed = true;
  const { x, y } = carrierPivotWorld();
  explode(x + between(-100, 100), y + between(-150, 150), "medium", { onDeck: true });
  return {
    result: "failed",
    call: { event, speaker: "daver", afterMs: 800 },
    lines: ["DAVER HIT — DECK CLOSED", "LAND AT AN OPEN AIRFIELD"],
    bannerAfterMs: 1200,
    bannerMs: 5000,
  };
}
