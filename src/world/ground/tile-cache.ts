/**
 * The ground on the screen: tiles of 512 px, each rendered once and then drawn as a plain sprite, since the ground's
 * program is far too dear to run every frame. A view of 3840 × 2160 units shows about 45 tiles, 1 MB each; with the
 * ring round it and some to spare the cache holds about 100.
 */

import { Matrix, RenderTexture, Sprite } from "pixi.js";
import { LIFT_PER_HEIGHT, TERRAIN_MAX_HEIGHT, UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { camera } from "../../core/screen/camera.js";
import { drawingQuality } from "../../core/screen/drawing-quality.js";
import { islandLayer, terrainTileLayer } from "../../core/screen/layers.js";
import { app } from "../../core/screen/renderer.js";
import { LANDMASS_MARGIN } from "../../landscape/landmass/landmass.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { terrainIslands } from "../ground-lift.js";
import { insideShore } from "../land-queries.js";
import { landform } from "../theatre-land.js";
import type { PatchRect } from "./drawn-ground.js";
import { edgeDistance } from "./edge-distance.js";
import { hidePatches, showPatch } from "./ground-mesh.js";
import { GroundLayer } from "./ground-programs.js";
import { findPale, SQUARES, takePale } from "./pale-squares.js";
import { drawTimed, readTileTimes } from "./tile-timer.js";

const TILE_PX = 512;
/** A tile's extent in world units: the world layer squashes its height back to 512 px at zoom 1. */
const TILE_W = TILE_PX;
const TILE_H = TILE_PX / VIEW_SQUASH;
/** The least number of tiles kept, and how many beyond the view and its ring. */
const MIN_TILES = 72;
const SPARE_TILES = 12;
/** Work for one frame: redrawing every stale tile at once would be felt as a hitch. */
const STALE_PER_FRAME = 3;
const PREFETCH_PER_FRAME = 1;
/**
 * While nobody sees the ground, what the view lacks is drawn a few tiles a frame as well. The ring comes once the view
 * has been whole for some frames: the takeoff has been offered by then.
 */
const UNSEEN_PER_FRAME = 3;
const WHOLE_FRAMES = 12;
/** From a tile's middle to the farthest point of the map that may be drawn on it: high ground is drawn farther north. */
const TILE_REACH = Math.hypot(TILE_W, TILE_H) / 2 + TERRAIN_MAX_HEIGHT * LIFT_PER_HEIGHT;
/** A canyon's floor, at most 760 height units down, is drawn up to this far south of its place. */
const CANYON_DROP = 760 * LIFT_PER_HEIGHT;

interface Tile {
  key: number;
  tx: number;
  ty: number;
  target: RenderTexture;
  sprite: Sprite;
  /** It shows land alone. */
  isInland: boolean;
  /** Which of its squares are pale, 0 to 1. */
  pale_i: Float32Array;
}

const tiles = new Map<number, Tile>();
const stale = new Set<number>();
/** Targets of dropped tiles, used again before a new one is made. */
const spareTargets: RenderTexture[] = [];
/** Share of their full size at which the tiles are drawn: no finer than the screen shows them. */
let tileResolution = 1;
/** Tiles are a little finer than the screen, so that the ground stays sharp between two of its pixels. */
const FINER_THAN_SCREEN = 1.5;

/** A window of another size shows the tiles at another scale: they are drawn anew. */
function fitTilesToScreen(): void {
  const share = Math.min(1, camera.zoom * FINER_THAN_SCREEN) * drawingQuality.groundResolution;
  // In whole pixels: a part of one would be cut off, and a line cross the sea wherever two tiles meet.
  const wanted = Math.ceil(TILE_PX * share) / TILE_PX;
  if (wanted === tileResolution) return;
  clearTerrainTiles();
  for (const target of spareTargets) target.destroy(true);
  spareTargets.length = 0;
  tileResolution = wanted;
}

/** Tile numbers reach this far either side of the origin. */
const KEY_HALF_RANGE = 1 << 14;
function tileKey(tx: number, ty: number): number {
  return (ty + KEY_HALF_RANGE) * 2 * KEY_HALF_RANGE + tx + KEY_HALF_RANGE;
}

/** The tiles in view, as inclusive numbers. */
const shown = { x0: 0, y0: 0, x1: -1, y1: -1 };

function isShown(tx: number, ty: number, margin = 0): boolean {
  return (
    tx >= shown.x0 - margin && tx <= shown.x1 + margin && ty >= shown.y0 - margin && ty <= shown.y1 + margin
  );
}

/** True when a rectangle local to a piece meets a tile. */
function meets(rect: PatchRect, piece: TerrainPiece, tx: number, ty: number): boolean {
  const x = tx * TILE_W - piece.x;
  const y = ty * TILE_H - piece.y;
  return rect.x0 < x + TILE_W && rect.x1 > x && rect.y0 < y + TILE_H && rect.y1 > y;
}

/** True when a piece's land may be drawn on a tile, or its shallows where they count. */
function isUnder(piece: TerrainPiece, tx: number, ty: number, shallows = 0): boolean {
  const x = (tx + 0.5) * TILE_W;
  const y = (ty + 0.5) * TILE_H;
  if (edgeDistance(piece, x, y, shallows) < TILE_REACH) return true;
  return landform?.kind === "canyon" && edgeDistance(piece, x, y - CANYON_DROP) < TILE_REACH;
}

/** True when no piece under a tile waits to be built: its picture will last. */
function isComplete(tx: number, ty: number): boolean {
  return terrainIslands.every((piece) => piece.groundMesh || piece.isFlat || !isUnder(piece, tx, ty));
}

/** Narrower waters than this have no shore of their own, world units. */
const SHORE_STEP = 128;

/** True when no shore comes near a tile, nor near the ground south of it, which may be drawn up into it. */
function isInland(tx: number, ty: number): boolean {
  const left = tx * TILE_W;
  const top = ty * TILE_H;
  const bottom = top + TILE_H + TERRAIN_MAX_HEIGHT * LIFT_PER_HEIGHT;
  for (let y = top; y <= bottom; y += SHORE_STEP)
    for (let x = left; x <= left + TILE_W; x += SHORE_STEP) if (!insideShore(x, y)) return false;
  return true;
}

/** Shows just the patches of a piece that lie under a tile; true when there are any. */
function showPatches(piece: TerrainPiece, tx: number, ty: number): boolean {
  if (!piece.groundMesh) return isUnder(piece, tx, ty);
  const { cached, patches } = piece.groundMesh;
  hidePatches(cached);
  let any = false;
  for (let i = 0; i < patches.length; i++) {
    if (!meets(patches[i].rect, piece, tx, ty)) continue;
    showPatch(cached, patches[i], i);
    any = true;
  }
  return any;
}

/** Makes the pieces under a tile visible, and returns them: none over the open sea, which needs no tile. */
function showPieces(tx: number, ty: number): TerrainPiece[] {
  return terrainIslands.filter((piece) => {
    if (!piece.terrainContainer) return false;
    piece.terrainContainer.visible = showPatches(piece, tx, ty);
    return piece.terrainContainer.visible;
  });
}

/** True when the pieces belong to more than one island or mainland. */
function haveSeveralCoasts([first, ...others]: readonly TerrainPiece[]): boolean {
  return others.some(({ landmass }) => !landmass || landmass !== first.landmass);
}

/** Draws one layer of the pieces over what the tile shows. Land that isn't built yet comes with its shallows. */
function drawLayer({ tx, ty, target }: Tile, pieces: readonly TerrainPiece[], layer: GroundLayer): void {
  const isOver = layer === GroundLayer.Land;
  for (const { groundMesh, terrainContainer } of pieces) {
    if (groundMesh) groundMesh.cached.part.uniforms.uLayer = layer;
    else terrainContainer!.visible = !isOver;
  }
  app.renderer.render({
    container: islandLayer,
    target,
    clear: !isOver,
    clearColor: [0, 0, 0, 0],
    transform: new Matrix(1, 0, 0, VIEW_SQUASH, -tx * TILE_W, -ty * TILE_H * VIEW_SQUASH),
  });
}

/** Where two coasts meet, all shallows are drawn before any land: they reach far out and would cover the other's. */
function layersOf(pieces: readonly TerrainPiece[]): readonly GroundLayer[] {
  return haveSeveralCoasts(pieces) ? [GroundLayer.Shallows, GroundLayer.Land] : [GroundLayer.All];
}

function newTile(tx: number, ty: number): Tile {
  const target =
    spareTargets.pop() ??
    RenderTexture.create({ width: TILE_PX, height: TILE_PX, resolution: tileResolution, antialias: false });
  const sprite = new Sprite({ texture: target, x: tx * TILE_W, y: ty * TILE_H, eventMode: "none" });
  sprite.scale.set(1, UNSQUASH);
  terrainTileLayer.addChild(sprite);
  const pale_i = new Float32Array(SQUARES ** 2);
  const tile = { key: tileKey(tx, ty), tx, ty, target, sprite, isInland: false, pale_i };
  tiles.set(tile.key, tile);
  return tile;
}

function dropTile(tile: Tile): void {
  tile.sprite.destroy();
  spareTargets.push(tile.target);
  tiles.delete(tile.key);
  stale.delete(tile.key);
}

/** Tiles found to lie over the open sea: nobody looks again until a piece changes. */
const openSea = new Set<number>();

/** Renders a tile; false over the open sea, which has none. */
function renderTile(tx: number, ty: number): boolean {
  const key = tileKey(tx, ty);
  const known = tiles.get(key);
  const pieces = showPieces(tx, ty);
  if (pieces.length === 0) {
    openSea.add(key);
    if (known) dropTile(known);
    return false;
  }
  const tile = known ?? newTile(tx, ty);
  tile.isInland = isComplete(tx, ty) && isInland(tx, ty);
  drawTimed(() => {
    for (const layer of layersOf(pieces)) drawLayer(tile, pieces, layer);
  });
  findPale(tile.target, tile.pale_i);
  return true;
}

/** How many tiles in view still wait for their first picture, and for how many frames none has. */
let missing = 0;
let wholeFrames = 0;

/**
 * Renders what the view lacks, and after that a few tiles of the ring round it. As long as nobody sees the ground, a
 * tile waits until the land under it stands, so that none is drawn twice.
 */
function addMissingTiles(isSeen: boolean): void {
  let left = isSeen ? Infinity : UNSEEN_PER_FRAME;
  let ahead = PREFETCH_PER_FRAME;
  missing = 0;
  for (const inView of [true, false]) {
    if (!inView && !isSeen && wholeFrames < WHOLE_FRAMES) break;
    for (let ty = shown.y0 - 1; ty <= shown.y1 + 1; ty++)
      for (let tx = shown.x0 - 1; tx <= shown.x1 + 1; tx++) {
        if (isShown(tx, ty) !== inView) continue;
        const key = tileKey(tx, ty);
        if (tiles.has(key) || openSea.has(key)) continue;
        if (left === 0 || !(isSeen || isComplete(tx, ty))) {
          if (inView) missing++;
          continue;
        }
        if (!renderTile(tx, ty)) continue;
        left--;
        if (!inView && --ahead === 0) return;
      }
  }
}

/** A stale tile keeps its old picture until its turn; out of view it has none until it is needed again. */
function redrawStaleTiles(isSeen: boolean): void {
  let left = STALE_PER_FRAME;
  for (const key of stale) {
    const tile = tiles.get(key)!;
    if (!isShown(tile.tx, tile.ty)) dropTile(tile);
    else if (left > 0 && (isSeen || isComplete(tile.tx, tile.ty))) {
      stale.delete(key);
      renderTile(tile.tx, tile.ty);
      left--;
    }
  }
}

/** Drops hidden tiles beyond the budget, the farthest first. */
function keepBudget(): void {
  const columns = shown.x1 - shown.x0 + 3;
  const rows = shown.y1 - shown.y0 + 3;
  const budget = Math.max(MIN_TILES, columns * rows + SPARE_TILES);
  const cx = (shown.x0 + shown.x1) / 2;
  const cy = (shown.y0 + shown.y1) / 2;
  while (tiles.size > budget) {
    let farthest: Tile | null = null;
    let distance = -1;
    for (const tile of tiles.values()) {
      if (tile.sprite.visible) continue;
      const away = (tile.tx - cx) ** 2 + (tile.ty - cy) ** 2;
      if (away > distance) {
        farthest = tile;
        distance = away;
      }
    }
    if (!farthest) return;
    dropTile(farthest);
  }
}

/** `corner` is the world point at the view's top left, the view's size is in px at zoom 1. */
export function updateTerrainCache(
  corner: Point,
  viewWidth: number,
  viewHeight: number,
  isSeen: boolean,
): void {
  if (!app.renderer) return;
  readTileTimes();
  takePale();
  fitTilesToScreen();
  shown.x0 = Math.floor(corner.x / TILE_W);
  shown.x1 = Math.floor((corner.x + viewWidth) / TILE_W);
  shown.y0 = Math.floor(corner.y / TILE_H);
  shown.y1 = Math.floor((corner.y + viewHeight / VIEW_SQUASH) / TILE_H);
  addMissingTiles(isSeen);
  redrawStaleTiles(isSeen);
  wholeFrames = terrainTilesSettled() ? wholeFrames + 1 : 0;
  for (const tile of tiles.values()) tile.sprite.visible = isShown(tile.tx, tile.ty, 1);
  keepBudget();
}

/** A smooth bump three squares wide, by the distance from its middle: those of all squares add up to 1. */
function bump(distance: number): number {
  const d = Math.abs(distance);
  return d < 0.5 ? 0.75 - d * d : 0.5 * (1.5 - d) ** 2;
}

/** How pale the ground is that is seen round a point: 1 over sunlit snow and sand, 0 over all darker land and at sea. */
export function paleGround({ x, y }: Readonly<Point>): number {
  const across = (x / TILE_W) * SQUARES;
  const down = (y / TILE_H) * SQUARES;
  let share = 0;
  for (let row = Math.floor(down) - 1; row <= down + 1; row++)
    for (let column = Math.floor(across) - 1; column <= across + 1; column++) {
      const tx = Math.floor(column / SQUARES);
      const ty = Math.floor(row / SQUARES);
      const tile = tiles.get(tileKey(tx, ty));
      const pale = tile?.pale_i[(row - ty * SQUARES) * SQUARES + column - tx * SQUARES] ?? 0;
      share += pale * bump(column + 0.5 - across) * bump(row + 0.5 - down);
    }
  return share;
}

/** True when land fills the view and what the next frames may bring into it: nobody sees the sea. */
export function isSeaHidden(): boolean {
  for (let ty = shown.y0 - 1; ty <= shown.y1 + 1; ty++)
    for (let tx = shown.x0 - 1; tx <= shown.x1 + 1; tx++)
      if (!tiles.get(tileKey(tx, ty))?.isInland) return false;
  return shown.x1 >= shown.x0;
}

/** A piece has changed: its tiles in view are drawn again when their turn comes, the others when they are needed. */
export function invalidateTerrainTiles(piece: TerrainPiece): void {
  for (const tile of tiles.values()) {
    if (!isUnder(piece, tile.tx, tile.ty, LANDMASS_MARGIN)) continue;
    if (isShown(tile.tx, tile.ty)) stale.add(tile.key);
    else dropTile(tile);
  }
  openSea.clear();
}

/** True when every tile in view shows the ground as it is. */
export function terrainTilesSettled(): boolean {
  return missing === 0 && stale.size === 0;
}

export function clearTerrainTiles(): void {
  for (const tile of [...tiles.values()]) dropTile(tile);
  openSea.clear();
}
