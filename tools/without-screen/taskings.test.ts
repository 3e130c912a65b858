/** Side missions as a campaign brings them: offered by the scheduler, taken up and won with weapons, left alone, or lost. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { inAirport } from "../../src/core/airfields/airport-geometry.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import type { TaskingType } from "../../src/core/campaign/mission-record.js";
import { away, bearingTo, headingDiff, inDegrees, nearestOf, type Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { activeWaypoints } from "../../src/core/sortie/waypoint.js";
import { finishNow } from "../../src/core/time/time-sliced-job.js";
import { isSamUnit } from "../../src/core/world/target-kinds.js";
import { worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import type { BridgeTarget, LandUnit, WorldTarget } from "../../src/core/world/world-target.js";
import { speedOf } from "../../src/enemy/index.js";
import { secureSectorAt } from "../../src/flight/sectors/securing.js";
import { jetTicksTo } from "../../src/missions/flight-now.js";
import { contestedSector, missionUpdates } from "../../src/missions/index.js";
import { dropTheBridge } from "../../src/missions/kinds/bridge.js";
import { rescueCover } from "../../src/missions/kinds/csar.js";
import { KINDS } from "../../src/missions/kinds/kinds.js";
import { startRetake } from "../../src/missions/retake/raise-ring.js";
import { runningKind, runningTasking } from "../../src/missions/running.js";
import { scheduleKind } from "../../src/missions/schedule.js";
import { saveGame } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { killTarget } from "../../src/weapons/index.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { strike } from "./strike-pilot.js";
import { begin, besideShip, front, offered, overField, wait } from "./taskings.js";

/** Nobody else in the way: a lock takes whatever is nearest. */
function clearAround(place: Readonly<Point>, spare: readonly WorldTarget[]): void {
  for (const target of worldTargets)
    if (target.alive && !spare.includes(target) && target.compound !== true && away(target, place) < 6000)
      if (target.type !== "part" && target.type !== "bridge") target.alive = false;
}

/** `seed`: a campaign in which it comes up; the one before it unless named. */
const WON: readonly { seed?: string; type: TaskingType; weapon: string; at: () => Point }[] = [
  { seed: "jyv206", type: "bridge", weapon: "GBU-31 JDAM", at: front },
  { seed: "jyv406", type: "launcher", weapon: "AGM-179 JAGM", at: front },
  { type: "tst", weapon: "AGM-179 JAGM", at: front },
  { seed: "jyv206", type: "tanker", weapon: "AIM-120D AMRAAM", at: front },
  { type: "convoy", weapon: "AGM-179 JAGM", at: front },
  { seed: "jyv406", type: "csar", weapon: "AGM-179 JAGM", at: front },
  { type: "swarm", weapon: "AIM-120D AMRAAM", at: overField },
  { type: "boats", weapon: "AGM-179 JAGM", at: besideShip },
  { type: "carrier", weapon: "AIM-120D AMRAAM", at: besideShip },
];

test("the scheduler offers every kind, and each can be won with what is aboard", async () => {
  await bootWithoutScreen();
  for (const { seed, type, weapon, at } of WON) {
    if (seed) await startCampaign(seed);
    begin(weapon, at);
    const tasking = offered(type, at);
    flyOneTick();
    const { waypoint } = runningKind()!;
    assert.ok(
      activeWaypoints.some(({ name }) => name === waypoint),
      `${type} has its waypoint`,
    );
    clearAround(tasking, tasking.units);
    for (let run = 0; run < 10 && runningTasking() === tasking; run++) {
      strike(type === "bridge" ? [tasking.key as BridgeTarget] : tasking.units, 1);
      // With everybody gone who hunted him, a survivor is not home yet.
      const isSafe = !tasking.units.some(({ alive }) => alive);
      wait(type === "csar" && isSafe ? 10 : 0, () => runningTasking() !== tasking);
      flyOneTick();
    }
    const last = gameState.missions!.log!.at(-1);
    assert.equal(`${last?.type} ${last?.result}`, `${type} success`);
    assert.equal(gameState.missions!.tag, `tag_${type}_success`);
  }
  const [latest] = missionUpdates().filter(({ kind }) => kind === "won");
  assert.equal(latest.type, WON.at(-1)!.type, "the laptop tells of the last one first");
});

