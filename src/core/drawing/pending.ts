/** Drawing that others already call and nobody has built yet. */

import type { HUD } from "../../hud/index.js";
import type { Point } from "../geometry.js";
import type { Vessel } from "../world-target.js";

/** Places and draws one frame of the world. */
export function render(_fps: number, _hud: HUD | null): void {}

// Particles.
/** Makes the textures that the particles and the bombs' aim mark are drawn with. */
export function createParticleTextures(): void {}
export function updateParticles(): void {}
export function drawParticles(): void {}
export function emitGunSmoke(): void {}

/** An aircraft whose wingtips trail vapour. */
export interface VaporAircraft extends Point {
  prevX: number;
  prevY: number;
  heading: number;
  prevHeading: number;
  speed: number;
  bank: number;
}
/** Half the span and how far aft the tips lie in metres, the hardest turn in degrees a tick. */
export function emitWingVapor(
  _aircraft: VaporAircraft,
  _semiSpan: number,
  _aft: number,
  _turnMax: number,
  _tipsAt?: (x: number, y: number, heading: number) => readonly [Point, Point] | null,
): void {}

// Wakes.
export function emitCarrierWake(_targetSpeed?: number): void {}
export function prewarmChurn(_speed: number): void {}
export function emitVesselWake(_vessel: Vessel): void {}
export function updateVesselWakes(): void {}
export function resetVesselWakes(): void {}
export function drawLongWake(): void {}

export function updateTrees(): void {}
