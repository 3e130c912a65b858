/** The sea along a coast: translucent shallows over the ocean below, sandbars under them, and the surf. */

export const shallows = /* glsl */ `
/** Colour and opacity; clear beyond the fringe, where the ocean shows through. */
vec4 shallowSea() {
  float offshore = max(-shore, 0.0);
  float depth = offshore * (1.0 + 0.25 * n650.x);
  float opacity = 0.42 * (1.0 - smoothstep(0.0, uFringe, depth)) * (1.0 - smoothstep(0.8, 0.98, offshore / uFringe));
  vec3 colour = mix(vec3(0.20, 0.62, 0.70), vec3(0.45, 0.88, 0.85), 1.0 - smoothstep(0.0, 0.35 * uFringe, offshore));
  float foam = 0.0;
  if (offshore < 420.0) {
    float lace = grainAt(g / 620.0).b, spray = grainAt(g.yx / 270.0).b;
    // Before a river's mouth the water is deep, and its flow holds up the surf.
    float open = smoothstep(-50.0, 70.0, bank + 25.0 * n60.z);
    // The bottom shows through the last stretch, bars and hollows of sand.
    float bar = n260.x + 0.5 * n95.x;
    float near = open * (1.0 - smoothstep(0.0, 260.0, offshore - 60.0 * bar));
    colour = mix(colour, vec3(0.72, 0.86, 0.74), 0.55 * near);
    opacity += 0.22 * near;
    // Breakers run along the shore in broken lines: a crest sharp towards the land, and a trail of lace behind it.
    float train = (offshore + 45.0 * n260.z + 30.0 * n95.z + 12.0 * n60.x) / 78.0, wave = floor(train), behind = fract(train);
    float run = mod(wave, 2.0) < 0.5 ? n260.y : n260.w;
    float alive = smoothstep(-0.25, 0.2, run + 0.22 - 0.10 * wave) * (1.0 - smoothstep(180.0, 360.0, offshore));
    float rise = smoothstep(0.0, 0.05, behind);
    float crest = alive * rise * (1.0 - smoothstep(0.08, 0.28 + 0.3 * n95.x, behind));
    float trail = alive * rise * (1.0 - smoothstep(0.1, 1.0, behind));
    // The wash on the sand: a white edge, then foam that thins out.
    float wash = 1.0 - smoothstep(3.0, 16.0 + 8.0 * n95.y, offshore);
    float thin = 1.0 - smoothstep(5.0, 75.0 + 40.0 * n95.w, offshore);
    float solid = max(crest, wash), torn = max(trail, thin);
    foam = mix(0.12, 1.0, open) * max(smoothstep(0.35, 0.75, solid * (0.65 + 0.9 * spray)), torn * smoothstep(0.15, 0.6, lace));
  }
  return vec4(mix(colour, vec3(0.97, 0.99, 0.98), foam), max(opacity, 0.92 * foam));
}
`;
