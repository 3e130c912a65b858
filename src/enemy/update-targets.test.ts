/*
 * Plays small scenes around a jet over a square of land, moving them on with tick, which passes a
 * sixtieth of a second of war time and then runs updateTargetDetection. The tests put units in the
 * shared worldTargets, move the jet, the wingman or the camera by hand, and read the outcome from
 * detection values, projectiles, effect counts and warning sounds. The lists, the effects, the jet
 * and chance are set back before each test.
 */
import assert from "node:assert/strict";
import { before, beforeEach, type TestContext, test } from "node:test";
import { loadGameData } from "../../tools/without-screen/game-data.js";
import { audio } from "../audio/index.js";
import { setChance } from "../core/chance.js";
import { player, resetPlayerState } from "../core/jet/player.js";
import { setGameRunning, setPaused } from "../core/run-flags.js";
import { camera, view } from "../core/screen/camera.js";
import { newWingman, wingman } from "../core/sortie/wingman.js";
import { passWarTime } from "../core/time/clock.js";
import type { Island } from "../core/world/island.js";
import { newTarget } from "../core/world/new-target.js";
import { particles, projectiles, worldTargets } from "../core/world/world-lists.js";
import type { Compound, LandUnit, WorldTarget } from "../core/world/world-target.js";
import { clearFx, fxCounts, updateFx } from "../effects/index.js";
import { killTarget } from "../weapons/index.js";
import { setLandShapes } from "../world/land-queries.js";
import { buildCompound, newCompound } from "./compounds/compound.js";
import { resetCompoundLayers } from "./compounds/reset-compounds.js";
import { gunVictim } from "./fire/victim.js";
import { updateTargetDetection } from "./update-targets.js";

/**
 * Both coordinates of the jet at the start of a test, and half the side of the island, so that the
 * shore is far off.
 */
const JET = 100_000;

/**
 * The place is given from JET, with north at negative dy; fields in more win over the defaults.
 */
function place(type: WorldTarget["type"], dx: number, dy: number, more: Partial<LandUnit> = {}): LandUnit {
  const state = { health: 50, maxHealth: 50, alive: true, preDestroyed: false, detection: 0 };
  const id = `${type}-${worldTargets.length}`;
  const unit = newTarget({ id, type, x: JET + dx, y: JET + dy, ...state, ...more } as WorldTarget);
  worldTargets.push(unit);
  return unit as LandUnit;
}

function placeCompound(type: "command_post" | "supply_depot", dx: number, dy: number): Compound {
  const compound = newCompound(type, `KEY-${type}-1`, JET + dx, JET + dy, 0, new Set());
  buildCompound(compound, new Set());
  worldTargets.push(compound, ...compound.parts);
  return compound;
}

function tick(times = 1): void {
  for (let i = 0; i < times; i++) {
    passWarTime(1000 / 60);
    updateTargetDetection();
  }
}

/**
 * The camera's place is the corner of the view: 1920 is half of view.w, while 1870 is more than
 * half of view.h, because a squashed view takes in more world units from top to bottom.
 */
const lookAt = (x: number, y: number): void => {
  Object.assign(camera, { x: x - 1920, y: y - 1870 });
};

before(() => {
  loadGameData();
  const corners = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? 2 * JET : 0, y: k > 1 ? 2 * JET : 0 }));
  const land: Partial<Island> = { name: "KEY", x: JET, y: JET, points: corners, cell: null, landmass: null };
  setLandShapes([land as Island]);
  Object.assign(view, { w: 3840, h: 2160 });
});

beforeEach(() => {
  passWarTime(60_000);
  setChance({ next: () => 0.5 });
  worldTargets.length = projectiles.length = 0;
  particles.clear();
  resetCompoundLayers();
  clearFx();
  resetPlayerState();
  Object.assign(player, { x: JET, y: JET, heading: 0, isTakingOff: false, currentSpeed: 10 });
  lookAt(JET, JET);
  setGameRunning(true);
  setPaused(false);
});

