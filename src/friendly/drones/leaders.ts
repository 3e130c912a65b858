/** Whom a drone flies with: one is on the player's left wing, the other on the wingman's right. */

import type { Airport } from "../../core/airfields/airport.js";
import { turnBetween } from "../../core/geometry.js";
import { playerEngageable } from "../../core/jet/player.js";
import { type CcaDrone, type DroneId, isWingmanUp, wingman } from "../../core/sortie/wingman.js";
import type { Leader, SlotOffset } from "../formation.js";
import { isLeadLanding, leadPose, leadsField } from "../lead.js";

/** World units off the leader; to his left it is negative. */
export const SLOTS: Readonly<Record<DroneId, SlotOffset>> = {
  lead: { right: -327.5, back: 163.75 },
  wing: { right: 327.5, back: 163.75 },
};

/** The leader in flight; null while there is none to follow. */
export function leaderOf({ id }: Readonly<CcaDrone>): Leader | null {
  if (id === "lead") return leadPose();
  if (!isWingmanUp()) return null;
  const { x, y, heading, prevHeading, speed, bank } = wingman;
  return { x, y, heading, speed, bank, turn: turnBetween(prevHeading, heading) };
}

/** The player is lost, or the drone's own leader neither flies nor lands. */
export function isLeaderLost({ id }: Readonly<CcaDrone>): boolean {
  return !playerEngageable() || (id === "wing" && !wingman.active);
}

/** Where its leader is landing: an airfield or, null, the ship. Undefined while he isn't. */
export function leadersLanding({ id }: Readonly<CcaDrone>): Airport | null | undefined {
  if (id === "wing") return wingman.landing?.ap;
  return isLeadLanding() ? leadsField() : undefined;
}
