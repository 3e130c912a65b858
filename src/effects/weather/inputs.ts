/** What the weather's programs are told in each frame, all in one group: each reads what it needs. */

import { UniformGroup } from "pixi.js";

const number = () => ({ value: 0, type: "f32" as const });
const pair = () => ({ value: new Float32Array(2), type: "vec2<f32>" as const });
const colour = () => ({ value: new Float32Array(3), type: "vec3<f32>" as const });

/** Depths at which drops fall, far to near. */
export const DROP_LAYERS = 3;
/** Most vehicles in view round which no snow lies. */
export const BARE_PLACES = 24;

export const inputs = new UniformGroup({
  /** The view's corner on the map, and the screen's size, px. */
  uCam: pair(),
  uScreen: pair(),
  /** Screen px to a world unit, east-west and north-south. */
  uZoom: number(),
  uSquash: number(),
  /** Screen px to a line of a screen of 1080. */
  uScale: number(),
  /** Weather time, seconds. */
  uTime: number(),
  /** How far the clouds have drifted, world units. */
  uFogOff: pair(),

  uHaze: number(),
  uFog: number(),
  uFogVar: number(),
  uDark: number(),
  uDesat: number(),
  uShade: number(),
  uWet: number(),
  uSettle: number(),
  uBare: { value: new Float32Array(2 * BARE_PLACES), type: "vec2<f32>" as const, size: BARE_PLACES },
  uBareCount: { value: 0, type: "i32" as const },
  uTint: colour(),
  uAirCol: colour(),

  uSheets: number(),
  uDensity: number(),
  uDropA: number(),
  uSnow: number(),
  uDropCol: colour(),
  /** The curtains of rain: which way they lie, their size along and across it, px, and how far two sets have moved. */
  uSheetDir: pair(),
  uSheetLen: pair(),
  uSheetOff: { value: new Float32Array(4), type: "vec4<f32>" as const },
  /** Each layer of drops: how far it has moved, and its speed a second, px on a screen of 1080 lines. */
  uFall: { value: new Float32Array(4 * DROP_LAYERS), type: "vec4<f32>" as const, size: DROP_LAYERS },
  /** How long a drop leaves its trace, seconds. */
  uExpo: number(),

  uFlash: number(),
  /** Where the lightning is, screen px. */
  uFlashPos: pair(),
});

/** What the weather's light and the air before it leave of a colour; `sky` is the sky map's there. */
export const THROUGH_AIR = /* glsl */ `
uniform vec3 uTint, uAirCol;
uniform float uDesat;
float lum(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }
vec3 throughAir(vec3 c, float bright, vec4 sky) {
  // The sun between clouds is warm.
  c = mix(c, vec3(bright), uDesat * (1.0 - 0.5 * sky.b));
  return c * mix(uTint, vec3(1.05, 1.03, 0.99), sky.b) * sky.r + uAirCol * sky.g;
}`;

/** Noise that repeats exactly, so that what drifts may start again without a seam. */
export const NOISE = /* glsl */ `
float h12(vec2 p) {
  vec3 q = fract(p.xyx * 0.1031);
  q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}
vec2 h22(vec2 p) {
  vec3 q = fract(p.xyx * vec3(0.1031, 0.1030, 0.0973));
  q += dot(q, q.yzx + 33.33);
  return fract((q.xx + q.yz) * q.zy);
}
float vnoise(vec2 p, float per) {
  vec2 i = floor(p), f = p - i;
  f = f * f * (3.0 - 2.0 * f);
  vec2 a = mod(i, per), b = mod(i + 1.0, per);
  return mix(mix(h12(a), h12(vec2(b.x, a.y)), f.x), mix(h12(vec2(a.x, b.y)), h12(b), f.x), f.y);
}
float fbm(vec2 p, float per) {
  return 0.5 * vnoise(p, per) + 0.3 * vnoise(2.0 * p + 17.0, 2.0 * per) + 0.2 * vnoise(4.0 * p + 41.0, 4.0 * per);
}`;
