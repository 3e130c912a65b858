/**
 * The shade that rims, towers and crests throw over the ground below them, some 25 units apart. Where it ends changes
 * little from one place to the next, so a ray can be followed in small steps here: large ones would leave bands.
 */

import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";

/** From here on the shade is told by this, world units: what stands nearer is looked at from every point of rock. */
export const SHADE_FROM = 150;

export const shadows = /* glsl */ `#version 300 es
${relief}
${patchPlaces}
/** The height that the shade reaches up to, and over how much more the light comes back. */
out vec4 shade;

const float FROM = ${SHADE_FROM.toFixed(1)}, TO = 1600.0, STEPS = 64.0;

void main() {
  vec2 p = fromPatch((gl_FragCoord.xy - 0.5 - SHADE_MARGIN) / SHADE_CELLS), toSun = normalize(uSun.xy);
  float h = gridHeight(p), sunSlope = uSun.z / length(uSun.xy), least = 1e9;
  for (float k = 0.0; k < STEPS; k++) {
    float share = k / STEPS, far = mix(FROM, TO, share * (0.45 + 0.55 * share));
    float top = gridHeight(p + toSun * far) - far * sunSlope, soft = softness(far), clearance = (h - top) / soft;
    if (clearance < least) {
      least = clearance;
      shade = vec4(top, soft, 0.0, 0.0);
    }
  }
}`;
