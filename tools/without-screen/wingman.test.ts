/** Sabre's sorties, flown with the player's own keys. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import type { DifficultyName } from "../../src/core/campaign/difficulty.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { THEATER_SIZE } from "../../src/core/constants.js";
import { away, headingDiff, type Point, turnBetween } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { carrier } from "../../src/core/ship/carrier.js";
import { setKiller } from "../../src/core/sortie/killer.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { hasRadar } from "../../src/core/world/target-kinds.js";
import { projectiles, worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import {
  type CompoundPart,
  type EnemyFighter,
  isPart,
  type WorldTarget,
} from "../../src/core/world/world-target.js";
import { INTERCEPTOR_SPEED } from "../../src/enemy/air/speeds.js";
import { peaksNear } from "../../src/flight/index.js";
import {
  spawnTankerOnDemand,
  wingmanHit,
  wingmanMenuItems,
  wingmanStatus,
} from "../../src/friendly/index.js";
import { moveOn, steerTo } from "../../src/friendly/steering.js";
import { fuelHome } from "../../src/friendly/wingman/fuel.js";
import { enemySectorsNear } from "../../src/missions/flight-now.js";
import { runningTasking } from "../../src/missions/running.js";
import type { RunningTasking } from "../../src/missions/tasking.js";
import { startNow } from "../../src/missions/test-menu/start-now.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { sectorTargets } from "../../src/theatre/sector-targets.js";
import { killTarget, payloadManager } from "../../src/weapons/index.js";
import { landform } from "../../src/world/index.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  pressKey,
  releaseKey,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { type HeardCall, listenIn } from "./listen-in.js";
import { flyTo, strike, takeOff } from "./strike-pilot.js";

let heard: HeardCall[] = [];
before(async () => {
  await bootWithoutScreen();
  heard = await listenIn();
});

function press(key: string): void {
  pressKey(key);
  releaseKey(key);
}

function stepTo(name: string): void {
  press("q");
  for (let i = wingmanMenuItems().indexOf(name); i > 0; i--) press("q");
}

/** Gives an order and waits until it is sent. */
function order(name: string): void {
  stepTo(name);
  fly(1.6);
}

/** Gives one that she answers with an event of hers, and that the display then shows. */
function obeys(name: string, event: string, status: string): void {
  const before = heard.length;
  order(name);
  assert.ok(
    heard.slice(before).some(({ key }) => key === `sabre:${event}`),
    `${name} is answered`,
  );
  assert.equal(wingmanStatus().status, status);
}

/** Flies on with the lead whole and his tank full, in wide circles. */
function circle(seconds: number, eachTick = (): void => {}): void {
  for (let tick = 0; tick < seconds * 60; tick++) {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    if (tick % 600 === 0) pressKey("d");
    if (tick % 600 === 90) releaseKey("d");
    flyOneTick();
    eachTick();
  }
  releaseKey("d");
}

/** A new campaign's first takeoff, with these weapons under her wings; she has joined. */
async function fliesOut(
  weapon: string,
  seed = "harbour",
  difficulty: DifficultyName = "ensign",
): Promise<void> {
  await startCampaign(seed, difficulty);
  payloadManager.setSlot("wing");
  payloadManager.clearAll();
  payloadManager.maxWeapon(weapon);
  payloadManager.setSlot("lead");
  payloadManager.maxWeapon("Mk-82 Snakeye");
  heard.length = 0;
  startSortie();
  takeOff();
  circle(15);
  assert.equal(wingman.task, "wing");
}

/** Both are over a place from one tick to the next. */
function carryTo(x: number, y: number): void {
  Object.assign(player, { x, y });
  Object.assign(wingman, { x: x + 300, y: y + 200 });
}

/** The live target of a type that is farthest from the edge of the theatre. */
function inland(type: WorldTarget["type"]): WorldTarget {
  const middle = THEATER_SIZE / 2;
  const away = ({ x, y }: WorldTarget): number => Math.max(Math.abs(x - middle), Math.abs(y - middle));
  return worldTargets
    .filter((target) => target.alive && target.type === type)
    .reduce((a, b) => (away(a) < away(b) ? a : b));
}

