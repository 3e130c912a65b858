/** Every launcher of the enemy's fires at a scripted pilot, who beats its missile in each way that there is, or does not. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import { setChance } from "../../src/core/chance.js";
import { THEATER_SIZE, timeStep } from "../../src/core/constants.js";
import { bearingTo, type Point, turnBetween } from "../../src/core/geometry.js";
import { canyon } from "../../src/core/jet/canyon-state.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { setPaused } from "../../src/core/run-flags.js";
import type { Missile, Projectile } from "../../src/core/sortie/projectile.js";
import { drones, wingman } from "../../src/core/sortie/wingman.js";
import { warTime } from "../../src/core/time/clock.js";
import { newTarget } from "../../src/core/world/new-target.js";
import { projectiles, worldTargets } from "../../src/core/world/world-lists.js";
import { type Compound, isPart, type WorldTarget } from "../../src/core/world/world-target.js";
import { buildCompound, newCompound } from "../../src/enemy/index.js";
import { requestManeuver } from "../../src/flight/index.js";
import { resetManeuver } from "../../src/flight/maneuvers/maneuver.js";
import { theaterManager } from "../../src/theatre/index.js";
import { isInCanyon, jetHidden, radarBlocked } from "../../src/world/index.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  putInFlight,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { hold, letGo } from "./hands.js";

before(async () => {
  await bootWithoutScreen();
  await startCampaign("duel", "ensign");
  startSortie();
});

/** Over the sea, far from everything. */
const SKY: Readonly<Point> = { x: 120_000, y: 120_000 };
const MILE = 1000;
const LAUNCHES = 8;

function unit(type: WorldTarget["type"], x: number, y: number, more = {}): WorldTarget[] {
  const state = { id: type, health: 100, maxHealth: 100, alive: true, preDestroyed: false, detection: 1 };
  const circle = { islandCenterX: SKY.x, islandCenterY: SKY.y, patrolRadius: 3000, patrolDir: 1 };
  return [newTarget({ type, x, y, rotation: 0, ...state, ...circle, ...more }) as WorldTarget];
}

function commandPost(x: number, y: number): WorldTarget[] {
  const post: Compound = newCompound("command_post", "post", x, y, 0, new Set());
  buildCompound(post, new Set());
  return [post, ...post.parts];
}

interface Launcher {
  missile: string;
  /** It fires from so many miles ahead: in time for an answer. */
  miles: number;
  place(x: number, y: number): WorldTarget[];
}
const LAUNCHERS: Readonly<Record<string, Launcher>> = {
  "a SAM site": { missile: "SAM-MISSLE", miles: 9, place: (x, y) => unit("sam", x, y) },
  "a SAM truck": {
    missile: "SAM-MISSLE",
    miles: 9,
    place: (x, y) => unit("sam", x, y, { vehicle: "sam_truck", samState: "sam" }),
  },
  "a warship": { missile: "SHIP-SAM", miles: 9, place: (x, y) => unit("ship", x, y) },
  "a compound": { missile: "STRUCT-SAM", miles: 9, place: commandPost },
  "a fighter": { missile: "AA-MISSILE", miles: 5, place: (x, y) => unit("fighter", x, y, { heading: 180 }) },
  "an interceptor": {
    missile: "AA-RADAR",
    miles: 12,
    place: (x, y) => unit("fighter", x, y, { heading: 180, fast: true }),
  },
};

function steer(heading: number): void {
  const off = turnBetween(player.heading, heading);
  hold("a", off < -2);
  hold("d", off > 2);
}

const wayTo = ({ x, y }: Point): number => Math.hypot(x - playerCentre().x, y - playerCentre().y);

type Pilot = (missile: Missile) => void;

