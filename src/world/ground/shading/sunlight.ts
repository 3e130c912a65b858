/**
 * The light on the rock. The view looks north and the sun stands north-west, so half of all slopes in view get no sun: as
 * on a relief map these have a second light of their own, low from the west, and keep their shape.
 */

import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";
import { SHADE_FROM } from "./shadows.js";

/**
 * Works out, for each texel of a patch's sheet, rock height, ribs and gullies, light and
 * steepness. Slopes are central differences over the smooth terrain plus uRock, so uRock must hold
 * one texel more than the sheet on each side. Sunlight is the least of three answers: a near
 * march, the shade stored in uShade, and the large forms' ray. The march's distances grow as 2.5
 * k² + 4, from 6.5 to 164, so its eighth and last step passes SHADE_FROM, where the stored shade
 * takes over. Light under 0.6 follows a curve that meets 0.6 smoothly and stays above 0.32.
 */
export const sunlight = /* glsl */ `#version 300 es
${relief}
${patchPlaces}
uniform sampler2D uForms, uRock, uShade;
/** Height to add to the grid's; -1 in a gully or at a wall's foot to 1 on a rib; light; steepness. */
out vec4 sheet;

const vec3 WEST = normalize(vec3(-0.82, 0.28, 0.46));
const float SHADE_FROM = ${SHADE_FROM.toFixed(1)};
/** Light is looked for this much above the ground, so that it throws no shade on itself. */
const float RAISED = 12.0;

/** How deep p lies among higher ground, 0 to 1.6. */
float sunken(vec2 p, float h) {
  float sum = 0.0;
  for (int k = 0; k < 12; k++) {
    float turn = 1.0472 * float(k) + (k < 6 ? 0.0 : 0.52), far = k < 6 ? 130.0 : 380.0;
    sum += clamp((gridHeight(p + far * vec2(cos(turn), sin(turn))) - h) / far - 0.1, 0.0, 1.6);
  }
  return sum / 12.0;
}

/** The share of sunlight that nothing near blocks: a short march towards the sun, and the shade of what stands farther off. */
float sunNear(vec2 p, vec2 share, float h) {
  vec2 toSun = normalize(uSun.xy);
  vec4 shade = spline(uShade, share * SHADE_CELLS + SHADE_MARGIN + 0.5);
  float sunSlope = uSun.z / length(uSun.xy), lit = clamp((h + RAISED - shade.x) / shade.y, 0.0, 1.0);
  for (float far = 4.0, k = 1.0; far < SHADE_FROM; k++) {
    far = 2.5 * k * k + 4.0;
    lit = min(lit, clamp((h + RAISED + far * sunSlope - gridHeight(p + toSun * far)) / softness(far), 0.0, 1.0));
  }
  return lit;
}

/**
 * Whether the sun's ray clears the mountains, from 0 on. Where only one point of the large forms lies in the shade of a
 * range, that would be a round blot on the snow: there the points round it have their say.
 */
float rayAt(vec2 share, float own, float high) {
  if (high == 0.0) return own;
  float around = 0.0;
  for (int k = 0; k < 4; k++) {
    vec2 at = share * FORM_CELLS + FORM_MARGIN + 0.5 + vec2(k % 2 * 2 - 1, k / 2 * 2 - 1);
    around += 0.25 * textureLod(uForms, at / vec2(textureSize(uForms, 0)), 0.0).w;
  }
  return mix(own, around, 0.6 * high);
}

/** On high ranges the large forms count for more than the rock on them, and level snow leaves room for brighter slopes. */
float lightOn(vec2 rise, vec2 broad, float lit, float high) {
  vec3 whole = normalize(vec3(-broad, 1.0)), normal = normalize(vec3(-rise, 1.0));
  float facing = dot(whole, uSun), away = 1.0 - smoothstep(0.02, 0.40, facing);
  // The sunny side keeps room above it for its own modelling.
  float sunny = (mix(1.0, 0.93, high) + mix(0.45, 1.1, high) * (facing - uSun.z) + 1.25 * (dot(normal, uSun) - facing)) * mix(0.56, 1.0, lit);
  float shady = 0.68 + 1.05 * (dot(normal, WEST) - 0.5 * dot(whole, WEST) - 0.23);
  return mix(sunny, shady, away);
}

void main() {
  ivec2 at = ivec2(gl_FragCoord.xy) + 1;
  vec2 share = (gl_FragCoord.xy - 0.5 - SHEET_MARGIN) / ROCK_CELLS, p = fromPatch(share);
  float cell = uPatch.z * uTexel / ROCK_CELLS;
  vec4 here = texelFetch(uRock, at, 0), forms = spline(uForms, share * FORM_CELLS + FORM_MARGIN + 0.5);
  vec2 east = vec2(cell, 0), south = east.yx;
  float h = heightOf(smoothTerrain(p)) + here.x;
  vec2 rise = vec2(
    heightOf(smoothTerrain(p + east)) - heightOf(smoothTerrain(p - east)) + texelFetch(uRock, at + ivec2(1, 0), 0).x - texelFetch(uRock, at - ivec2(1, 0), 0).x,
    heightOf(smoothTerrain(p + south)) - heightOf(smoothTerrain(p - south)) + texelFetch(uRock, at + ivec2(0, 1), 0).x - texelFetch(uRock, at - ivec2(0, 1), 0).x) / (2.0 * cell);

  float altitude = h / uMaxH, high = uTreeTop > 0.0 ? 0.0 : smoothstep(0.30, 0.50, altitude);
  vec2 litRise = mix(1.3 * rise, forms.xy + 0.6 * rise, high) + mix(1.0, 0.8, high) * here.zw;
  // A range's valleys lie below mountains that only the light knows so high: their shade is half as deep.
  float shaded = uTreeTop > 0.0 ? 1.0 : mix(1.0, mix(0.4, 1.0, smoothstep(0.15, 0.45, altitude)), smoothstep(-80.0, 0.0, h));
  float deep = sunken(p, h), lit = min(sunNear(p, share, h), mix(1.0, smoothstep(0.0, 0.5, rayAt(share, forms.w, high)), shaded));
  float light = lightOn(litRise, forms.xy, lit, high);
  // Valleys see little of the sky. A wall has its own light already.
  float shelter = mix(1.0 - 0.45 * shaded, 1.0, smoothstep(0.55, 0.98, forms.z)) * (1.0 - 0.4 * smoothstep(0.0, 0.7, deep));
  light *= mix(shelter, 1.0, 0.7 * smoothstep(0.5, 1.3, length(rise)));
  // Nothing falls to black.
  if (light < 0.6) light = 0.32 + 0.28 * exp((light - 0.6) / 0.28);
  vec2 steep = mix(rise, 0.7 * forms.xy + 0.7 * rise, high) + here.zw;
  sheet = vec4(here.x, here.y - 2.5 * deep, light, length(steep));
}`;