const isAlive = ({ alive }: WorldTarget): boolean => alive;
const saidBySabre = (): HeardCall[] => heard.filter(({ key }) => key.startsWith("sabre:"));

test("the pair clears an island: she has her share of it, and does not talk all the time", async () => {
  await fliesOut("Mk-82 Snakeye");
  const island = theaterManager.islands.reduce((a, b) =>
    sectorTargets(a).length < sectorTargets(b).length ? a : b,
  );
  const targets = sectorTargets(island);
  flyTo({ x: island.x, y: island.y + island.size + 3000 }, () => {});
  obeys("GROUND", "attack_target", "GROUND ATTACK");
  circle(70);
  const hers = targets.filter((target) => !target.alive).length;
  assert.ok(hers >= 2, `${hers} of ${targets.length} while the lead only watched`);
  strike(targets, 6);
  assert.equal(targets.filter(isAlive).length, 0, "together they are done in one sortie");

  const minutes = (heard[heard.length - 1].at - heard[0].at) / 60;
  const calls = saidBySabre();
  assert.ok(calls.length / minutes < 6, `${calls.length} calls in ${minutes.toFixed(1)} minutes`);
  for (const [i, call] of calls.entries()) {
    const again = calls.slice(i + 1).find(({ at, words }) => words === call.words && at - call.at < 60);
    assert.equal(again, undefined, "no line comes twice in a minute");
  }
});

test("every order is answered and carried out", async () => {
  await fliesOut("AGM-88 HARM", "qox101", "lieutenant");
  const sam = inland("sam");
  carryTo(sam.x + 12_000, sam.y);
  obeys("SEAD", "sead", "SEAD");
  circle(30);
  assert.ok(
    heard.some(({ key }) => key === "sabre:magnum"),
    "she fires at a radar",
  );
  obeys("GROUND", "attack_target", "GROUND ATTACK");
  obeys("WING", "ack", "JOINING");
  const fighter = inland("fighter");
  carryTo(fighter.x + 8000, fighter.y);
  obeys("AIR", "engage_air", "AIR TO AIR");
  obeys("RTB", "rtb", "RETURNING");
  wingman.cannon = 0;
  wingman.weapons = {};
  obeys("GROUND", "winchester", "JOINING");
  obeys("SEARCH", "search_start", "SEARCHING");
});

test("an order means what the menu showed, also when she comes up before it is sent", async () => {
  await startCampaign("harbour", "ensign");
  startSortie();
  fly(2);
  stepTo("MQ-25");
  Object.assign(wingman, { pending: false, active: true });
  assert.equal(wingmanMenuItems()[wingman.menu.idx], "MQ-25");
  fly(1.6);
  assert.deepEqual([wingman.standing, tanker.active], [null, true]);
});

test("when nothing is left for an assignment she says so and comes back", async () => {
  for (const [name, weapon, type, beside] of [
    ["SEAD", "AGM-88 HARM", "sam", 9000],
    ["GROUND", "Mk-82 Snakeye", "ground", 5000],
    // In his turning circle, where neither would ever have the other in front of him.
    ["AIR", "AIM-9X Sidewinder", "fighter", 1100],
  ] as const) {
    await fliesOut(weapon, "qox101", "lieutenant");
    const target = inland(type);
    worldTargets.splice(0, Infinity, target);
    carryTo(target.x - beside, target.y);
    order(name);
    circle(60);
    assert.equal(target.alive, false, `${name}: within a minute`);
    const calls = saidBySabre().map(({ key }) => key);
    assert.ok(calls.includes(`sabre:rejoin_${name.toLowerCase()}`), calls.join(" "));
  }
});

test("with her gun alone she catches an interceptor that only flies on", async () => {
  await fliesOut("Mk-82 Snakeye", "qox101", "lieutenant");
  const fighter = inland("fighter") as EnemyFighter;
  worldTargets.splice(0, Infinity, fighter);
  carryTo(fighter.x - 5000, fighter.y);
  Object.assign(fighter, { fast: true, shelter: null, ground: null });
  let { x } = fighter;
  const { y } = fighter;
  order("AIR");
  circle(75, () => {
    if (!fighter.alive) return;
    Object.assign(fighter, { x: x + INTERCEPTOR_SPEED, y, prevX: x, prevY: y, heading: 90 });
    x = fighter.x;
  });
  assert.equal(fighter.alive, false);
});

