/** Fits the picture of a room to the window, and lays live screens onto the blank ones in it. */

import { type Corner, type Quad, quadMatrix } from "./quad-matrix.js";

export interface Size {
  width: number;
  height: number;
}

/** Where the picture lies in the window, px. */
export interface RoomView {
  x: number;
  y: number;
  scale: number;
}

/** Room kept between the screens and the window's edge, px. */
const MARGIN = 10;

/** Corners given as shares of the picture, in its own pixels. */
export function cornersIn<T extends readonly Corner[]>({ width, height }: Size, corners: T): T {
  return corners.map(([x, y]): Corner => [x * width, y * height]) as unknown as T;
}

/** Where a span of the picture goes: centred, but never with a screen's edge outside the window. */
function place(room: number, size: number, from: number, to: number): number {
  const centred = (room - size) / 2;
  return Math.min(Math.max(centred, MARGIN - from), room - MARGIN - to);
}

/** The picture covers the window, at `least` scale, but for what it takes to keep these corners of it in view. */
export function fitRoom({ width, height }: Size, corners: readonly Corner[], least = 0): RoomView {
  const xs = corners.map(([x]) => x);
  const ys = corners.map(([, y]) => y);
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const cover = Math.max(innerWidth / width, innerHeight / height);
  const fit = Math.min(
    (innerWidth - 2 * MARGIN) / (right - left),
    (innerHeight - 2 * MARGIN) / (bottom - top),
  );
  const scale = Math.min(fit, Math.max(cover, least));
  return {
    x: place(innerWidth, width * scale, left * scale, right * scale),
    y: place(innerHeight, height * scale, top * scale, bottom * scale),
    scale,
  };
}

export function placeRoom(stage: HTMLElement, { x, y, scale }: RoomView): void {
  stage.style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
}

/** Lays an element of this size onto four corners of the picture. */
export function layScreen(element: HTMLElement, { width, height }: Size, corners: Quad): void {
  element.style.transform = `matrix3d(${quadMatrix(width, height, corners).join()})`;
}

function isCorner(value: unknown): value is Corner {
  return Array.isArray(value) && value.length === 2 && value.every(Number.isFinite);
}

/** Whether a picture's own file says four corners. */
export function isQuad(value: unknown): value is Quad {
  return Array.isArray(value) && value.length === 4 && value.every(isCorner);
}
