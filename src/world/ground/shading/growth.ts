/** Bushes and boulders: little upright shapes with their own light and shadow, in thickets and fields of stones. */

export const growth = /* glsl */ `
/** Side of the cells that hold one thing each, world units. */
const float CELL = 34.0;

struct Growth {
  /** How much of the pixel it covers, and how dark its shadow lies on the ground. */
  float cover, shade;
  /** Height of the visible point above the ground, in radii; a number of its own; its normal. */
  float height, id;
  vec3 normal;
  bool bush;
};

/** How thickly each stands here: never on roads, paving or water. */
void densities(out float bushes, out float boulders) {
  float clear = smoothstep(4.0, 16.0, roadEdge) * (1.0 - paved) * smoothstep(2.0, 10.0, bank);
  float thicket = smoothstep(0.05, 0.5, n260.z + 0.3 * n95.x);
  bushes = (0.03 + 0.45 * thicket + 0.28 * forest + 0.5 * oasis) * (1.0 - sand) * (1.0 - rock) * (1.0 - snow) * (1.0 - 0.6 * scrub)
    * (1.0 - 0.95 * desert) * (1.0 - field);
  // On steep ground boulders would be drawn out into long grains.
  boulders = (0.5 * rock * smoothstep(-0.1, 0.4, n260.w) * (1.0 - smoothstep(0.5, 0.9, slope)) + 0.14 * stony * (1.0 - sand)) * (1.0 - snow);
  float beach = sand * (1.0 - desert);
  boulders += 0.55 * beach * smoothstep(0.35, 0.65, n260.x) * (1.0 - smoothstep(40.0, 160.0, shore));
  bushes += 0.4 * beach * smoothstep(0.1, 0.5, n260.y) * smoothstep(120.0, 260.0, shore);
  // On live peaks, which are drawn smaller, single things would glitter.
  if (uPeak.x == 2.0) clear = 0.0;
  bushes *= clear * (1.0 - 0.5 * winter);
  boulders *= clear;
}

/** What stands at this pixel, seen from the camera: upright spheres, the southernmost in front. */
Growth growthAt(float bushes, float boulders) {
  Growth found = Growth(0.0, 0.0, 0.0, 0.0, vec3(0, 0, 1), true);
  vec2 at = g / CELL, seen = vec2(at.x, at.y * FORESHORTEN), home = floor(at);
  vec2 toSun = normalize(uSun.xy);
  float sunSlope = uSun.z / length(uSun.xy), front = -1e9;
  // Leaves and chips break their outlines.
  float leafy = 1.0 + 0.9 * (0.5 - grain.r) + 0.25 * n60.w;
  // The nine cells round it, north to south. Where nothing can stand the loop ends at once.
  int cells = bushes + boulders > 0.002 ? 9 : 0;
  for (int i = 0; i < cells; i++) {
    vec2 cell = home + vec2(i % 3 - 1, i / 3 - 1);
    float id = 0.5 + 0.5 * hash(cell + 71.0).x, room = bushes - id;
    bool bush = room > 0.0;
    if (!bush) room = boulders - 1.0 + id;
    if (room <= 0.0) continue;
    vec2 foot = cell + 0.5 + 0.4 * hash(cell);
    float size = fract(7.3 * id);
    // It shrinks where the density would cut it.
    float radius = mix(0.11, 0.30, size * size) * (bush ? 1.0 : 0.8) * max(smoothstep(0.0, 0.05, room), 0.01);
    float middle = radius * (bush ? 0.7 : 0.35);
    found.shade = max(found.shade, 1.0 - smoothstep(0.6 * radius, 1.15 * radius, distance(at, foot - toSun * middle / sunSlope)));
    vec2 off = seen - vec2(foot.x, foot.y * FORESHORTEN - middle * LIFT);
    float around = length(off) * leafy;
    if (around >= radius || foot.y <= front) continue;
    float u = off.x / radius, v = -off.y / radius, depth = sqrt(max(0.0, 1.0 - u * u - v * v));
    vec3 normal = vec3(u, -v * FORESHORTEN + depth * LIFT, v * LIFT + depth * FORESHORTEN);
    float height = middle + radius * normal.z;
    if (height < 0.0) continue;
    front = foot.y;
    found.cover = (1.0 - smoothstep(0.78 * radius, radius, around)) * smoothstep(0.0, 0.04, height);
    found.normal = normal;
    found.height = height / radius;
    found.id = id;
    found.bush = bush;
  }
  return found;
}

vec3 bushColour(float id) {
  float tone = fract(13.1 * id), kind = fract(7.77 * id);
  vec3 colour = mix(vec3(0.15, 0.27, 0.09), vec3(0.31, 0.41, 0.16), tone);
  if (uAutumn > 0.5) {
    vec3 turned = kind < 0.3 ? vec3(0.62, 0.46, 0.13) : kind < 0.55 ? vec3(0.62, 0.32, 0.10) : kind < 0.72 ? vec3(0.46, 0.20, 0.09) : kind < 0.88 ? vec3(0.42, 0.38, 0.15) : colour;
    colour = mix(colour, 0.85 * turned, 1.0 - cold);
  }
  if (uSpring > 0.5) {
    vec3 fresh = mix(vec3(0.22, 0.42, 0.14), vec3(0.32, 0.52, 0.18), tone);
    vec3 blossom = kind < 0.035 ? vec3(0.96, 0.94, 0.92) : kind < 0.07 ? vec3(0.95, 0.62, 0.76) : fresh;
    colour = mix(colour, blossom, 1.0 - 0.7 * cold);
  }
  if (winter > 0.5) colour = mix(colour, vec3(0.30, 0.26, 0.22) * (0.9 + 0.2 * fract(5.3 * id)), 1.0 - cold);
  return mix(colour, mix(vec3(0.10, 0.20, 0.11), vec3(0.19, 0.29, 0.14), tone), cold);
}

/** The thing's own colour in its own light. */
vec3 growthColour(Growth thing) {
  float up = thing.normal.z, tone = fract(13.1 * thing.id);
  vec3 colour = thing.bush ? bushColour(thing.id) : mix(mix(vec3(0.45, 0.42, 0.38), vec3(0.62, 0.59, 0.54), tone), vec3(0.66, 0.52, 0.38), desert * (1.0 - rock));
  float white = winter * (thing.bush ? 0.35 + 0.55 * smoothstep(0.25, 0.8, up) : 0.85 * smoothstep(0.5, 0.85, up));
  float light = (0.55 + 0.95 * max(dot(thing.normal, uSun), 0.0) + 0.12 * up) * mix(0.65, 1.0, smoothstep(0.0, 0.7, thing.height));
  light *= thing.bush ? 0.6 + 0.8 * grain.r : 0.7 + 0.6 * grain.g;
  return mix(colour, snowColour, white) * mix(light, 0.78 + 0.25 * light, white);
}
`;
