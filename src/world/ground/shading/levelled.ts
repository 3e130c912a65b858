/**
 * The rims of levelled ground. What is built stands on level discs, which would be craters in high country. So the picture
 * takes the heights round them from somewhat nearer or farther off: spurs reach in, and the level ground runs out into bays.
 */

import type { Flat } from "../../../landscape/ground/terrain-params.js";
import type { GroundPatch } from "../drawn-ground.js";

/** Levelled discs that can reach into one patch. */
export const MOST_FLATS = 12;
/** The picture changes up to this far beyond a disc, and shows heights from up to this far off, world units. */
const RIM_REACH = 780;
export const RIM_SHIFT = 480;
/** How far beyond a patch its programs look for heights, world units. */
export const LONGEST_LOOK = 1600;

/** Whether the picture within `margin` of a square changes for a levelled disc. */
export function isOnRim(
  flat: Flat,
  { x, y, side }: Pick<GroundPatch, "x" | "y" | "side">,
  margin: number,
): boolean {
  const reach = flat.r + RIM_REACH + margin;
  return flat.x + reach > x && flat.x - reach < x + side && flat.y + reach > y && flat.y - reach < y + side;
}

export const levelled = /* glsl */ `
/** Place and radius of the discs, and how far what stands on them reaches; 0 after the last. */
uniform vec4 uFlats[${MOST_FLATS}];

/** The place whose height is drawn at p, and in z how far p lies on a rim, 0 to 1. */
vec3 heightFrom(vec2 p) {
  vec2 shift = vec2(0.0), g = p + uNoiseOff;
  float free = 1.0, most = 0.0;
  for (int k = 0; k < ${MOST_FLATS} && uFlats[k].z > 0.0; k++) {
    vec4 flatGround = uFlats[k];
    vec2 off = p - flatGround.xy;
    float away = length(off), wide = min(flatGround.z, 650.0);
    free *= smoothstep(flatGround.w, flatGround.w + 0.35 * wide, away);
    float near = 1.0 - smoothstep(flatGround.z + 0.5 * wide, flatGround.z + 1.2 * wide, away);
    if (near * free <= 0.0) continue;
    // Bays are wider than the rim; spurs run down it.
    vec2 outwards = off / max(away, 1.0);
    float bay = noise(mix(g, flatGround.xy + uNoiseOff + 1.15 * flatGround.z * outwards, 0.6) / 640.0);
    float spur = noise(2.6 * outwards * flatGround.z / wide + 0.4 * noises(g / 650.0).xy + (flatGround.xy + uNoiseOff) / 777.0);
    shift += near * wide * (0.42 * bay / sqrt(bay * bay + 0.06) + 0.40 * spur) * outwards;
    most = max(most, near);
  }
  return vec3(p + free * shift, free * most);
}
`;
