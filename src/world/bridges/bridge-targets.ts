/**
 * Road bridges as targets. They are optional, and the save remembers the destroyed ones. Their decks are no part of
 * the road texture: the drawn spans are what shows, so a fallen deck must leave the texture of every piece that has it.
 */

import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { newTarget } from "../../core/world/new-target.js";
import { TARGET_KINDS } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { BridgeTarget } from "../../core/world/world-target.js";
import { readBridgeId, rerasterRoads } from "../../terrain/index.js";
import type { RoadBridge, TerrainData } from "../../terrain/terrain-data.js";
import type { RoadOptions, TerrainPiece } from "../../terrain/terrain-piece.js";
import { updateDataTexture } from "../ground/data-texture.js";
import { invalidateTerrainTiles } from "../ground/tile-cache.js";
import { builtIslands, onTerrain, terrainIslands } from "../ground-lift.js";
import { bridgeLayout } from "./bridge-layout.js";
import { type DeckPlace, onCanyonDeck, placeAlong } from "./canyon-decks.js";
import { collapseBridge, collapseOf } from "./collapse.js";

/** Round a deck, the road texture is drawn again this far out, world units. */
const REDRAW_MARGIN = 200;

/** Every bridge registered since the world was laid out. */
export const bridges: BridgeTarget[] = [];

export function clearBridges(): void {
  bridges.length = 0;
}

/** Where a bridge of the theatre stands or stood, by its id alone; null for another thing's. */
export function bridgePlace(id: string): Point | null {
  const found = readBridgeId(id);
  const piece = found && terrainIslands.find(({ seed }) => seed === found.seed);
  return piece ? { x: piece.x + found.x, y: piece.y + found.y } : null;
}

function bridgeTarget(piece: TerrainPiece, bridge: RoadBridge): BridgeTarget {
  const alive = !gameState.destroyedTargets.includes(bridge.id);
  return newTarget({
    id: bridge.id,
    type: "bridge",
    bridge: true,
    kind: bridge.kind,
    islandName: piece.sector?.name ?? piece.name,
    x: piece.x + bridge.x,
    y: piece.y + bridge.y,
    ax: piece.x + bridge.ax,
    ay: piece.y + bridge.ay,
    bx: piece.x + bridge.bx,
    by: piece.y + bridge.by,
    hw: bridge.hw,
    len: bridge.len,
    health: alive ? TARGET_KINDS.bridge.health : 0,
    maxHealth: TARGET_KINDS.bridge.health,
    alive,
    preDestroyed: !alive,
    detection: 0,
  });
}

/** A finished piece's bridges join the world. A piece built again finds its own already there. */
export function registerBridges(piece: TerrainPiece, data: TerrainData): void {
  for (const found of data.bridges) {
    if (bridges.some(({ id }) => id === found.id)) continue;
    const bridge = bridgeTarget(piece, found);
    worldTargets.push(bridge);
    bridges.push(bridge);
    // Pieces built earlier may show its deck.
    if (!bridge.alive) cutDeck(bridge);
  }
}

/** Takes a deck out of the road texture of every built piece. */
function cutDeck({ id, ax, ay, bx, by, hw }: BridgeTarget): void {
  for (const piece of builtIslands) {
    const data = piece.terrain!;
    if (!data.road || data.roads.length === 0 || data.brokenSpans.some((span) => span.id === id)) continue;
    const deck = { id, ax: ax - piece.x, ay: ay - piece.y, bx: bx - piece.x, by: by - piece.y, hw };
    const x0 = Math.min(deck.ax, deck.bx) - REDRAW_MARGIN;
    const y0 = Math.min(deck.ay, deck.by) - REDRAW_MARGIN;
    const x1 = Math.max(deck.ax, deck.bx) + REDRAW_MARGIN;
    const y1 = Math.max(deck.ay, deck.by) + REDRAW_MARGIN;
    const { road } = data;
    if (x1 < road.ox || y1 < road.oy) continue;
    if (x0 > road.ox + road.W * road.texel || y0 > road.oy + road.H * road.texel) continue;
    data.brokenSpans.push(deck);
    // On its own piece the road has always ended at the banks.
    if (data.bridges.some((own) => own.id === id)) continue;
    if (!rerasterRoads(data, x0, y0, x1, y1) || !piece.groundMesh) continue;
    updateDataTexture(piece.groundMesh.textures.uRoads, road.texels);
    invalidateTerrainTiles(piece);
  }
}

/** A bridge brought down in this flight. */
export function bridgeDestroyed(bridge: BridgeTarget): void {
  cutDeck(bridge);
  collapseBridge(bridge);
}

/** What a piece's road job is told when it starts. Without the road network there are no bridges. */
export function roadOptions(): RoadOptions {
  if (!gameState.roadNet) return {};
  return {
    bridges: true,
    destroyed: new Set(gameState.destroyedTargets),
    broken: bridges.filter(({ alive }) => !alive),
  };
}

/** Round a deck's box and beside its edge, world units. */
const NEAR_DECK = 60;
const BESIDE_DECK = 12;

/** Where a point lies on a standing deck over a river; null beside every bridge and over a fallen span. */
function onRiverDeck(at: Readonly<Point>): DeckPlace | null {
  const { x, y } = at;
  for (const bridge of bridges) {
    const { ax, ay, bx, by, hw } = bridge;
    if (x < Math.min(ax, bx) - NEAR_DECK || x > Math.max(ax, bx) + NEAR_DECK) continue;
    if (y < Math.min(ay, by) - NEAR_DECK || y > Math.max(ay, by) + NEAR_DECK) continue;
    const { along, beside } = placeAlong(at, ax, ay, bx, by);
    if (along <= 0 || along >= 1 || beside > hw + BESIDE_DECK) continue;
    const { spans, deck } = bridgeLayout(bridge);
    const span = Math.min(spans.length - 1, Math.floor(along * spans.length));
    return collapseOf(bridge)?.has(span) ? null : { lift: deck, room: hw - beside };
  }
  return null;
}

/** Where a ground thing is drawn: on a standing bridge's deck, else on the terrain. */
export function onGround(at: Readonly<Point>): Readonly<Point> {
  const place = onCanyonDeck(at) ?? onRiverDeck(at);
  return place ? { x: at.x, y: at.y - place.lift } : onTerrain(at);
}

/** From a point on a standing deck to the deck's edge, world units; null where there is no bridge. */
export function roomOnDeck(at: Readonly<Point>): number | null {
  return (onCanyonDeck(at) ?? onRiverDeck(at))?.room ?? null;
}

/** How far up the screen a ground thing is drawn. */
export function groundLiftAt(x: number, y: number): number {
  return y - onGround({ x, y }).y;
}
