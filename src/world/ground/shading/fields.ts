/**
 * Farmland round the settlements, as it grows: blocks between lanes and hedges, each worked as a whole and parted into
 * strips. Towards the wild land only pastures are left, and round the towns lie gardens.
 */

export const fields = /* glsl */ `
const float SQRT_HALF = 0.70710678, BAND = 430.0, COLUMN = 640.0;

/** The same numbers as farm-layout.ts. */
float farmHash(float x, float y, uint salt) {
  uint h = uint(int(x)) * 0x9E3779B1u ^ uint(int(y)) * 0x85EBCA77u ^ salt * 0xC2B2AE3Du;
  h = (h ^ (h >> 15)) * 0x2C1B3C6Du;
  h = (h ^ (h >> 12)) * 0x297A2D39u;
  return float((h ^ (h >> 15)) >> 8) / 16777216.0;
}
float bandLine(float band) { return (band + 0.4 * farmHash(0.0, band, 1u)) * BAND; }
float columnLine(float column, float band) { return (column + 0.55 * farmHash(column, band, 2u)) * COLUMN; }

vec2 farmBend(vec2 at) {
  return vec2(64.0 * sin(at.y / 1150.0 + 0.7) + 24.0 * sin(at.y / 430.0), 58.0 * sin(at.x / 1310.0 + 2.0) + 20.0 * sin(at.x / 390.0 + 1.0));
}
/** Farm units to the piece's own, and how much of it is claimed as farmland. */
float claimAt(vec2 farm) {
  vec2 at = farm - farmBend(farm);
  at = vec2(at.x - at.y, at.x + at.y) * SQRT_HALF - uNoiseOff;
  return textureLod(uBiome, (at - uOrigin) / uSize, 0.0).b;
}

vec3 cropColour(float kind) {
  if (uWinter > 0.5) return mix(snowColour, vec3(0.36, 0.29, 0.23), kind < 0.3 ? 0.30 : kind < 0.5 ? 0.12 : 0.04);
  if (uAutumn > 0.5) return kind < 0.22 ? vec3(0.36, 0.39, 0.20) : kind < 0.44 ? vec3(0.44, 0.42, 0.23) : kind < 0.70 ? vec3(0.60, 0.52, 0.33) : kind < 0.86 ? vec3(0.52, 0.44, 0.27) : vec3(0.37, 0.28, 0.20);
  if (uSpring > 0.5) return kind < 0.30 ? vec3(0.31, 0.47, 0.17) : kind < 0.58 ? vec3(0.38, 0.52, 0.21) : kind < 0.72 ? vec3(0.70, 0.65, 0.20) : kind < 0.86 ? vec3(0.46, 0.55, 0.27) : vec3(0.42, 0.33, 0.23);
  return kind < 0.20 ? vec3(0.27, 0.39, 0.16) : kind < 0.42 ? vec3(0.34, 0.44, 0.19) : kind < 0.58 ? vec3(0.47, 0.49, 0.26) : kind < 0.76 ? vec3(0.63, 0.56, 0.34) : kind < 0.90 ? vec3(0.57, 0.49, 0.30) : vec3(0.44, 0.35, 0.25);
}

const vec3 HEDGE = vec3(0.14, 0.24, 0.09);
vec3 hedgeColour() {
  vec3 colour = uAutumn > 0.5 ? mix(HEDGE, vec3(0.42, 0.30, 0.10), smoothstep(-0.2, 0.5, n60.z)) : HEDGE;
  return mix(colour, vec3(0.30, 0.26, 0.22), uWinter) * (0.45 + 1.1 * grain.r);
}

vec3 layFarms(vec3 ground) {
  field = 0.0;
  // Read somewhat astray: the texture's squares would show where the land grows too steep.
  float claim = textureLod(uBiome, (p + 75.0 * n95.xz + 45.0 * n60.yw - uOrigin) / uSize, 0.0).b;
  if (claim < 0.01) return ground;
  vec2 at = vec2(g.x + g.y, g.y - g.x) * SQRT_HALF;
  at += farmBend(at);

  float band = floor(at.y / BAND);
  if (at.y < bandLine(band)) band -= 1.0;
  float top = bandLine(band), bottom = bandLine(band + 1.0);
  float column = floor(at.x / COLUMN);
  if (at.x < columnLine(column, band)) column -= 1.0;
  float left = columnLine(column, band), right = columnLine(column + 1.0, band);
  vec2 corner = vec2(left, top), size = vec2(right, bottom) - corner, place = at - corner;

  // A block is worked as a whole, or not at all.
  float worked = claimAt(corner + 0.5 * size) - 0.10 - 0.22 * farmHash(column, band, 5u);
  // What lies in its way leaves a natural border: woods, water, slopes, and the gardens of a town.
  float room = min(min((claim - 0.03) / 0.05, min((bank - 16.0) / 14.0, (0.30 - woods) / 0.12)), min((shore - 190.0) / 40.0, (-pavedDistance - 12.0) / 4.0));
  room = min(room + 0.8 * tufts + 0.3 * n60.x, (0.20 - slope) / 0.06 + 0.5 * n60.x);
  field = clamp(room, 0.0, 1.0) * step(0.0, worked) * (1.0 - rock) * (1.0 - snow) * (1.0 - sand);
  if (field <= 0.0) return ground;

  // Strips along the block's longer side, some of them cut once across.
  float order = farmHash(column, band, 6u);
  bool isAlong = size.x * (0.75 + 0.5 * order) > size.y;
  vec2 q = isAlong ? place : place.yx, extent = isAlong ? size : size.yx;
  float strips = floor(extent.y / (105.0 + 110.0 * farmHash(column, band, 7u)) + 0.6);
  strips = max(strips, 1.0);
  float strip = clamp(floor(q.y / extent.y * strips), 0.0, strips - 1.0);
  float low = strip == 0.0 ? 0.0 : (strip + 0.5 * farmHash(8.0 * column + strip, band, 8u) - 0.25) / strips * extent.y;
  if (q.y < low) { strip -= 1.0; low = strip <= 0.0 ? 0.0 : (strip + 0.5 * farmHash(8.0 * column + strip, band, 8u) - 0.25) / strips * extent.y; }
  float next = strip + 1.0;
  float high = next >= strips ? extent.y : (next + 0.5 * farmHash(8.0 * column + next, band, 8u) - 0.25) / strips * extent.y;
  if (q.y > high) { strip = next; low = high; next += 1.0; high = next >= strips ? extent.y : (next + 0.5 * farmHash(8.0 * column + next, band, 8u) - 0.25) / strips * extent.y; }
  float cut = extent.x * (0.28 + 0.44 * farmHash(8.0 * column + strip, band, 9u));
  bool isCut = farmHash(8.0 * column + strip, band, 10u) < 0.55;
  float part = isCut && q.x > cut ? 1.0 : 0.0;
  float kind = farmHash(16.0 * column + 2.0 * strip + part, band, 11u), luck = farmHash(16.0 * column + 2.0 * strip + part, band, 12u);
  // Neighbours grow much the same; at the farmland's end there is only grass.
  kind = fract(0.62 * kind + 0.55 * farmHash(column, band, 13u));
  bool isPasture = worked < 0.14 || luck < 0.24;

  float inner = min(q.y - low, high - q.y);
  if (isCut) inner = min(inner, abs(q.x - cut));
  vec4 toSides = vec4(place, size - place);
  float outer = min(min(toSides.x, toSides.y), min(toSides.z, toSides.w));
  float edge = min(inner, outer);

  float along = isAlong ? at.x : at.y, across = isAlong ? at.y : at.x;
  vec3 crop = cropColour(kind) * (0.95 + 0.10 * luck) * (0.74 + 0.52 * grain.r);
  // Damp and dry patches run through the crops, and the tractor's wheels every so often.
  crop *= 1.0 + 0.10 * n95.x + 0.08 * n260.y;
  crop *= 0.97 + 0.05 * sin(1.15 * across) - 0.10 * smoothstep(0.90, 0.99, cos(6.2832 * across / 44.0)) * (1.0 - uWinter);
  if (isPasture) {
    vec3 grass = uWinter > 0.5 ? ground : mix(ground, mix(vec3(0.33, 0.43, 0.18), vec3(0.42, 0.47, 0.23), luck * 2.0) * (0.72 + 0.56 * grain.r), 0.62);
    crop = grass * (1.0 + 0.035 * sin(0.21 * across) * step(0.12, luck));
  }
  // Bales stand on stubble, cattle on pastures.
  bool isStubble = !isPasture && kind > 0.58 && kind < 0.90 && luck > 0.78;
  if (uWinter < 0.5 && (isStubble || (isPasture && luck < 0.16))) {
    float spread = isStubble ? 47.0 : 58.0;
    vec2 cellAt = at / spread, home = floor(cellAt), lot = hash(home + 31.0), off = (cellAt - home - 0.5 - 0.3 * lot) * spread;
    if (lot.x < (isStubble ? 0.1 : -0.3) && edge > 14.0) {
      float size = 3.4;
      vec2 shape = isStubble ? off : vec2(0.62 * off.x, off.y);
      crop *= 1.0 - 0.45 * (1.0 - smoothstep(size, size + 1.2, length(shape - vec2(5.0, 0.0))));
      vec3 thing = isStubble ? vec3(0.80, 0.70, 0.44) : lot.y > 0.0 ? vec3(0.86, 0.82, 0.76) : vec3(0.42, 0.27, 0.17);
      crop = mix(crop, thing * (1.0 - 0.05 * off.x), 1.0 - smoothstep(size - 0.6, size + 0.4, length(shape)));
    }
  }
  // The headland, where the plough turns, and a balk of grass between two fields.
  crop *= 1.0 - 0.07 * (1.0 - smoothstep(9.0, 12.0, edge));
  float balk = 1.0 - smoothstep(1.2, 3.0, edge + 0.8 * n60.x);
  vec3 verge = mix(ground, ground * 0.82, 0.6);
  vec3 colour = mix(crop, verge, balk);

  // Hedges and lanes between the blocks.
  bool isTop = toSides.y < toSides.w;
  float line = band + (isTop ? 0.0 : 1.0), toBand = min(toSides.y, toSides.w);
  bool isLane = farmHash(0.0, line, 3u) < 0.6;
  float sideLine = column + (toSides.x < toSides.z ? 0.0 : 1.0), toSide = min(toSides.x, toSides.z);
  bool isHedged = farmHash(sideLine, band, 14u) < 0.72;
  float lumps = 2.6 * n60.y + 5.0 * (grain.r - 0.5);
  float hedge = isHedged ? 1.0 - smoothstep(5.0, 6.5, toSide + lumps) : 0.0;
  float shade = isHedged ? (1.0 - smoothstep(9.0, 15.0, place.x + lumps)) : 0.0;
  if (isLane) {
    float lane = 1.0 - smoothstep(7.0, 9.0, toBand + 0.4 * lumps);
    hedge *= 1.0 - lane;
    if (isTop) hedge = max(hedge, (1.0 - smoothstep(2.6, 4.0, abs(toBand - 13.0 + 0.3 * lumps))) * step(-0.25, n260.x));
    vec3 earth = mix(vec3(0.60, 0.52, 0.38), vec3(0.78, 0.78, 0.79), uWinter) * (0.85 + 0.3 * grain.g);
    earth = mix(earth, verge, 0.55 * (1.0 - smoothstep(1.2, 2.4, toBand)));
    colour = mix(colour, earth, lane);
    shade *= 1.0 - lane;
  } else hedge = max(hedge, 1.0 - smoothstep(4.5, 6.0, toBand + lumps));
  // A farmstead's yard, by the lane south of its block.
  float lane = size.y - place.y;
  if (farmHash(column, band, 4u) < 0.42 && farmHash(0.0, band + 1.0, 3u) < 0.6) {
    vec2 yard = abs(vec2(place.x - 88.0, lane - 66.0)) - vec2(66.0, 56.0);
    float inYard = clamp(0.5 - (max(yard.x, yard.y) + 7.0 * n60.x + 14.0 * (grain.r - 0.5)) / 5.0, 0.0, 1.0);
    vec3 gravel = mix(vec3(0.55, 0.49, 0.38), vec3(0.36, 0.41, 0.20), smoothstep(-0.1, 0.3, n60.z + 0.3 * n95.y)) * (0.75 + 0.5 * grain.g);
    colour = mix(colour, mix(gravel, snowColour, 0.7 * uWinter), 0.85 * inYard);
  }
  if (hedge > 0.0 || shade > 0.0) {
    colour *= 1.0 - 0.38 * shade * (1.0 - hedge);
    colour = mix(colour, mix(hedgeColour(), snowColour, 0.45 * uWinter), hedge);
  }
  vec3 result = mix(ground, colour, field);
  // Bushes grow in the hedges only.
  field *= 1.0 - 0.6 * hedge;
  if (isPasture && uWinter < 0.5) field *= 0.9;
  return result;
}

/** Nearest town's street grid: the point in it. */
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
  colour = mix(colour, snowColour, 0.85 * uWinter);
  // Not every neighbour has a hedge.
  vec2 side = plot + (sides.x < sides.y ? vec2(step(0.5, within.x), 0.5) : vec2(0.5, step(0.5, within.y)));
  float hedge = (1.0 - smoothstep(1.6, 3.4, edge + 4.0 * (grain.r - 0.5))) * (hash(side + 77.0).x < 0.1 ? 0.85 : 0.18);
  return mix(colour, mix(hedgeColour(), snowColour, 0.4 * uWinter), hedge);
}

/** Behind the last street lie gardens, as deep as each owner got. They fray the town's edge. */
vec3 layGardens(vec3 ground) {
  if (pavedDistance < -190.0 || pavedDistance > 2.0 || shore < 60.0 || bank < 14.0) return ground;
  vec3 town = nearestTown();
  float c = cos(town.z), s = sin(town.z);
  vec2 at = vec2(c * p.x + s * p.y, c * p.y - s * p.x);
  vec2 plot = floor(at / GARDEN), middle = (plot + 0.5) * GARDEN;
  float away = pavedAt(vec2(c * middle.x - s * middle.y, s * middle.x + c * middle.y)), lot = 0.5 + 0.5 * hash(plot + 9.0).x;
  if (-away > 68.0 + 22.0 * lot + 95.0 * noises(plot / 9.0).x) return ground;
  isNearStreet = -away < 46.0;
  field = 0.75;
  return gardenPlot(ground, at);
}

vec3 layFields(vec3 ground) {
  ground = layFarms(ground);
  return layGardens(ground);
}
`;
