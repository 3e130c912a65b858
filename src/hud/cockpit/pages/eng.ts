/** ENG: the throttle, and how the jet flies. */

import { KNOTS_PER_SPEED } from "../../../core/constants.js";
import { player } from "../../../core/jet/player.js";
import { MILITARY, throttleShare } from "../../flight/throttle-gauge.js";
import { headingFigures, pad3 } from "../bearings.js";
import { type Glass, INK, strokeLine } from "../glass.js";
import { as, type CockpitPage, line, type Piece } from "../page.js";

export const ENG: CockpitPage = {
  id: "ckEng",
  header: ["ENG", "THR"],
  footer: ["FCS"],
  paint: drawEng,
  write: writeEng,
};

/** The throttle's column, px. */
const COLUMN = { left: 14, width: 12, room: 10 } as const;

function drawEng({ context, h }: Glass): void {
  const { left, width, room } = COLUMN;
  const height = h - 2 * room;
  const at = (share: number): number => room + height * (1 - share);
  context.strokeStyle = INK.green;
  context.strokeRect(left, room, width, height);
  strokeLine(context, [left - 4, at(MILITARY)], [left + width + 4, at(MILITARY)], INK.dim, 1);
  context.fillStyle = INK.cyan;
  context.fillRect(left, at(throttleShare()) - 1.5, width, 3);
}

export function writeEng(): Piece[] {
  const { currentSpeed, isAfterburning, gear } = player;
  const speed = pad3(Math.floor(currentSpeed * KNOTS_PER_SPEED));
  return [
    line(as("strong", speed), " KT"),
    line("HDG ", as("strong", headingFigures())),
    isAfterburning ? as("cyan", "AB ON") : as("dim", "AB OFF"),
    gear > 0.5 ? as("cyan", "GEAR DN") : as("dim", "GEAR UP"),
  ];
}
