/** NAV: the waypoints round the selected one. */

import { player } from "../../../core/jet/player.js";
import { activeWaypoints } from "../../../core/sortie/waypoint.js";
import { cut } from "../../flight/mfd/mfd-texts.js";
import { bearing, miles } from "../bearings.js";
import { typeScale } from "../layout.js";
import { as, type CockpitPage, type Piece } from "../page.js";

export const NAV: CockpitPage = { id: "ckNav", header: ["NAV", "WPT"], footer: ["STPT"], write: writeNav };

const ROWS = 4;
/** A row's room without its gaps and its type, px, and the letters that bearing and distance take of it. */
const ROOM = 144;
const TYPE = 13;
const FIGURES = 8;

export function writeNav(): Piece[] {
  const selected = player.selectedWaypointIndex;
  const first = Math.max(0, Math.min(selected - 1, activeWaypoints.length - ROWS));
  if (activeWaypoints.length === 0) return [as("dim", "NO WAYPOINTS")];
  return activeWaypoints.slice(first, first + ROWS).map((waypoint, i) => {
    const name = cut(waypoint.name, ROOM, TYPE * typeScale(), FIGURES);
    const look = first + i === selected ? "row selected" : "row";
    return as(look, as("name", name), as("", bearing(waypoint)), as("far", miles(waypoint)));
  });
}
