/** The words beside the drogue: what still keeps the probe from it. */

import { inDegrees, type OwnWay, type Point, toFrame, turnBetween } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { tanker } from "../../core/sortie/tanker.js";
import { CAPTURE, closingKnots, gapToDrogue, isDrogueFree, seenLength } from "./contact.js";
import { isHoseTrailed } from "./drogue.js";

/** The cues begin this near the drogue, world units. */
const CUED = 900;
/** Gentle hands from here on, and only near the tanker's speed, kt: whoever races past flies as he likes. */
const GENTLE = { distance: 700, knots: 120 } as const;
/** The way in leads to the drogue's line this far ahead of the probe; off it by more degrees has to be said. */
const LOOK_AHEAD = 400;
const OFF_COURSE = 2.5;
/** The farther astern, the faster he may close in: knots for each unit, up to the most; and how far off is no matter. */
const CLOSING = { perUnit: 0.1, most: 50, least: 12, slack: 15 } as const;

/** Which way to steer and what to do with the throttle; null: as it is. */
export interface ApproachCue {
  steer: "LEFT" | "RIGHT" | null;
  speed: "TOO FAST" | "TOO SLOW" | "DROP BACK" | null;
  /** Why there is nothing to do but wait. */
  wait: "HOSE COMING" | "SABRE FIRST" | "WAIT" | null;
}

function waitCue(): ApproachCue["wait"] {
  if (!isHoseTrailed()) return "HOSE COMING";
  if (tanker.sabre?.phase === "lock") return "SABRE FIRST";
  return isDrogueFree() ? null : "WAIT";
}

function steerCue({ ahead, right }: Readonly<OwnWay>): ApproachCue["steer"] {
  const way = inDegrees(Math.atan2(right, Math.max(0, ahead) + LOOK_AHEAD));
  const turn = turnBetween(player.heading, tanker.heading + way);
  if (Math.abs(turn) < OFF_COURSE) return null;
  return turn < 0 ? "LEFT" : "RIGHT";
}

function speedCue(ahead: number): ApproachCue["speed"] {
  if (ahead < -CAPTURE.distance) return "DROP BACK";
  const wanted = clamp(ahead * CLOSING.perUnit, CLOSING.least, CLOSING.most);
  const closing = closingKnots();
  if (closing > wanted + CLOSING.slack) return "TOO FAST";
  return closing < wanted - CLOSING.slack ? "TOO SLOW" : null;
}

const distance = ({ x, y }: Readonly<Point>): number => Math.hypot(x, y);

/** Null away from the drogue and on it. */
export function approachCue(): ApproachCue | null {
  if (!tanker.active || tanker.mode === "rtb" || tanker.lock || player.isCrashing) return null;
  const gap = gapToDrogue();
  if (!gap || distance(gap) > CUED) return null;
  const place = toFrame(gap, tanker.heading);
  return {
    steer: steerCue(place),
    speed: speedCue(place.ahead),
    wait: waitCue(),
  };
}

/** Close behind the drogue a held key banks gently. */
export function isNearDrogue(): boolean {
  if (!tanker.active || !isHoseTrailed() || Math.abs(closingKnots()) > GENTLE.knots) return false;
  const gap = gapToDrogue();
  return gap !== null && seenLength(gap) < GENTLE.distance;
}
