/** Side missions that end without a shot, those that wait for their moment, and the end of them all. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { gameState } from "../../src/core/campaign/game-state.js";
import { PIXELS_PER_MILE } from "../../src/core/constants.js";
import { away, type Point } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { pageElement } from "../../src/core/screen/page.js";
import { carrierPivotWorld } from "../../src/core/ship/carrier.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import type { BridgeTarget, EnemyFighter, LandUnit } from "../../src/core/world/world-target.js";
import { isAfterTanker } from "../../src/enemy/air/quarry.js";
import { sendTo } from "../../src/enemy/index.js";
import { spawnTankerOnDemand } from "../../src/friendly/tanker/call-up.js";
import { tankerHome } from "../../src/friendly/tanker/start-point.js";
import { enemySectorsNear } from "../../src/missions/flight-now.js";
import { missionUpdates } from "../../src/missions/index.js";
import { dropTasking, offer, runningKind, runningTasking } from "../../src/missions/running.js";
import { schedule } from "../../src/missions/schedule.js";
import { enemySea } from "../../src/missions/ship-attack.js";
import type { RunningTasking } from "../../src/missions/tasking.js";
import { theaterManager } from "../../src/theatre/index.js";
import { fireWeapon, lockOn, playerShooter } from "../../src/weapons/index.js";
import { bootWithoutScreen, fly, flyOneTick, putInFlight, startCampaign } from "./game-in-node.js";
import { listenIn } from "./listen-in.js";
import { begin, besideShip, front, offered, overField, wait } from "./taskings.js";

const lastResult = (): string => {
  const { type, result } = gameState.missions!.log!.at(-1)!;
  return `${type} ${result}`;
};

test("whoever is cut off from his goal has lost", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  for (const type of ["convoy", "csar"] as const) {
    begin("AGM-179 JAGM", front);
    const tasking = offered(type);
    tasking.isAccepted = true;
    // The bridge that led there is down, and they look for another road.
    for (const unit of tasking.units as LandUnit[])
      if (unit.route) Object.assign(unit, { route: null, pendingGoal: { x: 0, y: 0 } });
    wait(12, () => runningTasking() !== tasking, { x: tasking.x - 14_000, y: tasking.y - 14_000 });
    assert.equal(lastResult(), `${type} success`);
    assert.ok(tasking.units.some(({ alive }) => alive));
  }
});

test("about once an hour the enemy drives over the line by himself; whoever goes home again no longer counts", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv408");
  begin("AGM-179 JAGM", front);
  const here = { x: player.x, y: player.y };
  Object.assign(schedule(), { flight: 0, due: Infinity, incursion: 60 });
  wait(25, () => runningTasking() !== null, here);
  const tasking = runningTasking()!;
  assert.equal(tasking?.type, "intruder");
  assert.ok(gameState.missions!.incursion! > 40 * 3600, "the next ones take their time");
  tasking.isAccepted = true;
  const [home] = enemySectorsNear(tasking);
  const turnBack = (): void =>
    void sendTo(
      (tasking.units as LandUnit[]).filter(({ goal }) => !goal || away(goal, home) > 3000),
      home.x,
      home.y,
    );
  wait(
    25,
    () => {
      if (tasking.ticks % 600 === 0) turnBack();
      return runningTasking() !== tasking;
    },
    here,
  );
  assert.equal(runningTasking(), null);
  assert.notEqual(gameState.missions!.log!.at(-1)?.type, "intruder", "nothing was won");
});

const isOver = (tasking: RunningTasking) => (): boolean => runningTasking() !== tasking;
/** Ten minutes without a visit, but for a moment. */
const LONG_ALONE = 35_900;

test("what could wait for ever goes to another flight once nobody has been near it for ten minutes", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv406");
  for (const type of ["launcher", "tst"] as const) {
    begin("AGM-179 JAGM", front);
    const tasking = offered(type);
    Object.assign(tasking, { isAccepted: true, alone: LONG_ALONE });
    // On the lead's way out she would be near for a moment longer, or not.
    Object.assign(wingman, { active: false, pending: false });
    wait(0.1, isOver(tasking), { x: tasking.x - 9500, y: tasking.y });
    assert.equal(tasking.alone, 0, "somebody is near");
    const far = { x: tasking.x - 15_000, y: tasking.y };
    Object.assign(wingman, { active: true, x: tasking.x, y: tasking.y });
    tasking.alone = LONG_ALONE;
    wait(0.01, isOver(tasking), far);
    assert.equal(tasking.alone, 0, "his wingman is near");
    wingman.active = false;
    tasking.alone = LONG_ALONE;
    lockOn(playerShooter, "AGM-179 JAGM", tasking.units[0]);
    const shot = fireWeapon(playerShooter, "AGM-179 JAGM")!;
    wait(0.02, isOver(tasking), far);
    assert.equal(runningTasking(), tasking, "something is on its way there");
    shot.lifespan = 0;
    wait(0.1, isOver(tasking), far);
    assert.equal(lastResult(), `${type} expired`);
  }
});

/** On the raiders' side of the ship, from where the jet outruns them to her. */
function towardsRaid(): Point {
  const { x, y } = carrierPivotWorld();
  return { x: x + 26_000 * Math.cos(enemySea()), y: y + 26_000 * Math.sin(enemySea()) };
}

