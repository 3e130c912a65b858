/** What comes without the scheduler's clock: enemy units that drive into a secured sector, and hulls on their way down the coast. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { away, type Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { activeWaypoints } from "../../src/core/sortie/waypoint.js";
import { worldTargets } from "../../src/core/world/world-lists.js";
import type { LandUnit, WorldTarget } from "../../src/core/world/world-target.js";
import { sendTo } from "../../src/enemy/index.js";
import { checkSector } from "../../src/enemy/roads/orders/sector-handover.js";
import { missionUpdates } from "../../src/missions/index.js";
import { runningTasking } from "../../src/missions/running.js";
import { saveGame } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { killTarget } from "../../src/weapons/index.js";
import { landAt, landNameAt } from "../../src/world/index.js";
import { bootWithoutScreen, fly, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { listenIn } from "./listen-in.js";
import { strike } from "./strike-pilot.js";
import { begin, front, offered, wait } from "./taskings.js";

const hold = (): Point => ({ x: player.x, y: player.y });
const isOffered = (): boolean => runningTasking()?.type === "intruder";

/** The enemy's free vehicles on the mainland, the nearest to a point first. */
function vehiclesNear(point: Readonly<Point>): LandUnit[] {
  const units = theaterManager.islands
    .filter(({ name, landmass }) => landmass && !gameState.sectorsSecured.includes(name))
    .flatMap(({ groundTargets }) => groundTargets)
    .filter(({ alive, vehicle, leash }) => alive && vehicle && vehicle !== "crane" && !leash);
  return units.sort((a, b) => away(a, point) - away(b, point));
}

test("who drives into a secured sector is offered at once, again after the next takeoff, and can be destroyed", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv206");
  begin("AGM-179 JAGM", front);
  const ours = theaterManager.islands.filter(
    ({ name, landmass }) => landmass && gameState.sectorsSecured.includes(name),
  );
  const goal = ours.sort((a, b) => away(a, player) - away(b, player))[0];
  assert.ok(sendTo(vehiclesNear(goal).slice(0, 6), goal.x, goal.y) > 0);
  wait(25, isOffered, hold());
  const left = runningTasking()!;
  assert.equal(left?.type, "intruder");
  assert.equal(landNameAt(left), left.sector);
  fly(0.1);
  assert.ok(activeWaypoints.some(({ name }) => name === "MSN INTRUDER"));

  // Left alone they stay, and count for the sector that they are in.
  wait(1.1, () => !isOffered(), { x: 0, y: 0 });
  assert.equal(gameState.missions!.log!.at(-1)!.result, "expired");
  assert.ok(left.units.some((unit) => unit.alive && worldTargets.includes(unit)));

  begin("AGM-179 JAGM", () => ({ x: left.x - 9000, y: left.y }));
  wait(0.9, isOffered, hold());
  assert.ok(!isOffered(), "a minute of flight passes first");
  wait(1, isOffered, hold());
  const again = runningTasking()!;
  assert.equal(again?.sector, left.sector);
  for (let run = 0; run < 10 && runningTasking() === again; run++) {
    strike(again.units, 1);
    fly(0.1);
  }
  assert.equal(gameState.missions!.tag, "tag_intruder_success");
  assert.ok(missionUpdates().some(({ kind, type }) => kind === "won" && type === "intruder"));
});

/** Puts a column among the ruins of a sector, as if it had driven there. */
function driveInto(column: readonly LandUnit[], sector: Readonly<Point>): void {
  column.forEach((unit, i) => {
    Object.assign(unit, { x: sector.x + 70 * i, y: sector.y, route: null, goal: null });
    checkSector(unit);
  });
}

