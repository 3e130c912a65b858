/** The canyon's highway bridges. Down in the canyon the jet flies under them: their road is then drawn over it. */

import { Graphics } from "pixi.js";
import { overAirLayer, structureLayer } from "../../core/screen/layers.js";
import { now } from "../../core/time/clock.js";
import type { CanyonDeck } from "../../landscape/landmass/landmass.js";
import { jetHidden } from "../../world/index.js";
import { deckGeometry, type Pier } from "./bridge-piers.js";

/** World units: half a deck's width, its side's depth and a pier's width. */
const DECK_HW = 30;
const SIDE_DEPTH = 22;
const PIER_WIDTH = 18;
const COLORS = {
  pier: 0x8d8a84,
  pierShade: 0x5d5a55,
  side: 0x55524d,
  road: 0x46464a,
  kerb: 0xb8b4aa,
} as const;
/** Decks over unbuilt ground are tried again this often. */
const RETRY_MS = 1000;

interface DrawnDecks {
  under: Graphics;
  /** The roads once more, without the piers: the jet is seen in front of those. */
  over: Graphics;
  decks: readonly CanyonDeck[];
  /** Those that are drawn: the others' ground isn't built yet. */
  done: Set<CanyonDeck>;
  drawnAt: number;
}
let drawn: DrawnDecks | null = null;

function drawPier(graphics: Graphics, { x, y, lift }: Pier, top: number): void {
  const height = top - lift;
  graphics.rect(x - PIER_WIDTH / 2, y - top, PIER_WIDTH, height).fill(COLORS.pier);
  graphics.rect(x + 3, y - top, 6, height).fill(COLORS.pierShade);
}

/** The deck's edge on one side (±1): flat x, y, raised to the deck's height. */
function deckEdge(pts: readonly number[], top: number, side: 1 | -1): number[] {
  const edge: number[] = [];
  for (let i = 0; i < pts.length; i += 2) {
    const before = Math.max(0, i - 2);
    const after = Math.min(pts.length - 2, i + 2);
    const dx = pts[after] - pts[before];
    const dy = pts[after + 1] - pts[before + 1];
    const length = Math.hypot(dx, dy) || 1;
    edge.push(pts[i] - (side * DECK_HW * dy) / length, pts[i + 1] + (side * DECK_HW * dx) / length - top);
  }
  return edge;
}

/** The road from point `i` of its edges to the next, with the side that is seen. */
function drawStretch(graphics: Graphics, left: readonly number[], right: readonly number[], i: number): void {
  const near = left[i + 1] > right[i + 1] ? left : right;
  const [ax, ay, bx, by] = near.slice(i, i + 4);
  graphics.poly([ax, ay, bx, by, bx, by + SIDE_DEPTH, ax, ay + SIDE_DEPTH]).fill(COLORS.side);
  graphics
    .poly([
      left[i],
      left[i + 1],
      left[i + 2],
      left[i + 3],
      right[i + 2],
      right[i + 3],
      right[i],
      right[i + 1],
    ])
    .fill(COLORS.road);
  for (const edge of [left, right]) {
    graphics
      .moveTo(edge[i], edge[i + 1])
      .lineTo(edge[i + 2], edge[i + 3])
      .stroke({ width: 3, color: COLORS.kerb });
  }
}

function drawRoad(graphics: Graphics, { pts }: CanyonDeck, top: number): void {
  const left = deckEdge(pts, top, -1);
  const right = deckEdge(pts, top, 1);
  for (let i = 0; i + 3 < pts.length; i += 2) drawStretch(graphics, left, right, i);
}

function clearCanyonBridges(): void {
  drawn?.under.destroy();
  drawn?.over.destroy();
  drawn = null;
}

function startDecks(decks: readonly CanyonDeck[]): DrawnDecks {
  return {
    // Over the trees of the canyon's floor, whose tops would show on the road.
    under: structureLayer.addChildAt(new Graphics({ label: "canyonBridges" }), 0),
    over: overAirLayer.addChild(new Graphics({ label: "canyonBridgesOverJet" })),
    decks,
    done: new Set(),
    drawnAt: -Infinity,
  };
}

/** Draws every deck whose ground is built and that isn't there yet. */
function drawDecks({ under, over, decks, done }: DrawnDecks): void {
  for (const deck of decks) {
    const geometry = done.has(deck) ? null : deckGeometry(deck);
    if (!geometry) continue;
    const { top, piers } = geometry;
    for (const pier of piers) drawPier(under, pier, top);
    drawRoad(under, deck, top);
    drawRoad(over, deck, top);
    done.add(deck);
  }
}

export function drawCanyonBridges(decks: readonly CanyonDeck[] | undefined): void {
  if (!decks || decks.length === 0) {
    clearCanyonBridges();
    return;
  }
  if (drawn?.decks !== decks) {
    clearCanyonBridges();
    drawn = startDecks(decks);
  }
  if (drawn.done.size < decks.length && now() - drawn.drawnAt > RETRY_MS) {
    drawn.drawnAt = now();
    drawDecks(drawn);
  }
  drawn.over.visible = jetHidden();
}
