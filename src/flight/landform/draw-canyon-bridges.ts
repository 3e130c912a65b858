/** The canyon's highway bridges. Down in the canyon the jet flies under them: their road is then drawn over it. */

import { Graphics } from "pixi.js";
import { lerp } from "../../core/numbers.js";
import { canyonTrafficLayer, overAirLayer, structureLayer, worldLayer } from "../../core/screen/layers.js";
import { sunlight } from "../../effects/index.js";
import { SEASON, WINTER } from "../../landscape/ground/climate.js";
import type { CanyonDeck } from "../../landscape/landmass/landmass.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands, DECK_HW, jetHidden } from "../../world/index.js";
import { type DeckGeometry, deckGeometry } from "./bridge-piers.js";
import { drawDeckShadow, drawPier, drawPierShadow } from "./draw-bridge-piers.js";

/** How deep a deck's side is, world units. */
const SIDE_DEPTH = 22;
const COLORS = {
  side: 0x55524d,
  road: 0x69696b,
  kerb: 0xb8b4aa,
  line: 0xc8c8bc,
  snow: 0xdde5ee,
} as const;
/** Along both edges lies the kerb, and in winter what the ploughs have left, world units. */
const KERB_WIDTH = 3;
const SNOW_WIDTH = 7;
/** Where the road's edge lines run, as a share of the deck's width, and how thick its lines are, world units. */
const EDGE_LINE = 0.14;
const LINE_WIDTH = 4;
/** From one dash of the middle line to the next, world units, and the part of it that is painted. */
const DASH = 42;
const PAINTED = 0.55;

interface DrawnDecks {
  /** As strong as the sun. */
  shadows: Graphics;
  under: Graphics;
  /** The roads once more, without the piers: the jet is seen in front of those. */
  over: Graphics;
  decks: readonly CanyonDeck[];
  /** Those that are drawn: the others' ground isn't built yet. */
  done: Set<CanyonDeck>;
  /** The latest piece of land when the others were last tried. */
  latest: TerrainPiece | undefined;
}
let drawn: DrawnDecks | null = null;

/** The deck's edge on one side (±1): flat x, y, raised to the deck's height. */
function deckEdge(pts: readonly number[], { lift_i }: DeckGeometry, side: 1 | -1): number[] {
  const edge: number[] = [];
  for (let i = 0; i < pts.length; i += 2) {
    const before = Math.max(0, i - 2);
    const after = Math.min(pts.length - 2, i + 2);
    const dx = pts[after] - pts[before];
    const dy = pts[after + 1] - pts[before + 1];
    const length = Math.hypot(dx, dy) || 1;
    edge.push(
      pts[i] - (side * DECK_HW * dy) / length,
      pts[i + 1] + (side * DECK_HW * dx) / length - lift_i[i / 2],
    );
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
  const border =
    SEASON === WINTER ? { width: SNOW_WIDTH, color: COLORS.snow } : { width: KERB_WIDTH, color: COLORS.kerb };
  for (const edge of [left, right])
    graphics
      .moveTo(edge[i], edge[i + 1])
      .lineTo(edge[i + 2], edge[i + 3])
      .stroke(border);
  paintLines(graphics, left, right, i);
}

/** The highway's own lines go on over the deck. */
function paintLines(graphics: Graphics, left: readonly number[], right: readonly number[], i: number): void {
  const line = (across: number, from: number, to: number): void => {
    const ax = lerp(left[i], right[i], across);
    const ay = lerp(left[i + 1], right[i + 1], across);
    const bx = lerp(left[i + 2], right[i + 2], across);
    const by = lerp(left[i + 3], right[i + 3], across);
    graphics.moveTo(lerp(ax, bx, from), lerp(ay, by, from)).lineTo(lerp(ax, bx, to), lerp(ay, by, to));
  };
  line(EDGE_LINE, 0, 1);
  line(1 - EDGE_LINE, 0, 1);
  const dashes = Math.max(1, Math.round(Math.hypot(left[i + 2] - left[i], left[i + 3] - left[i + 1]) / DASH));
  for (let dash = 0; dash < dashes; dash++) line(0.5, dash / dashes, (dash + PAINTED) / dashes);
  graphics.stroke({ width: LINE_WIDTH, color: COLORS.line });
}

function drawShadows(graphics: Graphics, { pts }: CanyonDeck, geometry: DeckGeometry): void {
  drawDeckShadow(graphics, pts, geometry.lift_i, DECK_HW);
  for (const pier of geometry.piers) drawPierShadow(graphics, pier);
}

/** The nearer stand in front. */
function drawPiers(graphics: Graphics, { piers }: DeckGeometry): void {
  const fromNorth = piers.toSorted((a, b) => a.y - a.lift - (b.y - b.lift));
  for (const pier of fromNorth) drawPier(graphics, pier, SIDE_DEPTH);
}

function drawRoad(graphics: Graphics, { pts }: CanyonDeck, geometry: DeckGeometry): void {
  const left = deckEdge(pts, geometry, -1);
  const right = deckEdge(pts, geometry, 1);
  for (let i = 0; i + 3 < pts.length; i += 2) drawStretch(graphics, left, right, i);
}

function clearCanyonBridges(): void {
  drawn?.shadows.destroy();
  drawn?.under.destroy();
  drawn?.over.destroy();
  drawn = null;
}

function startDecks(decks: readonly CanyonDeck[]): DrawnDecks {
  return {
    // Over the trees of the canyon's floor, whose tops would show on the road.
    under: structureLayer.addChildAt(new Graphics({ label: "canyonBridges" }), 0),
    shadows: structureLayer.addChildAt(new Graphics({ label: "canyonBridgeShadows" }), 0),
    over: overAirLayer.addChild(new Graphics({ label: "canyonBridgesOverJet" })),
    decks,
    done: new Set(),
    latest: undefined,
  };
}

/** Draws every deck whose ground is built and that isn't there yet. */
function drawDecks({ shadows, under, over, decks, done }: DrawnDecks): void {
  for (const deck of decks) {
    const geometry = done.has(deck) ? null : deckGeometry(deck);
    if (!geometry) continue;
    drawShadows(shadows, deck, geometry);
    drawPiers(under, geometry);
    drawRoad(under, deck, geometry);
    drawRoad(over, deck, geometry);
    done.add(deck);
  }
}

/** Whoever drives over a bridge is seen on its road, also when that is drawn over the jet. */
function putTrafficOver(isOverJet: boolean): void {
  const layer = isOverJet ? overAirLayer : worldLayer;
  if (canyonTrafficLayer.parent === layer) return;
  if (isOverJet) layer.addChild(canyonTrafficLayer);
  else layer.addChildAt(canyonTrafficLayer, layer.getChildIndex(structureLayer) + 1);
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
  const latest = builtIslands[builtIslands.length - 1];
  if (drawn.done.size < decks.length && latest !== drawn.latest) {
    drawn.latest = latest;
    drawDecks(drawn);
  }
  drawn.shadows.alpha = sunlight();
  drawn.over.visible = jetHidden();
  putTrafficOver(drawn.over.visible);
}
