/** The ground's fragment program: lays the layers over one another and lights them. */

import { fields } from "./fields.js";
import { groundPoint } from "./ground-point.js";
import { growth } from "./growth.js";
import { meadows } from "./meadows.js";
import { relief } from "./relief.js";
import { rivers } from "./rivers.js";
import { roads } from "./roads.js";
import { shallows } from "./shallows.js";

const lighting = /* glsl */ `
/** The share of sunlight that no mountain blocks: a march towards the sun, its steps growing up to 600 units. */
float sunlight() {
  vec2 toSun = normalize(uSun.xy);
  float sunSlope = uSun.z / length(uSun.xy), start = heightOf(smoothTerrain(p));
  float jitter = 0.4 * hash(floor(p) + 913.0).y, lit = 1.0;
  for (int i = 1; i <= 6; i++) {
    float k = float(i) + jitter, along = 15.0 * k * k + 4.0;
    float ground = heightOf(smoothTerrain(p + toSun * along));
    lit = min(lit, clamp((start + 3.0 + along * sunSlope - ground) / (0.12 * along + 6.0), 0.0, 1.0));
  }
  return lit;
}

/** Towards the light that sky and sunlit ground throw onto faces the sun never reaches: from the south, above. */
const vec3 FILL = vec3(0.35, 0.72, 0.60);

/** 1 on level ground, so that lowland keeps its colour. Shaded faces keep their shape in a bluish light. */
vec3 slopeLight(float lit) {
  vec3 normal = normalize(vec3(-rise, 1.0));
  float light = clamp(1.0 + 2.2 * (dot(normal, uSun) - uSun.z), 0.3, 1.3);
  // Sunlit snow is bright enough: it only gets its shape from the shade.
  light = mix(light, min(light, 1.0 + 0.2 * (light - 1.0)), max(snow, snowCover));
  light = mix(light, 1.0, water * (1.0 - road)) * mix(0.58, 1.0, lit);
  float fill = 0.26 + 0.95 * max(0.0, dot(normal, FILL) - 0.45);
  light += max(0.0, 1.0 - light) * fill;
  return light * mix(vec3(0.86, 0.95, 1.12), vec3(1.0), smoothstep(0.4, 0.95, light));
}
`;

const landColour = /* glsl */ `
vec4 landColour() {
  findMaterials();
  float lit = sunlight();
  vec3 colour = layFields(layMaterials());
  if (water + wetBank > 0.001) colour = layRiver(colour);
  if (paved > 0.001) colour = layPaving(colour);
  if (roadEdge < 9.0) colour = layRoad(colour);

  float bushes, boulders;
  densities(bushes, boulders);
  Growth thing = growthAt(bushes, boulders);
  colour *= slopeLight(lit) * (1.0 - 0.42 * thing.shade);
  if (thing.cover > 0.0) colour = mix(colour, growthColour(thing) * mix(0.58, 1.0, lit), thing.cover);

  // Less light, and more of it from the sky, towards a canyon's floor.
  if (h < 0.0) colour *= mix(vec3(0.84, 0.88, 0.94), vec3(1.0), smoothstep(-250.0, 0.0, h));
  return vec4(colour, 1.0);
}
`;

const openSea = [relief, groundPoint, shallows].join("\n");
const landAndSea = [openSea, meadows, fields, rivers, roads, growth, lighting, landColour].join("\n");

const LAND_OVER_SEA = /* glsl */ `
  if (land > 0.0) {
    vec4 ground = landColour();
    if (water > 0.0) ground = mix(ground, vec4(0.45, 0.88, 0.85, 0.42), riverMouth());
    colour = mix(colour, ground, land);
  }`;

/**
 * The program for ground with land on it, or the short one for patches of open sea. `inspect` is an expression over
 * the program's names, such as `vec3(forest)`, that shows instead of the colour.
 */
export function groundFragment(hasLand = true, inspect?: string): string {
  return /* glsl */ `#version 300 es
${hasLand ? landAndSea : openSea}
void main() {
  locate();
  if (drawnElsewhere()) discard;
  vec4 colour = shallowSea();
  ${hasLand ? LAND_OVER_SEA : ""}
  finalColor = vec4(colour.rgb * colour.a, colour.a);
  ${inspect && hasLand ? `finalColor = vec4(${inspect}, 1.0);` : ""}
}`;
}
