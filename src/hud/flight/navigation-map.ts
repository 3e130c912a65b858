/** The navigation map: the theatre's relief moving under the jet, with the ways home and what is worth a strike. */

import { Container, Graphics, Sprite, Texture } from "pixi.js";
import { carrier } from "../../core/carrier.js";
import { THEATER_SIZE } from "../../core/constants.js";
import type { Pose } from "../../core/geometry.js";
import type { Island } from "../../core/island.js";
import { terrainMask } from "../../core/layers.js";
import { player } from "../../core/player.js";
import { tanker } from "../../core/tanker.js";
import { drones, wingman } from "../../core/wingman.js";
import { worldAirports, worldTargets } from "../../core/world-lists.js";
import { hudRangeFactor } from "../../flight/index.js";
import { droneAirborne, jollyInAir } from "../../friendly/index.js";
import type { ReliefMap } from "../../landscape/relief-map.js";
import type { TheaterManager } from "../../theatre/theater-manager.js";
import { edgeRuns, isShore } from "../symbols/map-lines.js";
import {
  addPanel,
  DRONE_GREY,
  GREEN,
  JOLLY_COLOR,
  type Panel,
  RED,
  SH,
  WHITE,
  WINGMAN_COLOR,
} from "./hud-style.js";
import { beginMarks, endMarks, type Marks, markShape, newMarks, placeMark, symbolShape } from "./marks.js";
import { aircraftShape, helicopterShape, turnOf } from "./receiver/friends.js";
import { scopeRange } from "./receiver/scope.js";
import { traceLine } from "./scrolling-lines.js";

const SIDE = 200;
const HALF = SIDE / 2;
const LEFT = 425;
const TOP = SH - 210;
/** World units across the map for a range factor of 1. */
const RANGE = 125_000;
/** Friendly aircraft show only this far inside the edges, px. */
const MARGIN = 4;
/** A winter's snow would outshine the symbols on it. */
const RELIEF_TINT = 0xb4b4b4;
/** The map's picture shows this far inside the frame, px. */
const INSIDE_FRAME = 3;

const WINGMAN = aircraftShape(4.5, 3.5, 0x003040);
const DRONE = aircraftShape(4, 3.2, 0x202020);
const JOLLY = helicopterShape(3.5, 2, 1.2);
const TANKER = markShape((graphics) => graphics.poly([3.75, 0, -2.5, -2.5, -2.5, 2.5]).fill(WHITE));
const SHIP = markShape((graphics) =>
  graphics
    .poly([5, 0, 2, 2, -4, 2, -4, -2, 2, -2])
    .fill(WHITE)
    .stroke({ color: 0x000000, width: 0.8, alpha: 0.6 }),
);
const dot = (fill: number) =>
  markShape((graphics) =>
    graphics.circle(0, 0, 2.2).fill(fill).stroke({ color: 0x000000, width: 0.8, alpha: 0.6 }),
  );
const AIRFIELD = dot(WHITE);
const COMPOUND = dot(0xff2020);
const FIGHTER = symbolShape("fighter", 4);
const ENEMY_DRONE = symbolShape("sam", 2);

export interface NavigationMap {
  panel: Panel;
  update(theatre: TheaterManager | null): void;
}

/** World units to a px. */
function mapScale(): number {
  return SIDE / (RANGE * hudRangeFactor());
}

export function addNavigationMap(layer: Container): NavigationMap {
  const clipped = new Container();
  terrainMask.rect(INSIDE_FRAME, INSIDE_FRAME, SIDE - 2 * INSIDE_FRAME, SIDE - 2 * INSIDE_FRAME).fill(WHITE);
  clipped.mask = terrainMask;
  const land = new Container({ position: { x: HALF, y: HALF } });
  const relief = addRelief(land);
  const outlines = addOutlines(land);
  const fixed = new Graphics();
  const things = new Container({ position: { x: HALF, y: HALF } });
  clipped.addChild(land, things, fixed);
  const marks = newMarks(things);
  const content = new Container({ position: { x: LEFT, y: TOP } });
  content.addChild(clipped, terrainMask);
  const panel = addPanel(layer, LEFT, TOP, SIDE, SIDE, content);
  fixed
    .circle(HALF, HALF, (scopeRange() / hudRangeFactor()) * (SIDE / RANGE))
    .stroke({ color: GREEN, width: 1, alpha: 0.55 });
  fixed.circle(HALF, HALF, 3).fill(0x00e5ff).stroke({ color: 0x003040, width: 1 });
  return {
    panel,
    update(theatre) {
      const k = mapScale();
      relief(theatre?.reliefCanvas ?? null, k);
      outlines(theatre, k);
      beginMarks(marks);
      drawBases(marks, k);
      drawFlight(marks, k);
      drawEnemies(marks, k);
      endMarks(marks);
    },
  };
}

