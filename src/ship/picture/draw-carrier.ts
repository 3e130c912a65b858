/** The ship in the picture: its 3D view, or the flat one where that is missing, and the landing light's colour. */

import type { Sprite } from "pixi.js";
import { UNSQUASH } from "../../core/constants.js";
import { type Point, radians } from "../../core/geometry.js";
import { isOnDeckApproach } from "../../core/jet/landing-aim.js";
import { hasTouchedDown, player } from "../../core/jet/player.js";
import { betweenTicks } from "../../core/run-flags.js";
import { isNearView } from "../../core/screen/camera.js";
import {
  carrierBodySprite,
  carrierGuidanceLightSprite,
  carrierShadowSprite,
} from "../../core/screen/layers.js";
import { carrier, carrierLocalToWorld } from "../../core/ship/carrier.js";
import { now } from "../../core/time/clock.js";
import { deckRockOffset } from "./rocking.js";
import { getCarrierMesh, isCarrier3DReady, renderCarrier3D } from "./ship-view.js";

/** The ship is drawn while her middle is within this distance of the view, world units: half her length, and her shadow. */
const MARGIN = 1400;
/** The flat ship's shadow lies to the south-east. */
const SHADOW_X = 80;
const SHADOW_Y = 50;
/** The lamp in its own light. */
const LAMP = [
  { radius: 12, alpha: 0.12 },
  { radius: 7, alpha: 0.25 },
  { radius: 4, alpha: 1 },
] as const;
const ON_PATH = 0x00ff00;
const OFF_PATH = 0xff0000;

function drawFlatShip(middle: Readonly<Point>): void {
  carrierShadowSprite.texture = carrierBodySprite.texture;
  placeHull(carrierBodySprite, middle);
  placeHull(carrierShadowSprite, middle);
  carrierShadowSprite.x += SHADOW_X;
  carrierShadowSprite.y += SHADOW_Y;
}

function placeHull(hull: Sprite, middle: Readonly<Point>): void {
  hull.position.copyFrom(middle);
  hull.rotation = radians(carrier.heading);
  hull.scale.set(carrier.spriteW / hull.texture.width, carrier.height / hull.texture.height);
}

let lightColor = -1;

/** A jet that asks an open deck for a landing is on its heading and at approach speed, or glides in already. */
function isOnPath(): boolean {
  if (player.isLanding) return !player.isLandingAtAirport && !hasTouchedDown();
  return player.isAirBraking && !carrier.deckClosed && isOnDeckApproach();
}

function drawGuidanceLight(ship: Readonly<Point>): void {
  const color = isOnPath() ? ON_PATH : OFF_PATH;
  if (color !== lightColor) {
    carrierGuidanceLightSprite.clear();
    for (const { radius, alpha } of LAMP) {
      carrierGuidanceLightSprite.circle(0, 0, radius).fill({ color, alpha });
    }
    lightColor = color;
  }
  const lamp = carrierLocalToWorld(carrier.guidanceLight, ship);
  const { dx, dy } = deckRockOffset(lamp);
  carrierGuidanceLightSprite.position.set(lamp.x + dx, lamp.y + dy);
  carrierGuidanceLightSprite.scale.y = UNSQUASH;
}

export function drawCarrier(): void {
  const corner = { x: betweenTicks(carrier.prevX, carrier.x), y: betweenTicks(carrier.prevY, carrier.y) };
  const middle = { x: corner.x + carrier.width / 2, y: corner.y + carrier.height / 2 };
  const isShown = carrier.active && isNearView(middle, MARGIN);
  const is3D = isCarrier3DReady();
  const mesh = getCarrierMesh();
  if (mesh) mesh.visible = isShown && is3D;
  carrierBodySprite.visible = isShown && !is3D;
  carrierShadowSprite.visible = isShown && !is3D;
  carrierGuidanceLightSprite.visible = isShown;
  if (!isShown) return;

  if (is3D) {
    renderCarrier3D(now());
    mesh?.position.copyFrom(middle);
  } else drawFlatShip(middle);
  drawGuidanceLight(corner);
}
