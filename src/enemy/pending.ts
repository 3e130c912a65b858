/** What nobody has built yet of the enemy, as others call it or will: only tanks move, and nobody launches a missile. */

import type { Texture } from "pixi.js";
import type { Point } from "../core/geometry.js";
import type { Island } from "../core/world/island.js";

// The enemy's tick, in the order in which the physics tick calls it.
/** The coastal batteries fire at the ship while the jet is in the air. */
export function updateCoastal(_islands: readonly Island[], _airborne: boolean): void {}

// A new sortie, saves and loads.
export function coastalNewSortie(): void {}

// Fighters and drones.
/** The ground point under a low drone. */
export function droneGround(drone: Point): Point {
  return { x: drone.x, y: drone.y };
}
export function drawDrones(_viewWidth: number, _viewHeight: number): void {}
export function initDroneSprites(_sheet: Texture | null, _data: unknown): void {}
