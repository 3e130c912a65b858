import assert from "node:assert/strict";
import { test } from "node:test";
import { TICK_GARBAGE } from "../../tools/measure/budgets.js";
import { garbageOf } from "../../tools/measure/garbage.js";
import { player } from "../core/jet/player.js";
import { newTarget } from "../core/world/new-target.js";
import { worldTargets } from "../core/world/world-lists.js";
import type { TargetType, WorldTarget } from "../core/world/world-target.js";
import { fly, newSortie, putInFlight } from "./test-pilot.fixture.js";

/** Three minutes: until then the program has yet to reach its full speed, and leaves more. */
const WARM_UP = 10_800;

function addTargets(types: readonly TargetType[]): void {
  const { x, y } = player;
  types.forEach((type, i) => {
    const state = { health: 50, maxHealth: 50, alive: true, preDestroyed: false, detection: 0 };
    const circle = { islandCenterX: x, islandCenterY: y, patrolRadius: 3000 };
    const target = newTarget({
      id: type,
      type,
      x: x + 900 * i,
      y: y + 4000,
      heading: 0,
      ...state,
      ...circle,
    });
    worldTargets.push(target as WorldTarget);
  });
}

function circle(): void {
  player.fuel = player.maxFuel;
  player.heading = (player.heading + 0.4) % 360;
  fly(1);
}

test("a tick of flight leaves little on the heap", () => {
  newSortie();
  putInFlight(player, 0);
  addTargets(["ground", "sam", "ship", "boat", "fighter"]);
  for (let tick = 0; tick < WARM_UP; tick++) circle();
  const left = garbageOf(circle);
  assert.ok(left <= TICK_GARBAGE, `${left} bytes a tick`);
});
