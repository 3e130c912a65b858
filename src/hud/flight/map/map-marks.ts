/** What moves over the navigation map: the ways home, the flight, and what is worth a strike. */

import { DEGREE, type Point, type Pose } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { carrier } from "../../../core/ship/carrier.js";
import { tanker } from "../../../core/sortie/tanker.js";
import { drones, wingman } from "../../../core/sortie/wingman.js";
import { headingOf } from "../../../core/world/target-heading.js";
import { kindOf } from "../../../core/world/target-kinds.js";
import { worldAirports, worldTargets } from "../../../core/world/world-lists.js";
import type { StampBatch } from "../../../effects/index.js";
import { droneAirborne, jollyInAir } from "../../../friendly/index.js";
import { DRONE_GREY, JOLLY_COLOR, RED, WHITE, WINGMAN_COLOR } from "../hud-style.js";
import { aircraftSymbol, dotSymbol, helicopterSymbol, turnOf } from "../receiver/friends.js";
import { type DisplaySymbol, iconSymbol, newSymbol } from "../symbol-sheet.js";

/** Half the map's side, px. */
export const MAP_HALF = 100;
/** Friendly aircraft show only this far inside the edges, and enemies this far beyond them, px. */
const MARGIN = 4;
const COMPOUND_COLOR = 0xff2020;

const WINGMAN = aircraftSymbol(4.5, 3.5, 0x003040);
const DRONE = aircraftSymbol(4, 3.2, 0x202020);
const JOLLY = helicopterSymbol(3.5, 2, 1.2);
const TANKER = hullSymbol([3.75, 0, -2.5, -2.5, -2.5, 2.5]);
const SHIP = hullSymbol([5, 0, 2, 2, -4, 2, -4, -2, 2, -2]);
const PLACE = dotSymbol(2.2, 0.8);
const FIGHTER = iconSymbol("fighter", 4);
const ENEMY_DRONE = iconSymbol("sam", 2);

/** A filled shape, its nose to the right. */
function hullSymbol(corners: readonly number[]): DisplaySymbol {
  return newSymbol(10, 10, (context) => {
    context.beginPath();
    for (let k = 0; k < corners.length; k += 2) context.lineTo(corners[k], corners[k + 1]);
    context.fill();
  });
}

/** As the range button left it: px to a world unit. */
export const map = { k: 0 };

/** A world point as px from the map's middle. */
function toMap({ x, y }: Readonly<Point>): Point {
  return { x: (x - player.x) * map.k, y: (y - player.y) * map.k };
}

function drawShip(marks: StampBatch, symbol: DisplaySymbol, ship: Pose): void {
  marks.next(symbol.texture, toMap(ship)).rotation = turnOf(ship.heading);
}

export function drawBases(marks: StampBatch): void {
  if (tanker.active) drawShip(marks, TANKER, tanker);
  if (carrier.active) drawShip(marks, SHIP, carrier);
  for (const airport of worldAirports) marks.next(PLACE.texture, toMap(airport), WHITE);
}

function drawFriend(marks: StampBatch, symbol: DisplaySymbol, at: Pose, tint: number): void {
  const reach = (MAP_HALF - MARGIN) / map.k;
  if (Math.abs(at.x - player.x) >= reach || Math.abs(at.y - player.y) >= reach) return;
  const mark = marks.next(symbol.texture, toMap(at), tint);
  if (symbol !== JOLLY) mark.rotation = turnOf(at.heading);
}

export function drawFlight(marks: StampBatch): void {
  if (wingman.active) drawFriend(marks, WINGMAN, wingman, WINGMAN_COLOR);
  if (droneAirborne(drones.lead)) drawFriend(marks, DRONE, drones.lead, DRONE_GREY);
  if (droneAirborne(drones.wing)) drawFriend(marks, DRONE, drones.wing, DRONE_GREY);
  const jolly = jollyInAir();
  if (jolly) drawFriend(marks, JOLLY, jolly, JOLLY_COLOR);
}

/** Standing compounds, known or not, and the aircraft that the radar has found. */
export function drawEnemies(marks: StampBatch): void {
  const reach = (MAP_HALF + MARGIN) / map.k;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (!target.alive) continue;
    const { mark: symbolName, place } = kindOf(target);
    const isAircraft = place === "air";
    if (isAircraft ? target.detection <= 0 : symbolName !== "compound" || target.unplaced) continue;
    if (Math.abs(target.x - player.x) > reach || Math.abs(target.y - player.y) > reach) continue;
    const symbol = !isAircraft ? PLACE : symbolName === "fighter" ? FIGHTER : ENEMY_DRONE;
    const opacity = isAircraft ? Math.round(255 * target.detection) : 255;
    const mark = marks.next(symbol.texture, toMap(target), isAircraft ? RED : COMPOUND_COLOR, opacity);
    if (isAircraft) mark.rotation = headingOf(target) * DEGREE;
  }
}
