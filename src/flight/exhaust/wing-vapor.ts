/** Vapour that hard turns tear off the wingtips: of the jet, the wingman and the drones. */

import { chance } from "../../core/chance.js";
import {
  AIRCRAFT_UPM,
  BANK_ANGLES,
  JET_FLIGHT_SCALE,
  KNOTS_PER_SPEED,
  LIFT_PER_HEIGHT,
} from "../../core/constants.js";
import { fromFrame, headingDiff, type Point, radians } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { clamp, lerp } from "../../core/numbers.js";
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

/** How a turn lays its vapour: its speed, how hard it is, 0 to 1, and the aircraft's drawn scale. */
interface Turn {
  speed: number;
  hardness: number;
  scale: number;
}

function trailTip(
  { fromX, fromY, x: toX, y: toY }: TipMove,
  scale: number,
  lifespan: number,
  a: number,
): void {
  const stepX = toX - fromX;
  const stepY = toY - fromY;
  const count = Math.max(2, Math.ceil(Math.sqrt(stepX * stepX + stepY * stepY) / PUFF_GAP));
  for (let i = 1; i <= count; i++) {
    const x = lerp(fromX, toX, i / count);
    const y = lerp(fromY, toY, i / count);
    addParticle("smoke", {
      x,
      y,
      // Nearly alike, so that the thread thins out evenly instead of breaking into dots.
      size: (5 + 2 * chance()) * scale,
      lifespan,
      prevX: x - stepX,
      prevY: y - stepY,
      vx: (chance() - 0.5) * 0.1,
      vy: (chance() - 0.5) * 0.1,
      color: { r: 255, g: 255, b: 255, a },
      shrinkRate: 0.05,
    });
  }
}

function trailTips(tips: readonly TipMove[], { speed, hardness, scale }: Turn): void {
  const share = Math.min(1, (speed * KNOTS_PER_SPEED - SLOWEST_KTS) / (FULL_KTS - SLOWEST_KTS));
  const opacity = OPACITY * share * hardness;
  if (opacity <= MIN_OPACITY) return;
  for (const tip of tips) trailTip(tip, scale, 30 + 120 * share, opacity);
}

/** The tips as last drawn in a manoeuvre, and its tick then: the next tick joins on. */
let lastTips: { t: number; tips: readonly Point[] } | null = null;

function maneuverTips(frame: ManeuverFrame, wings: readonly number[], t: number): TipMove[] {
  const tips = [maneuverPoint(frame, wings, 0), maneuverPoint(frame, wings, 2)];
  const before = lastTips?.t === t - 1 && lastTips.t > 0 ? lastTips.tips : null;
  lastTips = { t, tips };
  return tips.map(({ x, y }, i) => ({
    fromX: before ? before[i].x : x - (player.x - player.prevX),
    fromY: before ? before[i].y : y - (player.y - player.prevY),
    x,
    y,
  }));
}

function bankTip(point: Readonly<Point>): TipMove {
  const from = jetSpritePoint(point, { x: player.prevX, y: player.prevY });
  return { fromX: from.x, fromY: from.y, ...jetSpritePoint(point) };
}

export function emitVaporParticles(): void {
  const { currentSpeed: speed, visualScale: scale, maneuver } = player;
  const frame = maneuverFrame();
  if (frame && maneuver) {
    if (frame.wings) trailTips(maneuverTips(frame, frame.wings, maneuver.t), { speed, hardness: 1, scale });
    return;
  }
  lastTips = null;
  const bank = Math.abs(player.bankAngle);
  if (bank < BANK_START) return;
  const side = player.bankAngle > 0 ? "+90" : "-90";
  const points = jetFramePoints(BANK_ANGLES.indexOf(side));
  if (!points?.left_wing || !points.right_wing) return;
  const hardness = Math.min(1, (bank - BANK_START) / (BANK_FULL - BANK_START));
  trailTips([bankTip(points.left_wing), bankTip(points.right_wing)], { speed, hardness, scale });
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

function tipOf(aircraft: VaporAircraft, semiSpan: number, aft: number, side: 1 | -1): TipMove {
  const bank = radians(clamp(Math.round(aircraft.bank / 30) * 30, -60, 60));
  const across = semiSpan * AIRCRAFT_UPM * Math.cos(bank) * side;
  const height = semiSpan * AIRCRAFT_UPM * Math.sin(bank) * side;
  const offset = fromFrame({ ahead: -aft * AIRCRAFT_UPM, right: across }, aircraft.heading);
  offset.y -= height * LIFT_PER_HEIGHT;
  return {
    fromX: aircraft.prevX + offset.x,
    fromY: aircraft.prevY + offset.y,
    x: aircraft.x + offset.x,
    y: aircraft.y + offset.y,
  };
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
  const moves =
    tips && fromTips
      ? tips.map(({ x, y }, i) => ({ fromX: fromTips[i].x, fromY: fromTips[i].y, x, y }))
      : [tipOf(aircraft, semiSpan, aft, -1), tipOf(aircraft, semiSpan, aft, 1)];
  trailTips(moves, { speed: aircraft.speed, hardness, scale: JET_FLIGHT_SCALE });
}
