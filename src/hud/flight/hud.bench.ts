/**
 * What the HUD costs in a frame over the part of a mainland with the most enemies, all of them found by the radar: its
 * time, and the memory that it leaves to be cleared away.
 */

import type { Measures } from "../../../tools/measure/budgets.js";
import { garbageOf } from "../../../tools/measure/garbage.js";
import {
  bootWithoutScreen,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../../tools/without-screen/game-in-node.js";
import type { Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { theaterManager } from "../../theatre/index.js";
import { HUD } from "./hud.js";

const FRAMES = 3600;
/** Frames until the program runs at its full speed. */
const WARM_UP = 20_000;
/** World units that the warning receiver sees to each side. */
const SEEN = 20_000;

function targetsNear(at: Point): number {
  return worldTargets.filter(({ x, y }) => Math.abs(x - at.x) < SEEN && Math.abs(y - at.y) < SEEN).length;
}

/** The milliseconds of each frame. */
async function fly(): Promise<{ hud: HUD; times: number[] }> {
  await bootWithoutScreen();
  // A theatre with all kinds of lines, the mountain wall's hatching too.
  await startCampaign("m4-budget", "ensign");
  startSortie();
  const hud = new HUD();
  const { x, y } = [...theaterManager.islands].sort((a, b) => targetsNear(b) - targetsNear(a))[0];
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
  return { hud, times };
}

async function measureTime(): Promise<number> {
  const { times } = await fly();
  return times.sort((a, b) => a - b)[FRAMES / 2];
}

async function measureGarbage(): Promise<number> {
  const { hud } = await fly();
  const frame = (): void => {
    player.x += 1;
    player.heading += 0.01;
    hud.update(60, theaterManager);
  };
  for (let left = WARM_UP; left > 0; left--) frame();
  return garbageOf(frame);
}

export const measures: Measures = { hud: measureTime, hudGarbage: measureGarbage };
