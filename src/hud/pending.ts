/** HUD, laptop and cockpit services that others already call and nobody has built yet. Each lets the game go on. */

import { type Graphics, Text } from "pixi.js";

// The flight HUD.
/** The one flight HUD. Others word, place and show its lock text. */
export class HUD {
  readonly missileTargetText = new Text({ text: "", visible: false });
  readonly missileTargetTextGlow1 = new Text({ text: "", visible: false });
  readonly missileTargetTextGlow2 = new Text({ text: "", visible: false });
  /** Draws everything anew, the last step of every frame. */
  update(_fps: number): void {}
}
/** The multi-function display. */
export const mfd: { page: "home" | "weapon" | "waypoint" } = { page: "home" };
/** The next weapon, or the one at a place in the jet's list. */
export function mfdWeaponPress(_place?: number): void {}
export function mfdWaypointPress(): void {}

export type TacticalIcon = "aircraft" | "ground" | "structure" | "sam" | "fighter" | "turret" | "dot";
/** The one set of map symbols, for the renderer's graphics and for a 2D canvas; angles in radians. */
export const TacticalIcons = {
  drawIconGraphics(
    _graphics: Graphics,
    _type: TacticalIcon,
    _x: number,
    _y: number,
    _rotation: number,
    _color: number,
    _size = 6,
    _alpha = 1,
    _bold = false,
  ): void {},
  drawIconSurface(
    _context: CanvasRenderingContext2D,
    _type: TacticalIcon,
    _x: number,
    _y: number,
    _rotation: number,
    _color: string,
    _size = 6,
  ): void {},
};

// Music for calm flying.
export function updateCruiseMusic(): void {}
export function resetCruiseMusic(): void {}
/** A side mission holds the music off. */
export function setCruiseHold(_on: boolean): void {}

// The pause cockpit.
export function showCockpit(): void {}
export function hideCockpit(): void {}