test("the enemy has a column for a bridge wherever one is said to be in reach", async () => {
  await bootWithoutScreen();
  // Few sectors and few bridges on his side: his units come from far.
  for (const seed of ["jyv203", "jyv406"]) {
    await startCampaign(seed);
    begin("GBU-31 JDAM", front);
    assert.equal(dropTheBridge.whyNot(), null, seed);
    assert.ok(finishNow(dropTheBridge.place(false)), seed);
  }
});

const kindsFor = (...aboard: string[]): TaskingType[] =>
  KINDS.filter(({ isArmed }) => isArmed(new Set(aboard))).map(({ type }) => type);

test("nothing is offered that cannot be won, and the laptop tells only what holds", async (t) => {
  assert.deepEqual(kindsFor("AGM-88 HARM", "AGM-158 JASSM"), []);
  assert.deepEqual(kindsFor("AIM-9X Sidewinder"), ["tanker", "carrier", "swarm"]);
  assert.deepEqual(kindsFor("25MM CANNON"), ["launcher", "csar", "convoy", "swarm"]);
  assert.deepEqual(kindsFor("CBU-105 SFW"), ["launcher", "csar", "convoy"]);
  assert.deepEqual(kindsFor("Mk-82 Snakeye"), ["launcher", "csar", "convoy", "bridge", "boats"]);

  // The third mission has no ship.
  await bootWithoutScreen();
  await startCampaign("jyv306");
  begin("AGM-179 JAGM", front);
  const scheduled = Array.from({ length: 200 }, () => {
    scheduleKind();
    return gameState.missions!.next!.type;
  });
  assert.ok(scheduled.includes("swarm") && !scheduled.includes("boats") && !scheduled.includes("carrier"));

  const [ours] = gameState.sectorsSecured;
  const record = gameState.missions!;
  record.next = { type: "convoy", sector: ours, hint: true };
  const old = { type: "tst", result: "success", rank: 2, day: gameState.day!, sector: ours } as const;
  record.log = [{ ...old, mission: 2 }];
  const [hint, ...news] = missionUpdates();
  assert.ok(hint.kind === "pre" && hint.sector && !gameState.sectorsSecured.includes(hint.sector));
  assert.deepEqual(news, [], "another theatre's news are old");

  // A kind that finds no place stands in nobody's way.
  const launcher = KINDS.find(({ type }) => type === "launcher")!;
  // biome-ignore lint/correctness/useYield: it finds nothing at once.
  t.mock.method(launcher, "place", function* () {
    return null;
  });
  Object.assign(record, { flight: 0, due: 1, retakeDone: { 3: true } });
  record.next = { type: "launcher", sector: null, hint: false };
  wait(0.5, () => runningTasking() !== null);
  assert.ok(runningTasking() && runningTasking()!.type !== "launcher");
});

test("the jet can be with a pilot in need a minute before anybody else", async () => {
  await bootWithoutScreen();
  // Small islands, whose own vehicles join the hunt.
  await startCampaign("jyv106");
  let hunters = 0;
  for (let tries = 0; tries < 12; tries++) {
    begin("AGM-179 JAGM", front);
    const tasking = finishNow(rescueCover.place(false));
    if (!tasking) continue;
    const locals = tasking.movers.filter(({ mission }) => !mission);
    hunters += locals.length;
    for (const unit of locals)
      assert.ok(away(unit, tasking) > (jetTicksTo(tasking) + 3600) * speedOf(unit), `${unit.id} is too near`);
    rescueCover.ended!(tasking, "expired");
  }
  assert.ok(hunters > 0);
});

test("whoever is after a pilot in need shows on the display, a launcher beside him too", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv408");
  begin("AGM-179 JAGM", front);
  const { units, x, y } = offered("csar");
  putInFlight(player.x, player.y, bearingTo({ x, y }, player));
  flyOneTick();
  assert.ok(units.some(isSamUnit));
  assert.deepEqual(
    units.filter(({ detection }) => detection < 1),
    [],
  );
});

