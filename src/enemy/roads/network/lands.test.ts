/*
 * Plays a campaign's start without a screen and checks that whoseLand gives each sea island's
 * ground units that very island object.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import {
  bootWithoutScreen,
  startCampaign,
  startSortie,
} from "../../../../tools/without-screen/game-in-node.js";
import { theaterManager, whoseLand } from "../../../theatre/index.js";

test("a sea island off the mainland keeps its units, though a sector's cell reaches out over it", async () => {
  await bootWithoutScreen();
  await startCampaign("harbour", "lieutenant");
  startSortie();
  const seaIslands = theaterManager.islands.filter(({ landmass }) => !landmass);
  // With no sea island the loops below would check nothing and the test would still pass.
  assert.ok(seaIslands.length > 0);
  for (const island of seaIslands)
    for (const unit of island.groundTargets) assert.equal(whoseLand(unit), island);
});
