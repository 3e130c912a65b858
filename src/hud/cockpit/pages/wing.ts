/** WING: how the wingman is, and what she has left. */

import { wingmanName } from "../../../core/campaign/mission.js";
import { wingmanStatus } from "../../../friendly/index.js";
import { as, bar, type CockpitPage, line, type Piece, unbroken } from "../page.js";

export const WING: CockpitPage = { id: "ckWing", header: ["WING", "R2"], footer: ["DL"], write: writeWing };

/** Share of a full tank. */
const LOW_FUEL = 0.2;

export function writeWing(): Piece[] {
  const { present, down, status, fuel, cannon, weapons } = wingmanStatus();
  if (!present && !down) return [as("dim", "NO WINGMAN"), as("dim", "THIS SORTIE")];
  const lines = [as("strong", `R2 ${wingmanName().toUpperCase()}`), as(down ? "amber" : "cyan", status)];
  if (down) return lines;
  return [
    ...lines,
    line("FUEL ", bar(fuel, fuel < LOW_FUEL ? "amber" : "")),
    as("dim small", [`GUN ${cannon}`, ...weapons].map(unbroken).join(" · ")),
  ];
}