test("the radar finds ground units in its cone alone and loses them in 20 s, a fighter all round and for good", () => {
  const edge = (degrees: number, reach: number): [number, number] => [
    Math.sin((degrees * Math.PI) / 180) * reach,
    -Math.cos((degrees * Math.PI) / 180) * reach,
  ];
  const ahead = place("ground", ...edge(29.9, 19_999));
  const aside = place("ground", ...edge(30.1, 5000));
  const beyond = place("ground", ...edge(0, 20_001));
  const behind = place("fighter", ...edge(180, 15_000), { heading: 0 });
  Object.assign(behind, { bank: 0, ab: 0, islandCenterX: behind.x, islandCenterY: behind.y });
  tick();
  assert.deepEqual(
    [ahead, aside, beyond, behind].map(({ detection }) => detection),
    [1, 0, 0, 1],
  );
  // Now the ground unit is behind the jet and the fighter 40,000 units away, past the radar's
  // reach. Ten seconds, half of the 20, leave the ground unit at 0.5; the odd tick later covers
  // rounding.
  player.heading = 180;
  behind.y += 25_000;
  tick(600);
  assert.ok(Math.abs(ahead.detection - 0.5) < 0.01);
  tick(601);
  assert.deepEqual([ahead.detection, behind.detection], [0, 1]);
});

test("a gun turns to the jet before it fires, and spares one that lands", () => {
  const gun = place("ground", 0, -1000, { vehicle: "gun_truck", turretRotation: 0 });
  tick(120);
  assert.equal(projectiles.length, 0);
  tick(120);
  assert.ok(projectiles.length >= 3);
  const [{ x, y, ...round }] = projectiles;
  // The jet lies due south of the gun, at positive y, so atan2 takes vx first: it gives 0 for a
  // round that flies straight at him.
  assert.ok(round.type === "enemy-bullet" && Math.abs(Math.atan2(round.vx, round.vy)) < 0.15);
  assert.ok(Math.hypot(x - gun.x, y - gun.y) < 100);
  const fired = projectiles.length;
  player.isLanding = true;
  tick(120);
  assert.equal(projectiles.length, fired);
  assert.equal(gunVictim(gun), null);
});

test("a tank keeps to its patch and to the land", () => {
  const tank = place("ground", 500, 500, { rotation: 0, roam: 100 });
  // Moved below to two units inside the north shore at y 0, so a short drive the wrong way would
  // take it into the sea.
  const coast = place("ground", 0, 0, { rotation: 0 });
  Object.assign(coast, { x: JET, y: 2 });
  let farthest = 0;
  for (let i = 0; i < 6000; i++) {
    tick();
    farthest = Math.max(farthest, Math.hypot(tank.x - JET - 500, tank.y - JET - 500));
  }
  assert.ok(farthest > 50 && farthest < 102);
  player.y = 0;
  tick(600);
  assert.ok(coast.y > 0);
});

test("a part blows up once, off screen too; what fell before anybody saw it lies cold", () => {
  const depot = placeCompound("supply_depot", 0, 0);
  const post = placeCompound("command_post", 0, -9000);
  const blasts = (): number => {
    tick();
    for (let i = 0; i < 5; i++) updateFx();
    const [, count] = fxCounts();
    clearFx();
    return count;
  };
  assert.equal(blasts(), 0);
  // So far the view held the depot but not the post, 9000 units north. Now neither is in it: the
  // depot's part still blows up, while the post's, never seen, lies cold and stays so when the
  // view comes to it.
  lookAt(0, 0);
  killTarget(depot.parts[0]);
  killTarget(post.parts[0]);
  assert.ok(blasts() > 0);
  assert.equal(blasts(), 0);
  lookAt(post.x, post.y);
  assert.equal(blasts(), 0);
  killTarget(post.parts[1]);
  assert.ok(blasts() > 0);
});

test("a damaged unit smokes where it stands, and burns when it is nearly gone", () => {
  // Of 50 health, 38 is just over three quarters and does not smoke, 37 is just under and does; 12
  // is just under a quarter and adds the glow of a fire.
  const unit = place("tst", 200, 0, { health: 38 });
  const smokes = (): boolean => {
    particles.clear();
    clearFx();
    setChance({ next: () => 0.1 });
    tick(5);
    return fxCounts()[0] > 0;
  };
  assert.ok(!smokes());
  unit.health = 37;
  assert.ok(smokes() && particles.count === 0);
  unit.health = 12;
  assert.ok(
    smokes() && particles.all.slice(0, particles.count).some(({ kind }) => kind.look === "groundGlow"),
  );
});

