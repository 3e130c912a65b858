/** The land answers a strike: columns drive to it over the bridges, and look for another way when one is dropped. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { angleBetween, type Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import type { Island } from "../../src/core/world/island.js";
import { worldTargets } from "../../src/core/world/world-lists.js";
import type { BridgeTarget, LandUnit } from "../../src/core/world/world-target.js";
import { sendTo } from "../../src/enemy/index.js";
import { roadAt } from "../../src/enemy/roads/network/nearest-road.js";
import { saveGame } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../src/streaming/index.js";
import { theaterManager } from "../../src/theatre/index.js";
import { killTarget } from "../../src/weapons/index.js";
import { landAt } from "../../src/world/index.js";
import { bootWithoutScreen, flyOneTick, putInFlight, startCampaign, startSortie } from "./game-in-node.js";

const MINUTE = 3600;
/** A bridge and its entry on a route lie this near each other, world units. */
const SAME_BRIDGE = 150;

const HALF_BRIDGE = 250;
const COLUMN = 5;

const bridges = (): BridgeTarget[] =>
  worldTargets.filter(({ type, alive }) => type === "bridge" && alive) as BridgeTarget[];
const isAt = (a: Readonly<Point>, b: Readonly<Point>, reach: number): boolean =>
  Math.abs(a.x - b.x) < reach && Math.abs(a.y - b.y) < reach;
const columns = (): LandUnit[] => (worldTargets as LandUnit[]).filter((unit) => unit.alive && unit.route);
const drivingOver = (bridge: Readonly<Point>): LandUnit[] =>
  columns().filter(({ route }) =>
    route!.bridges.some((entry) => entry.i >= route!.i && isAt(entry, bridge, SAME_BRIDGE)),
  );

/** The jet keeps out of the column's sight, above the sea. */
function flyOn(ticks: number, until: () => boolean = () => false): boolean {
  for (let tick = 0; tick < ticks; tick++) {
    Object.assign(player, { x: 0, y: 0, health: player.maxHealth, fuel: player.maxFuel });
    flyOneTick();
    if (until()) return true;
  }
  return false;
}

function buildLandRound(at: Point): void {
  putInFlight(at.x, at.y);
  while (!terrainReadyNear(at.x, at.y, 20_000)) updateTerrainBuilds(at, 1000);
}

/** Nobody drives through water: whoever isn't on land is on a bridge of his way, and that stands. */
function assertDry(): void {
  const fallen = worldTargets.filter(({ type, alive }) => type === "bridge" && !alive);
  for (const unit of columns()) {
    const isOnBridge = unit.route!.bridges.some(
      (entry) => isAt(unit, entry, HALF_BRIDGE) && !fallen.some((bridge) => isAt(entry, bridge, SAME_BRIDGE)),
    );
    assert.ok(isOnBridge || landAt(unit.x, unit.y), `${unit.id} drives in the water`);
  }
}

/** Vehicles nearer than this from middle to middle stand in each other, world units. */
const IN_EACH_OTHER = 20;

function assertApart(units: readonly LandUnit[]): void {
  for (const unit of units)
    for (const other of units)
      assert.ok(unit === other || !isAt(unit, other, IN_EACH_OTHER), `${unit.id} stands in ${other.id}`);
}

/** Brings down one compound after another, until a column is on its way over a bridge. */
function strikeUntilColumn({ structures }: Island): BridgeTarget {
  for (const { parts } of structures) {
    parts.filter(({ alive }) => alive).forEach(killTarget);
    flyOn(600);
    const crossed = bridges().filter((bridge) => drivingOver(bridge).length >= COLUMN);
    if (crossed.length > 0) return crossed[0];
  }
  throw new Error("no strike has brought a column over a bridge");
}

