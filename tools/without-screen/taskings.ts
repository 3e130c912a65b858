/** Side missions in scripted flights: where the jet waits for them, and how the scheduler is brought to offer one. */

import { weaponNamed } from "../../src/core/arsenal/arsenal.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import type { TaskingType } from "../../src/core/campaign/mission-record.js";
import { away, type Point } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { carrierPivotWorld } from "../../src/core/ship/carrier.js";
import { worldAirports } from "../../src/core/world/world-lists.js";
import { enemySectorsNear } from "../../src/missions/flight-now.js";
import { runningTasking } from "../../src/missions/running.js";
import { schedule } from "../../src/missions/schedule.js";
import type { RunningTasking } from "../../src/missions/tasking.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../src/streaming/index.js";
import { theaterManager } from "../../src/theatre/index.js";
import { payloadManager } from "../../src/weapons/index.js";
import { flyOneTick, putInFlight, startSortie } from "./game-in-node.js";

const MINUTE = 3600;

/** Between the line's two sides, where taskings come from. */
export function front(): Point {
  const [enemy] = enemySectorsNear(playerCentre());
  const ours = theaterManager.islands.filter(({ name }) => gameState.sectorsSecured.includes(name));
  const [nearest = enemy] = ours.sort((a, b) => away(a, enemy) - away(b, enemy));
  return { x: (enemy.x + nearest.x) / 2, y: (enemy.y + nearest.y) / 2 };
}

/** Over the field of ours that lies nearest to the enemy. */
export function overField(): Point {
  const [enemy] = enemySectorsNear(front());
  const ours = worldAirports.filter(
    ({ landingEnabled, islandName = "" }) => landingEnabled && gameState.sectorsSecured.includes(islandName),
  );
  const { x, y } = ours.sort((a, b) => away(a, enemy) - away(b, enemy))[0];
  return { x, y };
}

export function besideShip(): Point {
  const { x, y } = carrierPivotWorld();
  return { x: x - 3000, y: y - 3000 };
}

/** In the air over a point with a full load of one weapon, and the land built so far round it, world units. */
export function begin(weapon: string, at: () => Point, land = 25_000): void {
  payloadManager.clearAll();
  payloadManager.maxWeapon(weapon);
  startSortie();
  for (let i = player.weapons.length - 1; i > 0; i--)
    if (player.weapons[i] !== weapon)
      for (const list of [player.weapons, player.weaponQuantities, player.weaponShortNames])
        list.splice(i, 1);
  // On the ground the pilot shall use what he carries, not his gun.
  if (weaponNamed(weapon).madeFor === "ground") player.weaponQuantities[0] = 0;
  const { x, y } = at();
  putInFlight(x, y);
  while (!terrainReadyNear(x, y, land)) updateTerrainBuilds({ x, y }, 1000);
  flyOneTick();
}

/** The clock is due: what does Magic offer when this kind is the scheduled one? */
export function offered(type: TaskingType, at = front): RunningTasking {
  for (let tries = 0; tries < 8; tries++) {
    Object.assign(schedule(), { flight: 0, due: 1, next: { type, sector: null, hint: false } });
    gameState.missions!.retakeDone = { [gameState.mission]: true };
    for (let tick = 0; tick < MINUTE && !runningTasking(); tick++) flyOneTick();
    const tasking = runningTasking();
    if (tasking?.type === type) return tasking;
    // Another kind has had its turn, as it should when this one finds no place.
    const { weapons, weaponQuantities, weaponShortNames } = player;
    const racks = structuredClone({ weapons, weaponQuantities, weaponShortNames });
    startSortie();
    Object.assign(player, racks);
    const { x, y } = at();
    putInFlight(x, y);
  }
  throw new Error(`${type} is never offered`);
}

/** Time passes, and the jet keeps out of it: it flies on, or stays over a point. */
export function wait(minutes: number, until: () => boolean, over?: Readonly<Point>): void {
  for (let tick = 0; tick < minutes * MINUTE && !until(); tick++) {
    Object.assign(player, { fuel: player.maxFuel, health: player.maxHealth }, over);
    flyOneTick();
  }
}
