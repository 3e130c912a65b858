/** Side missions that the player lets be: each expires, each has its price once taken up, and the campaign goes on from the middle of any. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { exitToMenu, leadToNextMission, resumeCampaign, returnHome } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { missionRank } from "../../src/core/campaign/mission.js";
import type { TaskingType } from "../../src/core/campaign/mission-record.js";
import { away, bearingTo, type Point, pointAlong } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { carrier } from "../../src/core/ship/carrier.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { activeWaypoints } from "../../src/core/sortie/waypoint.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import type { BridgeTarget, LandUnit } from "../../src/core/world/world-target.js";
import { coverJollyFree } from "../../src/friendly/index.js";
import { missionImpact } from "../../src/missions/index.js";
import { runningKind, runningTasking } from "../../src/missions/running.js";
import { schedule } from "../../src/missions/schedule.js";
import type { RunningTasking } from "../../src/missions/tasking.js";
import { saveGame } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { begin, besideShip, front, offered, overField, wait } from "./taskings.js";

/** Out of everybody's way. */
const keepAway = (): void => putInFlight(0, 0);

/** Behind a hidden launcher's back, and much too near. */
function stumbleInto({ key }: RunningTasking): void {
  putInFlight(key.x + 6500, key.y, 90);
}

const bombTown = (tasking: RunningTasking): void => {
  const { x, y, r } = (tasking as RunningTasking & { town: Point & { r: number } }).town;
  const side = tasking.x > x ? -1 : 1;
  missionImpact(x + side * 0.5 * r, y, [{}], "lead");
};

/** The first of the column is over the bridge. */
function letCross({ key, units }: RunningTasking): void {
  const { ax, ay, bx, by } = key as BridgeTarget;
  const [first] = units as LandUnit[];
  const { pts } = first.route!;
  const comesFromA = Math.hypot(pts[0] - ax, pts[1] - ay) < Math.hypot(pts[0] - bx, pts[1] - by);
  const across = comesFromA ? 1.2 : -0.2;
  Object.assign(first, { x: ax + across * (bx - ax), y: ay + across * (by - ay) });
}

/** Neither he nor his wingman helps; what comes to him he needn't fly to. */
function lookOn(tasking: RunningTasking): void {
  wingman.active = tasking.isAccepted = false;
}

const openFields = (): string[] =>
  worldAirports.filter(({ landingEnabled }) => landingEnabled).map(({ id }) => id);

interface Row {
  /** A campaign in which it comes up; the one before it unless named. */
  seed?: string;
  type: TaskingType;
  weapon: string;
  at: () => Point;
  /** What the player does wrong, the tag of what comes of it, and what is lost with it until the next sortie. */
  lose: (tasking: RunningTasking) => void;
  tag: string;
  isLost?: () => boolean;
}

const ROWS: readonly Row[] = [
  {
    seed: "jyv206",
    type: "bridge",
    weapon: "GBU-31 JDAM",
    at: front,
    lose: letCross,
    tag: "tag_bridge_failed",
  },
  {
    seed: "jyv406",
    type: "launcher",
    weapon: "AGM-179 JAGM",
    at: front,
    lose: stumbleInto,
    tag: "tag_launcher_failed",
  },
  { type: "tst", weapon: "AGM-179 JAGM", at: front, lose: bombTown, tag: "tag_tst_wrong" },
  {
    type: "tanker",
    weapon: "AIM-120D AMRAAM",
    at: front,
    lose: lookOn,
    tag: "tag_tanker_failed",
    isLost: () => tanker.lost,
  },
  { type: "csar", weapon: "AGM-179 JAGM", at: front, lose: keepAway, tag: "tag_csar_failed" },
  { type: "convoy", weapon: "AGM-179 JAGM", at: front, lose: keepAway, tag: "tag_convoy_failed" },
  { type: "swarm", weapon: "AIM-120D AMRAAM", at: overField, lose: lookOn, tag: "tag_swarm_failed" },
  {
    type: "carrier",
    weapon: "AIM-120D AMRAAM",
    at: besideShip,
    lose: lookOn,
    tag: "tag_carrier_failed",
    isLost: () => carrier.deckClosed,
  },
  {
    type: "boats",
    weapon: "AGM-179 JAGM",
    at: besideShip,
    lose: keepAway,
    tag: "tag_boats_failed",
    isLost: () => carrier.deckClosed,
  },
];

const hasWaypoint = (name: string): boolean => activeWaypoints.some((waypoint) => waypoint.name === name);

