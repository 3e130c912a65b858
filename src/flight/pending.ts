/** Flying that others already call and nobody has built yet. Each does what lets the game go on. */

import type { Container, Texture } from "pixi.js";
import type { HoldingPattern } from "../core/carrier-course.js";
import type { Point, Pose } from "../core/geometry.js";
import { player } from "../core/player.js";
import type { Projectile } from "../core/projectile.js";
import type { WorldTarget } from "../core/world-target.js";
import type { CloudManager } from "../effects/index.js";
import type { Killer } from "../friendly/index.js";
import type { CanyonState } from "./landform/canyon-state.js";
import type { ManeuverFrame } from "./maneuvers/maneuver-frame.js";

// The tick.
/** One 60th of a second of the whole game; the clouds drift with the jet. */
export function updatePhysics(_clouds: CloudManager | null): void {}
/** Forgets everything of the last sortie's flight that is not in the jet's record. */
export function flightNewSortie(): void {}
/** Puts the camera's look-ahead where it would settle, without easing. */
export function settleCamera(): void {}
/** A bomb of the player's has struck here: the camera stays on it for a moment. */
export function setLastBombImpact(_x: number, _y: number): void {}
/** Share of a full tank needed from a point to the nearest landing place; infinite without one. */
export function bingoFuel(_x: number, _y: number): number {
  return 0;
}
/** The map y at which a pixel row of the jet's frame is drawn, the frame's corner being at `top`. */
export function jetSpriteY(top: number, row: number): number {
  return top + row * player.visualScale;
}
/** The point on the ground under the flying jet. */
export function jetGround(): Point {
  return { x: player.x, y: player.y };
}
/** Selects the waypoint of this name as soon as it is listed; null takes a request back. */
export function requestWaypoint(_name: string | null): void {}

// Landing, and what it wins.
/** Where the landing indicator lies on the ground. */
export function landingAim(): Point {
  return { x: player.x, y: player.y };
}
/** After every kill: opens the airfields of sectors whose targets are all destroyed. */
export function checkAirportUnlock(): void {}
/** After a landing: the sounds are heard out, the screen goes black, the laptop opens. */
export async function endSortie(): Promise<void> {}

// Evasive manoeuvres.
export function requestManeuver(_kind: "roll" | "rollL" | "rollR" | "loop"): boolean {
  return false;
}
/** How far a loop draws the jet above its map point, world units. */
export function maneuverLift(_alpha = 1): number {
  return 0;
}
export function maneuverFrame(): ManeuverFrame | null {
  return null;
}
/** The jet is drawn belly up. */
export function maneuverInverted(): boolean {
  return false;
}
/** An enemy missile or round that reached the jet misses it. */
export function maneuverEvades(_projectile: Projectile): boolean {
  return false;
}
/** The wingtips [left x, left y, right x, right y] in the jet's regular frame, px. */
export function bankWings(_bank: number, _headingFrame: number): readonly number[] | null {
  return null;
}

// The canyon and the mountain wall.
export function jetHidden(): boolean {
  return false;
}
export function seesIntoCanyon(_x: number, _y: number): boolean {
  return false;
}
export function onRim(_x: number, _y: number): boolean {
  return false;
}
export function canyonFollow(
  _aircraft: { cy?: CanyonState },
  _groundX: number,
  _groundY: number,
  _isFlying = true,
  _isLevel = true,
): void {}
/** The drawn size of an aircraft in the canyon. */
export function canyonScale(_state: CanyonState | null | undefined): number {
  return 1;
}
/** The line crosses the peaks outside a pass. */
export function radarBlocked(_ax: number, _ay: number, _bx: number, _by: number): boolean {
  return false;
}
export function peaksNear(_x: number, _y: number, _margin = 0): boolean {
  return false;
}
/** Where to steer for instead of the target, to cross the wall through a pass. */
export function wallRoute(_x: number, _y: number, _targetX: number, _targetY: number): Point | null {
  return null;
}
/** Turns an aircraft along the wall ahead of it and keeps it off the peaks. */
export function wallSteer(_aircraft: Pose, _speed = 8, _along = false): void {}

// The carrier's course.
export function setCarrierPath(_seed: string, _startX: number, _startY: number, _curved: boolean): void {}
export function carrierPathX(_y: number): number {
  return 0;
}
export function carrierPathHeading(_y: number): number {
  return 0;
}
export function carrierPathDistance(x: number, _y0: number, _y1: number): number {
  return Math.abs(x);
}
export function holdPose(hold: HoldingPattern, _s: number): Pose {
  return { x: hold.px, y: hold.py, heading: hold.h };
}
export function updateCarrier(): void {}
export function carrierSawKill(_target: WorldTarget, _killer: Killer): void {}
export function carrierToLastSector(): void {}
/** Prepares the search for the ship's reroutes behind the loading screen. */
export function prepareCarrierRoutes(): void {}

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

// Keyboard.
/** Starts listening to the keys of the game's window. */
export function listenToKeys(): void {}
export function keyFor(_action: string): string | null {
  return null;
}
export function keyHeld(_action: string): boolean {
  return false;
}
export function actionForKey(_key: string): string | null {
  return null;
}
export function keyName(key: string | null): string {
  return key ?? "-";
}
export function setKeyBind(_action: string, _key: string): boolean {
  return false;
}
export function resetKeyBinds(): void {}
export function steerKey(_direction: "left" | "right"): void {}
export function cycleWaypoints(): void {}
export function cycleHudRange(): void {}
/** The map's and the warning receiver's range as a factor on 10 miles. */
export function hudRangeFactor(): number {
  return 2;
}

// Gamepad.
export function handleGamepadInput(): void {}
export function pickPad(): Gamepad | null {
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
