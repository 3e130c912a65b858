/** The standby display: a compass card, heading up, with the way to the selected waypoint. */

import { radians } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { TacticalIcons } from "../../symbols/tactical-icons.js";
import { bearing, headingFigures, miles, selectedWaypoint } from "../bearings.js";
import { type Glass, glowText, INK, roseLabel, strokeCircle, strokeLine } from "../glass.js";
import type { CockpitPage } from "../page.js";

export const HSI: CockpitPage = { id: "ckHsi", header: [], footer: [], paint: drawHsi };

/** A screen so small has room for so many letters of a name. */
const NAME_LETTERS = 10;

function drawHsi(glass: Glass): void {
  const { context, w: s } = glass;
  const r = 0.36 * s;
  const waypoint = selectedWaypoint();
  context.fillStyle = "#020402";
  context.fillRect(0, 0, s, glass.h);
  context.save();
  context.translate(s / 2, 0.54 * s);
  context.save();
  context.rotate(-radians(player.heading));
  drawCard(glass, r, s);
  if (waypoint) drawCourse(context, r, radians(Number(bearing(waypoint))));
  context.restore();
  strokeCircle(context, 0, 0, r, INK.white, 1.2);
  context.fillStyle = INK.amber;
  fillTriangle(context, [0, -r - 1], [-4, -r - 8], [4, -r - 8]);
  TacticalIcons.drawIconSurface(context, "aircraft", 0, 0, 0, INK.green, Math.max(4, 0.035 * s));
  context.restore();

  context.strokeStyle = INK.white;
  context.lineWidth = 1;
  context.strokeRect(0.4 * s, 2, 0.2 * s, 0.1 * s);
  glowText(glass, headingFigures(), s / 2, 2 + 0.05 * s, INK.white, Math.max(9, 0.075 * s));
  if (!waypoint) return;
  glowText(glass, miles(waypoint), 4, s - 9, INK.magenta, Math.max(8, 0.065 * s), "left");
  const name = waypoint.name.slice(0, NAME_LETTERS);
  glowText(glass, name, s - 4, s - 9, INK.magenta, Math.max(7, 0.055 * s), "right");
}

/** Ticks every 5 degrees, and figures that read outwards. */
function drawCard(glass: Glass, r: number, s: number): void {
  const { context } = glass;
  for (let degrees = 0; degrees < 360; degrees += 5) {
    const length = degrees % 30 === 0 ? 0.16 : degrees % 10 === 0 ? 0.1 : 0.05;
    context.save();
    context.rotate(radians(degrees));
    strokeLine(context, [0, -r], [0, -r * (1 - length)], INK.white, 1);
    if (degrees % 30 === 0)
      glowText(glass, roseLabel(degrees, 1), 0, -0.7 * r, INK.white, Math.max(8, 0.075 * s));
    context.restore();
  }
}

function drawCourse(context: CanvasRenderingContext2D, r: number, course: number): void {
  context.rotate(course);
  strokeLine(context, [0, 0.5 * r], [0, -0.48 * r], INK.magenta, 2);
  context.fillStyle = INK.magenta;
  fillTriangle(context, [0, -0.62 * r], [-0.09 * r, -0.46 * r], [0.09 * r, -0.46 * r]);
}

function fillTriangle(context: CanvasRenderingContext2D, ...corners: [number, number][]): void {
  context.beginPath();
  for (const corner of corners) context.lineTo(...corner);
  context.closePath();
  context.fill();
}
