import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { audio } from "../../audio/index.js";
import { setChance } from "../../core/chance.js";
import { away, headingDiff } from "../../core/geometry.js";
import { player, resetPlayerState } from "../../core/jet/player.js";
import { setGameRunning } from "../../core/run-flags.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import { tanker } from "../../core/sortie/tanker.js";
import { wingman } from "../../core/sortie/wingman.js";
import { passWarTime } from "../../core/time/clock.js";
import { newTarget } from "../../core/world/new-target.js";
import { projectiles, worldTargets } from "../../core/world/world-lists.js";
import type { EnemyFighter, GroundRun } from "../../core/world/world-target.js";
import { updateFighter } from "./fighter.js";

const MILE = 1000;
const JET = 100_000;

/** So many miles north of the jet. */
function fighter(miles: number, heading: number, more: Partial<EnemyFighter> = {}): EnemyFighter {
  const state = { health: 100, maxHealth: 100, alive: true, preDestroyed: false, detection: 0 };
  const circle = { islandCenterX: JET, islandCenterY: JET - 60 * MILE, patrolRadius: 3000 };
  const made: EnemyFighter = newTarget({
    id: `fighter-${worldTargets.length}`,
    type: "fighter",
    x: JET,
    y: JET - miles * MILE,
    heading,
    ...state,
    ...circle,
    ...more,
  });
  worldTargets.push(made);
  return made;
}

function fly(it: EnemyFighter, ticks: number, eachTick = (): void => {}): void {
  for (let i = 0; i < ticks; i++) {
    passWarTime(1000 / 60);
    eachTick();
    updateFighter(it);
  }
}

beforeEach(() => {
  passWarTime(1e6);
  setGameRunning(true);
  setChance({ next: () => 0.5 });
  worldTargets.length = projectiles.length = 0;
  resetPlayerState();
  Object.assign(player, { x: JET, y: JET, isTakingOff: false });
  Object.assign(wingman, { active: false, landing: null });
});

const names = (): string[] => projectiles.map(({ name }) => name);

test("a fighter attacks what it sees ahead and fires in range, an interceptor from farther", (t) => {
  const warnings = t.mock.method(audio, "playOneShot", () => {});
  const blind = fighter(9, 0);
  fly(blind, 1);
  assert.ok(!blind.isEngaging, "nobody has eyes behind him");
  for (const order of [{ sortieLeft: 600 }, { vector: { x: JET, y: JET, until: Infinity } }]) {
    const sent = fighter(9, 0, order);
    fly(sent, 1);
    assert.ok(sent.isEngaging, `whoever was sent looks all round: ${Object.keys(order)}`);
  }
  const near = fighter(6, 180);
  fly(near, 60);
  assert.deepEqual([near.isEngaging, names()], [true, ["AA-MISSILE"]]);
  const far = fighter(13, 180, { fast: true });
  fly(far, 120);
  assert.equal(projectiles.length, 1, "its radar locks on for three seconds first");
  fly(far, 120);
  assert.deepEqual(names(), ["AA-MISSILE", "AA-RADAR"]);
  assert.equal(warnings.mock.callCount(), 2, "one for each missile");
});

test("an interceptor's missile leaves within 14 miles, and its radar holds nobody who flies away as fast", () => {
  const far = fighter(15, 180, { fast: true });
  const keepOff = (): void => {
    player.y = far.y + 15 * MILE;
  };
  Object.assign(player, { heading: 180, currentSpeed: 12 });
  fly(far, 60, keepOff);
  const near = fighter(0, 180, { y: player.y - 5 * MILE });
  fly(near, 1);
  assert.deepEqual(names(), ["AA-MISSILE"], "another one's turn");
  player.currentSpeed = 0;
  fly(far, 300, keepOff);
  assert.equal(projectiles.length, 1, "the jet got away after the lock");
  fly(far, 300);
  assert.deepEqual(names(), ["AA-MISSILE", "AA-RADAR"]);
});

