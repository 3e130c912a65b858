/** Side missions as a campaign brings them: offered by the scheduler, taken up and won with weapons, left alone, or lost. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { weaponNamed } from "../../src/core/arsenal/arsenal.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import type { TaskingType } from "../../src/core/campaign/mission-record.js";
import type { Point } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../src/core/ship/carrier.js";
import { activeWaypoints } from "../../src/core/sortie/waypoint.js";
import { worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import type { BridgeTarget, WorldTarget } from "../../src/core/world/world-target.js";
import { secureSectorAt } from "../../src/flight/sectors/securing.js";
import { enemySectorsNear } from "../../src/missions/flight-now.js";
import { contestedSector, missionUpdates } from "../../src/missions/index.js";
import { startRetake } from "../../src/missions/retake/raise-ring.js";
import { runningKind, runningTasking } from "../../src/missions/running.js";
import { schedule } from "../../src/missions/schedule.js";
import type { RunningTasking } from "../../src/missions/tasking.js";
import { saveGame } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../src/streaming/index.js";
import { theaterManager } from "../../src/theatre/index.js";
import { killTarget, payloadManager } from "../../src/weapons/index.js";
import { bootWithoutScreen, flyOneTick, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { strike } from "./strike-pilot.js";

const MINUTE = 3600;
const away = (a: Readonly<Point>, b: Readonly<Point>): number => Math.hypot(a.x - b.x, a.y - b.y);

/** Between the line's two sides, where taskings come from. */
function front(): Point {
  const [enemy] = enemySectorsNear(playerCentre());
  const ours = theaterManager.islands.filter(({ name }) => gameState.sectorsSecured.includes(name));
  const [nearest = enemy] = ours.sort((a, b) => away(a, enemy) - away(b, enemy));
  return { x: (enemy.x + nearest.x) / 2, y: (enemy.y + nearest.y) / 2 };
}

const besideShip = (): Point => {
  const { x, y } = carrierPivotWorld();
  return { x: x - 3000, y: y - 3000 };
};

/** In the air over a point with a full load of one weapon. */
function begin(weapon: string, at: () => Point, land = 25_000): void {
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
function offered(type: TaskingType): RunningTasking {
  for (let tries = 0; tries < 8; tries++) {
    Object.assign(schedule(), { flight: 0, due: 1, next: { type, sector: null, hint: false } });
    gameState.missions!.retakeDone = { [gameState.mission]: true };
    for (let tick = 0; tick < MINUTE && !runningTasking(); tick++) flyOneTick();
    const tasking = runningTasking();
    if (tasking?.type === type) return tasking;
    // Another kind has had its turn, as it should when this one finds no place.
    startSortie();
    const { x, y } = front();
    putInFlight(x, y);
  }
  throw new Error(`${type} is never offered`);
}

/** Nobody else in the way: a lock takes whatever is nearest. */
function clearAround(place: Readonly<Point>, spare: readonly WorldTarget[]): void {
  for (const target of worldTargets)
    if (target.alive && !spare.includes(target) && target.compound !== true && away(target, place) < 6000)
      if (target.type !== "part" && target.type !== "bridge") target.alive = false;
}

const WON: readonly (readonly [type: TaskingType, weapon: string, at: () => Point])[] = [
  ["bridge", "GBU-31 JDAM", front],
  ["launcher", "AGM-179 JAGM", front],
  ["tst", "AGM-179 JAGM", front],
  ["tanker", "AIM-9X Sidewinder", front],
  ["convoy", "AGM-179 JAGM", front],
  ["boats", "AGM-179 JAGM", besideShip],
  ["carrier", "AIM-9X Sidewinder", besideShip],
];

test("the scheduler offers every kind, and each can be won with what is aboard", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  for (const [type, weapon, at] of WON) {
    begin(weapon, at);
    const tasking = offered(type);
    flyOneTick();
    const { waypoint } = runningKind()!;
    assert.ok(
      activeWaypoints.some(({ name }) => name === waypoint),
      `${type} has its waypoint`,
    );
    clearAround(tasking, tasking.units);
    for (let run = 0; run < 10 && runningTasking() === tasking; run++) {
      strike(type === "bridge" ? [tasking.key as BridgeTarget] : tasking.units, 1);
      flyOneTick();
    }
    const last = gameState.missions!.log!.at(-1);
    assert.equal(`${last?.type} ${last?.result}`, `${type} success`);
    assert.equal(gameState.missions!.tag, `tag_${type}_success`);
  }
  const [latest] = missionUpdates().filter(({ kind }) => kind === "won");
  assert.equal(latest.type, WON.at(-1)![0], "the laptop tells of the last one first");
});

/** The jet keeps out of it. */
function wait(minutes: number, until: () => boolean): void {
  for (let tick = 0; tick < minutes * MINUTE && !until(); tick++) {
    Object.assign(player, { fuel: player.maxFuel, health: player.maxHealth });
    flyOneTick();
  }
}

/** By its own flying the jet has closed on it. */
function takeUp(tasking: RunningTasking): void {
  tasking.isAccepted = true;
}

test("a tasking left alone goes to another flight, and one taken up and neglected has its price", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  begin("AGM-179 JAGM", front);
  const left = offered("convoy");
  wait(2, () => runningTasking() !== left);
  assert.equal(gameState.missions!.log!.at(-1)!.result, "expired");
  assert.equal(gameState.missions!.tag, undefined);
  assert.ok(!worldTargets.some((target) => left.units.includes(target)));

  const convoy = offered("convoy");
  takeUp(convoy);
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

  begin("AGM-179 JAGM", besideShip, 5000);
  const boats = offered("boats");
  takeUp(boats);
  wait(15, () => runningTasking() !== boats);
  assert.equal(gameState.missions!.tag, "tag_boats_failed");
  assert.equal(carrier.deckClosed, true);
  startSortie();
  assert.equal(carrier.deckClosed, false, "the next sortie finds it repaired");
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
  garrison.slice(1).forEach(killTarget);
  assert.equal(fallen.landingEnabled, false);
  killTarget(garrison[0]);
  assert.equal(fallen.landingEnabled, true);
  secureSectorAt(fallen);
  assert.ok(gameState.sectorsSecured.includes(lost));
  assert.equal(gameState.missions!.tag, undefined);
  assert.ok(!missionUpdates().some(({ type, kind }) => type === "retake" && kind === "lost"));
});
