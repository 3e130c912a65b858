/**
 * The ground's programs with their inputs: four textures of a piece's grids (up to 22 MB for a tile of the mainland),
 * its numbers, and which part of the ground is drawn. All pieces share two programs, one for land and one for patches of
 * open sea.
 */

import { GlProgram, Mesh, RenderTexture, Shader, Texture, type TextureSource, UniformGroup } from "pixi.js";
import { TERRAIN_SUN } from "../../core/constants.js";
import { terrainImages } from "../../core/pictures/sprite-registry.js";
import { app } from "../../core/screen/renderer.js";
import { finishNow, type WorkUnit } from "../../core/time/time-sliced-job.js";
import { nextFrame } from "../../core/time/waits.js";
import { SEASON } from "../../landscape/ground/climate.js";
import type { PackedTerrain, TerrainData } from "../../terrain/terrain-data.js";
import { dataTexture } from "./data-texture.js";
import type { GroundTextures } from "./drawn-ground.js";
import { noiseTexture } from "./noise-texture.js";
import { noGeometry } from "./patch-grid.js";
import { compileAhead } from "./shader-check.js";
import { groundFragment } from "./shading/ground-fragment.js";
import { liftedVertex } from "./shading/lifted-vertex.js";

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

export function pieceUniforms(data: PlacedGrid, packed: PackedTerrain): UniformGroup {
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

/** Makes the textures of a piece and sends them off, a little at a time. */
export function* pieceTextures(data: PlacedGrid, packed: PackedTerrain): Generator<WorkUnit, GroundTextures> {
  const { W, H, road, riverTex, biomeTex } = data;
  return {
    uTerrain: yield* dataTexture(packed.pixels, W, H),
    uRoads: yield* road ? dataTexture(road.texels, road.W, road.H) : dataTexture(NO_OFFSET, 1, 1),
    uRiver: yield* riverTex ? dataTexture(riverTex, W, H) : dataTexture(NO_OFFSET, 1, 1),
    uBiome: yield* biomeTex ? dataTexture(biomeTex, W, H) : dataTexture(TEMPERATE, 1, 1),
  };
}

function grainSource(): TextureSource {
  const { source } = terrainImages.grain ?? Texture.WHITE;
  if (source.addressMode !== "repeat") {
    source.addressMode = "repeat";
    // The picture is on the graphics card already.
    source.style.update();
  }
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

/** Compiles both programs; resolves with the logs of those that failed. */
export async function compileGround(gl: WebGL2RenderingContext = app.renderer.gl): Promise<string> {
  const logs = [await compileAhead(gl, groundProgram(true)), await compileAhead(gl, groundProgram(false))];
  return logs.join("");
}

/** Draws nothing with the ground's programs, once, while the game loads. The menu's frames go on in between. */
export async function warmUpGround(): Promise<void> {
  await nextFrame();
  if (await compileGround()) return;
  const packed = { pixels: new Uint8Array(4), sdScale: 1 };
  const textures = finishNow(pieceTextures(SPECK, packed));
  const piece = pieceUniforms(SPECK, packed);
  const target = RenderTexture.create({ width: 1, height: 1 });
  for (const hasLand of [true, false]) {
    await nextFrame();
    const shader = groundShader(textures, piece, { occlusion: [0, 0, 0], peaks: [0, 0, 0] }, hasLand);
    const nothing = new Mesh({ geometry: noGeometry, shader });
    app.renderer.render({ container: nothing, target });
    nothing.destroy();
  }
  target.destroy(true);
}
