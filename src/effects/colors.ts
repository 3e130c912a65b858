/** Blends 24-bit colours, and turns them round for the graphics card. */

import { asShare } from "../core/numbers.js";

/** Opacity, 0 to 255, blue, green and red: so the graphics card reads them. */
export function packedColour(colour: number, opacity: number): number {
  return ((opacity << 24) | ((colour & 0xff) << 16) | (colour & 0xff00) | (colour >> 16)) >>> 0;
}

/** From `a` to `b` by `share`, channel by channel. */
export function lerpC(a: number, b: number, share: number): number {
  const red = (a >> 16) + ((b >> 16) - (a >> 16)) * share;
  const green = ((a >> 8) & 0xff) + (((b >> 8) & 0xff) - ((a >> 8) & 0xff)) * share;
  const blue = (a & 0xff) + ((b & 0xff) - (a & 0xff)) * share;
  return (Math.floor(red) << 16) | (Math.floor(green) << 8) | Math.floor(blue);
}

/** Colours along a way from 0 to 1: the place of each and the colour there. */
export type ColorStop = readonly [at: number, color: number];

/** The colour at a place between the stops; beyond them the nearest stop's. */
export function colorAlong(stops: readonly ColorStop[], at: number): number {
  let i = 1;
  while (i < stops.length - 1 && at > stops[i][0]) i++;
  const from = stops[i - 1];
  const to = stops[i];
  return lerpC(from[1], to[1], asShare((at - from[0]) / (to[0] - from[0])));
}
