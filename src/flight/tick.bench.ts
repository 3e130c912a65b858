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
import { garbageOf } from "../../tools/garbage.js";
import { player } from "../core/jet/player.js";
import type { Island } from "../core/world/island.js";
import { theaterManager } from "../theatre/index.js";

const TICKS = 3600;
/** Ticks after which even the rare things of a fight have been compiled. */
const WARM_UP = 30_000;

const defenders = (island: Island): number =>
  island.groundTargets.length + island.samSites.length + island.seaTargets.length;

/** One tick in a wide circle, by a jet that nothing brings down. */
function circle(): void {
  player.health = player.maxHealth;
  player.fuel = player.maxFuel;
  player.heading = (player.heading + 0.4) % 360;
  flyOneTick();
}

/** How long each tick takes, ms; sorted. */
function tickTimes(): number[] {
  const times: number[] = [];
  for (let tick = 0; tick < TICKS; tick++) {
    const start = performance.now();
    circle();
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b);
}

async function measurePeace(): Promise<number> {
  await bootWithoutScreen();
  await startCampaign("budget", "ensign");
  startSortie();
  putInFlight(player.x, player.y);
  return tickTimes()[TICKS / 2];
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
  return tickTimes();
}

async function measureGarbage(): Promise<number> {
  await startFight();
  for (let tick = 0; tick < WARM_UP; tick++) circle();
  return garbageOf(circle);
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
