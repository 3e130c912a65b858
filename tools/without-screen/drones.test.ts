/** The drones' sortie: up behind their leaders, fired by them, home for more, to the tanker, and shot down. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import { player } from "../../src/core/jet/player.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { type CcaDrone, type DroneState, drones, wingman } from "../../src/core/sortie/wingman.js";
import { worldTargets } from "../../src/core/world/world-lists.js";
import { isPlaced } from "../../src/core/world/world-target.js";
import { droneFor, droneHit, droneRounds } from "../../src/friendly/index.js";
import { bootWithoutScreen, flyOneTick, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { listenIn, unheard } from "./listen-in.js";
import { strike, takeOff } from "./strike-pilot.js";

/** Everything is unlocked, and everything can be hit. */
const SEED = "qox1";
const MINUTE = 3600;
const WEAPON = "AIM-260 JATM";

before(async () => {
  await bootWithoutScreen();
  await listenIn();
  await startCampaign(SEED);
});

const both = [drones.lead, drones.wing] as const;

/** The lead circles, whole and with fuel, until something has come about; false if it never has. */
function circleUntil(hasCome: () => boolean, most: number): boolean {
  for (let tick = 0; tick < most; tick++) {
    if (hasCome()) return true;
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    wingman.fuel = 1;
    player.heading = (player.heading + 0.05) % 360;
    flyOneTick();
    for (const { id, state, x, y, prevX, prevY } of both) {
      const step = Math.hypot(x - prevX, y - prevY);
      assert.ok(step < 25, `${id}, ${state}: a jump of ${step}`);
    }
  }
  return false;
}

/** Alone with the enemy gone, both of them in their slots. */
function takeOffTogether(): void {
  startSortie();
  worldTargets.length = 0;
  for (const drone of both) drone.weapons = { [WEAPON]: 2 };
  for (const drone of both) drone.sortieLoad = { [WEAPON]: 2 };
  assert.deepEqual(
    both.map(({ state }) => state),
    ["parked", "parked"],
  );
  takeOff();
  for (const drone of both)
    assert.ok(
      circleUntil(() => drone.state === "wing", 3 * MINUTE),
      drone.id,
    );
}

test("out of rounds they land, come back rearmed, and are found on the wing again", () => {
  takeOffTogether();
  const seen = { lead: new Set<DroneState>(), wing: new Set<DroneState>() };
  const isBack = (drone: CcaDrone): boolean => seen[drone.id].has("down") && drone.state === "wing";
  for (const drone of both) drone.weapons = { [WEAPON]: 0 };
  circleUntil(() => {
    for (const { id, state, x, y } of both) {
      seen[id].add(state);
      const isFar = Math.hypot(x - player.x, y - player.y) > 4000;
      assert.ok(!isFar || !droneFor(id, WEAPON), `${id}, ${state}, fires for its leader from afar`);
    }
    return both.every(isBack);
  }, 15 * MINUTE);
  for (const drone of both) {
    assert.deepEqual([...seen[drone.id]], ["wing", "rtb", "landing", "down", "join"]);
    assert.equal(drone.weapons[WEAPON], 2);
  }
});

test("low on fuel they find the tanker, which stays until they are full", () => {
  takeOffTogether();
  for (const drone of both) drone.fuel = 0.18;
  for (const drone of both) assert.ok(circleUntil(() => drone.state === "fuel", 60));
  assert.ok(tanker.active);
  for (const drone of both)
    assert.ok(
      circleUntil(() => drone.state === "join", 8 * MINUTE),
      drone.id,
    );
  assert.ok(both.every(({ fuel }) => fuel > 0.8));
  assert.ok(circleUntil(() => drones.wing.state === "wing", 4 * MINUTE));
});

test("badly hit one goes home, and one more hit ends its sortie", () => {
  takeOffTogether();
  droneHit(drones.lead, 50);
  assert.equal(drones.lead.state, "wing");
  droneHit(drones.lead, 30);
  assert.equal(drones.lead.state, "rtb");
  assert.equal(droneFor("lead", WEAPON), null);
  droneHit(drones.lead, 30);
  assert.equal(drones.lead.state, "lost");
  assert.ok(!circleUntil(() => drones.lead.state !== "lost", 3 * MINUTE));
});

test("the player's trigger fires his drone's rounds first", () => {
  startSortie();
  const prey = worldTargets.find((target) => target.type === "fighter" && target.alive && isPlaced(target));
  assert.ok(prey);
  worldTargets.splice(0, Infinity, prey);
  putInFlight(prey.x, prey.y + 6000);
  player.weapons = ["25MM CANNON", WEAPON];
  player.weaponQuantities = [0, 1];
  Object.assign(drones.lead, {
    state: "wing",
    x: player.x - 300,
    y: player.y + 200,
    weapons: { [WEAPON]: 3 },
  });
  strike([prey], 1);
  assert.ok(droneRounds("lead", WEAPON) < 3);
  assert.ok(player.weaponQuantities[1] === 1 || droneRounds("lead", WEAPON) === 0, "his own come after them");
});

test("the ship has told of all that became of them", () => {
  assert.deepEqual(
    unheard("daver").filter((key) => key.startsWith("daver:drone")),
    [],
  );
});
