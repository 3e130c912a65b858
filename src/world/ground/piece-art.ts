/**
 * Gives the pieces near the view their place on the graphics card. A tile of the mainland takes up to 22 MB there, so
 * only the few that can be seen soon have theirs; the others keep their flat art, which nobody sees.
 */

import { Container } from "pixi.js";
import { islandLayer } from "../../core/screen/layers.js";
import { app } from "../../core/screen/renderer.js";
import { now } from "../../core/time/clock.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands } from "../ground-lift.js";
import { isCardReady } from "./card-pace.js";
import type { GroundMesh } from "./drawn-ground.js";
import { edgeDistance } from "./edge-distance.js";
import { flatArt } from "./flat-art.js";
import { createGroundMesh, destroyGroundMesh } from "./ground-mesh.js";
import { inspectGround } from "./ground-programs.js";
import { addPeakOverlay, dropPeakOverlay, peaksStartAt } from "./peak-layers.js";
import { invalidateTerrainTiles } from "./tile-cache.js";

/** From a piece's edge, world units: the first is some 12 s ahead of the fastest jet. */
const SHOW_RANGE = 12_000;
const HIDE_RANGE = 20_000;

/** The piece whose ground is being made for the graphics card, a little each frame. */
let sending: { piece: TerrainPiece; work: Generator<WorkUnit, GroundMesh> } | null = null;

/** Shows the built ground in place of the flat art. */
function showGround(piece: TerrainPiece, mesh: GroundMesh): void {
  piece.groundMesh = mesh;
  piece.terrainContainer!.addChildAt(mesh.cached.container, 0);
  piece.terrainGraphics!.visible = false;
  invalidateTerrainTiles(piece);
  addPeakOverlay(piece);
}

/** Goes on until the time is up. A piece that cannot be drawn keeps its flat art until it is built again. */
function sendGround(end: number): void {
  while (sending) {
    const { piece, work } = sending;
    try {
      const unit = work.next();
      if (unit.done) {
        sending = null;
        showGround(piece, unit.value);
        return;
      }
      if (unit.value === "rest" || now() >= end) return;
    } catch (error) {
      sending = null;
      piece.isFlat = true;
      console.error("Terrain mesh failed; keeping flat island art.", error);
    }
  }
}

export function hideGround(piece: TerrainPiece): void {
  if (sending?.piece === piece) sending = null;
  dropPeakOverlay(piece);
  if (piece.groundMesh) destroyGroundMesh(piece.groundMesh);
  piece.groundMesh = null;
  piece.isFlat = false;
  if (piece.terrainGraphics) piece.terrainGraphics.visible = true;
}

/**
 * Each step of the streaming, until `end` (ms); true when all is shown. A flight's frame waits for the graphics card.
 * Without a screen there is nothing to show.
 */
export function updatePieceArt(x: number, y: number, end: number, isFlown: boolean): boolean {
  if (!app.renderer) return true;
  let nearest = SHOW_RANGE;
  let next: TerrainPiece | null = null;
  for (const piece of builtIslands) {
    const distance = edgeDistance(piece, x, y);
    if (piece.groundMesh && distance > HIDE_RANGE) hideGround(piece);
    if (piece.groundMesh || piece.isFlat || distance >= nearest) continue;
    next = piece;
    nearest = distance;
  }
  if (!sending && next) sending = { piece: next, work: createGroundMesh(next, peaksStartAt()) };
  if (!isFlown || isCardReady()) sendGround(end);
  return !next && !sending;
}

/** Draws all ground anew, as a mask of its program; without an expression the colours come back. */
export function showGroundMask(expression?: string): void {
  inspectGround(expression);
  builtIslands.forEach(hideGround);
}

/** True when every built piece within a radius of a point is drawn as it is. */
export function pieceArtReady(x: number, y: number, radius: number): boolean {
  if (!app.renderer) return true;
  return builtIslands.every(
    (piece) => piece.groundMesh || piece.isFlat || edgeDistance(piece, x, y) >= Math.min(radius, SHOW_RANGE),
  );
}

/** A new theatre's piece starts flat. */
export function addPieceArt(piece: TerrainPiece): void {
  piece.terrainGraphics = flatArt(piece);
  piece.terrainContainer = new Container({ x: piece.x, y: piece.y, eventMode: "none" });
  piece.terrainContainer.addChild(piece.terrainGraphics);
  islandLayer.addChild(piece.terrainContainer);
}

/** Its theatre is left. */
export function clearPieceArt(piece: TerrainPiece): void {
  hideGround(piece);
  piece.terrainContainer?.destroy({ children: true });
  piece.terrainContainer = undefined;
  piece.terrainGraphics = undefined;
}