test("a column is one tasking through all our sectors: it waits for the last one's end, and comes once", async () => {
  await bootWithoutScreen();
  const heard = await listenIn();
  await startCampaign("jyv408");
  begin("AGM-179 JAGM", front);
  const here = hold();
  const ours = theaterManager.islands.filter(
    ({ name, landmass }) => landmass && gameState.sectorsSecured.includes(name),
  );
  const [first, second] = ours.sort((a, b) => away(a, player) - away(b, player));
  const vehicles = vehiclesNear(player);
  const column = vehicles.slice(0, 3);

  const convoy = offered("convoy");
  driveInto(column, first);
  convoy.units.forEach(killTarget);
  wait(0.125, isOffered, here);
  assert.equal(runningTasking(), null);
  assert.ok(heard.some(({ key }) => key === "magic:msn_convoy_success"));
  wait(0.1, isOffered, here);
  const tasking = runningTasking()!;
  assert.equal(tasking?.sector, first.name);
  tasking.isAccepted = true;
  killTarget(column[0]);
  driveInto(column.slice(1), second);
  wait(0.2, () => false, here);
  assert.equal(runningTasking(), tasking);
  assert.equal(tasking.sector, second.name);
  assert.equal(tasking.units.length, 3);
  column.slice(1).forEach(killTarget);
  wait(0.3, () => false, here);
  assert.equal(runningTasking(), null);
  const intrusions = () => gameState.missions!.log!.filter(({ type }) => type === "intruder");
  assert.deepEqual(
    intrusions().map(({ result }) => result),
    ["success"],
  );

  // The pilot has other plans; its last vehicle comes later, and by another road.
  const late = vehicles.slice(3, 6);
  late[2].goal = { x: first.x, y: first.y };
  driveInto(late.slice(0, 2), first);
  wait(0.1, isOffered, here);
  wait(1.1, () => !isOffered(), here);
  assert.equal(intrusions().at(-1)!.result, "expired");
  driveInto(late, second);
  wait(0.3, isOffered, here);
  assert.equal(runningTasking(), null);
});

const hulls = (): WorldTarget[] => worldTargets.filter(({ id }) => id.startsWith("coast-"));
const names = (targets: readonly WorldTarget[]): string[] => targets.map(({ id }) => id);
/** Their places are noted once a second, world units. */
const NOTED = 100;

test("a warship and a boat come down the second mission's coast, twice, until they are sunk", async () => {
  await bootWithoutScreen();
  await startCampaign("jyv201");
  startSortie();
  assert.deepEqual(names(hulls()), ["coast-1-ship", "coast-1-boat"]);
  const start = hulls().map(({ y }) => y);
  putInFlight(0, 0);
  for (let minute = 0; minute < 3; minute++) {
    wait(1, () => false, { x: 0, y: 0 });
    for (const { id, x, y } of hulls()) assert.ok(!landAt(x, y), `${id} is at sea`);
  }
  hulls().forEach(({ y }, i) => void assert.ok(y > start[i] + 5000, "they make way to the south"));

  const before = hulls();
  saveGame();
  await resumeCampaign(listCampaigns()[0].saves[0], "ensign");
  startSortie();
  assert.deepEqual(names(hulls()), names(before));
  hulls().forEach(
    (hull, i) => void assert.ok(away(hull, before[i]) < NOTED, "they go on from where they were"),
  );

  const boat = hulls()[1];
  begin("AGM-179 JAGM", () => ({ x: boat.x - 6000, y: boat.y }), 5000);
  const [, sunk] = hulls();
  for (let run = 0; run < 5 && sunk.alive; run++) strike([sunk], 1);
  fly(0.1);
  assert.equal(sunk.alive, false);
  const afloat = names(hulls().filter(({ alive }) => alive));
  startSortie();
  assert.deepEqual(names(hulls()), afloat);

  const open = theaterManager.islands.filter(({ name }) => !gameState.sectorsSecured.includes(name));
  gameState.sectorsSecured.push(...open.slice(0, 4).map(({ name }) => name));
  startSortie();
  assert.deepEqual(names(hulls()), [...afloat, "coast-2-ship", "coast-2-boat"]);
});
