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
    float web = textureLod(uGrain, g / 700.0, 0.0).b;
    // The bottom shows through the last stretch, bars and hollows of sand.
    float bar = n260.x + 0.5 * n95.x;
    float near = 1.0 - smoothstep(0.0, 260.0, offshore - 60.0 * bar);
    colour = mix(colour, vec3(0.72, 0.86, 0.74), 0.55 * near);
    opacity += 0.22 * near;
    // Breakers run along the shore in broken lines, sharp towards it and torn to lace behind.
    float runs = n260.y;
    float train = (offshore + 26.0 * n95.z) / 74.0;
    float behind = fract(train);
    float breaker = smoothstep(0.0, 0.06, behind) * (1.0 - smoothstep(0.06, 0.62, behind));
    breaker *= smoothstep(-0.25, 0.35, runs + 0.5 - 0.28 * floor(train) + 0.4 * hash(vec2(floor(train), 7.0)).x);
    float swash = 1.0 - smoothstep(3.0, 20.0 + 14.0 * runs, offshore);
    float strength = max(breaker * (1.0 - smoothstep(150.0, 330.0, offshore)), swash);
    foam = smoothstep(1.0 - strength, 1.25 - 0.65 * strength, web + 0.55 * strength);
  }
  return vec4(mix(colour, vec3(0.97, 0.99, 0.98), foam), max(opacity, 0.92 * foam));
}
`;
