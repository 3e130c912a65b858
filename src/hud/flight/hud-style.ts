/** What every display of the HUD shares: its colours, its type, its panels. */

import { type Container, Graphics, Text } from "pixi.js";
import { uiScale } from "../../core/screen/renderer.js";
import type { Theatre } from "../../core/world/theatre.js";
import { cssColour } from "./painting.js";

export const GREEN = 0x00ff00;
export const RED = 0xff0000;
export const AMBER = 0xffaa00;
export const WHITE = 0xffffff;
/** The panels' frames. */
export const HUD_FRAME = 0xc8c8c8;
/** Side missions' places, and the same in a row that isn't selected. */
export const MSN_COLOR = 0xffe14a;
export const MSN_DIM = 0xc9b13a;
export const WINGMAN_COLOR = 0x00ffcc;
export const DRONE_GREY = 0xb4b8bc;
export const JOLLY_COLOR = 0x7dff7a;

/** Lines of the screen that the HUD is laid out for; its width follows the window. */
export const SH = 1080;

const FONT = ["JetBrains Mono", "Courier New", "Courier", "monospace"];

/** Width of every thin line, px: a whole pixel also on a screen of 720 lines, where a thinner one would flicker. */
export const LINE = 1.5;

/** A dark rim round every letter: over a town or surf the panels' shade alone is too thin. */
const HALO = { color: 0x001400, alpha: 0.7, width: 3, join: "round" } as const;

/** A text that hardly ever changes; what changes in flight is made of `Words`. */
export function hudText(size: number, fill = GREEN): Text {
  return new Text({
    text: "",
    // Painted at its size on the screen, so that it stays sharp.
    resolution: uiScale(),
    style: { fontFamily: FONT, fontSize: size, fontWeight: "bold", fill, stroke: HALO },
  });
}

export interface Panel {
  /** The black behind the display; its opacity follows the ground below the jet. */
  shade: Graphics;
  frame: Graphics;
}

/** One of the HUD's displays in its panel. */
export interface Display {
  panel: Panel;
  update(theatre: Theatre | null): void;
}

/** A framed panel; `content` comes between its shade and its frame. */
export function addPanel(
  layer: Container,
  x: number,
  y: number,
  width: number,
  height: number,
  ...content: Container[]
): Panel {
  const shade = new Graphics().rect(0, 0, width, height).fill(0x000000);
  const frame = new Graphics().rect(0, 0, width, height).stroke({ color: HUD_FRAME, width: 3, alpha: 0.6 });
  shade.position.set(x, y);
  frame.position.set(x, y);
  layer.addChild(shade, ...content, frame);
  return { shade, frame };
}

/** Half the swap triangle's width. */
const TRIANGLE_R = 18;
const TRIANGLES = {
  down: [-1, -0.6, 1, -0.6, 0, 0.8],
  right: [-0.6, -1, -0.6, 1, 0.8, 0],
  left: [0.6, -1, 0.6, 1, -0.8, 0],
} as const;

/** The mark of a display that a button swaps, as in the cockpit's own displays. */
export function hudTriangle(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  dir: keyof typeof TRIANGLES,
): void {
  const corners = TRIANGLES[dir];
  context.beginPath();
  for (let k = 0; k < corners.length; k += 2)
    context.lineTo(x + corners[k] * TRIANGLE_R, y + corners[k + 1] * TRIANGLE_R);
  context.closePath();
  context.strokeStyle = cssColour(0xd8d8d8, 0.6);
  context.lineWidth = 3.5;
  context.lineJoin = "round";
  context.stroke();
}
