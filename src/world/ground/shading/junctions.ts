/** Where roads meet: the texels around know different ones there, and a blend of their offsets leads to none of them. */

import { JUNCTION_CELL, JUNCTION_REACH } from "../../../terrain/roads/junctions.js";

export const junctions = /* glsl */ `
/** Points this near to a line lie on it; a texel nearer to its road than the second cannot tell the direction. */
const float ON_LINE = 4.0, TELLS = 6.0;

/** 1 in the first of the largest components. */
vec4 largest(vec4 of) {
  vec4 is = vec4(equal(of, vec4(max(max(of.x, of.y), max(of.z, of.w)))));
  return vec4(is.x, is.y * (1.0 - is.x), is.z * (1.0 - max(is.x, is.y)), is.w * (1.0 - max(max(is.x, is.y), is.z)));
}

/**
 * Finds the two roads that the four texels around know, and measures the point against each. False where there is only
 * one. Every vec4 holds a value for each texel: a road's point nearest to it, the way across the road, and so on.
 */
bool findJunction(out vec2 offset, out float halfWidth, out float surface) {
  ivec2 size = textureSize(uRoads, 0), corner = ivec2(floor((p - uRoadOrigin) / uRoadSize * vec2(size) - 0.5));
  ivec2 low = clamp(corner, ivec2(0), size - 1), high = clamp(corner + 1, ivec2(0), size - 1);
  mat4 known = transpose(mat4(
    texelFetch(uRoads, low, 0), texelFetch(uRoads, ivec2(high.x, low.y), 0),
    texelFetch(uRoads, ivec2(low.x, high.y), 0), texelFetch(uRoads, high, 0)));
  vec2 texel = uRoadSize / vec2(size), near = uRoadOrigin + (vec2(low) + 0.5) * texel - p, far = uRoadOrigin + (vec2(high) + 0.5) * texel - p;
  // All places are counted from the point.
  vec4 texelX = vec4(near.x, far.x, near.x, far.x), texelY = vec4(near.y, near.y, far.y, far.y);
  vec4 wayX = (2.0 * known[0] - 1.0) * ROAD_RANGE, wayY = (2.0 * known[1] - 1.0) * ROAD_RANGE;
  vec4 x = texelX + wayX, y = texelY + wayY, isNear = step(0.5 / 32.0, known[2]);
  vec4 away = sqrt(wayX * wayX + wayY * wayY), acrossX = wayX / max(away, 1e-3), acrossY = wayY / max(away, 1e-3);

  // The farthest texel knows its road's direction best.
  vec4 first = largest(isNear * (away + 1.0));
  vec2 at = vec2(dot(first, x), dot(first, y)), across = vec2(dot(first, acrossX), dot(first, acrossY));
  vec4 off = abs((x - at.x) * across.x + (y - at.y) * across.y);
  // Roads mostly cross squarely.
  vec4 tells = step(TELLS, away);
  acrossX = mix(vec4(-across.y), acrossX, tells);
  acrossY = mix(vec4(across.x), acrossY, tells);
  vec4 back = abs((x - at.x) * acrossX + (y - at.y) * acrossY);
  // A texel that cannot tell may belong to the same road round a bend: then its place lies more along than aside.
  vec4 bend = 0.7 * (1.0 - tells) * sqrt((x - at.x) * (x - at.x) + (y - at.y) * (y - at.y));
  // Neither merely ends on the other's line, as it would at a bend or a dead end.
  vec4 isOther = isNear * step(max(max(vec4(ON_LINE), 0.4 * away), bend), off) * step(max(ON_LINE, 0.3 * dot(first, away)), back)
    * step(0.35, abs(acrossY * across.x - acrossX * across.y));
  if (dot(isOther, vec4(1.0)) == 0.0) return false;
  vec4 second = largest(isOther * (away + 1.0));
  vec2 otherAt = vec2(dot(second, x), dot(second, y)), otherAcross = vec2(dot(second, acrossX), dot(second, acrossY));

  // A road that ends at the other one is known to no texel beyond it.
  float toFirst = dot(at, across), toSecond = dot(otherAt, otherAcross);
  vec4 otherOff = abs((x - otherAt.x) * otherAcross.x + (y - otherAt.y) * otherAcross.y);
  vec4 side = (texelX - at.x) * across.x + (texelY - at.y) * across.y;
  vec4 otherSide = (texelX - otherAt.x) * otherAcross.x + (texelY - otherAt.y) * otherAcross.y;
  bool seesFirst = dot(isNear * step(off, vec4(ON_LINE)), step(otherSide * toSecond, vec4(0.0))) > 0.0;
  bool seesSecond = dot(isNear * step(otherOff, vec4(ON_LINE)), step(side * toFirst, vec4(0.0))) > 0.0;
  vec4 halfWidths = known[2] * 32.0;
  bool isFirst = abs(toFirst) - dot(first, halfWidths) < abs(toSecond) - dot(second, halfWidths);
  if (seesFirst != seesSecond) isFirst = seesFirst;
  vec4 nearest = isFirst ? first : second;
  offset = isFirst ? toFirst * across : toSecond * otherAcross;
  halfWidth = dot(nearest, halfWidths);
  surface = dot(nearest, known[3]);
  return true;
}

/** Side of the squares in which junctions are looked up, world units. */
const float JUNCTION_CELL = ${JUNCTION_CELL.toFixed(1)};
/** How deep the point lies in a junction's reach; what has been dropped keeps a small one's place. */
float outsideOf(vec4 place) { return distance(p, place.xy) - max(place.z, ${JUNCTION_REACH.toFixed(1)}); }
/** The way across the nearest road, where a junction's list knows it. */
vec2 junctionAcross;

struct Meeting {
  /** Way to the middle of the nearest road, signed distance to the kerb, surface, and how far its lines show. */
  vec2 offset;
  float edge, surface, marked;
};

/** Measures a listed junction's roads from their own segments, its corners rounded; false away from all of them. */
bool findMeeting(out Meeting meeting) {
  ivec2 cells = textureSize(uJunctionCells, 0), cell = ivec2(floor((p - uRoadOrigin) / JUNCTION_CELL));
  if (any(lessThan(cell, ivec2(0))) || any(greaterThanEqual(cell, cells))) return false;
  vec4 bytes = floor(texelFetch(uJunctionCells, cell, 0) * 255.0 + 0.5);
  int row = int(bytes.r + 256.0 * bytes.g) - 1, second = int(bytes.b + 256.0 * bytes.a) - 1;
  if (row < 0) return false;
  vec4 place = texelFetch(uJunctions, ivec2(0, row), 0);
  if (second >= 0) {
    vec4 other = texelFetch(uJunctions, ivec2(0, second), 0);
    if (outsideOf(other) < outsideOf(place)) { place = other; row = second; }
  }
  float away = distance(p, place.xy), nearest = 1e4, road = -1.0, beside = 1e4;
  if (away > place.z) return false;
  meeting = Meeting(vec2(1e3), 1e4, 0.0, 0.0);
  for (int i = 0; i < int(place.w); i++) {
    vec4 ends = texelFetch(uJunctions, ivec2(1 + 2 * i, row), 0), kind = texelFetch(uJunctions, ivec2(2 + 2 * i, row), 0);
    vec2 along = ends.zw - ends.xy, from = p - ends.xy;
    vec2 to = along * clamp(dot(from, along) / max(dot(along, along), 1e-3), 0.0, 1.0) - from;
    float edge = length(to) - kind.x;
    if (edge >= nearest) {
      if (kind.z != road) beside = min(beside, edge);
      continue;
    }
    if (kind.z != road) beside = nearest;
    nearest = edge;
    road = kind.z;
    meeting.offset = to;
    meeting.surface = kind.y;
    junctionAcross = normalize(vec2(-along.y, along.x) + 1e-4);
  }
  // Between two roads the kerb runs in a curve.
  float round = 15.0 * (1.0 - smoothstep(0.75 * place.z, place.z, away)), blend = max(round - abs(nearest - beside), 0.0);
  meeting.edge = nearest - (round > 0.0 ? blend * blend / (4.0 * round) : 0.0);
  meeting.marked = smoothstep(1.0, 5.0, beside);
  return true;
}
`;
