/** The air war flown without a screen: a scramble from the alarm to the shelter, its save, and missiles beaten. */

import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import type { Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import type { Island } from "../../src/core/world/island.js";
import { worldTargets } from "../../src/core/world/world-lists.js";
import type { CompoundPart, EnemyFighter } from "../../src/core/world/world-target.js";
import { fightersSave } from "../../src/enemy/index.js";
import { saveProgress } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { islandFighters } from "../../src/theatre/sector-targets.js";
import { killTarget } from "../../src/weapons/index.js";
import { bootWithoutScreen, flyOneTick, putInFlight, startCampaign, startSortie } from "./game-in-node.js";

beforeEach(bootWithoutScreen);

const MINUTE = 60;

/** The jet goes round in circles over a place, and nothing brings it down. */
function loiter(seconds: number, eachTick = (): void => {}): void {
  for (let tick = 0; tick < 60 * seconds; tick++) {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    player.heading = (player.heading + 0.5) % 360;
    flyOneTick();
    eachTick();
  }
}

const isShelters = ({ type }: { type: string }): boolean => type === "airfield_shelters";
const sheltersOf = (island: Island): CompoundPart[] =>
  island.structures.filter(isShelters).flatMap(({ parts }) => parts.filter(({ part }) => part === "has"));

/** A sector whose shelters hold the most fighters. */
function strongestSector(): Island {
  const { islands } = theaterManager;
  return islands.reduce((a, b) => (islandFighters(b).length > islandFighters(a).length ? b : a));
}

/** A sortie without the wingman, who would do the player's work. */
function flyAlone(): { sector: Island; station: Point } {
  startSortie();
  Object.assign(wingman, { active: false, pending: false });
  const sector = strongestSector();
  return { sector, station: sector.structures.find(({ type }) => type === "radar_station")! };
}

const allFighters = (): EnemyFighter[] => theaterManager.islands.flatMap(islandFighters);
const alive = (): string[] =>
  allFighters()
    .filter((fighter) => fighter.alive)
    .map(({ id }) => id)
    .sort();

test("the radar station wakes the shelters: a pair takes off, fights, comes home and waits for the next alarm", async () => {
  await startCampaign("harbour", "ensign");
  const { sector, station } = flyAlone();
  const before = alive();
  putInFlight(station.x, station.y);
  loiter(6);
  const pair = worldTargets.filter(
    (target): target is EnemyFighter => "ground" in target && Boolean(target.ground),
  );
  assert.equal(pair.length, 2, "five seconds after the radar saw the jet");
  loiter(60);
  assert.ok(pair.every(({ ground, isEngaging }) => !ground && isEngaging));

  // The jet leaves; ten minutes after their start the two go home, and the next sortie finds them in a line.
  putInFlight(sector.x + 90_000, sector.y);
  loiter(16 * MINUTE);
  const lines = sheltersOf(sector).flatMap(({ fighter, queue = [] }) => [fighter, ...queue]);
  assert.ok(pair.every((fighter) => lines.includes(fighter) && !worldTargets.includes(fighter)));
  assert.deepEqual(alive(), before);
});

test("a save finds every fighter where he was: none is lost, doubled or revived", async () => {
  await startCampaign("harbour", "ensign");
  const { sector, station } = flyAlone();
  putInFlight(station.x, station.y);
  loiter(5 * MINUTE + 20);
  const inAir = sector.airTargets.filter((fighter) => fighter.alive && !fighter.ground);
  killTarget(inAir[0]);
  // One shelter falls with its line; a fighter who has flown out of it lives on.
  const shelter = sheltersOf(sector).find(({ fighter }) => fighter?.alive)!;
  const buried = [shelter.fighter, ...(shelter.queue ?? [])];
  killTarget(shelter);
  assert.ok(buried.every((fighter) => !fighter?.alive));
  const living = alive();
  const places = fightersSave(theaterManager.islands);
  saveProgress();

  const [{ saves }] = listCampaigns();
  await resumeCampaign(saves[0], "ensign");
  const ids = allFighters().map(({ id }) => id);
  assert.equal(new Set(ids).size, ids.length, "nobody is doubled");
  assert.deepEqual(alive(), living);
  assert.deepEqual(fightersSave(theaterManager.islands), places);
});

test("what a save says of fighters is believed only where it is possible", async () => {
  await startCampaign("harbour", "ensign");
  const [a, b, c, d] = alive();
  const places = fightersSave(theaterManager.islands);
  const { name } = theaterManager.islands[0];
  const flying = { s: "air", isl: name, x: 1000, y: 2000, h: 90, left: null, home: null, ap: null };
  const fighters = {
    [a]: { ...flying, x: Number.NaN },
    [b]: { ...flying, isl: "NOWHERE" },
    [c]: { s: "shelter", isl: name, part: "no such shelter", i: 0 },
    [d]: flying,
    ghost: flying,
    ...Object.fromEntries([["nothing", null]]),
  };
  saveProgress();
  const [newest] = listCampaigns()[0].saves;
  newest.data.fighters = fighters;
  await resumeCampaign(newest, "ensign");
  const now = fightersSave(theaterManager.islands);
  assert.deepEqual([now[a], now[b], now[c]], [places[a], places[b], places[c]]);
  assert.deepEqual([now[d].s, Object.keys(now).length], ["air", Object.keys(places).length]);
});
