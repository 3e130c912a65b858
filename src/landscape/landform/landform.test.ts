/*
 * Plans one canyon and two mountain walls, one for a bay in each northern corner, and checks their
 * geometry against independent measurements. The tests share these three landforms and only query
 * them, so their order doesn't matter. Nearest-point lookups come first, then the canyon's
 * bridges, towers and river, then the walls' passes, sides and drawn relief. The checks sample
 * points at intervals, so a fault narrower than a sampling step can slip through.
 */
import assert from "node:assert/strict";
import test, { before } from "node:test";
import { setTheaterSize, THEATER_SIZE } from "../../core/constants.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { pointRow, ROW_POINTS, WORLD } from "../ground/ground-row.js";
import { bayOutline } from "../landmass/outlines.js";
import type { Canyon, Landform, MountainWall } from "./landform.js";
import { planCanyon } from "./plan-canyon.js";
import { planWall } from "./plan-wall.js";

let canyon: Canyon;
let walls: MountainWall[];

before(() => {
  // Must come first: the push below and both planners read THEATER_SIZE when they run.
  setTheaterSize(245_650);
  canyon = planCanyon("alpha-m3", { x: 0, y: THEATER_SIZE, dx: Math.SQRT1_2, dy: -Math.SQRT1_2 });
  walls = ([-1, 1] as const).map((side) => planWall("alpha-m4", bayOutline("alpha", side), side));
});

/** The distance to the nearest of all segments. */
function trueDistance({ pts }: Landform, x: number, y: number): number {
  let best = Infinity;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const dx = pts[k + 2] - pts[k];
    const dy = pts[k + 3] - pts[k + 1];
    // Clamped so that a point beyond a segment's end measures to that end: from (0,0) to (10,0), x
    // = 15 gives 1.5, cut to 1, and a distance of 5.
    const t = Math.max(0, Math.min(1, ((x - pts[k]) * dx + (y - pts[k + 1]) * dy) / (dx * dx + dy * dy)));
    best = Math.min(best, Math.hypot(pts[k] + dx * t - x, pts[k + 1] + dy * t - y));
  }
  return best;
}

test("the nearest spine point is found wherever the landform reaches", () => {
  const random = new SeededRandom("spots");
  for (const [form, reach] of [[canyon, 10_800] as const, ...walls.map((wall) => [wall, 27_000] as const)]) {
    for (let k = 0; k < 100; k++) {
      const { x, y, ux, uy } = form.pointAt(random.range(0.3, 0.7) * form.len);
      const off = random.range(-reach, reach);
      // Steps sideways from the spine, at right angles to its direction; the sign of `off` picks
      // the side.
      const [px, py] = [x - uy * off, y + ux * off];
      const found = form.at({ x: px, y: py });
      assert.ok(Math.abs(found.d - trueDistance(form, px, py)) < 1e-6);
      // The arc length must agree with the distance: the spine's point at `s` lies exactly `d`
      // away.
      const at = form.pointAt(found.s);
      assert.ok(Math.abs(Math.hypot(at.x - px, at.y - py) - found.d) < 1e-6);
    }
    // An arc length before the start is held at the first vertex.
    const start = form.pointAt(-100);
    assert.deepEqual([start.x, start.y], [form.pts[0], form.pts[1]]);
  }
});

test("bridges span the canyon from rim to rim, well apart, with no tower under them", () => {
  const { bridges, towers } = canyon;
  assert.ok(bridges.length > 0 && bridges.length <= 4);
  for (const [i, bridge] of bridges.entries()) {
    // Bridges come sorted along the spine, so comparing neighbours is enough.
    assert.ok(i === 0 || bridge.s - bridges[i - 1].s >= 40_000);
    assert.ok(
      !canyon.blocked({ x: bridge.ax, y: bridge.ay }) && !canyon.blocked({ x: bridge.bx, y: bridge.by }),
    );
    // Both ends lie equally far from the spine, so their middle is on it.
    const [x, y] = [(bridge.ax + bridge.bx) / 2, (bridge.ay + bridge.by) / 2];
    assert.ok(canyon.blocked({ x, y }));
    assert.ok(canyon.extra(x, y) < -500);
    assert.equal(canyon.onBridge(x, y), bridge);
    // A tower too near a bridge stays in the list with radius 0, hence the filter.
    for (const tower of towers)
      if (tower.r > 0) assert.notEqual(canyon.onBridge(tower.x, tower.y, tower.r + 700), bridge);
  }
});

