/** How a road bridge stands: spans from bank to bank at the height of its banks, piers down to the water between them. */

import { TERRAIN_LIFT, UNITS_PER_METRE, VIEW_SQUASH } from "../../core/constants.js";
import { inDegrees } from "../../core/geometry.js";
import { now } from "../../core/time/clock.js";
import type { BridgeTarget } from "../../core/world/world-target.js";
import { terrainLiftAt } from "../ground-lift.js";

/** A span as modelled, metres. */
const SPAN_M = 16;
const DECK_M = 9;
/** The road with its parapets is this much wider, and at least so wide, metres. */
const PARAPETS_M = 1.2;
const LEAST_WIDTH_M = 5.5;
/** While the ground under it is not built a bridge is laid out again this often, ms. */
const LAYOUT_MS = 2000;

interface BridgePart {
  x: number;
  y: number;
  /** Spans count from bank a; pier i stands between the spans i − 1 and i. */
  i: number;
}

export interface BridgeLayout {
  at: number;
  /** The ground under a bank is built. */
  lifted: boolean;
  /** From bank a to bank b. */
  ux: number;
  uy: number;
  /** Length of a span, world units, and the model's scale to the road's width. */
  step: number;
  scale: number;
  /** Lifts of the deck and of the water, world-layer units. */
  deck: number;
  water: number;
  spans: BridgePart[];
  piers: BridgePart[];
  /** The deck's direction, degrees from east with y south. */
  mapDegrees: number;
}

const layouts = new WeakMap<BridgeTarget, BridgeLayout>();

function layOut(bridge: BridgeTarget): BridgeLayout {
  const { ax, ay, bx, by, hw } = bridge;
  const dx = bx - ax;
  const dy = by - ay;
  const length = Math.hypot(dx, dy) || 1;
  const widthM = Math.max(LEAST_WIDTH_M, (2 * hw) / UNITS_PER_METRE + PARAPETS_M);
  const scale = widthM / DECK_M;
  const count = Math.max(1, Math.ceil(length / (SPAN_M * UNITS_PER_METRE * scale) - 0.15));
  const part = (i: number, share: number): BridgePart => ({ x: ax + dx * share, y: ay + dy * share, i });
  let water = Infinity;
  for (let i = 1; i < 8; i++) water = Math.min(water, terrainLiftAt(ax + (dx * i) / 8, ay + (dy * i) / 8));
  const liftA = terrainLiftAt(ax, ay);
  const liftB = terrainLiftAt(bx, by);
  return {
    at: now(),
    lifted: liftA > 0 || liftB > 0,
    ux: dx / length,
    uy: dy / length,
    step: length / count,
    scale,
    deck: Math.max(liftA, liftB),
    water,
    spans: Array.from({ length: count }, (_, i) => part(i, (i + 0.5) / count)),
    piers: Array.from({ length: count - 1 }, (_, i) => part(i + 1, (i + 1) / count)),
    mapDegrees: inDegrees(Math.atan2(dy, dx)),
  };
}

export function bridgeLayout(bridge: BridgeTarget): BridgeLayout {
  const known = layouts.get(bridge);
  if (known && (known.lifted || now() - known.at < LAYOUT_MS)) return known;
  const layout = layOut(bridge);
  layouts.set(bridge, layout);
  return layout;
}

/** From the deck's middle down to a pier's cap, metres, and a metre of height in the view. */
const CAP_M = 2.4;
const METRE_UP = TERRAIN_LIFT * UNITS_PER_METRE;

/** The variant whose columns reach from the deck to the water best. */
export function pierVariant({ deck, water, scale }: BridgeLayout, heightsM: readonly number[]): number {
  const drop = Math.max(0, deck - water) * VIEW_SQUASH;
  let best = 0;
  let least = Infinity;
  heightsM.forEach((height, variant) => {
    const miss = Math.abs((height + CAP_M) * METRE_UP * scale - drop);
    if (miss >= least) return;
    best = variant;
    least = miss;
  });
  return best;
}
