/** How much the player hears of what happens to others. */

import { VIEW_SQUASH } from "../core/constants.js";
import { asShare } from "../core/numbers.js";
import { camera, view } from "../core/screen/camera.js";

/** This far outside the view nothing is heard any more, screen px at zoom 1. */
const OUT_OF_HEARING = 900;

/** How far a place on the screen lies outside a side of the view. */
const outside = (at: number, side: number): number => Math.max(0, -at, at - side);

/** How well a sound at this point is heard: 1 in view, down to 0 some way outside it. */
export function wingAudible(x: number, y: number): number {
  const across = outside(x - camera.x, view.w);
  const down = outside((y - camera.y) * VIEW_SQUASH, view.h);
  return asShare(1 - Math.sqrt(across * across + down * down) / OUT_OF_HEARING);
}
