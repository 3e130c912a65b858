/**
 * The point of ground that the fragment program colours, worked out once for all layers: where the shore, the river,
 * the road and the paving run, how steep it is, and what grows or lies there.
 */

import { junctions } from "./junctions.js";

export const groundPoint = /* glsl */ `
uniform sampler2D uRelief;
in vec2 vLocal;
in float vH, vHigh;
out vec4 finalColor;

/** The point in the piece's own units, and where noise is read for it. */
vec2 p, g;
/** Signed distance to the shore (positive on land), and how much of the pixel is land. */
float shore, land;
/** Height, its crags' share of it, the same height as a share of the cap, and how steep the rock is. */
float h, crag, altitude, slope;
/** How the land at large rises east and south. */
vec2 rise;
/** -1 in a gully or at a wall's foot to 1 on a rib, and the light: 1 on level ground in the sun. */
float rib, light;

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

/** Climate and season masks, each 0 to 1. Steppe surrounds the deserts. On a canyon's floor, below the snow, the winter is mild. */
float cold, steppe, desert, woods, mild, winter;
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

/**
 * What the patch's sheet says of the pixel. On a peak's far side a row of pixels is long: the mean over it, or a gully
 * there would be a dotted line.
 */
vec4 reliefHere() {
  vec2 row = dFdy(p);
  if (uPeak.x != 2.0 || groundPixel.y < 3.0 * groundPixel.x) return textureLod(uRelief, inSheet(p), 0.0);
  vec4 sum = vec4(0.0);
  for (float k = -1.0; k < 2.0; k++) sum += textureLod(uRelief, inSheet(p + 0.33 * k * row), 0.0);
  return sum / 3.0;
}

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
  vec4 sheet = reliefHere();
  float smoothHeight = heightOf(terrain);
  crag = sheet.x;
  h = smoothHeight + crag;
  rib = sheet.y;
  light = sheet.z;
  slope = sheet.w;
  altitude = h / uMaxH;
  mat2 pixel = mat2(dFdx(p), dFdy(p));
  toGround = abs(determinant(pixel)) > 1e-6 ? inverse(transpose(pixel)) : mat2(0.0);
  rise = slopeOf(smoothHeight);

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
  junctionAcross = vec2(0.0);
  Meeting meeting;
  bool isMeeting = findMeeting(meeting);
  if (isMeeting) {
    isRoad = meeting.edge < 60.0;
    toRoad = meeting.offset;
    roadEdge = meeting.edge;
    roadPixel = max(dot(abs(normalize(toRoad + 1e-4)), groundPixel), 0.35);
    roadTexel.a = meeting.surface;
    lined = smoothstep(0.75, 0.95, meeting.surface) * meeting.marked;
  }
  // Where a track grows thin, it is overgrown.
  road = isRoad ? coverage(-roadEdge, roadPixel) * (isMeeting ? 1.0 : smoothstep(1.0, 7.0, length(toRoad) - roadEdge)) : 0.0;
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
`;
