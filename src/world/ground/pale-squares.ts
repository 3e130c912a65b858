/**
 * Where the ground's pictures are pale, as snow and sand are: whoever flies over them must stand out. Each picture is
 * shrunk and read back once, some frames late, so that nobody waits for the graphics card.
 */

import { RenderTexture, Sprite, type Texture } from "pixi.js";
import { app } from "../../core/screen/renderer.js";
import { smooth } from "../../landscape/index.js";

/** A picture is looked at in so many squares a side, each about as wide as an aircraft. */
export const SQUARES = 4;
/** Pixels read for a square, a side: snow and rock lie in patches, which fewer would miss. */
const PX = 8;
const SIDE = SQUARES * PX;

/**
 * Red light parts snow, sand and frosted meadows from grass, rock, and snow in the shade, which is blue: those have less
 * than the first, the others more than the second.
 */
const DARK = 0.43;
const PALE = 0.49;

interface Reading {
  buffer: WebGLBuffer;
  done: WebGLSync;
  pale_i: Float32Array;
}

const readings: Reading[] = [];
const shrunk = new Sprite();
let small: RenderTexture | null = null;
const pixels = new Uint8Array(SIDE * SIDE * 4);

/** Has `pale_i` filled in for a picture's squares, row by row: 0 where it is dark, 1 where it is pale. */
export function findPale(picture: Texture, pale_i: Float32Array): void {
  const { gl } = app.renderer;
  small ??= RenderTexture.create({ width: SIDE, height: SIDE });
  shrunk.texture = picture;
  shrunk.setSize(SIDE);
  app.renderer.render({ container: shrunk, target: small, clear: true, clearColor: [0, 0, 0, 0] });
  const buffer = gl.createBuffer();
  gl.bindBuffer(gl.PIXEL_PACK_BUFFER, buffer);
  gl.bufferData(gl.PIXEL_PACK_BUFFER, pixels.length, gl.STREAM_READ);
  gl.readPixels(0, 0, SIDE, SIDE, gl.RGBA, gl.UNSIGNED_BYTE, 0);
  gl.bindBuffer(gl.PIXEL_PACK_BUFFER, null);
  readings.push({ buffer, done: gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0)!, pale_i });
}

/** How red the pixels of a square are, 0 to 1. */
function redness(column: number, row: number): number {
  let sum = 0;
  for (let y = row * PX; y < (row + 1) * PX; y++)
    for (let x = column * PX; x < (column + 1) * PX; x++) sum += pixels[4 * (y * SIDE + x)];
  return sum / (255 * PX * PX);
}

/** Once a frame: takes in what the card has read meanwhile. */
export function takePale(): void {
  const { gl } = app.renderer;
  while (readings.length > 0 && gl.getSyncParameter(readings[0].done, gl.SYNC_STATUS) === gl.SIGNALED) {
    const { buffer, done, pale_i } = readings.shift()!;
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, buffer);
    gl.getBufferSubData(gl.PIXEL_PACK_BUFFER, 0, pixels);
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, null);
    gl.deleteBuffer(buffer);
    gl.deleteSync(done);
    for (let i = 0; i < pale_i.length; i++)
      pale_i[i] = smooth(DARK, PALE, redness(i % SQUARES, Math.floor(i / SQUARES)));
  }
}
