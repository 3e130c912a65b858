/** How long the HUD takes in a frame while the jet turns over a mainland full of threats that its radar has found. */

import type { Measures } from "../../../tools/bench.js";
import {
  bootWithoutScreen,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../../tools/game-in-node.js";
import { player } from "../../core/player.js";
import { worldTargets } from "../../core/world-lists.js";
import { theaterManager } from "../../theatre/index.js";
import { HUD } from "./hud.js";

const FRAMES = 3600;

async function measureHud(): Promise<number> {
  await bootWithoutScreen();
  // A theatre with all kinds of lines, the mountain wall's hatching too.
  await startCampaign("m4-budget", "ensign");
  startSortie();
  const hud = new HUD();
  const { x, y } = theaterManager.islands[0];
  putInFlight(x, y);
  const times: number[] = [];
  for (let frame = 0; frame < FRAMES; frame++) {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    player.heading += 0.2;
    flyOneTick();
    for (const target of worldTargets) target.detection = 1;
    const start = performance.now();
    hud.update(60, theaterManager);
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[FRAMES / 2];
}

export const measures: Measures = { hud: measureHud };