test("what a convoy brings into a town turns up as air defence, until it is destroyed", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  begin("AGM-179 JAGM", front);
  const convoy = offered("convoy");
  convoy.isAccepted = true;
  putInFlight(0, 0);
  wait(15, () => runningTasking() !== convoy);
  assert.equal(gameState.missions!.tag, "tag_convoy_failed");
  saveGame();
  await resumeCampaign(listCampaigns()[0].saves[0], "ensign");
  startSortie();
  const gear = worldTargets.filter(({ mission }) => mission === "convoy-sam");
  assert.equal(gear.length, 1, "its cargo has turned up");
  killTarget(gear[0]);
  assert.equal(gameState.missions!.sams!.length, 0);
});

const sectorNamed = (sector: string) => theaterManager.islands.find(({ name }) => name === sector)!;
const reload = (): Promise<void> => {
  saveGame();
  return resumeCampaign(listCampaigns()[0].saves[0], "ensign");
};

test("a ring is broken, or its sector falls and is won back; both outlive a load", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  startSortie();
  const secured = [...gameState.sectorsSecured];
  const cleared = theaterManager.islands.find(({ name }) => !secured.includes(name))!.airports[0];
  cleared.landingEnabled = true;
  assert.equal(startRetake(), false, "the landing there would end the ring's time at once");
  cleared.landingEnabled = false;
  assert.equal(startRetake(), true);
  const { sector, apId } = gameState.missions!.retake!;
  const field = () => worldAirports.find(({ id }) => id === apId)!;
  assert.ok(contestedSector(sector) && !field().landingEnabled);
  await reload();
  assert.equal(field().landingEnabled, false, "it is closed from the load on");
  startSortie();
  assert.equal(field().landingEnabled, false);
  const ring = worldTargets.filter(({ mission }) => mission === "ring");
  assert.ok(ring.length >= 3);
  assert.ok(!ring.some(({ x, y }) => inAirport(field(), x, y)), "nobody stands among the field's buildings");
  ring.forEach(killTarget);
  flyOneTick();
  assert.ok(field().landingEnabled && !contestedSector(sector));
  assert.equal(gameState.missions!.tag, "tag_retake_success");

  gameState.missions!.retakeDone = {};
  assert.equal(startRetake(), true);
  const lost = gameState.missions!.retake!.sector;
  const next = theaterManager.islands.find(
    ({ name, airports }) => !secured.includes(name) && airports.length > 0,
  )!;
  secureSectorAt(next.airports[0]);
  assert.deepEqual(
    [...gameState.sectorsSecured].sort(),
    [...secured, next.name].filter((name) => name !== lost).sort(),
  );
  assert.equal(gameState.missions!.tag, "tag_retake_failed");
  await reload();
  const [fallen] = sectorNamed(lost).airports;
  assert.equal(fallen.landingEnabled, false, "its garrison holds the field from the load on");
  startSortie();
  const garrison = worldTargets.filter(({ mission }) => mission === "garrison");
  assert.ok(garrison.length > 3);
  const crane = garrison.find((unit) => (unit as LandUnit).vehicle === "crane")!;
  putInFlight(crane.x + 5000, crane.y);
  fly(3);
  const ruins = sectorNamed(lost).structures.filter(({ alive }) => !alive);
  const toRuin = bearingTo(crane, nearestOf(ruins, crane)!);
  assert.ok(headingDiff(inDegrees(crane.turretRotation!), toRuin) < 1, "its boom hangs over the ruin");
  garrison.slice(1).forEach(killTarget);
  assert.equal(fallen.landingEnabled, false);
  killTarget(garrison[0]);
  assert.equal(fallen.landingEnabled, true);
  secureSectorAt(fallen);
  assert.ok(gameState.sectorsSecured.includes(lost));
  assert.equal(gameState.missions!.tag, undefined);
  assert.ok(!missionUpdates().some(({ type, kind }) => type === "retake" && kind === "lost"));
});
