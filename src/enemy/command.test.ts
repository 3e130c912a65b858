import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { gameState } from "../core/campaign/game-state.js";
import type { Point } from "../core/geometry.js";
import { passWarTime, warTime } from "../core/time/clock.js";
import type { Island } from "../core/world/island.js";
import { newTarget } from "../core/world/new-target.js";
import { worldTargets } from "../core/world/world-lists.js";
import type { Compound, EnemyFighter, LandUnit, Vessel } from "../core/world/world-target.js";
import type { MountainWall } from "../landscape/landform/landform.js";
import { theaterManager } from "../theatre/index.js";
import { setLandform } from "../world/index.js";
import { setLandShapes } from "../world/land-queries.js";
import { onKill, reportDetection } from "./command.js";
import { arrive } from "./roads/orders/order-states.js";
import { routeUnit, updateRoutePlanner } from "./roads/routes/route-planner.js";
import { vesselsTick } from "./sea/hulls.js";

const passSeconds = (seconds: number): void => {
  passWarTime(seconds * 1000);
};

const MILE = 1000;
const MIDDLE = 100 * MILE;

function add<Target>(type: string, dx: number, dy = 0, more: object = {}): Target {
  const state = { health: 50, maxHealth: 50, alive: true, preDestroyed: false, detection: 0 };
  const place = { x: MIDDLE + dx * MILE, y: MIDDLE + dy * MILE };
  const target = newTarget({
    id: `${type}-${worldTargets.length}`,
    type,
    ...place,
    ...state,
    ...more,
  } as never);
  worldTargets.push(target);
  return target as Target;
}

function addUnit(dx: number, dy = 0, more: Partial<LandUnit> = {}): LandUnit {
  const unit = add<LandUnit>("ground", dx, dy, { vehicle: "gun_truck", ...more });
  island.groundTargets.push(unit);
  return unit;
}

let island: Island;

/** One island of 60 miles a side, the sea around it. */
beforeEach(() => {
  passSeconds(1000);
  worldTargets.length = 0;
  gameState.roadNet = 1;
  const corners: Point[] = [-1, 1, 1, -1].map((side, i) => ({
    x: MIDDLE + side * 30 * MILE,
    y: MIDDLE + (i < 2 ? -30 : 30) * MILE,
  }));
  const lists = { airports: [], groundTargets: [], samSites: [], structures: [] };
  const land = {
    name: "KEY",
    x: MIDDLE,
    y: MIDDLE,
    size: 60 * MILE,
    points: corners,
    cell: null,
    landmass: null,
  };
  island = { ...land, ...lists } as unknown as Island;
  theaterManager.islands = [island];
  theaterManager.landmass = null;
  setLandShapes([island]);
});

test("a shot on land brings the free units within 10 miles, once in 20 s for the same spot", () => {
  const shooter = add<LandUnit>("sam", 0);
  const near = addUnit(9.9);
  const others = {
    far: addUnit(10.1),
    fighting: addUnit(5, 0, { fighting: true }),
    retreating: addUnit(5, 1, { retreat: true }),
    crane: addUnit(5, 2, { vehicle: "crane" }),
    dead: addUnit(5, 3, { alive: false }),
    tasking: addUnit(5, 4, { mission: true }),
  };
  reportDetection(shooter);
  assert.ok(
    near.pendingGoal && Math.hypot(near.pendingGoal.x - shooter.x, near.pendingGoal.y - shooter.y) < 500,
  );
  for (const [who, unit] of Object.entries(others)) assert.ok(!unit.pendingGoal, who);
  const late = addUnit(3);
  passSeconds(19);
  reportDetection(shooter);
  reportDetection(add<LandUnit>("sam", 0.1));
  assert.ok(!late.pendingGoal, "the spot has been answered");
  passSeconds(2);
  reportDetection(shooter);
  assert.ok(late.pendingGoal);
});

test("whoever is on his way to a caller, or stands by there, gets no new order by its next shots", () => {
  const shooter = add<LandUnit>("sam", 0);
  const unit = addUnit(5);
  reportDetection(shooter);
  for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
  const { route } = unit;
  assert.ok(route);
  passSeconds(21);
  reportDetection(shooter);
  assert.ok(!unit.pendingGoal && unit.route === route);
  assert.equal(unit.answer?.at, warTime(), "it hears that the report is fresh");
  arrive(unit);
  passSeconds(21);
  reportDetection(shooter);
  assert.ok(!unit.pendingGoal && unit.holding);
  passSeconds(21);
  reportDetection(add<LandUnit>("sam", 4));
  assert.ok(unit.pendingGoal, "a call from elsewhere is a new order");
});

test("where several guns fire, a unit drives on to the nearest of them instead of turning round at each call", () => {
  const unit = addUnit(5);
  reportDetection(add<LandUnit>("sam", 0));
  for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
  const { route } = unit;
  assert.ok(route);
  passSeconds(1);
  reportDetection(add<LandUnit>("sam", 5, 8));
  assert.ok(!unit.pendingGoal && unit.route === route);
  passSeconds(1);
  reportDetection(add<LandUnit>("sam", 5, -2));
  assert.ok(unit.pendingGoal);
});

