/** The land answers a strike: columns drive to it over the bridges, and look for another way when one is dropped. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import type { Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import type { Island } from "../../src/core/world/island.js";
import { worldTargets } from "../../src/core/world/world-lists.js";
import type { BridgeTarget, LandUnit } from "../../src/core/world/world-target.js";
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
