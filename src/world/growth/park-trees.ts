/** Trees in the towns' parks. */

import type { Work } from "../../core/time/time-sliced-job.js";
import { SEASON, SUMMER } from "../../landscape/ground/climate.js";
import { climateAt } from "../../landscape/index.js";
import { readRoadEdge, terrainHeight } from "../../terrain/index.js";
import { frac, inSeason, pickPalm } from "./tree-kinds.js";
import { plant, rgb, TREE_SCALE, turnOf, type Woodland } from "./woodland.js";

/** Square world units of park to a tree. */
const AREA = 3500;

/** No town lies so low that it has a season of its own. */
const TOWNS = 0;

export function* plantParks(wood: Woodland): Work {
  const { piece, data, random, kinds } = wood;
  for (const { x, y, ux, uy, nx, ny, hu, hn } of data.parks) {
    const { arid, cold } = data.climate ?? climateAt({ x: x + piece.x, y: y + piece.y });
    const trees = Math.round((hu * hn * 4) / AREA);
    for (let planted = 0; planted < trees; planted++) {
      const u = random.range(-0.85, 0.85) * hu;
      const v = random.range(-0.85, 0.85) * hn;
      const palm = pickPalm(random.next(), 1);
      const turn = turnOf(random.next());
      const grey = Math.min(255, Math.round((0.82 + 0.2 * random.next()) * 255));
      const px = x + ux * u + nx * v;
      const py = y + uy * u + ny * v;
      if (readRoadEdge(data, { x: px, y: py }) < 16) continue;
      const isTemperate = SEASON !== SUMMER || (arid < 0.5 && cold + frac(palm * 0.37 + u) * 0.5 > 0.3);
      const kind =
        kinds && isTemperate
          ? inSeason(kinds, frac(u * 3.1) < 0.6 ? kinds.oak : kinds.poplar, frac(v * 7.7 + u), TOWNS)
          : palm;
      const height = terrainHeight(data, px, py);
      plant(wood, { x: px, y: py, height, kind, turn, tint: rgb(grey, grey, grey), scale: TREE_SCALE });
    }
    yield "go on";
  }
}