test("called away by the lead's course she doesn't say that nothing is left", async () => {
  await fliesOut("Mk-82 Snakeye", "qox101", "lieutenant");
  const target = inland("ground");
  worldTargets.splice(0, Infinity, target);
  carryTo(target.x - 8000, target.y);
  order("GROUND");
  player.x += 30_000;
  wingman.target = null;
  circle(5);
  assert.match(wingmanStatus().status, /^JOINING/);
  assert.ok(target.alive && !saidBySabre().some(({ key }) => key === "sabre:rejoin_ground"));
});

test("on a search she tells the lead what she has found, and attacks it", async () => {
  await fliesOut("Mk-82 Snakeye", "qox101", "lieutenant");
  const parts = worldTargets.filter((target): target is CompoundPart => target.type === "part");
  const { compound } = parts.find((part) => part.compound.type === "supply_depot" && part.alive)!;
  const depot = parts.filter((part) => part.compound === compound);
  worldTargets.splice(0, Infinity, ...depot);
  carryTo(depot[0].x, depot[0].y + 9000);
  order("SEARCH");
  circle(20);
  const call = heard.find(({ key }) => key === "sabre:contact_depot");
  assert.match(`${call?.dir} ${call?.words}`, /^north.* \(\d+ NM\)$/);
  assert.ok(depot.some((part) => part === wingman.target));

  const island = theaterManager.islands.find(({ seaTargets }) =>
    seaTargets.some(({ type }) => type === "ship"),
  )!;
  const ship = island.seaTargets.find(({ type }) => type === "ship")!;
  worldTargets.splice(0, Infinity, ship);
  carryTo(ship.x + Math.sign(island.x - ship.x) * 5000, ship.y + Math.sign(island.y - ship.y) * 5000);
  order("SEARCH");
  circle(1);
  assert.equal(wingman.target, ship, "however far off its coast a sector's warship patrols");
});

test("a search beside the mountain wall leaves out what lies in its peaks", async () => {
  await fliesOut("Mk-82 Snakeye", "qox404");
  worldTargets.length = 0;
  let unreached = 0;
  for (const { x, y } of theaterManager.islands) {
    carryTo(x, y);
    order("SEARCH");
    const search = wingman.search!;
    const inPeaks = search.laps[0].findIndex((point) => peaksNear(point));
    if (inPeaks < 0) continue;
    unreached++;
    search.idx = inPeaks;
    flyOneTick();
    assert.notEqual(search.idx, inPeaks);
  }
  assert.ok(unreached > 0);
});

test("beside a lead who presses into the mountain wall she flies as anywhere else", async () => {
  await fliesOut("Mk-82 Snakeye", "qox405");
  worldTargets.length = 0;
  assert.ok(landform?.kind === "wall");
  const { x, y, ux, uy } = landform.pointAt(landform.len / 3);
  let foot = y;
  while (peaksNear({ x, y: foot }, 1500)) foot += 200;
  player.heading = wingman.heading = (Math.atan2(ux, -uy) * 180) / Math.PI;
  carryTo(x, foot);
  circle(3);
  pressKey(ux > 0 ? "a" : "d");
  let nearest = Infinity;
  let lastTurn = 0;
  let reversedAt = Number.NEGATIVE_INFINITY;
  let flicks = 0;
  for (let tick = 0; tick < 90 * 60; tick++) {
    flyOneTick();
    const turn = turnBetween(wingman.prevHeading, wingman.heading);
    if (turn * lastTurn < -0.09) {
      if (tick - reversedAt < 15) flicks++;
      reversedAt = tick;
    }
    lastTurn = turn;
    const step = Math.hypot(wingman.x - wingman.prevX, wingman.y - wingman.prevY);
    assert.ok(step < wingman.speed + 0.1, `she jumps ${step} units`);
    assert.ok(
      headingDiff(wingman.heading, wingman.prevHeading) < 1.3,
      "she turns as hard as she can anywhere",
    );
    assert.equal(peaksNear(wingman), false);
    if (peaksNear(wingman, 1000)) nearest = Math.min(nearest, tick);
  }
  releaseKey(ux > 0 ? "a" : "d");
  assert.ok(nearest < Infinity, "it was close");
  assert.ok(flicks < 3, `${flicks} times she turns to and fro within a quarter of a second`);
});

