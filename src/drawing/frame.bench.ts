/**
 * What a frame's scene costs while the jet crosses an endless dense forest and the bases in it: its time, and the
 * memory that it leaves to be cleared away.
 */

import type { Measures } from "../../tools/measure/budgets.js";
import { garbageAfter } from "../../tools/measure/garbage.js";
import {
  bootWithoutScreen,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "../../tools/without-screen/game-in-node.js";
import { player } from "../core/jet/player.js";
import {
  activeTreeCount,
  TREE_GRID_SIZE,
  TREE_STRIDE,
  treeCellKey,
  treeGrid,
} from "../core/world/tree-grid.js";
import { terrainReadyNear, updateTerrainBuilds } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import { render } from "./frame.js";

const FRAMES = 1200;
/** Frames until the program runs at its full speed. */
const WARM_UP = 10_000;
const TREES_IN_VIEW = 16_000;
/** Beyond the land that is built ahead of the jet on its way, world units. */
const BUILT = 60_000;
/** Cells planted either side of the jet. */
const FOREST = 12;

/** Plants the densest cell that the land has grown everywhere round a point. */
function plantForest(x: number, y: number): void {
  const densest = [...treeGrid.values()].reduce((a, b) => (b.length > a.length ? b : a));
  const middleColumn = Math.floor(x / TREE_GRID_SIZE);
  const middleRow = Math.floor(y / TREE_GRID_SIZE);
  for (let column = middleColumn - FOREST; column <= middleColumn + FOREST; column++)
    for (let row = middleRow - FOREST; row <= middleRow + FOREST; row++) {
      const cell = densest.slice();
      for (let i = 0; i < cell.length; i += TREE_STRIDE) {
        cell[i] = column * TREE_GRID_SIZE + (cell[i] % TREE_GRID_SIZE);
        // Neighbouring cells must not have their trees on the same lines.
        cell[i + 1] = row * TREE_GRID_SIZE + ((cell[i + 1] + 137 * column) % TREE_GRID_SIZE);
      }
      treeGrid.set(treeCellKey(column, row), cell);
    }
}

async function startOverForest(): Promise<void> {
  await bootWithoutScreen();
  await startCampaign("budget", "lieutenant");
  startSortie();
  const { x, y } = theaterManager.islands[0];
  putInFlight(x, y, 45);
  // All the land that the frames would go on building: that work has a budget of its own.
  while (!terrainReadyNear(x, y, BUILT)) updateTerrainBuilds({ x, y }, 1000, BUILT);
  plantForest(x, y);
}

function flyOn(): void {
  player.health = player.maxHealth;
  player.fuel = player.maxFuel;
  flyOneTick();
}

/** The slowest frame but for one in a hundred. */
async function measureTime(): Promise<number> {
  await startOverForest();
  const times = Array.from({ length: FRAMES }, () => {
    flyOn();
    const start = performance.now();
    render(60);
    return performance.now() - start;
  });
  if (activeTreeCount < TREES_IN_VIEW) throw new Error(`Only ${activeTreeCount} trees are in view`);
  return times.sort((a, b) => a - b)[Math.floor(0.99 * FRAMES)];
}

/** On the way round and round over the land that is built, while the bases there fire at the jet. */
function circle(): void {
  player.heading = (player.heading + 0.4) % 360;
  flyOn();
}

function draw(): void {
  render(60);
}

async function measureGarbage(): Promise<number> {
  await startOverForest();
  for (let frame = 0; frame < WARM_UP; frame++) {
    circle();
    draw();
  }
  return garbageAfter(circle, draw);
}

export const measures: Measures = { scene: measureTime, sceneGarbage: measureGarbage };
