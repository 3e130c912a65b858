/** TSD2: forty miles round the jet, with the ways home and what is worth a strike. */

import { PIXELS_PER_MILE, THEATER_SIZE } from "../../../core/constants.js";
import { type Point, type Pose, radians } from "../../../core/geometry.js";
import { player, playerCentre } from "../../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../../core/ship/carrier.js";
import { tanker } from "../../../core/sortie/tanker.js";
import { drones, wingman } from "../../../core/sortie/wingman.js";
import { headingOf } from "../../../core/world/target-heading.js";
import { kindOf } from "../../../core/world/target-kinds.js";
import { worldAirports, worldTargets } from "../../../core/world/world-lists.js";
import { droneAirborne, jollyInAir } from "../../../friendly/index.js";
import { searchedArea } from "../../../missions/index.js";
import { theaterManager } from "../../../theatre/index.js";
import { outlineLines } from "../../symbols/map-lines.js";
import { type TacticalIcon, TacticalIcons } from "../../symbols/tactical-icons.js";
import { bearing, miles, selectedWaypoint } from "../bearings.js";
import { fillDot, type Glass, glowText, INK, stroke, strokeCircle, strokeLine } from "../glass.js";
import type { CockpitPage } from "../page.js";

export const TSD2: CockpitPage = {
  id: "ckTsd2",
  header: ["TSD2", "HSD", "40 NM", "CNTL>"],
  footer: ["NORM", "BLOB"],
  paint: drawTsd2,
};

const RANGE = 40 * PIXELS_PER_MILE;
/** The map's corners lie farther than its ring. */
const REACH = 1.5 * RANGE;
const SEA = "#041420";
/** Over the land: a winter's snow would outshine the symbols on it. */
const SHADE = "rgba(2, 14, 12, 0.5)";
const OUTLINES: Readonly<Record<string, string>> = {
  border: "rgba(80, 140, 80, 0.6)",
  coast: "rgba(210, 190, 130, 0.55)",
};

/** The surface with the jet in its middle: world units from there, times `k`, are px. */
interface View {
  glass: Glass;
  x: number;
  y: number;
  k: number;
}

function drawTsd2(glass: Glass): void {
  const { context, w, h } = glass;
  const view: View = { glass, x: w / 2, y: h / 2, k: Math.min(w, h) / 2 / RANGE };
  context.fillStyle = SEA;
  context.fillRect(0, 0, w, h);
  drawLand(view);
  drawRings(view);
  drawSearchedArea(view);
  const waypoint = selectedWaypoint();
  if (waypoint) drawCourse(view, waypoint);
  drawBases(view);
  drawEnemies(view);
  drawFlight(view);
  glowText(glass, "N▲", w - 14, 14, INK.green, 12);
  if (!waypoint) return;
  const way = `${waypoint.name}  ${bearing(waypoint)}/${miles(waypoint)}`;
  glowText(glass, way, 8, h - 12, INK.magenta, 11, "left");
}

function placeOn({ x, y, k }: View, at: Readonly<Point>): [number, number] {
  const from = playerCentre();
  return [x + (at.x - from.x) * k, y + (at.y - from.y) * k];
}

/** The relief as the jet's own map has it: with a mainland it goes on past the theatre's edges. */
function drawLand(view: View): void {
  const { context } = view.glass;
  const relief = theaterManager.reliefCanvas;
  if (relief) {
    const pixel = (THEATER_SIZE * view.k) / relief.canvas.width;
    const [x, y] = placeOn(view, { x: 0, y: 0 });
    const { canvas, pad } = relief.wide ?? { canvas: relief.canvas, pad: 0 };
    context.globalAlpha = 0.85;
    context.imageSmoothingQuality = "high";
    context.drawImage(
      canvas,
      x - pad * pixel,
      y - pad * pixel,
      (relief.canvas.width + 2 * pad) * pixel,
      (relief.canvas.height + 2 * pad) * pixel,
    );
    context.globalAlpha = 1;
    context.fillStyle = SHADE;
    context.fillRect(0, 0, view.glass.w, view.glass.h);
  }
  for (const { pts, kind } of outlineLines(theaterManager)) {
    context.beginPath();
    for (let i = 0; i < pts.length; i += 2) context.lineTo(...placeOn(view, { x: pts[i], y: pts[i + 1] }));
    stroke(context, OUTLINES[kind], 1);
  }
}

