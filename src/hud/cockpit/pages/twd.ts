/** TWD: the warning receiver, ten miles round the jet. What lies farther sits on the ring, in its direction. */

import { enemyMissileNamed } from "../../../core/arsenal/arsenal.js";
import { PIXELS_PER_MILE } from "../../../core/constants.js";
import { type Point, type Pose, radians } from "../../../core/geometry.js";
import { player, playerCentre } from "../../../core/jet/player.js";
import { activeWaypoints } from "../../../core/sortie/waypoint.js";
import { drones, wingman } from "../../../core/sortie/wingman.js";
import { headingOf } from "../../../core/world/target-heading.js";
import { kindOf } from "../../../core/world/target-kinds.js";
import { projectiles, worldTargets } from "../../../core/world/world-lists.js";
import type { WorldTarget } from "../../../core/world/world-target.js";
import { droneAirborne, jollyInAir } from "../../../friendly/index.js";
import { playerShooter } from "../../../weapons/index.js";
import { hasActiveRadar, isCompound, isWaypoint, launcherOf } from "../../flight/receiver/threats.js";
import { type TacticalIcon, TacticalIcons } from "../../symbols/tactical-icons.js";
import { headingFigures } from "../bearings.js";
import { isComing } from "../condition.js";
import { fillDot, type Glass, glowText, INK, roseLabel, stroke, strokeCircle, strokeLine } from "../glass.js";
import type { CockpitPage } from "../page.js";

export const TWD: CockpitPage = {
  id: "ckTwd",
  header: ["TWD", "RWR", "10 NM", "CNTL>"],
  footer: ["OPER", "SEMI"],
  paint: drawTwd,
};

const RANGE = 10 * PIXELS_PER_MILE;
/** Room for the figures outside the ring, px. */
const ROOM = 22;

/** The receiver's face: its middle and its ring, px. */
interface Scope {
  glass: Glass;
  x: number;
  y: number;
  r: number;
}

function drawTwd(glass: Glass): void {
  const { w, h } = glass;
  const scope: Scope = { glass, x: w / 2, y: h / 2, r: Math.min(w, h) / 2 - ROOM };
  drawFace(scope);
  drawWedge(scope);
  drawLaunches(scope);
  const { sensor, target } = playerShooter.lock;
  if (sensor === "radar" && target)
    strokeLine(glass.context, [scope.x, scope.y], placeOn(scope, target), "#ccffcc", 1.5);
  drawWaypoints(scope);
  const count = worldTargets.filter((contact) => drawContact(scope, contact)).length;
  drawFriends(scope);
  drawIcon(scope, "aircraft", playerCentre(), player.heading, INK.green, 6);
  glowText(glass, `HDG ${headingFigures()}`, 8, 12, INK.green, 12, "left");
  const contacts = count === 0 ? "CLEAN" : `${count} CONTACT${count > 1 ? "S" : ""}`;
  glowText(glass, contacts, w - 8, 12, count === 0 ? INK.green : INK.amber, 12, "right");
}

function reachOf({ x, y }: Readonly<Point>): number {
  const from = playerCentre();
  return Math.hypot(x - from.x, y - from.y);
}

function placeOn({ x, y, r }: Scope, at: Readonly<Point>): [number, number] {
  const from = playerCentre();
  const distance = reachOf(at);
  const k = r / Math.max(RANGE, distance);
  return [x + (at.x - from.x) * k, y + (at.y - from.y) * k];
}

function drawIcon(
  scope: Scope,
  icon: TacticalIcon,
  at: Readonly<Point>,
  heading: number,
  colour: string,
  size: number,
): void {
  const [x, y] = placeOn(scope, at);
  TacticalIcons.drawIconSurface(scope.glass.context, icon, x, y, radians(heading), colour, size);
}

