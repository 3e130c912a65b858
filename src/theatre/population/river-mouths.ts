/**
 * Leads a river past a port that stands on its mouth and has found no other berth: the port keeps its place, and the
 * river its water. This comes after all else, so that nothing is placed otherwise for it.
 */

import type { Point } from "../../core/geometry.js";
import { compoundsOf } from "../../core/world/island.js";
import type { Theatre } from "../../core/world/theatre.js";
import type { Compound } from "../../core/world/world-target.js";
import { RiverIndex, smooth } from "../../landscape/index.js";
import type { River } from "../../landscape/rivers/river.js";
import { buriesRiver, yardEdge } from "./dry-yards.js";

/** Ground between the yard and the river, and how far before the yard that turns aside, world units. */
const BANK = 60;
const TURN = 1600;

/** A sea island's ports find room: its whole shore is theirs. */
export function turnRiversAside({ islands }: Theatre): void {
  for (const island of islands) {
    const { landmass } = island;
    for (const port of compoundsOf(island, "marina")) {
      if (!landmass || !buriesRiver(island, port)) continue;
      for (const river of landmass.rivers)
        if (buriesRiver({ riverIndex: new RiverIndex([river]) }, port)) leadPast(river, port);
      landmass.plannedRivers ??= landmass.riverIndex;
      landmass.riverIndex = new RiverIndex(landmass.rivers);
      for (const sector of landmass.islands) sector.riverIndex = landmass.riverIndex;
    }
  }
}

/** Moves a mouth along the shore, to the side of the port on which it is, until it is clear of the yard. */
function leadPast({ pts, hw }: River, port: Compound): void {
  const cos = Math.cos(port.rot);
  const sin = Math.sin(port.rot);
  const alongShore = ({ x, y }: Point): number => (x - port.x) * cos + (y - port.y) * sin;
  const outToSea = ({ x, y }: Point): number => (y - port.y) * cos - (x - port.x) * sin;
  const vertex = (i: number): Point => ({ x: pts[2 * i], y: pts[2 * i + 1] });
  const yard = yardEdge(port, port, BANK);
  const width = Math.max(...yard.map(alongShore));
  const back = -Math.max(...yard.map(outToSea));

  const mouth = vertex(hw.length - 1);
  const side = alongShore(mouth) < 0 ? -1 : 1;
  let aside = 0;
  for (let i = hw.length - 1; i >= 0 && outToSea(vertex(i)) > back; i--)
    aside = Math.max(aside, width + hw[i] - side * alongShore(vertex(i)));
  for (let i = hw.length - 1; i >= 0 && outToSea(vertex(i)) > back - TURN; i--) {
    const way = side * aside * smooth(back - TURN, back, outToSea(vertex(i)));
    pts[2 * i] += way * cos;
    pts[2 * i + 1] += way * sin;
  }
}
