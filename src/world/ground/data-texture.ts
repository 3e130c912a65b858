/** Textures whose four channels carry numbers, not colours. */

import { BufferImageSource } from "pixi.js";
import { finishNow, type WorkUnit } from "../../core/time-sliced-job.js";
import { withScratchContext } from "./scratch-context.js";

const POINT_VERTEX = `#version 300 es
void main() { gl_Position = vec4(0.0, 0.0, 0.0, 1.0); gl_PointSize = 1000.0; }`;
const HALF_WAY_FRAGMENT = `#version 300 es
precision highp float;
uniform highp sampler2D uBytes;
out vec4 colour;
void main() { colour = vec4(texture(uBytes, vec2(0.5)).r * 255.0); }`;

/**
 * True where a texture of bytes, read half way between a 0 and a 1, gives one of them and not a half. One common
 * software renderer does so: roads and river banks fray, slopes look woven.
 */
function filtersInBytes(): boolean {
  return (
    withScratchContext((gl) => {
      const program = gl.createProgram();
      for (const [type, text] of [
        [gl.VERTEX_SHADER, POINT_VERTEX],
        [gl.FRAGMENT_SHADER, HALF_WAY_FRAGMENT],
      ] as const) {
        const shader = gl.createShader(type)!;
        gl.shaderSource(shader, text);
        gl.compileShader(shader);
        gl.attachShader(program, shader);
      }
      gl.linkProgram(program);
      gl.useProgram(program);
      gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
      const texels = new Uint8Array([0, 0, 0, 0, 1, 1, 1, 1]);
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA8, 2, 1, 0, gl.RGBA, gl.UNSIGNED_BYTE, texels);
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
      gl.drawArrays(gl.POINTS, 0, 1);
      const pixel = new Uint8Array(4);
      const { drawingBufferWidth: width, drawingBufferHeight: height } = gl;
      gl.readPixels(width >> 1, height >> 1, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
      return pixel[0] < 64 || pixel[0] > 192;
    }) ?? false
  );
}

let coarse: boolean | null = null;

/** b / 255 as a 16-bit float, for every byte b. */
const HALF_FLOATS = Uint16Array.from({ length: 256 }, (_, byte) => {
  if (byte === 0) return 0;
  const exponent = Math.floor(Math.log2(byte / 255));
  return ((exponent + 15) << 10) + Math.round((byte / 255 / 2 ** exponent - 1) * 1024);
});

/** Bytes turned into half floats at a time: well under a millisecond's work. */
const SLICE = 1 << 18;

function* halfFloats(bytes: Uint8Array): Generator<WorkUnit, Uint16Array> {
  const halves = new Uint16Array(bytes.length);
  for (let from = 0; from < bytes.length; from += SLICE) {
    const to = Math.min(bytes.length, from + SLICE);
    for (let i = from; i < to; i++) halves[i] = HALF_FLOATS[bytes[i]];
    yield "go on";
  }
  return halves;
}

/** An RGBA texture of bytes. Where the renderer filters too coarsely it holds the same values as half floats. */
export function* dataTexture(
  bytes: Uint8Array,
  width: number,
  height: number,
): Generator<WorkUnit, BufferImageSource> {
  coarse ??= filtersInBytes();
  return new BufferImageSource({
    resource: coarse ? yield* halfFloats(bytes) : bytes,
    format: coarse ? "rgba16float" : "rgba8unorm",
    width,
    height,
    // Alpha is data too: the upload must not multiply it into the others.
    alphaMode: "no-premultiply-alpha",
    scaleMode: "linear",
    addressMode: "clamp-to-edge",
  });
}

/** Sends changed bytes to the graphics card again. */
export function updateDataTexture(texture: BufferImageSource, bytes: Uint8Array): void {
  if (coarse) (texture.resource as Uint16Array).set(finishNow(halfFloats(bytes)));
  texture.update();
}
