/**
 * Blurs ground, sea and clouds towards the top of the screen, like the far ground of a miniature photographed with
 * a tilted lens. Owns the scene's filters, so the weather's grade of the ground goes through here too.
 */

import {
  AlphaFilter,
  type Container,
  defaultFilterVert,
  Filter,
  GlProgram,
  type Rectangle,
  UniformGroup,
} from "pixi.js";
import { drawingQuality } from "../core/screen/drawing-quality.js";
import { cloudScene, groundLayer, sceneLayer } from "../core/screen/layers.js";
import { app, HUD_DESIGN_H } from "../core/screen/renderer.js";
import { readSetting, storeSetting } from "../core/settings.js";

const STORAGE_KEY = "q71.tiltShift";

/** Also on the global object, for tuning while the game runs. */
const tiltShift = {
  on: true,
  /** Share of the screen's height, from the top, that blurs. */
  edge: 0.2,
  /** Radius at the very top, px on a screen of 1080 lines. */
  maxBlur: 12,
};

/** Taps either side of the middle one; their weights fall off as a bell curve of half the radius. */
const TAPS = 6;

const blurProgram = /* glsl */ `#version 300 es
precision highp float;
in vec2 vTextureCoord;
out vec4 finalColor;

uniform sampler2D uTexture;
uniform vec4 uInputSize;
uniform vec4 uInputClamp;
uniform vec4 uOutputFrame;
uniform vec2 uAxis;
uniform float uEdge;
uniform float uRadius;

void main() {
  float fromTop = vTextureCoord.y * uInputSize.y / uOutputFrame.w;
  float radius = uRadius * smoothstep(0.0, 1.0, 1.0 - fromTop / uEdge);
  // Most of the screen takes one tap: a loop that ends early is the only thing that software renderers skip.
  int taps = radius < 0.3 ? 0 : ${TAPS};
  vec2 stride = uAxis * uInputSize.zw * radius / ${TAPS.toFixed(1)};
  vec4 sum = vec4(0.0);
  float weights = 0.0;
  for (int i = -taps; i <= taps; i++) {
    float weight = exp(-float(i * i) / 18.0);
    sum += weight * textureLod(uTexture, clamp(vTextureCoord + float(i) * stride, uInputClamp.xy, uInputClamp.zw), 0.0);
    weights += weight;
  }
  finalColor = sum / weights;
}`;

class BlurPass extends Filter {
  private readonly blur: UniformGroup<{
    uAxis: { value: Float32Array; type: "vec2<f32>" };
    uEdge: { value: number; type: "f32" };
    uRadius: { value: number; type: "f32" };
  }>;

  constructor(x: number, y: number, resolution = 1) {
    const blur = new UniformGroup({
      uAxis: { value: new Float32Array([x, y]), type: "vec2<f32>" as const },
      uEdge: { value: tiltShift.edge, type: "f32" as const },
      uRadius: { value: 0, type: "f32" as const },
    });
    super({
      glProgram: GlProgram.from({ vertex: defaultFilterVert, fragment: blurProgram, name: "tilt-shift" }),
      resources: { blur },
      resolution,
    });
    this.blur = blur;
  }

  tune(edge: number, radius: number): void {
    this.blur.uniforms.uEdge = edge;
    this.blur.uniforms.uRadius = radius;
  }
}

let scenePasses: BlurPass[] = [];
let cloudPasses: BlurPass[] = [];
/** They change nothing but the number of pixels that the clouds, and the land below weather, take. */
let coarseClouds: Filter[] = [];
let coarseScene: Filter[] = [];
let grade: Filter | null = null;
let applied: boolean | null = null;

function setFilters(layer: Container, filters: Filter[]): void {
  layer.filters = filters.length > 0 ? filters : null;
}

/** A card that turns out to be slow goes without. */
function isBlurred(): boolean {
  return tiltShift.on && drawingQuality.farBlur;
}

/** The grade lies below the fires, and the blur over both: it softens the fog too. */
function apply(): void {
  applied = isBlurred();
  setFilters(groundLayer, grade ? [grade, ...coarseScene] : []);
  setFilters(sceneLayer, applied ? scenePasses : []);
  setFilters(cloudScene, applied ? cloudPasses : coarseClouds);
}

/** The weather's grade of the ground, or null to take it off. */
export function setSceneGrade(filter: Filter | null): void {
  if (filter === grade) return;
  grade = filter;
  if (applied !== null) apply();
}

function toggle(): void {
  tiltShift.on = !tiltShift.on;
  storeSetting(STORAGE_KEY, tiltShift.on ? "1" : "0");
  apply();
}

/** Once at boot, as soon as the layers stand. */
export function initTiltShift(): void {
  tiltShift.on = readSetting(STORAGE_KEY) !== "0";
  const { cloudResolution: resolution, hazyResolution, farBlur } = drawingQuality;
  if (farBlur) {
    scenePasses = [new BlurPass(1, 0), new BlurPass(0, 1)];
    cloudPasses = [new BlurPass(1, 0, resolution), new BlurPass(0, 1, resolution)];
  }
  coarseClouds = [new AlphaFilter({ alpha: 1, resolution })];
  if (hazyResolution < 1) coarseScene = [new AlphaFilter({ alpha: 1, resolution: hazyResolution })];
  // The screen itself, which follows the window: without it the renderer measures the whole world every frame.
  for (const layer of [groundLayer, sceneLayer, cloudScene]) layer.filterArea = app.screen as Rectangle;
  apply();
  Object.assign(globalThis, { tiltShift });
  window.addEventListener("keydown", (event) => {
    if (event.key !== "F8") return;
    event.preventDefault();
    toggle();
  });
}

/** Each drawn frame. */
export function updateTiltShift(): void {
  if (applied === null) return;
  if (isBlurred() !== applied) apply();
  if (!applied) return;
  const edge = Math.max(0.01, tiltShift.edge);
  const radius = (tiltShift.maxBlur * app.screen.height) / HUD_DESIGN_H;
  for (const pass of scenePasses) pass.tune(edge, radius);
  for (const pass of cloudPasses) pass.tune(edge, radius);
}
