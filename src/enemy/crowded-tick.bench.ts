/** How long a tick takes with far more targets than any theatre has, and a hundred rounds in the air. */

import type { Measures } from "../../tools/bench.js";
import {
  bootWithoutScreen,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../tools/game-in-node.js";
import { player } from "../core/jet/player.js";
import { newRound } from "../core/sortie/new-shot.js";
import { newTarget } from "../core/world/new-target.js";
import { projectiles, worldTargets } from "../core/world/world-lists.js";
import { terrainReadyNear, updateTerrainBuilds } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";

const TARGETS = 2500;
const ROUNDS = 100;
const TICKS = 600;

function addTargets(): void {
  // The index walks the same list that grows, so past the originals it copies copies: with 1000
  // targets at first, target 1000 is asked for 100 east of target 0, and target 2000 for 200. An
  // empty list would fail on the first read.
  for (let i = 0; worldTargets.length < TARGETS; i++) {
    const { x } = worldTargets[i];
    worldTargets.push(newTarget({ ...worldTargets[i], id: `more-${i}`, x: x + 100 }));
  }
}

/** Fired all round, so that they reach as many targets as they can. */
function addRounds(): void {
  // Tops the list up to 100 from whatever is still flying. Neighbouring rounds head one radian
  // apart, and lifespans from 60 to 159 keep them from running out together.
  for (let i = projectiles.length; i < ROUNDS; i++) {
    const round = newRound("bullet", player);
    round.vx = Math.cos(i) * 50;
    round.vy = Math.sin(i) * 50;
    round.lifespan = 60 + i;
    round.damage = 0;
    projectiles.push(round);
  }
}

async function medianTick(): Promise<number> {
  await bootWithoutScreen();
  await startCampaign("budget", "ace");
  startSortie();
  const { x, y } = worldTargets.find((target) => target.type === "command_post") ?? theaterManager.islands[0];
  putInFlight(x, y);
  while (!terrainReadyNear(x, y)) updateTerrainBuilds({ x, y }, 1000);
  addTargets();
  const times: number[] = [];
  for (let tick = 0; tick < TICKS; tick++) {
    // Restored before each tick, so that damage doesn't add up over the 600 ticks.
    player.health = player.maxHealth;
    player.heading += 0.4;
    addRounds();
    // The clock starts after the refill, which therefore costs the measurement nothing.
    const start = performance.now();
    flyOneTick();
    times.push(performance.now() - start);
  }
  // Without the comparison, numbers would sort as text. Index 300 of 600 is the upper of the two
  // middle times.
  return times.sort((a, b) => a - b)[TICKS / 2];
}

export const measures: Measures = { crowdedTick: medianTick };
