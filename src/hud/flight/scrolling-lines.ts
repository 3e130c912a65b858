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

/** One whose sprite is hidden waits for another part of the land. */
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
  let drawnLines: readonly MapLine[] = [];
  let drawnK = 0;
  let drawnDensity = 0;

  function sparePatch(): Patch {
    for (let i = 0; i < patches.length; i++) if (!patches[i].sprite.visible) return patches[i];
    const patch = newPatch(layer);
    patches.push(patch);
    return patch;
  }

  function drawPatch(column: number, row: number): Patch {
    const patch = sparePatch();
    patch.column = column;
    patch.row = row;
    patch.sprite.visible = true;
    paintPatch(patch, drawnLines, brushes, drawnK, drawnDensity);
    return patch;
  }

  return {
    update(lines, at, { k }) {
      // A patch is a whole number of dots wide, so that it meets its neighbours.
      const density = Math.ceil(PATCH * paintDensity(true)) / PATCH;
      if (lines !== drawnLines || k !== drawnK || density !== drawnDensity) {
        for (const { sprite } of patches) sprite.visible = false;
        drawnLines = lines;
        drawnK = k;
        drawnDensity = density;
      }
      // The display's middle on the drawn lines, px.
      const middle = { x: at.x * k, y: at.y * k };
      const reach = half + AHEAD;
      for (const patch of patches) if (patch.sprite.visible) slide(patch, middle, reach);
      const missing = lines.length > 0 ? findMissing(patches, middle, reach) : null;
      if (missing) slide(drawPatch(missing.column, missing.row), middle, reach);
    },
  };
}

/** Puts a patch in its place, and hides it once it has gone out of reach. */
function slide({ sprite, column, row }: Patch, middle: Readonly<Point>, reach: number): void {
  const x = column * PATCH - middle.x;
  const y = row * PATCH - middle.y;
  sprite.position.set(x, y);
  sprite.visible = x <= reach && y <= reach && x + PATCH >= -reach && y + PATCH >= -reach;
}

/** The patch in reach that isn't drawn yet and lies nearest to the middle; null when all are there. */
function findMissing(
  patches: readonly Patch[],
  { x, y }: Readonly<Point>,
  reach: number,
): { column: number; row: number } | null {
  let missing = null;
  let least = Infinity;
  const column1 = Math.floor((x + reach) / PATCH);
  const row1 = Math.floor((y + reach) / PATCH);
  for (let column = Math.floor((x - reach) / PATCH); column <= column1; column++)
    for (let row = Math.floor((y - reach) / PATCH); row <= row1; row++) {
      if (isDrawn(patches, column, row)) continue;
      const away = ((column + 0.5) * PATCH - x) ** 2 + ((row + 0.5) * PATCH - y) ** 2;
      if (away >= least) continue;
      missing = { column, row };
      least = away;
    }
  return missing;
}

function isDrawn(patches: readonly Patch[], column: number, row: number): boolean {
  for (let i = 0; i < patches.length; i++) {
    const patch = patches[i];
    if (patch.sprite.visible && patch.column === column && patch.row === row) return true;
  }
  return false;
}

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
  for (let brush = 0; brush < brushes.length; brush++) {
    const { kind, rim, line } = brushes[brush];
    context.beginPath();
    for (let i = 0; i < lines.length; i++)
      if (lines[i].kind === kind && isInPatch(lines[i], x0, y0, k))
        traceLine(context, lines[i].pts, x0, y0, k);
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
