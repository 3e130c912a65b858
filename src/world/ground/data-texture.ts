/** Textures whose four channels carry numbers, not colours. */

import { BufferImageSource } from "pixi.js";
import { app } from "../../core/screen/renderer.js";
import { withScratchContext } from "../../core/screen/scratch-context.js";
import { finishNow, type WorkUnit } from "../../core/time/time-sliced-job.js";
import { lendGrid, takeBack } from "../../terrain/index.js";
import { BLOCK, type SparseGrid } from "../../terrain/textures/sparse-grid.js";
import { markSent } from "./card-pace.js";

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

/** Four bytes a texel, north to south; a sparse grid holds them as words. */
type Texels = Uint8Array | SparseGrid;

/** Bytes read, and bytes sent, at a time: well under a millisecond's work, even the first time. */
const READ = 1 << 14;
const SLICE = 1 << 17;

/** Hands all the texels on, some rows at a time, with the place of each part's first byte. */
function* inParts(texels: Texels, use: (part: Uint8Array, from: number) => void): Generator<WorkUnit, void> {
  if (texels instanceof Uint8Array) {
    for (let from = 0; from < texels.length; from += READ) {
      use(texels.subarray(from, from + READ), from);
      yield "go on";
    }
    return;
  }
  const { W, H, bands } = texels;
  const rows = lendGrid(Uint32Array, W * BLOCK);
  for (let band = 0; band < bands; band++) {
    texels.readBand(band, rows);
    const height = Math.min(BLOCK, H - band * BLOCK);
    use(new Uint8Array(rows.buffer, rows.byteOffset, 4 * W * height), 4 * W * BLOCK * band);
    yield "go on";
  }
  takeBack(rows);
}

/** The texels as the graphics card takes them. */
function* pixelsOf(
  texels: Texels,
  width: number,
  height: number,
): Generator<WorkUnit, Uint8Array | Uint16Array> {
  coarse ??= filtersInBytes();
  if (coarse) {
    const halves = lendGrid(Uint16Array, 4 * width * height);
    yield* inParts(texels, (part, from) => {
      for (let i = 0; i < part.length; i++) halves[from + i] = HALF_FLOATS[part[i]];
    });
    return halves;
  }
  if (texels instanceof Uint8Array) return texels;
  const bytes = lendGrid(Uint8Array, 4 * width * height);
  yield* inParts(texels, (part, from) => bytes.set(part, from));
  return bytes;
}

/** Parts sent in one frame in flight: the card takes only so much ahead. */
const SENT_PER_FRAME = 8;

/** What a texture holds on to once its pixels are on the graphics card. */
const SENT = new Uint8Array(4);

/**
 * An RGBA texture of bytes, on the graphics card alone: the piece's grids are all that is kept here. Where the renderer
 * filters too coarsely it holds the same values as half floats.
 */
export function* dataTexture(
  texels: Texels,
  width: number,
  height: number,
): Generator<WorkUnit, BufferImageSource> {
  const resource = yield* pixelsOf(texels, width, height);
  const texture = new BufferImageSource({
    resource: SENT,
    format: coarse ? "rgba16float" : "rgba8unorm",
    width,
    height,
    // Alpha is data too: the upload must not multiply it into the others.
    alphaMode: "no-premultiply-alpha",
    scaleMode: "linear",
    addressMode: "clamp-to-edge",
    // Nobody could send it a second time.
    autoGarbageCollect: false,
  });
  // Without pixels the card only makes room; they follow some rows at a time.
  Object.assign(texture, { resource: null });
  app.renderer.texture.initSource(texture);
  yield "go on";
  texture.resource = resource;
  const step = width * Math.max(1, Math.floor(SLICE / (width * resource.BYTES_PER_ELEMENT * 4)));
  // The card clears a texture when its first part comes, and takes its time over it: the others wait for that.
  for (let texel = 0, sent = 0; texel < width * height; texel += step, sent++) {
    texture.update(texel, texel + step);
    markSent();
    yield sent % SENT_PER_FRAME === 0 ? "rest" : "go on";
  }
  texture.resource = SENT;
  if (resource !== texels) takeBack(resource);
  return texture;
}

/** Sends a texture's changed texels to the graphics card. */
export function updateDataTexture(texture: BufferImageSource, texels: Texels): void {
  const resource = finishNow(pixelsOf(texels, texture.width, texture.height));
  texture.resource = resource;
  texture.update();
  texture.resource = SENT;
  if (resource !== texels) takeBack(resource);
}
