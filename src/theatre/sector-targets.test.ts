/*
 * Builds islands whose only target is one live enemy, for each pair of type and list, and checks
 * that `holdsOut` turns from true to false when that enemy dies.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import type { Island } from "../core/world/island.js";
import { newTarget } from "../core/world/new-target.js";
import { COMPOUND_KINDS } from "../core/world/target-kinds.js";
import type { TargetType } from "../core/world/world-target.js";
import { holdsOut } from "./sector-targets.js";

const LISTS = ["groundTargets", "samSites", "seaTargets", "airTargets", "structures"] as const;

/** Whoever is left of a sector, and in which of its lists. */
const LAST_ONES: readonly [TargetType, (typeof LISTS)[number]][] = [
  ["ground", "groundTargets"],
  ["sam", "samSites"],
  ["ship", "seaTargets"],
  ["boat", "seaTargets"],
  ["fighter", "airTargets"],
  ...(Object.keys(COMPOUND_KINDS) as TargetType[]).map((type) => [type, "structures"] as const),
] as [TargetType, (typeof LISTS)[number]][];

test("a sector holds out until the last enemy of every kind is gone", () => {
  for (const [type, list] of LAST_ONES) {
    // The cast keeps `alive` from being typed as the literal true, as it is set to false below.
    const last = newTarget({ id: type, type, alive: true as boolean });
    const island = Object.fromEntries(LISTS.map((name) => [name, name === list ? [last] : []]));
    assert.equal(holdsOut(island as unknown as Island), true, type);
    // The list holds this same object, so the island need not be built again.
    last.alive = false;
    assert.equal(holdsOut(island as unknown as Island), false, type);
  }
});
