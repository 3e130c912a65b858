/** What the ground is made of, by height, steepness, climate and season. */

export const materials = /* glsl */ `
/** Bare mountain: 1 above a mountain wall's tree line. */
float stone;

void findClimate() {
  // The land round a canyon lies in deep snow; its floor is 700 units lower.
  mild = hasCanyon() ? 1.0 - smoothstep(-470.0, -250.0, h + 50.0 * n650.x + 25.0 * n95.y) : 0.0;
  winter = uWinter * (1.0 - mild);
  vec4 biome = textureLod(uBiome, (p - uOrigin) / uSize, 0.0);
  cold = biome.g;
  steppe = smoothstep(0.0, 0.25, biome.r);
  desert = smoothstep(0.25, 0.7, biome.r);
  oasis = desert * smoothstep(0.3, 0.7, riverside() + 0.3 * n260.x + 0.2 * n650.y);
  desert -= 0.9 * torn(oasis, -tufts);
  stony = desert * smoothstep(0.05, 0.5, n650.w + 0.5 * n1700.x + 0.2 * n95.z);
  // The grid knows a wood's border only coarsely: here it juts out and draws back.
  vec2 straying = 80.0 * n650.xy + 90.0 * n260.wx + 45.0 * n95.zw;
  woods = 1.0 - textureLod(uBiome, (p + straying - uOrigin) / uSize, 0.0).a;
}

/** Where the ground is bare rock: wherever it is steep, and on the highest tops, ribs before gullies. */
float bareRock() {
  float steep = smoothstep(0.38, 0.62, slope + 0.08 * n60.x + 0.12 * n95.z + 0.14 * n260.z);
  // A canyon's floor has its meadows up to the foot of the walls, and fans of rubble below them.
  if (mild > 0.0) steep = mix(steep, max(smoothstep(0.27, 0.43, slope + 0.10 * n60.x + 0.05 * n95.y), smoothstep(0.25, 0.85, -rib + 0.25 * n260.y + 0.18 * n95.z + 0.25 * (grain.g - 0.5))), mild);
  // The towers' tops are bare, the high ones under their snow along the edge only.
  if (hasCanyon() && h < 100.0) steep = max(steep, smoothstep(mix(2.0, 0.7, mild), mix(2.5, 1.3, mild), rib + 0.4 * n60.x + 0.3 * n95.z + 0.3 * (grain.g - 0.5)));
  float craggy = smoothstep(0.40, 0.55, altitude) * smoothstep(0.70, 0.90, slope + 0.35 * rib + 0.12 * n60.x + 0.4 * (grain.g - 0.5) + 0.1);
  return max(max(steep, craggy), smoothstep(0.80, 0.95, altitude + 0.06 * n95.x));
}

/** Snow lies in a mountain's gullies and on its shelves; ribs and steep faces stand out of it. */
float snowHold() {
  float ragged = 0.5 * (grain.g - 0.5);
  return 1.0 - min(smoothstep(-0.42, 0.03, rib + 0.20 * n60.x + ragged), smoothstep(0.70, 1.0, slope + 0.15 * n60.x + 0.6 * ragged));
}

/** How surely it snows at a height, as a share of the cap. */
float snowAt(float height) {
  // The line rises towards a desert, until the last summits are bare: snow and sand never meet.
  float line = 0.74 - 0.17 * cold - 0.07 * uSpring + 0.45 * steppe;
  return smoothstep(line, line + 0.05, height + 0.035 * n95.x + 0.02 * n60.x);
}

void findMaterials() {
  tufts = grain.r - 0.5 + 0.3 * noises(g / 23.0).x;
  snowColour = vec3(0.82, 0.87, 0.94) * (0.95 + 0.05 * n60.w + 0.05 * n260.y + 0.22 * (grain.r - 0.5));
  findClimate();
  sand = torn(1.0 - smoothstep(7.0, 12.0, h + 1.5 * n60.x), -tufts);
  // The floor of a canyon below the sea's level is no beach. One rule for a whole landmass: its pieces differ in depth.
  if (uOwned > 0.5) sand *= 1.0 - smoothstep(400.0, 900.0, shore);

  forest = smoothstep(-0.1 - 0.25 * cold, 0.35, n1700.x + 0.2 * n95.x) * smoothstep(16.0, 30.0, h)
    * (1.0 - smoothstep(0.40 + 0.08 * cold, 0.55 + 0.08 * cold, altitude)) * (1.0 - desert);
  forest = torn(max(forest, smoothstep(0.05, 0.6, woods)), -tufts);
  scrub = max(smoothstep(0.42, 0.56, altitude + 0.04 * n95.x), 0.5 * desert * smoothstep(0.15, 0.75, 0.5 * n260.y + 0.35 * n95.x + 0.25 * n60.x + 1.1 * (grain.r - 0.4)));
  float bare = bareRock();
  rock = torn(bare, grain.g - 0.5 + 0.3 * n60.y);

  snow = snowAt(altitude) * snowHold();

  // The mountain wall: woods climb its snowy slopes; above them is stone, with snow in its gullies and on its shelves.
  stone = uTreeTop > 0.0 ? smoothstep(uTreeTop - 12.0, uTreeTop + 18.0, h + 16.0 * n95.x + 6.0 * n60.x + 30.0 * rib) : 0.0;
  if (uTreeTop > 0.0) {
    float climbing = smoothstep(0.42, 0.5, altitude) * smoothstep(-0.2, 0.3, n1700.x + 0.2 * n95.x) * (1.0 - smoothstep(0.45, 0.75, slope));
    forest = (1.0 - stone) * max(forest, climbing);
    rock = max(rock, stone);
    float gully = 1.0 - smoothstep(-0.35, 0.10, rib + 0.20 * n60.x + 0.5 * (grain.g - 0.5) + 0.35 * smoothstep(-0.1, 0.5, -rise.y) - 0.12);
    float shelf = 1.0 - smoothstep(0.45, 0.75, slope + 0.15 * n60.x);
    snow = mix(snow, max(gully, shelf), stone) * (1.0 - 0.14 * forest * (1.0 - stone));
  }
  // Winter lies nearly everywhere, thinner on steep ground, with a few patches swept by the wind; little is left below.
  snowCover = uWinter * (1.0 - smoothstep(0.32, 0.62, slope + 0.10 * n60.x))
    * mix(0.35, 1.0, smoothstep(-0.7, -0.2, n260.w + 0.5 * n95.y));
  // A winter's ranges are white too: only steep ribs stand out of the snow.
  if (uWinter > 0.5 && altitude > 0.3) {
    float drifted = smoothstep(0.30, 0.45, altitude) * snowHold();
    rock *= 1.0 - drifted;
    snowCover = max(snowCover, drifted);
  }
  snowCover *= mix(1.0, 0.55 * smoothstep(0.38, 0.95, n650.y + 0.6 * n260.z + 0.5 * n95.x + 0.25 * n60.w), mild);
}
`;
