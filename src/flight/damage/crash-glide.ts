/** The way down of a jet that was shot or ran dry: it slows, sinks, strikes the ground and fades. */

import { audio } from "../../audio/index.js";
import { chance } from "../../core/chance.js";
import { JET_FLIGHT_SCALE } from "../../core/constants.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { explode, pilotDown } from "../../effects/index.js";
import { groundSeenAt } from "../../world/index.js";

/** Speed lost a tick with the pilot aboard, and what an empty seat adds. */
const BLEED = 0.00592;
const EMPTY_BLEED = 0.022;
/** From this speed (120 kt) down the jet sinks. */
const SINK_SPEED = 3;
/** At this speed it has reached the ground. */
const GROUND_SPEED = 0.05;
/** The sinking jet shrinks by this share of its flying size. */
const SINK_SHRINK = 0.3;
const FADE = 0.02;

/** The wreck's fireball, the blast on the ground and the fuel that cooks off round it. */
function triggerExplosion(): void {
  const jet = playerCentre();
  const seenY = jet.y - drawnJet.fieldLift;
  const { x, y } = groundSeenAt(jet.x, seenY);
  // On the ship nothing digs, and no water rises.
  const isOnDeck = player.isTakingOff && !player.isLandingAtAirport;
  const ground = isOnDeck ? { onDeck: true, crater: false, burn: 0 } : null;
  audio.triggerExplosionAudio();
  explode(x, seenY, "air", { size: 1.1 });
  explode(x, y, "large", { size: 1.25, burn: 1, ...ground });
  for (let i = 0; i < 4; i++) {
    const angle = chance() * 2 * Math.PI;
    const radius = 30 + 90 * chance();
    explode(x + Math.cos(angle) * radius, y + Math.sin(angle) * radius * 0.7, "medium", {
      size: 0.35 + 0.35 * chance(),
      delay: 18 + 22 * i + Math.floor(16 * chance()),
      crater: false,
      burn: 0.3,
      ...ground,
    });
  }
}

/** The shadow closes in under the sinking jet. One hit low over the ground never rises again. */
function sink(): void {
  const sunk = 1 - player.currentSpeed / SINK_SPEED;
  player.visualScale = Math.min(player.visualScale, JET_FLIGHT_SCALE * (1 - SINK_SHRINK * sunk));
  player.shadowOffsetMultiplier = Math.min(player.shadowOffsetMultiplier, 1 - sunk);
  player.shadowScale = 1 + sunk;
}

export function updateCrashGlide(): void {
  player.isClimbing = false;
  if (player.ejected) player.turnState.isTurning = false;
  // A jet that is hit on deck or runway burns where it stands.
  player.currentSpeed = player.isTakingOff
    ? 0
    : Math.max(0, player.currentSpeed - BLEED - (player.ejected ? EMPTY_BLEED : 0));
  if (player.currentSpeed > SINK_SPEED) return;
  if (!player.isTakingOff) sink();
  if (player.currentSpeed > GROUND_SPEED) return;

  if (!player.isExploded) {
    player.isExploded = true;
    triggerExplosion();
  }
  player.alpha = Math.max(0, player.alpha - FADE);
}

/** Of the wreck nothing is left to see, and its pilot is down. */
export function isCrashOver(): boolean {
  return player.isCrashing && player.alpha === 0 && (!player.ejected || pilotDown());
}