const fliesOn: Pilot = () => {};
/** Square to the radar, with chaff as the missile comes near. */
const notches: Pilot = (missile) => {
  const away = bearingTo({ x: missile.siteX, y: missile.siteY }, playerCentre());
  const isLeftNearer = Math.abs(turnBetween(player.heading, away - 90)) < 90;
  steer(isLeftNearer ? away - 90 : away + 90);
  hold("f", wayTo(missile) < 1.9 * MILE);
};
const dropsFlares: Pilot = (missile) => hold("f", wayTo(missile) < 1.9 * MILE);
const rolls: Pilot = (missile) => {
  if (wayTo(missile) < 0.9 * MILE) requestManeuver("roll");
};
const runs: Pilot = (missile) => {
  player.isAfterburning = true;
  steer(bearingTo(missile, playerCentre()));
};

/** The dashed ring of the warning receiver when it shows five miles, world units. */
const RING = 2.5 * MILE;

/** One launch from so many miles to the north; true when it hit the jet, which was held there on a course until then. */
function isHit({ missile: name, place }: Launcher, pilot: Pilot, miles: number, course: number): boolean {
  Object.assign(wingman, { active: false, pending: false });
  putInFlight(SKY.x, SKY.y, course);
  const { x, y } = player;
  Object.assign(player, {
    health: 100,
    fuel: 19_000,
    flares: 30,
    chaff: 30,
    isAfterburning: false,
    cmBusy: 0,
  });
  resetManeuver();
  worldTargets.length = projectiles.length = 0;
  worldTargets.push(...place(SKY.x + 500, SKY.y - miles * MILE));
  const incoming = (): Missile | undefined =>
    projectiles.find((shot): shot is Missile => shot.type === "missile" && shot.name === name);
  for (let tick = 0; !incoming() && tick < 600; tick++) {
    Object.assign(player, { x, y });
    flyOneTick();
  }
  const missile = incoming();
  assert.ok(missile, `nothing was launched from ${miles} miles`);
  for (const target of worldTargets) target.lastFireTime = warTime() + 1e9;
  while (projectiles.includes(missile)) {
    if (missile.target === player) pilot(missile);
    flyOneTick();
  }
  letGo();
  return player.health < 100;
}

function hitsOf(launcher: string, pilot: Pilot, miles = LAUNCHERS[launcher].miles, course = 0): number {
  let hits = 0;
  for (let left = LAUNCHES; left > 0; left--) if (isHit(LAUNCHERS[launcher], pilot, miles, course)) hits++;
  return hits;
}

/** At most so many of eight hit, or at least: by chance alone the other case comes once in thousands of runs. */
const SURE = LAUNCHES - 1;
const SELDOM = 3;

for (const launcher of Object.keys(LAUNCHERS))
  test(`${launcher} hits who flies on, and misses who answers`, () => {
    assert.ok(hitsOf(launcher, fliesOn) >= SURE, "who flies on is hit");
    const answer = launcher === "a fighter" ? dropsFlares : notches;
    const beaten = hitsOf(launcher, answer);
    assert.ok(beaten <= SELDOM, `${beaten} of ${LAUNCHES} hit him`);
    const rolled = hitsOf(launcher, rolls);
    assert.ok(rolled < LAUNCHES, "a roll saves him now and then");
  });

test("one press is enough as the missile's dot crosses the dashed ring: its chaff comes in time", () => {
  const pressesOnce: Pilot = (missile) => {
    notches(missile);
    hold("f", wayTo(missile) < RING && wayTo(missile) > RING - 0.5 * MILE);
  };
  for (const miles of [13, 9, 6]) {
    const hits = hitsOf("a SAM site", pressesOnce, miles, 90);
    assert.ok(hits <= SELDOM, `${hits} of ${LAUNCHES} from ${miles} miles hit him`);
  }
});

test("whoever turns round at once outruns a missile from far away", () => {
  assert.equal(hitsOf("a SAM site", runs, 13.5), 0);
  // It flies on for two miles between its lock and the launch.
  assert.equal(hitsOf("an interceptor", runs, 15.3), 0);
});

