import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { beforeEach, test } from "node:test";
import type { ParticleContainer } from "pixi.js";
import { audio } from "../audio/index.js";
import { gameState, newGameState } from "../core/campaign/game-state.js";
import { setChance } from "../core/chance.js";
import { LIFT_PER_HEIGHT, PIXELS_PER_MILE, TERRAIN_MAX_HEIGHT } from "../core/constants.js";
import { DEGREE } from "../core/geometry.js";
import { player, resetPlayerState } from "../core/jet/player.js";
import { setGameRunning } from "../core/run-flags.js";
import { camera, view } from "../core/screen/camera.js";
import { airLayer, projectileGraphics } from "../core/screen/layers.js";
import { killer } from "../core/sortie/killer.js";
import { newMissile, newRound } from "../core/sortie/new-shot.js";
import { wingman } from "../core/sortie/wingman.js";
import { passWarTime } from "../core/time/clock.js";
import { newTarget } from "../core/world/new-target.js";
import { projectiles, worldTargets } from "../core/world/world-lists.js";
import type { WorldTarget } from "../core/world/world-target.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { builtIslands } from "../world/ground-lift.js";
import { bodyOf, missileAim } from "./aim.js";
import { triggerImpact } from "./blasts/impact.js";
import { findLock, lockOn } from "./fire-control/find-lock.js";
import { updateGunSolution } from "./fire-control/gun-sight.js";
import { updatePlayerLock } from "./fire-control/player-lock.js";
import { payloadManager } from "./loadout/payload-manager.js";
import { parsePayloadsCsv } from "./loadout/weapon-table.js";
import { weaponsNewSortie } from "./new-sortie.js";
import { playerShooter, wingmanShooter } from "./shooters.js";
import { drawProjectiles } from "./shots/draw-shots.js";
import { updateProjectiles } from "./shots/update-shots.js";
import { gbuFallTicks, gbuRange } from "./trigger/bomb-shots.js";
import { fireSelectedWeapon } from "./trigger/fire-selected.js";
import { fireWeapon } from "./trigger/fire-weapon.js";

payloadManager.weapons = parsePayloadsCsv(readFileSync("game/payloads.csv", "utf8"));

function unit(id: string, x: number, y: number, more: Partial<WorldTarget> = {}): WorldTarget {
  const target: WorldTarget = newTarget({
    id,
    x,
    y,
    type: "ground",
    detection: 1,
    health: 50,
    maxHealth: 50,
    alive: true,
    preDestroyed: false,
    ...more,
  });
  worldTargets.push(target);
  return target;
}

/** In free flight at military power over a point, heading north, with one weapon. */
function arm(weapon: string, rounds = 100): void {
  Object.assign(player, { weapons: [weapon], weaponQuantities: [rounds], selectedWeaponIndex: 0 });
}

function tick(times: number, each: () => void = () => {}): void {
  for (let i = 0; i < times; i++) {
    passWarTime(1000 / 60);
    each();
    updateProjectiles();
  }
}

beforeEach(() => {
  passWarTime(60_000);
  setChance({ next: () => 0.5 });
  setGameRunning(true);
  Object.assign(gameState, newGameState(), { seed: "kestrel" });
  worldTargets.length = 0;
  builtIslands.length = 0;
  weaponsNewSortie();
  resetPlayerState();
  Object.assign(player, {
    x: 100_000,
    y: 100_000,
    heading: 0,
    currentSpeed: 10,
    visualScale: 0.625,
    shadowOffsetMultiplier: 1,
    isTakingOff: false,
    gear: 0,
    disarmed: false,
  });
  Object.assign(camera, { x: 98_000, y: 97_000 });
  Object.assign(view, { w: 3840, h: 2160 });
});

const { lock } = playerShooter;
const centre = 255 * 0.625 * 0.5;

test("held fire sends a round every third tick and destroys a tank ahead", () => {
  arm("25MM CANNON");
  const tank = unit("tank", player.x + centre, player.y - 900);
  tick(30, fireSelectedWeapon);
  assert.equal(player.weaponQuantities[0], 90);
  tick(60, fireSelectedWeapon);
  assert.ok(!tank.alive);
  assert.deepEqual(gameState.destroyedTargets, ["tank"]);
});

