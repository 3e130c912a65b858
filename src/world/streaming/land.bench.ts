/** What a mainland's ground costs: the time of its largest pieces, their longest steps, and its memory after a flight across. */

import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import type { Measures } from "../../../tools/bench.js";
import { bootWithoutScreen } from "../../../tools/game-in-node.js";
import { newTheatre } from "../../../tools/theatre-digest.js";
import { THEATER_SIZE } from "../../core/constants.js";
import type { TheaterMode } from "../../core/weapon-constants.js";
import { createTerrainJob } from "../../terrain/index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { edgeDistance } from "../ground/edge-distance.js";
import { builtIslands } from "../ground-lift.js";
import { setupIslands } from "../setup-islands.js";
import { finishTerrain } from "./finish-piece.js";
import { terrainReadyNear, updateTerrainBuilds } from "./terrain-builds.js";

const MAINLANDS: readonly TheaterMode[] = ["coast", "inland", "interior", "bay"];

/** How long each unit of work took, ms. */
const steps: number[] = [];

/** Builds a piece with its houses and trees, a unit of work at a time; the answer is seconds. */
function buildPiece(piece: TerrainPiece): number {
  let total = 0;
  const work = (job: { step(budgetMs: number): boolean }): void => {
    for (let done = false; !done; ) {
      const start = performance.now();
      done = job.step(0);
      const taken = performance.now() - start;
      steps.push(taken);
      total += taken;
    }
  };
  const terrain = createTerrainJob(piece);
  work(terrain);
  finishTerrain(piece, terrain.data).forEach(work);
  return total / 1000;
}

async function secondsForPiece(): Promise<number> {
  await bootWithoutScreen();
  let slowest = 0;
  for (const layout of MAINLANDS) {
    const theatre = newTheatre(layout, "budget");
    setupIslands(theatre);
    const pieces = theatre.islands.flatMap(({ pieces = [] }) => pieces).sort((a, b) => b.size - a.size);
    if (layout === MAINLANDS[0]) {
      // The first pieces also wait for the program to be compiled.
      for (const piece of pieces.slice(1, 4)) buildPiece(piece);
      steps.length = 0;
    }
    slowest = Math.max(slowest, buildPiece(pieces[0]));
  }
  return slowest;
}

/** The longest unit but for one in a thousand: those are the garbage collector's. */
function longestStep(): number {
  steps.sort((a, b) => a - b);
  return steps[Math.floor(0.999 * steps.length)];
}

/** From this near on a piece's grids are on the graphics card too, world units; and the tiles drawn from them, bytes. */
const SHOWN = 20_000;
const TILES = 100 * 512 * 512 * 4;

function heldBytes(): number {
  setFlagsFromString("--expose-gc");
  runInNewContext("gc")();
  const { heapUsed, arrayBuffers } = process.memoryUsage();
  return heapUsed + arrayBuffers;
}

/** The most that the ground takes while the jet crosses the land, on the graphics card as well. */
async function gigabytesOfGround(): Promise<number> {
  await bootWithoutScreen();
  setupIslands(newTheatre("bay", "budget"));
  const before = heldBytes();
  const x = THEATER_SIZE / 2;
  let most = 0;
  for (let y = THEATER_SIZE; y >= 0; y -= THEATER_SIZE / 6) {
    while (!terrainReadyNear(x, y, 45_000)) updateTerrainBuilds({ x, y }, 1000);
    let sent = TILES;
    for (const piece of builtIslands) {
      const { W, H, road } = piece.terrain!;
      if (edgeDistance(piece, x, y) < SHOWN) sent += 4 * (3 * W * H + (road ? road.W * road.H : 0));
    }
    most = Math.max(most, heldBytes() - before + sent);
  }
  return most / 1e9;
}

export const measures: Measures = {
  terrainPiece: secondsForPiece,
  terrainStep: longestStep,
  groundMemory: gigabytesOfGround,
};