test("near a site there is no time to turn: who flies square to it from the start is safe there too", () => {
  assert.ok(hitsOf("a SAM site", notches, 4, 90) <= SELDOM);
});

/** Who fires guns, from so near that he hits. */
const GUNNERS: Readonly<Record<string, Launcher["place"]>> = {
  "a tank": (x, y) => unit("ground", x, y),
  "a gun truck": (x, y) => unit("ground", x, y, { vehicle: "gun_truck" }),
  "a boat": (x, y) => unit("boat", x, y),
  "a warship's cannon": (x, y) => unit("ship", x, y, { samDown: true }),
  "a compound's gun": (x, y) => commandPost(x, y).filter((target) => !isPart(target) || target.role === "aa"),
};

/** Health that six tanks take off a jet, which flies on for so many seconds over them, or so far to their right. */
function lostOverTanks(seconds: number, eachTick: () => void, aside = 0): number {
  putInFlight(SKY.x + aside, SKY.y + 1600);
  Object.assign(player, { health: 1000, fuel: 19_000, isAfterburning: false });
  worldTargets.length = projectiles.length = 0;
  for (const x of [-700, -400, -150, 150, 400, 700]) worldTargets.push(...unit("ground", SKY.x + x, SKY.y));
  for (let tick = 60 * seconds; tick > 0; tick--) {
    eachTick();
    flyOneTick();
  }
  return 1000 - player.health;
}

test("guns fire at where the jet is: who crosses them on the afterburner is hardly hit, who circles often, who keeps clear never", () => {
  Object.assign(wingman, { active: false, pending: false });
  const crossing = lostOverTanks(5, () => {
    player.isAfterburning = true;
  });
  const circling = lostOverTanks(40, () => steer(player.heading + 20));
  assert.ok(crossing < 25 && circling > 50, `${crossing} and ${circling}`);
  assert.equal(
    lostOverTanks(5, () => {}, 700 + 0.8 * MILE),
    0,
  );
});

/** When shots left in the first 40 seconds of a run, ms, while everybody hangs in his place; every 5 s the game may be held. */
function firesAt(place: Launcher["place"], away: number, heldSeconds = 0, jet = {}): number[] {
  setChance({ next: () => 0.5 });
  putInFlight(SKY.x, SKY.y);
  worldTargets.length = projectiles.length = 0;
  worldTargets.push(...place(SKY.x, SKY.y - away));
  const held = [player, ...worldTargets].map((it) => ({ it, x: it.x, y: it.y }));
  const at: number[] = [];
  for (let time = 0; time < 40_000; time += timeStep) {
    for (const { it, x, y } of held) Object.assign(it, { x, y });
    Object.assign(player, { health: 100, fuel: 19_000 }, jet);
    flyOneTick();
    for (const shot of projectiles) if (isEnemyShot(shot)) at.push(time);
    projectiles.length = 0;
    if (Math.round(time / timeStep) % 300 === 0) holdGame(heldSeconds);
  }
  return at;
}
function holdGame(seconds: number): void {
  setPaused(true);
  fly(seconds);
  setPaused(false);
}
const isEnemyShot = (shot: Projectile): boolean =>
  shot.type === "enemy-bullet" || (shot.type === "missile" && shot.isEnemy === true);

