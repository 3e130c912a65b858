/**
 * Farmland round the settlements: parishes whose fields lie along their road or river, in blocks between lanes and hedges,
 * parted into strips. Towards the wild land only pastures are left.
 */

import { BAND, COLUMN, NUMBERS } from "../../../terrain/fields/farm-layout.js";
import { PARISH } from "../../../terrain/fields/parishes.js";

export const fields = /* glsl */ `
const float BAND = ${BAND.toFixed(1)}, COLUMN = ${COLUMN.toFixed(1)}, PARISH = ${PARISH.toFixed(1)}, NUMBERS = ${NUMBERS.toFixed(1)};

/** The same numbers as farm-layout.ts. */
float farmHash(float x, float y, uint salt) {
  uint h = uint(int(x)) * 0x9E3779B1u ^ uint(int(y)) * 0x85EBCA77u ^ salt * 0xC2B2AE3Du;
  h = (h ^ (h >> 15)) * 0x2C1B3C6Du;
  h = (h ^ (h >> 12)) * 0x297A2D39u;
  return float((h ^ (h >> 15)) >> 8) / 16777216.0;
}
/** The parish at hand: its middle, the sine and cosine of its turn, and from where it counts its blocks. */
vec2 parishMiddle, parishTurn, parishFrom;
/** Lines are measured from the parish's middle. */
float bandLine(float band) { return (band - parishFrom.y + 0.4 * farmHash(0.0, band, 1u)) * BAND; }
float columnLine(float column, float band) { return (column - parishFrom.x + 0.55 * farmHash(column, band, 2u)) * COLUMN; }

vec2 farmBend(vec2 at) {
  return vec2(64.0 * sin(at.y / 1150.0 + 0.7) + 24.0 * sin(at.y / 430.0), 58.0 * sin(at.x / 1310.0 + 2.0) + 20.0 * sin(at.x / 390.0 + 1.0));
}
/** Finds the parish, whose middle is the nearest one; the answer is how far its border is. */
float findParish() {
  vec2 at = g + farmBend(g), home = floor(at / PARISH), within = at - home * PARISH, toNearest = vec2(1e5), toNext = toNearest;
  ivec2 last = textureSize(uParishes, 0) - 1;
  for (int k = 0; k < 9; k++) {
    vec2 square = home + vec2(k % 3 - 1, k / 3 - 1);
    vec3 parish = texelFetch(uParishes, clamp(ivec2(square - uParishFrom), ivec2(0), last), 0).rgb;
    vec2 toMiddle = (square - home + parish.rg) * PARISH - within;
    if (dot(toMiddle, toMiddle) < dot(toNearest, toNearest)) {
      toNext = toNearest;
      toNearest = toMiddle;
      parishMiddle = (square + parish.rg) * PARISH;
      parishFrom = NUMBERS * square;
      float turn = parish.b * 1.5647;
      parishTurn = vec2(sin(turn), cos(turn));
    } else if (dot(toMiddle, toMiddle) < dot(toNext, toNext)) toNext = toMiddle;
  }
  return 0.5 * dot(toNearest + toNext, normalize(toNext - toNearest));
}

vec2 toFarm() {
  vec2 from = g - parishMiddle, at = vec2(dot(from, parishTurn.yx), dot(from, vec2(-parishTurn.x, parishTurn.y)));
  return at + farmBend(at);
}
/** How much of a place in farm units is claimed as farmland. */
float claimAt(vec2 farm) {
  vec2 at = farm - farmBend(farm);
  at = parishMiddle + vec2(dot(at, vec2(parishTurn.y, -parishTurn.x)), dot(at, parishTurn)) - uNoiseOff;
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

/** A block of fields between two lanes or hedges, which is worked as a whole or not at all. */
struct Block {
  float column, band;
  /** Its size, and the place of the point in it. */
  vec2 size, place;
  /** Above 0 where it is worked, little at the farmland's end. */
  float worked;
};

Block blockAt(vec2 at) {
  float band = floor(at.y / BAND) + parishFrom.y;
  if (at.y < bandLine(band)) band -= 1.0;
  float column = floor(at.x / COLUMN) + parishFrom.x;
  if (at.x < columnLine(column, band)) column -= 1.0;
  vec2 corner = vec2(columnLine(column, band), bandLine(band));
  vec2 size = vec2(columnLine(column + 1.0, band), bandLine(band + 1.0)) - corner;
  return Block(column, band, size, at - corner, claimAt(corner + 0.5 * size) - 0.10 - 0.22 * farmHash(column, band, 5u));
}

/** Woods, water, slopes and the gardens of a town leave a natural border: how much of the field they let stand. */
float fieldRoom(float claim) {
  float room = min(min((claim - 0.03) / 0.05, min((bank - 16.0) / 14.0, (0.30 - woods) / 0.12)), min((shore - 190.0) / 40.0, (-pavedDistance - 12.0) / 4.0));
  return clamp(min(room + 0.8 * tufts + 0.3 * n60.x, (0.20 - slope) / 0.06 + 0.5 * n60.x), 0.0, 1.0);
}

/** One field of a block: a strip along its longer side, or one of the two parts of such a strip. */
struct Field {
  /** What grows there, and a number of its own. */
  float kind, luck;
  bool isPasture;
  /** Distance to its nearest border within the block, and the place across its rows. */
  float edge, across;
};

/** The border before a strip, from 0 to the block's depth. */
float stripLine(Block block, float strip, float strips, float depth) {
  if (strip <= 0.0) return 0.0;
  if (strip >= strips) return depth;
  return (strip + 0.5 * farmHash(8.0 * block.column + strip, block.band, 8u) - 0.25) / strips * depth;
}

Field fieldAt(Block block, vec2 at) {
  float column = block.column, band = block.band;
  bool isAlong = block.size.x * (0.75 + 0.5 * farmHash(column, band, 6u)) > block.size.y;
  vec2 place = isAlong ? block.place : block.place.yx, size = isAlong ? block.size : block.size.yx;
  float strips = max(1.0, floor(size.y / (105.0 + 110.0 * farmHash(column, band, 7u)) + 0.6));
  float strip = clamp(floor(place.y / size.y * strips), 0.0, strips - 1.0);
  if (place.y < stripLine(block, strip, strips, size.y)) strip -= 1.0;
  else if (place.y > stripLine(block, strip + 1.0, strips, size.y)) strip += 1.0;

  float cut = size.x * (0.28 + 0.44 * farmHash(8.0 * column + strip, band, 9u));
  bool isCut = farmHash(8.0 * column + strip, band, 10u) < 0.55;
  float number = 16.0 * column + 2.0 * strip + (isCut && place.x > cut ? 1.0 : 0.0);
  float luck = farmHash(number, band, 12u);
  float edge = min(place.y - stripLine(block, strip, strips, size.y), stripLine(block, strip + 1.0, strips, size.y) - place.y);
  // Neighbours grow much the same; at the farmland's end there is only grass.
  float kind = fract(0.62 * farmHash(number, band, 11u) + 0.55 * farmHash(column, band, 13u));
  return Field(kind, luck, block.worked < 0.14 || luck < 0.24, isCut ? min(edge, abs(place.x - cut)) : edge, isAlong ? at.y : at.x);
}

/** Bales stand on stubble, cattle on pastures: here and there, to tell the size of things. */
vec3 withStock(vec3 crop, Field here, vec2 at) {
  bool isStubble = !here.isPasture && here.kind > 0.58 && here.kind < 0.90 && here.luck > 0.78;
  if (uWinter > 0.5 || !(isStubble || (here.isPasture && here.luck < 0.16)) || here.edge < 14.0) return crop;
  float spread = isStubble ? 47.0 : 58.0;
  vec2 home = floor(at / spread), lot = hash(home + 31.0), off = at - (home + 0.5 + 0.3 * lot) * spread;
  if (lot.x > (isStubble ? 0.1 : -0.3)) return crop;
  vec2 shape = isStubble ? off : vec2(0.62 * off.x, off.y);
  vec3 colour = isStubble ? vec3(0.80, 0.70, 0.44) : lot.y > 0.0 ? vec3(0.86, 0.82, 0.76) : vec3(0.42, 0.27, 0.17);
  crop *= 1.0 - 0.45 * (1.0 - smoothstep(3.4, 4.6, length(shape - vec2(5.0, 0.0))));
  return mix(crop, colour * (1.0 - 0.05 * off.x), 1.0 - smoothstep(2.8, 3.8, length(shape)));
}

vec3 fieldColour(vec3 ground, Field here, vec2 at) {
  vec3 crop = cropColour(here.kind) * (0.95 + 0.10 * here.luck) * (0.74 + 0.52 * grain.r);
  // Damp and dry patches run through the crops, and the tractor's wheels every so often.
  crop *= 1.0 + 0.10 * n95.x + 0.08 * n260.y;
  crop *= 0.97 + 0.05 * sin(1.15 * here.across) - 0.10 * smoothstep(0.90, 0.99, cos(6.2832 * here.across / 44.0)) * (1.0 - uWinter);
  if (here.isPasture) {
    vec3 grass = mix(vec3(0.33, 0.43, 0.18), vec3(0.42, 0.47, 0.23), 2.0 * here.luck) * (0.72 + 0.56 * grain.r);
    crop = (uWinter > 0.5 ? ground : mix(ground, grass, 0.62)) * (1.0 + 0.035 * sin(0.21 * here.across) * step(0.12, here.luck));
  }
  return withStock(crop, here, at);
}

/** Hedges, lanes and farmyards between and beside the blocks. The field's mask leaves room for the hedges' bushes. */
vec3 layBorders(vec3 colour, vec3 verge, Block block) {
  vec2 place = block.place, far = block.size - place;
  bool isTop = place.y < far.y;
  float toBand = min(place.y, far.y), toSide = min(place.x, far.x);
  bool isLane = farmHash(0.0, block.band + (isTop ? 0.0 : 1.0), 3u) < 0.6;
  bool isHedged = farmHash(block.column + (place.x < far.x ? 0.0 : 1.0), block.band, 14u) < 0.72;
  float lumps = 2.6 * n60.y + 5.0 * (grain.r - 0.5);
  float hedge = isHedged ? 1.0 - smoothstep(5.0, 6.5, toSide + lumps) : 0.0;
  float shade = isHedged ? 1.0 - smoothstep(9.0, 15.0, place.x + lumps) : 0.0;
  if (isLane) {
    float lane = 1.0 - smoothstep(7.0, 9.0, toBand + 0.4 * lumps);
    hedge *= 1.0 - lane;
    if (isTop) hedge = max(hedge, (1.0 - smoothstep(2.6, 4.0, abs(toBand - 13.0 + 0.3 * lumps))) * step(-0.25, n260.x));
    vec3 earth = mix(vec3(0.60, 0.52, 0.38), vec3(0.78, 0.78, 0.79), uWinter) * (0.85 + 0.3 * grain.g);
    colour = mix(colour, mix(earth, verge, 0.55 * (1.0 - smoothstep(1.2, 2.4, toBand))), lane);
    shade *= 1.0 - lane;
  } else hedge = max(hedge, 1.0 - smoothstep(4.5, 6.0, toBand + lumps));

  // A farmstead's yard lies by the lane south of its block.
  if (farmHash(block.column, block.band, 4u) < 0.42 && farmHash(0.0, block.band + 1.0, 3u) < 0.6) {
    vec2 yard = abs(vec2(place.x - 88.0, far.y - 66.0)) - vec2(66.0, 56.0);
    float inYard = clamp(0.5 - (max(yard.x, yard.y) + 7.0 * n60.x + 14.0 * (grain.r - 0.5)) / 5.0, 0.0, 1.0);
    vec3 gravel = mix(vec3(0.55, 0.49, 0.38), vec3(0.36, 0.41, 0.20), smoothstep(-0.1, 0.3, n60.z + 0.3 * n95.y)) * (0.75 + 0.5 * grain.g);
    colour = mix(colour, mix(gravel, snowColour, 0.7 * uWinter), 0.85 * inYard);
  }
  colour *= 1.0 - 0.38 * shade * (1.0 - hedge);
  colour = mix(colour, mix(hedgeColour(), snowColour, 0.45 * uWinter), hedge);
  field *= 1.0 - 0.6 * hedge;
  return colour;
}

/** A way with a hedge on either side runs round every parish, as far as its land is worked. */
vec3 layParishWay(vec3 field, vec3 verge, float toBorder, float claim) {
  float worked = smoothstep(0.25, 0.45, claim);
  if (toBorder > 24.0 || worked == 0.0) return field;
  vec3 colour = field;
  float lumps = 2.6 * n60.y + 5.0 * (grain.r - 0.5);
  colour = mix(colour, mix(hedgeColour(), snowColour, 0.45 * uWinter), (1.0 - smoothstep(3.0, 4.5, abs(toBorder - 14.0 + 0.5 * lumps))) * step(-0.2, n260.z));
  vec3 earth = mix(vec3(0.60, 0.52, 0.38), vec3(0.78, 0.78, 0.79), uWinter) * (0.85 + 0.3 * grain.g);
  colour = mix(colour, mix(earth, verge, 0.55 * (1.0 - smoothstep(1.2, 2.4, toBorder))), 1.0 - smoothstep(6.0, 8.0, toBorder + 0.3 * lumps));
  return mix(field, colour, worked);
}

vec3 layFields(vec3 ground) {
  field = 0.0;
  // Read somewhat astray: the texture's squares would show where the land grows too steep.
  float claim = textureLod(uBiome, (p + 75.0 * n95.xz + 45.0 * n60.yw - uOrigin) / uSize, 0.0).b;
  if (claim < 0.01) return ground;
  float toBorder = findParish();
  vec2 at = toFarm();
  Block block = blockAt(at);
  field = fieldRoom(claim) * step(0.0, block.worked) * (1.0 - rock) * (1.0 - snow) * (1.0 - sand);
  if (field <= 0.0) return ground;

  Field here = fieldAt(block, at);
  vec3 colour = fieldColour(ground, here, at), verge = mix(ground, ground * 0.82, 0.6);
  // The headland, where the plough turns, and a balk of grass between two fields.
  vec2 toSides = min(block.place, block.size - block.place);
  float edge = min(min(here.edge, toBorder - 12.0), min(toSides.x, toSides.y));
  colour *= 1.0 - 0.07 * (1.0 - smoothstep(9.0, 12.0, edge));
  colour = mix(colour, verge, 1.0 - smoothstep(1.2, 3.0, edge + 0.8 * n60.x));
  float covered = field;
  return mix(ground, layParishWay(layBorders(colour, verge, block), verge, toBorder, claim), covered);
}
`;
