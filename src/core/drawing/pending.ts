/** Drawing that others already call and nobody has built yet. */

import type { Vessel } from "../world-target.js";

// Wakes.
export function emitCarrierWake(_targetSpeed?: number): void {}
export function prewarmChurn(_speed: number): void {}
export function emitVesselWake(_vessel: Vessel): void {}
export function updateVesselWakes(): void {}
export function resetVesselWakes(): void {}
export function drawLongWake(): void {}
