/** Vertex programs: land is lifted up the screen by its height, the open sea lies level, a patch's textures are filled. */

import { patchPlaces } from "./patch-places.js";
import { relief } from "./relief.js";

const vertexProgram = (height: string): string => /* glsl */ `#version 300 es
${relief}
${patchPlaces}
uniform sampler2D uRelief;
/** Place in the patch, as a share of its side. */
in vec2 aCorner;
uniform mat3 uProjectionMatrix, uWorldTransformMatrix, uTransformMatrix;

/** The ground point in the piece's own units, its height, and whether it rises above the peaks' threshold. */
out vec2 vLocal;
out float vH, vHigh;

void main() {
  vLocal = min(fromPatch(aCorner), uOrigin + uSize);
  vH = ${height};
  vHigh = vH > uPeak.y ? 1.0 : 0.0;
  vec2 drawn = vec2(vLocal.x, vLocal.y - vH * LIFT / FORESHORTEN);
  if (uPeak.x == 2.0) drawn = uView + (drawn - uView) * (1.0 + uPeak.z * max(0.0, vH - uPeak.y));
  vec3 clip = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(drawn, 1.0);
  gl_Position = vec4(clip.xy, 0.0, 1.0);
}`;

export const liftedVertex = vertexProgram(
  "heightOf(smoothTerrain(vLocal)) + textureLod(uRelief, inSheet(vLocal), 0.0).x",
);
export const levelVertex = vertexProgram("0.0");

/** One triangle over a whole target, whose texels are worked out each for itself. */
export const wholeTarget = /* glsl */ `#version 300 es
in vec2 aPlace;
void main() { gl_Position = vec4(aPlace, 0.0, 1.0); }`;
