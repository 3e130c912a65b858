/**
 * What all programs of the ground share: the piece's grids, its numbers, and the noise. The grids are coarse, a texel is
 * 40 to 120 world units: what is finer is worked out once for each patch (`rock.ts`).
 */

import { TERRAIN_FORESHORTEN, TERRAIN_LIFT } from "../../../core/constants.js";
import { MOUTH_FADE, RIVER_HW_MAX, RIVER_RANGE } from "../../../landscape/rivers/river.js";
import { ROAD_RANGE } from "../../../terrain/scales.js";

export const relief = /* glsl */ `
precision highp float;
precision highp int;
precision highp sampler2D;

#define FORESHORTEN ${TERRAIN_FORESHORTEN.toFixed(6)}
#define LIFT ${TERRAIN_LIFT.toFixed(6)}
#define RIVER_RANGE ${RIVER_RANGE.toFixed(1)}
#define RIVER_HW_MAX ${RIVER_HW_MAX.toFixed(1)}
#define MOUTH_FADE ${MOUTH_FADE.toFixed(1)}
#define ROAD_RANGE ${ROAD_RANGE.toFixed(1)}

// The piece's grids. Every channel carries data, alpha too.
uniform sampler2D uTerrain, uRiver, uRoads, uBiome;
/** Where roads meet: each square's nodes, and each node's road segments. */
uniform sampler2D uJunctionCells, uJunctions;
/** How each parish's fields lie, and which one the first texel tells of. */
uniform sampler2D uParishes;
uniform vec2 uParishFrom;
/** Repeated for ever: the ground's grain (light on turf, light on stone, foam), and four fields of noise. */
uniform sampler2D uGrain, uNoise;
/** The corner and the extent of the grid and of the road texture, in the piece's own world units. */
uniform vec2 uOrigin, uSize, uRoadOrigin, uRoadSize;
/** A texel's side, world units; the patch at hand: its corner and its side in texels. */
uniform float uTexel;
uniform vec3 uPatch;
/** Added to positions wherever noise is read, so that the pieces of a landmass join. */
uniform vec2 uNoiseOff;
uniform float uSeed;
uniform float uMaxH, uHLo, uHHi, uTreeTop, uSdScale, uFringe, uUrbanScale, uOwned;
uniform float uAutumn, uWinter, uSpring;
uniform vec3 uUrbanGrid0, uUrbanGrid1, uUrbanGrid2, uUrbanGrid3;
uniform vec3 uSun;
/** Occlusion copies: on, the line north of which nothing is drawn, the least height drawn. */
uniform vec3 uOccl;
/** Peaks: 1 the cached ground without them or 2 a live copy of them, the height where they start, their parallax. */
uniform vec3 uPeak;
/** The view's middle, from which live peaks lean away. */
uniform vec2 uView;
/** 0 land and shallows together, 1 the shallows alone, 2 the land alone. */
uniform float uLayer;

/** Two numbers from -1 to 1 for a lattice point. Without a sine they are the same on every graphics card. */
vec2 hash(vec2 cell) {
  vec3 q = fract((cell.xyx + uSeed) * vec3(0.1031, 0.1030, 0.0973));
  q += dot(q, q.yzx + 33.33);
  return fract((q.xx + q.yz) * q.zy) * 2.0 - 1.0;
}

/** Gradient noise, about -1 to 1, for what must be smooth: heights and shores. */
float noise(vec2 at) {
  vec2 i = floor(at), f = at - i, fade = f * f * f * (f * (f * 6.0 - 15.0) + 10.0);
  float a = dot(hash(i), f), b = dot(hash(i + vec2(1, 0)), f - vec2(1, 0));
  float c = dot(hash(i + vec2(0, 1)), f - vec2(0, 1)), d = dot(hash(i + 1.0), f - 1.0);
  return 1.4 * mix(mix(a, b, fade.x), mix(c, d, fade.x), fade.y);
}

/** Four noises at once, ready made: a program that worked out all of its noise would be too long to run fast. */
vec4 noises(vec2 at) { return 2.0 * textureLod(uNoise, at / 32.0 + uSeed * vec2(0.137, 0.071), 0.0) - 1.0; }

/** A grid through a cubic B-spline (four bilinear reads), so that none of its texels shows. */
vec4 spline(sampler2D grid, vec2 at) {
  vec2 size = vec2(textureSize(grid, 0));
  at -= 0.5;
  vec2 i = floor(at), f = at - i, g = 1.0 - f;
  vec2 w0 = g * g * g / 6.0, w3 = f * f * f / 6.0, w1 = (4.0 - 3.0 * f * f * (2.0 - f)) / 6.0, w2 = 1.0 - w0 - w1 - w3;
  vec2 s0 = w0 + w1, s1 = w2 + w3;
  vec2 a = (i - 0.5 + w1 / s0) / size, b = (i + 1.5 + w3 / s1) / size;
  return s0.y * (s0.x * textureLod(grid, a, 0.0) + s1.x * textureLod(grid, vec2(b.x, a.y), 0.0))
    + s1.y * (s0.x * textureLod(grid, vec2(a.x, b.y), 0.0) + s1.x * textureLod(grid, b, 0.0));
}

vec4 smoothTerrain(vec2 p) { return spline(uTerrain, (p - uOrigin) / uTexel); }

float heightOf(vec4 terrain) {
  return uHLo + (256.0 * terrain.r + terrain.g) * (255.0 / 65535.0) * (uHHi - uHLo);
}

/** Whether a canyon runs through the piece. Its neighbours' rivers lie a little below the sea, too. */
bool hasCanyon() { return uHLo < -100.0; }

float gridHeight(vec2 p) { return heightOf(textureLod(uTerrain, (p - uOrigin) / uSize, 0.0)); }

struct River {
  /** Distance to the bank (negative in the water) and to the middle; they mean nothing where the half width is below 0.5. */
  float bank, middle, halfWidth;
  /** The way it runs, and how much of it is open water in the ice. */
  vec2 along;
  float open;
};

River riverAt(vec2 p) {
  vec4 texel = textureLod(uRiver, (p - uOrigin) / uSize, 0.0);
  vec2 offset = (2.0 * texel.rg - 1.0) * RIVER_RANGE;
  float middle = length(offset), halfWidth = texel.b * RIVER_HW_MAX;
  vec2 along = middle > 0.01 ? vec2(-offset.y, offset.x) / middle : vec2(1, 0);
  return River(middle - halfWidth, middle, halfWidth, along, texel.a);
}
`;
