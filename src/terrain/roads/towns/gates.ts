/** The ways out of a settlement: at the end of a street, where through roads begin and end. */

import type { Settlement, TerrainData } from "../../terrain-data.js";
import { bankAt, coastAt } from "../../texels.js";
import { isVillage } from "../road-plan.js";
import type { StreetRun } from "./streets.js";

/** Roads keep out of this many radii of a settlement. */
const VILLAGE_DISC = 1.2;
const TOWN_DISC = 1.15;
/** A street's end counts when it points within about 26 degrees of the way out. */
const STRAIGHT = 0.9;

function waysOut({ angle, kind }: Settlement): [number, number][] {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  if (kind === "village")
    return [
      [cos, sin],
      [-cos, -sin],
    ];
  return [
    [cos, sin],
    [-cos, -sin],
    [-sin, cos],
    [sin, -cos],
  ];
}

/** The street end farthest out in a direction. */
function streetEnd(
  settlement: Settlement,
  runs: readonly StreetRun[],
  dx: number,
  dy: number,
): { x: number; y: number } | null {
  let farthest = settlement.r * (isVillage(settlement) ? 0.3 : 0.5);
  let end: { x: number; y: number } | null = null;
  for (const run of runs) {
    if (run.settlement !== settlement || (isVillage(settlement) && !run.isMain)) continue;
    const along = run.ux * dx + run.uy * dy;
    if (Math.abs(along) < STRAIGHT) continue;
    const { pts } = run;
    const last = pts.length - 2;
    const k = along > 0 ? last : 0;
    const out = (pts[k] - settlement.x) * dx + (pts[k + 1] - settlement.y) * dy;
    if (out <= farthest) continue;
    farthest = out;
    end = { x: pts[k], y: pts[k + 1] };
  }
  return end;
}

/** Finds every settlement's gates and the disc that it closes to through roads. */
export function findGates(data: TerrainData, runs: readonly StreetRun[]): void {
  for (const settlement of data.sites) {
    const { x, y, r } = settlement;
    settlement.blockR = r * (isVillage(settlement) ? VILLAGE_DISC : TOWN_DISC);
    settlement.gates = [];
    const disc = settlement.blockR + 1.5 * data.texel;
    for (const [ox, oy] of waysOut(settlement)) {
      const end = streetEnd(settlement, runs, ox, oy);
      if (!end) continue;
      let t = 120;
      while (t < 3000 && Math.hypot(end.x + ox * t - x, end.y + oy * t - y) < disc) t += 20;
      const ax = end.x + ox * t;
      const ay = end.y + oy * t;
      if (coastAt(data, ax, ay) < 90 || bankAt(data, ax, ay) < 20) continue;
      settlement.gates.push({ ...end, ox, oy, ax, ay, used: false, isPoint: false });
    }
  }
}