test("the enemy fires from a run's first moment and by the war's clock: a pause reloads nobody, nor does setting the machine's", (t) => {
  Object.assign(wingman, { active: false, pending: false });
  const firers = [
    ...Object.entries(LAUNCHERS).map(([name, { miles, place }]) => ({ name, place, away: miles * MILE })),
    ...Object.entries(GUNNERS).map(([name, place]) => ({ name, place, away: 900 })),
  ];
  for (const { name, place, away } of firers) {
    const shots = firesAt(place, away);
    assert.ok(
      shots.length > 1 && shots[0] < 5000,
      `${name}: ${shots.length} shots, the first at ${shots[0]} ms`,
    );
    const held = firesAt(place, away, 60);
    const isSooner = held.some((at, i) => !(at > shots[i] - 3 * timeStep));
    assert.ok(held.length > 1 && !isSooner, `${name} with pauses: ${held} instead of ${shots}`);
    let date = Date.now();
    const setBackAndForth = t.mock.method(Date, "now", () => {
      date = -date;
      return date;
    });
    const later = firesAt(place, away);
    assert.ok(
      Math.abs(later.length - shots.length) <= 1,
      `${name}: ${later.length} instead of ${shots.length}`,
    );
    setBackAndForth.mock.restore();
  }
  const everybody: Launcher["place"] = (x, y) => firers.flatMap(({ place }) => place(x, y));
  const climbing = { isClimbing: true, climbProgress: 0 };
  assert.deepEqual(firesAt(everybody, 900, 0, climbing), [], "a jet that climbs out is spared");
});

/** The missile that a launcher has just sent after the jet, which is held over a spot until then. */
function launchedAt({ x, y }: Readonly<Point>, { missile: name, miles, place }: Launcher): Missile {
  Object.assign(wingman, { active: false, pending: false });
  for (const drone of [drones.lead, drones.wing]) drone.state = "off";
  putInFlight(x, y, 0);
  worldTargets.length = projectiles.length = 0;
  worldTargets.push(...place(x + 500, y - miles * MILE));
  for (let tick = 0; tick < 600; tick++) {
    Object.assign(player, { x, y, health: 100, fuel: 19_000 });
    canyon.k = 0;
    flyOneTick();
    const [missile] = projectiles;
    if (missile?.type === "missile" && missile.name === name) return missile;
  }
  throw new Error(`No ${name} was launched.`);
}

test("down in the canyon no radar sees the jet, and a missile on its way loses it, unless it follows its heat", async () => {
  await startCampaign("m3-duel", "ensign");
  startSortie();
  const spot = { x: 0, y: 0 };
  search: for (spot.x = 0; spot.x < THEATER_SIZE; spot.x += 1000)
    for (spot.y = 0; spot.y < THEATER_SIZE; spot.y += 1000) if (isInCanyon(spot)) break search;
  for (const [name, launcher] of Object.entries(LAUNCHERS)) {
    const missile = launchedAt(spot, launcher);
    canyon.k = 1;
    flyOneTick();
    assert.equal(missile.target, name === "a fighter" ? player : null, name);
  }

  putInFlight(spot.x, spot.y, 0);
  canyon.k = 1;
  assert.ok(jetHidden());
  worldTargets.length = projectiles.length = 0;
  worldTargets.push(...LAUNCHERS["a SAM site"].place(spot.x + 5000, spot.y));
  flyOneTick();
  assert.equal(projectiles.length, 0, "a site does not even see it");
});

test("behind the mountain wall a radar missile loses the jet, and one that follows its heat does not", async () => {
  await startCampaign("m4-duel", "ensign");
  startSortie();
  const wall = theaterManager.landmass?.relief;
  assert.ok(wall?.kind === "wall");
  const middle = (wall.pts.length >> 2) << 1;
  const north = { x: wall.pts[middle], y: wall.pts[middle + 1] - 6 * MILE };
  for (const [name, launcher] of Object.entries(LAUNCHERS)) {
    const missile = launchedAt(north, launcher);
    const farOff = [-12, -8, -4, 0, 4, 8, 12].map((miles) => ({
      x: north.x + miles * MILE,
      y: north.y + 16 * MILE,
    }));
    const shelter = farOff.find((to) => radarBlocked(missile, to));
    assert.ok(shelter, "the wall hides something");
    Object.assign(player, shelter);
    flyOneTick();
    assert.equal(missile.target, name === "a fighter" ? player : null, name);
  }
});
