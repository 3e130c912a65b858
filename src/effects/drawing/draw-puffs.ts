/** The look of a puff of smoke, steam or fire as it ages. */

import { HIGH_Z, LIFT_PER_HEIGHT } from "../../core/constants.js";
import { type ColorStop, colorAlong, lerpC } from "../colors.js";
import { puffs } from "../smoke/puffs.js";
import type { EffectSet } from "./effect-sets.js";
import { fxAddLayer, fxAirLayer, fxHighLayer, fxLayer, painted } from "./fx-layers.js";

/** Ticks in which it appears. */
const FADE_IN = 12;
/** A puff fills this share of its picture. */
const FILLED = 0.85;
/** A breath of a trail is longer than wide. */
const DRAWN_OUT = 2.2;
/** How much wider the wash of aircraft tears it. */
const WASHED_WIDTH = 0.7;
/** A burning puff shines by itself until a share of one to this is left of its heat. */
const HEAT_LASTS = 2.5;
/** Fainter than this it cannot be seen. */
const LEAST_ALPHA = 0.004;

/** The colours of cooling fire; the last of them blends into the smoke's own. */
const FIRE_STOPS: readonly ColorStop[] = [
  [0, 0xfff6d8],
  [0.18, 0xffd060],
  [0.45, 0xff7a1e],
  [0.75, 0x8a2a10],
];
const [LAST_HEAT, LAST_GLOW] = FIRE_STOPS[FIRE_STOPS.length - 1];

/** The colour of a burning puff as it cools down to its smoke. */
function fireTint(i: number): number {
  const { t, fire, tint } = puffs;
  const heatAge = t[i] / fire[i];
  if (heatAge <= LAST_HEAT) return colorAlong(FIRE_STOPS, heatAge);
  return lerpC(LAST_GLOW, tint[i], (heatAge - LAST_HEAT) / (1 - LAST_HEAT));
}

/** World units across, once a share `u` of its life is over: it swells quickly at first. */
function puffSize(i: number, u: number): number {
  const { s0, s1, wash } = puffs;
  return (s0[i] + (s1[i] - s0[i]) * (1 - (1 - u) ** 2)) * (1 + WASHED_WIDTH * wash[i]);
}

function puffAlpha(i: number, u: number, size: number): number {
  const { a, wash, t, hold, thick } = puffs;
  let full = a[i] * (1 - wash[i]) * Math.min(1, t[i] / FADE_IN);
  const spread = thick[i] / size;
  if (spread < 1) full *= spread * spread * spread;
  if (u < hold[i]) return full;
  // To the power of 1.25, at a fraction of a power's cost.
  const rest = (1 - u) / (1 - hold[i]);
  return full * rest * Math.sqrt(Math.sqrt(rest));
}

/** How the next puff is laid down: thousands are in a frame, so they share one record. */
const placing = { x: 0, y: 0, scaleX: 1, scaleY: 1, alpha: 1, turn: 0, tint: 0, heat: 0 };

/** `film` holds the pictures of puffs. */
export function drawPuff(film: EffectSet, i: number): void {
  const age = puffs.t[i];
  const u = age / puffs.life[i];
  const size = puffSize(i, u);
  const alpha = puffAlpha(i, u, size);
  if (alpha < LEAST_ALPHA) return;
  const z = puffs.z[i];
  const heat = 1 - age / puffs.fire[i];
  const isHot = heat > 0;
  const layer = z > HIGH_Z ? fxHighLayer : puffs.air[i] ? fxAirLayer : fxLayer;
  placing.x = puffs.x[i];
  placing.y = puffs.y[i] - puffs.lift[i] - z * LIFT_PER_HEIGHT;
  const isSoft = puffs.soft[i] === 1;
  const scale = size / (FILLED * (isSoft ? painted.mist.width : film.fw));
  placing.scaleX = isSoft ? DRAWN_OUT * scale : scale;
  placing.scaleY = scale;
  placing.alpha = alpha;
  placing.tint = isHot ? fireTint(i) : puffs.tint[i];
  placing.turn = puffs.rot[i];
  placing.heat = isHot ? Math.min(1, HEAT_LASTS * heat) : 0;
  layer.cover(isSoft ? painted.mist : film.frames[puffs.f[i] % film.frames.length], placing);
  if (!isHot) return;
  const glowScale = (1.6 * size) / painted.glow.width;
  const { x, y } = placing;
  fxAddLayer.shine(painted.glow, {
    x,
    y,
    scaleX: glowScale,
    scaleY: glowScale,
    alpha: 0.75 * heat * heat,
    turn: 0,
    heat: 1,
  });
}
