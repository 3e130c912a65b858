/** How long a save takes when the store holds as many campaigns and saves as it ever does. */

import type { Measures } from "../../tools/measure/budgets.js";
import { bootWithoutScreen, startCampaign } from "../../tools/without-screen/game-in-node.js";
import { saveGame } from "./save-game.js";
import { MAX_CAMPAIGNS, MAX_SAVES } from "./save-store.js";

/** A save this soon after the last one would replace it, ms. */
const APART = 100_000;

async function slowestSave(): Promise<number> {
  await bootWithoutScreen();
  const machineTime = Date.now;
  let slowest = 0;
  let time = machineTime();
  Date.now = () => time;
  for (let campaign = 0; campaign < MAX_CAMPAIGNS; campaign++) {
    await startCampaign(`m${campaign + 2}-budget`);
    for (let save = 0; save < MAX_SAVES; save++) {
      time += APART;
      const start = performance.now();
      saveGame();
      slowest = Math.max(slowest, performance.now() - start);
    }
  }
  Date.now = machineTime;
  return slowest;
}

export const measures: Measures = { save: slowestSave };
