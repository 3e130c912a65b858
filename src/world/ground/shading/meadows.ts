/** Beaches, grass, woods, scrub, stone and snow: their colours by season and climate, laid in this order. */

export const meadows = /* glsl */ `
/** Beach kinds change every 2,000 units or so: pebbles, pale coral sand, golden sand between them. */
float shingle, coral;

/** A round stone in the cell at hand: its light, 0 between stones, and a number of its own. */
vec2 cobble(vec2 at, float size) {
  at = mat2(0.8, 0.6, -0.6, 0.8) * at / size;
  at.x += 0.5 * mod(floor(at.y), 2.0);
  vec2 cell = floor(at), lot = hash(cell + 3.0), off = at - cell - 0.5 - 0.12 * lot;
  float radius = 0.40 + 0.10 * lot.y, away = length(off * vec2(1.0, 1.0 + 0.3 * lot.x)) / radius;
  return vec2(clamp(1.0 - away * away, 0.0, 1.0) * (1.0 - 1.1 * dot(off, vec2(0.98, 0.2))), 0.5 + 0.5 * lot.x);
}

vec3 beachColour() {
  float kind = n1700.y + 0.5 * n650.y;
  shingle = smoothstep(0.18, 0.50, kind) * sand * (1.0 - desert);
  coral = 1.0 - smoothstep(-0.75, -0.3, kind);
  float dry = smoothstep(10.0, 70.0, shore + 28.0 * n95.y);
  vec3 drySand = mix(vec3(0.86, 0.80, 0.62), vec3(0.93, 0.90, 0.80), coral);
  drySand = mix(drySand, vec3(0.84, 0.70, 0.48), 0.55 * smoothstep(0.1, 0.5, n1700.z) * (1.0 - coral));
  drySand *= 0.90 + 0.10 * n60.x + 0.16 * (grain.g - 0.5);
  vec3 colour = mix(mix(vec3(0.64, 0.59, 0.45), vec3(0.70, 0.68, 0.59), coral), drySand, dry);
  // Pebbles of two sizes, each with its own stone and its lit side; the sea has sorted them into banks along the shore.
  vec3 pebbles = drySand;
  if (shingle > 0.0) {
    float bank = 0.5 + 0.5 * sin(shore / 15.0 + 3.0 * n95.x + 1.5 * n60.y);
    float high = smoothstep(14.0, 60.0, shore + 20.0 * n95.y) * (1.0 - smoothstep(120.0, 240.0, shore + 60.0 * n260.x));
    shingle *= smoothstep(0.20, 0.62, high * (0.45 + 0.75 * bank) + 1.3 * (grain.g - 0.5) + 0.2 * n60.x);
    vec2 small = cobble(g, 4.3), large = cobble(g + 3.0 * n60.xy, 8.5);
    vec2 stone = large.y > 0.55 + 0.3 * bank && large.x > 0.0 ? large : small;
    vec3 kindOf = stone.y < 0.45 ? vec3(0.60, 0.57, 0.52) : stone.y < 0.75 ? vec3(0.71, 0.66, 0.56) : stone.y < 0.9 ? vec3(0.52, 0.51, 0.50) : vec3(0.80, 0.76, 0.69);
    pebbles = kindOf * mix(0.72, 1.0 + 0.18 * (stone.x - 0.5), smoothstep(0.0, 0.25, stone.x)) * (0.94 + 0.12 * bank);
  }
  colour = mix(colour, pebbles * mix(0.8, 1.0, dry), shingle);

  // Seaweed and drift at the high-tide mark, with a fainter, older line above it.
  float ragged = n60.y;
  float wrack = (1.0 - smoothstep(0.0, 6.0 + 3.0 * ragged, abs(shore - 60.0 - 18.0 * n95.z)))
    + 0.5 * (1.0 - smoothstep(0.0, 4.0 + 2.0 * ragged, abs(shore - 105.0 - 22.0 * n260.y)));
  wrack *= smoothstep(-0.5, 0.2, n95.w) * smoothstep(0.42, 0.62, grain.g + 0.3 * n60.z) * sand * (1.0 - desert) * (1.0 - shingle);
  return mix(colour, vec3(0.38, 0.34, 0.25), 0.6 * clamp(wrack, 0.0, 1.0));
}

/** Light and shade on the sand's ripples: three sets of waves, each in its own stretches. */
float rippleLight() {
  float field = smoothstep(0.0, 0.35, n260.z + 0.25 * (1.0 - smoothstep(30.0, 160.0, shore)))
    * (0.55 + 0.45 * n95.w);
  float strength = max(sand * smoothstep(20.0, 80.0, shore) * mix(field, 0.2 + 0.4 * field, desert) * (1.0 - shingle), (0.10 + 0.14 * field) * desert * (1.0 - rock));
  const vec2 a = vec2(0.36, 0.28), b = vec2(-0.20, 0.52), c = vec2(0.30, -0.06);
  float stretch = n1700.w, wobble = 3.0 * n60.z;
  vec2 waves = mix(b * cos(dot(g, b) + wobble), a * cos(dot(g, a) + wobble), smoothstep(-0.35, 0.05, stretch));
  waves = mix(waves, c * cos(dot(g, c) + 0.7 * wobble), smoothstep(0.1, 0.45, stretch));
  return -0.5 * strength * dot(waves, uSun.xy);
}

/** Broadleaf woods in autumn turn in stands of one colour: green, olive, gold, orange, rust. */
vec3 autumnLeaves(float k) {
  vec3 colour = mix(vec3(0.20, 0.33, 0.15), vec3(0.45, 0.42, 0.16), clamp(k / 0.2, 0.0, 1.0));
  colour = mix(colour, vec3(0.64, 0.50, 0.14), clamp((k - 0.2) / 0.25, 0.0, 1.0));
  colour = mix(colour, vec3(0.66, 0.36, 0.11), clamp((k - 0.45) / 0.3, 0.0, 1.0));
  return mix(colour, vec3(0.50, 0.22, 0.10), clamp((k - 0.75) / 0.25, 0.0, 1.0));
}

vec3 grassColour() {
  float tone = 0.5 + 0.5 * n95.x;
  // Damp hollows are lush, dry rises turn to straw.
  float dry = smoothstep(-0.35, 0.75, n650.z + 0.35 * n95.x + 0.4 * (altitude - 0.15) + desert);
  vec3 colour = mix(mix(vec3(0.21, 0.34, 0.11), vec3(0.30, 0.42, 0.16), tone), mix(vec3(0.37, 0.42, 0.19), vec3(0.48, 0.47, 0.25), tone), dry);
  colour = mix(colour, mix(vec3(0.25, 0.34, 0.20), vec3(0.34, 0.41, 0.26), tone), 0.85 * cold);
  // No two stretches of country have quite the same green.
  colour *= mix(vec3(0.88, 1.00, 0.98), vec3(1.15, 1.05, 0.88), smoothstep(-0.5, 0.5, n1700.z + 0.5 * n260.y + 0.25 * n95.z));
  if (uAutumn > 0.5) colour = mix(colour, mix(vec3(0.36, 0.36, 0.18), vec3(0.52, 0.44, 0.25), clamp(tone + 0.5 * n260.x, 0.0, 1.0)), 0.75 * (1.0 - 0.5 * cold));
  if (uSpring > 0.5) colour = mix(colour, mix(vec3(0.27, 0.42, 0.15), vec3(0.41, 0.51, 0.22), tone), 0.55 * (1.0 - 0.6 * cold));
  if (uWinter > 0.5) {
    vec3 straw = mix(mix(vec3(0.30, 0.32, 0.18), vec3(0.38, 0.38, 0.22), tone), vec3(0.54, 0.49, 0.33), smoothstep(-0.5, 0.5, n650.z + 0.5 * n260.x + 0.3 * n95.y));
    colour = mix(mix(vec3(0.45, 0.41, 0.31), vec3(0.53, 0.48, 0.37), tone), straw, mild);
  }
  // Deserts: sand, stony plains and pale pans.
  vec3 dunes = mix(vec3(0.76, 0.62, 0.42), vec3(0.87, 0.75, 0.54), clamp(tone + 0.6 * n260.x, 0.0, 1.0));
  dunes = mix(dunes, vec3(0.57, 0.45, 0.34) * (0.5 + grain.g), 0.75 * stony);
  dunes = mix(dunes, vec3(0.90, 0.83, 0.68), 0.7 * smoothstep(0.3, 0.6, n650.y + 0.15 * n95.w));
  return mix(colour * (0.45 + 1.1 * grain.r), dunes * (0.92 + 0.16 * grain.r), desert);
}

/** Under the trees of the dense woods; elsewhere their litter lies between the turf. */
vec3 forestColour(float canopy) {
  float tone = 0.5 + 0.5 * n60.x;
  // The crowns' light and shade: the turf's grain, three times as large.
  float crowns = grainAt(g.yx / 2700.0 + 0.37).r;
  vec3 colour = mix(vec3(0.14, 0.27, 0.10), vec3(0.21, 0.35, 0.13), tone);
  colour = mix(colour, vec3(0.09, 0.19, 0.11) * (0.9 + 0.2 * n60.x), cold);
  if (uAutumn > 0.5) {
    float stand = clamp(0.5 + 0.55 * n260.z + 0.3 * n60.y, 0.0, 0.999);
    float leafy = (1.0 - cold) * (1.0 - smoothstep(0.35, 0.5, altitude));
    colour = mix(colour, 0.82 * autumnLeaves(stand), leafy * mix(0.5, 1.0, canopy));
  }
  if (uSpring > 0.5) colour = mix(colour, mix(vec3(0.22, 0.42, 0.13), vec3(0.31, 0.51, 0.18), 0.5 + 0.5 * n95.y), mix(0.2, 0.6, canopy) * (1.0 - cold));
  if (uWinter > 0.5) {
    float conifers = clamp(1.4 * cold + 0.9 * smoothstep(0.3, 0.5, altitude) + 0.5 * smoothstep(0.25, 0.6, n260.y), 0.0, 1.0);
    colour = mix(mix(vec3(0.33, 0.28, 0.24), vec3(0.40, 0.35, 0.30), tone), vec3(0.07, 0.14, 0.09) * (0.9 + 0.2 * n60.x), conifers);
  }
  return colour * (0.35 + 1.3 * crowns);
}

vec3 scrubColour() {
  vec3 colour = mix(vec3(0.42, 0.43, 0.25), vec3(0.52, 0.48, 0.33), 0.5 + 0.5 * n60.x);
  colour = mix(colour, vec3(0.55, 0.50, 0.33), desert);
  return mix(colour, vec3(0.52, 0.40, 0.26), 0.6 * uAutumn) * (0.5 + grain.r);
}

vec3 layMaterials() {
  vec3 colour = vec3(0.0);
  shingle = 0.0;
  if (sand > 0.0) colour = beachColour();
  if (sand < 1.0) colour = mix(colour, grassColour(), 1.0 - sand);
  if (forest > 0.0) {
    float canopy = smoothstep(0.05, 0.6, woods);
    colour = mix(colour, forestColour(canopy), mix(0.55, 0.85, canopy) * forest);
  }
  colour *= 1.0 - 0.16 * woods;
  if (sand + desert > 0.0) colour *= 1.0 + rippleLight();
  if (shore < 40.0) {
    // Where no beach lies the sea gnaws at the turf: earth and stones are bare along the water.
    float bitten = (1.0 - sand) * (1.0 - smoothstep(6.0, 24.0 + 12.0 * n60.y, shore + 30.0 * (grain.g - 0.5)));
    colour = mix(colour, mix(vec3(0.33, 0.28, 0.20), vec3(0.55, 0.51, 0.44), smoothstep(0.3, 0.7, grain.g)), 0.92 * bitten);
  }
  if (scrub > 0.0) colour = mix(colour, scrubColour(), scrub);
  // Near the snow nothing is lush or golden.
  colour = mix(colour, vec3(0.40, 0.38, 0.30) * (0.45 + 1.1 * grain.r), 0.7 * smoothstep(0.46, 0.62, altitude + 0.05 * n95.y) * (1.0 - desert));
  if (rock > 0.0) colour = mix(colour, stoneColour(), rock);
  float sheer = smoothstep(0.75, 1.25, slope + 0.3 * (grain.g - 0.5)) * (1.0 - stone);
  if (sheer > 0.0 && h < 60.0) colour = mix(colour, cliffColour(), sheer * (1.0 - smoothstep(20.0, 60.0, h)));
  // Litter, turf and stones stick out of the winter's snow, less in the woods, where no wind blows it away.
  colour = mix(colour, snowColour, torn(snowCover * (1.0 - (0.34 - 0.14 * woods) * forest) * (1.0 - 0.85 * rock), -tufts));
  return mix(colour, snowColour * 1.04, torn(snow, -tufts));
}
`;
