/** Paved ground in plots along the streets, and roads: asphalt with its lines, or packed earth. */

export const roads = /* glsl */ `
const vec2 PLOT = vec2(62.0, 46.0);
const float BAY = 11.5, DASH = 42.0;

/** The same quarters as quarters.ts. */
bool gardenQuarter(vec3 town, vec2 at) {
  float c = cos(town.z), s = sin(town.z);
  at -= vec2(c * town.x + s * town.y, c * town.y - s * town.x);
  float row = floor(at.y / 820.0), column = floor(at.x / 820.0 + 0.5 * farmHash(row, 0.0, 31u));
  return length(at) > 420.0 && farmHash(column, row, 32u) < 0.42;
}

vec3 layPaving(vec3 ground) {
  vec3 town = nearestTown();
  float c = cos(town.z), s = sin(town.z);
  vec2 at = vec2(c * p.x + s * p.y, c * p.y - s * p.x);
  vec2 plot = floor(at / PLOT), within = fract(at / PLOT), lot = hash(plot + 17.0);
  bool parking = lot.x >= 0.05;

  vec3 colour = (parking ? vec3(0.42, 0.42, 0.43) : vec3(0.54, 0.53, 0.49)) * (1.0 + 0.07 * lot.y) * (0.85 + 0.30 * grain.g);
  float row = abs(within.y - 0.5);
  if (parking && row >= 0.07 && row <= 0.42)
    colour = mix(colour, vec3(0.80, 0.80, 0.76), 0.65 * (1.0 - smoothstep(0.6, 1.3, BAY * abs(fract(at.x / BAY) - 0.5))));
  vec2 sides = min(within, 1.0 - within) * PLOT;
  colour *= 0.86 + 0.14 * smoothstep(0.5, 1.8, min(sides.x, sides.y));
  // Gardens lie together, behind kerbs. Towards the country most plots are open ground, each of them as a whole: its
  // middle decides, or the town's edge would leave scraps of paving in the grass.
  vec2 middle = (plot + 0.5) * PLOT;
  float inside = pavedAt(vec2(c * middle.x - s * middle.y, s * middle.x + c * middle.y));
  float outskirts = 1.0 - smoothstep(0.2, 0.9, inside / (127.0 * uUrbanScale));
  bool isGarden = gardenQuarter(town, at) && lot.y > -0.72;
  if (isGarden || outskirts == 1.0 || noises(plot / 5.0).x + 0.25 * lot.x + 0.8 * outskirts > 0.35) {
    float behindKerb = smoothstep(2.0, 3.0, min(sides.x, sides.y)) * smoothstep(0.25, 0.45, grain.r);
    vec3 green = isGarden ? gardenPlot(ground, at) : ground;
    colour = mix(colour, green, isGarden || outskirts > 0.45 ? 1.0 : behindKerb);
  }
  colour = mix(colour, snowColour, 0.35 * uWinter * (parking ? 0.5 : 1.0));
  return mix(ground, colour, paved);
}

/** The unit vector across the road: on the middle line the offset itself is too short to tell, so the longest around it does. */
vec2 acrossRoad() {
  if (dot(junctionAcross, junctionAcross) > 0.5) return junctionAcross;
  ivec2 size = textureSize(uRoads, 0), corner = ivec2(floor((p - uRoadOrigin) / uRoadSize * vec2(size) - 0.5));
  vec2 longest = vec2(0.0, 1e-3);
  for (int k = 0; k < 4; k++) {
    vec2 offset = texelFetch(uRoads, clamp(corner + ivec2(k & 1, k >> 1), ivec2(0), size - 1), 0).rg * 2.0 - 1.0;
    if (dot(offset, offset) > dot(longest, longest)) longest = offset;
  }
  return normalize(longest);
}

/** Edge lines and a dashed middle line. */
float roadLines() {
  float edge = clamp(1.0 - (abs(roadEdge + 2.4) - 0.6) / roadPixel, 0.0, 1.0);
  if (length(toRoad) > 4.0) return edge;
  vec2 across = acrossRoad();
  if (fract(dot(g, axisAlong(across)) / DASH) < 0.45) return edge;
  return max(edge, clamp(1.0 - (abs(dot(toRoad, across)) - 0.7) / roadPixel, 0.0, 1.0));
}

vec3 layRoad(vec3 ground) {
  float worn = 0.90 + 0.20 * grain.g;
  // Taxiways, wider than any road, are as pale as the airfield they lead to.
  float taxiway = smoothstep(26.0, 30.0, length(toRoad) - roadEdge);
  vec3 tar = mix(vec3(0.27, 0.27, 0.28), vec3(0.42, 0.42, 0.43), max(uWinter, taxiway)) * worn;
  // Two wheels' ruts in the snow, which from far away are one grey.
  float rut = mix(1.0 - smoothstep(0.8, 1.6 + roadPixel, abs(length(toRoad) - 3.4)), 0.5, smoothstep(1.5, 4.0, roadPixel));
  vec3 ruts = mix(vec3(0.78, 0.78, 0.79), vec3(0.55, 0.50, 0.45), rut);
  vec3 earth = mix(vec3(0.52, 0.43, 0.30) * worn, ruts, uWinter);

  // Gravel shoulders, in winter banks of ploughed snow.
  float verge = asphalt * (1.0 - road) * (1.0 - smoothstep(0.0, 9.0, roadEdge));
  ground = mix(ground, mix(vec3(0.50, 0.47, 0.41), snowColour, uWinter), (0.45 + 0.4 * uWinter) * verge);

  vec3 colour = mix(earth, tar, asphalt);
  // In a sharp bend the offsets turn too fast for lines.
  float steady = 1.0 - smoothstep(1.5, 2.2, roadPixel / max(1.0, length(groundPixel)));
  if (lined > 0.0) colour = mix(colour, vec3(0.86, 0.86, 0.80), lined * steady * roadLines());
  if (taxiway > 0.0 && length(toRoad) < 4.0)
    colour = mix(colour, vec3(0.66, 0.55, 0.26), taxiway * clamp(1.0 - (abs(dot(toRoad, acrossRoad())) - 0.7) / roadPixel, 0.0, 1.0));
  // A bridge has light parapets.
  colour = mix(colour, vec3(0.64, 0.62, 0.58), water * (1.0 - smoothstep(0.0, 2.5, -roadEdge)));
  return mix(ground, colour, road);
}
`;
