/** Draws the drones: parked, flying, and shrinking onto the ground on their final. */

import { Sprite } from "pixi.js";
import {
  AIRCRAFT_SCALE,
  JET_FLIGHT_SCALE,
  JET_GROUND_SCALE,
  SHADOW_OFFSET,
  UNSQUASH,
} from "../../core/constants.js";
import { eased, lerp } from "../../core/numbers.js";
import type { AtlasFrame } from "../../core/pictures/heading-atlas.js";
import { betweenTicks, headingBetweenTicks } from "../../core/run-flags.js";
import { airLayer, jetLayer, playerShadowSprite, shadowLayer } from "../../core/screen/layers.js";
import { type CcaDrone, type DroneId, drones } from "../../core/sortie/wingman.js";
import type { Turn } from "../../effects/drawing/aircraft-haze.js";
import { aircraftTint, hazeAt, newTurn } from "../../effects/index.js";
import { canyonScale } from "../../flight/index.js";
import { terrainLiftAt } from "../../world/index.js";
import { drawnOnStand } from "../stands.js";
import { droneAirborne } from "./flight.js";
import { dronePicture } from "./picture.js";

/** On the ground an aircraft is drawn smaller than in flight. */
const ON_GROUND = JET_GROUND_SCALE / JET_FLIGHT_SCALE;
const SHADOW = { size: 0.5, alpha: 0.2 } as const;
/** Down to this height its shadow is seen beside it, as a share of the flying height. */
const SHADOW_MERGES = 0.02;

interface Sprites {
  body: Sprite;
  shadow: Sprite;
  turn: Turn;
}
/**
 * Null until a drone is first drawn; after that the same pair of sprites is used again, hidden or
 * shown.
 */
const sprites: Record<DroneId, Sprites | null> = { lead: null, wing: null };

function makeSprites(id: DroneId): Sprites {
  const body = new Sprite({ label: `${id}Drone` });
  const shadow = new Sprite({ label: `${id}DroneShadow`, tint: 0x000000, alpha: SHADOW.alpha });
  // Inserting at the jet layer's own index pushes that layer up, so the drone lies beneath the
  // player's jet. The shadow goes under his shadow in the same way.
  airLayer.addChildAt(body, airLayer.getChildIndex(jetLayer));
  shadowLayer.addChildAt(shadow, shadowLayer.getChildIndex(playerShadowSprite));
  return { body, shadow, turn: newTurn() };
}

function place(sprite: Sprite, { tex, anchor }: AtlasFrame, x: number, y: number, scale: number): void {
  // The anchor belongs to the picture, so both change together, and only when the picture does.
  if (sprite.texture !== tex) {
    sprite.texture = tex;
    sprite.anchor.copyFrom(anchor);
  }
  sprite.position.set(x, y);
  sprite.scale.set(scale, scale * UNSQUASH);
  sprite.visible = true;
}

function drawParked({ body, turn }: Sprites, { parked }: CcaDrone): void {
  // Without a stand or a picture the body stays hidden, as drawUavs left it; a parked drone's
  // shadow is never placed.
  const spot = parked && drawnOnStand(parked);
  const frame = spot && dronePicture(spot.heading, 0);
  if (spot && frame) place(body, frame, spot.x, spot.y, AIRCRAFT_SCALE * ON_GROUND);
  body.tint = aircraftTint(turn, 0, body);
}

function drawInAir({ body, shadow, turn }: Sprites, drone: CcaDrone): void {
  const { prevHeading, heading, bank, cy, landing } = drone;
  const frame = dronePicture(headingBetweenTicks(prevHeading, heading), bank, cy?.pitch);
  if (!frame) return;
  // Without a landing run the progress counts as 0. Halfway down, at 0.5, the shadow's offset and
  // the lift to the field are both half, and the scale lies midway between flight and ground.
  const down = eased(landing?.p ?? 0);
  const up = 1 - down;
  const x = betweenTicks(drone.prevX, drone.x);
  const y = betweenTicks(drone.prevY, drone.y);
  const scale = AIRCRAFT_SCALE * lerp(1, ON_GROUND, down) * canyonScale(cy);
  const field = landing?.ap;
  // The lift to the field's drawn height comes in with the descent; a landing without an airfield
  // gets none.
  place(body, frame, x, y - (field ? terrainLiftAt(field.x, field.y) * down : 0), scale);
  body.tint = aircraftTint(turn, hazeAt(up), body);
  if (up <= SHADOW_MERGES) return;
  const groundX = x + SHADOW_OFFSET.x * up;
  const groundY = y + SHADOW_OFFSET.y * up;
  // The lift is taken where the shadow falls, not under the drone, so it follows the slope there.
  place(shadow, frame, groundX, groundY - terrainLiftAt(groundX, groundY), scale * SHADOW.size);
}

/** Each frame. */
export function drawUavs(): void {
  for (const id of ["lead", "wing"] as const) {
    const drone = drones[id];
    const own = sprites[id];
    // Both are hidden first and only place() shows them again, so each early return below leaves
    // nothing stale on the screen.
    if (own) own.body.visible = own.shadow.visible = false;
    const isParked = drone.state === "parked";
    // Landing is asked for by itself because droneAirborne ends with the approach phase, while the
    // run is still to be drawn.
    if (!isParked && drone.state !== "landing" && !droneAirborne(drone)) continue;
    sprites[id] ??= makeSprites(id);
    if (isParked) drawParked(sprites[id], drone);
    else drawInAir(sprites[id], drone);
  }
}
