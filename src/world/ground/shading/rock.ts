/**
 * The rock on the large forms, some 7 units apart: what is finer than the piece's grid. Hills roll, mountains have crags,
 * ribs and gullies run down every steep slope, and a canyon has its sheer walls and its towers.
 */

import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";

/** Towers that can reach into one patch. */
export const MOST_TOWERS = 6;
/** Stretches of roads that a patch's crags keep clear of, and how far off they rise freely, world units. */
export const MOST_HIGH_ROADS = 64;
export const HIGH_ROAD_ROOM = 150;

const crags = /* glsl */ `
#define HIGH_ROAD_ROOM ${HIGH_ROAD_ROOM.toFixed(1)}
/** Without the kink at 0, which would draw a scratch along every ridge. */
float softAbs(float x) { return sqrt(x * x + 0.003); }

/** Stretches of roads through the mountains: both ends; after the last one nothing. */
uniform vec4 uHighRoads[${MOST_HIGH_ROADS}];

/** How freely crags may rise at p, 0 to 1: what drives on a road or stands in a town knows the grid's heights alone. */
float openCountry(vec2 p) {
  float nearest = HIGH_ROAD_ROOM;
  for (int k = 0; k < ${MOST_HIGH_ROADS} && uHighRoads[k] != vec4(0.0); k++) {
    vec2 along = uHighRoads[k].zw - uHighRoads[k].xy, off = p - uHighRoads[k].xy;
    nearest = min(nearest, length(off - along * clamp(dot(off, along) / dot(along, along), 0.0, 1.0)));
  }
  float paving = (128.0 - 255.0 * textureLod(uTerrain, (p - uOrigin) / uSize, 0.0).a) * uUrbanScale;
  return smoothstep(20.0, HIGH_ROAD_ROOM, nearest) * smoothstep(0.0, 100.0, paving);
}

/** Crags and rolls on the grid's smooth height. Beaches and river valleys stay flat. */
float craggedHeight(vec2 p, float smoothHeight, River river) {
  vec2 g = p + uNoiseOff;
  float h = smoothHeight, rough = smoothstep(8.0, 30.0, h);
  if (rough > 0.0) {
    float mountain = smoothstep(0.08, 0.6, h / uMaxH);
    float detail = (0.7 * noise(g / 150.0) + 0.3 * noise(g / 60.0)) * (3.0 + 2.0 * mountain);
    if (mountain > 0.0) {
      vec2 q = g / 900.0 + 0.55 * vec2(noise(g / 1700.0 + 3.0), noise(g / 1700.0 - 7.0));
      float ridge = 1.0 - softAbs(noise(q));
      float spur = 1.0 - softAbs(noise(2.37 * vec2(0.8 * q.x + 0.6 * q.y, 0.8 * q.y - 0.6 * q.x) + 5.0));
      detail += 85.0 * mountain * openCountry(p) * (0.65 * ridge * ridge + 0.35 * spur * spur - 0.42);
    }
    float valley = river.halfWidth > 0.5 ? mix(0.06, 1.0, smoothstep(0.0, 140.0, river.bank)) : 1.0;
    h += detail * rough * valley;
  }
  float knee = 0.85 * uMaxH, room = 0.97 * uMaxH - knee;
  // Where a mountain wall rises above the cap, no piece of the land has one.
  if (uTreeTop == 0.0 && h > knee) h = knee + room * (1.0 - exp((knee - h) / room));
  return max(h, uHLo);
}
`;

const ribs = /* glsl */ `
/**
 * Waves across the fall line, one to a cell of this width: how far out the point stands, -1 to 1, and its rise. The softer,
 * the rounder they are.
 */
vec3 ribsAt(vec2 at, vec2 down, float width, float soft) {
  vec2 across = vec2(-down.y, down.x), q = at / width, home = floor(q), within = q - home, sum = vec2(0.0);
  for (int k = 0; k < 9; k++) {
    vec2 cell = vec2(k % 3 - 1, k / 3 - 1), off = within - cell - 0.5 - 0.35 * hash(home + cell);
    float weight = max(0.0, 1.0 - dot(off, off) / 1.3), phase = 6.2832 * dot(off, across);
    sum += weight * weight * vec2(cos(phase), sin(phase));
  }
  sum /= max(length(sum), 0.4);
  return vec3(sum.x, -across * sum.y / sqrt(sum.y * sum.y + soft));
}

/**
 * Ribs and gullies for light and material: how far out, and the rise. Each of three sets follows the fall line as the
 * ones before have bent it, so gullies branch.
 */
vec3 ribsOn(vec2 g, vec2 broad, float h) {
  bool isWall = uTreeTop > 0.0;
  // The wall's own faces begin above its woods.
  float face = isWall ? smoothstep(320.0, 460.0, h) : 0.0, altitude = h / uMaxH;
  float high = isWall ? smoothstep(0.36, 0.56, altitude) : smoothstep(0.30, 0.50, altitude);
  float strength = high * mix(0.9, 1.0, face) * smoothstep(0.04, 0.55, length(broad));
  if (strength <= 0.0) return vec3(0.0);
  vec4 bends = noises(g / 650.0);
  vec2 fall = broad + 0.05 * bends.xy, astray = 30.0 * noises(g / 260.0).xy + 9.0 * noises(g / 60.0).xy;
  // A range's even slopes would have sharp ribs dead straight: their shade would break off as if cut with a knife.
  if (!isWall) astray = 1.7 * astray + 140.0 * bends.zw;
  float width = isWall ? 900.0 : 520.0, share = isWall ? mix(0.1, 0.62, face) : 0.62, next = 0.45, soft = isWall ? 0.06 : 0.5;
  vec3 all = vec3(0.0);
  for (int k = 0; k < 3; k++) {
    vec3 wave = share * ribsAt(g + 31.0 * float(k) + astray, -normalize(fall + 1e-5), width, soft);
    all += vec3(wave.x / 1.39, strength * wave.yz);
    fall += 1.2 * strength * wave.yz;
    width *= 0.42;
    soft = max(0.06, 0.5 * soft);
    share = next;
    next *= 0.72;
  }
  return all;
}
`;

