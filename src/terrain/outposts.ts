/**
 * Compounds that came to the shore once their island's towns and roads had been planned: they get level ground, and a
 * track from where they were planned to stand.
 */

import type { Work } from "../core/time/time-sliced-job.js";
import { chaikin, smooth } from "../landscape/index.js";
import { addRoad } from "./roads/road-plan.js";
import type { TerrainData } from "./terrain-data.js";
import type { TerrainPiece } from "./terrain-piece.js";
import { texelOf, texelX, texelY } from "./texels.js";

/** The ground is level under the yard, and back to its own height this far from its middle, world units. */
const YARD_R = 360;
const LEVEL_R = 650;
/** A beach keeps its slope, as wide as this, world units. */
const BEACH = 150;
/** Half way it swings out by this share of its length: nobody draws it with a ruler. */
const SWING = 0.1;
/** It meets the gate straight on, over this share of the way from the compound's middle. */
const STRAIGHT = 0.6;

/** The track begins at the new gate. It ends at the road that was laid to the old one, and goes straight on from there. */
export function layOutpostTracks(data: TerrainData, { outposts = [] }: TerrainPiece): void {
  for (const { compound, planned } of outposts) {
    if (!compound.gate || !planned.gate) continue;
    const { gate } = compound;
    const out = { x: gate.x - compound.x, y: gate.y - compound.y };
    const way = { x: compound.x - planned.x, y: compound.y - planned.y };
    const before = { x: gate.x + STRAIGHT * out.x, y: gate.y + STRAIGHT * out.y };
    const middle = {
      x: (before.x + planned.x) / 2 + SWING * way.y,
      y: (before.y + planned.y) / 2 - SWING * way.x,
    };
    const points = [gate, before, middle, planned, planned.gate];
    const line = points.flatMap(({ x, y }) => [x - data.wx, y - data.wy]);
    addRoad(data, "track", chaikin(line, 4));
  }
}

export function* levelOutposts(data: TerrainData, { outposts = [] }: TerrainPiece): Work {
  const { W, texel, sd, heights, wx, wy } = data;
  for (const { compound } of outposts) {
    const x = compound.x - wx;
    const y = compound.y - wy;
    const middle = heights[texelOf(data, x, y)];
    for (let south = -LEVEL_R; south <= LEVEL_R; south += texel) {
      const first = texelOf(data, x - LEVEL_R, y + south);
      const last = texelOf(data, x + LEVEL_R, y + south);
      for (let at = first; at <= last && at < first + W; at++) {
        const away = Math.hypot(texelX(data, at) - x, texelY(data, at) - y);
        const share = (1 - smooth(YARD_R, LEVEL_R, away)) * smooth(0, BEACH, sd[at]);
        heights[at] += (middle - heights[at]) * share;
      }
      yield "go on";
    }
  }
}
