/** The circle in which a side mission's launcher hides, dashed on a display as it is on the ground. */

import type { Container } from "pixi.js";
import type { Point } from "../../core/geometry.js";
import { searchedArea } from "../../missions/index.js";
import { AMBER, LINE } from "./hud-style.js";
import { addPainting, cssColour } from "./painting.js";

/** A dash with its gap, px; a small circle has fewer. */
const DASH = 9;
const LEAST_DASHES = 8;

/** `widest`: px from its middle to its line at most. The answer moves it, for a display round a point, px to a world unit. */
export function addSearchCircle(
  layer: Container,
  widest: number,
): (middle: Readonly<Point>, display: { readonly k: number }) => void {
  let radius = 0;
  const side = 2 * (widest + LINE);
  const { sprite, repaint } = addPainting(
    layer,
    side,
    side,
    (context) => {
      const dashes = Math.max(LEAST_DASHES, Math.round((2 * Math.PI * radius) / DASH));
      context.beginPath();
      for (let i = 0; i < dashes; i++) {
        const start = (2 * Math.PI * i) / dashes;
        context.moveTo(Math.cos(start) * radius, Math.sin(start) * radius);
        context.arc(0, 0, radius, start, start + (0.6 * 2 * Math.PI) / dashes);
      }
      context.lineWidth = LINE;
      context.strokeStyle = cssColour(AMBER, 0.9);
      context.stroke();
    },
    { isMoving: true },
  );
  return ({ x, y }, { k }) => {
    const area = searchedArea();
    sprite.visible = area !== null;
    if (!area) return;
    if (area.r * k !== radius) {
      radius = area.r * k;
      repaint();
    }
    sprite.position.set((area.x - x) * k, (area.y - y) * k);
  };
}