test("a tasking left alone goes to another flight, and each that is taken up and bungled has its price", async () => {
  await bootWithoutScreen();
  for (const { seed, type, weapon, at, lose, tag, isLost } of ROWS) {
    if (seed) await startCampaign(seed);
    begin(weapon, at);
    const fields = openFields();
    const left = offered(type, at);
    const { x, y } = left;
    flyOneTick();
    // A jump would count as the jet's own way.
    assert.ok(away(left, { x, y }) < 400, `${type} stays where it was offered`);
    const { waypoint, hasEnemysOwn } = runningKind()!;
    assert.ok(hasWaypoint(waypoint), `${type} has its waypoint`);
    delete gameState.missions!.tag;
    // Most of his minute has passed.
    left.ticks = 3500;
    [wingman.target] = left.units;
    // He has turned his back on it.
    wait(0.1, () => runningTasking() !== left, pointAlong(player, bearingTo(left, player), 9000));
    assert.equal(gameState.missions!.log!.at(-1)!.result, "expired", type);
    assert.equal(gameState.missions!.tag, undefined);
    const stay = worldTargets.filter((target) => left.units.includes(target) && target.alive);
    assert.equal(stay.length > 0, hasEnemysOwn === true, `${type}: only the enemy's own stay`);
    const isHunted = left.units.some((unit) => unit === wingman.target);
    assert.ok(!isHunted || hasEnemysOwn, `${type}: nobody hunts who is gone`);
    flyOneTick();
    assert.ok(!hasWaypoint(waypoint));

    // A column that has crossed doesn't come again: another war.
    if (seed) await startCampaign(seed);
    begin(weapon, at);
    const tasking = offered(type, at);
    // By his own flying the player has closed on it.
    tasking.isAccepted = true;
    lose(tasking);
    wait(15, () => runningTasking() !== tasking, { x: player.x, y: player.y });
    assert.equal(gameState.missions!.tag, tag);
    assert.ok(isLost?.() ?? true);
    startSortie();
    assert.ok(!isLost?.(), "the next sortie finds it repaired");
    assert.deepEqual(openFields(), fields);
  }
});

const newestSave = () => listCampaigns()[0].saves[0];
const resume = (save = newestSave()): Promise<void> => resumeCampaign(save, "ensign");

/** How a player may leave a sortie in the middle of it, and how he comes back to the campaign. */
const WAYS: Readonly<Record<string, () => Promise<void>>> = {
  async "lands, is saved and loaded"() {
    saveGame();
    await resume();
  },
  async "goes home from the pause"() {
    returnHome();
  },
  async "leaves to the menu"() {
    const save = newestSave();
    exitToMenu();
    await resume(save);
  },
  async "plays another campaign meanwhile"() {
    saveGame();
    const save = newestSave();
    exitToMenu();
    await startCampaign("other");
    startSortie();
    fly(1);
    exitToMenu();
    await resume(save);
  },
};

/** Nothing of a tasking is left, and the next one can come. */
function assertGoesOn(what: string): void {
  startSortie();
  const { x, y } = front();
  putInFlight(x, y);
  assert.equal(runningTasking(), null, what);
  const ofTaskings = worldTargets.filter(({ mission }) => mission === true);
  assert.deepEqual(ofTaskings, [], what);
  const units = theaterManager.islands.flatMap(({ groundTargets, samSites }): LandUnit[] => [
    ...groundTargets,
    ...samSites,
  ]);
  assert.ok(!units.some(({ onTask }) => onTask), `${what}: nobody waits for orders that never come`);
  assert.ok(coverJollyFree() && !carrier.deckClosed, what);
  const { flight } = schedule();
  fly(2);
  // In a new mission it waits for the first sectors.
  assert.equal(schedule().flight, flight + (missionRank() < 2 ? 0 : 120), `${what}: the clock runs`);
  assert.ok(!activeWaypoints.some(({ name }) => name.startsWith("MSN")), what);
}

test("whatever runs when the player leaves, his campaign goes on", async () => {
  await bootWithoutScreen();
  const ways = Object.entries(WAYS);
  for (const [i, { seed, type, weapon, at }] of ROWS.entries()) {
    if (seed) await startCampaign(seed);
    begin(weapon, at);
    offered(type, at);
    fly(5);
    const [way, leave] = ways[i % ways.length];
    const secured = [...gameState.sectorsSecured];
    await leave();
    assert.deepEqual(gameState.sectorsSecured, secured);
    assertGoesOn(`${type}, ${way}`);
  }

  await startCampaign("jyv206");
  begin("AGM-179 JAGM", front);
  offered("convoy");
  gameState.sectorsSecured = theaterManager.islands.map(({ name }) => name);
  assert.ok(leadToNextMission());
  while (gameState.mission === 2) await new Promise((next) => setTimeout(next, 100));
  assertGoesOn("on to the next mission");
});