test("a heat seeker leaves from far enough for an answer: one from ahead meets the jet sooner", () => {
  for (const [course, currentSpeed, miles, leaves] of [
    [0, 10, 4.2, true],
    [0, 10, 3.8, false],
    [180, 10, 2.2, true],
    [180, 10, 1.8, false],
    [180, 3.75, 3.8, false],
  ] as const) {
    Object.assign(player, { heading: course, currentSpeed });
    projectiles.length = 0;
    passWarTime(60_000);
    fly(fighter(miles, 180), 1);
    assert.equal(projectiles.length, Number(leaves), `${miles} miles, ${course}°, speed ${currentSpeed}`);
  }
});

test("several who find the jet in the same tick fire one after the other", () => {
  const [first, ...others] = [5, 6, 6.5].map((miles) => fighter(miles, 180));
  fly(first, 60, () => others.forEach(updateFighter));
  assert.deepEqual(names(), ["AA-MISSILE"]);
});

test("an interceptor gathers its speed evenly, from the runway into flight", () => {
  const at = { x: JET, y: JET - 60 * MILE };
  const ground: GroundRun = { phase: "roll", path: [], i: 0, v: 0, k: 0, rwHeading: 0, gx: at.x, gy: at.y };
  const climbing = fighter(60, 0, { fast: true, ground });
  let flown = 0;
  fly(climbing, 600, () => {
    const step = Math.hypot(climbing.x - climbing.prevX, climbing.y - climbing.prevY);
    assert.ok(Math.abs(step - flown) < 1, `from ${flown} to ${step}`);
    flown = step;
  });
  assert.equal(climbing.ground, null);
});

test("two who attack together leave their prey time to answer one missile before the next", () => {
  const [first, second] = [7.5, 7.6].map((miles) => fighter(miles, 180));
  let gap = 0;
  fly(first, 1800, () => {
    updateFighter(second);
    if (projectiles.length === 1) gap++;
  });
  assert.ok(projectiles.length > 1 && gap > 500, `${projectiles.length} missiles, ${gap} ticks apart`);
});

test("nobody hunts a jet that takes off or lands", () => {
  for (const phase of ["isTakingOff", "isClimbing", "isLanding"] as const) {
    player[phase] = true;
    const hunter = fighter(6, 180);
    fly(hunter, 60);
    assert.deepEqual([hunter.quarry, projectiles.length], [null, 0]);
    player[phase] = false;
  }
});

test("a fighter keeps its quarry until another one is clearly nearer", () => {
  const hunter = fighter(10, 180);
  fly(hunter, 1);
  Object.assign(wingman, { active: true, x: JET, y: hunter.y + 8.5 * MILE });
  fly(hunter, 1);
  assert.equal(hunter.quarry, player);
  wingman.y = hunter.y + 7.5 * MILE;
  fly(hunter, 1);
  assert.equal(hunter.quarry, wingman);
});

test("attacked from ahead a fighter turns all the way round before it weaves, and fires nothing meanwhile", () => {
  const hunted = fighter(6, 180);
  const missile = newMissile({
    name: "AIM-120D AMRAAM",
    x: JET,
    y: JET,
    vx: 0,
    vy: -20,
    target: hunted,
    turnRate: 0.05,
    lifespan: 600,
    damage: 100,
  });
  projectiles.push(missile);
  fly(hunted, 1);
  const side = hunted.evade?.side;
  let turned = 0;
  while (headingDiff(hunted.heading, 0) > 80 && turned++ < 300) fly(hunted, 1);
  assert.ok(turned < 200 && hunted.evade?.side === side, "it never wavers on the way round");
  const sides = new Set<unknown>();
  fly(hunted, 200, () => sides.add(hunted.evade?.side));
  assert.equal(sides.size, 2);
  assert.ok(hunted.ab > 0.9 && projectiles.length === 1);
  missile.target = null;
  fly(hunted, 1);
  assert.equal(hunted.evade, null);
});

test("a raider goes for the tanker whoever is nearer, and flies past it", () => {
  const [x, y] = [JET + 20 * MILE, JET - 6 * MILE];
  Object.assign(tanker, { active: true, lost: false, x, y, prevX: x, prevY: y });
  const raider = fighter(6, 90, { raid: true });
  let least = Infinity;
  fly(raider, 3600, () => {
    least = Math.min(least, away(raider, tanker));
  });
  tanker.active = false;
  assert.ok(raider.x > JET + 12 * MILE);
  assert.ok(least > 300, `${least}`);
  assert.ok(projectiles.some((shot) => shot.type === "missile" && shot.target === tanker));
});
