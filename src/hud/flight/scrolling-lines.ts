/**
 * The land's lines below a moving display. They are drawn in square patches that then only slide along; a patch that
 * comes into view is drawn ahead of time, one a frame, so that no frame pays for many.
 */

import { type CanvasSource, type Container, Sprite, Texture } from "pixi.js";
import type { Point } from "../../core/geometry.js";
import type { MapLine, MapLineKind } from "../symbols/map-line.js";
import { LINE } from "./hud-style.js";
import { cssColour, newCanvasSource, paintDensity, resizeSource } from "./painting.js";

/** How a kind of line shows. */
export interface LineLook {
  kind: MapLineKind;
  colour: number;
  alpha: number;
  /** Opacity of a broader dark line below it, for lines over the world itself. */
  rim?: number;
}

/** Side of a patch, px of the display. */
const PATCH = 100;
/** Patches reach this far past the display's edge before they are shown. */
const AHEAD = 60;
/** Points nearer than this to the one before are left out, px. */
const LEAST_STEP = 0.7;

const RIM_WIDTH = LINE + 2;

/** A look as a canvas wants it. */
interface Brush {
  kind: MapLineKind;
  rim: string;
  line: string;
}

interface Patch {
  sprite: Sprite;
  source: CanvasSource;
  column: number;
  row: number;
}

function newPatch(layer: Container): Patch {
  const source = newCanvasSource();
  const sprite = layer.addChild(new Sprite(new Texture({ source, dynamic: true })));
  return { sprite, source, column: 0, row: 0 };
}

export interface ScrollingLines {
  /** Shows the lines round a world point, `k` px to a world unit on their display. */
  update(lines: readonly MapLine[], middle: Readonly<Point>, display: { readonly k: number }): void;
}

/** `half` is the display's half side, px; what `looks` names first lies lowest. */
export function addScrollingLines(
  layer: Container,
  half: number,
  looks: readonly LineLook[],
): ScrollingLines {
  const brushes = looks.map(({ kind, colour, alpha, rim = 0 }): Brush => {
    return { kind, rim: cssColour(0x000000, rim), line: cssColour(colour, alpha) };
  });
  const patches: Patch[] = [];
  const spare: Patch[] = [];
  let drawnLines: readonly MapLine[] = [];
  let drawnK = 0;
  let drawnDensity = 0;

  function forget(patch: Patch): void {
    patch.sprite.visible = false;
    spare.push(patch);
  }

  function drawPatch(column: number, row: number): Patch {
    const patch = spare.pop() ?? newPatch(layer);
    patch.column = column;
    patch.row = row;
    patch.sprite.visible = true;
    paintPatch(patch, drawnLines, brushes, drawnK, drawnDensity);
    patches.push(patch);
    return patch;
  }

  return {
    update(lines, { x, y }, { k }) {
      // A patch is a whole number of dots wide, so that it meets its neighbours.
      const density = Math.ceil(PATCH * paintDensity(true)) / PATCH;
      if (lines !== drawnLines || k !== drawnK || density !== drawnDensity) {
        for (const patch of patches) forget(patch);
        patches.length = 0;
        drawnLines = lines;
        drawnK = k;
        drawnDensity = density;
      }
      const cx = x * k;
      const cy = y * k;
      const reach = half + AHEAD;
      for (let i = patches.length - 1; i >= 0; i--) {
        const { sprite, column, row } = patches[i];
        const px = column * PATCH - cx;
        const py = row * PATCH - cy;
        if (px > reach || py > reach || px + PATCH < -reach || py + PATCH < -reach) {
          forget(patches[i]);
          patches.splice(i, 1);
        } else sprite.position.set(px, py);
      }
      if (lines.length === 0 || !findMissing(patches, cx, cy, reach)) return;
      const { column, row } = missing;
      drawPatch(column, row).sprite.position.set(column * PATCH - cx, row * PATCH - cy);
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
      const away = ((column + 0.5) * PATCH - cx) ** 2 + ((row + 0.5) * PATCH - cy) ** 2;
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

/** The lines of the patch that is being painted. */
const inPatch: MapLine[] = [];

/** Paints what a patch holds of each line: its neighbours have the rest. */
function paintPatch(
  { source, column, row }: Patch,
  lines: readonly MapLine[],
  brushes: readonly Brush[],
  k: number,
  density: number,
): void {
  resizeSource(source, PATCH, PATCH, density);
  const context = source.context2D;
  context.setTransform(density, 0, 0, density, 0, 0);
  context.clearRect(0, 0, PATCH, PATCH);
  context.lineJoin = "round";
  const x0 = column * PATCH;
  const y0 = row * PATCH;
  inPatch.length = 0;
  for (let i = 0; i < lines.length; i++) if (isInPatch(lines[i], x0, y0, k)) inPatch.push(lines[i]);
  for (const { kind, rim, line } of brushes) {
    context.beginPath();
    for (const each of inPatch) if (each.kind === kind) traceLine(context, each.pts, x0, y0, k);
    context.strokeStyle = rim;
    context.lineWidth = RIM_WIDTH;
    context.stroke();
    context.strokeStyle = line;
    context.lineWidth = LINE;
    context.stroke();
  }
  source.update();
}

function isInPatch(line: MapLine, x0: number, y0: number, k: number): boolean {
  return (
    line.x1 * k > x0 - RIM_WIDTH &&
    line.y1 * k > y0 - RIM_WIDTH &&
    line.x0 * k < x0 + PATCH + RIM_WIDTH &&
    line.y0 * k < y0 + PATCH + RIM_WIDTH
  );
}

/** Draws a run of world points, `k` px to a unit, without the steps that are too small to see. */
function traceLine(path: CanvasPath, pts: readonly number[], x0: number, y0: number, k: number): void {
  let x = pts[0] * k - x0;
  let y = pts[1] * k - y0;
  path.moveTo(x, y);
  for (let i = 2; i < pts.length; i += 2) {
    const nextX = pts[i] * k - x0;
    const nextY = pts[i + 1] * k - y0;
    if (i < pts.length - 2 && Math.abs(nextX - x) + Math.abs(nextY - y) < LEAST_STEP) continue;
    x = nextX;
    y = nextY;
    path.lineTo(x, y);
  }
}
