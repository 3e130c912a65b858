/** Flying that others already call and nobody has built yet. Each does what lets the game go on. */

import type { Container, Texture } from "pixi.js";

// The carrier's 3D picture.
export async function setupCarrier3D(_modelAddress: string): Promise<Texture | null> {
  return null;
}
export function isCarrier3DReady(): boolean {
  return false;
}
export function getCarrierMesh(): Container | null {
  return null;
}
export function renderCarrier3D(_nowMs: number, _force = false, _isVisible = true): void {}
const NO_OFFSET = { dx: 0, dy: 0 } as const;
/** How far the rocking ship moves a drawn point of its deck, world units. */
export function deckRockOffset(_x: number, _y: number): { readonly dx: number; readonly dy: number } {
  return NO_OFFSET;
}

// Gamepad.
export function handleGamepadInput(): void {}
export function pickPad(): Gamepad | null {
  return null;
}
/** What the controller's readings did around a moment, for a performance capture; null without a trace. */
export function padTraceDump(_markMs: number): string | null {
  return null;
}
export function padCapturing(): boolean {
  return false;
}
export function padStatus(): unknown {
  return null;
}
export function openControllerSetup(_host?: HTMLElement): void {}
export function closeControllerSetup(): void {}
