/** Lays the cockpit out in the window: the picture covers it, and the live screens lie on the blank ones. */

import { clamp } from "../../core/numbers.js";
import { pageElement } from "../../core/screen/page.js";
import type { Corner, Quad } from "../quad-matrix.js";
import {
  cornersIn,
  fitRoom,
  isQuad,
  layScreen,
  placeRoom,
  type RoomView,
  type Size,
} from "../room-picture.js";

export type ScreenName = "display" | "hsi" | "keys" | "perf";

/** The size that each screen is laid out at, px. */
const DESIGN: Readonly<Record<ScreenName, Size>> = {
  display: { width: 1600, height: 620 },
  hsi: { width: 200, height: 200 },
  keys: { width: 740, height: 70 },
  perf: { width: 40, height: 80 },
};
const ELEMENTS: Readonly<Record<ScreenName, string>> = {
  display: "ckDisplay",
  hsi: "ckHsiQuad",
  keys: "ckKeys",
  perf: "ckPerf",
};

interface CockpitPicture {
  size: Size;
  /** Corners as shares of the picture. */
  quads: Record<ScreenName, Quad>;
  /** The glare shield's upper edge, from left to right; its ends lie outside the picture. */
  shield: readonly Corner[];
}

/** The picture as it is known; its own file may say otherwise. */
let picture: CockpitPicture = {
  size: { width: 2560, height: 1440 },
  quads: {
    display: [
      [0.16661, 0.20515],
      [0.83339, 0.20515],
      [0.83002, 0.6625],
      [0.16998, 0.6625],
    ],
    hsi: [
      [0.5391, 0.86072],
      [0.6145, 0.86072],
      [0.61416, 0.99321],
      [0.53898, 0.99321],
    ],
    keys: [
      [0.39623, 0.76274],
      [0.60377, 0.76274],
      [0.60369, 0.79739],
      [0.39631, 0.79739],
    ],
    // The rocker left of the keys.
    perf: [
      [0.357, 0.7549],
      [0.3691, 0.7549],
      [0.3691, 0.7972],
      [0.357, 0.7972],
    ],
  },
  shield: [
    [-0.40655, 0.93312],
    [0.05309, 0.0944],
    [0.94691, 0.0944],
    [1.40655, 0.93312],
  ],
};

/** Px of the window to one of each screen's own, as the last layout left them. */
export const screenScale: Record<ScreenName, number> = { display: 1, hsi: 1, keys: 1, perf: 1 };

/** At this scale type is as small as it can be read. In a small window it is set larger, as far as there is room. */
const READABLE = 0.78;
const MOST_TYPE: Readonly<Partial<Record<ScreenName, number>>> = { display: 1.3, hsi: 1.12 };

export function typeScale(screen: ScreenName = "display"): number {
  return clamp(READABLE / screenScale[screen], 1, MOST_TYPE[screen] ?? 1);
}

/** From here on down the picture stays in view, however wide the window: some of the ground is always seen. */
const SIGHT: Corner = [0.5, 0.03];

export function layoutCockpit(): void {
  const { size, quads } = picture;
  const { display, hsi, keys } = quads;
  const view = fitRoom(size, cornersIn(size, [SIGHT, ...display, ...hsi, ...keys]));
  placeRoom(pageElement("ckStage"), view);
  for (const name of ["display", "hsi", "keys", "perf"] as const) {
    const corners = cornersIn(size, quads[name]);
    layScreen(pageElement(ELEMENTS[name]), DESIGN[name], corners);
    const [[ax, ay], [bx, by]] = corners;
    screenScale[name] = (view.scale * Math.hypot(bx - ax, by - ay)) / DESIGN[name].width;
  }
  pageElement("ckDisplay").style.setProperty("--type", String(typeScale()));
  pageElement("ckStage").classList.toggle("narrow", size.width * view.scale < innerWidth);
  placeCanopy(view);
}

/** The canopy reaches a little below the shield's edge. */
const BELOW_EDGE = 6;

/** The canopy ends along the shield's edge, and no lower than the lowest point of it that the window shows. */
function placeCanopy({ x, y, scale }: RoomView): void {
  const edge = cornersIn(picture.size, picture.shield).map(
    ([px, py]): Corner => [x + px * scale, y + py * scale + BELOW_EDGE],
  );
  let lowest = 0;
  for (let i = 1; i < edge.length; i++) {
    const [ax, ay] = edge[i - 1];
    const [bx, by] = edge[i];
    for (const at of [Math.max(0, ax), Math.min(innerWidth, bx)]) {
      const t = (at - ax) / (bx - ax);
      if (t >= 0 && t <= 1) lowest = Math.max(lowest, ay + (by - ay) * t);
    }
  }
  const outline: Corner[] = [[innerWidth, 0], [0, 0], ...edge];
  const { style } = pageElement("ckCanopy");
  style.height = `${Math.min(innerHeight, Math.ceil(lowest))}px`;
  style.clipPath = `polygon(${outline.map(([px, py]) => `${px}px ${py}px`).join()})`;
}

interface CornerFile {
  w: number;
  h: number;
  display: unknown;
  hsi: unknown;
  keys: unknown;
  shield: unknown;
}

/** Takes the corners from beside the picture; without them the known ones stay. */
export async function loadCockpitCorners(): Promise<void> {
  try {
    const response = await fetch("images/cockpit/cockpit.json");
    const { w, h, display, hsi, keys, shield } = (await response.json()) as CornerFile;
    if (!(w > 0 && h > 0 && isQuad(display) && isQuad(hsi) && isQuad(keys) && isQuad(shield)))
      throw new Error("a size, three screens and the shield's edge expected");
    const { perf } = picture.quads;
    picture = { size: { width: w, height: h }, quads: { display, hsi, keys, perf }, shield };
  } catch (error) {
    console.warn("cockpit.json:", error);
  }
}