test("our rounds are seen for as long as they can hit, past the dust of those that have missed", () => {
  airLayer.addChild(projectileGraphics);
  arm("25MM CANNON");
  tick(3, fireSelectedWeapon);
  tick(30);
  drawProjectiles();
  const [{ y }] = (airLayer.getChildByLabel("tracers") as ParticleContainer).particleChildren;
  assert.ok(y < player.y - 1500, `${player.y - y} units ahead`);
});

/** The highest ground there is, everywhere; the answer is how far up the screen it is drawn. */
function raiseGround(): number {
  const heights = new Float32Array(4).fill(TERRAIN_MAX_HEIGHT);
  const terrain = { wx: 0, wy: 0, ox: 0, oy: 0, W: 2, H: 2, texel: 1e6, heights };
  builtIslands.push({ cell: null, terrain } as unknown as TerrainPiece);
  return TERRAIN_MAX_HEIGHT * LIFT_PER_HEIGHT;
}

test("a missile that overshoots on high ground bursts over the ground that it has reached", () => {
  const lift = raiseGround();
  const x = player.x + 2000;
  // It flies along the line on which the truck is drawn, past the target that it was sent to.
  const truck = unit("truck", x + 170, player.y + lift, { health: 1000 });
  const passed = unit("passed", x - 100, player.y + lift);
  const way = { vx: 20, vy: 0, turnRate: 0.001, lifespan: 600, damage: 100, target: passed };
  projectiles.push(newMissile({ name: "AGM-179 JAGM", x: x + 60, y: player.y, flown: 100, ...way }));
  tick(30);
  assert.equal(projectiles.length, 0);
  assert.ok(truck.health < 950, `${truck.health} left`);
});

test("the gun hits what stands on high ground where it is seen, and its radar knows", () => {
  const lift = raiseGround();
  arm("25MM CANNON");
  gameState.mission = 4;
  // The line of fire runs east: only a target that is drawn on it is hit.
  player.heading = 90;
  const seen = unit("seen", player.x + 900, player.y + centre + lift, { health: 9 });
  const mapped = unit("on the map alone", player.x + 700, player.y + centre);
  updateGunSolution();
  assert.deepEqual(player.gunTargets, [seen]);
  tick(60, fireSelectedWeapon);
  assert.ok(!seen.alive && mapped.health === mapped.maxHealth);
});

test("a fighter that taxis on a high airfield is aimed at where it stands, and one in flight where it flies", () => {
  const lift = raiseGround();
  const jet = { type: "fighter", prevX: 0, prevY: 0 } as const;
  const taxiing = unit("taxiing", player.x, player.y, { ...jet, ground: { phase: "taxi", k: 0 } } as object);
  const flying = unit("flying", player.x, player.y, { ...jet, ground: null } as object);
  assert.deepEqual([bodyOf(taxiing).y, missileAim(taxiing).y], [player.y - lift, player.y - lift]);
  assert.deepEqual([bodyOf(flying).y, missileAim(flying).y], [player.y, player.y]);
});

test("a guided bomb takes what is seen ahead on high ground, and goes as soon as the eye says near enough", () => {
  const lift = raiseGround();
  arm("Small Diameter Bomb");
  player.heading = 90;
  const reach = gbuRange("Small Diameter Bomb", player.currentSpeed);
  const x = player.x + centre + Math.min(1200, reach - 50);
  const seen = unit("seen", x, player.y + centre + lift);
  unit("on the map alone", player.x + centre + 500, player.y + centre);
  updatePlayerLock();
  assert.deepEqual([lock.target, lock.isReady], [seen, true]);
});

test("only what breaks an igloo locks it", () => {
  const truck = unit("truck", player.x + centre, player.y - 1200);
  const igloo = unit("igloo", player.x + centre, player.y - 900, { heavyOnly: true });
  for (const [weapon, target] of [
    ["GBU-12 Paveway II", truck],
    ["AGM-179 JAGM", truck],
    ["Small Diameter Bomb", truck],
    ["GBU-31 JDAM", igloo],
  ] as const) {
    arm(weapon);
    updatePlayerLock();
    assert.equal(lock.target, target, weapon);
  }
});

test("the gun falls silent with its last round, though nobody says that the key was let go", ({ mock }) => {
  arm("25MM CANNON");
  const stopCannon = mock.method(audio, "stopCannon", () => {});
  tick(30, fireSelectedWeapon);
  assert.equal(stopCannon.mock.callCount(), 0);
  tick(6);
  assert.equal(stopCannon.mock.callCount(), 1);
});

