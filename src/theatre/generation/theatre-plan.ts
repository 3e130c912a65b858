/** What every step of a theatre's generation knows of it. */

import type { TheaterMode } from "../../core/campaign/difficulty.js";
import { hashString } from "../../core/seeded-random.js";
import type { Push } from "../../landscape/landform/push.js";
import type { Bay } from "../../landscape/landmass/landmass.js";
import type { TheatreSoFar } from "../population/generate-island.js";
import type { TheaterLayout } from "./layouts.js";

export interface TheatrePlan extends TheatreSoFar {
  /** The map's seed, which begins the name of every stream. */
  seed: string;
  mode: TheaterMode;
  layout: TheaterLayout;
  /** Islands and sectors together. */
  total: number;
  /** Where the ship's route starts. */
  origin: { x: number; y: number };
  /** The ship's route: its x at a map y. */
  pathX(y: number): number;
  /** On which side of the route the land lies: +1 east, −1 west. */
  landSide: 1 | -1;
  /** Mission 4's bay and its side of the map, and the corner from which missions 3 and 4 push. */
  bay: Bay | null;
  baySide: 1 | -1;
  push: Push | null;
  names: Set<string>;
}

/** An island's own seed: it names all its streams. */
export function islandSeed(streamName: string): string {
  return hashString(streamName).toString(16);
}

/** Draws a side from a stream of its own. */
export function sideOf(draw: number): 1 | -1 {
  return draw > 0.5 ? 1 : -1;
}
