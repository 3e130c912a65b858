/**
 * The shape of the rock in each patch and the light on it, worked out once for all tiles and frames that show the patch:
 * they only read it. A sheet takes half a megabyte of the graphics card; those of a view and its ring some 20 MB.
 */

import {
  Geometry,
  GlProgram,
  Mesh,
  RenderTexture,
  Shader,
  type TextureSource,
  type UniformGroup,
} from "pixi.js";
import { app } from "../../core/screen/renderer.js";
import { terrainHeight } from "../../terrain/index.js";
import type { GroundPatch, PieceGround } from "./drawn-ground.js";
import { noiseTexture } from "./noise-texture.js";
import { landForms } from "./shading/land-forms.js";
import { wholeTarget } from "./shading/lifted-vertex.js";
import { FORMS_SIZE, ROCK_SIZE, SHADE_SIZE, SHEET_SIZE } from "./shading/patch-places.js";
import { HIGH_ROAD_ROOM, MOST_HIGH_ROADS, MOST_TOWERS, rock } from "./shading/rock.js";
import { shadows } from "./shading/shadows.js";
import { sunlight } from "./shading/sunlight.js";

/** What is asked of a piece's ground for its sheets. */
type Land = Pick<PieceGround, "data" | "textures" | "pieceUniforms" | "towers">;

export interface ReliefSheet {
  texture: RenderTexture;
  patch: GroundPatch | null;
  /** When it was last asked for, in questions. */
  lastUse: number;
}

/** So many are kept at least. More are made only where a view needs them all. */
const KEPT_SHEETS = 40;
const sheets: ReliefSheet[] = [];
let questions = 0;

function halfFloats(side: number): RenderTexture {
  return RenderTexture.create({
    width: side,
    height: side,
    resolution: 1,
    antialias: false,
    format: "rgba16float",
    scaleMode: "linear",
  });
}

/** A program that fills a texture, each texel for itself. */
interface Step {
  mesh: Mesh<Geometry, Shader>;
  target: RenderTexture | null;
}

const program = (name: string, fragment: string): GlProgram =>
  GlProgram.from({ name, vertex: wholeTarget, fragment, preferredFragmentPrecision: "highp" });

/** The large forms, the rock on them, the shade that falls there, and the light: it reads all the others. */
export const reliefPrograms = (): readonly GlProgram[] => [
  program("land-forms", landForms),
  program("rock", rock),
  program("shadows", shadows),
  program("sunlight", sunlight),
];

function newStep(
  glProgram: GlProgram,
  land: Land,
  before: Record<string, TextureSource>,
  target: RenderTexture | null,
): Step {
  const shader = new Shader({
    glProgram,
    resources: {
      uTerrain: land.textures.uTerrain,
      uRiver: land.textures.uRiver,
      uNoise: noiseTexture(),
      ...before,
      piece: land.pieceUniforms,
      patch: {
        uPatch: { value: new Float32Array(3), type: "vec3<f32>" },
        uTowers: { value: new Float32Array(8 * MOST_TOWERS), type: "vec4<f32>", size: 2 * MOST_TOWERS },
        uHighRoads: {
          value: new Float32Array(4 * MOST_HIGH_ROADS),
          type: "vec4<f32>",
          size: MOST_HIGH_ROADS,
        },
      },
    },
  });
  const geometry = new Geometry({
    attributes: { aPlace: { buffer: new Float32Array([-1, -1, 3, -1, -1, 3]), format: "float32x2" } },
  });
  return { mesh: new Mesh({ geometry, shader }), target };
}

let steps: Step[] | null = null;

function makeSteps(land: Land): Step[] {
  const [formsProgram, rockProgram, shadeProgram, lightProgram] = reliefPrograms();
  const forms = halfFloats(FORMS_SIZE);
  const rocks = halfFloats(ROCK_SIZE);
  const shade = halfFloats(SHADE_SIZE);
  return [
    newStep(formsProgram, land, {}, forms),
    newStep(rockProgram, land, { uForms: forms.source }, rocks),
    newStep(shadeProgram, land, {}, shade),
    newStep(lightProgram, land, { uForms: forms.source, uRock: rocks.source, uShade: shade.source }, null),
  ];
}

/** How far a tower changes the ground: its scree in radii, and the blur of the grid's blunt cone, world units. */
const SCREE = 2;
const CONE = 160;

