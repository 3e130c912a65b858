/** Rivers with wet banks: streaked by their flow, white where they fall, frozen in winter but for leads and pools. */

export const rivers = /* glsl */ `
/**
 * The nearest of four fixed axes to the way across a road or river turns along it. A position is a long vector: along
 * the true direction, every small error of that direction would become a large shift.
 */
vec2 axisAlong(vec2 across) {
  float turn = mod(floor(atan(-across.x, across.y) / 0.78539816 + 0.5), 4.0) * 0.78539816;
  return vec2(cos(turn), sin(turn));
}

/** 0 mid-stream, 1 at the bank. */
float acrossRiver() {
  return river.halfWidth > 0.5 ? clamp(river.middle / max(river.halfWidth, 1.0), 0.0, 1.0) : 1.0;
}

/** Ice with snow on it, cracked. Big rivers stay open in leads along their middle, with thin ice round them and floes. */
vec3 frozen(vec2 flow, float across) {
  vec3 ice = mix(vec3(0.70, 0.78, 0.84), vec3(0.84, 0.89, 0.93), smoothstep(0.2, 1.0, across));
  ice *= 0.94 + 0.08 * noises(flow / vec2(60, 8)).x;
  ice = mix(ice, vec3(0.58, 0.66, 0.72), 0.6 * smoothstep(0.82, 0.95, abs(noises(g / 22.0).y)));
  if (river.halfWidth < 45.0) return ice;
  float thickness = across - 0.2 + 0.45 * n260.w + 0.3 * n95.x + 0.12 * n60.y + 0.12 * (grain.g - 0.5);
  float floes = smoothstep(0.3, 0.4, noises(g / 26.0).z + 0.3 * n95.y);
  vec3 lead = mix(vec3(0.10, 0.20, 0.24), ice, floes);
  ice = mix(ice, vec3(0.44, 0.58, 0.66), 0.75 * (1.0 - smoothstep(0.02, 0.2, thickness)));
  return mix(lead, ice, smoothstep(0.0, 0.03, thickness));
}

/** Where a fall comes down at a canyon's wall, 0 to 1: it fades as the river leaves the wall. */
float plunge() { return smoothstep(0.0, 0.9, -rib + 0.15 * n95.x); }

/** The spray of a fall drifts over both its banks. */
vec3 withSpray(vec3 colour) {
  if (h > -20.0 || river.halfWidth < 0.5) return colour;
  float drift = plunge() * (1.0 - smoothstep(-0.5 * river.halfWidth, 75.0, river.bank + 25.0 * n60.y));
  return mix(colour, vec3(0.84, 0.90, 0.94), 0.7 * drift * (0.8 + 0.4 * n60.z));
}

vec3 layRiver(vec3 ground) {
  float across = acrossRiver();
  vec2 axis = axisAlong(vec2(river.along.y, -river.along.x));
  vec2 flow = vec2(dot(g, axis), dot(river.along, axis) < 0.0 ? -river.middle : river.middle);

  vec3 deep = mix(vec3(0.19, 0.47, 0.53), vec3(0.10, 0.27, 0.31), smoothstep(0.0, 6.0 * MOUTH_FADE, shore));
  vec3 colour = mix(deep, vec3(0.27, 0.42, 0.36), smoothstep(0.3, 1.0, across));
  colour *= 0.90 + 0.16 * noises(flow / vec2(34, 6)).x + 0.10 * noises(flow / vec2(11, 3)).y;
  colour += vec3(0.10, 0.12, 0.12) * smoothstep(0.5, 0.9, noises(g / 15.0).z) * (1.0 - across);
  // Down in a canyon the ice breaks up into floes, and there is none on its floor.
  float icy = smoothstep(0.45, 0.55, winter + min(mild, winter) * (1.1 * noises(g / 40.0).y + 0.8 * n95.x + 0.6 * across - 0.4));
  if (icy > 0.0) {
    vec3 churned = mix(colour * 0.8, vec3(0.86, 0.92, 0.95), 0.7 * smoothstep(0.35, 0.85, noises(g / 15.0).w) * smoothstep(0.6, 1.0, river.open));
    colour = mix(colour, mix(frozen(flow, across), churned, smoothstep(0.15, 0.55, river.open + 0.18 * n60.z)), icy);
  }
  float fall = smoothstep(0.7, 1.3, slope) * smoothstep(0.3, 0.7, river.open + 1.0 - winter);
  if (h < -20.0) {
    // All that comes down a canyon's wall is white, and so is the pool below it.
    fall = smoothstep(0.30, 0.75, slope);
    float churned = plunge(), streaks = 0.5 + 0.35 * noises(flow / vec2(44, 9)).x + 0.3 * noises(g / 13.0).x;
    colour = mix(colour, vec3(0.88, 0.94, 0.96), smoothstep(1.0 - churned, 1.3 - churned, streaks));
  }
  if (fall > 0.0) {
    float streak = 0.6 * noises(vec2(flow.y / 7.0, vH / 90.0)).x + 0.4 * noises(vec2(flow.y / 3.0, vH / 38.0)).y;
    vec3 white = mix(vec3(0.70, 0.80, 0.86), vec3(0.97, 0.99, 1.0), smoothstep(-0.3, 0.5, streak));
    colour = mix(colour, mix(white, vec3(0.80, 0.88, 0.94), winter * smoothstep(0.75, 0.95, across)), fall);
  }
  // A bridge's shadow lies on the water beside the road.
  if (roadEdge > 0.0 && roadEdge < 9.0) colour *= 1.0 - 0.4 * (1.0 - roadEdge / 9.0);

  // Wet earth, and a strand of gravel and mud where the turf begins.
  ground = mix(ground, ground * vec3(0.70, 0.67, 0.62), 0.75 * wetBank * (1.0 - 0.8 * winter));
  float strand = torn(1.0 - smoothstep(4.0, 16.0 + 9.0 * n95.x, bank), -tufts);
  ground = mix(ground, vec3(0.49, 0.44, 0.33) * (0.4 + 1.2 * grain.g), 0.8 * strand * (1.0 - snowCover));
  return mix(ground, colour, water);
}

/** Near the sea a river turns into the shallows, its deep middle last. */
float riverMouth() {
  return water * (1.0 - road) * (1.0 - smoothstep(0.0, 2.0 * MOUTH_FADE, shore - 60.0 * acrossRiver() + 60.0 * n95.w));
}
`;
