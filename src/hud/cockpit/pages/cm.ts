/** CM: flares and chaff. */

import { player } from "../../../core/jet/player.js";
import { stockAlarm } from "../condition.js";
import { as, bar, type CockpitPage, type Piece } from "../page.js";

export const CM: CockpitPage = { id: "ckCm", header: ["CM", "PROG 1"], footer: ["DISP"], write: writeCm };

/** The gauges begin to fall when only so many are left: from then on it matters. */
const FULL_GAUGE = 20;

function stockLine(name: string, count: number): Piece {
  const alarm = stockAlarm(count);
  const figures = as(alarm || "strong", String(count).padStart(2));
  return as(alarm, `${name} `, figures, " ", bar(count / FULL_GAUGE, alarm));
}

export function writeCm(): Piece[] {
  return [
    stockLine("FLR", player.flares),
    stockLine("CHF", player.chaff),
    as("dim small", "1 FLR + 1 CHF / PROG"),
  ];
}