/** A SAM site north of the jet and Sabre beyond it; the answer tells how loud each missile warning was that the pilot heard. */
function flyNearSite(t: TestContext, jetAway: number, sabreAway: number): () => number[] {
  const warnings = t.mock.method(audio, "playOneShot", () => {});
  place("sam", 0, -jetAway, { rotation: 0 });
  Object.assign(wingman, { active: true, landing: null, x: JET, y: JET - jetAway - sabreAway });
  // The wingman is shared and beforeEach leaves him alone, so later tests would still find him
  // flying.
  t.after(() => Object.assign(wingman, newWingman()));
  return () =>
    warnings.mock.calls
      .map(({ arguments: sound }) => sound)
      .filter(([name]) => name === "missile-warning")
      .map(([, level]) => Number(level));
}

test("a radar warns the pilot three seconds before its missile, which goes for whom it locked", (t) => {
  const warnings = flyNearSite(t, 9000, 12_000);
  tick(2);
  assert.deepEqual([warnings(), projectiles.length], [[1.5], 0]);
  // With the two before, this makes 172 ticks, still short of the 180 in three seconds; the 12
  // below carry it past them.
  tick(170);
  assert.equal(projectiles.length, 0);
  // Sabre is a little nearer by now.
  wingman.y = JET - 9000 - 8500;
  // Sabre is now 8500 units from the site and the jet 9000, yet the missile keeps to the jet that
  // was locked.
  tick(12);
  const [missile] = projectiles;
  assert.ok(missile.type === "missile" && missile.target === player);
  assert.deepEqual(warnings(), [1.5], "its launch is no second warning");
  // So near he could not turn fast enough: the next one is never fired.
  player.y = JET - 5500;
  tick(1200);
  assert.equal(warnings().length, 1);
});

test("who flies in under a radar, or out of its reach, is not warned of a missile that never comes", (t) => {
  const warnings = flyNearSite(t, 5000, 20_000);
  tick(60);
  Object.assign(player, { y: JET + 8000, heading: 180 });
  tick(60);
  Object.assign(player, { y: JET, heading: 0 });
  assert.deepEqual(warnings(), []);
  player.heading = 180;
  tick(60);
  assert.equal(warnings().length, 1, "flying out he is in its reach");
  // He turns back in, and out again.
  player.y = JET - 2000;
  // He was warned a second ago and the missile needs three. A second at 3000 units from the site
  // breaks that off, and ten more farther out bring neither missile nor new warning.
  tick(60);
  player.y = JET;
  tick(600);
  assert.deepEqual([warnings().length, projectiles.length], [1, 0]);
});

test("a missile for somebody out of sight is no warning for the pilot", (t) => {
  const warnings = flyNearSite(t, 13_000, 5000);
  // Sabre, 5000 units from the site against the jet's 13,000, is the one it locks. He flies 18,000
  // units north of the jet, far outside the view.
  tick(200);
  const [missile] = projectiles;
  assert.ok(missile.type === "missile" && missile.target === wingman);
  assert.deepEqual(warnings(), []);
});

test("a SAM truck that the jet passes sets up, fires while it is in range, packs up and drives on", () => {
  const truck = place("sam", 5000, 0, { vehicle: "sam_truck", unarmed: true, rotation: 0 });
  const launches = (): number => projectiles.filter(({ type }) => type === "missile").length;
  tick(1200);
  assert.deepEqual([truck.type, Boolean(truck.halted), launches()], ["ground", false, 0]);
  player.x = truck.x - 900;
  // Setting up takes about five seconds: after 299 ticks it is still a ground unit, ten ticks
  // later a SAM.
  tick(299);
  assert.deepEqual([truck.type, truck.halted, truck.spotted, launches()], ["ground", true, true, 0]);
  player.x = truck.x - 13_900;
  tick(10);
  assert.deepEqual([truck.type, launches()], ["sam", 0]);
  tick(180);
  assert.equal(launches(), 1, "its radar has locked on first");
  // The reach ends between 13,900 and 14,100 units. Past it the truck is a ground unit again
  // within two ticks, but stands about five seconds more to pack up.
  player.x = truck.x - 14_100;
  tick(2);
  assert.deepEqual([truck.type, truck.halted, truck.spotted], ["ground", true, false]);
  tick(301);
  assert.equal(truck.halted, false);
});
