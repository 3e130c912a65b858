/** The two status strips over the portals: fuel, stores and cautions on the left; who listens and the time on the right. */

import { weaponNamed } from "../../../core/arsenal/arsenal.js";
import type { Weapon } from "../../../core/arsenal/weapon.js";
import { radians } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { theaterManager } from "../../../theatre/index.js";
import { bingoShare, jokerShare } from "../../flight/throttle-gauge.js";
import { cautions, fuelAlarm, fuelShare } from "../condition.js";
import { type Glass, INK, stroke, strokeLine } from "../glass.js";
import { as, type CockpitPage, type Piece } from "../page.js";
import { CAUTIONS_SHOWN } from "./icaws.js";
import { sectorCount } from "./msn.js";

export const LEFT_STRIP: CockpitPage = {
  id: "ckStripL",
  header: [],
  footer: [],
  paint: drawDial,
  write: writeLeftStrip,
};
export const RIGHT_STRIP: CockpitPage = { id: "ckStripR", header: [], footer: [], write: writeRightStrip };

/** The dial is open at the bottom: it runs clockwise from its lower left end, degrees. */
const DIAL = { from: 135, sweep: 270 } as const;

function drawDial({ context, w, h }: Glass): void {
  const [x, y] = [w / 2, h / 2];
  const r = Math.min(x, y) - 2;
  const at = (share: number, reach: number): [number, number] => {
    const angle = radians(DIAL.from + DIAL.sweep * share);
    return [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach];
  };
  context.beginPath();
  context.arc(x, y, r, radians(DIAL.from), radians(DIAL.from + DIAL.sweep));
  stroke(context, INK.green, 1.5);
  // Without a place to land there is no way home to mark.
  if (jokerShare() <= 1) strokeLine(context, at(jokerShare(), r - 4), at(jokerShare(), r), INK.amber, 2);
  if (bingoShare() <= 1) strokeLine(context, at(bingoShare(), r - 4), at(bingoShare(), r), INK.red, 2);
  strokeLine(context, [x, y], at(Math.min(1, fuelShare()), r - 3), INK[fuelAlarm() || "white"], 2);
}

/** Rounds aboard of every weapon that counts. */
function roundsOf(counts: (weapon: Weapon) => boolean): number {
  return player.weapons.reduce(
    (sum, name, i) => sum + (counts(weaponNamed(name)) ? (player.weaponQuantities[i] ?? 0) : 0),
    0,
  );
}

const column = (...rows: Piece[]): Piece => as("column", ...rows.map((row) => as("row", row)));
/** Four short rows stand two by two. */
const square = (...rows: Piece[]): Piece => as("column square", ...rows.map((row) => as("row", row)));
const lamp = (text: string, isLit: boolean): Piece => as(isLit ? "cyan" : "dim", text);

export function writeLeftStrip(): Piece[] {
  const thousands = (Math.max(0, player.fuel) / 1000).toFixed(1);
  const share = fuelShare();
  const shown = cautions().slice(0, CAUTIONS_SHOWN);
  return [
    column(
      `INT ${thousands}`,
      `TOT ${thousands}`,
      as(share < 0.25 ? "amber" : "", `${Math.round(100 * share)}%`),
    ),
    square(
      `${roundsOf(({ sight }) => sight.by === "radar")} MRM`,
      `${roundsOf(({ sight }) => sight.by === "heat")} SRM`,
      `${roundsOf(({ family }) => family === "cannon")}GUN`,
      `${roundsOf(({ family, madeFor }) => family !== "cannon" && madeFor !== "aircraft")} AS`,
    ),
    as(
      "cautions",
      ...(shown.length > 0 ? shown.map(({ text, look }) => as(look, text)) : [as("dim", "ICAWS")]),
    ),
    column(lamp("AB", player.isAfterburning), lamp("GR", player.gear > 0.5)),
  ];
}

export function writeRightStrip(): Piece[] {
  const time = `${new Date().toISOString().slice(11, 19)}Z`;
  const { islands, theaterName } = theaterManager;
  return [
    column("U 1 DAVER", "V 2 MAGIC"),
    column("RECORD", as("amber", "● HOLD")),
    as("boxed", "MENU"),
    column("IFF M4", `SECT ${sectorCount().join("/")}`),
    as("column clock", as("row", time), as("row", islands.length > 0 ? theaterName.toUpperCase() : "")),
  ];
}
