/** How long a tick takes while everything in the most heavily defended sector fires at the jet. */

import type { Measures } from "../../tools/bench.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../tools/game-in-node.js";
import type { Island } from "../core/island.js";
import { player } from "../core/player.js";
import { theaterManager } from "../theatre/index.js";

const TICKS = 3600;

const defenders = (island: Island): number =>
  island.groundTargets.length + island.samSites.length + island.seaTargets.length;

async function measureFight(): Promise<number[]> {
  await bootWithoutScreen();
  await startCampaign("budget", "ace");
  startSortie();
  const target = theaterManager.islands.reduce((a, b) => (defenders(b) > defenders(a) ? b : a));
  putInFlight(target.x, target.y);
  fly(10);
  const times: number[] = [];
  for (let tick = 0; tick < TICKS; tick++) {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    player.heading += 0.4;
    const start = performance.now();
    flyOneTick();
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b);
}

let fight: Promise<number[]> | null = null;
async function tickTime(share: number): Promise<number> {
  fight ??= measureFight();
  return (await fight)[Math.floor(TICKS * share)];
}

export const measures: Measures = { tickMedian: () => tickTime(0.5), tick99: () => tickTime(0.99) };
