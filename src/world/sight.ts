/** What the land hides: the canyon a jet down in it, the mountain wall everything behind its peaks. */

import type { Point } from "../core/geometry.js";
import { canyon } from "../core/jet/canyon-state.js";
import { landform } from "./theatre-land.js";

/** The jet is hidden from half way down. */
export const HIDDEN_DEPTH = 0.5;
/** World units outside the rims from which a fighter sees in and a gun can shoot in. */
const FOLLOW = 4000;
const RIM = 700;

export function isInCanyon(at: Readonly<Point>): boolean {
  return landform?.kind === "canyon" && landform.blocked(at);
}

/** How far inside the canyon's rims a point is; far outside where there is no canyon. */
function insideCanyon({ x, y }: Readonly<Point>): number {
  return landform?.kind === "canyon" ? landform.inside(x, y) : -Infinity;
}

/** The enemy's radars lose the jet, and its own is blind. */
export function jetHidden(): boolean {
  return landform?.kind === "canyon" && canyon.k > HIDDEN_DEPTH;
}

/** A fighter there sees into the canyon. */
export function seesIntoCanyon(from: Readonly<Point>): boolean {
  return insideCanyon(from) > -FOLLOW;
}

/** A gun there can shoot into the canyon. */
export function onRim(at: Readonly<Point>): boolean {
  return insideCanyon(at) > -RIM;
}

/** The line crosses the peaks outside a pass. */
export function radarBlocked(from: Readonly<Point>, to: Readonly<Point>): boolean {
  return landform?.kind === "wall" && landform.losBlocked(from, to);
}