/** Writes the towers that reach into a square: place, radius and a number of its own; the heights of its foot and top. */
function listTowers({ data, towers }: Land, { x, y, side }: GroundPatch, numbers: Float32Array): void {
  numbers.fill(0);
  let at = 0;
  for (const tower of towers) {
    const reach = SCREE * tower.r + CONE;
    const isNear =
      tower.x + reach > x && tower.x - reach < x + side && tower.y + reach > y && tower.y - reach < y + side;
    if (!isNear || at === numbers.length) continue;
    const beside = tower.r + CONE;
    const around = [
      terrainHeight(data, tower.x - beside, tower.y),
      terrainHeight(data, tower.x + beside, tower.y),
      terrainHeight(data, tower.x, tower.y - beside),
      terrainHeight(data, tower.x, tower.y + beside),
    ].sort((a, b) => a - b);
    // The lowest may lie in the river's bed, the highest on a wall.
    const foot = around[1];
    const own = (tower.r * 7.31) % 1;
    numbers.set([tower.x, tower.y, tower.r, own, foot, terrainHeight(data, tower.x, tower.y), 0, 0], at);
    at += 8;
  }
}

/** Below this no crags rise, height units. */
const NO_CRAGS = 25;
/** Stretches whose directions differ by less than this cosine are drawn as one. */
const STRAIGHT_ON = 0.998;

/** Writes the stretches of road between towns that a high patch's crags keep clear of. */
function listHighRoads(
  { data: { roads } }: Land,
  { x, y, side, highest }: GroundPatch,
  numbers: Float32Array,
): void {
  numbers.fill(0);
  if (highest < NO_CRAGS) return;
  const reach = HIGH_ROAD_ROOM + 0.05 * side;
  let at = 0;
  for (const { kind, pts } of roads) {
    // Towns have their paving.
    if (kind === "street" || kind === "lane") continue;
    // Where the stretch at hand began; it ends at the road's next bend.
    let first = 0;
    for (let k = 2; k < pts.length; k += 2) {
      if (k + 2 < pts.length && goesStraightOn(pts, first, k)) continue;
      const [ax, ay, bx, by] = [pts[first], pts[first + 1], pts[k], pts[k + 1]];
      first = k;
      if (Math.max(ax, bx) < x - reach || Math.min(ax, bx) > x + side + reach) continue;
      if (Math.max(ay, by) < y - reach || Math.min(ay, by) > y + side + reach) continue;
      if (at === numbers.length) return;
      numbers.set([ax, ay, bx, by], at);
      at += 4;
    }
  }
}

/** Whether a road that came from its point `first` goes on past the one at `k` in the same direction. */
function goesStraightOn(pts: readonly number[], first: number, k: number): boolean {
  const [ux, uy] = [pts[k] - pts[first], pts[k + 1] - pts[first + 1]];
  const [vx, vy] = [pts[k + 2] - pts[k], pts[k + 3] - pts[k + 1]];
  return ux * vx + uy * vy > STRAIGHT_ON * Math.sqrt((ux * ux + uy * uy) * (vx * vx + vy * vy));
}

function fillSheet(land: Land, patch: GroundPatch, texture: RenderTexture): void {
  steps ??= makeSteps(land);
  for (const { mesh, target } of steps) {
    const { resources } = mesh.shader!;
    resources.uTerrain = land.textures.uTerrain;
    resources.uRiver = land.textures.uRiver;
    resources.piece = land.pieceUniforms;
    const { uPatch, uTowers, uHighRoads } = (resources.patch as UniformGroup).uniforms as Record<
      string,
      Float32Array
    >;
    uPatch.set(patch.place);
    listTowers(land, patch, uTowers);
    listHighRoads(land, patch, uHighRoads);
    // Over nothing, the renderer's blending leaves the numbers as they are.
    app.renderer.render({ container: mesh, target: target ?? texture, clearColor: [0, 0, 0, 0] });
    // The piece's own may go at any time.
    resources.uTerrain = noiseTexture();
    resources.uRiver = noiseTexture();
  }
}

/** One that nobody has asked for in the last while, or a new one. */
function freeSheet(): ReliefSheet {
  if (sheets.length >= KEPT_SHEETS) {
    const oldest = sheets.reduce((a, b) => (a.lastUse < b.lastUse ? a : b));
    // Within so many questions a frame has asked for each of its patches.
    if (questions - oldest.lastUse > 2 * sheets.length) {
      if (oldest.patch) oldest.patch.relief = null;
      return oldest;
    }
  }
  const sheet: ReliefSheet = { texture: halfFloats(SHEET_SIZE), patch: null, lastUse: 0 };
  sheets.push(sheet);
  return sheet;
}

/** The patch's relief, worked out now if need be. */
export function reliefOf(land: Land, patch: GroundPatch): ReliefSheet {
  questions++;
  if (!patch.relief) {
    patch.relief = freeSheet();
    patch.relief.patch = patch;
    fillSheet(land, patch, patch.relief.texture);
  }
  patch.relief.lastUse = questions;
  return patch.relief;
}

/** The patch is gone: others may have its sheet at once. */
export function dropRelief(patch: GroundPatch): void {
  if (!patch.relief) return;
  patch.relief.patch = null;
  patch.relief.lastUse = -Infinity;
  patch.relief = null;
}
