/** The targets in the view and round it: of thousands the few dozen that whoever draws or aims has to look at. */

import { VIEW_SQUASH } from "../constants.js";
import { camera, view } from "../screen/camera.js";
import { now } from "../time/clock.js";
import { worldTargets } from "./world-lists.js";
import type { WorldTarget } from "./world-target.js";

/** What lies this near to the view, world units, is in the list for certain: until the next look nobody covers the rest. */
export const NEAR_VIEW = 3000;
const MARGIN = NEAR_VIEW + 1000;
/** The list is made anew so often, ms, and whenever the view has jumped so far, world units. */
const LOOK_EVERY = 250;
const JUMP = 500;

let near: readonly WorldTarget[] = [];
const looked = { at: -Infinity, x: 0, y: 0, targets: 0, newest: undefined as WorldTarget | undefined };

/** In the order of `worldTargets`. */
export function targetsNearView(): readonly WorldTarget[] {
  const newest = worldTargets[worldTargets.length - 1];
  const isFresh =
    Math.abs(now() - looked.at) < LOOK_EVERY &&
    looked.newest === newest &&
    looked.targets === worldTargets.length &&
    Math.abs(camera.x - looked.x) < JUMP &&
    Math.abs(camera.y - looked.y) < JUMP;
  if (isFresh) return near;
  looked.at = now();
  looked.x = camera.x;
  looked.y = camera.y;
  looked.targets = worldTargets.length;
  looked.newest = newest;
  const right = camera.x + view.w + MARGIN;
  const bottom = camera.y + view.h / VIEW_SQUASH + MARGIN;
  near = worldTargets.filter(
    ({ x, y }) => x > camera.x - MARGIN && x < right && y > camera.y - MARGIN && y < bottom,
  );
  return near;
}
