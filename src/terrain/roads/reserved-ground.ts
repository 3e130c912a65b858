/** The ground that roads go round: airfields and compounds. */

import { COMPOUND_UPM } from "../../core/constants.js";
import type { WorkUnit } from "../../core/time-sliced-job.js";
import type { Compound } from "../../core/world-target.js";
import { compoundSprites } from "../../enemy/compounds/compound-data.js";
import { inAirport } from "../../theatre/index.js";
import { filledGrid } from "../grids.js";
import type { RoadPlan } from "./road-plan.js";

/** Kept round an airfield's outline, world units. */
const AIRFIELD_MARGIN = 40;
/** Radii of a base's compound and of an airfield's own that names none, world units. */
const BASE_R = 330;
const AIRFIELD_COMPOUND_R = 650;

function reservedRadius(compound: Compound, hasRoadNet: boolean): number {
  if (compound.base) return BASE_R;
  if (compound.airport) return 0.9 * (compound.clearR ?? AIRFIELD_COMPOUND_R);
  const pad = hasRoadNet && compound.gate ? compoundSprites.layouts[compound.type]?.pad : null;
  return pad ? 0.45 * Math.min(pad.w, pad.h) * COMPOUND_UPM : 0;
}

/** 1 on every texel that is reserved. A compound's gate lies outside its fence, so its road still reaches it. */
export function* reservedGround({
  data,
  piece,
  hasRoadNet,
}: RoadPlan): Generator<WorkUnit, Uint8Array, void> {
  const { W, H, texel, ox, oy, wx, wy } = data;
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
  for (const airport of piece.airports) {
    mark(airport.flat.x, airport.flat.y, airport.flat.r + AIRFIELD_MARGIN, (x, y) =>
      inAirport(airport, x, y, AIRFIELD_MARGIN),
    );
    yield "go on";
  }
  for (const compound of piece.groundworks) {
    const r = reservedRadius(compound, hasRoadNet);
    if (r > 0) mark(compound.x, compound.y, r, (x, y) => Math.hypot(x - compound.x, y - compound.y) < r);
  }
  return reserved;
}