function drawFace({ glass, x, y, r }: Scope): void {
  const { context } = glass;
  strokeCircle(context, x, y, r, INK.green, 1.5, 0.8);
  context.setLineDash([4, 5]);
  strokeCircle(context, x, y, r / 2, INK.green, 1, 0.35);
  context.setLineDash([]);
  context.beginPath();
  for (let degrees = 0; degrees < 360; degrees += 10) {
    const [sin, cos] = [Math.sin(radians(degrees)), Math.cos(radians(degrees))];
    const inner = r - (degrees % 30 === 0 ? 9 : 4);
    context.moveTo(x + sin * r, y - cos * r);
    context.lineTo(x + sin * inner, y - cos * inner);
    if (degrees % 30 === 0)
      glowText(glass, roseLabel(degrees, 2), x + sin * (r + 12), y - cos * (r + 12), INK.green, 11);
  }
  stroke(context, INK.green, 1, 0.8);
  glowText(glass, "5", x + r / 2 + 6, y - 6, INK.dim, 10, "left");
  glowText(glass, "10", x + r + 2, y - r + 10, INK.dim, 10, "left");
}

/** Where the radar looks. */
function drawWedge({ glass: { context }, x, y, r }: Scope): void {
  const nose = radians(player.heading - 90);
  context.beginPath();
  context.moveTo(x, y);
  context.arc(x, y, r, nose - Math.PI / 6, nose + Math.PI / 6);
  context.closePath();
  context.globalAlpha = 0.06;
  context.fillStyle = INK.green;
  context.fill();
  stroke(context, INK.green, 1, 0.45);
}

/** A line to whoever has fired at the jet: amber to a radar on the ground or at sea, else red. */
function drawLaunches(scope: Scope): void {
  for (const shot of projectiles) {
    const launcher = isComing(shot) ? launcherOf(shot) : null;
    if (!launcher) continue;
    const colour = enemyMissileNamed(shot.name)?.isSurfaceLaunched ? INK.amber : INK.red;
    strokeLine(scope.glass.context, [scope.x, scope.y], placeOn(scope, launcher), colour, 1.5);
  }
}

function drawWaypoints(scope: Scope): void {
  const { context } = scope.glass;
  activeWaypoints.forEach((waypoint, i) => {
    const [x, y] = placeOn(scope, waypoint);
    if (i === player.selectedWaypointIndex) {
      context.beginPath();
      context.rect(x - 6, y - 6, 12, 12);
      context.globalAlpha = 0.4;
      context.fillStyle = INK.green;
      context.fill();
      stroke(context, INK.green, 2);
    } else if (waypoint.type !== "jolly") fillDot(context, x, y, 3, INK.white);
  });
}

interface Look {
  icon: TacticalIcon;
  colour: string;
  size: number;
  heading: number;
}

function lookOf(target: WorldTarget): Look | null {
  const heading = headingOf(target);
  switch (kindOf(target).mark) {
    case "fighter":
      return { icon: "fighter", colour: INK.red, size: 5, heading };
    case "site":
      return { icon: "structure", colour: target.samDown ? INK.white : INK.amber, size: 5, heading: 0 };
    case "compound": {
      const isActive = isCompound(target) && hasActiveRadar(target);
      return { icon: "structure", colour: isActive ? INK.amber : INK.white, size: 4, heading: 0 };
    }
    case "drone":
    case "unit":
      return { icon: "ground", colour: INK.red, size: 3, heading };
    case null:
      return null;
  }
}

/** Draws a target that the radar knows; false when it is none or too far, which no fighter is. */
function drawContact(scope: Scope, target: WorldTarget): boolean {
  if (!target.alive || target.detection <= 0 || isWaypoint(target)) return false;
  if (kindOf(target).mark !== "fighter" && reachOf(target) > RANGE) return false;
  const look = lookOf(target);
  if (!look) return false;
  scope.glass.context.globalAlpha = Math.min(1, target.detection);
  drawIcon(scope, look.icon, target, look.heading, look.colour, look.size);
  scope.glass.context.globalAlpha = 1;
  return true;
}

function drawFriends(scope: Scope): void {
  const { context } = scope.glass;
  const plane = (at: Pose, colour: string, size: number): void =>
    drawIcon(scope, "aircraft", at, at.heading, colour, size);
  if (wingman.active) plane(wingman, INK.cyan, 5);
  for (const drone of [drones.lead, drones.wing]) if (droneAirborne(drone)) plane(drone, INK.drone, 4);
  const jolly = jollyInAir();
  if (!jolly) return;
  const [x, y] = placeOn(scope, jolly);
  strokeCircle(context, x, y, 6, INK.jolly, 1.5);
  strokeLine(context, [x - 4, y], [x + 4, y], INK.jolly, 1.5);
  strokeLine(context, [x, y - 4], [x, y + 4], INK.jolly, 1.5);
}
