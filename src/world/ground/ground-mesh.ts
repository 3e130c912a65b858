/**
 * A finished piece as a mesh of patches. The ground's program is the dearest thing on the screen, so they are only ever
 * drawn into the tiles of the cache; live copies exist for the mountain wall's peaks alone.
 */

import { Container, type Geometry, Mesh, Rectangle, type Shader } from "pixi.js";
import { LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import { SECTOR_VERTEX_STEP } from "../../terrain/scales.js";
import type { PackedTerrain, TerrainData } from "../../terrain/terrain-data.js";
import type { GroundMesh, GroundPatch, PatchRect } from "./drawn-ground.js";
import { groundShader, type PartDrawn, pieceTextures, pieceUniforms } from "./ground-programs.js";
import {
  freePatch,
  type GridPatch,
  gridResolution,
  islandGrid,
  noGeometry,
  patchGeometry,
  terrainGrid,
} from "./patch-grid.js";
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

/** Calls back for every row of texels under a patch and a little beyond, with the first and the last one's index. */
function eachRow(
  { W, H }: TerrainData,
  patch: GridPatch,
  row: (first: number, last: number) => boolean,
): void {
  const i0 = Math.max(0, Math.floor(patch.west * W) - 2);
  const i1 = Math.min(W - 1, Math.ceil(patch.east * W) + 2);
  const j1 = Math.min(H - 1, Math.ceil(patch.south * H) + 2);
  for (let j = Math.max(0, Math.floor(patch.north * H) - 2); j <= j1; j++)
    if (!row(j * W + i0, j * W + i1)) return;
}

function patchContent(data: TerrainData, { pixels, sdScale }: PackedTerrain, patch: GridPatch): Content {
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
function heightsUnder(data: TerrainData, patch: GridPatch): [low: number, high: number] {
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
function liftedRect(data: TerrainData, patch: GridPatch, low: number, high: number): PatchRect {
  const width = data.W * data.texel;
  const height = data.H * data.texel;
  return {
    x0: data.ox + patch.west * width,
    y0: data.oy + patch.north * height - (high + CRAGS) * LIFT_PER_HEIGHT,
    x1: data.ox + patch.east * width,
    y1: data.oy + patch.south * height - (low - CRAGS) * LIFT_PER_HEIGHT,
  };
}

/** Makes the mesh of a finished piece, in the piece's own coordinates. Throws when the programs do not compile. */
export function* createGroundMesh(data: TerrainData, peaksFrom: number): Generator<WorkUnit, GroundMesh> {
  const error = terrainShaderError();
  if (error) throw new Error(`Terrain shader failed to compile:\n${error}`);
  const packed = data.packed!;
  const { W, H, texel } = data;
  const ownGrid = data.owned ? terrainGrid(W / SECTOR_VERTEX_STEP, H / SECTOR_VERTEX_STEP) : null;
  const grid = ownGrid ?? islandGrid(gridResolution(Math.max(W, H) * texel));
  const textures = yield* pieceTextures(data, packed);
  yield "go on";
  const piece = pieceUniforms(data, packed);
  const highest = data.hHi ?? data.maxH;
  const part: PartDrawn = {
    occlusion: [0, 0, 0],
    peaks: peaksFrom > 0 && highest > peaksFrom ? [1, peaksFrom, 0] : [0, 0, 0],
  };
  const landShader = groundShader(textures, piece, part);
  yield "go on";
  const seaShader = groundShader(textures, piece, part, false);

  const container = new Container({ eventMode: "none", interactiveChildren: false });
  const patches: GroundPatch[] = [];
  for (const patch of grid) {
    yield "go on";
    const content = patchContent(data, packed, patch);
    if (content === Content.Nothing) continue;
    const [low, high] = heightsUnder(data, patch);
    const rect = liftedRect(data, patch, low, high);
    const mesh = patchMesh(content === Content.Land ? landShader : seaShader, rect);
    container.addChild(mesh);
    patches.push({ mesh, rect, grid: patch, highest: high });
  }
  return {
    container,
    patches,
    data,
    textures,
    pieceUniforms: piece,
    shaders: [landShader, seaShader],
    ownGrid,
  };
}

/** Its declared bounds spare the renderer from measuring it. */
export function patchMesh(shader: Shader, rect: PatchRect): Mesh<Geometry, Shader> {
  const mesh = new Mesh({ geometry: noGeometry, shader, visible: false });
  mesh.boundsArea = new Rectangle(rect.x0, rect.y0, rect.x1 - rect.x0, rect.y1 - rect.y0);
  return mesh;
}

/** Draws a patch from now on, or not. */
export function showPatch({ mesh, grid }: GroundPatch, isShown: boolean): void {
  mesh.visible = isShown;
  if (isShown && mesh.geometry === noGeometry) mesh.geometry = patchGeometry(grid);
}

/** Frees everything but the shared grids. Live copies of it must be gone before the next frame. */
export function destroyGroundMesh(mesh: GroundMesh): void {
  mesh.container.destroy({ children: true });
  // Shaders before their textures; and never with their program, which all pieces share.
  for (const shader of mesh.shaders) shader.destroy();
  for (const texture of Object.values(mesh.textures)) texture.destroy();
  mesh.ownGrid?.forEach(freePatch);
}