test("whoever stands by at a gun that still fires leaves it only for a nearer one, or once it is silent", () => {
  const shooter = add<LandUnit>("sam", 0);
  const farther = add<LandUnit>("sam", 6);
  const unit = addUnit(1);
  reportDetection(shooter);
  for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
  Object.assign(unit, unit.goal);
  arrive(unit);
  for (let shots = 0; shots < 4; shots++) {
    passSeconds(21);
    reportDetection(shooter);
    passSeconds(1);
    reportDetection(farther);
    assert.ok(!unit.pendingGoal && unit.holding);
  }
  passSeconds(61);
  reportDetection(farther);
  assert.ok(unit.pendingGoal);
});

test("no road leads over the mountain wall: whoever stands behind it isn't called, and nobody drives across", () => {
  const sideAt = ({ x }: Point): number => Math.sign(x - MIDDLE - 2 * MILE);
  setLandform({ kind: "wall", sideAt } as MountainWall);
  try {
    const near = addUnit(-9);
    const behind = addUnit(3);
    const shooter = add<LandUnit>("sam", 0);
    reportDetection(shooter);
    assert.ok(near.pendingGoal && near.answer);
    assert.ok(!behind.pendingGoal && !behind.answer);
    routeUnit(behind, shooter.x, shooter.y);
    for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
    assert.ok(near.route && !behind.route);
  } finally {
    setLandform(null);
  }
});

test("a retreating unit that is cut off from its refuge heeds calls again", () => {
  const unit = addUnit(5, 0, { retreat: true });
  routeUnit(unit, MIDDLE + 200 * MILE, MIDDLE);
  for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
  assert.ok(unit.pendingGoal && !unit.route);
  const shooter = add<LandUnit>("sam", 0);
  reportDetection(shooter);
  assert.ok(Math.hypot(unit.pendingGoal.x - shooter.x, unit.pendingGoal.y - shooter.y) < 500);
});

test("a shot at sea brings the hulls on the same water, and nobody by road", () => {
  const shooter = add<Vessel>("ship", 40);
  const hulls = {
    near: add<Vessel>("boat", 45),
    far: add<Vessel>("boat", 51),
    lake: add<Vessel>("boat", 41, 0, { lake: true }),
    busy: add<Vessel>("boat", 42, 0, { onTask: true }),
  };
  const unit = addUnit(29);
  vesselsTick();
  reportDetection(shooter);
  assert.ok(Math.hypot(hulls.near.seaGoal!.x - shooter.x, hulls.near.seaGoal!.y - shooter.y) < 425);
  assert.ok(!hulls.far.seaGoal && !hulls.lake.seaGoal && !hulls.busy.seaGoal && !unit.pendingGoal);
});

test("the two nearest free fighters are called, and nobody again for two minutes", () => {
  const jets = [30, 20, 10].map((dx) => add<EnemyFighter>("fighter", dx, 0));
  const busy = add<EnemyFighter>("fighter", 1, 0, { isEngaging: true });
  const called = (): boolean[] => [...jets, busy].map(({ vector }) => Boolean(vector));
  reportDetection(add<LandUnit>("sam", 0));
  assert.deepEqual(called(), [false, true, true, false]);
  for (const jet of jets) jet.vector = null;
  passSeconds(119);
  reportDetection(add<LandUnit>("sam", 5));
  assert.deepEqual(called(), [false, false, false, false]);
  passSeconds(2);
  reportDetection(add<LandUnit>("sam", 10));
  assert.deepEqual(called(), [false, true, true, false]);
});

test("units gather on all four sides of a lost compound, each to a spot of its own", () => {
  const compound = add<Compound>("supply_depot", 0, 0, { compound: true, alive: false });
  // On one side another one takes up the nearest ground.
  add<Compound>("supply_depot", 0, -1.3, { compound: true, clearR: 600 });
  const units = Array.from({ length: 9 }, (_, i) => addUnit(2 + i, i));
  onKill(add("part", 0, 0, { compound, alive: false }));
  const goals = units.map(({ pendingGoal }) => pendingGoal!);
  const sides = goals.map(({ x, y }) => {
    const turns = Math.atan2(y - compound.y, x - compound.x) / (Math.PI / 2);
    return Math.round(turns + 4) % 4;
  });
  for (const side of [0, 1, 2, 3]) assert.ok(sides.filter((other) => other === side).length <= 3);
  for (const goal of goals)
    assert.ok(goals.every((other) => other === goal || Math.hypot(other.x - goal.x, other.y - goal.y) > 40));
  for (const unit of units) unit.pendingGoal = null;
  onKill(add("part", 0, 0, { compound, alive: false }));
  assert.ok(
    units.every(({ pendingGoal }) => !pendingGoal),
    "its loss is answered once",
  );
});
