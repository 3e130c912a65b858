/** The ground's fragment program: lays the layers over one another and lights them. */

import { cliffs } from "./cliffs.js";
import { fields } from "./fields.js";
import { gardens } from "./gardens.js";
import { groundPoint } from "./ground-point.js";
import { growth } from "./growth.js";
import { materials } from "./materials.js";
import { meadows } from "./meadows.js";
import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";
import { rivers } from "./rivers.js";
import { roads } from "./roads.js";
import { shallows } from "./shallows.js";

const lighting = /* glsl */ `
/** The light as a colour: blue in the shade, warm in full sun. Snow is bright enough as it is. */
vec3 lightColour() {
  float strength = light > 1.0 ? 1.0 + 0.4 * (1.0 - exp((1.0 - light) / 0.4)) * mix(1.0, 0.25, max(snow, snowCover * (1.0 - rock))) : light;
  strength = mix(strength, 1.0, water * (1.0 - road));
  vec3 shade = mix(vec3(0.82, 0.93, 1.14), vec3(0.92, 0.96, 1.06), rock);
  return strength * mix(shade, vec3(1.02, 1.0, 0.97), smoothstep(0.35, 1.0, strength));
}
`;

const landColour = /* glsl */ `
vec4 landColour() {
  findMaterials();
  vec3 colour = layGardens(layFields(layMaterials()));
  if (water + wetBank > 0.001) colour = layRiver(colour);
  if (paved > 0.001) colour = layPaving(colour);
  if (roadEdge < 9.0) colour = layRoad(colour);

  float bushes, boulders;
  densities(bushes, boulders);
  Growth thing = growthAt(bushes, boulders);
  // On a canyon's floor its bright walls light the shade.
  light = mix(light, max(light, 0.45 + 0.25 * light), mild);
  colour *= lightColour() * (1.0 - 0.42 * thing.shade);
  if (thing.cover > 0.0) colour = mix(colour, growthColour(thing) * clamp(light, 0.5, 1.0), thing.cover);

  colour = withSpray(colour);
  // The air in a canyon is hazy.
  if (h < 0.0) colour = mix(colour, vec3(0.50, 0.60, 0.74), 0.16 * (1.0 - smoothstep(-600.0, -100.0, h)));
  return vec4(colour, 1.0);
}
`;

const openSea = [relief, patchPlaces, groundPoint, shallows].join("\n");
const landAndSea = [
  openSea,
  materials,
  cliffs,
  meadows,
  fields,
  gardens,
  rivers,
  roads,
  growth,
  lighting,
  landColour,
].join("\n");

const LAND_OVER_SEA = /* glsl */ `
  if (land > 0.0 && uLayer != 1.0) {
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
  // Live peaks lie in patches that are mostly too low for them: those pixels cost nothing.
  if (uPeak.x == 2.0 && vHigh <= 0.0 && fwidth(vHigh) == 0.0) discard;
  locate();
  if (drawnElsewhere()) discard;
  // What faces away from the view is always hidden; drawn, it would stick out behind a canyon's rim or a mountain's crest.
  if (!gl_FrontFacing) discard;
  vec4 colour = shallowSea();
  if (uLayer == 2.0 || (uLayer == 1.0 && land == 1.0)) colour.a = 0.0;
  ${hasLand ? LAND_OVER_SEA : ""}
  finalColor = vec4(colour.rgb * colour.a, colour.a);
  ${inspect && hasLand ? `finalColor = vec4(${inspect}, 1.0);` : ""}
}`;
}
