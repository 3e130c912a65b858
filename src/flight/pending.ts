/** Flying that others already call and nobody has built yet. Each does what lets the game go on. */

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
