/**
 * The ground's programs with their inputs: four textures of a piece's grids (up to 22 MB for a tile of the mainland),
 * its numbers, which part of the ground is drawn, and the patch with its relief. All pieces share two programs, one for
 * land and one for patches of open sea.
 */

import { BufferImageSource, GlProgram, Shader, Texture, type TextureSource, UniformGroup } from "pixi.js";
import { TERRAIN_SUN } from "../../core/constants.js";
import { terrainImages } from "../../core/pictures/sprite-registry.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import { AUTUMN, SEASON, SPRING, WINTER } from "../../landscape/ground/climate.js";
import { MOST_SEGMENTS } from "../../terrain/roads/junctions.js";
import type { PackedTerrain, TerrainData } from "../../terrain/terrain-data.js";
import { dataTexture } from "./data-texture.js";
import type { GroundMesh, GroundPatch, GroundTextures } from "./drawn-ground.js";
import { noiseTexture } from "./noise-texture.js";
import { groundFragment } from "./shading/ground-fragment.js";
import { levelVertex, liftedVertex } from "./shading/lifted-vertex.js";

/** Which part of the ground a mesh or a live copy draws; see the programs' inputs of the same names. */
export interface PartDrawn {
  occlusion: readonly [on: number, line: number, leastHeight: number];
  peaks: readonly [mode: number, from: number, parallax: number];
}

/** What of the ground is drawn: `uLayer` in the programs. */
export enum GroundLayer {
  All,
  Shallows,
  Land,
}

type Vec2 = readonly [number, number];
type Vec3 = readonly [number, number, number];
const float = (value: number) => ({ value, type: "f32" as const });
const vec2 = (value: Vec2) => ({ value: new Float32Array(value), type: "vec2<f32>" as const });
const vec3 = (value: Vec3) => ({ value: new Float32Array(value), type: "vec3<f32>" as const });

/** A settlement slot that no ground is ever near. */
const NO_TOWN: Vec3 = [1e7, 1e7, 0];

/** What the programs need to know of a piece's grids. */
export type PlacedGrid = Pick<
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
  | "junctions"
  | "parishes"
  | "riverTex"
  | "biomeTex"
>;

export function pieceUniforms(data: PlacedGrid, packed: PackedTerrain): UniformGroup {
  const { W, H, texel, maxH, urbanGrids, road, parishes } = data;
  return new UniformGroup({
    uOrigin: vec2([data.ox, data.oy]),
    uSize: vec2([W * texel, H * texel]),
    uTexel: float(texel),
    uRoadOrigin: vec2(road ? [road.ox, road.oy] : [data.ox, data.oy]),
    uRoadSize: vec2(road ? [road.W * road.texel, road.H * road.texel] : [W * texel, H * texel]),
    uParishFrom: vec2(parishes ? [parishes.column0, parishes.row0] : [0, 0]),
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
    uAutumn: float(SEASON === AUTUMN ? 1 : 0),
    uWinter: float(SEASON === WINTER ? 1 : 0),
    uSpring: float(SEASON === SPRING ? 1 : 0),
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

/** Lists that the program reads texel by texel. */
function listTexture(
  resource: Uint8Array | Float32Array,
  format: "rgba8unorm" | "rgba32float",
  width: number,
  height: number,
): BufferImageSource {
  return new BufferImageSource({
    resource,
    format,
    width,
    height,
    alphaMode: "no-premultiply-alpha",
    scaleMode: "nearest",
    autoGarbageCollect: false,
  });
}

function junctionTextures({ junctions }: PlacedGrid): Pick<GroundTextures, "uJunctionCells" | "uJunctions"> {
  const width = 1 + 2 * MOST_SEGMENTS;
  if (!junctions?.count)
    return {
      uJunctionCells: listTexture(new Uint8Array(4), "rgba8unorm", 1, 1),
      uJunctions: listTexture(new Float32Array(4), "rgba32float", 1, 1),
    };
  const { cells, W, H, rows, count } = junctions;
  return {
    uJunctionCells: listTexture(cells, "rgba8unorm", W, H),
    uJunctions: listTexture(rows, "rgba32float", width, count),
  };
}

function parishTexture({ parishes }: PlacedGrid): BufferImageSource {
  if (!parishes) return listTexture(new Uint8Array(4), "rgba8unorm", 1, 1);
  return listTexture(parishes.bytes, "rgba8unorm", parishes.W, parishes.H);
}

/** Makes the textures of a piece and sends them off, a little at a time. */
export function* pieceTextures(data: PlacedGrid, packed: PackedTerrain): Generator<WorkUnit, GroundTextures> {
  const { W, H, road, riverTex, biomeTex } = data;
  return {
    uTerrain: yield* dataTexture(packed.pixels, W, H),
    uRoads: yield* road ? dataTexture(road.texels, road.W, road.H) : dataTexture(NO_OFFSET, 1, 1),
    uRiver: yield* riverTex ? dataTexture(riverTex, W, H) : dataTexture(NO_OFFSET, 1, 1),
    ...junctionTextures(data),
    uParishes: parishTexture(data),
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

export function groundProgram(hasLand: boolean): GlProgram {
  return GlProgram.from({
    name: hasLand ? "ground" : "shallows",
    vertex: hasLand ? liftedVertex : levelVertex,
    fragment: groundFragment(hasLand, inspected),
    preferredFragmentPrecision: "highp",
  });
}

/** Which part of the ground a copy draws. */
export function partUniforms(part: PartDrawn): UniformGroup {
  return new UniformGroup({
    uOccl: vec3(part.occlusion),
    uPeak: vec3(part.peaks),
    uView: vec2([0, 0]),
    uLayer: float(GroundLayer.All),
  });
}

/** A shader for one patch of a piece. Open sea has no relief. */
export function groundShader(
  { textures, pieceUniforms }: Pick<GroundMesh, "textures" | "pieceUniforms">,
  part: UniformGroup,
  { place, hasLand }: Pick<GroundPatch, "place" | "hasLand">,
  relief: TextureSource,
): Shader {
  return new Shader({
    glProgram: groundProgram(hasLand),
    resources: {
      ...textures,
      uGrain: grainSource(),
      uNoise: noiseTexture(),
      uRelief: relief,
      piece: pieceUniforms,
      part,
      patch: { uPatch: vec3(place) },
    },
  });
}
