/**
 * The weather on the ground, below the aircraft: clouds' shadows, wet or snowed land, the air in between, and the light
 * of a flash. A pixel's own colour tells what it is, since weather does something else to soil, to water and to a road.
 */

import { Filter, GlProgram, UniformGroup } from "pixi.js";
import { inputs, THROUGH_AIR } from "./inputs.js";
import { skyMap } from "./sky-map.js";

/** Where a pixel lies on the whole screen, 0 to 1, also for a frame that covers only a part of it. */
const VERTEX = /* glsl */ `#version 300 es
in vec2 aPosition;
out vec2 vTextureCoord;
out vec2 vPlace;
uniform vec4 uInputSize, uOutputFrame, uOutputTexture, uBox;
uniform vec2 uScreen;

void main() {
  vTextureCoord = aPosition * uOutputFrame.zw * uInputSize.zw;
  vPlace = (uBox.xy + aPosition * uBox.zw) / uScreen;
  vec2 at = 2.0 * (aPosition * uOutputFrame.zw + uOutputFrame.xy) / uOutputTexture.xy;
  gl_Position = vec4(at.x - 1.0, (at.y - 1.0) * uOutputTexture.z, 0.0, 1.0);
}`;

/** Fresh snow lies on open ground, not in shade, and not on what keeps warm. */
const SNOW = /* glsl */ `float white = soil * ramp(0.14, 0.34, bright) * ramp(0.88 - uSettle, 1.12 - uSettle, 0.8 * sky.a + 0.2 * bright + 0.1) * min(1.0, 4.0 * sky.a);
  c = mix(c, vec3(0.82, 0.86, 0.92) * (0.58 + 0.85 * bright), white * min(0.9, 2.7 * uSettle));
  soil *= 1.0 - white;`;

/** A flash lights what faces it, and the air round it. It bends over towards white instead of burning out. */
const FLASH = /* glsl */ `vec2 away = uFlashPos / uScreen.y - vPlace * uScreen / uScreen.y;
  vec2 towards = normalize(away + 1e-4) * 2.5 * uScale * uInputSize.zw;
  vec3 slope = textureLod(uTexture, vTextureCoord - towards, 0.0).rgb - textureLod(uTexture, vTextureCoord + towards, 0.0).rgb;
  vec3 lit = texel.rgb * clamp(1.3 - 5.0 * lum(slope), 0.0, 3.0) * vec3(0.80, 0.90, 1.10) + 0.2 + 0.5 * sky.g;
  lit *= uFlash * exp(-0.9 * dot(away, away));
  c = 1.0 - (1.0 - min(c, 1.0)) / (1.0 + lit);`;

/** Only what the moment needs is worked out: where a processor draws, each line costs a millisecond. */
const fragment = ({ snow, flash }: Moment): string => /* glsl */ `#version 300 es
precision highp float;
in vec2 vTextureCoord;
in vec2 vPlace;
out vec4 finalColor;
uniform sampler2D uTexture, uSky;
uniform vec4 uInputSize;
uniform vec2 uScreen, uFlashPos;
uniform float uWet, uSettle, uFlash, uScale;
${THROUGH_AIR}
/** From 0 to 1 between two values: cheaper than a smooth step, and there are two million pixels. */
float ramp(float from, float to, float x) { return clamp(x * (1.0 / (to - from)) - from / (to - from), 0.0, 1.0); }

void main() {
  // Pixel by pixel: a blend of four costs a processor more than all that follows.
  vec4 texel = texelFetch(uTexture, ivec2(vTextureCoord * vec2(textureSize(uTexture, 0))), 0);
  vec4 sky = textureLod(uSky, vPlace, 0.0);
  vec3 c = texel.rgb / max(texel.a, 0.004);

  // Land is warmer than grey; sea, roads, ships and snow are not. Snow is bluish like the sea, but bright.
  float bright = lum(c);
  float blue = c.b - c.r;
  float soil = ramp(0.02, 0.10, max(c.r, c.g) - c.b);
  float sea = ramp(0.04, 0.16, blue) * ramp(0.65, 0.50, bright);

  ${snow ? SNOW : ""}

  // Wet soil has deeper colours; what is grey and smooth mirrors the sky, and roofs are as bright already.
  float grey = (1.0 - soil) * ramp(0.14, 0.04, blue) * ramp(0.10, 0.25, bright) * ramp(0.65, 0.35, bright);
  c = mix(c, 0.91 * c - 0.15 * bright, uWet * soil) + uWet * grey * vec3(0.12, 0.14, 0.16);

  // Under clouds the sea has the sky's colour.
  c = mix(c, bright * vec3(0.68, 0.88, 1.0), sea * (1.0 - sky.b) * min(0.75, 2.4 * uDesat));
  c = throughAir(c, bright, sky);

  ${flash ? FLASH : ""}
  finalColor = vec4(c, 1.0) * texel.a;
}`;

/** What the weather does just now besides the rest. */
export interface Moment {
  snow: boolean;
  flash: boolean;
}
const MOMENTS: readonly Moment[] = [
  { snow: false, flash: false },
  { snow: true, flash: false },
  { snow: false, flash: true },
  { snow: true, flash: true },
];

/** The grade of one frame on the screen: its filters by moment, made when they are first needed. */
interface Grade {
  filters: Filter[];
  /** The frame, screen px: left, top, width, height. */
  box: Float32Array;
  frame: UniformGroup;
}

function newGrade(): Grade {
  const box = new Float32Array([0, 0, 1, 1]);
  return { filters: [], box, frame: new UniformGroup({ uBox: { value: box, type: "vec4<f32>" } }) };
}

const scene = newGrade();
/** The peaks that are drawn over the aircraft cover only a part of the screen. */
const peaks = newGrade();
/** Index of the moment; null while the weather leaves the ground alone. */
let present: number | null = null;

function filterFor({ filters, frame }: Grade, moment: number): Filter {
  filters[moment] ??= new Filter({
    glProgram: GlProgram.from({
      vertex: VERTEX,
      fragment: fragment(MOMENTS[moment]),
      name: "weather-grade",
    }),
    resources: { inputs, frame, uSky: skyMap() },
  });
  return filters[moment];
}

const filterNow = (grade: Grade): Filter | null => (present === null ? null : filterFor(grade, present));

/** One for each moment, so that their programs are compiled before the first flash. */
export function allGrades(): Filter[] {
  return MOMENTS.map((_, moment) => filterFor(scene, moment));
}

/** The filter for the whole scene. */
export function sceneGrade(moment: Moment | null, width: number, height: number): Filter | null {
  present = moment && Number(moment.snow) + 2 * Number(moment.flash);
  scene.box[2] = width;
  scene.box[3] = height;
  return filterNow(scene);
}

/** The same grade for a second, partial frame; null while the scene has none. */
export function overlayGrade(): Filter | null {
  return filterNow(peaks);
}

export function setOverlayGradeBox(x: number, y: number, width: number, height: number): void {
  const { box } = peaks;
  box[0] = x;
  box[1] = y;
  box[2] = width;
  box[3] = height;
}
