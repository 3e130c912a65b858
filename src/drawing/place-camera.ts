/** Where the picture is taken from: the view's size, its place over the jet, and the layers that follow it. */

import { VIEW_HEIGHT_PX, VIEW_SQUASH } from "../core/constants.js";
import { turnBetween } from "../core/geometry.js";
import { drawnJet } from "../core/jet/drawn-jet.js";
import { player } from "../core/jet/player.js";
import { betweenTicks, interpolationAlpha } from "../core/run-flags.js";
import { camera, view } from "../core/screen/camera.js";
import { airLayer, oceanSprite, overAirLayer, worldLayer } from "../core/screen/layers.js";
import { app } from "../core/screen/renderer.js";
import { ejectionFocus } from "../effects/index.js";
import { maneuverLift } from "../flight/index.js";

const layersInView = [worldLayer, airLayer, overAirLayer];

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
  drawnJet.heading =
    player.prevHeading + turnBetween(player.prevHeading, player.heading) * interpolationAlpha;
}

/** Centres the view on the jet, or on its pilot under the parachute, and moves the world's layers under it. */
export function placeCamera(): void {
  measureView();
  placeDrawnJet();
  const pilot = ejectionFocus();
  const centreX = pilot ? pilot.x : drawnJet.x;
  const centreY = pilot ? pilot.y : drawnJet.y - maneuverLift(interpolationAlpha) / 2;
  const lookY =
    betweenTicks(camera.prevOffsetY, camera.offsetY) +
    betweenTicks(camera.prevBaseOffsetY, camera.baseOffsetY);
  camera.x = centreX - view.w / 2 + betweenTicks(camera.prevOffsetX, camera.offsetX);
  camera.y = centreY + (lookY - view.h / 2) / VIEW_SQUASH;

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