test("whoever waits for them with the ship, or was among them at the offer, has taken it up", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  begin("AIM-120D AMRAAM", towardsRaid, 1);
  const raid = offered("carrier", towardsRaid);
  wait(1.1, isOver(raid), besideShip());
  assert.equal(runningTasking(), raid);

  begin("AGM-179 JAGM", front);
  const convoy = offered("convoy");
  const kind = runningKind()!;
  dropTasking();
  putInFlight(convoy.x, convoy.y);
  offer(kind, convoy);
  wait(1.1, isOver(convoy), { x: player.x, y: player.y });
  assert.equal(runningTasking(), convoy);
});

test("a column is not across a bridge that it has still to come to", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  begin("GBU-31 JDAM", front);
  const tasking = offered("bridge");
  const { ax, ay, bx, by } = tasking.key as BridgeTarget;
  for (const decks of [-20, 20]) {
    // Its road winds over the line of the deck, miles away.
    Object.assign(tasking.units[0], { x: ax + decks * (bx - ax), y: ay + decks * (by - ay) });
    flyOneTick();
    assert.equal(runningTasking(), tasking);
  }
});

test("whoever leaves the tanker to its raider has neither saved nor lost it; back at its base it is safe", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv406");
  const raid = (): RunningTasking => {
    begin("AIM-120D AMRAAM", front);
    wingman.active = false;
    const tasking = offered("tanker");
    tasking.isAccepted = true;
    return tasking;
  };
  const left = raid();
  const results = gameState.missions!.log!.length;
  wait(0.1, isOver(left), { x: tanker.x + 80_000, y: tanker.y });
  assert.equal(runningTasking(), null);
  assert.equal(gameState.missions!.log!.length, results);
  spawnTankerOnDemand();
  assert.equal(isAfterTanker(left.key as EnemyFighter), false, "the next one to come up is not his");

  const home = raid();
  Object.assign(tanker, { mode: "rtb" }, tankerHome(tanker));
  wait(0.1, isOver(home), { x: player.x, y: player.y });
  assert.equal(lastResult(), "tanker success");
  assert.equal(gameState.missions!.log!.at(-1)!.ending, "tanker saved");
});

/** Where a swarm for that field comes from. */
function towardsEnemy(): Point {
  const field = overField();
  const [enemy] = enemySectorsNear(field);
  const share = (22 * PIXELS_PER_MILE) / away(field, enemy);
  return { x: field.x + share * (enemy.x - field.x), y: field.y + share * (enemy.y - field.y) };
}

test("what is left of a swarm dives in after the field is closed, and it comes up out of the jet's sight", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv406");
  for (const at of [overField, towardsEnemy]) {
    begin("AIM-120D AMRAAM", at);
    const tasking = offered("swarm", at);
    for (const drone of tasking.units)
      assert.ok(away(drone, playerCentre()) > 7000, "it comes up before his eyes");
    tasking.isAccepted = true;
    wait(5, () => runningTasking() !== tasking, { x: player.x, y: player.y });
    assert.equal(lastResult(), "swarm failed");
    assert.ok(tasking.units.some(({ alive }) => alive));
    fly(60);
    assert.ok(!tasking.units.some(({ alive }) => alive), "nobody hangs in the air");
  }
});

test("an attack on the ship that is due far from her waits for the next departure; others come meanwhile", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  begin("AGM-179 JAGM", front);
  Object.assign(schedule(), {
    flight: 0,
    due: 1,
    next: { type: "boats", sector: null, hint: false },
    retakeDone: { 2: true },
  });
  wait(1, () => runningTasking() !== null);
  const meanwhile = runningTasking()!;
  assert.ok(meanwhile && meanwhile.type !== "boats");
  begin("AGM-179 JAGM", besideShip);
  wait(1, () => runningTasking() !== null);
  assert.equal(runningTasking()?.type, "boats");
  assert.equal(gameState.missions!.atShip, undefined);
});

test("whoever has ejected hears and reads nothing more of his tasking", async (t) => {
  await bootWithoutScreen();
  const heard = await listenIn();
  await startCampaign("jyv206");
  begin("AIM-120D AMRAAM", besideShip);
  const tasking = offered("carrier", besideShip);
  tasking.isAccepted = true;
  fly(40);
  player.ejected = true;
  fly(10);
  heard.length = 0;
  const banner = t.mock.method(pageElement("hudBanner"), "replaceChildren");
  for (let tick = 0; tick < 5 * 3600 && runningTasking() === tasking; tick++) flyOneTick();
  assert.equal(lastResult(), "carrier failed");
  fly(10);
  assert.equal(banner.mock.callCount(), 0);
  assert.deepEqual(
    heard.filter(({ key }) => key.includes(":msn_")),
    [],
  );
});

test("once the last sector is secured nothing is offered any more, and the laptop says why", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv406");
  gameState.sectorsSecured = theaterManager.islands.map(({ name }) => name);
  begin("AGM-179 JAGM", besideShip);
  Object.assign(schedule(), {
    flight: 0,
    due: 1,
    incursion: 0,
    next: { type: "tanker", sector: null, hint: true },
  });
  fly(120);
  assert.equal(runningTasking(), null);
  assert.equal(gameState.missions!.retake ?? null, null);
  assert.deepEqual(missionUpdates(), []);
});
