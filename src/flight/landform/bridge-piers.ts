/** The canyon's highway bridges: how high their decks lie, where their piers stand, and the jet's way between them. */

import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { lerp } from "../../core/numbers.js";
import type { CanyonDeck } from "../../landscape/landmass/landmass.js";
import { theaterManager } from "../../theatre/index.js";
import { deckLifts, groundSeenAt, terrainLiftAt, waitsForGround } from "../../world/index.js";

/** World units between two piers. */
const PIER_GAP = 420;
/** A pier stands only where the deck is this far above the ground, world-layer units. */
const MIN_PIER = 40;
/** The deck's shadow falls so far south-east of it at most, east and south, world units. */
const SHADOW = 1000;
/** Ticks ahead and sideways distance within which a pier is in the way, and the push past it. */
const PIER_AHEAD = 60;
const PIER_CLEARANCE = 120;
const PIER_PUSH = 6;

export interface Pier extends Point {
  /** The ground's lift under it, and the deck's above it. */
  lift: number;
  head: number;
  /** Nearer ground hides what of it is lower than this lift: a wall that looks away from the camera is out of sight. */
  seenFrom: number;
}
export interface DeckGeometry {
  /** The lift at which each point of the deck is drawn. */
  lift_i: readonly number[];
  piers: Pier[];
}

/** Worked out once for each deck. */
const known = new WeakMap<CanyonDeck, DeckGeometry>();

/** Where ground lies so much nearer than a thing at the same place of the picture, it hides the thing, world units. */
export const NEARER = 60;
const LOOK_STEP = 10;

function seenFrom(x: number, y: number, lift: number, head: number): number {
  let up = lift;
  while (up < head && groundSeenAt(x, y - up).y > y + NEARER) up += LOOK_STEP;
  return up;
}

/** A pier every so often along the deck, where it runs high above the ground. */
function placePiers(pts: readonly number[], lift_i: readonly number[]): Pier[] {
  const piers: Pier[] = [];
  let passed = 0;
  let next = PIER_GAP;
  for (let i = 0; i + 3 < pts.length; i += 2) {
    const dx = pts[i + 2] - pts[i];
    const dy = pts[i + 3] - pts[i + 1];
    const length = Math.hypot(dx, dy);
    for (; next <= passed + length; next += PIER_GAP) {
      const share = (next - passed) / length;
      const x = pts[i] + dx * share;
      const y = pts[i + 1] + dy * share;
      const lift = terrainLiftAt(x, y);
      const head = lerp(lift_i[i / 2], lift_i[i / 2 + 1], share);
      if (head - lift > MIN_PIER) piers.push({ x, y, lift, head, seenFrom: seenFrom(x, y, lift, head) });
    }
    passed += length;
  }
  return piers;
}

/** True when the ground stands under all of a deck, and where its shadow falls: unbuilt ground has no lift at all. */
function standsOnGround({ pts }: CanyonDeck): boolean {
  for (let i = 0; i < pts.length; i += 2)
    for (const far of [0, SHADOW]) if (waitsForGround({ x: pts[i] + far, y: pts[i + 1] + far })) return false;
  return true;
}

/** Null while the ground round it isn't built. */
export function deckGeometry(deck: CanyonDeck): DeckGeometry | null {
  const done = known.get(deck);
  if (done) return done;
  if (!standsOnGround(deck)) return null;
  const lift_i = deckLifts(deck);
  if (!lift_i) return null;
  const piers = placePiers(deck.pts, lift_i);
  if (piers.length > 0 && piers.every(({ lift }) => lift === 0)) return null;
  const geometry = { lift_i, piers };
  known.set(deck, geometry);
  return geometry;
}

/** Slides the jet past the piers ahead, which it meets at their heads: there it is seen to pass under the deck. */
export function nudgeUnderBridges(): void {
  const decks = theaterManager.landmass?.canyonDecks;
  const vx = player.x - player.prevX;
  const vy = player.y - player.prevY;
  const speedSq = vx * vx + vy * vy;
  if (!decks || speedSq === 0) return;
  const speed = Math.sqrt(speedSq);
  const { x: jetX, y: jetY } = playerCentre();
  for (const deck of decks) {
    const geometry = known.get(deck);
    if (!geometry) continue;
    for (const pier of geometry.piers) {
      const dx = pier.x - jetX;
      const dy = pier.y - pier.head - jetY;
      const ticks = (dx * vx + dy * vy) / speedSq;
      if (ticks < 0 || ticks > PIER_AHEAD) continue;
      // Positive with the pier to the right of the track.
      const aside = (vx * dy - vy * dx) / speed;
      if (Math.abs(aside) >= PIER_CLEARANCE) continue;
      const push = aside > 0 ? -PIER_PUSH : PIER_PUSH;
      player.x -= (vy / speed) * push;
      player.y += (vx / speed) * push;
    }
  }
}
