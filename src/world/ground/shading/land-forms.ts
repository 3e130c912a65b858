/**
 * The large forms of the land, some 230 units apart: how whole slopes rise, how much sky is open, and whether the sun's ray
 * clears the mountains. A map-maker lights these first, and the rock on them afterwards.
 */

import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";

export const landForms = /* glsl */ `#version 300 es
${relief}
${patchPlaces}
out vec4 forms;

/** Tops of ordinary ranges are flattened from here on, by a curve that ends so much higher, height units. */
const float CAPPED = 272.0, CAP_ROOM = 38.4;
/** How far the sun's ray is followed, world units. */
const float LONGEST_SHADOW = 3600.0;

/** Crests that ranges have for the light alone, 0 to 1. */
float crests(vec2 g) {
  vec2 at = g / 1700.0 + 0.35 * vec2(noise(g / 2600.0), noise(g / 2600.0 + 9.0));
  float ridge = 1.0 - abs(noise(at)), spur = 1.0 - abs(noise(2.3 * at + 5.0));
  return ridge * ridge * (0.7 + 0.3 * spur * spur / max(ridge, 0.3));
}

/**
 * Where the light looks for the height of a range's ground at p. The ranges' crests run dead straight for a mile and end
 * square, which their flattened tops hide and the light would bring out again: it bends them.
 */
vec2 bent(vec2 p) {
  float high = smoothstep(110.0, 230.0, gridHeight(p));
  if (uTreeTop > 0.0 || high == 0.0) return p;
  vec2 g = p + uNoiseOff;
  return p + high * (420.0 * noises(g / 1500.0).xy + 160.0 * noises(g / 560.0).zw);
}

/**
 * The ground's height as the light sees it. Ranges are low, since aircraft fly above them and towns lie among them: they
 * are lit as if nobody had flattened their tops and all above the hills stood three times as tall. A mountain wall and a
 * canyon need no such help.
 */
float litHeight(vec2 p, float cell) {
  float e = 0.25 * cell;
  p = bent(p);
  vec4 near = vec4(gridHeight(p - e), gridHeight(p + vec2(e, -e)), gridHeight(p + vec2(-e, e)), gridHeight(p + e));
  float height = dot(near, vec4(0.25));
  if (uTreeTop > 0.0 || height < 50.0) return height;
  // The share of its rise that flattening left it.
  float left = height > CAPPED ? max(0.03, 1.0 - (height - CAPPED) / CAP_ROOM) : 1.0;
  height = min(height, CAPPED) - CAP_ROOM * log(left);
  float over = height > 170.0 ? height - 110.0 : (height - 50.0) * (height - 50.0) / 240.0;
  // Levelled ground stays level in the light too. Higher up nothing is built, and a summit only looks level.
  float uneven = max(smoothstep(0.1, 1.5, abs(near.x - near.w) + abs(near.y - near.z)), smoothstep(165.0, 205.0, height));
  float crest = smoothstep(105.0, 230.0, height) * uneven;
  return height + 2.0 * over + (crest > 0.0 ? 900.0 * crest * crests(p + uNoiseOff) : 0.0);
}

void main() {
  float cell = uPatch.z * uTexel / FORM_CELLS;
  vec2 p = fromPatch((gl_FragCoord.xy - 0.5 - FORM_MARGIN) / FORM_CELLS);
  float around[9];
  for (int k = 0; k < 9; k++) around[k] = litHeight(p + cell * vec2(k % 3 - 1, k / 3 - 1), cell);
  float here = around[4];
  vec2 rise = vec2(
    around[2] + 2.0 * around[5] + around[8] - around[0] - 2.0 * around[3] - around[6],
    around[6] + 2.0 * around[7] + around[8] - around[0] - 2.0 * around[1] - around[2]) / (8.0 * cell);

  float sky = 0.0;
  for (int k = 0; k < 8; k++) {
    float turn = 0.78539816 * float(k), steepest = 0.0;
    for (float far = 1.0; far < 5.0; far *= 2.0)
      steepest = max(steepest, (litHeight(p + far * cell * vec2(cos(turn), sin(turn)), cell) - here) / (far * cell));
    sky += 0.125 / (1.0 + steepest * steepest);
  }

  vec2 toSun = normalize(uSun.xy);
  float sunSlope = uSun.z / length(uSun.xy), clearance = 1.0;
  for (float far = 1.2 * cell; far < LONGEST_SHADOW; far *= 1.08)
    clearance = min(clearance, (here + far * sunSlope - litHeight(p + toSun * far, cell)) / (0.12 * far + 60.0));
  // However deep a point in the high country lies in the shade, it darkens no more of its neighbours.
  forms = vec4(rise, sky, uTreeTop == 0.0 && here > 150.0 ? max(-0.5, clearance) : clearance);
}`;
