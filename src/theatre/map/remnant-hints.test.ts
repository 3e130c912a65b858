import assert from "node:assert/strict";
import test from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import type { Island } from "../../core/world/island.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { sectorTargets } from "../sector-targets.js";
import { remnantHints } from "./remnant-hints.js";
import { mapSites } from "./sites.js";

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

test("before a city stands, what will be in it is looked for there", () => {
  loadGameData();
  const waiting = newTheatre("interior", "soak7").islands.flatMap((island) => {
    const [headquarters] = mapSites(island).filter(({ icon }) => icon === "city_hq");
    return island.structures
      .filter(({ unplaced }) => unplaced)
      .map((left) => ({ island, left, headquarters }));
  });
  assert.deepEqual([...new Set(waiting.map(({ left }) => left.type))].sort(), ["city_hq", "drone_factory"]);
  for (const { island, left, headquarters } of waiting) {
    for (const target of sectorTargets(island)) target.alive = false;
    left.parts[0].alive = true;
    const hints = remnantHints(island);
    assert.equal(hints.length, 1, left.id);
    assert.ok(Math.hypot(hints[0].x - headquarters.x, hints[0].y - headquarters.y) <= 1000, left.id);
  }
});
