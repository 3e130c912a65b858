/** What a load makes of a sector that is won: its field is open, and only those are dead who fell there. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { worldAirports } from "../../src/core/world/world-lists.js";
import type { LandUnit } from "../../src/core/world/world-target.js";
import { checkSector } from "../../src/enemy/roads/orders/sector-handover.js";
import { saveProgress } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { islandNamed, theaterManager } from "../../src/theatre/index.js";
import { sectorTargets } from "../../src/theatre/sector-targets.js";
import { killTarget } from "../../src/weapons/index.js";
import { bootWithoutScreen, startCampaign, startSortie } from "./game-in-node.js";

/** Puts units on a spot of another sector, as if they had driven there. */
function driveTo(units: readonly LandUnit[], place: LandUnit): void {
  units.forEach((unit, i) => {
    Object.assign(unit, { x: place.x + 70 * (i + 1), y: place.y, moved: true });
    checkSector(unit);
  });
}

const livingUnits = (): string[] =>
  theaterManager.islands
    .flatMap(({ groundTargets }) => groundTargets.filter(({ alive }) => alive))
    .map(({ id }) => id)
    .sort();
const places = (): string[] =>
  theaterManager.islands
    .flatMap(({ name, groundTargets }) =>
      groundTargets.filter(({ moved }) => moved).map((unit) => [name, unit] as const),
    )
    .map(([name, { id, x, y }]) => `${id} in ${name} at ${Math.round(x)},${Math.round(y)}`)
    .sort();
const openFields = (): string[] =>
  worldAirports.filter(({ landingEnabled }) => landingEnabled).map(({ id }) => id);

test("whoever drove out of a sector before it fell lives on, and whoever drives in later closes no field", async () => {
  await bootWithoutScreen();
  await startCampaign("soak", "ace");
  startSortie();
  const [won, other] = ["SIERRA BASIN", "GALE DOWNS"].map((name) => islandNamed(name)!);
  const [camp] = other.groundTargets;
  // The difficulty's extra units are among those who leave.
  const leaving = won.groundTargets.filter(({ id }, i) => i < 2 || id.includes("-x")).slice(0, 4);
  assert.ok(leaving.some(({ id }) => id.includes("-x")));
  const [ruin] = won.groundTargets.filter((unit) => !leaving.includes(unit));
  driveTo(leaving, camp);
  sectorTargets(won).forEach(killTarget);
  const field = won.airports.find(({ closed }) => !closed)!.id;
  assert.ok(openFields().includes(field));
  driveTo(other.groundTargets.filter((unit) => !leaving.includes(unit)).slice(1, 3), ruin);

  const [living, open, moved] = [livingUnits(), openFields(), places()];
  assert.ok(leaving.every(({ id }) => living.includes(id)) && open.includes(field));
  saveProgress();
  const [{ saves }] = listCampaigns();
  // Meanwhile another campaign is played, with an island where these two stand.
  await startCampaign("soak", "ensign");
  await resumeCampaign(saves[0], "ace");
  assert.deepEqual(livingUnits(), living);
  assert.deepEqual(openFields(), open);
  assert.deepEqual(places(), moved);
});