test("in a notch of the mountain wall nobody hangs between two ways round a peak", async () => {
  await startCampaign("qox405");
  const flyer = { x: 201_230, y: 143_956, heading: 33, speed: 13, bank: 0, detour: 0 };
  const start = { ...flyer };
  for (let tick = 0; tick < 1200; tick++) {
    steerTo(flyer, { x: 185_600, y: 136_100 }, 13);
    moveOn(flyer);
  }
  assert.ok(away(flyer, start) > 3000);
});

test("a launcher that hides far off is hers to find, and to destroy before it fires", async () => {
  await fliesOut("AGM-179 JAGM", "qox206", "ace");
  const [sector] = enemySectorsNear(player);
  carryTo(sector.x - 14_000, sector.y);
  startNow("launcher");
  worldTargets.length = 0;
  const { key } = runningTasking() as RunningTasking & { key: WorldTarget };
  obeys("SEAD", "msn_launcher_search", "SEARCHING · SEAD");
  circle(45);
  assert.equal(key.alive, false);
  assert.ok(heard.some((call) => call.key === "sabre:msn_launcher_tally"));
  assert.equal(gameState.missions!.log!.at(-1)!.result, "success");
});

test("she tells of each radar that falls silent, from afar and although she has just spoken", async () => {
  await fliesOut("Mk-82 Snakeye", "qox101", "lieutenant");
  const radars = worldTargets.filter((target) => target.alive && hasRadar(target));
  const site = radars.find(({ type }) => type === "sam")!;
  const station = radars.find((target) => isPart(target) && target.compound.type === "radar_station")!;
  worldTargets.length = 0;
  for (const [radar, words] of [
    [station, /^Emitter/],
    [site, /./],
  ] as const) {
    carryTo(radar.x + 16_000, radar.y);
    order("WING");
    assert.equal(saidBySabre().at(-1)?.key, "sabre:ack");
    heard.length = 0;
    setKiller("lead");
    killTarget(radar);
    circle(2);
    assert.match(heard.find(({ key }) => key === "sabre:sam_destroyed")?.words ?? "", words, radar.id);
  }
});

test("a warship that sinks is no SAM to her", async () => {
  await fliesOut("Mk-82 Snakeye", "qox101", "lieutenant");
  const ship = inland("ship");
  assert.ok(hasRadar(ship));
  worldTargets.length = 0;
  carryTo(ship.x + 5000, ship.y);
  circle(10);
  heard.length = 0;
  setKiller("wing");
  killTarget(ship);
  circle(2);
  assert.deepEqual(
    saidBySabre().map(({ key }) => key),
    ["sabre:bda_good"],
  );
});

test("an igloo is left to those who carry heavy bombs", async () => {
  await fliesOut("Mk-82 Snakeye", "qox205");
  const igloo = worldTargets.find((target) => target.heavyOnly && target.alive)!;
  const jeep = worldTargets.find((target) => target.vehicle && target.alive)!;
  worldTargets.splice(0, Infinity, igloo, jeep);
  Object.assign(jeep, { x: igloo.x + 4000, y: igloo.y - 4000 });
  carryTo(igloo.x, igloo.y + 9000);
  order("GROUND");
  assert.equal(wingman.target, jeep);
  circle(60);
  assert.equal(jeep.alive, false);
  assert.ok(saidBySabre().some(({ key }) => key === "sabre:winchester"));
});

test("an order that she gets while the lead has his gear down is not forgotten", async () => {
  await fliesOut("Mk-82 Snakeye");
  const slowTick = (): void => {
    player.gear = player.gearTarget = 1;
  };
  circle(1, slowTick);
  assert.equal(wingmanStatus().status, "HOLDING");
  stepTo("RTB");
  circle(3, slowTick);
  player.gear = player.gearTarget = 0;
  circle(2);
  assert.equal(wingman.task, "rtb");
});

