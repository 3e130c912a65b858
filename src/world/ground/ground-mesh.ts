/**
 * A finished piece on the graphics card: four textures of its grids (up to 22 MB for a tile of the mainland) and one
 * mesh for each patch, all under one shader. Its fragment program is the dearest thing on the screen, so it is only
 * ever drawn into the tiles of the cache; live copies exist for the mountain wall's peaks alone.
 */

import {
  type BufferImageSource,
  Container,
  Geometry,
  GlProgram,
  Mesh,
  Rectangle,
  RenderTexture,
  Shader,
  Texture,
  type TextureSource,
  UniformGroup,
} from "pixi.js";
import { TERRAIN_SUN } from "../../core/constants.js";
import { app } from "../../core/renderer.js";
import { terrainImages } from "../../core/sprite-registry.js";
import { finishNow, type WorkUnit } from "../../core/time-sliced-job.js";
import { SEASON } from "../../landscape/ground/climate.js";
import { packTerrain } from "../../terrain/index.js";
import { SECTOR_VERTEX_STEP } from "../../terrain/scales.js";
import type { PackedTerrain, TerrainData } from "../../terrain/terrain-data.js";
import { LIFT_PER_HEIGHT } from "../ground-lift.js";
import { dataTexture } from "./data-texture.js";
import { noiseTexture } from "./noise-texture.js";
import {
  freePatch,
  type GridPatch,
  gridResolution,
  islandGrid,
  patchGeometry,
  terrainGrid,
} from "./patch-grid.js";
import { terrainShaderError } from "./shader-check.js";
import { groundFragment } from "./shading/ground-fragment.js";
import { liftedVertex } from "./shading/lifted-vertex.js";

