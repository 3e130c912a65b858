/** What the game may cost: its budgets by name, and what a `*.bench.ts` offers to measure them. */

interface Budget {
  what: string;
  limit: number;
  unit: "ms" | "s" | "B" | "KB" | "GB";
}

/** Bytes that a tick and a frame may each leave to be cleared away: about a millisecond's work every two seconds. */
export const TICK_GARBAGE = 64 * 1024;
const FRAME_GARBAGE = 64 * 1024;

/** For 8 cores and no graphics card. */
export const BUDGETS = {
  flightTick: { what: "one tick of a flight in peace, median", limit: 0.3, unit: "ms" },
  tickMedian: { what: "one tick of the largest war, median", limit: 1.5, unit: "ms" },
  tick99: { what: "one tick of the largest war, 99th percentile", limit: 4, unit: "ms" },
  crowdedTick: { what: "one tick of 2,500 targets and 100 rounds, median", limit: 1.5, unit: "ms" },
  scene: { what: "a frame's scene, 16,000 trees, 99th percentile", limit: 2, unit: "ms" },
  hud: { what: "the HUD in one frame, every enemy detected", limit: 1.5, unit: "ms" },
  puffs: { what: "5,000 puffs of smoke, moved and drawn", limit: 2, unit: "ms" },
  theatre: { what: "a theatre, the slowest layout", limit: 1.5, unit: "s" },
  firstTheatre: {
    what: "a session's first, from Start campaign to its opening scene",
    limit: 1.5,
    unit: "s",
  },
  terrainPiece: { what: "a mainland's largest piece with houses and trees", limit: 1.5, unit: "s" },
  terrainStep: { what: "the longest step of building such a piece", limit: 1, unit: "ms" },
  groundMemory: { what: "memory for the ground over a mainland", limit: 0.6, unit: "GB" },
  startClip: { what: "from the program's start to the title's clip", limit: 2, unit: "s" },
  deckLaunch: { what: "from Start Sortie to TAKEOFF, on the ship", limit: 5, unit: "s" },
  fieldLaunch: { what: "from Start Sortie to TAKEOFF, on the mainland", limit: 12, unit: "s" },
  map: { what: "the campaign map drawn anew, all sectors secured", limit: 8, unit: "ms" },
  taskingStep: { what: "the longest step of a side mission's search for its place", limit: 2, unit: "ms" },
  save: { what: "a save, store full", limit: 10, unit: "ms" },
  /** Where the processor draws, it holds the pictures, too. */
  memory: { what: "memory in flight over a mainland, in a fresh window", limit: 2, unit: "GB" },
  groundFrame: { what: "a frame's work on the ground ahead, 99th percentile", limit: 3, unit: "ms" },
  quietGarbage: { what: "a tick's garbage while nothing happens", limit: TICK_GARBAGE, unit: "B" },
  busyGarbage: {
    what: "a tick's garbage in the worst of troubles and blasts",
    limit: TICK_GARBAGE,
    unit: "B",
  },
  sceneGarbage: { what: "a frame's garbage over 16,000 trees", limit: FRAME_GARBAGE, unit: "B" },
  fightGarbage: {
    what: "a frame's garbage over a fight, with displays and all",
    limit: FRAME_GARBAGE,
    unit: "B",
  },
  canyonGarbage: { what: "a frame's garbage below a canyon's bridge", limit: FRAME_GARBAGE, unit: "B" },
  approachGarbage: { what: "a frame's garbage on the approach to a runway", limit: FRAME_GARBAGE, unit: "B" },
  hudGarbage: { what: "the HUD's garbage in one frame", limit: FRAME_GARBAGE, unit: "B" },
  puffGarbage: { what: "the garbage of 5,000 puffs in a frame", limit: FRAME_GARBAGE, unit: "B" },
  groundGarbage: { what: "garbage for each point of ground that is raised", limit: 20, unit: "B" },
} as const satisfies Record<string, Budget>;

export type BudgetName = keyof typeof BUDGETS;
export type Measures = Partial<Record<BudgetName, () => number | Promise<number>>>;