function drawRings({ glass, x, y, k }: View): void {
  const { context } = glass;
  for (const mi of [10, 20, 30, 40]) {
    const r = mi * PIXELS_PER_MILE * k;
    context.setLineDash([3, 6]);
    strokeCircle(context, x, y, r, INK.green, 1, 0.35);
    context.setLineDash([]);
    if (mi < 40) glowText(glass, String(mi), x + 3, y - r + 8, INK.dim, 10, "left");
  }
}

/** Somewhere in it a side mission's launcher hides. */
function drawSearchedArea(view: View): void {
  const area = searchedArea();
  if (!area) return;
  const { context } = view.glass;
  context.setLineDash([5, 4]);
  strokeCircle(context, ...placeOn(view, area), area.r * view.k, INK.amber, 1.5);
  context.setLineDash([]);
}

function drawCourse(view: View, waypoint: Readonly<Point>): void {
  const { context } = view.glass;
  const [x, y] = placeOn(view, waypoint);
  strokeLine(context, [view.x, view.y], [x, y], INK.magenta, 1.5);
  context.beginPath();
  context.rect(x - 5, y - 5, 10, 10);
  stroke(context, INK.magenta, 1.5);
}

function drawIcon(view: View, icon: TacticalIcon, at: Readonly<Pose>, colour: string, size: number): void {
  const [x, y] = placeOn(view, at);
  TacticalIcons.drawIconSurface(view.glass.context, icon, x, y, radians(at.heading), colour, size);
}

/** The ship's hull, bow up: her course changes too slowly to matter here. */
const HULL = [0, -7, 3, -3, 3, 6, -3, 6, -3, -3] as const;

function drawBases(view: View): void {
  const { context } = view.glass;
  for (const airport of worldAirports) fillDot(context, ...placeOn(view, airport), 3, INK.white);
  if (carrier.active) {
    const [x, y] = placeOn(view, carrierPivotWorld());
    context.beginPath();
    for (let i = 0; i < HULL.length; i += 2) context.lineTo(x + HULL[i], y + HULL[i + 1]);
    context.fillStyle = INK.white;
    context.fill();
  }
  if (tanker.active) drawIcon(view, "aircraft", tanker, INK.white, 4);
}

/** Standing compounds, known or not, and the fighters that the radar has found. */
function drawEnemies(view: View): void {
  const from = playerCentre();
  for (const target of worldTargets) {
    if (!target.alive) continue;
    if (Math.abs(target.x - from.x) > REACH || Math.abs(target.y - from.y) > REACH) continue;
    const { mark } = kindOf(target);
    if (mark === "compound" && !target.unplaced)
      fillDot(view.glass.context, ...placeOn(view, target), 3, INK.red);
    else if (mark === "fighter" && target.detection > 0)
      drawIcon(view, "fighter", { x: target.x, y: target.y, heading: headingOf(target) }, INK.red, 5);
  }
}

function drawFlight(view: View): void {
  if (wingman.active) drawIcon(view, "aircraft", wingman, INK.cyan, 4);
  for (const drone of [drones.lead, drones.wing])
    if (droneAirborne(drone)) drawIcon(view, "aircraft", drone, INK.drone, 3.5);
  const jolly = jollyInAir();
  if (jolly) strokeCircle(view.glass.context, ...placeOn(view, jolly), 5, INK.jolly, 1.3);
  drawIcon(view, "aircraft", { ...playerCentre(), heading: player.heading }, INK.cyan, 6);
}