test("a bomb lands where its speed carries it, hurts by distance, and spares what only heavy bombs break", () => {
  arm("Mk-82 Snakeye", 2);
  const groundY = player.y + centre + 606.2;
  const landing = { x: player.x + centre + 50, y: groundY - (300 + (900 * 7) / 13) };
  const near = unit("near", landing.x, landing.y, { health: 1000 });
  const half = unit("half way", landing.x + 90, landing.y, { health: 1000 });
  const igloo = unit("igloo", landing.x, landing.y, { health: 10, heavyOnly: true });
  fireSelectedWeapon();
  assert.equal(player.weaponQuantities[0], 1);
  fireSelectedWeapon();
  assert.equal(player.weaponQuantities[0], 1, "the next one waits");
  tick(120);
  assert.equal(projectiles.length, 0);
  assert.ok(near.health < 805, `${near.health} left at the centre`);
  assert.ok(Math.abs(half.health - 900) < 5, `${half.health} left half way out`);
  assert.ok(igloo.alive);
  triggerImpact(landing, "GBU-31 JDAM");
  assert.ok(!igloo.alive);
});

test("the cluster bomb gives every soft target in its zone a bomblet of its own", () => {
  arm("CBU-105 SFW", 1);
  const x = player.x + centre + 50;
  const y = player.y + centre + 606.2 - (600 + (900 * 7) / 13);
  const trucks = Array.from({ length: 45 }, (_, i) =>
    unit(`truck ${i}`, x - 200 + 9 * i, y + (i % 5) * 20, { health: 5000 }),
  );
  const ship = unit("ship", x, y, { type: "ship", health: 1 });
  Object.assign(ship, { health: 1e6 });
  fireSelectedWeapon();
  tick(120);
  assert.ok(
    trucks.some(({ alive }) => alive),
    "they go off one after the other",
  );
  tick(50);
  assert.ok(trucks.every(({ alive }) => !alive) && ship.alive);
});

test("a heat seeker and a radar missile find a fighter, and one that overshoots flies on and bursts", () => {
  const fighter = unit("fighter", player.x + 300, player.y - 3000, { type: "fighter", health: 100 });
  arm("AIM-9X Sidewinder", 1);
  Object.assign(camera, { y: 95_500 });
  updatePlayerLock();
  assert.equal(lock.target, fighter);
  fireSelectedWeapon();
  tick(400);
  assert.ok(!fighter.alive);

  const second = unit("second", player.x, player.y - 8000, { type: "fighter", health: 100 });
  arm("AIM-120D AMRAAM", 1);
  updatePlayerLock();
  assert.equal(lock.target, second);
  fireSelectedWeapon();
  tick(600, updatePlayerLock);
  assert.ok(!second.alive);

  const behind = unit("behind", player.x, player.y + 5000, { type: "fighter" });
  const missile = newMissile({
    name: "AIM-9X Sidewinder",
    x: player.x,
    y: player.y,
    vx: 0,
    vy: -20,
    lifespan: 600,
    damage: 100,
    target: behind,
    turnRate: 0.01,
  });
  projectiles.push(missile);
  tick(200);
  assert.ok(behind.alive && !projectiles.includes(missile));
});

test("a seeker and a radar lose a fighter that leaves their cone", () => {
  Object.assign(camera, { y: player.y - 4500 });
  for (const weapon of ["AIM-9X Sidewinder", "AIM-120D AMRAAM"]) {
    const fighter = unit(weapon, player.x + 300, player.y - 3000, { type: "fighter" });
    arm(weapon, 1);
    updatePlayerLock();
    assert.equal(lock.target, fighter, weapon);
    // Still in reach, but behind the wing.
    Object.assign(fighter, { x: player.x + 2000, y: player.y + 2000 });
    updatePlayerLock();
    assert.equal(lock.target, null, weapon);
    fighter.alive = false;
  }
});

test("FIRE shows for a JAGM only where it hits", () => {
  for (const [miles, off, isInReach] of [
    [1, 0, true],
    [1, 25, false],
    [1.8, 25, true],
  ] as const) {
    const way = miles * PIXELS_PER_MILE;
    const [east, north] = [way * Math.sin(off * DEGREE), way * Math.cos(off * DEGREE)];
    const tank = unit(`${miles} ${off}`, player.x + centre + east, player.y + centre - north);
    arm("AGM-179 JAGM", 1);
    updatePlayerLock();
    assert.deepEqual([lock.target, lock.isReady], [tank, isInReach]);
    fireSelectedWeapon();
    tick(300);
    assert.equal(tank.alive, !isInReach);
    tank.alive = false;
  }
});

