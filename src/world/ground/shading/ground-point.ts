/**
 * The point of ground that the fragment program colours, worked out once for all layers: where the shore, the river,
 * the road and the paving run, how steep it is, and what grows or lies there.
 */

import { junctions } from "./junctions.js";

export const groundPoint = /* glsl */ `
in vec2 vLocal;
in float vH, vHigh;
out vec4 finalColor;

/** The point in the piece's own units, and where noise is read for it. */
vec2 p, g;
/** Signed distance to the shore (positive on land), and how much of the pixel is land. */
float shore, land;
/** Height, the same as a share of the cap, and its rise to the east and south. */
float h, altitude, slope;
vec2 rise;

/** The nearest road: offset to its middle, signed distance to its edge, its footprint on a pixel, and its coverage. */
vec2 toRoad;
float roadEdge, roadPixel, road, asphalt, lined;
/** A pixel's extent on the ground. */
vec2 groundPixel;
/** The nearest river with its ragged bank distance, and the water's and the wet bank's coverage. */
River river;
float bank, water, wetBank;
/** How much of the pixel is paved, and how far inside the paving it lies. */
float paved, pavedDistance;

/** Climate and season masks, each 0 to 1. */
float cold, desert, woods;
/** Where a river greens the desert along its banks, and where the desert is a plain of stones. */
float oasis, stony;
/** What the ground is made of, each 0 to 1. */
float sand, forest, scrub, rock, snow, snowCover, field;
/** Noise that many layers share, each of so many world units across and in four independent channels. */
vec4 n60, n95, n260, n650, n1700;
/** Light on turf, light on stone and foam, each about 0.5 on average. */
vec3 grain;
/** Grain and clumps of some 20 units, about -0.4 to 0.4: they tear the borders between kinds of ground. */
float tufts;
/** Live copies draw the ground smaller than its grain was painted. */
float grainLevel;
vec3 grainAt(vec2 at) { return textureLod(uGrain, at, grainLevel).rgb; }
vec3 snowColour;

/** Turns changes along the screen into changes along the ground. */
mat2 toGround;
/** How much a value grows to the east and to the south, per world unit. */
vec2 slopeOf(float x) { return toGround * vec2(dFdx(x), dFdy(x)); }
/** One value's change over a pixel. */
float pixelOf(float x) { return max(fwidth(x), 0.35); }
/** Coverage of the side where x is positive, its edge one pixel soft. */
float coverage(float x, float pixel) { return clamp(x / pixel + 0.5, 0.0, 1.0); }

/**
 * The river at p. Half way between two arms a blend of the ways to them would lead to a third one: where the four texels
 * round p tell of different rivers, each river is followed to p first, and only then are they blended.
 */
River riverHere() {
  River here = riverAt(p);
  vec3 blend = vec3(here.bank, here.middle, here.halfWidth), followed = vec3(0.0);
  float apart = 0.0, most = 0.0;
  vec2 along = here.along;
  ivec2 size = textureSize(uRiver, 0);
  vec2 at = (p - uOrigin) / uSize * vec2(size) - 0.5;
  for (int k = here.halfWidth > 0.5 ? 0 : 4; k < 4; k++) {
    vec2 corner = vec2(k & 1, k >> 1), from = fract(at) - corner;
    vec4 texel = texelFetch(uRiver, clamp(ivec2(floor(at) + corner), ivec2(0), size - 1), 0);
    vec2 toMiddle = (2.0 * texel.rg - 1.0) * RIVER_RANGE;
    float away = length(toMiddle), halfWidth = texel.b * RIVER_HW_MAX;
    float left = away - dot(from * uSize / vec2(size), toMiddle) / max(away, 1.0);
    // In the middle of a river a texel hardly knows which way that runs.
    float known = halfWidth > 0.5 ? smoothstep(4.0, 16.0, away) : 0.0;
    vec3 own = mix(blend, vec3(abs(left) - halfWidth, abs(left), halfWidth), known);
    float share = (1.0 - abs(from.x)) * (1.0 - abs(from.y));
    followed += share * own;
    apart += share * abs(own.x - blend.x);
    if (share * known <= most) continue;
    most = share * known;
    along = vec2(-toMiddle.y, toMiddle.x) * sign(left) / max(away, 1.0);
  }
  blend = mix(blend, followed, smoothstep(6.0, 20.0, apart));
  return River(blend.x, blend.y, blend.z, apart > 13.0 ? along : here.along, here.open);
}

${junctions}
/** Signed distance to the edge of paved ground, positive on it. */
float pavedAt(vec2 at) { return (textureLod(uTerrain, (at - uOrigin) / uSize, 0.0).a * 255.0 - 128.0) * uUrbanScale; }

/** Everything that needs a screen derivative. It comes before any pixel is left out, or the next one's would be wrong. */
void locate() {
  p = vLocal;
  g = p + uNoiseOff;
  n60 = noises(g / 60.0);
  n95 = noises(g / 95.0);
  n260 = noises(g / 260.0);
  n650 = noises(g / 650.0);
  n1700 = noises(g / 1700.0);
  groundPixel = fwidth(p);
  grainLevel = max(0.0, log2(length(dFdx(g))));
  grain = grainAt(g / 1024.0);

  vec4 terrain = smoothTerrain(p);
  shore = (terrain.b * 255.0 - 128.0) * uSdScale + 22.0 * noise(g / 160.0);
  land = coverage(shore, max(fwidth(shore), 0.5));

  river = riverHere();
  h = fullHeight(p, heightOf(terrain), river);
  altitude = h / uMaxH;
  mat2 pixel = mat2(dFdx(p), dFdy(p));
  toGround = abs(determinant(pixel)) > 1e-6 ? inverse(transpose(pixel)) : mat2(0.0);
  rise = slopeOf(h);
  slope = length(rise);

  // Near the sea the banks turn ragged with sandbars. They grow into the water: on the old bank stand trees.
  bank = river.bank + (1.0 - smoothstep(MOUTH_FADE, 3.0 * MOUTH_FADE, shore)) * (0.10 * river.halfWidth + 6.0)
    * (0.7 + n95.y + 0.5 * n60.y);
  float bankPixel = pixelOf(bank);
  bool hasRiver = river.halfWidth > 0.5;
  water = hasRiver ? coverage(-bank, bankPixel) : 0.0;
  wetBank = hasRiver ? 1.0 - smoothstep(0.0, 5.0 + 0.15 * river.halfWidth, bank) : 0.0;
  if (!hasRiver) bank = 1e4;

  vec4 roadTexel = textureLod(uRoads, (p - uRoadOrigin) / uRoadSize, 0.0);
  toRoad = (2.0 * roadTexel.rg - 1.0) * ROAD_RANGE;
  // Of the offset, not of its length: that has a kink on the middle line, which would fray it.
  roadPixel = max(length(fwidth(toRoad)), 0.35);
  float halfWidth = roadTexel.b * 32.0;
  roadEdge = length(toRoad) - halfWidth;
  // Offsets run towards a road. Where they run apart, half way between two streets, a blend of them is no road.
  bool isRoad = halfWidth > 0.5 && slopeOf(toRoad.x).x + slopeOf(toRoad.y).y < 0.8;
  lined = smoothstep(0.75, 0.95, roadTexel.a);
  // A loop of one turn or none: a processor that draws skips nothing else.
  for (int near = halfWidth > 0.0 ? 1 : 0; near > 0; near--) {
    vec2 offset;
    float surface;
    if (!findJunction(offset, halfWidth, surface)) break;
    isRoad = true;
    toRoad = offset;
    roadEdge = length(toRoad) - halfWidth;
    roadPixel = max(dot(abs(normalize(toRoad + 1e-4)), groundPixel), 0.35);
    roadTexel.a = surface;
    // Nobody paints lines across a junction.
    lined = 0.0;
  }
  // Where a track grows thin, it is overgrown.
  road = isRoad ? coverage(-roadEdge, roadPixel) * smoothstep(1.0, 7.0, length(toRoad) - roadEdge) : 0.0;
  if (!isRoad) roadEdge = 1e4;
  asphalt = smoothstep(0.25, 0.45, roadTexel.a);

  pavedDistance = pavedAt(p);
  paved = coverage(pavedDistance, max(fwidth(pavedDistance), 0.5)) * smoothstep(30.0, 70.0, shore);
}

/** A landmass piece's mark for the texel round a point: 0 far off, 2 just past its cell, more on its own ground. */
float ownership(vec2 at) {
  ivec2 size = textureSize(uTerrain, 0);
  ivec2 texel = clamp(ivec2(floor((at - uOrigin) / uSize * vec2(size))), ivec2(0), size - 1);
  return texelFetch(uTerrain, texel, 0).a * 255.0;
}

/** How far a piece draws past its own texels: rounding opens no gap, and the neighbour's roads stay whole. */
const float OVERLAP = 3.0;

/** True where another piece, the cached tiles or a live copy draws this pixel. */
bool drawnElsewhere() {
  if (uOccl.x > 0.5 && (vH < uOccl.z || p.y < uOccl.y)) return true;
  if (uPeak.x == 1.0 && vH > uPeak.y) return true;
  if (uPeak.x == 2.0 && vHigh <= 0.0) return true;
  if (uOwned < 0.5) return false;
  float mark = ownership(p);
  bool isBeside = mark > 0.5 && mark < 2.5 && land == 1.0;
  for (int k = isBeside ? 0 : 4; k < 4; k++)
    if (ownership(p + OVERLAP * (2.0 * vec2(k & 1, k >> 1) - 1.0)) > 2.5) return false;
  return mark < 2.5;
}

/** Tears a soft border, so that tufts stand in the sand and stones in the grass. */
float torn(float mask, float by) {
  return smoothstep(0.2, 0.8, mask + 6.0 * mask * (1.0 - mask) * by);
}

/**
 * How much of the ground round here lies beside a river. Only the texels along its banks know of it: several of them,
 * read somewhat astray, round off their corners.
 */
float riverside() {
  vec2 texel = uSize / vec2(textureSize(uRiver, 0)), at = p + 0.5 * texel * (n95.xz + n60.yw);
  float beside = 0.0;
  int reads = desert > 0.0 ? 4 : 0;
  for (int k = 0; k < reads; k++)
    beside += 0.25 * min(1.0, 0.1 * riverAt(at + texel * (1.6 * vec2(k & 1, k >> 1) - 0.8)).halfWidth);
  return beside;
}

/** Decides what the ground is made of, by height, steepness, climate and season. */
void findMaterials() {
  tufts = grain.r - 0.5 + 0.3 * noises(g / 23.0).x;
  vec4 biome = textureLod(uBiome, (p - uOrigin) / uSize, 0.0);
  cold = biome.g;
  desert = smoothstep(0.25, 0.7, biome.r);
  oasis = desert * smoothstep(0.3, 0.7, riverside() + 0.3 * n260.x + 0.2 * n650.y);
  desert -= 0.9 * torn(oasis, -tufts);
  stony = desert * smoothstep(0.05, 0.5, n650.w + 0.5 * n1700.x + 0.2 * n95.z);
  // The grid knows a wood's border only coarsely: here it juts out and draws back.
  vec2 straying = 80.0 * n650.xy + 90.0 * n260.wx + 45.0 * n95.zw;
  woods = 1.0 - textureLod(uBiome, (p + straying - uOrigin) / uSize, 0.0).a;
  snowColour = vec3(0.82, 0.87, 0.94) * (0.95 + 0.05 * n60.w + 0.05 * n260.y + 0.22 * (grain.r - 0.5));

  sand = torn(1.0 - smoothstep(7.0, 12.0, h + 1.5 * n60.x), -tufts);
  // The floor of a canyon below the sea's level is no beach. One rule for a whole landmass: its pieces differ in depth.
  if (uOwned > 0.5 || uHLo < -1.0) sand *= 1.0 - smoothstep(400.0, 900.0, shore);

  forest = smoothstep(-0.1 - 0.25 * cold, 0.35, n1700.x + 0.2 * n95.x) * smoothstep(16.0, 30.0, h)
    * (1.0 - smoothstep(0.40 + 0.08 * cold, 0.55 + 0.08 * cold, altitude)) * (1.0 - desert);
  forest = torn(max(forest, smoothstep(0.05, 0.6, woods)), -tufts);
  scrub = max(smoothstep(0.42, 0.56, altitude + 0.04 * n95.x), 0.5 * desert * smoothstep(0.15, 0.75, 0.5 * n260.y + 0.35 * n95.x + 0.25 * n60.x + 1.1 * (grain.r - 0.4)));
  float steep = smoothstep(0.38, 0.62, slope + 0.08 * n60.x);
  rock = torn(max(smoothstep(0.55, 0.68, altitude + 0.06 * n95.x), steep), grain.g - 0.5 + 0.3 * n60.y);

  float snowLine = 0.74 - 0.17 * cold - 0.07 * uSpring;
  snow = smoothstep(snowLine, snowLine + 0.05, altitude + 0.035 * n95.x + 0.02 * n60.x)
    * (1.0 - smoothstep(0.55, 0.95, slope)) * (1.0 - smoothstep(0.4, 0.55, desert + 0.2 * n260.z + 0.1 * n95.x));

  // The mountain wall: woods climb its snowy slopes; above the tree line there is stone, its southern faces nearly bare.
  if (uTreeTop > 0.0) {
    float stone = smoothstep(uTreeTop - 12.0, uTreeTop + 18.0, h + 16.0 * n95.x + 6.0 * n60.x);
    float southern = smoothstep(0.02, 0.30, -rise.y + 0.06 * n60.x);
    float climbing = smoothstep(0.42, 0.5, altitude) * smoothstep(-0.2, 0.3, n1700.x + 0.2 * n95.x) * (1.0 - smoothstep(0.45, 0.75, slope));
    forest = (1.0 - stone) * max(forest, climbing);
    rock = max(steep, stone);
    snow *= 1.0 - stone * mix(0.45 + 0.3 * smoothstep(0.3, 0.6, slope), 0.92, southern);
    snow *= 1.0 - 0.35 * forest * (1.0 - stone);
  }
  // Winter lies nearly everywhere, thinner on steep ground, with a few patches swept by the wind.
  snowCover = uWinter * (1.0 - smoothstep(0.32, 0.62, slope + 0.10 * n60.x))
    * mix(0.35, 1.0, smoothstep(-0.7, -0.2, n260.w + 0.5 * n95.y));
}
`;
