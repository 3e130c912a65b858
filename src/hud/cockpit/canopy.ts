/**
 * The ground beyond the canopy: the last frame's, seen as from just above the jet. The game looks down on it steeply, so
 * each row of the canopy takes the row of the frame that lies at its distance.
 */

import { DEGREE } from "../../core/geometry.js";
import { airLayer, uiLayer } from "../../core/screen/layers.js";
import { newCanvas } from "../../core/screen/new-canvas.js";
import { pageElement } from "../../core/screen/page.js";
import { app, canvas } from "../../core/screen/renderer.js";

/** Below the horizon at the canopy's upper and lower edge, radians: no sky is seen. */
const TOP = 3 * DEGREE;
const BOTTOM = 8 * DEGREE;
/** The nearest ground lies this far down in the frame, as a share of its height. */
const NEAREST_ROW = 0.72;
/** The eye is on the displays: the ground beyond is painted in pixels so large that it is out of focus, px. */
const PIXEL = 3;
/** Rows overlap by half of one, so that no gap shows between them. */
const ROW = 1.5;
const GROUND_COLOUR = "#26372b";

/** How far away the ground lies that is seen so far below the horizon, in heights of the eye. */
const distanceAt = (below: number): number => 1 / Math.tan(below);

/** The world as it was last drawn, without the HUD and all that flies; null when there is no picture of it. */
export function snapshotGround(): HTMLCanvasElement | null {
  const hidden = [airLayer, uiLayer].filter(({ visible }) => visible);
  try {
    for (const layer of hidden) layer.visible = false;
    app.render();
    const still = newCanvas(canvas.width, canvas.height);
    still.drawImage(canvas, 0, 0);
    return still.canvas;
  } catch (error) {
    console.warn("cockpit: ground snapshot", error);
    return null;
  } finally {
    for (const layer of hidden) layer.visible = true;
  }
}

export function drawCanopy(still: HTMLCanvasElement | null): void {
  const surface = pageElement<HTMLCanvasElement>("ckGround");
  const cols = Math.max(1, Math.round(surface.clientWidth / PIXEL));
  const rows = Math.max(1, Math.round(surface.clientHeight / PIXEL));
  surface.width = cols;
  surface.height = rows;
  const context = surface.getContext("2d");
  if (!context) return;
  context.fillStyle = GROUND_COLOUR;
  context.fillRect(0, 0, cols, rows);
  if (!still) return;
  const farthest = distanceAt(TOP);
  /** Rows of the frame to one height of the eye. */
  const scale = (NEAREST_ROW * still.height) / (farthest - distanceAt(BOTTOM));
  const perRadian = rows / (BOTTOM - TOP);
  for (let y = 0; y < rows; y++) {
    const distance = distanceAt(TOP + (y + 0.5) / perRadian);
    const sourceY = Math.min(still.height - 1, Math.max(0, (farthest - distance) * scale));
    const width = (cols / perRadian) * distance * scale;
    const left = (still.width - width) / 2;
    // Far rows reach past the frame's sides: there the plain ground shows.
    const from = Math.max(0, left);
    const taken = Math.min(still.width, left + width) - from;
    const k = cols / width;
    context.drawImage(still, from, sourceY, taken, 1, (from - left) * k, y, taken * k, ROW);
  }
  tintGlass(context, cols, rows);
}

/** The canopy's glass takes some of the colour, and some of the light. */
function tintGlass(context: CanvasRenderingContext2D, cols: number, rows: number): void {
  context.globalCompositeOperation = "saturation";
  context.fillStyle = "rgb(128 128 128 / 15%)";
  context.fillRect(0, 0, cols, rows);
  context.globalCompositeOperation = "multiply";
  context.fillStyle = "#ccc";
  context.fillRect(0, 0, cols, rows);
}
