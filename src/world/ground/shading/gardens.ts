/** Gardens in a town's green quarters, and behind its last street. */

import { YARD_STEPS } from "../../../terrain/scales.js";

export const gardens = /* glsl */ `
/** The nearest town's street grid: a point in it, and its direction. */
vec3 nearestTown() {
  vec3 town = uUrbanGrid0;
  vec3 others[3] = vec3[3](uUrbanGrid1, uUrbanGrid2, uUrbanGrid3);
  for (int i = 0; i < 3; i++) if (distance(p, others[i].xy) < distance(p, town.xy)) town = others[i];
  return town;
}

const vec2 GARDEN = vec2(52.0, 78.0);

/** Yards lie at the street; far behind it there is only green. */
bool isNearStreet = true;

/** A lawn with its beds or its yard behind a hedge; at is the place in the town's grid. */
vec3 gardenPlot(vec3 ground, vec2 at) {
  vec2 plot = floor(at / GARDEN), within = fract(at / GARDEN), lot = 0.5 + 0.5 * hash(plot + 5.0);
  vec2 sides = min(within, 1.0 - within) * GARDEN;
  float edge = min(sides.x, sides.y);
  vec3 lawn = mix(vec3(0.29, 0.42, 0.16), vec3(0.40, 0.46, 0.22), fract(5.0 * lot.y));
  if (uAutumn > 0.5) lawn = mix(lawn, vec3(0.42, 0.41, 0.21), 0.6);
  vec3 colour = mix(lawn, ground, 0.35) * (0.7 + 0.6 * grain.r);
  if (lot.y < 0.30) {
    // Vegetable beds take up the far half.
    float beds = smoothstep(0.42, 0.45, within.y) * smoothstep(3.0, 4.0, edge);
    vec3 soil = mix(vec3(0.36, 0.29, 0.20), vec3(0.27, 0.38, 0.14), smoothstep(-0.5, 0.5, sin(at.x * 0.9)));
    colour = mix(colour, soil * (0.7 + 0.6 * grain.r), 0.85 * beds);
  } else if (lot.y > 0.78 && isNearStreet) colour = mix(colour, vec3(0.56, 0.52, 0.44) * (0.8 + 0.4 * grain.g), 0.8 * smoothstep(4.0, 5.0, edge) * step(within.y, 0.5));
  // High up it snows on gardens, too; a single crag in a park makes no winter.
  float white = max(uWinter, torn(snowAt(altitude - crag / uMaxH), -tufts));
  colour = mix(colour, snowColour, 0.85 * white);
  // Not every neighbour has a hedge.
  vec2 side = plot + (sides.x < sides.y ? vec2(step(0.5, within.x), 0.5) : vec2(0.5, step(0.5, within.y)));
  float hedge = (1.0 - smoothstep(1.6, 3.4, edge + 4.0 * (grain.r - 0.5))) * (hash(side + 77.0).x < 0.1 ? 0.85 : 0.18);
  return mix(colour, mix(hedgeColour(), snowColour, 0.4 * white), hedge);
}

/** Behind the last street lie gardens, as deep as each owner got. They fray the town's edge. */
vec3 layGardens(vec3 ground) {
  // The grid knows distances only so far; beyond, and where there is no town, nobody has a garden.
  float known = -120.0 * uUrbanScale;
  if (pavedDistance < max(-190.0, known) || pavedDistance > 2.0 || shore < 60.0 || bank < 14.0) return ground;
  vec3 town = nearestTown();
  float c = cos(town.z), s = sin(town.z);
  vec2 at = vec2(c * p.x + s * p.y, c * p.y - s * p.x);
  vec2 plot = floor(at / GARDEN), middle = (plot + 0.5) * GARDEN;
  float away = pavedAt(vec2(c * middle.x - s * middle.y, s * middle.x + c * middle.y)), lot = 0.5 + 0.5 * hash(plot + 9.0).x;
  if (away < known || -away > 68.0 + 22.0 * lot + 95.0 * noises(plot / 9.0).x) return ground;
  if (abs(away / uUrbanScale + ${YARD_STEPS.toFixed(1)}) < 0.1) return ground;
  isNearStreet = -away < 46.0;
  field = 0.75;
  return gardenPlot(ground, at);
}
`;
