/**
 * Where the rain goes. A priority flood climbs inland from the sea, always from the lowest shore it has reached, so
 * every cell drains back the way the flood came: pits fill up and spill, and no river ever ends in a hollow. (Steepest
 * descent alone would leave most land draining into small pits.)
 */

import { CellHeap } from "../grids/cell-heap.js";
import { STEP_X, STEP_Y } from "../grids/neighbours.js";

/** Lowland of this height lets a filled pit's water fall `FALL` from cell to cell, height units. */
const MIDDLE_GROUND = 42;
const FALL = 0.01;
const LEAST_FALL = 0.0005;
const MOST_FALL = 0.08;

/**
 * How much higher the flood stands on the next cell of a filled pit: hardly at all over low ground, far more over
 * high, so that a wide basin drains along its own valleys. Equal steps would comb it into straight rivers.
 */
function pitFall(ground: number): number {
  const height = Math.max(0, ground) / MIDDLE_GROUND;
  const fourth = height * height * height * height;
  return LEAST_FALL + Math.min(MOST_FALL, FALL * fourth * fourth);
}

export interface Drainage {
  /** The land cells that drain to the sea, in the order the flood reached them: downstream before upstream. */
  order: Int32Array;
  /** The next cell downstream, −1 for none. */
  down_c: Int32Array;
  /** What each cell drains, km². */
  area_c: Float64Array;
  /** Each cell's upstream cells as chains: the last one reached first, then `nextUp_c`; −1 ends a chain. */
  up_c: Int32Array;
  nextUp_c: Int32Array;
}

/** `rough_c` is the ground with a little noise that breaks ties on flats; `cellArea` is in km². */
export function drain(
  land: Uint8Array,
  rough_c: Float64Array,
  W: number,
  H: number,
  cellArea: number,
): Drainage {
  const down_c = new Int32Array(W * H).fill(-1);
  /** 1 on land that the flood has not reached. */
  const dry_c = land.slice();
  const order = new Int32Array(W * H);
  let reached = 0;
  const heap = new CellHeap();
  for (let cell = 0; cell < land.length; cell++)
    if (!land[cell] && touchesLand(land, cell, W, H)) heap.push(cell, -1);
  while (!heap.empty) {
    const level = heap.least;
    const cell = heap.pop();
    if (land[cell]) order[reached++] = cell;
    const x = cell % W;
    const y = (cell - x) / W;
    for (let k = 0; k < STEP_X.length; k++) {
      const nx = x + STEP_X[k];
      const ny = y + STEP_Y[k];
      if (nx < 0 || ny < 0 || nx >= W || ny >= H) continue;
      const next = ny * W + nx;
      if (dry_c[next] === 0) continue;
      dry_c[next] = 0;
      down_c[next] = cell;
      heap.push(next, Math.max(rough_c[next], level + pitFall(rough_c[next])));
    }
  }
  return { order: order.subarray(0, reached), down_c, ...gather(land, order, reached, down_c, cellArea) };
}

function touchesLand(land: Uint8Array, cell: number, W: number, H: number): boolean {
  const x = cell % W;
  const y = (cell - x) / W;
  for (let k = 0; k < STEP_X.length; k++) {
    const nx = x + STEP_X[k];
    const ny = y + STEP_Y[k];
    if (nx >= 0 && ny >= 0 && nx < W && ny < H && land[ny * W + nx]) return true;
  }
  return false;
}

/** Adds up what flows through each cell, and lists its upstream cells. */
function gather(
  land: Uint8Array,
  order: Int32Array,
  reached: number,
  down_c: Int32Array,
  cellArea: number,
): Pick<Drainage, "area_c" | "up_c" | "nextUp_c"> {
  const area_c = new Float64Array(land.length);
  const up_c = new Int32Array(land.length).fill(-1);
  const nextUp_c = new Int32Array(land.length).fill(-1);
  for (let k = 0; k < reached; k++) area_c[order[k]] = cellArea;
  for (let k = reached - 1; k >= 0; k--)
    if (land[down_c[order[k]]]) area_c[down_c[order[k]]] += area_c[order[k]];
  for (let k = 0; k < reached; k++) {
    const cell = order[k];
    nextUp_c[cell] = up_c[down_c[cell]];
    up_c[down_c[cell]] = cell;
  }
  return { area_c, up_c, nextUp_c };
}