const canyon = /* glsl */ `
/** Two vectors for each tower that reaches into the patch: place, radius and a number of its own; its foot and its top. */
uniform vec4 uTowers[${2 * MOST_TOWERS}];

/** Above 1 on a tower's top, most along its edge: bare rock, since a meadow up there would pass for the floor behind it. */
float cap = 0.0;

vec2 twoNoises(vec2 at) { return vec2(noise(at), noise(at + vec2(31.3, 17.9))); }

/** The blunt cone that the grid has in a tower's place, as a share of its height: a texel or so has blurred it. */
float coneOf(vec2 p, vec4 tower) {
  float blur = 110.0 / tower.z;
  return 1.0 - smoothstep(0.72 - blur, 1.0 + blur, distance(p, tower.xy) / tower.z);
}

/** Several columns that lean on one another, on a cone of scree, in place of the grid's cone. */
float withTower(vec2 p, float below, float cone, vec4 tower, vec2 heights) {
  vec2 off = (p - tower.xy) / tower.z;
  float plain = length(off), foot = heights.x, high = heights.y - foot;
  if (tower.z <= 0.0 || plain > 2.0 + 160.0 / tower.z) return below;
  vec2 g = p + uNoiseOff;
  off += 0.13 * twoNoises(g / 120.0) + 0.05 * twoNoises(g / 41.0);
  float best = 0.0, edge = 0.0;
  for (int k = 0; k < 7; k++) {
    vec2 own = 0.5 + 0.5 * hash(vec2(3.0 * float(k), floor(90.0 * tower.w)));
    float turn = 1.0472 * (float(k) + 0.7 * own.x) + 6.0 * tower.w;
    vec2 at = k == 0 ? vec2(0.0) : (0.45 + 0.30 * own.y) * vec2(cos(turn), sin(turn));
    // None is so thin that its sides would fray.
    float radius = k == 0 ? 0.66 : max(0.27 + 0.20 * own.x, 72.0 / tower.z), top = k == 0 ? 1.0 : 0.30 + 0.62 * own.y;
    float away = length(off - at) / radius, column = top * (1.0 - smoothstep(0.70, 1.14, away)) - 0.03 * away;
    if (column > best) edge = away;
    best = max(best, column);
  }
  // What else stands there stays.
  float level = max(below - high * cone, min(below, foot));
  float away = length(off) + 0.15 * noise(g / 90.0);
  float scree = mix(level, foot, 1.0 - smoothstep(1.2, 1.75, away)) + 0.30 * high * (1.0 - smoothstep(0.55, 1.75, away));
  float ground = max(level, scree), column = foot + high * best;
  if (best <= 0.0 || column <= ground) return ground;
  cap = mix(1.5, 3.0, smoothstep(0.3, 0.8, edge));
  return column;
}

/** Ribs and gullies in sheer walls, and the towers. Level ground stays as it is. */
float canyonHeight(vec2 p, float h) {
  vec2 g = p + uNoiseOff;
  const vec2 e = vec2(60, 0);
  float steep = length(vec2(gridHeight(p + e) - gridHeight(p - e), gridHeight(p + e.yx) - gridHeight(p - e.yx))) / 120.0;
  float wall = smoothstep(0.3, 1.0, steep);
  vec2 from = p;
  if (wall > 0.0) {
    // Gullies are sharp, the ribs between them round.
    from += 90.0 * twoNoises(g / 430.0) + 62.0 * (abs(twoNoises(g / 230.0)) - 0.25) + 17.0 * (abs(twoNoises(g / 80.0)) - 0.25);
    h = mix(h, heightOf(smoothTerrain(from)), wall);
  }
  for (int k = 0; k < ${2 * MOST_TOWERS}; k += 2) {
    // Both heights hold the cone, each as it is in its own place: what were left of it would stand there as horns.
    float cone = mix(coneOf(p, uTowers[k]), coneOf(from, uTowers[k]), wall);
    h = withTower(p, h, cone, uTowers[k], uTowers[k + 1].xy);
  }
  return h;
}
`;

export const rock = /* glsl */ `#version 300 es
${relief}
${patchPlaces}
uniform sampler2D uForms;
out vec4 rock;
${crags}
${ribs}
${canyon}
void main() {
  vec2 share = (gl_FragCoord.xy - 0.5 - SHEET_MARGIN - 1.0) / ROCK_CELLS, p = fromPatch(share);
  float grid = heightOf(smoothTerrain(p)), h = craggedHeight(p, grid, riverAt(p));
  if (hasCanyon()) h = canyonHeight(p, h);
  vec2 broad = spline(uForms, share * FORM_CELLS + FORM_MARGIN + 0.5).xy;
  // Small numbers keep their fractions in half a float: the grid's height is added where this is read.
  rock = vec4(h - grid, ribsOn(p + uNoiseOff, broad, h));
  rock.y = max(rock.y, cap);
}`;
