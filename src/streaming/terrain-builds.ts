/**
 * Builds the ground ahead of the jet a few milliseconds at a time, and lets go of what lies far behind. The whole land
 * is far too large to hold at once: a piece of the mainland takes up to 40 MB.
 */

import type { Point } from "../core/geometry.js";
import { clamp } from "../core/numbers.js";
import { now } from "../core/time/clock.js";
import type { TimeSlicedJob } from "../core/time/time-sliced-job.js";
import { createTerrainJob } from "../terrain/index.js";
import type { TerrainJob, TerrainPiece } from "../terrain/terrain-piece.js";
import { builtIslands } from "../world/ground-lift.js";
import { edgeDistance, pieceArtReady, showGroundMask, updatePieceArt } from "../world/index.js";
import { placeHQ } from "./city-hq.js";
import { evictTerrain, finishTerrain } from "./finish-piece.js";

/** A piece is built once its edge is this near the point of interest, and unloaded beyond the second, world units. */
export const BUILD_RANGE = 45_000;
const EVICT_RANGE = 90_000;
/**
 * A flight's share of each frame, and the least and the most of it, ms: the ground grows as fast at 30 frames a second as
 * at 60. It may take three: the rest is for the last step, and for the garbage collector, which needs up to two.
 */
const FLIGHT_SHARE = 0.09;
const LEAST_FLIGHT_BUDGET = 1.5;
const MOST_FLIGHT_BUDGET = 2.5;
/** How much each frame's time counts among those of the last ones, and the longest one that counts, ms. */
const NEW_FRAME = 0.05;
const LONGEST_FRAME = 100;
/** The most of a flight's budget for drawing finished ground, and for placing what stands on it. */
const SHARE = 0.5;
/** Less time than this is left to the frame, ms. */
const LEAST_TIME = 0.2;
/** Where nothing was left to do, the flight looks again after this way, world units. */
const LOOK_WAY = 1000;

/** Pieces whose terrain is not built; a job begun earlier goes on where it stopped. */
const terrainQueue: TerrainJob[] = [];
/** Buildings and trees of finished pieces, first in, first out. */
const placementJobs: { piece: TerrainPiece; job: TimeSlicedJob }[] = [];

/** When the last frame came, how long they take, and what the ground may have of one, ms. */
const frames = { last: 0.5, time: 16.7, share: LEAST_FLIGHT_BUDGET };

/** What the ground may take of a frame in flight, ms. */
export function flightBudget(frameMs: number): number {
  return clamp(frameMs * FLIGHT_SHARE, LEAST_FLIGHT_BUDGET, MOST_FLIGHT_BUDGET);
}

function timeFrame(): void {
  const start = now();
  frames.time += (Math.min(start - frames.last, LONGEST_FRAME) - frames.time) * NEW_FRAME;
  frames.last = start;
  frames.share = flightBudget(frames.time);
}

/** The last point round which nothing was left to do. */
const settled: Point = { x: Number.NaN, y: 0 };

function isSettled(x: number, y: number): boolean {
  return Math.abs(x - settled.x) < LOOK_WAY && Math.abs(y - settled.y) < LOOK_WAY;
}

/** Something has changed: the next frame looks again. */
function unsettleLand(): void {
  settled.x = Number.NaN;
}

export function queueTerrain(piece: TerrainPiece): void {
  terrainQueue.push(createTerrainJob(piece));
  unsettleLand();
}

/** A new theatre: nothing is built and nothing waits. */
export function clearTerrainBuilds(): void {
  terrainQueue.length = 0;
  placementJobs.length = 0;
  builtIslands.length = 0;
}

function evictOne(x: number, y: number): void {
  for (let i = 0; i < builtIslands.length; i++) {
    const piece = builtIslands[i];
    if (edgeDistance(piece, x, y) <= EVICT_RANGE) continue;
    // Its houses and trees read its ground as long as they are placed.
    if (placementJobs.some((placement) => placement.piece === piece)) return;
    evictTerrain(piece);
    queueTerrain(piece);
    return;
  }
}

