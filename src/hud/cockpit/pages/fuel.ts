/** FUEL: what is left, and from when on it is time to go home. */

import { player } from "../../../core/jet/player.js";
import { bingoShare, jokerShare } from "../../flight/throttle-gauge.js";
import { fuelAlarm, fuelShare } from "../condition.js";
import { as, bar, type CockpitPage, line, type Piece, unbroken } from "../page.js";

export const FUEL: CockpitPage = { id: "ckFuel", header: ["FUEL", "INT"], footer: ["TOT"], write: writeFuel };

const pounds = (lb: number): string => (Number.isFinite(lb) ? Math.round(lb).toLocaleString() : "--");

export function writeFuel(): Piece[] {
  const { fuel, maxFuel } = player;
  const alarm = fuelAlarm();
  const joker = pounds(maxFuel * jokerShare());
  const bingo = pounds(maxFuel * bingoShare());
  return [
    as(`big ${alarm || "strong"}`, pounds(Math.floor(Math.max(0, fuel)))),
    line("LBS ", bar(fuelShare(), alarm)),
    as("dim small", `${unbroken(`JOKER ${joker}`)} · ${unbroken(`BINGO ${bingo}`)}`),
  ];
}
