/** TNKR: where the tanker is, and what its hose does. */

import { tanker } from "../../../core/sortie/tanker.js";
import { bearing, miles } from "../bearings.js";
import { as, type CockpitPage, line, type Piece } from "../page.js";

export const TNKR: CockpitPage = {
  id: "ckTnkr",
  header: ["TNKR", "AAR"],
  footer: ["PROBE"],
  write: writeTnkr,
};

function hoseLine(): Piece {
  if (tanker.lock) return as("cyan", "CONTACT · FUEL FLOW");
  return as("dim", tanker.hoseOut > 0.5 ? "HOSE TRAILED" : "HOSE STOWED");
}

export function writeTnkr(): Piece[] {
  if (!tanker.active)
    return [
      as("dim", "MQ-25 NOT AIRBORNE"),
      as("dim small", "CALL: WINGMAN MENU > ", as("strong", "MQ-25")),
      as("dim", "PROBE STOWED"),
    ];
  const state = tanker.mode === "rtb" ? as("amber", "RTB") : as("cyan", "ON STATION");
  return [
    line(as("strong", "MQ-25"), " ", state),
    line("BRG ", as("strong", bearing(tanker)), " RNG ", as("strong", miles(tanker))),
    hoseLine(),
  ];
}
