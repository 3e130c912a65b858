/** How much there is to clean up after ground has been raised, wherever the campaign is flown. */

import type { Measures } from "../../../tools/measure/budgets.js";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { LAYOUTS, newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { groundRow, ROW_POINTS } from "./ground-row.js";
import { type HeightModel, heightFns } from "./height-model.js";
import { terrainParams } from "./terrain-params.js";

/** Rows between two looks at the memory in use, and how often it is looked at; only the last looks count. */
const ROWS = 500;
const LOOKS = 40;
const COUNTED = 15;
/** The rows cross the whole map, a point every so many world units. */
const SPACING = THEATER_SIZE / ROW_POINTS;

function raiseRows({ raiseRow }: HeightModel, row = groundRow()): void {
  row.count = ROW_POINTS;
  for (let r = 0; r < ROWS; r++) {
    row.y = ((r + 0.5) * THEATER_SIZE) / ROWS;
    for (let i = 0; i < ROW_POINTS; i++) {
      row.x_i[i] = (i + 0.5) * SPACING;
      row.d_i[i] = 9000;
    }
    raiseRow(row);
  }
}

/** Bytes a point, in the layout that leaves most. */
function worstGarbage(): number {
  loadGameData();
  let worst = 0;
  for (const layout of LAYOUTS) {
    const { landmass, islands } = newTheatre(layout, "budget");
    const owner = landmass ? { landmass, x: 0, y: 0, size: 0, seed: landmass.seed } : islands[0];
    const model = heightFns(terrainParams(owner), () => 9000);
    const grown: number[] = [];
    for (let look = 0; look < LOOKS; look++) {
      const before = process.memoryUsage().heapUsed;
      raiseRows(model);
      grown.push(process.memoryUsage().heapUsed - before);
    }
    const counted = grown.slice(-COUNTED).sort((a, b) => a - b);
    worst = Math.max(worst, counted[COUNTED >> 1] / (ROWS * ROW_POINTS));
  }
  return worst;
}

export const measures: Measures = { groundGarbage: worstGarbage };
