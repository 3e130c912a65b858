/** Draws Jolly One: in flight on either of his jobs, parked with his rotor still, and the place where the wingman waits. */

import { Graphics } from "pixi.js";
import { gameState } from "../../core/campaign/game-state.js";
import { AIRCRAFT_SCALE, JET_GROUND_SCALE, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import { betweenTicks, headingBetweenTicks } from "../../core/run-flags.js";
import { shadowLayer } from "../../core/screen/layers.js";
import { now } from "../../core/time/clock.js";
import type { Helicopter } from "../../effects/ejection/helicopter.js";
import { hideHelicopter, newHelicopter, showHelicopter } from "../../effects/index.js";
import { deckRockOffset } from "../../ship/index.js";
import { onTerrain, terrainLiftAt } from "../../world/index.js";
import { drawnOnStand } from "../stands.js";
import { parkedStands } from "./bases.js";
import { homeOf, type JollyFlight } from "./jolly-flight.js";
import { cover } from "./rescue-cover.js";
import { JOLLY_ALT } from "./update-rescue.js";
import { isWaitingForJolly, rescue } from "./wingman-rescue.js";

/** His shadow lies so far east of him in full flight, world units. */
const SHADOW_EAST = 20;

/** Near his spot on the ship he rocks with her; `alt`: his share of the full height. */
function rockWithDeck(flight: Readonly<JollyFlight>, at: Readonly<Point>, alt: number): Point {
  const isNearDeck = flight.phase === "lift" || flight.phase === "land";
  if (!isNearDeck || homeOf(flight).ap) return at;
  const { dx, dy } = deckRockOffset(at);
  return { x: at.x + dx * (1 - alt), y: at.y + dy * (1 - alt) };
}

function drawFlight(helicopter: Helicopter, flight: Readonly<JollyFlight>): void {
  const { before, x, y, heading } = flight;
  const alt = betweenTicks(before.alt, flight.alt);
  const over = { x: betweenTicks(before.x, x), y: betweenTicks(before.y, y) };
  const ground = rockWithDeck(flight, { x: over.x, y: over.y - terrainLiftAt(over.x, over.y) }, alt);
  const drawn = {
    x: ground.x,
    y: ground.y - JOLLY_ALT * UNSQUASH * alt,
    heading: headingBetweenTicks(before.heading, heading),
  };
  const shadow = { x: ground.x + SHADOW_EAST * alt, y: ground.y };
  showHelicopter(helicopter, drawn, lerp(JET_GROUND_SCALE, AIRCRAFT_SCALE, alt), shadow);
}

/** The flying ones first, then the parked; made as they are needed. */
const helicopters: Helicopter[] = [];
let used = 0;

function nextHelicopter(): Helicopter {
  const helicopter = helicopters[used] ?? newHelicopter(`jolly${used}`);
  helicopters[used++] = helicopter;
  return helicopter;
}

let marker: Graphics | null = null;

function markSurvivor(): void {
  const her = isWaitingForJolly() ? gameState.wingmanDown : null;
  if (marker) marker.visible = her !== null;
  if (!her) return;
  marker ??= shadowLayer.addChild(
    new Graphics({ label: "wingmanDown" })
      .circle(0, 0, 9)
      .fill({ color: 0xff7a1a, alpha: 0.55 })
      .circle(0, 0, 3)
      .fill({ color: 0x202020, alpha: 0.9 }),
  );
  marker.position.copyFrom(onTerrain(her));
  marker.scale.set(1 + 0.2 * Math.sin(0.003 * now()));
}

/** Each frame, before the wingman's jet. */
export function drawRescue(): void {
  markSurvivor();
  used = 0;
  if (rescue) drawFlight(nextHelicopter(), rescue);
  if (cover) drawFlight(nextHelicopter(), cover);
  for (const stand of parkedStands())
    showHelicopter(nextHelicopter(), drawnOnStand(stand), JET_GROUND_SCALE, null);
  for (let i = used; i < helicopters.length; i++) hideHelicopter(helicopters[i]);
}
