/** Draws the long wakes: the carrier's, and those of the ships and boats near the view under their hulls. */

import type { Texture } from "pixi.js";
import { VIEW_SQUASH } from "../core/constants.js";
import { asShare, eased } from "../core/numbers.js";
import { particleTextures } from "../core/pictures/sprite-registry.js";
import { camera, view } from "../core/screen/camera.js";
import { carrierWakeLayer, vesselWakeLayer } from "../core/screen/layers.js";
import { carrier } from "../core/ship/carrier.js";
import { StampBatch } from "../effects/index.js";
import { LANES, type LongWake, MIDDLE_LANES, ROW, STAMP } from "../effects/sea/long-wake.js";
import { vesselWakes } from "../enemy/sea/vessel-wakes.js";
import { carrierWake } from "../ship/wake/carrier-wake.js";

/** Half the width at the stern and at the far end of a full wake, world units. */
const WIDTH_AT_STERN = 30;
const WIDTH_AT_END = 1400;
/** The bright middle spreads less. */
const MIDDLE_SPREAD = 0.55;
/** Rows this far outside the view are left out, besides their own width, world units. */
const MARGIN = 300;
/**
 * Where the stamps have grown they would lie on each other like fog. So of the rows this many steps back every other
 * one has faded, of those twice as far every other one of the rest, and so on.
 */
const THINNED_AFTER = 90;
/** Share of its way over which a row that has to go fades. */
const THINNING = 0.35;
const MIDDLE_OPACITY = 0.62;
const OUTER_OPACITY = 0.33;
/** Fainter stamps cannot be seen. */
const MIN_OPACITY = 0.01;

function newBatches() {
  return {
    carrier: new StampBatch(carrierWakeLayer, "longWake", { index: 0 }),
    vessels: new StampBatch(vesselWakeLayer, "longWakes", { index: 0 }),
  };
}
let batches: ReturnType<typeof newBatches> | null = null;

export function drawLongWakes(): void {
  if (!particleTextures.foam) return;
  batches ??= newBatches();
  batches.carrier.begin();
  if (carrier.active) drawWake(carrierWake, batches.carrier);
  batches.carrier.end();
  batches.vessels.begin();
  for (const { wake } of vesselWakes.values()) drawWake(wake, batches.vessels);
  batches.vessels.end();
}

/** How much is left of a row after thinning out: the more even its number, the farther it lasts. */
function rowShare(odo: number, behind: number, step: number): number {
  const number = Math.round(odo / step);
  if (number === 0) return 1;
  const reach = THINNED_AFTER * step * (number & -number);
  return asShare((reach - behind) / (THINNING * reach));
}

/** How strongly a row shows, `a` of the way to the wake's end: it swells in at the stern and dies away. */
function rowOpacity(behind: number, a: number, age: number, k: number): number {
  const swell = Math.min(1, behind / (60 * k));
  const fading = 1 - 0.4 * Math.min(1, a / 0.25);
  const tail = 1 - eased(Math.max(0, (a - 0.25) / 0.75));
  return swell * fading * tail * Math.max(0, 1 - age);
}

function drawWake(wake: LongWake, batch: StampBatch): void {
  const { rows, stamps, k, length, capacity } = wake;
  const bottom = view.h / VIEW_SQUASH;
  for (let i = 0; i < wake.count; i++) {
    const slot = (wake.first + i) % capacity;
    const row = slot * ROW.size;
    const behind = Math.max(0, wake.odo - rows[row + ROW.odo]);
    const a = behind / length;
    const spread = (WIDTH_AT_END - WIDTH_AT_STERN) * k * a ** 0.75;
    const reach = WIDTH_AT_STERN * k + spread + MARGIN;
    const x = rows[row + ROW.x];
    const y = rows[row + ROW.y];
    if (x < camera.x - reach || x > camera.x + view.w + reach) continue;
    if (y < camera.y - reach || y > camera.y + bottom + reach) continue;

    const share = rowShare(rows[row + ROW.odo], behind, wake.step);
    const opacity = share * rowOpacity(behind, a, (wake.tick - rows[row + ROW.t]) / wake.maxAge, k);
    if (opacity < MIN_OPACITY) continue;
    for (let lane = 0; lane < LANES.length; lane++) {
      const stamp = (slot * LANES.length + lane) * STAMP.size;
      const isMiddle = lane < MIDDLE_LANES;
      const across =
        stamps[stamp + STAMP.lane] * (WIDTH_AT_STERN * k + spread * (isMiddle ? MIDDLE_SPREAD : 1));
      const size = stamps[stamp + STAMP.scale] * (isMiddle ? 70 * k + 0.33 * spread : 55 * k + 0.47 * spread);
      batch.stamp(
        particleTextures.foam as Texture,
        x + stamps[stamp + STAMP.dx] + rows[row + ROW.rightX] * across,
        y + stamps[stamp + STAMP.dy] + rows[row + ROW.rightY] * across,
        size,
        size,
        opacity * (isMiddle ? MIDDLE_OPACITY : OUTER_OPACITY),
        undefined,
        stamps[stamp + STAMP.turn],
      );
    }
  }
}