test("she lands by herself on ship and field, also with the last of her fuel, and is fresh the next time", async () => {
  await fliesOut("Mk-82 Snakeye");
  wingman.fuel = 0.04;
  circle(200);
  assert.deepEqual([wingman.landed, wingman.down, wingman.parked?.ap], [true, false, null]);
  assert.equal(heard.at(-1)?.key, "daver:two_trap");

  startSortie();
  assert.deepEqual([wingman.pending, wingman.fuel], [true, 1]);
  takeOff();
  circle(15);
  const [field] = worldAirports;
  field.landingEnabled = true;
  carryTo(field.x + 9000, field.y);
  order("RTB");
  circle(150);
  assert.equal(wingman.parked?.ap, field);
  press("q");
  assert.equal(heard.at(-1)?.key, "tower:two_parked", "called in vain, she is accounted for");
});

test("an order to go home can be taken back until she is on her final", async () => {
  await fliesOut("Mk-82 Snakeye");
  const steps = (): void => {
    const step = Math.hypot(wingman.x - wingman.prevX, wingman.y - wingman.prevY);
    assert.ok(Math.abs(step - wingman.speed) < 0.7, `a step of ${step} at speed ${wingman.speed}`);
  };
  const landsUntil = (phase: string): void => {
    for (let second = 0; second < 240 && wingman.landing?.phase !== phase; second++) circle(1);
    assert.equal(wingman.landing?.phase, phase);
  };
  order("RTB");
  landsUntil("approach");
  obeys("WING", "ack", "JOINING");
  circle(90, steps);
  assert.equal(wingmanStatus().status, "ON THE WING");

  order("RTB");
  landsUntil("final");
  let { speed } = wingman;
  heard.length = 0;
  stepTo("FUEL");
  circle(3, () => {
    assert.ok(speed - wingman.speed < 0.1, `from ${speed} to ${wingman.speed} in a tick`);
    speed = wingman.speed;
  });
  assert.deepEqual([wingman.landing?.phase, tanker.active, saidBySabre()], ["final", false, []]);
});

test("at bingo she turns for a tanker that she can reach, else for home, whatever else she is told", async () => {
  for (const [miles, task] of [
    [10, "fuel"],
    [70, "rtb"],
  ] as const) {
    await fliesOut("Mk-82 Snakeye");
    worldTargets.length = 0;
    carryTo(player.x, player.y - 60_000);
    spawnTankerOnDemand();
    Object.assign(tanker, { x: player.x, y: player.y - miles * 1000, leg: 9000 });
    wingman.fuel = fuelHome() - 0.001;
    heard.length = 0;
    circle(8);
    assert.equal(wingman.task, task);
    assert.ok(saidBySabre().some(({ key }) => key === "sabre:bingo"));
    heard.length = 0;
    order("WING");
    assert.equal(wingman.task, task);
    assert.equal(saidBySabre()[0]?.key, "sabre:bingo");
    circle(400);
    assert.equal(wingman.landed, task === "rtb");
    assert.equal(wingmanStatus().status, task === "rtb" ? "ON DECK" : "ON THE WING");
    if (task === "rtb") continue;
    // The next tank ends like the first.
    wingman.fuel = fuelHome() - 0.001;
    heard.length = 0;
    circle(8);
    assert.ok(wingman.task === "fuel" || wingman.task === "rtb", wingman.task);
    assert.ok(saidBySabre().some(({ key }) => key === "sabre:bingo"));
  }
});

test("with nowhere open to land she turns for the tanker, else for the ship, before her tank is dry", async () => {
  for (const [isTankerLost, miles, fuel] of [
    [false, 0, 0.37],
    [true, 0, 0.37],
    [true, 170, 0.6],
  ] as const) {
    await fliesOut("Mk-82 Snakeye");
    worldTargets.length = 0;
    carryTo(player.x, player.y - miles * 1000);
    carrier.deckClosed = true;
    tanker.lost = isTankerLost;
    wingman.fuel = fuel;
    heard.length = 0;
    circle(500);
    assert.equal(wingmanStatus().status, isTankerLost ? "ON DECK" : "ON THE WING");
    const calls = saidBySabre().map(({ key }) => key);
    assert.ok(calls.includes("sabre:joker") && calls.includes("sabre:bingo"), calls.join(" "));
  }
});

