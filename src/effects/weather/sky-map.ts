/**
 * What hangs between the land and the eye at each part of the screen, drawn small each frame: clouds' shadows, fog and
 * haze, curtains of rain. All of it is soft, so a hundredth of the screen's pixels will do, and the program that covers
 * the whole screen reads one of them where it would have to work out noise.
 */

import { Container, Geometry, GlProgram, Mesh, RenderTexture, Shader, type TextureSource } from "pixi.js";
import { app } from "../../core/screen/renderer.js";
import { BARE_PLACES, inputs, NOISE } from "./inputs.js";

/** Screen px to a pixel of the map, on a screen of 1080 lines. */
const COARSE = 8;
const LINES = 1080 / COARSE;

const VERTEX = /* glsl */ `#version 300 es
in vec2 aPosition;
out vec2 vPlace;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;

void main() {
  vPlace = aPosition;
  gl_Position = vec4((uProjectionMatrix * uWorldTransformMatrix * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
}`;

const FRAGMENT = /* glsl */ `#version 300 es
precision highp float;
in vec2 vPlace;
out vec4 finalColor;
uniform vec2 uCam, uScreen, uFogOff, uSheetDir, uSheetLen;
uniform vec4 uSheetOff;
uniform vec2 uBare[${BARE_PLACES}];
uniform int uBareCount;
uniform float uZoom, uSquash, uScale, uHaze, uFog, uFogVar, uDark, uShade, uSheets;
${NOISE}
/** Octaves turned by 27, 53 and 45 degrees, in whole numbers: the noise still repeats, and no lattice shows. */
float clouds(vec2 p, float per) {
  vec2 q = mat2(2.0, -1.0, 1.0, 2.0) * p;
  vec2 r = mat2(2.0, -1.0, 1.0, 2.0) * q;
  vec2 s = mat2(6.0, -2.0, 2.0, 6.0) * q;
  return 0.50 * vnoise(q, per) + 0.30 * vnoise(r + 17.0, per) + 0.20 * vnoise(s + 41.0, per);
}

void main() {
  vec2 screen = vPlace * uScreen;
  vec2 ground = uCam + screen / vec2(uZoom, uSquash);
  float cover = smoothstep(0.43, 0.60, clouds((ground + uFogOff) / 3466.6667, 32.0));
  // Under a closed sky no sun comes through anywhere.
  float sun = smoothstep(0.22, 0.35, uShade) * (1.0 - cover);

  // Fog lies in banks, haze grows with distance.
  float bank = smoothstep(0.42, 0.72, clouds((ground + 0.5 * uFogOff) / 5200.0 + 23.5, 32.0));
  float fog = min(0.92, uFog * (1.0 - uFogVar + 2.2 * uFogVar * bank));
  float far = 1.0 - vPlace.y;
  float haze = min(0.9, uHaze * (0.25 + 1.5 * far * far));

  vec2 air = screen / uScale;
  vec2 q = vec2(dot(air, uSheetDir), dot(air, vec2(-uSheetDir.y, uSheetDir.x))) / uSheetLen;
  float curtain = 0.6 * fbm(q - uSheetOff.xy, 64.0) + 0.4 * vnoise(2.0 * q - uSheetOff.zw, 64.0);
  float sheet = uSheets * smoothstep(0.35, 0.80, curtain);

  float seen = (1.0 - fog) * (1.0 - haze) * (1.0 - sheet);
  float lies = clouds(ground / 1300.0, 256.0);
  for (int i = 0; i < uBareCount; i++) lies *= smoothstep(45.0, 90.0, distance(ground, uBare[i]));
  finalColor = vec4((1.0 - uDark) * (1.0 - uShade * cover) * seen, 1.0 - seen, sun, lies);
}`;

interface SkyMap {
  texture: RenderTexture;
  scene: Container;
}
let map: SkyMap | null = null;

function newMap(): SkyMap {
  const geometry = new Geometry({
    attributes: { aPosition: { buffer: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]), format: "float32x2" } },
    indexBuffer: new Uint32Array([0, 1, 2, 0, 2, 3]),
  });
  const glProgram = GlProgram.from({ name: "weather-sky", vertex: VERTEX, fragment: FRAGMENT });
  const scene = new Container();
  scene.addChild(new Mesh({ geometry, shader: new Shader({ glProgram, resources: { inputs } }) }));
  return { texture: RenderTexture.create({ width: 1, height: 1, resolution: 1, antialias: false }), scene };
}

/**
 * Red: the land's light that reaches the eye. Green: how much of the air is seen instead. Blue: sun between clouds.
 * Alpha: noise that says where snow lies first; 0 where it never does.
 */
export function skyMap(): TextureSource {
  map ??= newMap();
  return map.texture.source;
}

const NOTHING: [number, number, number, number] = [0, 0, 0, 0];

/** Each frame with weather, once the inputs are set. */
export function drawSkyMap(): void {
  map ??= newMap();
  const { texture, scene } = map;
  const width = Math.ceil((LINES * app.screen.width) / app.screen.height);
  if (texture.width !== width || texture.height !== LINES) texture.resize(width, LINES);
  scene.scale.set(width, LINES);
  app.renderer.render({ container: scene, target: texture, clearColor: NOTHING });
}
