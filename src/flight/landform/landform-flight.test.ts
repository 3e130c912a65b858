import assert from "node:assert/strict";
import { after, beforeEach, test } from "node:test";
import { THEATER_SIZE } from "../../core/constants.js";
import { type Point, type Pose, turnBetween, turnTowards } from "../../core/geometry.js";
import { canyon } from "../../core/jet/canyon-state.js";
import { player } from "../../core/jet/player.js";
import { bayOutline, planCanyon, planWall } from "../../landscape/index.js";
import { setLandform } from "../../world/index.js";
import { jetHidden } from "../../world/sight.js";
import { requestManeuver } from "../maneuvers/maneuver.js";
import { fly, newSortie, putInFlight } from "../test-pilot.fixture.js";
import { drawnOver, groundUnder, jetGround } from "./jet-ground.js";
import { gcas, headingOffPeaks, slideOffPeaks } from "./wall-flight.js";
import { wallRoute } from "./wall-route.js";

beforeEach(newSortie);
after(() => setLandform(null));

const headingTo = (from: Point, to: Point): number =>
  (Math.atan2(to.x - from.x, -(to.y - from.y)) * 180) / Math.PI;

/** The land meets the jet where its shadow is. */
function putOverGround(point: Point, heading: number, speed = 10): void {
  putInFlight(point, heading, speed);
  const ground = jetGround();
  player.x += point.x - ground.x;
  player.y += point.y - ground.y;
}

/** The point `away` units square off the spine at an arc length. */
function beside(wall: ReturnType<typeof planWall>, s: number, away: number): Point {
  const { x, y, ux, uy } = wall.pointAt(s);
  return { x: x - uy * away, y: y + ux * away };
}

test("a jet that heads for the mountain wall is rolled away from it", () => {
  const wall = planWall("peaks", bayOutline("peaks", 1), 1);
  setLandform(wall);
  for (const share of [0.3, 0.45, 0.6]) {
    const s = wall.len * share;
    for (const away of [9000, -9000]) {
      const start = beside(wall, s, away);
      putOverGround(start, headingTo(start, wall.pointAt(s)), 16);
      let wasWarned = false;
      const before = { x: player.x, y: player.y };
      fly(1500, () => {
        wasWarned ||= gcas.isActive;
        assert.equal(wall.blocked(jetGround()), false);
        const step = Math.hypot(player.x - before.x, player.y - before.y);
        assert.ok(step < 17, `it leapt ${step} units`);
        before.x = player.x;
        before.y = player.y;
        return false;
      });
      if (wall.coreHalf(s) > 0) assert.equal(wasWarned, true);
    }
  }
});

test("a loop flown well before the wall keeps its heading", () => {
  const wall = planWall("peaks", bayOutline("peaks", 1), 1);
  setLandform(wall);
  const start = beside(wall, wall.len / 2, 9000);
  const heading = headingTo(start, wall.pointAt(wall.len / 2));
  putOverGround(start, heading);
  assert.equal(requestManeuver("loop"), true);
  fly(240);
  assert.equal(player.maneuver, null);
  assert.ok(Math.abs(turnBetween(heading, player.heading)) < 0.01);
});

test("a flyer finds its way through a pass to the far side, however fast, and never circles before it", () => {
  const wall = planWall("peaks", bayOutline("peaks", 1), 1);
  setLandform(wall);
  for (const { speed, turnRate, away } of [
    { speed: 8, turnRate: 1, away: 15_000 },
    { speed: 16, turnRate: 0.4, away: -15_000 },
  ]) {
    for (const share of [0.35, 0.5, 0.65]) {
      const from = drawnOver(beside(wall, wall.len * share, away));
      const goal = drawnOver(beside(wall, wall.len * share, -away));
      const flyer: Pose = { ...from, heading: headingTo(from, goal) };
      let turned = 0;
      let ticks = 0;
      while (Math.hypot(flyer.x - goal.x, flyer.y - goal.y) > 3000 && ticks++ < 20_000) {
        const next = wallRoute(flyer, goal) ?? goal;
        turned += turnTowards(flyer, headingOffPeaks(flyer, headingTo(flyer, next), speed), turnRate);
        const way = (flyer.heading * Math.PI) / 180;
        const step = slideOffPeaks(flyer, { x: speed * Math.sin(way), y: -speed * Math.cos(way) });
        flyer.x += step.x;
        flyer.y += step.y;
        assert.equal(wall.blocked(groundUnder(flyer)), false);
        assert.ok(Math.abs(turned) < 300, `it circles ${share} of the wall's length along`);
      }
      assert.ok(ticks < 20_000, `from ${share} of the wall's length`);
    }
  }
});

test("a flyer that presses into the peaks slides along them, and no farther in a tick than it flies", () => {
  const wall = planWall("peaks", bayOutline("peaks", 1), 1);
  setLandform(wall);
  const speed = 12;
  for (const aside of [-40, -20, 0, 20, 40]) {
    const at = drawnOver(beside(wall, wall.len / 2, 9000));
    let slid = 0;
    for (let tick = 0; tick < 2000; tick++) {
      const way = ((headingTo(at, wall.pointAt(wall.len / 2)) + aside) * Math.PI) / 180;
      const wanted = { x: speed * Math.sin(way), y: -speed * Math.cos(way) };
      const step = slideOffPeaks(at, wanted);
      if (step.x !== wanted.x) slid++;
      assert.ok(Math.abs(Math.hypot(step.x, step.y) - speed) < 1e-6);
      at.x += step.x;
      at.y += step.y;
      assert.equal(wall.blocked(groundUnder(at)), false);
    }
    assert.ok(slid > 0, `${aside}° off the straight way`);
  }
});

test("a level jet drops into the canyon and hides there; a banked one waits at the rim", () => {
  const middle = THEATER_SIZE / 2;
  const land = planCanyon("gorge", { x: 0, y: middle, dx: 1, dy: 0 } as Parameters<typeof planCanyon>[1]);
  setLandform(land);
  const { x, y, ux, uy } = land.pointAt(land.len / 2);
  const along = (Math.atan2(ux, -uy) * 180) / Math.PI;
  putOverGround({ x, y }, along);
  player.turnState.lastInputSource = "gamepad";
  fly(13);
  assert.deepEqual([canyon.k > 0, canyon.pitch, jetHidden()], [true, -5, false]);
  fly(40);
  assert.deepEqual([canyon.k, canyon.pitch, jetHidden()], [1, 0, true]);

  player.isCrashing = true;
  player.targetBank = 60;
  fly(60);
  assert.equal(jetHidden(), true, "banked, it stays where it is");
});
