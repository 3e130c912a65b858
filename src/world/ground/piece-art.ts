/**
 * Gives the pieces near the view their place on the graphics card. A tile of the mainland takes up to 22 MB there, so
 * only the few that can be seen soon have theirs; the others keep their flat art, which nobody sees.
 */

import { Container } from "pixi.js";
import { islandLayer } from "../../core/layers.js";
import { app } from "../../core/renderer.js";
import { convexDistance } from "../../landscape/index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands } from "../ground-lift.js";
import { flatArt } from "./flat-art.js";
import { createGroundMesh, destroyGroundMesh, inspectGround } from "./ground-mesh.js";
import { addPeakOverlay, dropPeakOverlay, peaksStartAt } from "./peak-layers.js";
import { invalidateTerrainTiles } from "./tile-cache.js";

/** From a piece's edge, world units: the first is some 12 s ahead of the fastest jet. */
const SHOW_RANGE = 12_000;
const HIDE_RANGE = 20_000;

/** How far a point is from a piece: from its cell, or from an island with the shallows that reach beyond its size. */
export function edgeDistance({ x, y, size, cell }: TerrainPiece, px: number, py: number): number {
  const inside = cell ? convexDistance(px, py, cell) : 1.25 * size - Math.hypot(px - x, py - y);
  return Math.max(0, -inside);
}

/** Shows the built ground in place of the flat art. A piece that cannot be drawn keeps that until it is built again. */
function showGround(piece: TerrainPiece): void {
  try {
    piece.groundMesh = createGroundMesh(piece.terrain!, peaksStartAt());
    piece.terrainContainer!.addChildAt(piece.groundMesh.container, 0);
    piece.terrainGraphics!.visible = false;
    invalidateTerrainTiles(piece);
    addPeakOverlay(piece);
  } catch (error) {
    piece.isFlat = true;
    console.error("Terrain mesh failed; keeping flat island art.", error);
  }
}

export function hideGround(piece: TerrainPiece): void {
  dropPeakOverlay(piece);
  if (piece.groundMesh) destroyGroundMesh(piece.groundMesh);
  piece.groundMesh = null;
  piece.isFlat = false;
  if (piece.terrainGraphics) piece.terrainGraphics.visible = true;
}

/** Each step of the streaming. Without a screen there is nothing to show. At most one piece is sent a call. */
export function updatePieceArt(x: number, y: number): void {
  if (!app.renderer) return;
  let isSent = false;
  for (const piece of builtIslands) {
    const distance = edgeDistance(piece, x, y);
    if (piece.groundMesh) {
      if (distance > HIDE_RANGE) hideGround(piece);
    } else if (!isSent && !piece.isFlat && distance < SHOW_RANGE) {
      showGround(piece);
      isSent = true;
    }
  }
}

/**
 * On the global object too: shows a mask of the ground's program while the game runs, say
 * `groundView("vec3(forest, rock, sand)")`; without an expression the colours come back.
 */
export function groundView(expression?: string): void {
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
