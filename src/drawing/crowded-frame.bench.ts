/**
 * What drawing a frame with all its displays leaves to be cleared away where most is drawn: over a fight with the jet firing,
 * below a canyon's bridge, and on the approach to a runway.
 */

import type { Measures } from "../../tools/measure/budgets.js";
import { garbageAfter } from "../../tools/measure/garbage.js";
import {
  bootWithoutScreen,
  flyOneTick,
  pressKey,
  putInFlight,
  releaseKey,
  startCampaign,
  startSortie,
} from "../../tools/without-screen/game-in-node.js";
import type { DifficultyName } from "../core/campaign/difficulty.js";
import type { Point } from "../core/geometry.js";
import { player } from "../core/jet/player.js";
import { worldAirports, worldTargets } from "../core/world/world-lists.js";
import { initHud } from "../hud/index.js";
import { terrainReadyNear, updateTerrainBuilds } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import { render } from "./frame.js";

/** Frames until the program runs at its full speed. */
const WARM_UP = 10_000;
/** All the land that the frames would go on building round the place, world units. */
const BUILT = 60_000;
/** The jet circles within this distance of the place. */
const REACH = 1500;
/** Frames between two presses of a key. */
const PRESS_EVERY = 120;

interface Situation {
  seed: string;
  difficulty: DifficultyName;
  place(): Readonly<Point>;
  /** What the pilot does in a frame. */
  act(frame: number): void;
}

/** Fires in bursts, each with the next weapon, and never runs out. */
function fire(frame: number): void {
  const step = frame % (2 * PRESS_EVERY);
  if (step === 0) {
    player.weaponQuantities.fill(50);
    pressKey("e");
    releaseKey("e");
    pressKey(" ");
  } else if (step === PRESS_EVERY) releaseKey(" ");
}

/** Gear down and slow, as on an approach. */
function comeIn(): void {
  player.gear = 1;
  player.gearTarget = 1;
  player.currentSpeed = 4;
}

function vehiclesNear({ x, y }: Readonly<Point>): number {
  return worldTargets.filter(
    (other) => other.type === "ground" && Math.abs(other.x - x) < REACH && Math.abs(other.y - y) < REACH,
  ).length;
}

const FIGHT: Situation = {
  seed: "m4-budget",
  difficulty: "ace",
  place: () => [...worldTargets].sort((a, b) => vehiclesNear(b) - vehiclesNear(a))[0],
  act: fire,
};

const CANYON: Situation = {
  seed: "m3-budget",
  difficulty: "ensign",
  place() {
    const { pts } = theaterManager.landmass!.canyonDecks[0];
    const middle = 2 * Math.floor(pts.length / 4);
    return { x: pts[middle], y: pts[middle + 1] };
  },
  act: () => undefined,
};

const APPROACH: Situation = {
  seed: "m3-a",
  difficulty: "ensign",
  place: () => worldAirports.find(({ landingEnabled }) => landingEnabled)!,
  act: comeIn,
};

async function garbageIn({ seed, difficulty, place, act }: Situation): Promise<number> {
  await bootWithoutScreen();
  await startCampaign(seed, difficulty);
  startSortie();
  initHud();
  const { x, y } = place();
  putInFlight(x, y);
  while (!terrainReadyNear(x, y, BUILT)) updateTerrainBuilds({ x, y }, 1000, BUILT);
  let frames = 0;
  const tick = (): void => {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    player.heading = (player.heading + 1) % 360;
    if (Math.abs(player.x - x) > REACH || Math.abs(player.y - y) > REACH) putInFlight(x, y);
    act(frames++);
    flyOneTick();
  };
  const frame = (): void => render(60);
  for (let left = WARM_UP; left > 0; left--) {
    tick();
    frame();
  }
  return garbageAfter(tick, frame);
}

export const measures: Measures = {
  fightGarbage: () => garbageIn(FIGHT),
  canyonGarbage: () => garbageIn(CANYON),
  approachGarbage: () => garbageIn(APPROACH),
};
