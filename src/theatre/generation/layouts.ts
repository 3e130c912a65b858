/** How each mission's theatre is made up: its name, its sea islands and its land. */

import type { TheaterMode } from "../../core/campaign/difficulty.js";
import type { Mission } from "../../core/campaign/game-state.js";

export const THEATER_NAMES: Readonly<Record<Mission, string>> = {
  1: "VAROSSAN",
  2: "VELLAN COAST",
  3: "VELLAN INTERIOR",
  4: "NORTH VELLAN",
};

/** Sea islands by kind, in the order in which they are made. */
export interface TheaterLayout {
  starter: number;
  /** Large ones in the map's northern quarter and in the next one. */
  large4: number;
  large3: number;
  medium: number;
  small: number;
  /** A medium and a small one on the land's side of the ship's route. */
  besideLand: number;
  /** The others keep to the open sea's side. */
  seaSideOnly: boolean;
}

const NO_SEA_ISLANDS: TheaterLayout = {
  starter: 0,
  large4: 0,
  large3: 0,
  medium: 0,
  small: 0,
  besideLand: 0,
  seaSideOnly: false,
};

/** `isOld`: a save from before the theatre's size was stored; `small` is how many small islands it drew. */
export function theaterLayout(mode: TheaterMode, isOld: boolean, small: number): TheaterLayout {
  switch (mode) {
    case "archipelago":
      return {
        ...NO_SEA_ISLANDS,
        starter: 1,
        large4: 2,
        large3: 1,
        medium: isOld ? 8 : 5,
        small: isOld ? small : 1,
      };
    case "coast":
      return { ...NO_SEA_ISLANDS, starter: 1, large4: 1, seaSideOnly: true };
    case "bigisland":
      return { ...NO_SEA_ISLANDS, starter: 1, large4: 1, besideLand: 1, seaSideOnly: true };
    default:
      return NO_SEA_ISLANDS;
  }
}

export function seaIslandCount(layout: TheaterLayout): number {
  const { starter, large4, large3, medium, small, besideLand } = layout;
  return starter + large4 + large3 + medium + small + 2 * besideLand;
}
