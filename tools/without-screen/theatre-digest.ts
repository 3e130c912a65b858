/** Generates theatres outside the game and sums them up, so that two runs, or two programs, can be compared. */

import type { DifficultyName, TheaterMode } from "../../src/core/campaign/difficulty.js";
import { gameState, type Mission, newGameState } from "../../src/core/campaign/game-state.js";
import { type TheaterManager, theaterManager } from "../../src/theatre/index.js";

/** The campaign at which each layout is flown. */
export const CAMPAIGNS: Readonly<Record<TheaterMode, { mission: Mission; difficulty: DifficultyName }>> = {
  archipelago: { mission: 1, difficulty: "ensign" },
  bigisland: { mission: 1, difficulty: "lieutenant" },
  coast: { mission: 1, difficulty: "ace" },
  inland: { mission: 2, difficulty: "ace" },
  interior: { mission: 3, difficulty: "lieutenant" },
  bay: { mission: 4, difficulty: "ensign" },
};
export const LAYOUTS = Object.keys(CAMPAIGNS) as TheaterMode[];

/** Starts a campaign with this layout and makes its theatre. */
export function newTheatre(theaterMode: TheaterMode, seed: string): TheaterManager {
  Object.assign(gameState, newGameState(), CAMPAIGNS[theaterMode], {
    theaterMode,
    sectorsCleared: [],
    reinforcements: [],
  });
  theaterManager.generateTheater(seed);
  return theaterManager;
}

/**
 * A line for each island or sector: its name, and a sum over all that stands on it, to the whole world unit. It uses
 * nothing from outside, so that it can also run in the game's window.
 */
export function theatreDigest({ islands, landmass }: TheaterManager): string[] {
  const sum = (texts: readonly string[]): string => {
    let hash = 0;
    for (const text of texts)
      for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
    return (hash >>> 0).toString(16);
  };
  const spot = ({ x, y }: { x: number; y: number }): string => `${Math.round(x)},${Math.round(y)}`;
  const lines = islands.map((island) => {
    const { groundTargets, samSites, seaTargets, airTargets, structures, airports, pieces = [] } = island;
    const units = [...groundTargets, ...samSites, ...seaTargets, ...airTargets];
    const parts = structures.flatMap((compound) => compound.parts);
    const targets = [...units, ...structures, ...parts].map((target) => `${target.id}@${spot(target)}`);
    const fields = airports.map((airport) => `${airport.id}@${spot(airport)}/${airport.heading}`);
    const ground = [...pieces, island].map((piece) => `${piece.seed}@${spot(piece)}`);
    return `${island.name}: ${targets.length} targets ${sum([...targets, ...fields, ...ground])}`;
  });
  const flat = (lists: readonly { pts: number[] }[]): string[] =>
    lists.map(({ pts }) => pts.map(Math.round).join());
  if (landmass) lines.push(`rivers ${sum(flat(landmass.rivers))}, highways ${sum(flat(landmass.highways))}`);
  return lines;
}