/** Local to the piece, world-layer units: where a patch is drawn, lifted ground included. */
export interface PatchRect {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

export interface GroundPatch {
  mesh: Mesh<Geometry, Shader>;
  rect: PatchRect;
  grid: GridPatch;
}

interface GroundTextures {
  uTerrain: BufferImageSource;
  uRoads: BufferImageSource;
  uRiver: BufferImageSource;
  uBiome: BufferImageSource;
}

export interface GroundMesh {
  /** Holds the patches' meshes, north to south. */
  container: Container;
  patches: GroundPatch[];
  data: TerrainData;
  textures: GroundTextures;
  pieceUniforms: UniformGroup;
  shaders: Shader[];
  /** Patches that only this piece has; a sea island's are shared. */
  ownGrid: GridPatch[] | null;
}

/** Which part of the ground a mesh or a live copy draws; see the programs' inputs of the same names. */
export interface PartDrawn {
  occlusion: readonly [on: number, line: number, leastHeight: number];
  peaks: readonly [mode: number, from: number, parallax: number];
}

type Vec2 = readonly [number, number];
type Vec3 = readonly [number, number, number];
const float = (value: number) => ({ value, type: "f32" as const });
const vec2 = (value: Vec2) => ({ value: new Float32Array(value), type: "vec2<f32>" as const });
const vec3 = (value: Vec3) => ({ value: new Float32Array(value), type: "vec3<f32>" as const });

/** A settlement slot that no ground is ever near. */
const NO_TOWN: Vec3 = [1e7, 1e7, 0];

/** What the programs need to know of a piece's grids. */
type PlacedGrid = Pick<
  TerrainData,
  | "W"
  | "H"
  | "texel"
  | "ox"
  | "oy"
  | "nox"
  | "noy"
  | "seed"
  | "maxH"
  | "treeTop"
  | "fringe"
  | "urbanScale"
  | "owned"
  | "urbanGrids"
  | "hLo"
  | "hHi"
  | "road"
  | "riverTex"
  | "biomeTex"
>;

function pieceUniforms(data: PlacedGrid, packed: PackedTerrain): UniformGroup {
  const { W, H, texel, maxH, urbanGrids, road } = data;
  return new UniformGroup({
    uOrigin: vec2([data.ox, data.oy]),
    uSize: vec2([W * texel, H * texel]),
    uRoadOrigin: vec2(road ? [road.ox, road.oy] : [data.ox, data.oy]),
    uRoadSize: vec2(road ? [road.W * road.texel, road.H * road.texel] : [W * texel, H * texel]),
    uNoiseOff: vec2([data.nox, data.noy]),
    uSeed: float((data.seed % 997) + 0.5),
    uMaxH: float(maxH),
    uHLo: float(data.hLo ?? 0),
    uHHi: float(data.hHi ?? maxH),
    uTreeTop: float(data.treeTop),
    uSdScale: float(packed.sdScale),
    uFringe: float(data.fringe),
    uUrbanScale: float(data.urbanScale),
    uOwned: float(data.owned ? 1 : 0),
    uAutumn: float(SEASON === 1 ? 1 : 0),
    uWinter: float(SEASON === 2 ? 1 : 0),
    uSpring: float(SEASON === 3 ? 1 : 0),
    uUrbanGrid0: vec3(urbanGrids[0] ?? NO_TOWN),
    uUrbanGrid1: vec3(urbanGrids[1] ?? NO_TOWN),
    uUrbanGrid2: vec3(urbanGrids[2] ?? NO_TOWN),
    uUrbanGrid3: vec3(urbanGrids[3] ?? NO_TOWN),
    uSun: vec3(TERRAIN_SUN),
  });
}

/** One texel that says "none here", for what a piece lacks. */
const NO_OFFSET = new Uint8Array([255, 128, 0, 0]);
const TEMPERATE = new Uint8Array([0, 0, 0, 255]);

/** Makes the textures of a piece and sends them off, one a frame. */
function* pieceTextures(data: PlacedGrid, packed: PackedTerrain): Generator<WorkUnit, GroundTextures> {
  const { W, H, road, riverTex, biomeTex } = data;
  const textures = {
    uTerrain: yield* dataTexture(packed.pixels, W, H),
    uRoads: yield* road ? dataTexture(road.packed, road.W, road.H) : dataTexture(NO_OFFSET, 1, 1),
    uRiver: yield* riverTex ? dataTexture(riverTex, W, H) : dataTexture(NO_OFFSET, 1, 1),
    uBiome: yield* biomeTex ? dataTexture(biomeTex, W, H) : dataTexture(TEMPERATE, 1, 1),
  };
  for (const texture of Object.values(textures)) {
    app.renderer.texture.initSource(texture);
    yield "rest";
  }
  return textures;
}

function grainSource(): TextureSource {
  const source = (terrainImages.grain ?? Texture.WHITE).source;
  source.style.addressMode = "repeat";
  return source;
}

let inspected: string | undefined;

/** Shows an expression over the ground program's names, such as `vec3(forest)`, in place of all colour made from now on. */
export function inspectGround(expression?: string): void {
  inspected = expression;
}

function groundProgram(hasLand: boolean): GlProgram {
  return GlProgram.from({
    name: hasLand ? "ground" : "shallows",
    vertex: liftedVertex,
    fragment: groundFragment(hasLand, inspected),
    preferredFragmentPrecision: "highp",
  });
}

/** A shader over the textures of a piece, for the part of the ground that it draws. */
export function groundShader(
  textures: GroundTextures,
  piece: UniformGroup,
  part: PartDrawn,
  hasLand = true,
): Shader {
  return new Shader({
    glProgram: groundProgram(hasLand),
    resources: {
      ...textures,
      uGrain: grainSource(),
      uNoise: noiseTexture(),
      piece,
      part: { uOccl: vec3(part.occlusion), uPeak: vec3(part.peaks), uView: vec2([0, 0]) },
    },
  });
}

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

/** Where a patch is drawn: the higher its ground, the farther up the screen. */
function liftedRect(data: TerrainData, patch: GridPatch): PatchRect {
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
  const packed = packTerrain(data);
  const { W, H, texel } = data;
  const ownGrid = data.owned ? terrainGrid(W / SECTOR_VERTEX_STEP, H / SECTOR_VERTEX_STEP) : null;
  const grid = ownGrid ?? islandGrid(gridResolution(Math.max(W, H) * texel));
  const textures = yield* pieceTextures(data, packed);
  const piece = pieceUniforms(data, packed);
  const highest = data.hHi ?? data.maxH;
  const part: PartDrawn = {
    occlusion: [0, 0, 0],
    peaks: peaksFrom > 0 && highest > peaksFrom ? [1, peaksFrom, 0] : [0, 0, 0],
  };
  const landShader = groundShader(textures, piece, part);
  const seaShader = groundShader(textures, piece, part, false);

  const container = new Container({ eventMode: "none", interactiveChildren: false });
  const patches: GroundPatch[] = [];
  for (const patch of grid) {
    const content = patchContent(data, packed, patch);
    if (content === Content.Nothing) continue;
    const rect = liftedRect(data, patch);
    const mesh = patchMesh(content === Content.Land ? landShader : seaShader, rect);
    container.addChild(mesh);
    patches.push({ mesh, rect, grid: patch });
    yield "go on";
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

/** Stands in until a patch is first drawn. */
const noGeometry = new Geometry({
  attributes: { aUV: { buffer: new Float32Array(6), format: "float32x2" } },
});

/** A texel of sea, for the first use of the programs. */
const SPECK: PlacedGrid = {
  W: 1,
  H: 1,
  texel: 1,
  ox: 0,
  oy: 0,
  nox: 0,
  noy: 0,
  seed: 0,
  maxH: 1,
  treeTop: 0,
  fringe: 1,
  urbanScale: 1,
  owned: false,
  urbanGrids: [],
};
let isWarm = false;

/**
 * Draws nothing with the ground's programs, once: graphics drivers compile a program for its first use, and take
 * seconds over one this long. Behind the loading screen nobody sees that.
 */
export function warmUpGround(): void {
  if (isWarm || !app.renderer || terrainShaderError()) return;
  isWarm = true;
  const packed = { pixels: new Uint8Array(4), sdScale: 1 };
  const textures = finishNow(pieceTextures(SPECK, packed));
  const piece = pieceUniforms(SPECK, packed);
  const nothing = new Container();
  for (const hasLand of [true, false]) {
    const shader = groundShader(textures, piece, { occlusion: [0, 0, 0], peaks: [0, 0, 0] }, hasLand);
    nothing.addChild(new Mesh({ geometry: noGeometry, shader }));
  }
  const target = RenderTexture.create({ width: 1, height: 1 });
  app.renderer.render({ container: nothing, target });
  nothing.destroy({ children: true });
  target.destroy(true);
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
