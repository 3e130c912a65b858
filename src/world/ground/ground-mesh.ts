/**
 * A finished piece as a mesh of patches. The ground's program is the dearest thing on the screen, so they are only ever
 * drawn into the tiles of the cache; live copies exist for the mountain wall's peaks alone.
 */

import { Container, type Geometry, Mesh, Rectangle, type Shader, type TextureSource } from "pixi.js";
import { LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { Landform } from "../../landscape/landform/landform.js";
import type { PackedTerrain, TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import type { GroundCopy, GroundMesh, GroundPatch, PatchRect, PieceGround } from "./drawn-ground.js";
import {
  groundShader,
  type PartDrawn,
  partUniforms,
  pieceTextures,
  pieceUniforms,
} from "./ground-programs.js";
import { noiseTexture } from "./noise-texture.js";
import { patchGeometry, patchTexels, QUADS } from "./patch-grid.js";
import { dropRelief, reliefOf } from "./relief-sheets.js";
import { terrainShaderError } from "./shader-check.js";

/** What a patch's texels hold: nothing of its piece's to draw, sea alone, or land. */
enum Content {
  Nothing,
  Sea,
  Land,
}

/** Below this coast byte the sea is clear. */
const CLEAR_SEA = 8;
/** Noise moves the shore by less than this, world units. */
const SHORE_NOISE = 45;

type Place = GroundPatch["place"];

/** Calls back for every row of texels under a patch and a little beyond, with the first and the last one's index. */
function eachRow(
  { W, H }: TerrainData,
  [column, row, side]: Place,
  use: (first: number, last: number) => boolean,
): void {
  const i0 = Math.max(0, column - 2);
  const i1 = Math.min(W - 1, column + side + 2);
  const j1 = Math.min(H - 1, row + side + 2);
  for (let j = Math.max(0, row - 2); j <= j1; j++) if (!use(j * W + i0, j * W + i1)) return;
}

function patchContent(data: TerrainData, { pixels, sdScale }: PackedTerrain, patch: Place): Content {
  const openSea = 128 - SHORE_NOISE / sdScale;
  let content = Content.Nothing;
  eachRow(data, patch, (first, last) => {
    for (let texel = first; texel <= last; texel++) {
      if (data.owned && pixels[4 * texel + 3] === 0) continue;
      const coast = pixels[4 * texel + 2];
      if (coast >= openSea) content = Content.Land;
      else if (coast >= CLEAR_SEA && content === Content.Nothing) content = Content.Sea;
      if (content === Content.Land) return false;
    }
    return true;
  });
  return content;
}

/** The drawn ground has crags up to this much higher and lower than the grid, height units. */
const CRAGS = 65;

/** The lowest and the highest ground under a patch, or the sea's level. */
function heightsUnder(data: TerrainData, patch: Place): [low: number, high: number] {
  let low = 0;
  let high = 0;
  eachRow(data, patch, (first, last) => {
    for (let texel = first; texel <= last; texel += 2) {
      const height = data.heights[texel];
      if (height > high) high = height;
      else if (height < low) low = height;
    }
    return true;
  });
  return [low, high];
}

/** Where a patch is drawn: the higher its ground, the farther up the screen. */
function liftedRect(
  { x, y, side }: Pick<GroundPatch, "x" | "y" | "side">,
  low: number,
  high: number,
): PatchRect {
  return {
    x0: x,
    y0: y - (high + CRAGS) * LIFT_PER_HEIGHT,
    x1: x + side,
    y1: y + side - (low - CRAGS) * LIFT_PER_HEIGHT,
  };
}

function newPatch(data: TerrainData, place: Place, hasLand: boolean): GroundPatch {
  const { texel, ox, oy } = data;
  const [low, high] = heightsUnder(data, place);
  const square = { x: ox + place[0] * texel, y: oy + place[1] * texel, side: place[2] * texel };
  return { ...square, place, rect: liftedRect(square, low, high), highest: high, hasLand, relief: null };
}

/** The towers of a canyon as a piece sees them. */
function towersIn(piece: TerrainPiece, landform: Landform | null | undefined): PieceGround["towers"] {
  if (landform?.kind !== "canyon") return [];
  const reach = 2 * piece.size;
  return landform.towers
    .filter(({ x, y, r }) => r > 0 && Math.abs(x - piece.x) < reach && Math.abs(y - piece.y) < reach)
    .map(({ x, y, ...shape }) => ({ ...shape, x: x - piece.x, y: y - piece.y }));
}

/** Makes the mesh of a finished piece, in the piece's own coordinates. Throws when the programs do not compile. */
export function* createGroundMesh(piece: TerrainPiece, peaksFrom: number): Generator<WorkUnit, GroundMesh> {
  const error = terrainShaderError();
  if (error) throw new Error(`Terrain shader failed to compile:\n${error}`);
  const data = piece.terrain!;
  const packed = data.packed!;
  const textures = yield* pieceTextures(data, packed);
  const side = patchTexels(data);
  const patches: GroundPatch[] = [];
  for (let row = 0; row < data.H; row += side)
    for (let column = 0; column < data.W; column += side) {
      yield "go on";
      const place: Place = [column, row, side];
      const content = patchContent(data, packed, place);
      if (content !== Content.Nothing) patches.push(newPatch(data, place, content === Content.Land));
    }
  const ground: PieceGround = {
    data,
    textures,
    pieceUniforms: pieceUniforms(data, packed),
    patches,
    isCanyon: piece.landmass?.relief?.kind === "canyon",
    towers: towersIn(piece, piece.landmass?.relief),
  };
  const hasPeaks = peaksFrom > 0 && (data.hHi ?? data.maxH) > peaksFrom;
  const peaks: PartDrawn["peaks"] = hasPeaks ? [1, peaksFrom, 0] : [0, 0, 0];
  return { ...ground, cached: newCopy(ground, { occlusion: [0, 0, 0], peaks }) };
}

export function newCopy(ground: PieceGround, part: PartDrawn): GroundCopy {
  const container = new Container({ eventMode: "none", interactiveChildren: false, sortableChildren: true });
  return { ground, container, part: partUniforms(part), mesh_p: new Map() };
}

/** The patch's relief; open sea has none, and its program reads none. */
const reliefTexture = (ground: PieceGround, patch: GroundPatch): TextureSource =>
  patch.hasLand ? reliefOf(ground, patch).texture.source : noiseTexture();

/** Its declared bounds spare the renderer from measuring it. */
function patchMesh({ ground, part }: GroundCopy, patch: GroundPatch): Mesh<Geometry, Shader> {
  const { x0, y0, x1, y1 } = patch.rect;
  const shader = groundShader(ground, part, patch, reliefTexture(ground, patch));
  const quads = ground.isCanyon ? QUADS.canyon : QUADS.usual;
  const mesh = new Mesh({ geometry: patchGeometry(quads), shader });
  mesh.boundsArea = new Rectangle(x0, y0, x1 - x0, y1 - y0);
  return mesh;
}

export function hidePatches({ mesh_p }: GroundCopy): void {
  for (const mesh of mesh_p.values()) mesh.visible = false;
}

/** Draws a patch from now on. `order`: the higher, the nearer to the view. */
export function showPatch(copy: GroundCopy, patch: GroundPatch, order: number): void {
  let mesh = copy.mesh_p.get(patch);
  if (!mesh) {
    mesh = patchMesh(copy, patch);
    copy.mesh_p.set(patch, mesh);
    copy.container.addChild(mesh);
  } else if (patch.hasLand) mesh.shader!.resources.uRelief = reliefTexture(copy.ground, patch);
  mesh.visible = true;
  mesh.zIndex = order;
}

export function destroyCopy({ container, mesh_p }: GroundCopy): void {
  container.destroy();
  for (const mesh of mesh_p.values()) {
    // Never with its program, which all pieces share, nor with the corners.
    mesh.shader!.destroy();
    mesh.destroy();
  }
  mesh_p.clear();
}

/** Live copies of it must be gone before. */
export function destroyGroundMesh({ cached, textures, patches }: GroundMesh): void {
  destroyCopy(cached);
  for (const texture of Object.values(textures)) texture.destroy();
  patches.forEach(dropRelief);
}
