/** A picture that fades between two textures, as large as the ship's on the map. */

import { GlProgram, Mesh, MeshGeometry, Shader, type Texture } from "pixi.js";
import { carrier } from "../../core/ship/carrier.js";

const VERTEX = `
in vec2 aPosition;
in vec2 aUV;
out vec2 vUV;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;

void main() {
  vUV = aUV;
  vec3 place = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(aPosition, 1.0);
  gl_Position = vec4(place.xy, 0.0, 1.0);
}`;

/** Both pictures carry their alpha in their colours, so the plain mix is exact. */
const FRAGMENT = `
in vec2 vUV;
out vec4 finalColor;
uniform sampler2D uFirst;
uniform sampler2D uSecond;
uniform float uMix;

void main() {
  finalColor = mix(texture(uFirst, vUV), texture(uSecond, vUV), uMix);
}`;

export interface CrossfadeMesh {
  mesh: Mesh<MeshGeometry, Shader>;
  /** 0 shows the first texture, 1 the second. */
  setMix(mix: number): void;
}

export function makeCrossfadeMesh(first: Texture, second: Texture): CrossfadeMesh {
  const x = carrier.width / 2;
  const y = carrier.height / 2;
  const geometry = new MeshGeometry({
    positions: new Float32Array([-x, -y, x, -y, x, y, -x, y]),
    uvs: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]),
    indices: new Uint32Array([0, 1, 2, 0, 2, 3]),
  });
  const shader = new Shader({
    glProgram: GlProgram.from({ name: "ship-crossfade", vertex: VERTEX, fragment: FRAGMENT }),
    resources: {
      uFirst: first.source,
      uSecond: second.source,
      fade: { uMix: { value: 0, type: "f32" } },
    },
  });
  const mesh = new Mesh({ geometry, shader, label: "carrierMesh", eventMode: "none" });
  return {
    mesh,
    setMix(mix) {
      shader.resources.fade.uniforms.uMix = mix;
    },
  };
}
