/** Where the picture is taken from: the view's size, its place over the jet, and the layers that follow it. */

import { VIEW_HEIGHT_PX, VIEW_SQUASH } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { drawnJet } from "../core/jet/drawn-jet.js";
import { player, playerCentre } from "../core/jet/player.js";
import { lerp } from "../core/numbers.js";
import { betweenTicks, headingBetweenTicks, interpolationAlpha } from "../core/run-flags.js";
import { camera, view } from "../core/screen/camera.js";
import { airLayer, blazeLayer, oceanSprite, overAirLayer, worldLayer } from "../core/screen/layers.js";
import { app } from "../core/screen/renderer.js";
import { ejectionFocus } from "../effects/index.js";
import { maneuverLift } from "../flight/index.js";

const layersInView = [worldLayer, blazeLayer, airLayer, overAirLayer];

/** Every screen shows the same piece of the world, whatever its size. */
function measureView(): void {
  const { width, height } = app.screen;
  camera.zoom = height > 0 ? height / VIEW_HEIGHT_PX : 1;
  view.w = width / camera.zoom;
  view.h = height / camera.zoom;
}

function placeDrawnJet(): void {
  const half = (player.width * player.visualScale) / 2;
  drawnJet.x = betweenTicks(player.prevX, player.x) + half;
  drawnJet.y = betweenTicks(player.prevY, player.y) + half;
  drawnJet.heading = headingBetweenTicks(player.prevHeading, player.heading);
}

/** Centres the view on a jet, or on its pilot under the parachute; `share`: how far it is between the last two ticks. */
function centreView(jet: Readonly<Point>, share: number): void {
  measureView();
  const pilot = ejectionFocus(jet, share);
  const centreX = pilot ? pilot.x : jet.x;
  const centreY = pilot ? pilot.y : jet.y - maneuverLift(share) / 2;
  const { prevOffsetX, offsetX, prevOffsetY, offsetY, prevBaseOffsetY, baseOffsetY } = camera;
  const lookY = lerp(prevOffsetY, offsetY, share) + lerp(prevBaseOffsetY, baseOffsetY, share);
  camera.x = centreX - view.w / 2 + lerp(prevOffsetX, offsetX, share);
  camera.y = centreY + (lookY - view.h / 2) / VIEW_SQUASH;
}

/** Each tick: what the pilot sees is the same whether or not anybody draws it. */
export function followJet(): void {
  centreView(playerCentre(), 1);
}

/** Each frame: the view on the drawn jet, with the world's layers moved under it. */
export function placeCamera(): void {
  placeDrawnJet();
  centreView(drawnJet, interpolationAlpha);

  // No rounding to whole pixels: the ground would judder as it scrolls.
  const { zoom } = camera;
  const left = -camera.x * zoom;
  const top = -camera.y * VIEW_SQUASH * zoom;
  for (const layer of layersInView) {
    layer.scale.set(zoom, zoom * VIEW_SQUASH);
    layer.position.set(left, top);
  }
}

export function placeOcean(): void {
  const { zoom } = camera;
  oceanSprite.tilePosition.set(-camera.x * zoom, -camera.y * VIEW_SQUASH * zoom);
  oceanSprite.tileScale.set(zoom, zoom * VIEW_SQUASH);
  oceanSprite.setSize(app.screen.width, app.screen.height);
}
