/** The ground that roads go round: airfields and compounds. */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { Compound } from "../../core/world/world-target.js";
import { filledGrid } from "../grids.js";
import type { RoadPlan } from "./road-plan.js";

/**
 * Kept round an airfield's outline and a compound's pad, world units and texels: a road is planned from texel to texel,
 * and smoothing it cuts the corner that it turns there.
 */
const MARGIN = 40;
const MARGIN_TEXELS = 1;
/** Radii of a base's compound and of an airfield's own that names none, world units. */
const BASE_R = 330;
const AIRFIELD_COMPOUND_R = 650;

function reservedRadius(compound: Compound): number {
  if (compound.base) return BASE_R;
  return compound.airport ? 0.9 * (compound.clearR ?? AIRFIELD_COMPOUND_R) : 0;
}

/** True on a compound's pad and up to `margin` round it. */
export function isOnPad(
  { x, y, rot }: Compound,
  pad: { w: number; h: number },
  margin: number,
  atX: number,
  atY: number,
): boolean {
  const cos = Math.cos(rot);
  const sin = Math.sin(rot);
  const along = (atX - x) * cos + (atY - y) * sin;
  const across = (atY - y) * cos - (atX - x) * sin;
  return (
    Math.abs(along) < (pad.w / 2) * COMPOUND_UPM + margin &&
    Math.abs(across) < (pad.h / 2) * COMPOUND_UPM + margin
  );
}

/** 1 on every texel that is reserved. A compound's gate lies outside its fence, so its road still reaches it. */
export function* reservedGround({
  data,
  airports,
  compounds,
  hasRoadNet,
}: RoadPlan): Generator<WorkUnit, Uint8Array, void> {
  const { W, H, texel, ox, oy, wx, wy } = data;
  const margin = MARGIN + MARGIN_TEXELS * texel;
  const reserved = yield* filledGrid(Uint8Array, W * H);
  const mark = (
    cx: number,
    cy: number,
    reach: number,
    isReserved: (x: number, y: number) => boolean,
  ): void => {
    const column1 = Math.min(W - 1, Math.ceil((cx + reach - wx - ox) / texel));
    const row1 = Math.min(H - 1, Math.ceil((cy + reach - wy - oy) / texel));
    for (let row = Math.max(0, Math.floor((cy - reach - wy - oy) / texel)); row <= row1; row++)
      for (let column = Math.max(0, Math.floor((cx - reach - wx - ox) / texel)); column <= column1; column++)
        if (isReserved(wx + ox + (column + 0.5) * texel, wy + oy + (row + 0.5) * texel))
          reserved[row * W + column] = 1;
  };
  for (const airport of airports) {
    mark(airport.flat.x, airport.flat.y, airport.flat.r + margin, (x, y) => inAirport(airport, x, y, margin));
    yield "go on";
  }
  for (const compound of compounds) {
    const r = reservedRadius(compound);
    if (r > 0) mark(compound.x, compound.y, r, (x, y) => Math.hypot(x - compound.x, y - compound.y) < r);
    const pad = hasRoadNet && compound.gate ? compoundSprites.layouts[compound.type]?.pad : null;
    if (!pad) continue;
    const reach = (Math.hypot(pad.w, pad.h) / 2) * COMPOUND_UPM + Math.SQRT2 * margin;
    mark(compound.x, compound.y, reach, (x, y) => isOnPad(compound, pad, margin, x, y));
  }
  return reserved;
}
