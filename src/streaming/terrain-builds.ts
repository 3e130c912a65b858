/**
 * Builds the ground ahead of the jet a few milliseconds at a time, and lets go of what lies far behind. The whole land
 * is far too large to hold at once: a piece of the mainland takes up to 40 MB.
 */

import type { Point } from "../core/geometry.js";
import { asShare, lerp } from "../core/numbers.js";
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
 * What a flight gives its ground in each frame, ms: the second where unfinished land comes near. A frame may spend three:
 * the rest is for the last step.
 */
const FRAME_BUDGET = { least: 1.5, most: 2.5 } as const;
/**
 * The same in the gap between two frames, where the page idles. So much of the gap stays free: a step may overrun, or memory
 * be cleaned up behind it, and no frame is to come late for that.
 */
const GAP_BUDGET = { least: 1, most: 5 } as const;
const SPARED = 4;
/** Unfinished land this near gets the most, and at the end of the build range the least, world units. */
const PRESSING = 30_000;
/** The most of a frame's budget for drawing finished ground, and for placing what stands on it. */
const SHARE = 0.5;
/** Less time than this is left alone, ms. */
const LEAST_TIME = 0.2;
/** Where nothing was left to do, the flight looks again after this way, world units. */
const LOOK_WAY = 1000;

/** Pieces whose terrain is not built; a job begun earlier goes on where it stopped. */
const terrainQueue: TerrainJob[] = [];
/** Buildings and trees of finished pieces, first in, first out. */
const placementJobs: { piece: TerrainPiece; job: TimeSlicedJob }[] = [];

/** The last point round which nothing was left to do; null once something has changed. */
let settled: Readonly<Point> | null = null;

/** The page will say when it idles. */
let isGapAsked = false;

function isSettled({ x, y }: Readonly<Point>): boolean {
  return settled !== null && Math.abs(x - settled.x) < LOOK_WAY && Math.abs(y - settled.y) < LOOK_WAY;
}

/** Something has changed: the next frame looks again. */
function unsettleLand(): void {
  settled = null;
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
  const piece = builtIslands.find((built) => edgeDistance(built, x, y) > EVICT_RANGE);
  // Its houses and trees read its ground as long as they are placed.
  if (!piece || placementJobs.some((placement) => placement.piece === piece)) return;
  evictTerrain(piece);
  queueTerrain(piece);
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

/**
 * Buildings and trees first: the pieces that finished last are the nearest. No step takes longer than `longest` ms. False
 * when the time is used up.
 */
function placeThings(end: number, longest: number): boolean {
  while (placementJobs.length > 0) {
    const left = end - now();
    if (left <= 0) return false;
    if (!placeStep(placementJobs[0].job, Math.min(longest, left))) return true;
    placementJobs.shift();
  }
  return true;
}

function nearestQueued({ x, y }: Readonly<Point>, range: number): TerrainJob | null {
  let nearest: TerrainJob | null = null;
  let least = Infinity;
  for (const job of terrainQueue) {
    const distance = edgeDistance(job.island, x, y);
    if (distance >= least) continue;
    nearest = job;
    least = distance;
  }
  return least <= range ? nearest : null;
}

/** Goes on with the nearest piece that isn't built; false when there is none within the range. */
function buildNearest(at: Readonly<Point>, range: number, end: number): boolean {
  const job = nearestQueued(at, range);
  if (!job) return false;
  const left = end - now();
  if (left < LEAST_TIME) return true;
  const piece = job.island;
  try {
    if (!job.step(left)) return true;
  } catch (error) {
    console.error(`The terrain of ${piece.name || piece.seed} failed; it keeps its flat art.`, error);
    terrainQueue.splice(terrainQueue.indexOf(job), 1);
    piece.isFlat = true;
    placeHQ(piece, null);
    return true;
  }
  terrainQueue.splice(terrainQueue.indexOf(job), 1);
  for (const placement of finishTerrain(piece, job.data)) placementJobs.push({ piece, job: placement });
  return true;
}

/** A step with nobody flying: all of the time is the ground's. At most one piece is unloaded and one finished. */
export function updateTerrainBuilds(at: Readonly<Point>, budgetMs: number, range = BUILD_RANGE): void {
  const end = now() + budgetMs;
  evictOne(at.x, at.y);
  while (!updatePieceArt(at.x, at.y, end, false) && now() < end);
  if (placeThings(end, Infinity)) buildNearest(at, range, end);
}

/** What a flight gives its ground: more, the nearer unfinished land comes. */
function byNeed({ x, y }: Readonly<Point>, { least, most }: { least: number; most: number }): number {
  const pieces = [...terrainQueue.map(({ island }) => island), ...placementJobs.map(({ piece }) => piece)];
  const nearest = Math.min(...pieces.map((piece) => edgeDistance(piece, x, y)));
  return lerp(most, least, asShare((nearest - PRESSING) / (BUILD_RANGE - PRESSING)));
}

/** A flight's step in each frame; most frames find nothing to do. */
export function buildInFlight(at: Readonly<Point>): void {
  if (isSettled(at)) return;
  const budgetMs = byNeed(at, FRAME_BUDGET);
  const end = now() + budgetMs;
  evictOne(at.x, at.y);
  const isDrawn = updatePieceArt(at.x, at.y, end - budgetMs * (1 - SHARE), true);
  if (!placeThings(end, SHARE * budgetMs)) useNextGap(at);
  else if (buildNearest(at, BUILD_RANGE, end) || placementJobs.length > 0 || !isDrawn) useNextGap(at);
  else settled = { x: at.x, y: at.y };
}

function useNextGap(at: Readonly<Point>): void {
  if (isGapAsked) return;
  isGapAsked = true;
  requestIdleCallback((idle) => {
    isGapAsked = false;
    buildBetweenFrames(at, idle.timeRemaining());
  });
}

/** A flight's step between two frames, with the ms that are left until the next one. */
export function buildBetweenFrames(at: Readonly<Point>, idleMs: number): void {
  if (isSettled(at)) return;
  const end = now() + Math.min(idleMs - SPARED, byNeed(at, GAP_BUDGET));
  if (placeThings(end, Infinity)) buildNearest(at, BUILD_RANGE, end);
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