test("the canyon's river runs along its floor, clear of the towers", () => {
  const { river, towers } = canyon;
  // Coordinates alternate x and y, so 400 steps on by 200 points and stays on an x.
  for (let k = 0; k < river.pts.length; k += 400) {
    const [x, y] = [river.pts[k], river.pts[k + 1]];
    assert.ok(canyon.inside(x, y) > 500);
    for (const tower of towers) assert.ok(Math.hypot(tower.x - x, tower.y - y) > tower.r);
  }
});

test("the canyon's river bends without a corner, past short cuts and the spine's vertices", () => {
  const { pts } = canyon.river;
  for (let k = 2; k + 3 < pts.length; k += 2) {
    const [ax, ay] = [pts[k] - pts[k - 2], pts[k + 1] - pts[k - 1]];
    const [bx, by] = [pts[k + 2] - pts[k], pts[k + 3] - pts[k + 1]];
    // The angle between successive steps, whatever their lengths: (1,0) then (1,1) gives π/4,
    // which passes; a square corner gives π/2, which fails.
    const turn = Math.abs(Math.atan2(ax * by - ay * bx, ax * bx + ay * by));
    assert.ok(turn < Math.PI / 3, `turns ${turn} at ${pts[k]}, ${pts[k + 1]}`);
  }
});

test("the wall parts south from north, and only its passes let a line of sight through", () => {
  for (const wall of walls) {
    assert.deepEqual(
      wall.passes.map((pass) => pass.kind),
      ["river", "high", "high"],
    );
    const isCrossingBlocked = (s: number): boolean => {
      const { x, y } = wall.pointAt(s);
      return wall.losBlocked({ x, y: y - 30_000 }, { x, y: y + 30_000 });
    };
    for (const { s, half } of wall.passes) {
      // With no core width even a point on the spine, at distance 0, isn't blocked, as the
      // comparison is strict.
      assert.equal(wall.coreHalf(s), 0);
      const { x, y } = wall.pointAt(s);
      assert.ok(!wall.blocked({ x, y }));
      assert.ok(!isCrossingBlocked(s));
      assert.ok(isCrossingBlocked(s + half + 6000));
    }
    for (let x = 5000; x < THEATER_SIZE; x += 10_000) {
      assert.equal(wall.sideAt({ x, y: -50_000 }), -1);
      assert.equal(wall.sideAt({ x, y: THEATER_SIZE + 50_000 }), 1);
    }
    // The flanks alone rise to 355 at most, so this height must come from the faces.
    const { x, y } = wall.pointAt(wall.passes[1].s + 9000);
    assert.ok(wall.blocked({ x, y }) && wall.extra(x, y) > 450);
  }
});

test("no cliff runs down the wall's faces where its spine bends", () => {
  const row = pointRow();
  row.count = ROW_POINTS;
  const extra_i = new Float64Array(ROW_POINTS);
  for (const wall of walls)
    for (let s = 40_000; s < 180_000; s += 97)
      for (const off of [-1500, 1500]) {
        const { x, y } = wall.pointAt(s);
        for (let i = 0; i < ROW_POINTS; i++) row.x_i[i] = x + i / 2;
        row.y = y + off;
        wall.extraAlong(row, WORLD, extra_i, true);
        // `subarray(1)` shifts by one, so each height is compared with its left neighbour, half a
        // unit away.
        const steps = extra_i.subarray(1).map((height, i) => Math.abs(height - extra_i[i]));
        assert.ok(Math.max(...steps) < 2, `${x}, ${row.y}`);
      }
});

test("no summit's edge runs dead straight down the wall's faces", () => {
  const row = pointRow();
  row.count = 3;
  const extra_i = new Float64Array(3);
  for (const wall of walls)
    for (let s = 200_000; s < 300_000; s += 10) {
      const { x, y, ux, uy } = wall.pointAt(s);
      // How sharp an edge stands at the same place of the spine, all the way down.
      const edges = [300, 500, 700, 900, 1100, 1300].map((down) => {
        for (let i = 0; i < 3; i++) row.x_i[i] = x - uy * down + (i - 1) * 20;
        row.y = y + ux * down;
        wall.extraAlong(row, WORLD, extra_i, true);
        // Zero on an even slope, positive on a ridge: heights 100, 110, 100 give 20.
        return 2 * extra_i[1] - extra_i[0] - extra_i[2];
      });
      // Fails only if the edge stays sharp at all six distances; a bending spur leaves this line
      // somewhere.
      assert.ok(Math.min(...edges) < 2, `${x}, ${y}`);
    }
});
