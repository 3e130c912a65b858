/** The airfields as the jet meets them: found by its radar, lit for its approach, and ready to take its landing. */

import type { Airport } from "../../core/airfields/airport.js";
import { UNSQUASH } from "../../core/constants.js";
import { bearingTo, headingDiff } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { particleTextures } from "../../core/pictures/sprite-registry.js";
import { isNearView } from "../../core/screen/camera.js";
import { airportLightLayer } from "../../core/screen/layers.js";
import { now } from "../../core/time/clock.js";
import { worldAirports } from "../../core/world/world-lists.js";
import { StampBatch } from "../../effects/index.js";
import { terrainLiftAt } from "../../world/index.js";
import { captureOnRunway } from "./capture.js";

/** The radar finds airfields this far ahead, within this angle of the nose. */
const RADAR_RANGE = 20_000;
const RADAR_CONE = 30;

/** The approach lights flash in turn from the farthest in to the runway, then stay dark for three steps. */
const FLASH_STEP_MS = 110;
const DARK_STEPS = 3;
const OPEN_COLOR = 0xffffff;
const CLOSED_COLOR = 0xff2020;
/** A lamp's picture fades to its rim: this much wider it gives the light of a full disc. */
const SOFT_RIM = 1.45;
/** Lights this far outside the view are not drawn, world units. */
const LIGHT_MARGIN = 2000;

function isSeenByRadar(airport: Airport): boolean {
  if ((airport.x - player.x) ** 2 + (airport.y - player.y) ** 2 > RADAR_RANGE ** 2) return false;
  return headingDiff(bearingTo(player, airport), player.heading) <= RADAR_CONE;
}

export function updateAirfields(): void {
  for (const airport of worldAirports) {
    if (!airport.detected) airport.detected = isSeenByRadar(airport);
    captureOnRunway(airport);
  }
}

let lamps: StampBatch | null = null;

/** Round on the screen, though the ground is seen aslant. */
function lamp(x: number, y: number, radius: number, alpha: number, color: number): void {
  const size = 2 * radius * SOFT_RIM;
  lamps!.stamp(particleTextures.puff!, x, y, size, size * UNSQUASH, alpha, color);
}

function drawLights(airport: Airport, lift: number): void {
  const { lights, landingEnabled } = airport;
  const color = landingEnabled ? OPEN_COLOR : CLOSED_COLOR;
  const step = Math.floor(now() / FLASH_STEP_MS) % (lights.length + DARK_STEPS);
  const lit = lights.length - 1 - step;
  for (let i = 0; i < lights.length; i++) {
    const { x, y } = lights[i];
    if (i === lit) {
      lamp(x, y - lift, 18, 0.28, color);
      lamp(x, y - lift, 6, 1, color);
    } else {
      lamp(x, y - lift, 3, 0.55, color);
    }
  }
}

/** Stands the airfields near the view on their ground and lights them. */
export function drawAirfields(): void {
  if (!particleTextures.puff) return;
  lamps ??= new StampBatch(airportLightLayer, "approachLights");
  lamps.begin();
  for (const airport of worldAirports) {
    if (!isNearView(airport, LIGHT_MARGIN)) continue;
    const lift = terrainLiftAt(airport.x, airport.y);
    if (airport.sprite) airport.sprite.y = airport.y - lift;
    drawLights(airport, lift);
  }
  lamps.end();
}
