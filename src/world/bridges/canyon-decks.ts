/** The highways' bridges over the canyon, as ground to stand on. Their ends lie on its rims, and nothing brings them down. */

import type { Point } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import type { CanyonDeck } from "../../landscape/landmass/landmass.js";
import { builtIslands, terrainLiftAt, waitsForGround } from "../ground-lift.js";
import { landform } from "../theatre-land.js";

/** How far along a straight deck a point lies, from 0 to 1, and how far beside its middle, world units. */
export function placeAlong(
  { x, y }: Readonly<Point>,
  ax: number,
  ay: number,
  bx: number,
  by: number,
): { along: number; beside: number } {
  const dx = bx - ax;
  const dy = by - ay;
  const square = dx * dx + dy * dy || 1;
  return {
    along: ((x - ax) * dx + (y - ay) * dy) / square,
    beside: Math.abs((x - ax) * dy - (y - ay) * dx) / Math.sqrt(square),
  };
}

/** Half a deck's width, world units. */
export const DECK_HW = 30;

/** Worked out once for each deck. */
const known = new WeakMap<CanyonDeck, readonly number[]>();

/** The lift at which each point of a deck is drawn; null while the ground at its ends isn't built. */
export function deckLifts(deck: CanyonDeck): readonly number[] | null {
  const done = known.get(deck);
  if (done) return done;
  const { pts } = deck;
  const [first, last] = [pts.slice(0, 2), pts.slice(-2)].map(([x, y]) =>
    waitsForGround({ x, y }) ? 0 : terrainLiftAt(x, y),
  );
  if (first === 0 || last === 0) return null;
  const points = pts.length / 2;
  // One rim may lie far above the other: the deck falls evenly all the way.
  const lift_i = Array.from({ length: points }, (_, i) => lerp(first, last, i / (points - 1)));
  known.set(deck, lift_i);
  return lift_i;
}

/** A place on a deck. */
export interface DeckPlace {
  /** Of the deck there. */
  lift: number;
  /** To the deck's edge, world units. */
  room: number;
}

/** Where a point lies on the deck of a canyon's bridge; null where there is none. */
export function onCanyonDeck({ x, y }: Readonly<Point>): DeckPlace | null {
  if (landform?.kind !== "canyon" || !landform.isBridged(x, y)) return null;
  const decks = builtIslands.find(({ landmass }) => landmass)?.landmass?.canyonDecks ?? [];
  for (const deck of decks) {
    const { pts } = deck;
    for (let i = 0; i + 3 < pts.length; i += 2) {
      const { along, beside } = placeAlong({ x, y }, pts[i], pts[i + 1], pts[i + 2], pts[i + 3]);
      const lift_i = along >= 0 && along <= 1 && beside <= DECK_HW ? deckLifts(deck) : null;
      if (lift_i) return { lift: lerp(lift_i[i / 2], lift_i[i / 2 + 1], along), room: DECK_HW - beside };
    }
  }
  return null;
}
