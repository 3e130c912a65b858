/** Highways cross the canyon on its bridges, and a bridge is straight: the line is drawn onto it, and eased off it. */

import type { Canyon, CanyonBridge } from "../landform/landform.js";
import type { CanyonDeck } from "../landmass/landmass.js";
import { smooth } from "../noise/smooth.js";
import type { Highway } from "./highway.js";

/** A highway within this of a bridge's line runs over the bridge, and is back on its own way this far past it. */
const ASIDE = 2000;
const EASE = 2500;

/** Moves a highway's points onto the bridges they run over. Its ends stay: other highways meet them there. */
export function straightenBridges(pts: number[], canyon: Canyon): void {
  for (const bridge of canyon.bridges) {
    let isCrossing = false;
    for (let k = 0; k < pts.length && !isCrossing; k += 2)
      isCrossing =
        canyon.onBridge(pts[k], pts[k + 1], ASIDE) === bridge && canyon.blocked({ x: pts[k], y: pts[k + 1] });
    if (isCrossing) drawOnto(pts, bridge);
  }
}

function drawOnto(pts: number[], { ax, ay, bx, by }: CanyonBridge): void {
  const length = Math.hypot(bx - ax, by - ay);
  const ux = (bx - ax) / length;
  const uy = (by - ay) / length;
  for (let k = 2; k + 2 < pts.length; k += 2) {
    const along = (pts[k] - ax) * ux + (pts[k + 1] - ay) * uy;
    const aside = (pts[k + 1] - ay) * ux - (pts[k] - ax) * uy;
    if (Math.abs(aside) > ASIDE) continue;
    const past = Math.max(0, -along, along - length);
    // Off the bridge a highway that turns away is let go of little by little, too.
    const away = smooth(ASIDE / 2, ASIDE, Math.abs(aside)) * smooth(0, EASE / 4, past);
    const shift = aside * (1 - smooth(0, EASE, past)) * (1 - away);
    pts[k] += uy * shift;
    pts[k + 1] -= ux * shift;
  }
}

/** Every stretch of highway over the canyon, from its last point before a rim to its first past the other. */
export function canyonDecks(highways: readonly Highway[], canyon: Canyon): CanyonDeck[] {
  const decks: CanyonDeck[] = [];
  for (const { pts } of highways) {
    let deck: number[] | null = null;
    for (let i = 0; i < pts.length; i += 2) {
      const isOver = canyon.isBridged(pts[i], pts[i + 1]);
      if (isOver && !deck) deck = pts.slice(Math.max(0, i - 2), i);
      deck?.push(pts[i], pts[i + 1]);
      if (isOver || !deck) continue;
      decks.push({ pts: deck });
      deck = null;
    }
    if (deck) decks.push({ pts: deck });
  }
  return decks;
}
