/** The air war flown without a screen: a scramble from the alarm to the shelter, its save, and missiles beaten. */

import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import type { Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { camera, view } from "../../src/core/screen/camera.js";
import { newMissile } from "../../src/core/sortie/new-shot.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { warTime } from "../../src/core/time/clock.js";
import type { Island } from "../../src/core/world/island.js";
import { projectiles, worldTargets } from "../../src/core/world/world-lists.js";
import type { CompoundPart, EnemyFighter } from "../../src/core/world/world-target.js";
import { reportDetection } from "../../src/enemy/command.js";
import { fightersSave } from "../../src/enemy/index.js";
import { neighboursOf } from "../../src/enemy/sectors.js";
import { mfdPageShown } from "../../src/hud/flight/mfd/mfd.js";
import { saveProgress } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { islandFighters, sectorTargets } from "../../src/theatre/sector-targets.js";
import { killTarget } from "../../src/weapons/index.js";
import {
  bootWithoutScreen,
  flyOneTick,
  pressKey,
  putInFlight,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { listenIn } from "./listen-in.js";

beforeEach(bootWithoutScreen);

const MINUTE = 60;

/** The jet goes round in circles over a place, and nothing brings it down. */
function loiter(seconds: number, eachTick = (): void => {}): void {
  for (let tick = 0; tick < 60 * seconds; tick++) {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    player.heading = (player.heading + 0.5) % 360;
    flyOneTick();
    eachTick();
  }
}

const isShelters = ({ type }: { type: string }): boolean => type === "airfield_shelters";
const sheltersOf = (island: Island): CompoundPart[] =>
  island.structures.filter(isShelters).flatMap(({ parts }) => parts.filter(({ part }) => part === "has"));

/** A sector whose shelters hold the most fighters. */
function strongestSector(): Island {
  const { islands } = theaterManager;
  return islands.reduce((a, b) => (islandFighters(b).length > islandFighters(a).length ? b : a));
}

/** A sortie without the wingman, who would do the player's work. */
function flyAlone(): { sector: Island; station: Point } {
  startSortie();
  Object.assign(wingman, { active: false, pending: false });
  const sector = strongestSector();
  return { sector, station: sector.structures.find(({ type }) => type === "radar_station")! };
}

const allFighters = (): EnemyFighter[] => theaterManager.islands.flatMap(islandFighters);
const alive = (): string[] =>
  allFighters()
    .filter((fighter) => fighter.alive)
    .map(({ id }) => id)
    .sort();

/** The radar that tells each fighter out of his shelter where the jet is. */
const calledBy = (): (string | undefined)[][] =>
  theaterManager.islands
    .flatMap(({ airTargets }) => airTargets.filter((fighter) => fighter.alive))
    .map(({ id, station }) => [id, station?.id])
    .sort();

/** Flying fighters that are on their way to a place. */
function sentTo(place: Point): EnemyFighter[] {
  const isSent = ({ vector }: EnemyFighter): boolean => vector?.x === place.x && vector.y === place.y;
  return theaterManager.islands.flatMap(({ airTargets }) => airTargets).filter(isSent);
}
const onGround = (): EnemyFighter[] =>
  worldTargets.filter((target): target is EnemyFighter => "ground" in target && Boolean(target.ground));

test("a run's first moment and a loaded game are like any other: whoever fires is heard, whoever is seen called", async () => {
  assert.equal(warTime(), 0);
  const heard = await listenIn();
  await startCampaign("harbour", "ensign");
  const { sector } = flyAlone();
  const tank = sector.groundTargets.find(({ vehicle }) => !vehicle)!;
  Object.assign(sector.airTargets[0], { x: tank.x + 5000, y: tank.y });
  reportDetection(tank);
  assert.equal(sentTo(tank).length, 1, "the fighter near him comes at once");
  assert.ok(sector.structures.some(({ vector }) => vector?.x === tank.x));
  saveProgress();

  const [{ saves }] = listCampaigns();
  await resumeCampaign(saves[0], "ensign");
  const { station } = flyAlone();
  putInFlight(station.x, station.y);
  loiter(6);
  assert.equal(onGround().length, 2);
  assert.ok(warTime() < MINUTE * 1000 && heard.some(({ key }) => key === "magic:scramble"));
});

test("the next takeoff shows nothing of the last flight: neither the fighters found on it nor a page left open", async () => {
  await startCampaign("harbour", "ensign");
  const { sector } = flyAlone();
  const [fighter] = sector.airTargets;
  putInFlight(fighter.x, fighter.y + 5000);
  flyOneTick();
  pressKey("r");
  assert.deepEqual([fighter.detection, mfdPageShown()], [1, "waypoint"]);
  startSortie();
  flyOneTick();
  assert.deepEqual([fighter.detection, mfdPageShown()], [0, "home"]);
});

test("the radar station wakes the shelters: a pair takes off, fights, comes home and waits for the next alarm", async () => {
  await startCampaign("harbour", "ensign");
  const { sector, station } = flyAlone();
  const before = alive();
  putInFlight(station.x, station.y);
  loiter(6);
  const pair = onGround();
  assert.equal(pair.length, 2, "five seconds after the radar saw the jet");
  loiter(60);
  assert.ok(pair.every(({ ground, isEngaging }) => !ground && isEngaging));

  // The jet leaves; ten minutes after their start the two go home, and the next sortie finds them in a line.
  putInFlight(sector.x + 90_000, sector.y);
  for (const fighter of pair) {
    assert.ok(fighter.sortieLeft! > 8 * MINUTE * 60 && fighter.sortieLeft! < 10 * MINUTE * 60);
    fighter.sortieLeft = 1;
  }
  for (let minute = 0; pair.some((fighter) => worldTargets.includes(fighter)) && minute < 5; minute++)
    loiter(MINUTE);
  const lines = sheltersOf(sector).flatMap(({ fighter, queue = [] }) => [fighter, ...queue]);
  assert.ok(pair.every((fighter) => lines.includes(fighter) && !worldTargets.includes(fighter)));
  assert.deepEqual(alive(), before);
});

test("a save finds every fighter where he was: none is lost, doubled or revived", async () => {
  await startCampaign("harbour", "ensign");
  const { sector, station } = flyAlone();
  putInFlight(station.x, station.y);
  // One of the pair flies by then, the other is still on the runway.
  loiter(22);
  const inAir = sector.airTargets.filter((fighter) => fighter.alive && !fighter.ground);
  killTarget(inAir[0]);
  // One shelter falls with its line; a fighter who has flown out of it lives on.
  const shelter = sheltersOf(sector).find(({ fighter }) => fighter?.alive)!;
  const buried = [shelter.fighter, ...(shelter.queue ?? [])];
  killTarget(shelter);
  assert.ok(buried.every((fighter) => !fighter?.alive));
  const living = alive();
  const places = fightersSave(theaterManager.islands);
  const stations = calledBy();
  saveProgress();

  const [{ saves }] = listCampaigns();
  await resumeCampaign(saves[0], "ensign");
  const ids = allFighters().map(({ id }) => id);
  assert.equal(new Set(ids).size, ids.length, "nobody is doubled");
  assert.deepEqual(alive(), living);
  assert.deepEqual(fightersSave(theaterManager.islands), places);
  assert.deepEqual(calledBy(), stations);
});

test("what a save says of fighters is believed only where it is possible", async () => {
  await startCampaign("harbour", "ensign");
  const [a, b, c, d] = alive();
  const places = fightersSave(theaterManager.islands);
  const { name } = theaterManager.islands[0];
  const flying = { s: "air", isl: name, x: 1000, y: 2000, h: 90, left: null, home: null, ap: null };
  const fighters = {
    [a]: { ...flying, x: Number.NaN },
    [b]: { ...flying, isl: "NOWHERE" },
    [c]: { s: "shelter", isl: name, part: "no such shelter", i: 0 },
    [d]: flying,
    ghost: flying,
    ...Object.fromEntries([["nothing", null]]),
  };
  saveProgress();
  const [newest] = listCampaigns()[0].saves;
  newest.data.fighters = fighters;
  await resumeCampaign(newest, "ensign");
  const now = fightersSave(theaterManager.islands);
  assert.deepEqual([now[a], now[b], now[c]], [places[a], places[b], places[c]]);
  assert.deepEqual([now[d].s, Object.keys(now).length], ["air", Object.keys(places).length]);
});

test("a detection sends a pair to its spot, though its minute is over before they are ready", async () => {
  await startCampaign("harbour", "ensign");
  const { sector } = flyAlone();
  putInFlight(sector.x + 90_000, sector.y);
  const spot = { x: sector.x + 3000, y: sector.y };
  const row = sector.structures.find(isShelters)!;
  Object.assign(row, { alertUntil: warTime() + MINUTE * 1000, vector: spot });
  loiter(MINUTE - 1);
  assert.equal(sentTo(spot).length, 0);
  loiter(3);
  assert.equal(sentTo(spot).length, 2);
  loiter(6 * MINUTE);
  assert.equal(sector.airTargets.filter(({ sortieLeft }) => sortieLeft).length, 2, "and the alarm is over");
});

test("whoever comes home under alarm takes off again at once when the last pair left five minutes ago", async () => {
  await startCampaign("harbour", "ensign");
  const { sector, station } = flyAlone();
  putInFlight(station.x, station.y);
  loiter(6);
  const [fighter] = onGround();
  for (const shelter of sheltersOf(sector))
    for (const waiting of [shelter.fighter, ...(shelter.queue ?? [])]) if (waiting) killTarget(waiting);
  loiter(5.5 * MINUTE);
  assert.equal(onGround().length, 0, "nobody was there to take off");
  const { x, y } = fighter.airfield!;
  Object.assign(fighter, { x, y, sortieLeft: 0 });
  loiter(2);
  assert.deepEqual(
    onGround().map(({ id }) => id),
    [fighter.id],
  );
});

test("a sector that has lost its shelters gets its neighbours' fighters", async () => {
  await startCampaign("m2-harbour", "lieutenant");
  flyAlone();
  const { islands } = theaterManager;
  const isStrong = (island: Island): boolean => sheltersOf(island).some(({ fighter }) => fighter?.alive);
  const sector = islands.find((island) => isStrong(island) && neighboursOf(island).some(isStrong))!;
  putInFlight(sector.x, sector.y + 100_000);
  for (const shelter of sheltersOf(sector)) killTarget(shelter);
  loiter(MINUTE + 2);
  const helpers = sentTo(sector.airports[0]);
  assert.ok(helpers.length >= 2 && helpers.every((fighter) => !sector.airTargets.includes(fighter)));
});

test("nobody sees a fighter vanish: he is taken in out of view, and what was after him loses him", async () => {
  await startCampaign("harbour", "ensign");
  const { sector } = flyAlone();
  const [fighter] = sector.airTargets;
  const field = sector.airports.find(({ id }) => sector.structures.some(({ airport }) => airport === id))!;
  Object.assign(fighter, { x: field.x, y: field.y, sortieLeft: 0 });
  const jet = { x: field.x, y: field.y + 600 };
  const hover = (): void => {
    Object.assign(player, jet);
    Object.assign(camera, { x: jet.x - view.w / 2, y: jet.y - view.h });
  };
  const isFlying = (): boolean => worldTargets.includes(fighter);
  hover();
  loiter(20, hover);
  assert.ok(isFlying());
  const missile = newMissile({
    name: "AIM-9X Sidewinder",
    x: field.x,
    y: field.y - 5000,
    vx: 0,
    vy: -1,
    target: fighter,
    turnRate: 0,
    lifespan: 6000,
    damage: 0,
  });
  projectiles.push(missile);
  jet.y += 30_000;
  for (let second = 0; isFlying() && second < 60; second++) loiter(1, hover);
  assert.ok(!isFlying() && fighter.alive && missile.target === null);
  assert.ok(
    sheltersOf(sector).some((shelter) => [shelter.fighter, ...(shelter.queue ?? [])].includes(fighter)),
  );
});

test("a sector whose last fighter has landed elsewhere opens at once, and he outlives a load", async () => {
  await startCampaign("harbour", "ensign");
  const { sector } = flyAlone();
  const [last] = sector.airTargets;
  putInFlight(sector.x + 90_000, sector.y);
  for (const target of sectorTargets(sector)) if (target !== last && target.alive) killTarget(target);
  assert.ok(
    sector.airports.every(({ landingEnabled }) => !landingEnabled),
    "he still holds it",
  );
  last.sortieLeft = 0;
  loiter(1);
  const refuge = last.rtbTo!;
  assert.ok(!sector.airports.includes(refuge));
  Object.assign(last, { x: refuge.x, y: refuge.y });
  loiter(1);
  assert.ok(last.alive && !worldTargets.includes(last));
  assert.ok(sector.airports.some(({ landingEnabled }) => landingEnabled));

  const living = alive();
  assert.ok(living.includes(last.id));
  saveProgress();
  await resumeCampaign(listCampaigns()[0].saves[0], "ensign");
  assert.deepEqual(alive(), living);
});
