import assert from "node:assert/strict";
import test from "node:test";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import type { Island } from "../../core/world/island.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { remnantHints } from "./remnant-hints.js";

test("hints show when under 15% of a sector's targets live, near them and always in the same place", () => {
  Object.assign(gameState, newGameState(), { sectorsCleared: [] });
  const units = Array.from({ length: 20 }, (_, i) => {
    const unit: Partial<LandUnit> = { id: `KEY-jeep-${i}`, x: i * 1000, y: 0, alive: i < 3 };
    return unit as LandUnit;
  });
  const none = { samSites: [], seaTargets: [], airTargets: [], structures: [] };
  const sector = { name: "KEY", groundTargets: units, ...none } as Partial<Island> as Island;
  assert.deepEqual(remnantHints(sector), []);
  units[2].alive = false;
  const [hint, ...others] = remnantHints(sector);
  assert.equal(others.length, 0);
  assert.ok(Math.hypot(hint.x - 500, hint.y) <= 1000);
  assert.deepEqual(remnantHints(sector), [hint]);
  units[1].x = 50_000;
  assert.equal(remnantHints(sector).length, 2);
  gameState.sectorsCleared = ["KEY"];
  assert.deepEqual(remnantHints(sector), []);
});
