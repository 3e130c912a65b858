/** Lays the laptop out in the window: the desk's picture fills it, and the live desktop lies on its display. */

import { pageElement } from "../../core/screen/page.js";
import { type Corner, type Quad, quadMatrix } from "./quad-matrix.js";

/** The desk's picture and the desktop, px. */
const LAPTOP_IMG = { width: 1920, height: 1080 } as const;
const LAPTOP_SCREEN = { width: 1440, height: 900 } as const;
/** Room kept between the display and the window's edge, px. */
const MARGIN = 10;

/** The display's corners as shares of the picture; the picture's own file may move them. */
let laptopCorners: Quad = [
  [0.18368, 0.08729],
  [0.86373, 0.06847],
  [0.86826, 0.86921],
  [0.14441, 0.8256],
];

/** Where a span of the picture goes: centred, but never with the display's edge outside the window. */
function place(room: number, size: number, from: number, to: number): number {
  const centred = (room - size) / 2;
  return Math.min(Math.max(centred, MARGIN - from), room - MARGIN - to);
}

export function layoutLaptop(): void {
  const corners = laptopCorners.map(([x, y]): Corner => [x * LAPTOP_IMG.width, y * LAPTOP_IMG.height]);
  const xs = corners.map(([x]) => x);
  const ys = corners.map(([, y]) => y);
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const cover = Math.max(innerWidth / LAPTOP_IMG.width, innerHeight / LAPTOP_IMG.height);
  const fit = Math.min(
    (innerWidth - 2 * MARGIN) / (right - left),
    (innerHeight - 2 * MARGIN) / (bottom - top),
  );
  // A small window comes closer to the display, so that its text stays readable.
  const scale = Math.min(fit, Math.max(cover, 1));
  const x = place(innerWidth, LAPTOP_IMG.width * scale, left * scale, right * scale);
  const y = place(innerHeight, LAPTOP_IMG.height * scale, top * scale, bottom * scale);
  pageElement("laptopStage").style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
  const desktop = pageElement("laptopScreen");
  const matrix = quadMatrix(LAPTOP_SCREEN.width, LAPTOP_SCREEN.height, corners as unknown as Quad);
  desktop.style.transform = `matrix3d(${matrix.join()})`;
  desktop.classList.add("placed");
}

function isQuad(value: unknown): value is Quad {
  return (
    Array.isArray(value) &&
    value.length === 4 &&
    value.every((corner) => Array.isArray(corner) && corner.length === 2 && corner.every(Number.isFinite))
  );
}

/** Takes the corners from beside the picture; without them the known ones stay. */
export async function loadLaptopCorners(): Promise<void> {
  try {
    const response = await fetch("images/rooms/desk_day.json");
    const { screen } = (await response.json()) as { screen: unknown };
    if (!isQuad(screen)) throw new Error("four corners expected");
    laptopCorners = screen;
  } catch (error) {
    console.warn("laptop corners:", error);
  }
  layoutLaptop();
}
