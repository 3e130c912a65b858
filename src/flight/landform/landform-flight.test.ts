import assert from "node:assert/strict";
import { after, beforeEach, test } from "node:test";
import { THEATER_SIZE } from "../../core/constants.js";
import type { Point, Pose } from "../../core/geometry.js";
import { canyon } from "../../core/jet/canyon-state.js";
import { player } from "../../core/jet/player.js";
import { bayOutline, planCanyon, planWall } from "../../landscape/index.js";
import { setLandform } from "../../world/index.js";
import { jetHidden } from "../../world/sight.js";
import { fly, newSortie, putInFlight } from "../test-pilot.fixture.js";
import { jetGround } from "./jet-ground.js";
import { gcas, wallSteer } from "./wall-flight.js";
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
        const { x, y } = jetGround();
        wasWarned ||= gcas.isActive;
        assert.equal(wall.blocked(x, y), false);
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

test("a flyer finds its way through a pass to the far side", () => {
  const wall = planWall("peaks", bayOutline("peaks", 1), 1);
  setLandform(wall);
  for (const share of [0.35, 0.5, 0.65]) {
    const from = beside(wall, wall.len * share, 15_000);
    const goal = beside(wall, wall.len * share, -15_000);
    const flyer: Pose = { ...from, heading: headingTo(from, goal) };
    let ticks = 0;
    while (Math.hypot(flyer.x - goal.x, flyer.y - goal.y) > 500 && ticks++ < 40_000) {
      const next = wallRoute(flyer.x, flyer.y, goal.x, goal.y) ?? goal;
      const turn = ((headingTo(flyer, next) - flyer.heading + 540) % 360) - 180;
      flyer.heading += Math.max(-1, Math.min(1, turn));
      flyer.x += 8 * Math.sin((flyer.heading * Math.PI) / 180);
      flyer.y -= 8 * Math.cos((flyer.heading * Math.PI) / 180);
      wallSteer(flyer, 8, true);
      assert.equal(wall.blocked(flyer.x, flyer.y), false);
    }
    assert.ok(ticks < 40_000, `from ${share} of the wall's length`);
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