/** The relief picture: with a mainland its larger version, which goes on past the theatre's edges. */
function addRelief(land: Container): (map: ReliefMap | null, k: number) => void {
  const sprite = land.addChild(new Sprite({ visible: false, tint: RELIEF_TINT }));
  let shown: ReliefMap | null = null;
  let pad = 0;
  return (map, k) => {
    if (map !== shown) {
      if (shown) sprite.texture.destroy(true);
      shown = map;
      pad = map?.wide?.pad ?? 0;
      sprite.texture = map ? Texture.from(map.wide?.canvas ?? map.canvas) : Texture.EMPTY;
      // The picture is shown much smaller than it is: without these its mountains would glitter as they move.
      sprite.texture.source.autoGenerateMipmaps = map !== null;
      sprite.visible = map !== null;
    }
    if (!map) return;
    const pixel = (k * THEATER_SIZE) / map.canvas.width;
    sprite.scale.set(pixel);
    sprite.position.set(-player.x * k - pad * pixel, -player.y * k - pad * pixel);
  };
}

/** The islands' and sectors' outlines, drawn once for each range and theatre. */
function addOutlines(land: Container): (theatre: TheaterManager | null, k: number) => void {
  const graphics = land.addChild(new Graphics());
  let drawnFor = -1;
  let drawnK = 0;
  return (theatre, k) => {
    const made = theatre?.theatresMade ?? 0;
    if (made !== drawnFor || k !== drawnK) {
      drawnFor = made;
      drawnK = k;
      graphics.clear();
      for (const island of theatre?.islands ?? [])
        drawOutline(graphics, island, k, theatre?.reliefCanvas !== null);
    }
    graphics.position.set(-player.x * k, -player.y * k);
  };
}

function drawOutline(graphics: Graphics, { points, landmass }: Island, k: number, hasRelief: boolean): void {
  if (!hasRelief) graphics.poly(points.map(({ x, y }) => ({ x: x * k, y: y * k }))).fill(0x228b22);
  for (const run of edgeRuns(points, landmass ? isShore : undefined)) traceLine(graphics, run, 0, 0, k);
  const isSector = landmass && hasRelief;
  graphics.stroke({ color: isSector ? 0x1f3a1f : 0xc2b280, width: 1, alpha: isSector ? 0.8 : 0.6 });
}

function isWellInside(x: number, y: number): boolean {
  return Math.abs(x) < HALF - MARGIN && Math.abs(y) < HALF - MARGIN;
}

function placeFriend(marks: Marks, shape: typeof WINGMAN, at: Pose, k: number, tint: number): void {
  const x = (at.x - player.x) * k;
  const y = (at.y - player.y) * k;
  if (isWellInside(x, y)) placeMark(marks, shape, x, y, shape === JOLLY ? 0 : turnOf(at.heading), tint);
}

function drawFlight(marks: Marks, k: number): void {
  if (wingman.active) placeFriend(marks, WINGMAN, wingman, k, WINGMAN_COLOR);
  if (droneAirborne(drones.lead)) placeFriend(marks, DRONE, drones.lead, k, DRONE_GREY);
  if (droneAirborne(drones.wing)) placeFriend(marks, DRONE, drones.wing, k, DRONE_GREY);
  const jolly = jollyInAir();
  if (jolly) placeFriend(marks, JOLLY, jolly, k, JOLLY_COLOR);
}

function drawBases(marks: Marks, k: number): void {
  if (tanker.active)
    placeMark(marks, TANKER, (tanker.x - player.x) * k, (tanker.y - player.y) * k, turnOf(tanker.heading));
  if (carrier.active)
    placeMark(marks, SHIP, (carrier.x - player.x) * k, (carrier.y - player.y) * k, turnOf(carrier.heading));
  for (let i = 0; i < worldAirports.length; i++)
    placeMark(marks, AIRFIELD, (worldAirports[i].x - player.x) * k, (worldAirports[i].y - player.y) * k);
}

/** Standing compounds, known or not, and the aircraft that the radar has found. */
function drawEnemies(marks: Marks, k: number): void {
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    const { type } = target;
    // Most targets are parts of compounds: they go after one look.
    if (type === "part" || !target.alive) continue;
    const isAircraft = type === "fighter" || type === "drone";
    if (isAircraft ? target.detection <= 0 : target.compound !== true || target.unplaced) continue;
    const x = (target.x - player.x) * k;
    const y = (target.y - player.y) * k;
    if (Math.abs(x) > HALF + MARGIN || Math.abs(y) > HALF + MARGIN) continue;
    if (!isAircraft) placeMark(marks, COMPOUND, x, y);
    else {
      const turn = ((target.heading ?? 0) * Math.PI) / 180;
      placeMark(marks, type === "fighter" ? FIGHTER : ENEMY_DRONE, x, y, turn, RED, target.detection);
    }
  }
}
