/** Vapour that hard turns tear off the wingtips: of the jet, the wingman and the drones. */

import { chance } from "../../core/chance.js";
import {
  AIRCRAFT_UPM,
  BANK_ANGLES,
  JET_FLIGHT_SCALE,
  KNOTS_PER_SPEED,
  LIFT_PER_HEIGHT,
} from "../../core/constants.js";
import { headingDiff, type Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { addParticle } from "../../effects/index.js";
import { jetFramePoints } from "../jet/attitude.js";
import { jetSpritePoint } from "../jet/sprite-points.js";
import { type ManeuverFrame, maneuverFrame } from "../maneuvers/maneuver-frame.js";
import { maneuverPoint } from "./nozzle.js";

/** No vapour below this speed; it is thickest from the second on. */
const SLOWEST_KTS = 250;
const FULL_KTS = 620;
const OPACITY = 0.4;
/** Puffs lie this close, world units, so that they read as one thread at any speed. */
const PUFF_GAP = 4;
/** Thinner vapour than this cannot be seen. */
const MIN_OPACITY = 0.05;
/** Banks at which the jet's vapour starts and is full, degrees. */
const BANK_START = 70;
const BANK_FULL = 90;
/** Share of its hardest turn at which another aircraft's vapour starts. */
const VAPOR_FRAC = 0.72;

/** Where a wingtip was and is. */
interface TipMove {
  fromX: number;
  fromY: number;
  x: number;
  y: number;
}
const leftTip: TipMove = { fromX: 0, fromY: 0, x: 0, y: 0 };
const rightTip: TipMove = { fromX: 0, fromY: 0, x: 0, y: 0 };
const TIPS = [leftTip, rightTip];

/** The colours differ in opacity alone, so a few steps serve all. */
const COLORS = Array.from({ length: 41 }, (_, step) => ({ r: 255, g: 255, b: 255, a: step / 100 }));

/** The vapour that is being laid: how fast and how hard (0 to 1) the turn is, and the puffs' size, life and colour. */
const thread = { speed: 0, hardness: 0, scale: 1, life: 0, color: COLORS[0] };

function trailTip(tip: TipMove): void {
  const stepX = tip.x - tip.fromX;
  const stepY = tip.y - tip.fromY;
  const count = Math.max(2, Math.ceil(Math.sqrt(stepX * stepX + stepY * stepY) / PUFF_GAP));
  for (let i = 1; i <= count; i++) {
    const share = i / count;
    const x = tip.fromX + stepX * share;
    const y = tip.fromY + stepY * share;
    // Nearly alike, so that the thread thins out evenly instead of breaking into dots.
    addParticle("smoke", {
      x,
      y,
      size: (5 + 2 * chance()) * thread.scale,
      lifespan: thread.life,
      prevX: x - stepX,
      prevY: y - stepY,
      vx: (chance() - 0.5) * 0.1,
      vy: (chance() - 0.5) * 0.1,
      color: thread.color,
      shrinkRate: 0.05,
    });
  }
}

function trailTips(): void {
  const share = Math.min(1, (thread.speed * KNOTS_PER_SPEED - SLOWEST_KTS) / (FULL_KTS - SLOWEST_KTS));
  const opacity = OPACITY * share * thread.hardness;
  if (opacity <= MIN_OPACITY) return;
  thread.life = 30 + 120 * share;
  thread.color = COLORS[Math.round(opacity * 100)];
  for (let i = 0; i < TIPS.length; i++) trailTip(TIPS[i]);
}

/** The manoeuvre's tick for which the tips were last placed, so that the next tick can join on. */
let lastManeuverTick = -1;

function placeManeuverTip(
  tip: TipMove,
  frame: ManeuverFrame,
  wings: readonly number[],
  at: 0 | 2,
  joins: boolean,
) {
  const { x, y } = maneuverPoint(frame, wings, at);
  tip.fromX = joins ? tip.x : x - (player.x - player.prevX);
  tip.fromY = joins ? tip.y : y - (player.y - player.prevY);
  tip.x = x;
  tip.y = y;
}

const lastCorner: Point = { x: 0, y: 0 };

function placeBankTip(tip: TipMove, point: Point): void {
  lastCorner.x = player.prevX;
  lastCorner.y = player.prevY;
  const from = jetSpritePoint(point, lastCorner);
  tip.fromX = from.x;
  tip.fromY = from.y;
  const to = jetSpritePoint(point);
  tip.x = to.x;
  tip.y = to.y;
}

export function emitVaporParticles(): void {
  thread.speed = player.currentSpeed;
  thread.scale = player.visualScale;
  const frame = maneuverFrame();
  if (frame && player.maneuver) {
    if (!frame.wings) return;
    const joins = lastManeuverTick === player.maneuver.t - 1 && lastManeuverTick > 0;
    placeManeuverTip(leftTip, frame, frame.wings, 0, joins);
    placeManeuverTip(rightTip, frame, frame.wings, 2, joins);
    lastManeuverTick = player.maneuver.t;
    thread.hardness = 1;
    trailTips();
    return;
  }
  lastManeuverTick = -1;
  const bank = Math.abs(player.bankAngle);
  if (bank < BANK_START) return;
  const side = player.bankAngle > 0 ? "+90" : "-90";
  const points = jetFramePoints(BANK_ANGLES.indexOf(side));
  if (!points?.left_wing || !points.right_wing) return;
  placeBankTip(leftTip, points.left_wing);
  placeBankTip(rightTip, points.right_wing);
  thread.hardness = Math.min(1, (bank - BANK_START) / (BANK_FULL - BANK_START));
  trailTips();
}

/** An aircraft whose wingtips trail vapour. Speeds are world units a tick, angles degrees. */
export interface VaporAircraft extends Point {
  prevX: number;
  prevY: number;
  heading: number;
  prevHeading: number;
  speed: number;
  bank: number;
}
/** The wingtips [left, right] as drawn at a point and heading. */
export type WingtipsAt = (x: number, y: number, heading: number) => readonly [Point, Point] | null;

function placeTip(tip: TipMove, aircraft: VaporAircraft, semiSpan: number, aft: number, side: 1 | -1): void {
  const bank = (clamp(Math.round(aircraft.bank / 30) * 30, -60, 60) * Math.PI) / 180;
  const heading = (aircraft.heading * Math.PI) / 180;
  const across = semiSpan * AIRCRAFT_UPM * Math.cos(bank) * side;
  const height = semiSpan * AIRCRAFT_UPM * Math.sin(bank) * side;
  const offsetX = across * Math.cos(heading) - aft * AIRCRAFT_UPM * Math.sin(heading);
  const offsetY =
    across * Math.sin(heading) + aft * AIRCRAFT_UPM * Math.cos(heading) - height * LIFT_PER_HEIGHT;
  tip.x = aircraft.x + offsetX;
  tip.y = aircraft.y + offsetY;
  tip.fromX = aircraft.prevX + offsetX;
  tip.fromY = aircraft.prevY + offsetY;
}

/**
 * `semiSpan` and `aft`: half the span and how far behind its point the tips lie, metres; `turnMax`: its hardest
 * turn, degrees a tick; `tipsAt`: the measured tips, where its sheet has them.
 */
export function emitWingVapor(
  aircraft: VaporAircraft,
  semiSpan: number,
  aft: number,
  turnMax: number,
  tipsAt?: WingtipsAt,
): void {
  if (aircraft.speed * KNOTS_PER_SPEED < SLOWEST_KTS || turnMax <= 0) return;
  const turn = headingDiff(aircraft.heading, aircraft.prevHeading);
  const hardness = Math.min(1, (turn / turnMax - VAPOR_FRAC) / (1 - VAPOR_FRAC));
  if (hardness <= 0) return;
  const tips = tipsAt?.(aircraft.x, aircraft.y, aircraft.heading);
  const fromTips = tipsAt?.(aircraft.prevX, aircraft.prevY, aircraft.prevHeading);
  if (tips && fromTips) {
    for (const [tip, i] of [
      [leftTip, 0],
      [rightTip, 1],
    ] as const) {
      tip.x = tips[i].x;
      tip.y = tips[i].y;
      tip.fromX = fromTips[i].x;
      tip.fromY = fromTips[i].y;
    }
  } else {
    placeTip(leftTip, aircraft, semiSpan, aft, -1);
    placeTip(rightTip, aircraft, semiSpan, aft, 1);
  }
  thread.speed = aircraft.speed;
  thread.hardness = hardness;
  thread.scale = JET_FLIGHT_SCALE;
  trailTips();
}
