/** Drawing that others already call and nobody has built yet. */

import type { HUD } from "../../hud/index.js";
import type { Vessel } from "../world-target.js";

/** Places and draws one frame of the world. */
export function render(_fps: number, _hud: HUD | null): void {}

// Wakes.
export function emitCarrierWake(_targetSpeed?: number): void {}
export function prewarmChurn(_speed: number): void {}
export function emitVesselWake(_vessel: Vessel): void {}
export function updateVesselWakes(): void {}
export function resetVesselWakes(): void {}
export function drawLongWake(): void {}

export function updateTrees(): void {}
