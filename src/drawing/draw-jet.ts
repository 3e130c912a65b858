/** The jet's picture and its shadow on the ground. */

import type { Texture } from "pixi.js";
import { BANK_ANGLES, SHADOW_OFFSET, UNSQUASH } from "../core/constants.js";
import { canyon } from "../core/jet/canyon-state.js";
import { drawnJet } from "../core/jet/drawn-jet.js";
import { player } from "../core/jet/player.js";
import { asShare } from "../core/numbers.js";
import { type BankSets, type GearState, jetSprites } from "../core/pictures/jet-sprites.js";
import { interpolationAlpha } from "../core/run-flags.js";
import {
  airGlowLayer,
  airLayer,
  jetLayer,
  jetSprite,
  playerShadowSprite,
  projectileGraphics,
} from "../core/screen/layers.js";
import { carrier } from "../core/ship/carrier.js";
import type { AircraftHaze } from "../effects/drawing/aircraft-haze.js";
import { drawHaze, hazeAt, newHaze } from "../effects/index.js";
import {
  canyonScale,
  gearState,
  isDrawnLevel,
  jetBankSlot,
  jetPitch,
  maneuverFrame,
  maneuverInverted,
  maneuverLift,
} from "../flight/index.js";
import { deckRockOffset } from "../ship/index.js";
import { groundSeenAt, terrainLiftAt } from "../world/index.js";

/** The shadow's size against the jet's, and its darkness; high ground close below makes both grow. */
const SHADOW_SIZE = 0.5;
const SHADOW_ALPHA = 0.2;
const NEAR_GROWTH = 0.6;
const NEAR_DARKENING = 0.12;

/** How much the jet belongs to the deck or runway: 1 standing there, 0 in flight. */
function groundShare(): number {
  if (player.isTakingOff) return 1;
  if (player.isLanding) return player.landingProgress;
  return player.isClimbing ? 1 - player.climbProgress : 0;
}

/** The jet rides the rocking deck, and stands on a runway that lies above the sea. */
export function settleJetOnGround(): void {
  drawnJet.deckDx = 0;
  drawnJet.deckDy = 0;
  // A jet shot down low over a runway falls from where it is seen.
  if (player.isCrashing && !player.isTakingOff) return;
  drawnJet.fieldLift = 0;
  const share = groundShare();
  if (share === 0) return;
  if (player.isLandingAtAirport) {
    const { x, y } = player.airportTarget ?? drawnJet;
    drawnJet.fieldLift = terrainLiftAt(x, y) * share;
  } else if (carrier.active) {
    const rocked = deckRockOffset(drawnJet);
    drawnJet.deckDx = rocked.dx * share;
    drawnJet.deckDy = rocked.dy * share;
  }
}

function bankSets(gear: GearState): BankSets {
  const sets = gear === "down" ? jetSprites.gearDown : gear === "half" ? jetSprites.gearHalf : undefined;
  return sets ?? jetSprites;
}

function jetTexture(): Texture | undefined {
  const gear = gearState();
  const pitch = isDrawnLevel() ? jetPitch() : 0;
  const pitched = pitch === 0 ? undefined : jetSprites.pitch?.[gear]?.[pitch > 0 ? "+5" : "-5"];
  if (pitched) return pitched[player.currentFrame];
  return bankSets(gear)[BANK_ANGLES[jetBankSlot()]][player.currentFrame];
}

/** Belly up, the jet's glows are seen over it. */
function orderGlows(): void {
  const above = maneuverInverted();
  const glows = airLayer.getChildIndex(airGlowLayer);
  if (above === glows > airLayer.getChildIndex(jetLayer)) return;
  airLayer.removeChild(airGlowLayer);
  const neighbour = above ? airLayer.getChildIndex(jetLayer) + 1 : airLayer.getChildIndex(projectileGraphics);
  airLayer.addChildAt(airGlowLayer, neighbour);
}

let haze: AircraftHaze | null = null;

export function drawJet(): void {
  const maneuver = maneuverFrame();
  const texture = maneuver?.texture ?? jetTexture();
  if (texture) jetSprite.texture = texture;
  const scale = player.visualScale * (maneuver?.scale ?? 1) * canyonScale(canyon);
  jetSprite.scale.set(scale, scale * UNSQUASH);
  jetSprite.alpha = player.alpha;
  jetSprite.position.set(
    drawnJet.x + drawnJet.deckDx,
    drawnJet.y + drawnJet.deckDy - drawnJet.fieldLift - maneuverLift(interpolationAlpha),
  );
  // On the deck or a runway it would be a shadow in the wrong place.
  haze ??= newHaze(jetSprite);
  drawHaze(haze, player.alpha * hazeAt(1 - groundShare()));
  orderGlows();
}

/** A falling jet meets its shadow on the ground behind its picture: so much farther south is that on the map. */
function fallSouth(height: number): number {
  if (!player.isCrashing) return 0;
  return (groundSeenAt(drawnJet.x, drawnJet.y - drawnJet.fieldLift).y - drawnJet.y) * (1 - height);
}

export function drawJetShadow(): void {
  playerShadowSprite.visible = player.alpha > 0;
  const height = player.shadowOffsetMultiplier;
  drawnJet.shadowX = drawnJet.x + drawnJet.deckDx + SHADOW_OFFSET.x * height;
  drawnJet.shadowY = drawnJet.y + drawnJet.deckDy + SHADOW_OFFSET.y * height + fallSouth(height);
  if (!playerShadowSprite.visible) return;

  const lift = terrainLiftAt(drawnJet.shadowX, drawnJet.shadowY);
  // A canyon's floor lies below zero: down there the jet is no farther from its shadow than over the plain.
  const nearness = asShare(lift / SHADOW_OFFSET.y);
  playerShadowSprite.texture = jetSprite.texture;
  playerShadowSprite.position.set(drawnJet.shadowX, drawnJet.shadowY - lift);
  playerShadowSprite.scale.set(
    player.visualScale * SHADOW_SIZE * player.shadowScale * (1 + NEAR_GROWTH * nearness),
  );
  playerShadowSprite.alpha = SHADOW_ALPHA + NEAR_DARKENING * nearness;
}
