/** The few simple pictures that the effects paint themselves, side by side on one sheet. */

import { CanvasSource } from "pixi.js";
import { newCanvas } from "../../core/screen/new-canvas.js";
import { CHUNK_PICTURES } from "../blasts/debris.js";
import { cutPicture, type Picture } from "./effect-sets.js";

export interface PaintedSheet {
  /** A warm light. */
  glow: Picture;
  /** The shock's front. */
  ring: Picture;
  /** Lumps of earth and wreckage. */
  chunks: Picture[];
  /** White breath without an edge, for trails. */
  mist: Picture;
  /** A white flame that points to the right, laid down by its root. */
  tongue: Picture;
  /** Plain white. */
  dot: Picture;
}

const GLOW = 64;
const RING = 256;
const CHUNK = 16;
const MIST = 64;
const TONGUE = { length: 96, width: 32 } as const;
const DOT = 4;
/** Empty px round each picture, so that none bleeds into another. */
const GAP = 4;
const CHUNK_COLOURS = ["#2b2622", "#3a342d", "#1d1b19", "#4a4038"] as const;

/** The root of the tongue, as a share of its length. */
const TONGUE_ROOT = 0.12;

/** A colour of a shade, and how far out it lies. */
export type Stop = readonly [offset: number, colour: string];
const GLOW_STOPS: readonly Stop[] = [
  [0, "rgba(255, 250, 225, 1)"],
  [0.25, "rgba(255, 200, 110, 0.75)"],
  [0.6, "rgba(255, 110, 20, 0.25)"],
  [1, "rgba(255, 60, 0, 0)"],
];
const MIST_STOPS: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 0.85)"],
  [0.35, "rgba(255, 255, 255, 0.55)"],
  [0.7, "rgba(255, 255, 255, 0.16)"],
  [1, "rgba(255, 255, 255, 0)"],
];
const TONGUE_STOPS: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 1)"],
  [0.3, "rgba(255, 255, 255, 0.85)"],
  [0.7, "rgba(255, 255, 255, 0.3)"],
  [1, "rgba(255, 255, 255, 0)"],
];
/** From 0.36 of the ring's width outwards. */
const RING_STOPS: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 0)"],
  [0.55, "rgba(255, 255, 255, 0.12)"],
  [0.84, "rgba(255, 255, 255, 0.9)"],
  [0.9, "rgba(255, 255, 255, 0.35)"],
  [1, "rgba(255, 255, 255, 0)"],
];

/** A disc in a square, shaded from `inner` px off its middle to its rim. */
export function paintDisc(
  paint: CanvasRenderingContext2D,
  left: number,
  size: number,
  inner: number,
  stops: readonly Stop[],
): void {
  const middle = size / 2;
  const shade = paint.createRadialGradient(left + middle, middle, inner, left + middle, middle, middle);
  for (const [offset, colour] of stops) shade.addColorStop(offset, colour);
  paint.fillStyle = shade;
  paint.fillRect(left, 0, size, size);
}

/** A ragged lump; each version has one corner more. */
function paintChunk(paint: CanvasRenderingContext2D, left: number, version: number): void {
  const corners = 5 + version;
  const middle = CHUNK / 2;
  paint.fillStyle = CHUNK_COLOURS[version];
  paint.beginPath();
  for (let i = 0; i < corners; i++) {
    const angle = (i / corners) * 2 * Math.PI;
    const radius = CHUNK * (0.25 + 0.22 * Math.abs(Math.sin(2.3 * i + version)));
    paint.lineTo(left + middle + Math.cos(angle) * radius, middle + Math.sin(angle) * radius);
  }
  paint.fill();
}

/** Brightest at its root, thinning out to its tip. */
function paintTongue(paint: CanvasRenderingContext2D, left: number): void {
  const { length, width } = TONGUE;
  paint.save();
  paint.translate(left + length / 2, width / 2);
  paint.scale(length / 2, width / 2);
  const shade = paint.createRadialGradient(2 * TONGUE_ROOT - 1, 0, 0, 0, 0, 1);
  for (const [offset, colour] of TONGUE_STOPS) shade.addColorStop(offset, colour);
  paint.fillStyle = shade;
  paint.fillRect(-1, -1, 2, 2);
  paint.restore();
}

export function paintSheet(): PaintedSheet {
  const ringLeft = GLOW + GAP;
  const chunksLeft = ringLeft + RING + GAP;
  const chunkLeft = (version: number): number => chunksLeft + version * (CHUNK + GAP);
  const mistLeft = chunkLeft(CHUNK_PICTURES);
  const tongueLeft = mistLeft + MIST + GAP;
  const dotLeft = tongueLeft + TONGUE.length + GAP;
  const paint = newCanvas(dotLeft + DOT, RING);
  paintDisc(paint, 0, GLOW, 0, GLOW_STOPS);
  paintDisc(paint, ringLeft, RING, 0.36 * RING, RING_STOPS);
  for (let version = 0; version < CHUNK_PICTURES; version++) paintChunk(paint, chunkLeft(version), version);
  paintDisc(paint, mistLeft, MIST, 0, MIST_STOPS);
  paintTongue(paint, tongueLeft);
  paint.fillStyle = "white";
  paint.fillRect(dotLeft, 0, DOT, DOT);

  const source = new CanvasSource({ resource: paint.canvas });
  return {
    glow: cutPicture(source, 0, 0, GLOW, GLOW),
    ring: cutPicture(source, ringLeft, 0, RING, RING),
    chunks: Array.from({ length: CHUNK_PICTURES }, (_, version) =>
      cutPicture(source, chunkLeft(version), 0, CHUNK, CHUNK),
    ),
    mist: cutPicture(source, mistLeft, 0, MIST, MIST),
    tongue: cutPicture(
      source,
      tongueLeft,
      0,
      TONGUE.length,
      TONGUE.width,
      TONGUE_ROOT * TONGUE.length,
      TONGUE.width / 2,
    ),
    // Its inner pixels alone, so that it is white up to its edge.
    dot: cutPicture(source, dotLeft + 1, 1, DOT - 2, DOT - 2),
  };
}
