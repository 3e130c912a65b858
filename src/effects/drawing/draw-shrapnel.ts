/** Shrapnel is a few whole pixels of a 1080-line screen to the piece, so that it stays crisp at any size. */

import { LIFT_PER_HEIGHT } from "../../core/constants.js";
import { betweenTicks } from "../../core/run-flags.js";
import { camera, isNearView } from "../../core/screen/camera.js";
import { worldLayer } from "../../core/screen/layers.js";
import { app, HUD_DESIGN_H } from "../../core/screen/renderer.js";
import { LYING_TICKS, SHAPES, type ShrapnelPiece, shrapColour, shrapnel } from "../blasts/shrapnel.js";
import { fxLayer, painted } from "./fx-layers.js";

/** Pieces this far outside the view are left out, world units. */
const MARGIN = 600;

/** The middle of each shape, cells. */
const MIDDLES = SHAPES.map((cells) => ({
  x: cells.reduce((sum, [x]) => sum + x, 0) / cells.length,
  y: cells.reduce((sum, [, y]) => sum + y, 0) / cells.length,
}));

/** A turned cell's offset goes out onto the square round the middle, so that a diagonal cell has a pixel of its own. */
function toSquare(x: number, y: number): number {
  const longer = Math.max(Math.abs(x), Math.abs(y));
  return longer === 0 ? 1 : Math.sqrt(x * x + y * y) / longer;
}

/** `pixel` is the side of one shrapnel pixel, screen px. */
function drawPiece(piece: ShrapnelPiece, pixel: number): void {
  const x = betweenTicks(piece.px, piece.x);
  const y = betweenTicks(piece.py, piece.y);
  const z = betweenTicks(piece.pz, piece.z);
  const { scale, position } = worldLayer;
  const column = Math.round((x * scale.x + position.x) / pixel);
  const row = Math.round(((y - piece.lift - z * LIFT_PER_HEIGHT) * scale.y + position.y) / pixel);
  const tint = shrapColour(piece);
  const middle = MIDDLES[piece.shape];
  const cos = Math.cos(piece.rot);
  const sin = Math.sin(piece.rot);
  const alpha = 1 - piece.landed / LYING_TICKS;
  const heat = piece.landed > 0 ? 0 : 1 - piece.t / piece.T;
  const size = pixel / camera.zoom / painted.dot.width;
  for (const [cellX, cellY] of SHAPES[piece.shape]) {
    const dx = cellX - middle.x;
    const dy = cellY - middle.y;
    const turnedX = cos * dx - sin * dy;
    const turnedY = sin * dx + cos * dy;
    const out = toSquare(turnedX, turnedY);
    const screenX = (column + Math.round(turnedX * out) + 0.5) * pixel;
    const screenY = (row + Math.round(turnedY * out) + 0.5) * pixel;
    fxLayer.cover(painted.dot, {
      x: (screenX - position.x) / scale.x,
      y: (screenY - position.y) / scale.y,
      scaleX: size,
      scaleY: size,
      alpha,
      turn: 0,
      tint,
      heat,
    });
  }
}

export function drawShrapnel(): void {
  const pixel = Math.max(1, Math.round(app.screen.height / HUD_DESIGN_H));
  for (let i = 0; i < shrapnel.count; i++) {
    const piece = shrapnel.all[i];
    if (isNearView(piece, MARGIN)) drawPiece(piece, pixel);
  }
}
