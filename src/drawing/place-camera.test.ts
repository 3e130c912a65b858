/*
 * Puts the jet halfway between two ticks, places the camera for a small and a large screen of the
 * same shape, and expects the same view centred on the drawn jet.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { drawnJet } from "../core/jet/drawn-jet.js";
import { player, resetPlayerState } from "../core/jet/player.js";
import { setInterpolationAlpha } from "../core/run-flags.js";
import { camera, view } from "../core/screen/camera.js";
import { app } from "../core/screen/renderer.js";
import { placeCamera } from "./place-camera.js";

test("every screen shows the same piece of the world, centred on the jet between two ticks", () => {
  resetPlayerState();
  Object.assign(player, { prevX: 1000, x: 1010, prevY: 500, y: 500, prevHeading: 359, heading: 1 });
  Object.assign(camera, { offsetX: 0, offsetY: 0, baseOffsetY: 0, prevOffsetX: 0, prevOffsetY: 0 });
  setInterpolationAlpha(0.5);
  for (const [width, height] of [
    [1280, 720],
    [3840, 2160],
  ]) {
    Object.assign(app.screen, { width, height });
    placeCamera();
    // A height of 720 gives a zoom of 1/3, and 1280 / (1/3) is 3840; at 2160 the zoom is 1.
    assert.deepEqual([view.w, view.h], [3840, 2160]);
    const half = (player.width * player.visualScale) / 2;
    assert.equal(camera.x + view.w / 2, 1005 + half);
    // Halfway from 359 to 1 may come out as 0 or 360; a plain average would give 180.
    assert.equal(drawnJet.heading % 360, 0, "the short way across north");
  }
});
