/**
 * Flies straight across each mainland at the fastest jet's speed on a computer half as fast as this one, with the few
 * milliseconds that its frames and the gaps between them have for the ground, and tells how near unfinished ground came:
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx src/streaming/fly-over.soak.ts [times slower] [layout …]
 */

import { loadGameData } from "../../tools/without-screen/game-data.js";
import { newTheatre } from "../../tools/without-screen/theatre-digest.js";
import type { TheaterMode } from "../core/campaign/difficulty.js";
import { THEATER_SIZE } from "../core/constants.js";
import { now, setClock } from "../core/time/clock.js";
import { setupIslands } from "./setup-islands.js";
import {
  buildBetweenFrames,
  buildInFlight,
  terrainReadyNear,
  updateTerrainBuilds,
} from "./terrain-builds.js";

/** 640 knots, world units a second. */
const FASTEST = 960;
const FRAME = 1000 / 60;
/** What ticks and drawing take of a frame on this computer, ms. */
const BUSY = 5;
/** Behind the loading screen the game gives its ground this much of a frame, ms. */
const LOAD_BUDGET = 40;
/** The widest view ends 2,000 world units from the jet; its ground takes a few seconds to be drawn. */
const LEAST_AHEAD = 6000;
const MAINLANDS: readonly TheaterMode[] = ["bigisland", "coast", "inland", "interior", "bay"];

/** How far round a point everything is finished, to the next 1,000 world units. */
function finishedRound(x: number, y: number, most: number): number {
  let radius = most;
  while (radius > 0 && !terrainReadyNear(x, y, radius)) radius -= 1000;
  return radius;
}

function flyOver(layout: TheaterMode, slowness: number): boolean {
  const gap = FRAME - BUSY * slowness;
  setupIslands(newTheatre(layout, "fly-over"));
  const x = THEATER_SIZE / 2;
  let y = THEATER_SIZE;
  while (!terrainReadyNear(x, y)) updateTerrainBuilds({ x, y }, LOAD_BUDGET);
  let nearest = Infinity;
  let longest = 0;
  let busy = 0;
  let gaps = 0;
  let frames = 0;
  for (; y > 0; y -= (FASTEST * FRAME) / 1000) {
    const start = now();
    buildInFlight({ x, y });
    const taken = now() - start;
    buildBetweenFrames({ x, y }, gap - taken);
    gaps += now() - start - taken;
    longest = Math.max(longest, taken);
    busy += taken;
    // The first seconds are spent taking off.
    if (++frames % 30 === 0 && y < THEATER_SIZE - 10 * FASTEST)
      nearest = Math.min(nearest, finishedRound(x, y, 45_000));
  }
  const isAhead = nearest >= LEAST_AHEAD;
  console.log(
    `${layout}: all finished ${nearest} units round the jet${isAhead ? "" : ", TOO LATE"}; ` +
      `${(busy / frames).toFixed(1)} ms in a frame, the longest ${longest.toFixed(1)} ms, and ${(gaps / frames).toFixed(1)} ms after it`,
  );
  return isAhead;
}

const [slowness = "2", ...layouts] = process.argv.slice(2);
loadGameData();
// The process's own time: a busy machine makes no difference.
const ownTime = (): number => {
  const { user, system } = process.cpuUsage();
  return (Number(slowness) * (user + system)) / 1000;
};
setClock(ownTime);
for (const layout of layouts.length > 0 ? (layouts as TheaterMode[]) : MAINLANDS)
  if (!flyOver(layout, Number(slowness))) process.exitCode = 1;
