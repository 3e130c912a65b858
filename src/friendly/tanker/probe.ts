/** The refuelling probes of the jet and of the wingman, who flies the same type. */

import {
  AIRCRAFT_SCALE,
  BANK_ANGLES,
  HEADING_FRAMES,
  JET_FRAME_PX,
  PIXELS_PER_MILE,
  UNSQUASH,
} from "../../core/constants.js";
import { frameForHeading, type Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { clamp, lerp } from "../../core/numbers.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { wingman } from "../../core/sortie/wingman.js";
import { jetBankSlot } from "../../flight/index.js";
import { shownBank } from "../wingman/picture.js";

/** The probe's root and its tip, fully out, [x, y] in each of the jet's frames, px. */
export type ProbePoints = Record<"base" | "tip", readonly (readonly [x: number, y: number])[]>;

let points: ProbePoints | null = null;

export function setProbePoints(measured: ProbePoints | null): void {
  points = measured;
}

/** Within this of the tanker a probe comes out, world units, and so much of it in a tick. */
export const OUT_WITHIN = 2 * PIXELS_PER_MILE;
const OUT_STEP = 0.02;

const MIDDLE = JET_FRAME_PX / 2;
const LEVEL_SLOT = BANK_ANGLES.indexOf("+00");
const BANK_STEP = 30;

/** From the jet's middle to a point of its probe in one frame. */
function pointIn(end: keyof ProbePoints, bankSlot: number, frame: number): Point | null {
  const point = points?.[end][bankSlot * HEADING_FRAMES + frame];
  if (!point) return null;
  return { x: (point[0] - MIDDLE) * AIRCRAFT_SCALE, y: (point[1] - MIDDLE) * AIRCRAFT_SCALE * UNSQUASH };
}

/** In the picture that is shown of the jet now. */
export function jetProbe(end: keyof ProbePoints = "tip"): Point | null {
  return pointIn(end, jetBankSlot(), player.currentFrame);
}
export function wingmanProbe(end: keyof ProbePoints = "tip"): Point | null {
  const slot = LEVEL_SLOT + shownBank(wingman.bank) / BANK_STEP;
  return pointIn(end, slot, frameForHeading(wingman.heading));
}

/**
 * Where the tip of a jet with this heading and bank lies from its middle, between the frames too: whoever is held on
 * the drogue by it does not jump from one to the next.
 */
export function smoothTip(heading: number, bank: number): Point {
  const turn = (heading / 360) * HEADING_FRAMES;
  const tilt = LEVEL_SLOT + clamp(bank, -60, 60) / BANK_STEP;
  const from = Math.floor(turn);
  const slot = Math.floor(tilt);
  const tip = { x: 0, y: 0 };
  for (const [frame, share] of [
    [from, 1 - (turn - from)],
    [from + 1, turn - from],
  ]) {
    const low = pointIn("tip", slot, frame % HEADING_FRAMES);
    const high = pointIn("tip", slot + 1, frame % HEADING_FRAMES);
    if (!low || !high) return tip;
    tip.x += lerp(low.x, high.x, tilt - slot) * share;
    tip.y += lerp(low.y, high.y, tilt - slot) * share;
  }
  return tip;
}

function moveProbe(jet: { probeOut: number }, isWanted: boolean): void {
  jet.probeOut = clamp(isWanted ? 1 : 0, jet.probeOut - OUT_STEP, jet.probeOut + OUT_STEP);
}

const isAtTanker = ({ x, y }: Readonly<Point>): boolean =>
  tanker.active && (x - tanker.x) ** 2 + (y - tanker.y) ** 2 < OUT_WITHIN ** 2;

/** Each tick. */
export function updateProbes(): void {
  const { isCrashing, isLanding, isTakingOff } = player;
  const isFree = !isCrashing && !isLanding && !isTakingOff;
  moveProbe(player, isFree && isAtTanker(playerCentre()));
  const wantsFuel = wingman.active && wingman.task === "fuel" && isTankerUp();
  moveProbe(wingman, wantsFuel && isAtTanker(wingman));
}
