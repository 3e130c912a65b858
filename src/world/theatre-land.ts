/** What theatre generation settles about the whole land: its one landform, its lake, and whether rivers flow. */

import { gameState } from "../core/campaign/game-state.js";
import { isLakeSlit } from "../landscape/index.js";
import type { Landform } from "../landscape/landform/landform.js";
import type { Lake, Vertex } from "../landscape/landmass/landmass.js";
import { setPeakLayer } from "./ground/peak-layers.js";

/** Mission 3's canyon or mission 4's mountain wall; null elsewhere. */
export let landform: Landform | null = null;
export function setLandform(relief: Landform | null): void {
  landform = relief;
  setPeakLayer(relief?.kind === "wall");
}

/** Mission 2's lake; null elsewhere. */
export let mapLake: Lake | null = null;
export function setMapLake(lake: Lake | null): void {
  mapLake = lake;
}

/** Sea islands have rivers: in every theatre but those of the oldest saves. */
export let RIVERS_ON = false;
export function setRiversOn(on: boolean): void {
  RIVERS_ON = on;
}

/** True for an outline edge that is the lake's slit, not a shore: maps leave it out. */
export function lakeSlit(a: Vertex, b: Vertex): boolean {
  return isLakeSlit(a, b, mapLake);
}

/** Missions 2 and 3 push from west to east, the others from south to north. */
export function pushEast(): boolean {
  return gameState.mission === 2 || gameState.mission === 3;
}
