/** How long the largest piece of a mainland takes to build, step by step as in flight. */

import type { Measures } from "../../tools/bench.js";
import { bootWithoutScreen, startCampaign } from "../../tools/game-in-node.js";
import { theaterManager } from "../theatre/index.js";
import { createTerrainJob } from "./index.js";
import type { TerrainPiece } from "./terrain-piece.js";

/** The budget of a frame in flight, ms. */
const STEP = 3;

async function secondsForPiece(): Promise<number> {
  await bootWithoutScreen();
  await startCampaign("m2-budget");
  const pieces = theaterManager.islands.flatMap(
    (sector): readonly TerrainPiece[] => sector.pieces ?? [sector],
  );
  const largest = pieces.reduce((a, b) => (b.size > a.size ? b : a));
  const job = createTerrainJob(largest);
  const start = performance.now();
  while (!job.step(STEP));
  return (performance.now() - start) / 1000;
}

export const measures: Measures = { terrainPiece: secondsForPiece };