test("a strike brings a column over a bridge, the dropped bridge turns it round, and both outlive a save", async () => {
  await bootWithoutScreen();
  await startCampaign("a", "ace");
  startSortie();
  const [sector] = theaterManager.islands;
  buildLandRound(sector);
  const bridge = strikeUntilColumn(sector);
  const column = drivingOver(bridge);
  const isCrossing = (): boolean => column.some((unit) => isAt(unit, bridge, 60));
  assert.ok(flyOn(20 * MINUTE, isCrossing), "one of them drives over it");
  flyOn(5 * 60);
  assertDry();

  const still = drivingOver(bridge);
  assert.ok(still.length > 0);
  killTarget(bridge);
  // Between two sorties everybody gets half of his way behind him, but nobody crosses a river without a bridge.
  const before = still.filter(({ alive }) => alive).map((unit) => ({ unit, x: unit.x, y: unit.y }));
  startSortie();
  assert.ok(before.some(({ unit, x, y }) => !isAt(unit, { x, y }, 100)));
  // Sortie after sortie they come up to the gap, and there they queue.
  for (let sortie = 0; sortie < 8; sortie++) startSortie();
  assertApart(before.map(({ unit }) => unit));
  const isStopped = ({ unit }: { unit: LandUnit }): boolean => drivingOver(bridge).includes(unit);
  assert.ok(before.every(isStopped));
  assert.ok(
    flyOn(20 * MINUTE, () => (gameState.bridgesKnownDown?.length ?? 0) > 0),
    "somebody finds it down",
  );
  flyOn(10 * 60);
  assert.equal(drivingOver(bridge).length, 0, "nobody's way leads over it any more");
  assertDry();

  const goals = new Map(columns().map((unit) => [unit.id, { ...unit.goal! }]));
  assert.ok(goals.size > 0);
  saveGame();
  await resumeCampaign(listCampaigns()[0].saves[0], "ace");
  startSortie();
  buildLandRound(theaterManager.islands[0]);
  flyOn(60 * 60);
  const after = (worldTargets as LandUnit[]).filter(({ id }) => goals.has(id));
  assert.equal(after.length, goals.size);
  const onTheirWay = after.filter(({ id, goal, holding }) => isAt((goal ?? holding)!, goals.get(id)!, 2));
  assert.ok(onTheirWay.length >= 0.9 * goals.size, `${onTheirWay.length} of ${goals.size} know their goal`);
  assert.equal(drivingOver(bridge).length, 0);
  assertDry();
});

/** What a hull and its turret do in a tick at most, radians, and how far off the middle of its road it drives. */
const HULL_TURN = 0.061;
const TURRET_TURN = 0.021;
const OFF_ROAD = 15;
/** Of a stretch that leads over no road. */
const OFF_ROAD_PACE = 0.5;
/** World units a tick: the fastest there is, on a highway. */
const FASTEST = 2;

test("a column that is watched for a minute keeps to its road: nobody slides, jumps or swings his turret round", async () => {
  await bootWithoutScreen();
  await startCampaign("a", "ace");
  startSortie();
  const [sector] = theaterManager.islands;
  buildLandRound(sector);
  const units = sector.groundTargets.filter(({ alive, vehicle }) => alive && vehicle !== "crane");
  const away = ({ x, y }: LandUnit): number => Math.hypot(x - units[0].x, y - units[0].y);
  const byDistance = [...units].sort((a, b) => away(a) - away(b));
  const column = byDistance.slice(0, COLUMN);
  const far = byDistance[byDistance.length - 1];
  // Whoever fires at the jet would call them back.
  for (const unit of column) unit.onTask = true;
  sendTo(column, far.x, far.y);
  // Near enough for everybody to have his turn in each tick, and too far off to be fired at.
  const watch = (): void => {
    const { x, y } = column[0];
    Object.assign(player, { x: x + 5000, y, health: player.maxHealth, fuel: player.maxFuel });
    flyOneTick();
  };
  for (let tick = 0; tick < 2 * MINUTE; tick++) watch();
  let driven = 0;
  for (let tick = 0; tick < MINUTE; tick++) {
    const before = column.map(({ x, y, heading, turretRotation }) => ({ x, y, heading, turretRotation }));
    watch();
    column.forEach((unit, i) => {
      const { id, x, y, route } = unit;
      const was = before[i];
      const step = Math.hypot(x - was.x, y - was.y);
      if (!unit.alive || !route || step === 0) return;
      driven += step;
      assert.ok(step <= FASTEST, `${id} jumps by ${step}`);
      const turn = angleBetween(was.heading!, unit.heading!);
      assert.ok(Math.abs(turn) <= HULL_TURN, `${id}'s hull jumps round by ${turn}`);
      const turretTurn = angleBetween(was.turretRotation ?? 0, unit.turretRotation ?? 0);
      assert.ok(Math.abs(turretTurn) <= HULL_TURN + TURRET_TURN, `${id}'s turret jumps by ${turretTurn}`);
      const slide = angleBetween(unit.heading!, Math.atan2(y - was.y, x - was.x));
      assert.ok(Math.abs(slide) < Math.PI / 3, `${id} slides by ${slide}`);
      if (route.k[route.i] > OFF_ROAD_PACE) assert.ok(roadAt(unit, OFF_ROAD), `${id} has left the road`);
    });
  }
  assert.ok(driven > 4000, `they are on their way: ${driven}`);
});
