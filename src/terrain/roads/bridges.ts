/** Finds where roads cross water: each crossing is a deck that is drawn, and can be bombed, as a bridge. */

import type { Work, WorkUnit } from "../../core/time/time-sliced-job.js";
import { pointInPolygon } from "../../landscape/index.js";
import { riversOf } from "../rivers.js";
import type { DeckSpan, RoadKind, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { texelOf } from "../texels.js";
import type { RoadPlan } from "./road-plan.js";
import { ROAD_STYLE } from "./road-style.js";

/** Shallower water is forded: the bank distance at the crossing's middle, world units. */
const LEAST_DEPTH = -6;
/** Roads are followed in steps of this length, world units: no water that needs a bridge lies between two of them. */
const STEP = 12;
/** How far a deck reaches onto each bank, world units. */
const ABUTMENT = 20;
/** Two roads on one crossing share a bridge. */
const SAME_CROSSING = 60;
/** A bridge's id holds its middle in steps of this, so that a rebuilt piece finds the same one. */
const ID_STEP = 20;
const BRIDGE_ID = /^br:(.*):(-?\d+):(-?\d+)$/;

/** The piece that a bridge belongs to, by its seed, and its middle there; null for another thing's id. */
export function readBridgeId(id: string): { seed: string; x: number; y: number } | null {
  const found = BRIDGE_ID.exec(id);
  return found && { seed: found[1], x: Number(found[2]) * ID_STEP, y: Number(found[3]) * ID_STEP };
}

export function* findBridges(plan: RoadPlan): Work {
  const { data, piece, options } = plan;
  const local = <T extends DeckSpan>(span: T): T => ({
    ...span,
    ax: span.ax - data.wx,
    ay: span.ay - data.wy,
    bx: span.bx - data.wx,
    by: span.by - data.wy,
  });
  data.bridges = [];
  data.brokenSpans = (options.broken ?? []).map(local);
  data.deckSpans = yield* canyonDecks(data, piece);
  if (!data.riverD) return;
  for (const { kind, pts } of data.roads) {
    if (kind === "taxiway") continue;
    const found = crossings(plan, pts);
    for (const { dry } of found) {
      const deck = deckBetween(dry, ROAD_STYLE[kind].hw);
      data.deckSpans.push(deck);
      addBridge(data, piece, deck, kind, options.destroyed);
    }
    straighten(pts, found);
    yield "go on";
  }
}

/**
 * The distance to the nearest bank. The grid alone would miss a river that is hardly wider than a texel; it does for
 * what lies past the piece's own ground.
 */
function exactBank({ data, piece }: RoadPlan, x: number, y: number): number {
  const { cellD, texel, wx, wy } = data;
  const at = texelOf(data, x, y);
  const roughly = data.riverD![at];
  const rivers = riversOf(piece);
  if (!rivers || roughly > texel || (cellD && cellD[at] < -2 * texel)) return roughly;
  return rivers.bankDistance(x + wx, y + wy);
}

function isCanyon(piece: TerrainPiece, x: number, y: number): boolean {
  const landform = piece.landmass?.relief;
  return landform?.kind === "canyon" && landform.blocked({ x: x + piece.x, y: y + piece.y });
}

/** The highways' decks from rim to rim of the canyon, which draws those bridges itself. */
function* canyonDecks(
  { roads }: TerrainData,
  { landmass, x, y }: TerrainPiece,
): Generator<WorkUnit, DeckSpan[]> {
  const decks: DeckSpan[] = [];
  const canyon = landmass?.relief;
  if (canyon?.kind !== "canyon") return decks;
  for (const { kind, pts } of roads) {
    if (kind !== "highway") continue;
    let wasBridged = canyon.isBridged(pts[0] + x, pts[1] + y);
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const [ax, ay, bx, by] = [pts[k], pts[k + 1], pts[k + 2], pts[k + 3]];
      const isBridged = canyon.isBridged(bx + x, by + y);
      // A deck begins at the last point before the rim: on the ground that stretch would hang down the wall.
      if (wasBridged || isBridged) decks.push({ ax, ay, bx, by, hw: ROAD_STYLE.highway.hw });
      wasBridged = isBridged;
    }
    yield "go on";
  }
  return decks;
}

/** Where a road crosses water. */
interface Crossing {
  /** The last dry point before the water and the first one after it. */
  dry: [ax: number, ay: number, bx: number, by: number];
  /** The road's points between them: from the first index up to the second. */
  from: number;
  to: number;
}

/** A deck from bank to bank, with its ends on solid ground. */
function deckBetween([ax, ay, bx, by]: Crossing["dry"], hw: number): DeckSpan {
  const length = Math.hypot(bx - ax, by - ay) || 1;
  const ex = ((bx - ax) / length) * ABUTMENT;
  const ey = ((by - ay) / length) * ABUTMENT;
  return { ax: ax - ex, ay: ay - ey, bx: bx + ex, by: by + ey, hw };
}

function crossings(plan: RoadPlan, pts: readonly number[]): Crossing[] {
  const found: Crossing[] = [];
  let hasBegun = false;
  let dryX = 0;
  let dryY = 0;
  let from = 0;
  /** The lowest bank distance since the last dry point; positive on land. */
  let depth = 1;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const dx = pts[k + 2] - pts[k];
    const dy = pts[k + 3] - pts[k + 1];
    const steps = Math.max(1, Math.ceil(Math.hypot(dx, dy) / STEP));
    for (let step = k === 0 ? 0 : 1; step <= steps; step++) {
      const x = pts[k] + (dx * step) / steps;
      const y = pts[k + 1] + (dy * step) / steps;
      const bank = exactBank(plan, x, y);
      if (bank < 0) {
        depth = Math.min(depth, bank);
        continue;
      }
      if (hasBegun && depth < LEAST_DEPTH) found.push({ dry: [dryX, dryY, x, y], from, to: k + 2 });
      hasBegun = true;
      dryX = x;
      dryY = y;
      from = k + 2;
      depth = 1;
    }
  }
  return found;
}

/** Leads a road over its decks, which are straight: its bends would show beside them. */
function straighten(pts: number[], found: readonly Crossing[]): void {
  for (const { dry, from, to } of found.toReversed()) pts.splice(from, to - from, ...dry);
}

/** Lists a deck as this piece's bridge, unless a neighbour owns its middle or another road already crosses there. */
function addBridge(
  data: TerrainData,
  piece: TerrainPiece,
  deck: DeckSpan,
  kind: RoadKind,
  destroyed: ReadonlySet<string> | undefined,
): void {
  const x = (deck.ax + deck.bx) / 2;
  const y = (deck.ay + deck.by) / 2;
  if (piece.cell && !pointInPolygon(x + piece.x, y + piece.y, piece.cell)) return;
  if (isCanyon(piece, x, y)) return;
  if (data.bridges.some((bridge) => Math.hypot(bridge.x - x, bridge.y - y) < SAME_CROSSING)) return;
  const id = `br:${piece.seed}:${Math.round(x / ID_STEP)}:${Math.round(y / ID_STEP)}`;
  const len = Math.hypot(deck.bx - deck.ax, deck.by - deck.ay);
  data.bridges.push({ ...deck, id, x, y, kind, len });
  if (destroyed?.has(id) && !data.brokenSpans.some((span) => span.id === id))
    data.brokenSpans.push({ ...deck, id });
}
