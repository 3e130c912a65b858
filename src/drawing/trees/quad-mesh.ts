/** Draws a list of quads in one call: thousands of trees in their order, each with its own picture and tint. */

import {
  Buffer,
  BufferUsage,
  type Container,
  Geometry,
  GlProgram,
  Mesh,
  Rectangle,
  Shader,
  type Texture,
} from "pixi.js";
import type { Point } from "../../core/geometry.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { copyQuad, newQuadList, QUAD_STRIDE, type QuadList } from "./tree-quads.js";

const VERTEX = `
in vec2 aCorner;
in vec4 aBox;
in vec4 aPicture;
in vec4 aTint;
in float aSheet;
out vec2 vUV;
out vec3 vTint;
flat out float vSheet;
flat out float vLevel;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform vec2 uSheetWidths;

void main() {
  vUV = aPicture.xy + aCorner * aPicture.zw;
  vTint = aTint.rgb;
  vSheet = aSheet;
  float texels = aPicture.z * (aSheet < 0.5 ? uSheetWidths.x : uSheetWidths.y);
  // One level sharper than usual keeps the crowns crisp.
  vLevel = max(0.0, round(log2(texels / (aBox.z * uWorldTransformMatrix[0][0])) - 1.0));
  vec2 place = aBox.xy + aCorner * aBox.zw;
  gl_Position = vec4((uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(place, 1.0)).xy, 0.0, 1.0);
}`;

/** A whole level, the same for all of a quad: blending two of them costs a processor twice as much. */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vUV;
in vec3 vTint;
flat in float vSheet;
flat in float vLevel;
out vec4 finalColor;
uniform sampler2D uTrees;
uniform sampler2D uBuildings;
uniform float uOpacity;

void main() {
  vec4 colour = vSheet < 0.5 ? textureLod(uTrees, vUV, vLevel) : textureLod(uBuildings, vUV, vLevel);
  finalColor = vec4(colour.rgb * vTint, colour.a) * uOpacity;
}`;

/** Room for this many quads at first; it doubles when they run out. */
const FIRST_CAPACITY = 4096;

export class QuadMesh {
  readonly mesh: Mesh<Geometry, Shader>;
  private quads: QuadList = newQuadList(FIRST_CAPACITY);
  private readonly buffer: Buffer;
  private readonly shader: Shader;

  /** `pictures` by frame: the trees' and the buildings' are on a sheet each. */
  constructor(label: string, layer: Container, pictures: readonly Texture[], opacity: number) {
    this.buffer = new Buffer({
      data: this.quads.data,
      usage: BufferUsage.VERTEX | BufferUsage.COPY_DST,
      shrinkToFit: false,
    });
    const perQuad = (format: "float32x4" | "float32" | "unorm8x4", offset: number) => ({
      buffer: this.buffer,
      format,
      stride: QUAD_STRIDE * 4,
      offset: offset * 4,
      instance: true,
    });
    const geometry = new Geometry({
      attributes: {
        aCorner: { buffer: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]), format: "float32x2" },
        aBox: perQuad("float32x4", 0),
        aPicture: perQuad("float32x4", 4),
        aTint: perQuad("unorm8x4", 8),
        aSheet: perQuad("float32", 9),
      },
      indexBuffer: new Uint32Array([0, 1, 2, 0, 2, 3]),
    });
    const trees = pictures[0].source;
    const buildings = pictures[palmSprites.buildingBase].source;
    const sheetWidths = new Float32Array([trees.pixelWidth, buildings.pixelWidth]);
    this.shader = new Shader({
      glProgram: GlProgram.from({ name: "tree-quads", vertex: VERTEX, fragment: FRAGMENT }),
      resources: {
        uTrees: trees,
        uBuildings: buildings,
        quads: {
          uOpacity: { value: opacity, type: "f32" },
          uSheetWidths: { value: sheetWidths, type: "vec2<f32>" },
        },
      },
    });
    this.mesh = new Mesh({ geometry, shader: this.shader, label, eventMode: "none" });
    // It is always in view when it has quads, and its corners say nothing about where.
    this.mesh.boundsArea = new Rectangle(0, 0, 1, 1);
    layer.addChild(this.mesh);
  }

  /** Shows the buildings from another sheet that has the same frames. */
  setBuildings({ source }: Texture): void {
    const { resources } = this.shader;
    if (resources.uBuildings !== source) resources.uBuildings = source;
  }

  setOpacity(opacity: number): void {
    this.shader.resources.quads.uniforms.uOpacity = opacity;
  }

  begin(): void {
    this.quads.count = 0;
  }

  /** Appends one quad of another list, moved on. */
  add(from: QuadList, index: number, way: Readonly<Point>): void {
    if (this.quads.count * QUAD_STRIDE === this.quads.data.length) this.makeRoom();
    copyQuad(from, index, this.quads, way);
  }

  private makeRoom(): void {
    const { data, count } = this.quads;
    this.quads = newQuadList(2 * count);
    this.quads.data.set(data);
    this.quads.count = count;
  }

  /** Shows the quads; their numbers count from a world point. */
  end(originX: number, originY: number): void {
    const { data, count } = this.quads;
    this.mesh.visible = count > 0;
    this.mesh.position.set(originX, originY);
    this.mesh.geometry.instanceCount = count;
    if (count > 0) this.buffer.setDataWithSize(data, count * QUAD_STRIDE, true);
  }
}
