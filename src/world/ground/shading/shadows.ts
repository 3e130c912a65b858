/**
 * The shade that rims, towers and crests throw over the ground below them, some 25 units apart. Where it ends changes
 * little from one place to the next, so a ray can be followed in small steps here: large ones would leave bands.
 */

import { levelled } from "./levelled.js";
import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";

/** From here on the shade is told by this, world units: what stands nearer is looked at from every point of rock. */
export const SHADE_FROM = 150;

export const shadows = /* glsl */ `#version 300 es
${relief}
${patchPlaces}
${levelled}
/** The height that the shade reaches up to, and over how much more the light comes back. */
out vec4 shade;

const float FROM = ${SHADE_FROM.toFixed(1)}, TO = 1600.0, STEPS = 64.0;
/** So many steps share what two places say of a rim: it bends slowly. */
const float STRIDE = 8.0;

/** How far off the ray's step is looked for, world units. */
float farAt(float k) { return mix(FROM, TO, k / STEPS * (0.45 + 0.55 * k / STEPS)); }
vec2 astray(vec2 at) { return heightFrom(at).xy - at; }

void main() {
  vec2 p = fromPatch((gl_FragCoord.xy - 0.5 - SHADE_MARGIN) / SHADE_CELLS), toSun = normalize(uSun.xy);
  float h = gridHeight(heightFrom(p).xy), sunSlope = uSun.z / length(uSun.xy), least = 1e9;
  vec2 near, next = astray(p + toSun * FROM);
  for (float k = 0.0; k < STEPS; k++) {
    float between = mod(k, STRIDE) / STRIDE, far = farAt(k);
    if (between == 0.0) {
      near = next;
      next = astray(p + toSun * farAt(k + STRIDE));
    }
    float top = gridHeight(p + toSun * far + mix(near, next, between)) - far * sunSlope, soft = softness(far), clearance = (h - top) / soft;
    if (clearance < least) {
      least = clearance;
      shade = vec4(top, soft, 0.0, 0.0);
    }
  }
}`;
