import assert from "node:assert/strict";
import { test } from "node:test";
import type { Quad } from "../../../hud/index.js";
import { laySurface, type Pixels, quadToSquare } from "./lit-surface.js";

function plain(size: number, colour: readonly number[]): Pixels {
  const data = Uint8ClampedArray.from({ length: 4 * size * size }, (_, i) => colour[i % 4]);
  return { data, width: size, height: size };
}

const colourAt = ({ data, width }: Pixels, x: number, y: number): number[] => [
  ...data.subarray(4 * (y * width + x), 4 * (y * width + x) + 4),
];

test("a picture's point finds its place on a surface, also in perspective", () => {
  const quads: Quad[] = [
    [
      [10, 20],
      [110, 30],
      [120, 130],
      [20, 120],
    ],
    [
      [10, 20],
      [150, 5],
      [130, 140],
      [0, 90],
    ],
  ];
  for (const quad of quads) {
    const [a, b, c, d, e, f, g, h, i] = quadToSquare(quad);
    const places = quad.map(([x, y]) => {
      const w = g * x + h * y + i;
      return [(a * x + b * y + c) / w, (d * x + e * y + f) / w].map(
        (share) => Math.round(share * 1e6) / 1e6 + 0,
      );
    });
    assert.deepEqual(places, [
      [0, 0],
      [1, 0],
      [1, 1],
      [0, 1],
    ]);
  }
});

test("a texture takes the surface's light and what it reflects, and only where it shows", () => {
  const picture = plain(20, [9, 9, 9, 255]);
  const light = plain(20, [110, 60, 10, 255]);
  const black = plain(20, [10, 10, 10, 255]);
  light.data[4 * (10 * 20 + 10) + 3] = 0;
  const quad: Quad = [
    [4, 4],
    [16, 4],
    [16, 16],
    [4, 16],
  ];
  // Half as bright as the grey of the light pass is half its light.
  laySurface(picture, light, black, plain(8, [64, 64, 64, 255]), quad, 1 / 128);
  assert.deepEqual(colourAt(picture, 6, 6), [60, 35, 10, 255]);
  assert.deepEqual(colourAt(picture, 10, 10), [9, 9, 9, 255], "something stands before it");
  assert.deepEqual(colourAt(picture, 2, 6), [9, 9, 9, 255], "beside the surface");
});
