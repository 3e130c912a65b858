/** Rock, from the scree to the sheer wall: one stone for all theatres, in a canyon warm and in beds. */

export const cliffs = /* glsl */ `
/** Rough stone with rubble in its gullies: warm and dark at a mountain's foot, cool and pale at its top. */
vec3 stoneColour() {
  vec3 colour = mix(vec3(0.36, 0.335, 0.31), vec3(0.51, 0.485, 0.44), 0.5 + 0.5 * n60.x) * (0.6 + 0.8 * grain.g);
  colour *= mix(vec3(1.03, 0.99, 0.94), vec3(0.95, 1.0, 1.05), smoothstep(-0.5, 0.4, n650.x + 0.6 * n260.y));
  colour *= 1.0 + 0.18 * clamp(rib, -1.0, 1.0);
  vec3 scree = vec3(0.55, 0.53, 0.49) * (0.65 + 0.6 * grain.r);
  colour = mix(colour, scree, 0.75 * (1.0 - smoothstep(-0.55, -0.10, rib + 0.25 * n60.z)) * (1.0 - 0.7 * stone));
  colour *= mix(vec3(1.0), mix(vec3(0.84, 0.82, 0.80), vec3(0.96, 1.03, 1.12), smoothstep(380.0, 1500.0, h)), stone);
  // Below a canyon's rim all rubble has the colour of its walls.
  vec3 rubble = mix(vec3(0.43, 0.36, 0.27), vec3(0.62, 0.53, 0.39), 0.5 + 0.5 * n60.x + 0.3 * n95.z) * (0.35 + 1.3 * grain.g);
  return mix(colour, rubble, 1.0 - smoothstep(-60.0, 20.0, h));
}

/**
 * A canyon's wall: beds by height alone, so that they run on where the wall turns, with joints and stains down it. The
 * view looks north: read along x, these run down the screen on every face.
 */
vec3 cliffColour() {
  float up = vH + 60.0 * n1700.z + 5.0 * n95.x;
  float thick = noises(vec2(up / 62.0, 0.5)).x + 0.35 * noises(vec2(up / 24.0, 4.5)).y;
  vec3 colour = mix(vec3(0.47, 0.35, 0.29), vec3(0.66, 0.51, 0.40), smoothstep(-0.45, -0.05, thick));
  colour = mix(colour, vec3(0.82, 0.70, 0.56), smoothstep(0.05, 0.4, thick));
  colour = mix(colour, vec3(0.43, 0.38, 0.38), 0.8 * smoothstep(0.25, 0.5, noises(vec2(up / 47.0, 14.5)).w));
  colour *= 1.0 + 0.25 * noises(vec2(up / 8.0, 9.5)).z;
  vec4 joints = noises(vec2(g.x / 23.0, vH / 900.0)), stains = noises(vec2(g.x / 48.0, vH / 420.0));
  colour *= 0.55 + 0.9 * grainAt(vec2(g.x, vH) / 512.0).g;
  colour *= 1.0 + 0.30 * joints.x + 0.18 * joints.z;
  colour = mix(colour, colour * vec3(0.60, 0.55, 0.56), 0.45 * smoothstep(0.1, 0.55, stains.y));
  // Snow lies on the ledges of the upper beds.
  float drift = smoothstep(0.80, 0.92, fract(up / 72.0) + 0.16 * stains.z) * smoothstep(-0.1, 0.3, n260.x + 0.5 * n95.w + 0.3 * joints.w);
  return mix(colour, snowColour, 0.8 * winter * drift);
}
`;
