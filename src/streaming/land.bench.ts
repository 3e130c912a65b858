/** What a mainland's ground costs: the time of its largest pieces, their longest steps, and its memory after a flight across. */

import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import type { Measures } from "../../tools/measure/budgets.js";
import { bootWithoutScreen } from "../../tools/without-screen/game-in-node.js";
import { newTheatre } from "../../tools/without-screen/theatre-digest.js";
import type { TheaterMode } from "../core/campaign/difficulty.js";
import { THEATER_SIZE } from "../core/constants.js";
import { finishNow } from "../core/time/time-sliced-job.js";
import { reservedBytes } from "../terrain/grids.js";
import { createTerrainJob } from "../terrain/index.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { edgeDistance } from "../world/ground/edge-distance.js";
import { builtIslands } from "../world/ground-lift.js";
import { clearTreeGrid } from "../world/growth/tree-entries.js";
import { finishTerrain } from "./finish-piece.js";
import { setupIslands } from "./setup-islands.js";
import { terrainReadyNear, updateTerrainBuilds } from "./terrain-builds.js";

const MAINLANDS: readonly TheaterMode[] = ["coast", "inland", "interior", "bay"];

/** Builds a piece with its houses and trees, a unit of work at a time; the answer is how long each took, ms. */
function buildPiece(piece: TerrainPiece): number[] {
  const steps: number[] = [];
  const work = (job: { step(budgetMs: number): boolean }): void => {
    for (let done = false; !done; ) {
      const start = performance.now();
      done = job.step(0);
      steps.push(performance.now() - start);
    }
  };
  clearTreeGrid();
  const terrain = createTerrainJob(piece);
  work(terrain);
  finishTerrain(piece, terrain.data).forEach(work);
  return steps;
}

/** A mainland's pieces, the largest first; the first one of a flight finds the highways planned. */
function piecesOf(layout: TheaterMode): TerrainPiece[] {
  const theatre = newTheatre(layout, "budget");
  if (theatre.landmass) finishNow(theatre.landmass.highwayPlan.rest());
  setupIslands(theatre);
  return theatre.islands.flatMap(({ pieces = [] }) => pieces).sort((a, b) => b.size - a.size);
}

/** What each unit of work took while a mainland's largest piece was built: the last time, and the quickest of all. */
interface Timed {
  last: number[];
  quickest: number[];
}

/** Another build that makes the longest unit no shorter than this share of it is the last. */
const HARDLY_SHORTER = 0.9;

/**
 * A piece always takes the same units of work, so that of several builds each one's quickest counts, whatever else the
 * computer does meanwhile.
 */
function timeBuilds(layout: TheaterMode): Timed {
  // Over the same land a piece's roads and compounds would stand already.
  const build = (): number[] => buildPiece(piecesOf(layout)[0]);
  let last = build();
  let quickest = last;
  let longest = Infinity;
  for (let next = Math.max(...quickest); next < HARDLY_SHORTER * longest; next = Math.max(...quickest)) {
    longest = next;
    last = build();
    quickest = quickest.map((time, unit) => Math.min(time, last[unit]));
  }
  return { last, quickest };
}

let timed: Promise<Timed[]> | null = null;

function timeMainlands(): Promise<Timed[]> {
  timed ??= bootWithoutScreen().then(() => MAINLANDS.map(timeBuilds));
  return timed;
}

async function secondsForPiece(): Promise<number> {
  const seconds = (await timeMainlands()).map(({ last }) => last.reduce((sum, step) => sum + step, 0) / 1000);
  return Math.max(...seconds);
}

async function longestStep(): Promise<number> {
  return Math.max(...(await timeMainlands()).map(({ quickest }) => Math.max(...quickest)));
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
  const before = heldBytes() - reservedBytes();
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
