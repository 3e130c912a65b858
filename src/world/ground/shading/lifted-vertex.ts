/** The ground's vertex program: lifts each corner up the screen by the ground's height. */

import { relief } from "./relief.js";

export const liftedVertex = /* glsl */ `#version 300 es
${relief}
/** Place in the grid, as a share of it. */
in vec2 aUV;
uniform mat3 uProjectionMatrix, uWorldTransformMatrix, uTransformMatrix;

/** The ground point in the piece's own units, its height, and whether it rises above the peaks' threshold. */
out vec2 vLocal;
out float vH, vHigh;

void main() {
  vLocal = uOrigin + aUV * uSize;
  vH = fullHeight(vLocal, heightOf(smoothTerrain(vLocal)), riverAt(vLocal));
  vHigh = vH > uPeak.y ? 1.0 : 0.0;
  vec2 drawn = vec2(vLocal.x, vLocal.y - vH * LIFT / FORESHORTEN);
  if (uPeak.x == 2.0) drawn = uView + (drawn - uView) * (1.0 + uPeak.z * max(0.0, vH - uPeak.y));
  vec3 clip = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(drawn, 1.0);
  gl_Position = vec4(clip.xy, 0.0, 1.0);
}`;
