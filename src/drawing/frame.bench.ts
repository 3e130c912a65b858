/** How long a frame's scene takes to build over the town with the densest woods round it. */

import type { Measures } from "../../tools/bench.js";
import {
  bootWithoutScreen,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../tools/game-in-node.js";
import { theaterManager } from "../theatre/index.js";
import { terrainReadyNear, updateTerrainBuilds } from "../world/index.js";
import { render } from "./index.js";

const FRAMES = 600;

async function measureScene(): Promise<number> {
  await bootWithoutScreen();
  await startCampaign("budget", "lieutenant");
  startSortie();
  const { x, y } = theaterManager.islands[0];
  putInFlight(x, y);
  while (!terrainReadyNear(x, y)) updateTerrainBuilds(x, y, 1000);
  const times: number[] = [];
  for (let frame = 0; frame < FRAMES; frame++) {
    flyOneTick();
    const start = performance.now();
    render(60, null);
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[FRAMES / 2];
}

export const measures: Measures = { scene: measureScene };