/** One step of placing things; a job that fails is done with, so that the frame and the rest of the land go on. */
function placeStep(job: TimeSlicedJob, budgetMs: number): boolean {
  try {
    return job.step(budgetMs);
  } catch (error) {
    console.error("Placing buildings or trees failed; the piece stays as it is.", error);
    return true;
  }
}

/** Buildings and trees first: the pieces that finished last are the nearest. False when the time is used up. */
function placeThings(end: number, budgetMs: number): boolean {
  while (placementJobs.length > 0) {
    const left = end - now();
    if (left <= 0) return false;
    const step = budgetMs <= MOST_FLIGHT_BUDGET ? Math.min(SHARE * budgetMs, left) : left;
    if (!placeStep(placementJobs[0].job, step)) return true;
    placementJobs.shift();
  }
  return true;
}

function nearestQueued(x: number, y: number, range: number): TerrainJob | null {
  let nearest: TerrainJob | null = null;
  let least = Infinity;
  for (let i = 0; i < terrainQueue.length; i++) {
    const job = terrainQueue[i];
    const distance = edgeDistance(job.island, x, y);
    if (distance >= least) continue;
    nearest = job;
    least = distance;
  }
  return least <= range ? nearest : null;
}

/** One step for a point of interest, without a budget in flight, where most frames find nothing to do. */
export function updateTerrainBuilds(at: Readonly<Point>, budget?: number, range = BUILD_RANGE): void {
  // Whole units are near enough, and unlike fractions they leave nothing behind where they are handed on.
  const x = at.x | 0;
  const y = at.y | 0;
  if (budget === undefined) {
    timeFrame();
    if (isSettled(x, y)) return;
  }
  stepBuilds(x, y, budget ?? frames.share, range);
}

/** At most one piece is unloaded and one finished a step. */
function stepBuilds(x: number, y: number, budgetMs: number, range: number): void {
  const isFlown = budgetMs <= MOST_FLIGHT_BUDGET;
  const end = now() + budgetMs;
  evictOne(x, y);
  let isDrawn = updatePieceArt(x, y, isFlown ? end - budgetMs * (1 - SHARE) : end, isFlown);
  // A flight's frame sends only so much to the graphics card; behind the loading screen that may wait.
  while (!isFlown && !isDrawn && now() < end) isDrawn = updatePieceArt(x, y, end, false);
  if (placementJobs.length > 0 && !placeThings(end, budgetMs)) return;
  const job = nearestQueued(x, y, range);
  if (!job) {
    if (isDrawn && placementJobs.length === 0) {
      settled.x = x;
      settled.y = y;
    }
    return;
  }
  const left = end - now();
  if (left < LEAST_TIME) return;
  const piece = job.island;
  try {
    if (!job.step(left)) return;
  } catch (error) {
    console.error(`The terrain of ${piece.name || piece.seed} failed; it keeps its flat art.`, error);
    terrainQueue.splice(terrainQueue.indexOf(job), 1);
    piece.isFlat = true;
    placeHQ(piece, null);
    return;
  }
  terrainQueue.splice(terrainQueue.indexOf(job), 1);
  for (const placement of finishTerrain(piece, job.data)) placementJobs.push({ piece, job: placement });
}

/** True when nothing near a point waits to be built, placed or drawn: the takeoff waits for it. */
export function terrainReadyNear(x: number, y: number, radius = 9000): boolean {
  const isNear = (piece: TerrainPiece): boolean => edgeDistance(piece, x, y) < radius;
  return (
    !terrainQueue.some((job) => isNear(job.island)) &&
    !placementJobs.some(({ piece }) => isNear(piece)) &&
    pieceArtReady(x, y, radius)
  );
}

/**
 * For a developer's console: shows a mask of the ground's program while the game runs, say
 * `groundView("vec3(forest, rock, sand)")`; without an expression the colours come back.
 */
export function groundView(expression?: string): void {
  showGroundMask(expression);
  unsettleLand();
}

/** How many jobs wait, for the performance capture. */
export function buildQueueSize(): number {
  return terrainQueue.length + placementJobs.length;
}
