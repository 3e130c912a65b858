/** Draws her: parked before the takeoff or after her own landing, on her final, or flying. */

import { Sprite } from "pixi.js";
import { JET_FLIGHT_SCALE, JET_GROUND_SCALE, SHADOW_OFFSET, UNSQUASH } from "../../core/constants.js";
import { frameForHeading, type Pose } from "../../core/geometry.js";
import { eased, lerp } from "../../core/numbers.js";
import { jetSprites } from "../../core/pictures/jet-sprites.js";
import { betweenTicks, headingBetweenTicks } from "../../core/run-flags.js";
import { airLayer, jetLayer, playerShadowSprite, shadowLayer } from "../../core/screen/layers.js";
import type { LandingRun } from "../../core/sortie/landing-run.js";
import { wingman } from "../../core/sortie/wingman.js";
import type { AircraftHaze } from "../../effects/drawing/aircraft-haze.js";
import { drawHaze, hazeAt, newHaze } from "../../effects/index.js";
import { canyonScale } from "../../flight/index.js";
import { deckRockOffset } from "../../ship/index.js";
import { terrainLiftAt } from "../../world/index.js";
import { drawnOnStand } from "../stands.js";
import { bankName } from "./picture.js";

const SHADOW_ALPHA = 0.2;
/** Her shadow against her picture. */
const SHADOW_SIZE = 0.5;

interface Sprites {
  jet: Sprite;
  shadow: Sprite;
  haze: AircraftHaze;
}
/**
 * Made once, on the first frame that has jet pictures, and reused from then on.
 */
let sprites: Sprites | null = null;

/** She flies just below the player's jet. */
function makeSprites(): Sprites {
  const jet = new Sprite({ anchor: 0.5, label: "wingman" });
  const shadow = new Sprite({ anchor: 0.5, label: "wingmanShadow", tint: 0x000000, alpha: SHADOW_ALPHA });
  // Inserting at the index of the player's layer pushes that layer up by one, so she lands
  // directly beneath it. The shadow does the same among the shadows. Both player entries must
  // already be in their parents, or the index lookup throws.
  airLayer.addChildAt(jet, airLayer.getChildIndex(jetLayer));
  shadowLayer.addChildAt(shadow, shadowLayer.getChildIndex(playerShadowSprite));
  return { jet, shadow, haze: newHaze(jet) };
}

function place(sprite: Sprite, x: number, y: number, scale: number): void {
  sprite.position.set(x, y);
  sprite.scale.set(scale, scale * UNSQUASH);
  sprite.visible = true;
}

/**
 * Falls back to the ordinary pictures when there is no gear-down set, and uses wings-level frames
 * only.
 */
const gearDown = (heading: number) => (jetSprites.gearDown ?? jetSprites)["+00"][frameForHeading(heading)];

function drawParked({ jet, haze }: Sprites, { x, y, heading }: Readonly<Pose>): void {
  jet.texture = gearDown(heading);
  place(jet, x, y, JET_GROUND_SCALE);
  drawHaze(haze, 0);
}

/** From the final on she shrinks onto the ground, and her shadow closes in under her. */
function drawLanding({ jet, shadow, haze }: Sprites, { ap, p }: LandingRun): void {
  // Runs the whole blend: at down = 0.25 the shadow keeps 0.75 of its offset, while rocking and
  // terrain lift count for a quarter.
  const down = eased(p);
  const up = 1 - down;
  const x = betweenTicks(wingman.prevX, wingman.x);
  const y = betweenTicks(wingman.prevY, wingman.y);
  const scale = lerp(JET_FLIGHT_SCALE, JET_GROUND_SCALE, down);
  // The two ground corrections exclude each other: with ap set she is raised by the terrain there,
  // without it she moves with the rocking deck.
  const rocked = ap || down === 0 ? { dx: 0, dy: 0 } : deckRockOffset({ x, y });
  const lift = ap ? terrainLiftAt(ap.x, ap.y) * down : 0;
  jet.texture = gearDown(wingman.heading);
  place(jet, x + rocked.dx * down, y + rocked.dy * down - lift, scale);
  drawHaze(haze, hazeAt(up));
  // Below this the shadow would lie under the jet, and it stays hidden because drawWingman hid it
  // at the start of the frame.
  if (up > 0.02) drawShadow(shadow, jet, x + SHADOW_OFFSET.x * up, y + SHADOW_OFFSET.y * up, scale);
}

function drawShadow(shadow: Sprite, jet: Sprite, x: number, y: number, scale: number): void {
  // Copies the jet's current frame, so the jet's texture must be set before this is called.
  shadow.texture = jet.texture;
  // Raised by the terrain under the shadow itself, not under the jet, so that it follows the
  // ground it falls on.
  shadow.position.set(x, y - terrainLiftAt(x, y));
  shadow.scale.set(scale * SHADOW_SIZE);
  shadow.visible = true;
}

function drawFlying({ jet, shadow, haze }: Sprites): void {
  const { prevHeading, heading, bank, cy } = wingman;
  const x = betweenTicks(wingman.prevX, wingman.x);
  const y = betweenTicks(wingman.prevY, wingman.y);
  const frame = frameForHeading(headingBetweenTicks(prevHeading, heading));
  const name = bankName(bank);
  // Pitch pictures are used only with level wings. In a bank, at zero pitch or without such a set,
  // this is undefined and the bank picture is drawn.
  const pitched =
    name === "+00" && cy?.pitch ? jetSprites.pitch?.up?.[cy.pitch > 0 ? "+5" : "-5"] : undefined;
  jet.texture = (pitched ?? jetSprites[name])[frame];
  const scale = JET_FLIGHT_SCALE * canyonScale(cy);
  place(jet, x, y, scale);
  drawHaze(haze, 1);
  drawShadow(shadow, jet, x + SHADOW_OFFSET.x, y + SHADOW_OFFSET.y, scale);
}

/** Each frame. */
export function drawWingman(): void {
  if (jetSprites["+00"].length === 0) return;
  sprites ??= makeSprites();
  // Everything is hidden first and each branch shows what it needs, so nothing lingers from the
  // last frame once she is neither parked nor active.
  sprites.jet.visible = false;
  sprites.shadow.visible = false;
  sprites.haze.layer.visible = false;
  const { active, parked, landing } = wingman;
  // Parked wins over active, and a landing still in its approach phase is drawn as ordinary
  // flight.
  if (parked) drawParked(sprites, drawnOnStand(parked));
  else if (active && landing && landing.phase !== "approach") drawLanding(sprites, landing);
  else if (active) drawFlying(sprites);
}
