/** The way that enemy hulls take down the west coast: a zigzag, now closer to the land and now farther out. */

import { gameState } from "../../core/campaign/game-state.js";
import { PIXELS_PER_MILE, THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { landAt } from "../../world/index.js";

/** World units: between two points from north to south, off the coast by turns, and the first point from the map's edge. */
const LEG = 6 * PIXELS_PER_MILE;
const OFF = [2.5 * PIXELS_PER_MILE, 7 * PIXELS_PER_MILE];
const TOP = 6 * PIXELS_PER_MILE;
const SCAN = 250;
/** The last point lies so far off the bottom of the map. */
const BEYOND = 2 * PIXELS_PER_MILE;
const NO_COAST_X = 5 * PIXELS_PER_MILE;

/** The first land from the map's west edge; null when there is none in its western half. */
function coastAt(y: number): number | null {
  for (let x = 0; x < THEATER_SIZE / 2; x += SCAN) if (landAt(x, y)) return x;
  return null;
}

function layRoute(): Point[] {
  const route: Point[] = [];
  for (let y = TOP, leg = 0; y < THEATER_SIZE; y += LEG, leg++) {
    const coast = coastAt(y);
    if (coast === null) continue;
    let x = coast - OFF[leg % 2];
    while (x > PIXELS_PER_MILE && landAt(x, y)) x -= PIXELS_PER_MILE;
    route.push({ x: Math.max(PIXELS_PER_MILE, x), y });
  }
  const x = route.at(-1)?.x ?? NO_COAST_X;
  return [...route, { x, y: THEATER_SIZE + BEYOND }];
}

const laid = { theatre: "", route: [] as Point[] };

/** Laid once for each theatre. */
export function coastRoute(): readonly Point[] {
  const theatre = `${gameState.seed} ${gameState.mission} ${THEATER_SIZE}`;
  if (laid.theatre !== theatre) Object.assign(laid, { theatre, route: layRoute() });
  return laid.route;
}
