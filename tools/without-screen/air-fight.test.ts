/** Enemy fighters and the jet alone in the sky: they keep fighting, keep clear of each other, and fly no faster than they can. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import { away, bearingTo, type Point } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import type { Missile } from "../../src/core/sortie/projectile.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { newTarget } from "../../src/core/world/new-target.js";
import { projectiles, worldTargets } from "../../src/core/world/world-lists.js";
import type { EnemyFighter } from "../../src/core/world/world-target.js";
import { flyingDistance, peaksNear } from "../../src/flight/index.js";
import { landform } from "../../src/world/index.js";
import { bootWithoutScreen, flyOneTick, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { hold, letGo } from "./hands.js";

before(bootWithoutScreen);

const MILE = 1000;
const SECOND = 60;
/** Two fighters nearer than this are drawn into each other, world units. */
const TOUCHING = 130;
/** Far from everything. */
const SEA: Readonly<Point> = { x: 120_000, y: 120_000 };

/** Fighters (f) and interceptors (i), each a little farther from the jet than the one before, and from the next side. */
function meet(jet: Readonly<Point>, kinds: string, miles: number): EnemyFighter[] {
  startSortie();
  Object.assign(wingman, { active: false, pending: false });
  putInFlight(jet.x, jet.y);
  worldTargets.length = projectiles.length = 0;
  for (const [index, kind] of [...kinds].entries()) {
    const side = (index * Math.PI) / 12;
    const place = { ...jet };
    // Farther out where peaks stand.
    for (let distance = miles + index / 2; place.y === jet.y || peaksNear(place, 200); distance++) {
      place.x = jet.x + Math.sin(side) * distance * MILE;
      place.y = jet.y - Math.cos(side) * distance * MILE;
    }
    const circle = { islandCenterX: jet.x, islandCenterY: jet.y, patrolRadius: 3000 };
    const state = { health: 100, maxHealth: 100, alive: true, preDestroyed: false, detection: 0 };
    const id = `${kind}-${index}`;
    worldTargets.push(
      newTarget({ id, type: "fighter", heading: 180, fast: kind === "i", ...place, ...circle, ...state }),
    );
  }
  return worldTargets as EnemyFighter[];
}

/** The jet goes round in circles, and nothing brings it down. */
function circle(seconds: number, eachTick: (tick: number) => void): void {
  for (let tick = 0; tick < seconds * SECOND; tick++) {
    Object.assign(player, { health: player.maxHealth, fuel: player.maxFuel });
    player.heading = (player.heading + 0.5) % 360;
    flyOneTick();
    eachTick(tick);
  }
}

const missiles = (): Missile[] => projectiles.filter((shot): shot is Missile => shot.type === "missile");

test("a fighter near a circling jet fires again and again", async () => {
  await startCampaign("harbour", "ensign");
  meet(SEA, "f", 6);
  const launches: number[] = [];
  const known = new Set<Missile>();
  circle(150, (tick) => {
    for (const missile of missiles())
      if (!known.has(missile)) {
        known.add(missile);
        launches.push(tick / SECOND);
      }
  });
  const waits = [...launches, 150].map((at, i) => at - (launches[i - 1] ?? 0));
  assert.ok(Math.max(...waits) < 40, `it fires after ${waits.map(Math.round).join(", ")} s`);
});

test("four who attack together never touch, and lose no missile as it leaves", async () => {
  const fighters = meet(SEA, "fifi", 9);
  const firedAt = new Map<Missile, number>();
  circle(90, (tick) => {
    for (const [i, one] of fighters.entries())
      for (const other of fighters.slice(i + 1))
        assert.ok(away(one, other) > TOUCHING, `${one.id} flies into ${other.id}`);
    for (const missile of missiles()) if (!firedAt.has(missile)) firedAt.set(missile, tick);
    for (const [missile, at] of firedAt) if (tick - at === 5) assert.ok(missile.target, "lost at once");
  });
  assert.ok(firedAt.size >= 5);
});

for (const [weapon, distances, most] of [
  ["AIM-120D AMRAAM", [3, 4.5, 6], 2],
  ["AIM-9X Sidewinder", [2, 2.5, 3], 0],
] as const)
  test(`an ${weapon} from ${distances[0]} to ${distances[2]} miles hits, whichever way a fighter flies`, () => {
    const missed: string[] = [];
    for (const kind of "fi")
      for (const miles of distances)
        for (const heading of [0, 90, 180]) {
          const [fighter] = meet(SEA, kind, miles);
          Object.assign(fighter, { heading, lastFireTime: Infinity });
          Object.assign(player, { weapons: [weapon], weaponQuantities: [1], selectedWeaponIndex: 0 });
          hold(" ", true);
          for (let tick = 0; tick < 12 * SECOND && fighter.alive; tick++) {
            player.heading = bearingTo(playerCentre(), fighter);
            flyOneTick();
          }
          letGo();
          if (fighter.alive) missed.push(`${fighter.id} from ${miles} miles, heading ${heading}`);
        }
    assert.ok(missed.length <= most, missed.join("; "));
  });

test("beside the mountain wall nobody moves farther in a tick than he flies", async () => {
  await startCampaign("m4-harbour", "ensign");
  assert.ok(landform?.kind === "wall");
  const { x, y } = landform.pointAt(landform.len / 2);
  let jet = { x, y };
  while (peaksNear(jet, 2 * MILE)) jet = { x: jet.x, y: jet.y + MILE };
  const fighters = meet(jet, "fififi", 9);
  let met = 0;
  circle(90, () => {
    for (const fighter of fighters) {
      const flown = away(fighter, { x: fighter.prevX, y: fighter.prevY });
      assert.ok(flown < (fighter.fast ? 19.3 : 12.9), `${fighter.id} jumps ${Math.round(flown)}`);
      if (peaksNear(fighter, 200)) met++;
    }
  });
  assert.ok(met > 0, "the peaks were in their way");
  assert.ok(away(playerCentre(), jet) < 10 * MILE);
});

test("a fighter lets a jet be that it sees across the mountain wall when the way round is too long", () => {
  assert.ok(landform?.kind === "wall");
  const found = { near: 0, far: 0 };
  for (let share = 0.2; share <= 0.8; share += 0.05) {
    const { x, y } = landform.pointAt(share * landform.len);
    const jet = { x, y: y + 5 * MILE };
    const [fighter] = meet(jet, "f", 10);
    const isFar = flyingDistance(fighter, playerCentre()) > 50 * MILE;
    flyOneTick();
    assert.equal(fighter.isEngaging, !isFar, `${share}`);
    found[isFar ? "far" : "near"]++;
  }
  assert.ok(found.near > 0 && found.far > 0);
});
