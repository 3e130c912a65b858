/** What nobody has built yet of the enemy, as others call it or will: only tanks move, and nobody launches a missile. */

import type { Texture } from "pixi.js";
import type { Point } from "../core/geometry.js";
import type { Island } from "../core/world/island.js";
import type { WorldTarget } from "../core/world/world-target.js";

// The enemy's tick, in the order in which the physics tick calls it.
/** The coastal batteries fire at the ship while the jet is in the air. */
export function updateCoastal(_islands: readonly Island[], _airborne: boolean): void {}

// A new sortie, saves and loads.
export function coastalNewSortie(): void {}

// What the enemy learns.
/** A shot gives its firer away to the enemy's command: jets, ships and land units come. */
export function reportDetection(_shooter: WorldTarget): void {}
/** The enemy's answer to a kill: units gather round a lost compound or fall back. */
export function onKill(_target: WorldTarget): void {}
/** Names of the sectors whose fighters may answer there. */
export function reachOf(island: Island): Set<string> {
  return new Set([island.name]);
}

// Roads and the units that drive them.
/** Sends the nearest free units there by road; how many found one. */
export function sendNearestUnits(_x: number, _y: number, _count = 5): number {
  return 0;
}

// Fighters and drones.
/** The ground point under a low drone. */
export function droneGround(drone: Point): Point {
  return { x: drone.x, y: drone.y };
}
export function drawDrones(_viewWidth: number, _viewHeight: number): void {}
export function initDroneSprites(_sheet: Texture | null, _data: unknown): void {}
