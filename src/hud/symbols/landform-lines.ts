/** The canyon's rims, or the mountain wall's outline with its hatching. */

import { THEATER_SIZE } from "../../core/constants.js";
import { clamp } from "../../core/numbers.js";
import type { Canyon, MountainWall } from "../../landscape/landform/landform.js";
import { landform } from "../../world/index.js";
import type { AddLine } from "./map-line.js";

/** Distance between points along the spine, world units. */
const RIM_STEP = 400;
const WALL_STEP = 200;
/** Lines end this far past the map's edge. */
const BEYOND = 2000;
/** Distance between hatch lines and between the samples along them; the wall reaches this far from its spine. */
const HATCH = 1500;
const HATCH_STEP = 200;
const WALL_REACH = 8000;
/** A hatch line is cut into pieces of this many steps. */
const HATCH_PIECE = 10;

export function landformLines(add: AddLine): void {
  if (landform?.kind === "canyon") addRims(landform, add);
  if (landform?.kind === "wall") {
    addOutline(landform, add);
    addHatching(landform, add);
  }
}

function isOnMap(x: number, y: number): boolean {
  return x > -BEYOND && y > -BEYOND && x < THEATER_SIZE + BEYOND && y < THEATER_SIZE + BEYOND;
}

function addRims(canyon: Canyon, add: AddLine): void {
  for (const side of [1, -1]) {
    let run: number[] = [];
    for (let s = 0; s <= canyon.len; s += RIM_STEP) {
      const { x, y, ux, uy } = canyon.pointAt(s);
      const out = side * canyon.rimAt(s, side);
      if (isOnMap(x - out * uy, y + out * ux)) run.push(x - out * uy, y + out * ux);
      else {
        add(run, "rim");
        run = [];
      }
    }
    add(run, "rim");
  }
}

/** The core is closed everywhere but in its passes; each stretch of it is a closed outline. */
function addOutline(wall: MountainWall, add: AddLine): void {
  let near: number[] = [];
  let far: number[] = [];
  const finish = (): void => {
    if (near.length >= 4) {
      add(near, "wall");
      add(far, "wall");
      add([near[0], near[1], far[0], far[1]], "wall");
      add([...near.slice(-2), ...far.slice(-2)], "wall");
    }
    near = [];
    far = [];
  };
  for (let s = 0; s <= wall.len; s += WALL_STEP) {
    const { x, y, ux, uy } = wall.pointAt(s);
    const out = wall.coreSide(s, 0);
    const back = wall.coreSide(s, 1);
    if (wall.coreHalf(s) <= 0 || !isOnMap(x - out * uy, y + out * ux)) {
      finish();
      continue;
    }
    near.push(x - out * uy, y + out * ux);
    far.push(x + back * uy, y - back * ux);
  }
  finish();
}

/** Lines up to the right over the core. */
function addHatching(wall: MountainWall, add: AddLine): void {
  const xs = wall.pts.filter((_, i) => i % 2 === 0);
  const ys = wall.pts.filter((_, i) => i % 2 === 1);
  const held = (v: number): number => clamp(v, 0, THEATER_SIZE);
  const x0 = held(Math.min(...xs) - WALL_REACH);
  const x1 = held(Math.max(...xs) + WALL_REACH);
  const y0 = held(Math.min(...ys) - WALL_REACH);
  const y1 = held(Math.max(...ys) + WALL_REACH);
  for (let c = x0 + y0; c <= x1 + y1; c += HATCH * Math.SQRT2) {
    let run: number[] = [];
    for (let x = Math.max(x0, c - y1); x <= Math.min(x1, c - y0); x += HATCH_STEP) {
      if (wall.blocked({ x, y: c - x })) run.push(x, c - x);
      else {
        addHatch(run, add);
        run = [];
      }
    }
    addHatch(run, add);
  }
}

function addHatch(run: readonly number[], add: AddLine): void {
  for (let k = 0; k + 2 < run.length; k += 2 * HATCH_PIECE) {
    const end = Math.min(run.length - 2, k + 2 * HATCH_PIECE);
    add([run[k], run[k + 1], run[end], run[end + 1]], "hatch");
  }
}
