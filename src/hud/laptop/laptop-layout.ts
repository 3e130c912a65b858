/** Lays the laptop out in the window: the desk's picture fills it, and the live desktop lies on its display. */

import { pageElement } from "../../core/screen/page.js";
import type { Quad } from "../quad-matrix.js";
import { cornersIn, fitRoom, isQuad, layScreen, placeRoom } from "../room-picture.js";

/** The desk's picture and the desktop, px. */
const LAPTOP_IMG = { width: 1920, height: 1080 } as const;
const LAPTOP_SCREEN = { width: 1440, height: 900 } as const;

/** The display's corners as shares of the picture; the picture's own file may move them. */
let laptopCorners: Quad = [
  [0.18368, 0.08729],
  [0.86373, 0.06847],
  [0.86826, 0.86921],
  [0.14441, 0.8256],
];

export function layoutLaptop(): void {
  const corners = cornersIn(LAPTOP_IMG, laptopCorners);
  // A small window comes closer to the display, so that its text stays readable.
  placeRoom(pageElement("laptopStage"), fitRoom(LAPTOP_IMG, corners, 1));
  const desktop = pageElement("laptopScreen");
  layScreen(desktop, LAPTOP_SCREEN, corners);
  desktop.classList.add("placed");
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
