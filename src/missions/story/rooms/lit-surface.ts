/**
 * Lays a texture on a surface in a rendered room as if it had hung there all along. Two renders of the surface tell how:
 * one with it all grey, one with it all black. The black one shows what the surface reflects, the difference between the
 * two how much light falls on it; both follow the surface's own colour evenly.
 */

import type { Quad } from "../../../hud/index.js";
import { quadMatrix } from "../../../hud/index.js";

/** RGBA, row by row. */
export interface Pixels {
  data: Uint8ClampedArray;
  width: number;
  height: number;
}

/** This far beyond its edge a texture still covers the surface's own soft rim; in shares of its size. */
const RIM = 0.002;

/** Takes a point of the picture to its place on the texture: rows of a 3 × 3 matrix, one after the other. */
export function quadToSquare(quad: Quad): number[] {
  const [a, d, , g, b, e, , h, , , , , c, f] = quadMatrix(1, 1, quad);
  return [
    [e - f * h, c * h - b, b * f - c * e],
    [f * g - d, a - c * g, c * d - a * f],
    [d * h - e * g, b * g - a * h, a * e - b * d],
  ].flat();
}

/** A channel of the texture between its four nearest pixels. */
function sample({ data, width }: Pixels, x: number, y: number, channel: number): number {
  const [left, top] = [Math.floor(x), Math.floor(y)];
  const [right, down] = [x - left, y - top];
  const at = 4 * (top * width + left) + channel;
  const below = at + 4 * width;
  const upper = data[at] * (1 - right) + data[at + 4] * right;
  const lower = data[below] * (1 - right) + data[below + 4] * right;
  return upper * (1 - down) + lower * down;
}

/**
 * Changes `picture` where `light` covers it. The three are the same stretch of the room; `quad` is the surface in its
 * pixels, `gain` the light that a texture's full brightness takes from one unit of the passes' difference.
 */
export function laySurface(
  picture: Pixels,
  light: Pixels,
  black: Pixels,
  texture: Pixels,
  quad: Quad,
  gain: number,
): void {
  const [uX, uY, u0, vX, vY, v0, wX, wY, w0] = quadToSquare(quad);
  const { width, height } = picture;
  const [lastX, lastY] = [texture.width - 1.001, texture.height - 1.001];
  const clampTo = (value: number, most: number): number => Math.min(Math.max(value, 0), most);
  const isBeside = (share: number): boolean => share < -RIM || share > 1 + RIM;
  for (let row = 0, at = 0; row < height; row++) {
    for (let column = 0; column < width; column++, at += 4) {
      const cover = light.data[at + 3] / 255;
      if (cover <= 0) continue;
      const [x, y] = [column + 0.5, row + 0.5];
      const w = wX * x + wY * y + w0;
      const u = (uX * x + uY * y + u0) / w;
      const v = (vX * x + vY * y + v0) / w;
      if (isBeside(u) || isBeside(v)) continue;
      const textureX = clampTo(u * texture.width - 0.5, lastX);
      const textureY = clampTo(v * texture.height - 0.5, lastY);
      for (let i = at; i < at + 3; i++) {
        const colour = sample(texture, textureX, textureY, i - at);
        const lit = clampTo(black.data[i] + colour * (light.data[i] - black.data[i]) * gain, 255);
        picture.data[i] = picture.data[i] * (1 - cover) + lit * cover;
      }
    }
  }
}
