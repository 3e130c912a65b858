/**
 * The land's lines below a moving display. They are drawn in square patches that then only slide along; a patch that
 * comes into view is drawn ahead of time, one a frame, so that no frame pays for many.
 */

import { type Container, Graphics } from "pixi.js";
import type { MapLine, MapLineKind } from "../symbols/map-lines.js";
import { LINE, WHITE } from "./hud-style.js";

/** How strongly each kind shows, in the order of drawing. */
const STROKES: readonly (readonly [MapLineKind, alpha: number])[] = [
  ["coast", 0.42],
  ["river", 0.14],
  ["border", 0.22],
  ["rim", 0.32],
  ["wall", 0.6],
  ["hatch", 0.13],
];

/** Side of a patch, px of the display. */
const PATCH = 100;
/** Patches reach this far past the display's edge before they are shown. */
const AHEAD = 60;
/** Points nearer than this to the one before are left out, px. */
const LEAST_STEP = 0.7;

interface Patch {
  graphics: Graphics;
  column: number;
  row: number;
}

export interface ScrollingLines {
  /** Shows the lines round a world point, `k` px to a world unit. */
  update(lines: readonly MapLine[], x: number, y: number, k: number): void;
}

/** `half` is the display's half side, px. */
export function addScrollingLines(layer: Container, half: number): ScrollingLines {
  const patches: Patch[] = [];
  const spare: Patch[] = [];
  let drawnLines: readonly MapLine[] = [];
  let drawnK = 0;

  function forget(patch: Patch): void {
    patch.graphics.visible = false;
    spare.push(patch);
  }

  function drawPatch(column: number, row: number): void {
    const patch = spare.pop() ?? { graphics: layer.addChild(new Graphics()), column, row };
    Object.assign(patch, { column, row });
    patch.graphics.visible = true;
    patch.graphics.clear();
    drawLines(patch.graphics, drawnLines, column, row, drawnK);
    patches.push(patch);
  }

  return {
    update(lines, x, y, k) {
      if (lines !== drawnLines || k !== drawnK) {
        for (const patch of patches) forget(patch);
        patches.length = 0;
        drawnLines = lines;
        drawnK = k;
      }
      const cx = x * k;
      const cy = y * k;
      const reach = half + AHEAD;
      for (let i = patches.length - 1; i >= 0; i--) {
        const { graphics, column, row } = patches[i];
        const px = column * PATCH - cx;
        const py = row * PATCH - cy;
        if (px > reach || py > reach || px + PATCH < -reach || py + PATCH < -reach) {
          forget(patches[i]);
          patches.splice(i, 1);
        } else graphics.position.set(px, py);
      }
      if (lines.length === 0 || !findMissing(patches, cx, cy, reach)) return;
      drawPatch(missing.column, missing.row);
      patches[patches.length - 1].graphics.position.set(
        missing.column * PATCH - cx,
        missing.row * PATCH - cy,
      );
    },
  };
}

/** The last answer of `findMissing`: one record, since it is asked every frame. */
const missing = { column: 0, row: 0 };

/** Finds the patch in reach that isn't drawn yet and lies nearest to the middle; false when all are there. */
function findMissing(patches: readonly Patch[], cx: number, cy: number, reach: number): boolean {
  let least = Infinity;
  const column1 = Math.floor((cx + reach) / PATCH);
  const row1 = Math.floor((cy + reach) / PATCH);
  for (let column = Math.floor((cx - reach) / PATCH); column <= column1; column++)
    for (let row = Math.floor((cy - reach) / PATCH); row <= row1; row++) {
      if (isDrawn(patches, column, row)) continue;
      const away = Math.hypot((column + 0.5) * PATCH - cx, (row + 0.5) * PATCH - cy);
      if (away >= least) continue;
      missing.column = column;
      missing.row = row;
      least = away;
    }
  return least < Infinity;
}

function isDrawn(patches: readonly Patch[], column: number, row: number): boolean {
  for (let i = 0; i < patches.length; i++)
    if (patches[i].column === column && patches[i].row === row) return true;
  return false;
}

/** Each short run belongs to the patch that holds its middle; it may reach a little beyond. */
function drawLines(
  graphics: Graphics,
  lines: readonly MapLine[],
  column: number,
  row: number,
  k: number,
): void {
  const x0 = column * PATCH;
  const y0 = row * PATCH;
  for (const [kind, alpha] of STROKES) {
    let isEmpty = true;
    for (const line of lines) {
      if (line.kind !== kind) continue;
      const mx = ((line.x0 + line.x1) / 2) * k - x0;
      const my = ((line.y0 + line.y1) / 2) * k - y0;
      if (mx < 0 || my < 0 || mx >= PATCH || my >= PATCH) continue;
      traceLine(graphics, line.pts, x0, y0, k);
      isEmpty = false;
    }
    if (!isEmpty) graphics.stroke({ color: WHITE, width: LINE, alpha });
  }
}

/** Draws a run of world points, `k` px to a unit, without the steps that are too small to see. */
export function traceLine(
  graphics: Graphics,
  pts: readonly number[],
  x0: number,
  y0: number,
  k: number,
): void {
  let x = pts[0] * k - x0;
  let y = pts[1] * k - y0;
  graphics.moveTo(x, y);
  for (let i = 2; i < pts.length; i += 2) {
    const nextX = pts[i] * k - x0;
    const nextY = pts[i + 1] * k - y0;
    if (i < pts.length - 2 && Math.abs(nextX - x) + Math.abs(nextY - y) < LEAST_STEP) continue;
    x = nextX;
    y = nextY;
    graphics.lineTo(x, y);
  }
}
