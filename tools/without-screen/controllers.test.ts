/** Magic and Daver on the radio, and the ship that defends herself: all they have to say is raised in flight, and true. */

import assert from "node:assert/strict";
import { before, beforeEach, test } from "node:test";
import { exitToMenu } from "../../src/campaign/index.js";
import { runwayPoint } from "../../src/core/airfields/airport-geometry.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { KNOTS_PER_SPEED, THEATER_SIZE } from "../../src/core/constants.js";
import { away, type Point, pointAlong } from "../../src/core/geometry.js";
import { deckAim, landingAim } from "../../src/core/jet/landing-aim.js";
import { hasTouchedDown, player } from "../../src/core/jet/player.js";
import { APPROACH_KTS } from "../../src/core/jet/speeds.js";
import { takeoffPoint } from "../../src/core/jet/takeoff-point.js";
import {
  carrier,
  carrierApproachHeading,
  carrierLocalToWorld,
  carrierPivotWorld,
} from "../../src/core/ship/carrier.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { activeWaypoints } from "../../src/core/sortie/waypoint.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { wait } from "../../src/core/time/waits.js";
import { newTarget } from "../../src/core/world/new-target.js";
import { worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import type { WorldTarget } from "../../src/core/world/world-target.js";
import {
  canTakeTasking,
  magicAreaClear,
  tankerHit,
  towerDone,
  wingmanHit,
} from "../../src/friendly/index.js";
import { spawnTankerOnDemand } from "../../src/friendly/tanker/call-up.js";
import { surfaceWaypoint } from "../../src/ship/index.js";
import { theaterManager } from "../../src/theatre/index.js";
import { killTarget } from "../../src/weapons/index.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  pressKey,
  putInFlight,
  releaseKey,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { type HeardCall, listenIn } from "./listen-in.js";
import { land, takeOff } from "./strike-pilot.js";

const MILE = 1000;
let heard: HeardCall[] = [];
before(async () => {
  await bootWithoutScreen();
  heard = await listenIn();
  // Everything can be hit.
  await startCampaign("qox1");
});

/** In the air over the ship, with nobody else about. */
beforeEach(() => {
  startSortie();
  worldTargets.length = 0;
  takeOff();
  heard.length = 0;
});

/** The jet stays over a place, whole. */
function stayOver({ x, y }: Readonly<Point>, seconds: number, eachTick = (): void => {}): void {
  for (let tick = 0; tick < 60 * seconds; tick++) {
    Object.assign(player, { x, y, health: player.maxHealth });
    eachTick();
    flyOneTick();
  }
}

const hears = (key: string): HeardCall | undefined => heard.find((call) => call.key === key);

function enemy(type: WorldTarget["type"], { x, y }: Readonly<Point>, more = {}): WorldTarget {
  const state = {
    id: `${type}-${x}`,
    health: 60,
    maxHealth: 60,
    alive: true,
    preDestroyed: false,
    detection: 1,
  };
  const circle = { islandCenterX: x, islandCenterY: y, patrolRadius: 400, patrolDir: 1 };
  const target = newTarget({ type, x, y, rotation: 0, ...state, ...circle, ...more }) as WorldTarget;
  worldTargets.push(target);
  return target;
}

test("the ship fights off a boat alone, and says so", () => {
  const ship = carrierPivotWorld();
  fly(10);
  const boat = enemy("boat", { x: ship.x + 4 * MILE, y: ship.y });
  const away = { x: ship.x - 12 * MILE, y: ship.y };
  stayOver(away, 5);
  assert.ok(hears("daver:ship_contact"));
  assert.ok(surfaceWaypoint());
  assert.equal(boat.health, 60, "four miles are too far for the guns");
  Object.assign(boat, { x: ship.x + 2 * MILE, islandCenterX: ship.x + 2 * MILE });
  stayOver(away, 180);
  assert.equal(boat.alive, false);
  assert.ok(hears("daver:ship_guns") && hears("daver:ship_sunk"));
  assert.equal(surfaceWaypoint(), null);
  assert.equal(hears("magic:splash_confirm"), undefined);
});

test("a side mission's boats are the player's business", () => {
  const ship = carrierPivotWorld();
  enemy("boat", { x: ship.x + 2 * MILE, y: ship.y }, { mission: true });
  stayOver({ x: ship.x - 12 * MILE, y: ship.y }, 10);
  assert.equal(surfaceWaypoint(), null);
});

test("Magic has said all that he knows, each at its moment", () => {
  stayOver(player, 25);
  assert.ok(hears("magic:checkin"));

  const { x, y } = player;
  const raider = enemy("fighter", { x, y: y + 6 * MILE }, { heading: 0, mission: true });
  stayOver({ x, y }, 2);
  assert.equal(hears("magic:bandit"), undefined, "he has told of a tasking's raiders in his offer");
  worldTargets.splice(worldTargets.indexOf(raider), 1);
  const east = enemy("fighter", { x: x + 6 * MILE, y }, { heading: 270 });
  stayOver({ x, y }, 2);
  assert.equal(hears("magic:bandit")?.dir, "east");
  // A whole group makes one call, and not on the heels of the last.
  const group = [4, 5, 6].map((miles) => enemy("fighter", { x, y: y - miles * MILE }, { heading: 180 }));
  stayOver({ x, y }, 15);
  assert.equal(hears("magic:bandit_more"), undefined);
  stayOver({ x, y }, 30);
  assert.equal(heard.filter(({ key }) => key === "magic:bandit_more").length, 1);
  for (const fighter of group) worldTargets.splice(worldTargets.indexOf(fighter), 1);
  killTarget(east);
  assert.equal(hears("magic:splash_confirm"), undefined, "not his and not hers");

  const island = theaterManager.islands.find(({ name }) => !gameState.sectorsSecured.includes(name))!;
  enemy("sam", { x: island.x + 15 * MILE, y: island.y });
  stayOver(island, 3);
  assert.ok(hears("magic:new_area") && hears("magic:sam_active"));
  worldTargets.length = 0;

  spawnTankerOnDemand();
  player.heading = tanker.heading;
  stayOver(island, 3);
  assert.match(hears("magic:tanker")?.words ?? "", /ahead/);
  tankerHit(200);
  assert.equal(tanker.lost, true);
  spawnTankerOnDemand();
  assert.ok(hears("magic:no_tanker"));
  player.fuel = player.maxFuel;

  magicAreaClear();
  stayOver(island, 6);
  assert.ok(hears("magic:area_clear"));
  wingman.health = 10;
  wingmanHit(30);
  stayOver(island, 6);
  assert.ok(hears("magic:two_down"));
  player.ejected = true;
  fly(4);
  assert.ok(hears("magic:lead_down"));
});

test("only a radar with launchers makes SAM country", () => {
  stayOver(player, 31);
  const sites = theaterManager.islands.flatMap(({ structures }) => structures);
  for (const [type, isCalled] of [
    ["radar_station", false],
    ["coastal_battery", false],
    ["airfield_sam", true],
  ] as const) {
    const site = sites.find((one) => one.type === type && one.parts.length > 0)!;
    worldTargets.splice(0, Infinity, ...site.parts);
    heard.length = 0;
    stayOver({ x: site.x, y: site.y - 15 * MILE }, 3);
    assert.equal(hears("magic:sam_active") !== undefined, isCalled, type);
  }
});

test("Magic sends a jet low on fuel where it gets some", () => {
  for (const field of worldAirports) field.landingEnabled = false;
  const ship = carrierPivotWorld();
  const inland = ship.x < THEATER_SIZE / 2 ? MILE : -MILE;
  stayOver(ship, 31);
  /** Miles to the ship and to a tanker that is up, the share of a full tank, and what he says. */
  for (const [toShip, toTanker, fuel, says] of [
    [20, null, 0.14, /home/],
    [20, 7, 0.16, /Tanker/],
    // No risk for who gets home.
    [20, 7, 0.12, /home/],
    [60, 7, 0.1, /Tanker/],
    [60, 55, 0.1, /home/],
    // Then it comes unasked.
    [60, null, 0.1, /Tanker/],
  ] as const) {
    const place = { x: ship.x + toShip * inland, y: ship.y };
    const at = { x: place.x + (toTanker ?? 0) * inland, y: place.y };
    Object.assign(tanker, { active: toTanker !== null, mode: "pattern", ...at });
    player.fuel = player.maxFuel;
    stayOver(place, 0.1);
    heard.length = 0;
    player.fuel = fuel * player.maxFuel;
    stayOver(place, 0.1);
    const what = `${100 * fuel} %, the ship ${toShip} miles off, the tanker ${toTanker}`;
    assert.match(hears("magic:fuel")?.words ?? "", says, what);
    stayOver(place, 5);
  }
  assert.equal(activeWaypoints[player.selectedWaypointIndex]?.type, "tanker");
});

test("a deck that closes once Magic has sent the jet home brings the tanker", () => {
  for (const field of worldAirports) field.landingEnabled = false;
  const ship = carrierPivotWorld();
  stayOver(ship, 31);
  player.fuel = 0.12 * player.maxFuel;
  stayOver(ship, 5);
  assert.match(hears("magic:fuel")?.words ?? "", /home/);
  heard.length = 0;
  carrier.deckClosed = true;
  stayOver(ship, 5);
  assert.match(hears("magic:fuel")?.words ?? "", /Tanker/);
});

test("with the deck closed the tanker comes also to a pilot who looks for the other runway too long", () => {
  const ship = carrierPivotWorld();
  const [other, ...rest] = worldAirports.toSorted((a, b) => away(a, ship) - away(b, ship));
  other.landingEnabled = true;
  for (const field of rest) field.landingEnabled = false;
  stayOver(ship, 31);
  player.fuel = 0.12 * player.maxFuel;
  stayOver(ship, 5);
  heard.length = 0;
  carrier.deckClosed = true;
  stayOver(ship, 3);
  assert.match(hears("magic:fuel")?.words ?? "", /home/);
  heard.length = 0;
  player.fuel = 0.9 * player.bingoFuel * player.maxFuel;
  stayOver(ship, 60);
  const calls = heard.filter(({ key }) => key === "magic:fuel").map(({ words }) => words);
  assert.equal(calls.length, 1);
  assert.match(calls[0], /Tanker/);
});

test("a tanker called for Sabre is no reason to speak of the lead's fuel; his own call is always answered", () => {
  for (const field of worldAirports) field.landingEnabled = false;
  const { x, y } = carrierPivotWorld();
  const place = { x: x + (x < THEATER_SIZE / 2 ? 20 : -20) * MILE, y };
  stayOver(place, 31);
  player.fuel = 0.12 * player.maxFuel;
  stayOver(place, 3);
  assert.ok(hears("magic:fuel"));
  heard.length = 0;
  spawnTankerOnDemand(false);
  stayOver(place, 3);
  assert.equal(hears("magic:fuel"), undefined);
  spawnTankerOnDemand();
  stayOver(place, 3);
  assert.match(hears("magic:fuel")?.words ?? "", /home/);
});

/** On the ship's glide: `right` of the deck's line, `miles` astern of her. */
function approachDeck(miles: number, right: number, knots: number, seconds: number): void {
  for (let tick = 0; tick < 60 * seconds; tick++) {
    const ship = carrierPivotWorld();
    const heading = carrierApproachHeading();
    const angle = (heading * Math.PI) / 180;
    Object.assign(player, { heading, gear: 1, gearTarget: 1, currentSpeed: knots / 40, isAirBraking: false });
    player.x = ship.x - Math.sin(angle) * miles * MILE;
    player.y = ship.y + Math.cos(angle) * miles * MILE;
    const off = right - deckAim().cross;
    player.x += Math.cos(angle) * off;
    player.y += Math.sin(angle) * off;
    flyOneTick();
  }
}

function catchWire(): void {
  for (let pass = 0; pass < 60 && !player.isLanding; pass++) {
    approachDeck(1 - pass / 60, 0, 150, 0.5);
    player.isAirBraking = true;
    flyOneTick();
  }
  assert.ok(player.isLanding);
}

test("Paddles corrects line and speed, and waves off what cannot land", () => {
  approachDeck(2.5, 0, 150, 1);
  assert.ok(hears("paddles:contact"));
  fly(4);
  for (const [right, knots, word] of [
    [0, 150, "roger_ball"],
    [0, 150, "on_glideslope"],
    [110, 150, "lineup_left"],
    [-110, 150, "lineup_right"],
    [0, 172, "easy"],
  ] as const) {
    heard.length = 0;
    approachDeck(1.3, right, knots, 7);
    assert.ok(hears(`paddles:${word}`), `${right} off at ${knots} kt: ${word}`);
  }
  // Also whoever has gone round.
  for (const pass of [1, 2]) {
    approachDeck(2.9, 0, 150, 1);
    heard.length = 0;
    approachDeck(0.2, 200, 150, 8);
    assert.ok(hears("paddles:waveoff"), `pass ${pass}`);
  }
});

/** Lets the landing mark run over the wires, `turn` degrees off the deck's heading; the answer is what Paddles says until then. */
function passOverDeck(course: number, turn: number): string[] {
  putInFlight(carrier.x + 9 * MILE, carrier.y, 90);
  fly(4);
  Object.assign(carrier, { heading: course, relocated: true, holdFailed: "route", route: null, hold: null });
  const heading = (carrierApproachHeading() + turn) % 360;
  const slow = { gear: 1, gearTarget: 1, currentSpeed: 3.75, isAirBraking: true, airBrakeIntensity: 1 };
  Object.assign(player, slow, { heading });
  const mark = landingAim();
  const start = pointAlong(carrierLocalToWorld(carrier.deckTouchdown), heading, -3 * MILE);
  player.x += start.x - mark.x;
  player.y += start.y - mark.y;
  heard.length = 0;
  for (let tick = 0; tick < 800 && !player.isLanding; tick++) flyOneTick();
  return heard.filter(({ key }) => key.startsWith("paddles")).map(({ key }) => key.slice(8));
}

test("on every course of the ship Paddles speaks in time, and praises only what the deck will take", () => {
  for (const course of [0, 90, 180, 270]) {
    assert.ok(passOverDeck(course, 0).includes("roger_ball"), `from astern, course ${course}`);
    assert.ok(player.isLanding);
    startSortie();
    for (const turn of [20, 180]) {
      const said = passOverDeck(course, turn);
      assert.equal(player.isLanding, false);
      const praise = said.filter((event) => event === "roger_ball" || event === "on_glideslope");
      assert.deepEqual(praise, [], `${turn} degrees off, course ${course}`);
    }
    assert.ok(hears("paddles:waveoff"), `from ahead, course ${course}`);
  }
});

test("the jet's weapons defend the ship, but never from her own deck", () => {
  const ship = carrierPivotWorld();
  enemy("boat", { x: ship.x + 4 * MILE, y: ship.y }, { health: 1e6 });
  stayOver(ship, 2);
  assert.ok(surfaceWaypoint());
  assert.equal(player.disarmed, false);
  catchWire();
  const [rounds] = player.weaponQuantities;
  pressKey(" ");
  fly(1);
  releaseKey(" ");
  assert.equal(player.weaponQuantities[0], rounds);
});

/** From an airfield and back onto its runway, where the jet still rolls. */
function flyRoundField(): void {
  const [field] = worldAirports;
  field.landingEnabled = true;
  Object.assign(takeoffPoint, { isAirport: true, airportId: field.id, x: field.x, y: field.y });
  startSortie();
  takeOff();
  land(field);
  for (let tick = 0; tick < 3600 && !hasTouchedDown(); tick++) flyOneTick();
  takeoffPoint.isAirport = false;
}

test("the ship and the tower send the jet off and take it in", async () => {
  startSortie();
  takeOff();
  assert.ok(hears("daver:launch"));
  catchWire();
  for (let tick = 0; tick < 3600 && !hears("daver:welcome"); tick++) flyOneTick();
  assert.ok(hears("daver:welcome"));

  flyRoundField();
  assert.ok(hears("tower:takeoff"));
  assert.ok(hears("tower:cleared"));
  fly(2.1);
  await towerDone();
  assert.ok(hears("tower:landed"));
});

test("the tower tells whoever comes to the runway's wrong end, not who flies off to turn in to the right one", () => {
  const [field] = worldAirports;
  field.landingEnabled = true;
  // Nobody speaks twice of the same approach.
  fly(4);
  const heading = (field.heading + 180) % 360;
  const slowly = { heading, gear: 1, gearTarget: 1, currentSpeed: APPROACH_KTS / KNOTS_PER_SPEED };
  const flyPast = (miles: number): void =>
    stayOver(runwayPoint(field, miles * MILE), 1, () => Object.assign(player, slowly));
  flyPast(-2);
  assert.equal(hears("tower:cleared"), undefined);
  flyPast(3);
  assert.match(hears("tower:cleared")?.words ?? "", /cleared to land\. \(from the other end/);
});

test("the tower is silent once the pilot has left for the menu", async () => {
  flyRoundField();
  exitToMenu();
  await wait(2100);
  assert.equal(hears("tower:landed"), undefined);
});

test("Magic begins to watch half a minute after the takeoff, whatever the wingman does", () => {
  wingman.joinedAt = Number.NEGATIVE_INFINITY;
  stayOver(player, 31, () => Object.assign(wingman, { task: "search", joinedAt: Number.NEGATIVE_INFINITY }));
  assert.ok(hears("magic:checkin"));
});

test("nothing is offered before Magic has checked in, nor from low fuel until some is taken", () => {
  const maySee = (): [anything: boolean, shipInDanger: boolean] => [canTakeTasking(), canTakeTasking(true)];
  const onTank = (share: number, seconds: number): void =>
    stayOver({ x: player.x, y: player.y }, seconds, () => {
      player.fuel = share * player.maxFuel;
    });
  assert.deepEqual(maySee(), [false, false]);
  onTank(1, 31);
  assert.deepEqual(maySee(), [true, true]);
  onTank(0.1, 1);
  assert.deepEqual(maySee(), [false, true], "the ship is where he lands");
  onTank(0.9, 1);
  assert.deepEqual(maySee(), [true, true]);
  onTank(0.1, 1);
  startSortie();
  takeOff();
  onTank(1, 31);
  assert.deepEqual(maySee(), [true, true], "the next takeoff begins anew");
});

test("a tanker that is shot down is no longer announced: Magic says that it is lost", () => {
  spawnTankerOnDemand();
  tankerHit(200);
  fly(3);
  assert.equal(hears("magic:tanker"), undefined);
  assert.ok(hears("magic:no_tanker"));
});

test("Daver tells whoever leaves the theatre the way back", async () => {
  const middle = THEATER_SIZE / 2;
  const edge = THEATER_SIZE - 900;
  for (const [x, y, heading, back] of [
    [middle, 300, 0, "south"],
    [middle, edge, 180, "north"],
    [300, middle, 270, "east"],
    [edge, middle, 90, "west"],
  ] as const) {
    startSortie();
    worldTargets.length = 0;
    heard.length = 0;
    putInFlight(x, y, heading);
    for (let second = 0; second < 30; second++) {
      fly(1);
      await new Promise(setImmediate);
    }
    assert.equal(hears("daver:boundary_warn")?.dir, back);
  }
});
