/*
 * Checks that flares and chaff pull enemy missiles off the jet with the intended odds, and that
 * one press releases them in the right order. The tests share the global player and projectile
 * list, which are reset before each test, and replace the random source with a fixed throw. Each
 * missile is aimed at the player, so a lure shows as a changed target.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { setChance } from "../../core/chance.js";
import { player, playerCentre, resetPlayerState } from "../../core/jet/player.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { particles, projectiles } from "../../core/world/world-lists.js";
import { weaponsNewSortie } from "../new-sortie.js";
import { deployFlares, updateCountermeasures } from "./countermeasures.js";

beforeEach(() => {
  resetPlayerState();
  weaponsNewSortie();
  particles.clear();
  Object.assign(player, { x: 50_000, y: 50_000, heading: 0, flares: 30, chaff: 30 });
  setChance({ next: () => 0.5 });
});

/** Comes for the jet from a mile behind; its radar stands at an angle off the jet's nose. */
function incoming(name: string, radarAt = 180, away = 1000): Missile {
  const angle = (radarAt * Math.PI) / 180;
  const missile = newMissile({
    name,
    isEnemy: true,
    x: playerCentre().x,
    y: playerCentre().y + away,
    vx: 0,
    vy: -20,
    target: player,
    turnRate: 0.04,
    lifespan: 600,
    damage: 40,
  });
  missile.siteX = playerCentre().x + Math.sin(angle) * 9000;
  missile.siteY = playerCentre().y - Math.cos(angle) * 9000;
  projectiles.push(missile);
  return missile;
}

/** Ticks until the chaff leaves; the flare leaves with the press. */
function runProgramme(): number {
  deployFlares();
  let ticks = 0;
  // With no chaff left chaffIn stays at zero, so the loop is skipped and the count is 0.
  while (player.chaffIn > 0) {
    updateCountermeasures();
    ticks++;
  }
  return ticks;
}

/**
 * Square allows 5 degrees: at 9000 units that is about 784 along the nose. A radar at 266 gives
 * 628 and passes, one at 96 gives 941 and fails.
 */
const cases: [what: string, name: string, radarAt: number, isHot: boolean, throwsBelow: number][] = [
  ["a flare draws a heat seeker", "AA-MISSILE", 180, false, 0.9],
  ["a flare is lost beside a lit afterburner", "AA-MISSILE", 180, true, 0.3],
  ["chaff seldom helps a jet that flies from the radar", "SAM-MISSLE", 180, false, 0.2],
  ["chaff helps a jet square to the radar", "SAM-MISSLE", 90, false, 0.95],
  ["either side of it is square", "AA-RADAR", 266, false, 0.95],
  ["six degrees off is no longer square", "STRUCT-SAM", 96, false, 0.2],
];
for (const [what, name, radarAt, isHot, throwsBelow] of cases)
  test(what, () => {
    // A lure needs a throw strictly below the odds, so 0.9 is tested with 0.89 and 0.91.
    for (const [draw, isLured] of [
      [throwsBelow - 0.01, true],
      [throwsBelow + 0.01, false],
    ] as const) {
      projectiles.length = 0;
      // Both throws run inside one test, so beforeEach does not clear this between them.
      player.cmBusy = 0;
      player.isAfterburning = isHot;
      const missile = incoming(name, radarAt);
      setChance({ next: () => draw });
      runProgramme();
      assert.equal(missile.target !== player, isLured, `at a throw of ${draw}`);
    }
  });

test("a press gives a flare, then chaff; presses meanwhile do nothing, and far missiles see neither", () => {
  const far = incoming("AA-MISSILE", 180, 2001);
  deployFlares();
  deployFlares();
  assert.deepEqual([player.flares, player.chaff], [29, 30]);
  // Drops the first press's pending chaff, so the count stays at 30 until the next press.
  player.chaffIn = player.cmBusy = 0;
  assert.equal(runProgramme(), 30);
  assert.deepEqual([player.flares, player.chaff], [28, 29]);
  // The throw of 0.5 would lure a heat seeker in range, so only distance spares this one.
  assert.equal(far.target, player);
  player.chaff = 0;
  updateCountermeasures();
  assert.equal(runProgramme(), 0, "without chaff the flare goes alone");
  assert.equal(player.flares, 27);
});

test("nothing leaves a jet whose pilot has ejected", () => {
  deployFlares();
  player.ejected = true;
  // Twice the 30 ticks that chaff takes to leave.
  for (let i = 0; i < 60; i++) updateCountermeasures();
  deployFlares();
  assert.deepEqual([player.flares, player.chaff], [29, 30]);
});
