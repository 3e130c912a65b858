/** How a bridge falls: the spans nearest the hit break off one after another and come to lie in the river. */

import type { Point } from "../../core/geometry.js";
import { warTime } from "../../core/time/clock.js";
import type { BridgeTarget } from "../../core/world/world-target.js";
import { type BridgeLayout, bridgeLayout } from "./bridge-layout.js";

/** A span's fall, and the time from one to the next, ms. */
export const FALL_MS = 1100;
const NEXT_MS = 260;
/** Spans fall whose middle is nearer to the hit than so many spans or world units. */
const REACH_SPANS = 1.3;
const REACH = 160;

export interface FallingSpan {
  /** When it starts to fall, ms. */
  t0: number;
  /** Its end that tips first faces the hit: 1 towards bank b, −1 towards bank a. */
  toward: 1 | -1;
  /** It lies in the river. */
  landed: boolean;
}
/** The spans that fall, by their number. */
export type Collapse = ReadonlyMap<number, FallingSpan>;

const collapses = new WeakMap<BridgeTarget, Collapse>();

function fallFrom(
  layout: BridgeLayout,
  bridge: BridgeTarget,
  hit: Point,
  start: number,
  landed: boolean,
): Collapse {
  const along = (hit.x - bridge.ax) * layout.ux + (hit.y - bridge.ay) * layout.uy;
  const distance = (i: number): number => Math.abs((i + 0.5) * layout.step - along);
  const nearestFirst = layout.spans.map(({ i }) => i).sort((a, b) => distance(a) - distance(b) || a - b);
  const reach = Math.max(REACH_SPANS * layout.step, REACH);
  const falling = new Map<number, FallingSpan>();
  for (const i of nearestFirst) {
    if (falling.size > 0 && distance(i) >= reach) break;
    const toward = (i + 0.5) * layout.step > along ? -1 : 1;
    falling.set(i, { t0: start + NEXT_MS * falling.size, toward, landed });
  }
  return falling;
}

/** The bridge has been brought down: it falls from where the latest blast hit it, else from its middle. */
export function collapseBridge(bridge: BridgeTarget): void {
  const layout = bridgeLayout(bridge);
  collapses.set(bridge, fallFrom(layout, bridge, bridge.lastHit ?? bridge, warTime(), false));
}

/** Null while it stands. One that was destroyed before this flight lies in the river from its middle on. */
export function collapseOf(bridge: BridgeTarget): Collapse | null {
  const known = collapses.get(bridge);
  if (known) return known;
  if (bridge.alive) return null;
  const settled = fallFrom(bridgeLayout(bridge), bridge, bridge, Number.NEGATIVE_INFINITY, true);
  collapses.set(bridge, settled);
  return settled;
}
