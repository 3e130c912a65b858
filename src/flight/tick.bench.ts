/**
 * How long a tick takes in peace, and while everything in the most heavily defended sector fires at the jet; and the
 * memory that it leaves to clean up then.
 */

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

/** One tick in a wide circle, by a jet that nothing brings down. */
function circle(): void {
  player.health = player.maxHealth;
  player.fuel = player.maxFuel;
  player.heading = (player.heading + 0.4) % 360;
  flyOneTick();
}

/** What `measure` grows by in a tick, for each stretch of ticks; sorted. */
function growth(measure: () => number, stretch: number): number[] {
  const grown: number[] = [];
  for (let left = TICKS / stretch; left > 0; left--) {
    const start = measure();
    for (let tick = 0; tick < stretch; tick++) circle();
    grown.push((measure() - start) / stretch);
  }
  return grown.sort((a, b) => a - b);
}

const median = (sorted: readonly number[]): number => sorted[Math.floor(sorted.length / 2)];
const time = (): number => performance.now();

async function measurePeace(): Promise<number> {
  await bootWithoutScreen();
  await startCampaign("budget", "ensign");
  startSortie();
  putInFlight(player.x, player.y);
  return median(growth(time, 1));
}

async function startFight(): Promise<void> {
  await bootWithoutScreen();
  await startCampaign("budget", "ace");
  startSortie();
  const target = theaterManager.islands.reduce((a, b) => (defenders(b) > defenders(a) ? b : a));
  putInFlight(target.x, target.y);
  fly(10);
}

async function measureFight(): Promise<number[]> {
  await startFight();
  return growth(time, 1);
}

async function measureGarbage(): Promise<number> {
  await startFight();
  return median(growth(() => process.memoryUsage().heapUsed, 60)) / 1024;
}

let fight: Promise<number[]> | null = null;
async function tickTime(share: number): Promise<number> {
  fight ??= measureFight();
  return (await fight)[Math.floor(TICKS * share)];
}

export const measures: Measures = {
  flightTick: measurePeace,
  tickMedian: () => tickTime(0.5),
  tick99: () => tickTime(0.99),
  tickGarbage: measureGarbage,
};
