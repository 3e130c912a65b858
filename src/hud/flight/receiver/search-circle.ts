/** The circle in which a side mission's launcher hides, dashed on the receiver as it is on the ground. */

import type { Container } from "pixi.js";
import { playerCentre } from "../../../core/jet/player.js";
import { searchedArea } from "../../../missions/index.js";
import { AMBER, LINE } from "../hud-style.js";
import { addPainting, cssColour } from "../painting.js";
import { SCOPE, scope } from "./scope.js";

/** A dash with its gap, px; a small circle has fewer. */
const DASH = 9;
const LEAST_DASHES = 8;

export function addSearchCircle(layer: Container): () => void {
  let radius = 0;
  const side = 2 * (SCOPE + LINE);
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
  return () => {
    const area = searchedArea();
    sprite.visible = area !== null;
    if (!area) return;
    if (area.r * scope.k !== radius) {
      radius = area.r * scope.k;
      repaint();
    }
    const { x, y } = playerCentre();
    sprite.position.set((area.x - x) * scope.k, (area.y - y) * scope.k);
  };
}