test("our radar missile follows its target only while the radar holds it", () => {
  for (const isHeld of [true, false]) {
    const fighter = unit(`held ${isHeld}`, player.x, player.y - 8000, { type: "fighter", health: 100 });
    arm("AIM-120D AMRAAM", 1);
    updatePlayerLock();
    fireSelectedWeapon();
    if (!isHeld) arm("25MM CANNON");
    tick(600, () => {
      fighter.x += 5;
      updatePlayerLock();
    });
    assert.equal(fighter.alive, !isHeld);
    fighter.alive = false;
  }
});

test("a surface-to-air missile is not a miss because it leaves pointing north", () => {
  const site = unit("site", player.x, player.y - 6000, { type: "sam" });
  const missile = newMissile({
    name: "SAM-MISSLE",
    x: site.x,
    y: site.y,
    isEnemy: true,
    vx: 0,
    vy: -20,
    lifespan: 600,
    damage: 40,
    target: player,
    turnRate: 0.04,
    origin: site,
  });
  projectiles.push(missile);
  tick(600);
  assert.equal(player.health, 70, "Ensign's missiles take 30");
});

test("a round may miss a jet on its afterburner, and none does once that is switched off", () => {
  setChance({ next: () => 0.2 });
  for (const isAfterburning of [true, false]) {
    Object.assign(player, { health: 100, isAfterburning, afterburnerIntensity: 0.9 });
    const muzzle = { x: player.x + centre, y: player.y + centre - 100 };
    projectiles.push({ ...newRound("enemy-bullet", muzzle), vy: 25, lifespan: 20 });
    tick(20);
    assert.equal(player.health === 100, isAfterburning);
  }
});

test("locks: the emitter in the cone, the compound near the nose, the bomb's box and its range", () => {
  const ahead = unit("ahead", player.x + centre, player.y - 15_000, { type: "sam" });
  unit("aside", player.x + 9000, player.y - 9000, { type: "sam" });
  arm("AGM-88 HARM", 1);
  updatePlayerLock();
  assert.equal(lock.target, ahead);
  arm("GBU-12 Paveway II", 1);
  updatePlayerLock();
  assert.equal(lock.target, null);
  const tank = unit("tank", player.x + centre, player.y - 1500);
  updatePlayerLock();
  assert.deepEqual([lock.target, lock.isReady], [tank, false]);
  tank.y = player.y - 800;
  updatePlayerLock();
  assert.ok(lock.isReady);
  const house = unit("house", player.x + centre, player.y - 1500, { type: "tst" });
  updatePlayerLock();
  assert.equal(lock.target, house, "the tasking's house comes before a tank in its town");
  house.y = player.y - 2000;
  updatePlayerLock();
  assert.equal(lock.target, tank);
  setGameRunning(false);
  updatePlayerLock();
  assert.equal(lock.target, null, "no lock sounds on the laptop");
  assert.deepEqual([gbuRange("Small Diameter Bomb", 16), gbuRange("GBU-12 Paveway II", 0)], [1200, 1000]);
  assert.deepEqual([2000, 200].map(gbuFallTicks), [240, 60]);
});

test("the wingman fires by the same rules from her own racks, and gets the credit", () => {
  Object.assign(wingman, { x: player.x + 8000, y: player.y, heading: 90, speed: 10 });
  Object.assign(wingman, { weapons: { "AGM-179 JAGM": 1 }, cannon: 30 });
  const truck = unit("truck", wingman.x + 2500, wingman.y);
  assert.equal(fireWeapon(wingmanShooter, "AGM-179 JAGM"), null, "without a lock");
  findLock(wingmanShooter, "AGM-179 JAGM");
  assert.equal(wingmanShooter.lock.target, truck, "her own eyes find it");
  findLock(wingmanShooter, null);
  lockOn(wingmanShooter, "AGM-179 JAGM", truck);
  assert.equal(fireWeapon(wingmanShooter, "AGM-179 JAGM")?.fromWingman, true);
  assert.equal(wingman.weapons["AGM-179 JAGM"], 0);
  tick(200);
  assert.ok(!truck.alive && killer === "wing");

  const jeep = unit("jeep", wingman.x + 700, wingman.y + 60, { health: 6 });
  wingmanShooter.aim = bodyOf(jeep);
  tick(60, () => fireWeapon(wingmanShooter, "25MM CANNON"));
  assert.ok(!jeep.alive && wingman.cannon === 10);
});