test("shot down she is missed in the next sortie and in the save, until she is brought back", async () => {
  await fliesOut("Mk-82 Snakeye");
  wingman.health = 45;
  wingmanHit(30);
  assert.equal(wingman.task, "rtb", "she takes a burning jet home");
  wingmanHit(30);
  assert.deepEqual([wingman.active, wingman.down], [false, true]);
  const spot = gameState.wingmanDown;
  assert.ok(spot && Math.hypot(spot.x - playerCentre().x, spot.y - playerCentre().y) < 3000);
  circle(12);
  assert.deepEqual(
    saidBySabre()
      .slice(-2)
      .map(({ key }) => key),
    ["sabre:eject", "sabre:on_ground"],
  );

  startSortie();
  takeOff();
  circle(15);
  assert.equal(wingman.active, false);
  assert.match(wingmanStatus().status, /^DOWN/);

  const [save] = listCampaigns()[0].saves;
  const resume = (wingmanDown: Point): Promise<void> =>
    resumeCampaign({ ...save, data: { ...save.data, wingmanDown } }, "ensign");
  await resume(spot);
  assert.equal(wingman.down, true, "a load finds her as the save has her");
  await resume({ x: Number.NaN, y: 0 });
  assert.equal(wingman.down, false, "a save without a place for her has her fit");
  startSortie();
  takeOff();
  circle(15);
  assert.equal(wingman.active, true);
});

test("what she did in one campaign is nothing to the next", async () => {
  await fliesOut("Mk-82 Snakeye");
  const target = worldTargets.find(({ type }) => type === "ground")!;
  carryTo(target.x + 6000, target.y);
  order("GROUND");
  player.isCrashing = true;
  fly(1);
  startSortie();
  assert.deepEqual([wingman.active, wingman.task], [true, "ground"], "the lead lost, she fights on");
  await startCampaign("other", "ensign");
  assert.deepEqual([wingman.active, wingman.target, wingman.standing], [false, null, null]);
});

test("she stays with the lead through his hardest turns, and never touches him", async () => {
  await fliesOut("Mk-82 Snakeye");
  const distance = (): number => Math.hypot(wingman.x - playerCentre().x, wingman.y - playerCentre().y);
  for (const key of ["a", "d"]) {
    let nearest = Infinity;
    let farthest = 0;
    const turnedFrom = player.heading;
    pressKey(key);
    for (let tick = 0; tick < 600; tick++) {
      flyOneTick();
      nearest = Math.min(nearest, distance());
      farthest = Math.max(farthest, distance());
    }
    releaseKey(key);
    assert.notEqual(player.heading, turnedFrom);
    assert.ok(
      nearest > 150 && farthest < 700,
      `${key}: ${nearest.toFixed(0)} to ${farthest.toFixed(0)} units`,
    );
    fly(5);
    assert.ok(Math.abs(distance() - Math.hypot(262, 131)) < 40, "back in her slot");
  }
});

test("chaff in a turn square to the radar saves her from most missiles", async () => {
  await fliesOut("Mk-82 Snakeye", "qox101", "lieutenant");
  const sam = inland("sam");
  const fired = new Set<unknown>();
  let hits = 0;
  for (let pass = 0; pass < 6; pass++) {
    carryTo(sam.x + 9000, sam.y);
    // The lead is out of everybody's reach.
    player.x += 40_000;
    wingman.heading = 270;
    wingman.chaff = wingman.flares = 30;
    circle(40, () => {
      for (const shot of projectiles) if (shot.type === "missile" && shot.target === wingman) fired.add(shot);
      if (wingman.health <= 70) hits++;
      wingman.health = 100;
    });
  }
  assert.ok(fired.size >= 8, `${fired.size} missiles`);
  assert.ok(hits <= fired.size / 4, `${hits} of ${fired.size} missiles hit`);
});
