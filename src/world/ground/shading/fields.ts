/** Farmland round the settlements: a diagonal patchwork of crops, ploughed earth and fallow, some of it hedged. */

export const fields = /* glsl */ `
const float SQRT_HALF = 0.70710678;

vec3 cropColour(float kind) {
  if (uWinter > 0.5) return mix(snowColour, vec3(0.36, 0.29, 0.23), kind < 0.3 ? 0.30 : kind < 0.5 ? 0.12 : 0.04);
  if (uAutumn > 0.5) return kind < 0.35 ? vec3(0.66, 0.57, 0.37) : kind < 0.65 ? vec3(0.34, 0.25, 0.17) : kind < 0.85 ? vec3(0.37, 0.43, 0.22) : vec3(0.52, 0.43, 0.21);
  if (uSpring > 0.5) return kind < 0.35 ? vec3(0.34, 0.53, 0.18) : kind < 0.55 ? vec3(0.72, 0.67, 0.20) : kind < 0.8 ? vec3(0.40, 0.31, 0.21) : vec3(0.48, 0.60, 0.28);
  return kind < 0.3 ? vec3(0.66, 0.57, 0.31) : kind < 0.55 ? vec3(0.31, 0.46, 0.17) : kind < 0.8 ? vec3(0.44, 0.35, 0.24) : vec3(0.47, 0.51, 0.26);
}

/** Side of a farm, world units. */
const float FARM = 900.0;

/** Diagonals read best from the game's camera, like the streets. */
vec3 layFields(vec3 ground) {
  vec2 at = vec2(g.x + g.y, g.y - g.x) * SQRT_HALF, farm = floor(at / FARM), place = at - farm * FARM;
  // A farm has rows of one depth, and each row fields of one length: none ends as a sliver at the farm's border.
  float rows = floor(8.5 + 2.49 * hash(farm + 7.0).x), row = floor(place.y * rows / FARM);
  float columns = floor(6.0 + 1.99 * hash(vec2(16.0 * farm.x + row, farm.y) + 19.0).x);
  vec2 size = FARM / vec2(columns, rows), cell = vec2(floor(place.x / size.x), row), within = place / size - cell;
  vec2 lot = 0.5 + 0.5 * hash(16.0 * farm + cell + 41.0);

  // The strength at the field's middle decides, so that whole fields drop out and none is cut.
  vec2 middle = farm * FARM + (cell + 0.5) * size;
  middle = vec2(middle.x - middle.y, middle.x + middle.y) * SQRT_HALF - uNoiseOff;
  float strength = textureLod(uBiome, (middle - uOrigin) / uSize, 0.0).b;
  field = step(0.15 + 0.6 * lot.x * lot.y, strength) * (1.0 - rock) * (1.0 - snow) * (1.0 - sand) * (1.0 - 0.6 * smoothstep(0.05, 0.6, woods));
  // Towns end in a strip of turf.
  field *= step(pavedDistance, -14.0);
  if (field == 0.0) return ground;

  vec3 crop = cropColour(lot.x) * (0.94 + 0.12 * lot.y) * (0.70 + 0.6 * grain.r);
  float furrow = lot.y > 0.5 ? at.x : at.y;
  crop *= 0.95 + 0.08 * sin(1.15 * furrow) + 0.05 * sin(0.145 * furrow);
  vec2 sides = min(within, 1.0 - within) * size;
  float edge = min(sides.x, sides.y);
  float hedge = lot.y >= 0.4 ? 1.0 - smoothstep(2.0, 5.5, edge + 1.5 * n60.x) : 0.0;
  crop = mix(crop, mix(vec3(0.13, 0.25, 0.09), vec3(0.24, 0.20, 0.17), uWinter) * (0.4 + 1.2 * grain.r), hedge);
  crop *= 1.0 - 0.15 * (1.0 - smoothstep(0.0, 1.5, edge));
  return mix(ground, mix(crop, snowColour, 0.45 * uWinter * hedge), field);
}
`;
