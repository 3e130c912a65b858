/*
 * Holds planned rivers to rules that can be worked out apart from the planners: falling beds,
 * widths that fit, joined confluences and bank distances found by brute force. The first three
 * tests share one small coast, built before any of them runs. The canyon and pass tests each build
 * their own landmass, set its relief and edge outlets, plan the rivers and only then add what
 * belongs to that landform. The last takes a whole theatre and measures its longest river against
 * itself.
 */
import assert from "node:assert/strict";
import test, { before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { setTheaterSize, THEATER_SIZE } from "../../core/constants.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { planCanyon } from "../landform/plan-canyon.js";
import { planWall } from "../landform/plan-wall.js";
import { buildLandmass } from "../landmass/build-landmass.js";
import type { Landmass } from "../landmass/landmass.js";
import { bayOutline, coastOutline, interiorOutline } from "../landmass/outlines.js";
import { addCanyonRivers } from "./canyon-rivers.js";
import { addDelta } from "./delta.js";
import { landmassModel } from "./height-grid.js";
import { meanderPassRiver } from "./pass-river.js";
import { planIslandRivers, planLandmassRivers } from "./plan-rivers.js";
import { REACH, type River, riverDepth } from "./river.js";
import { RiverIndex } from "./river-index.js";

/** A coast in a theatre small enough to plan in no time. */
let coast: Landmass;

before(() => {
  setTheaterSize(120_000);
  coast = buildLandmass(
    "rivers",
    coastOutline("rivers", 1, () => 0, 5000),
    0,
    { count: 8 },
  );
  coast.rivers = planLandmassRivers(coast);
  // The size is state shared by the modules, so it is set anew once the small coast is planned;
  // the canyon test later reads THEATER_SIZE for its starting point.
  setTheaterSize(245_650);
});

/**
 * Compares the river's last point with the parent's vertices exactly, without tolerance. A river
 * that ends between two vertices of its parent therefore counts as a miss.
 */
function isOnParent(river: River, parent: River): boolean {
  const [x, y] = river.pts.slice(-2);
  for (let k = 0; k < parent.pts.length; k += 2)
    if (parent.pts[k] === x && parent.pts[k + 1] === y) return true;
  return false;
}

/** Beds fall all the way, widths fit the texture, and tributaries end on the river they flow into. */
function checkRivers(rivers: readonly River[]): void {
  // An empty or nearly empty plan would pass the loop below without proving anything.
  assert.ok(rivers.length > 20);
  for (const [index, river] of rivers.entries()) {
    const { pts, hw, bed, parent } = river;
    // Points are flat pairs, so vertex i lies at 2i and 2i + 1: three vertices make six numbers.
    assert.equal(pts.length, 2 * hw.length);
    assert.equal(bed.length, hw.length);
    assert.ok(pts.every(Number.isFinite) && bed.every(Number.isFinite));
    assert.ok(hw.every((width) => width > 0 && width <= 155));
    // Lakes are left out, as they have no downstream. The tolerance lets level stretches differ by
    // rounding.
    for (let i = 1; i < bed.length && !river.lake; i++)
      assert.ok(bed[i] <= bed[i - 1] + 1e-9, `river ${index} climbs at ${i}`);
    // A main stem has no parent to end on, and a delta branch starts on its parent instead of
    // ending there; the pass river's test checks that start.
    if (parent < 0 || river.delta) continue;
    assert.ok(isOnParent(river, rivers[parent]), `river ${index} misses river ${parent}`);
  }
}

test("rivers run down to the sea and into one another", () => {
  const { rivers, grid } = coast;
  checkRivers(rivers);
  const mouths = rivers.filter((river) => river.parent < 0);
  for (const { pts } of mouths) {
    const [x, y] = pts.slice(-2);
    // Cells are stored row by row: with G at 100, column 3 of row 2 is cell 203.
    const cell = Math.floor((y - grid.y0) / grid.cs) * grid.G + Math.floor((x - grid.x0) / grid.cs);
    assert.ok(grid.dist[cell] <= 2 * grid.cs);
  }
  // Gives the corners in order round a square: (−5000, −5000), (5000, −5000), (5000, 5000),
  // (−5000, 5000).
  const points = [0, 1, 2, 3].map((k) => ({ x: 5000 * (k % 3 ? 1 : -1), y: 5000 * (k > 1 ? 1 : -1) }));
  assert.deepEqual(planIslandRivers({ x: 0, y: 0, size: 5999, points, seed: "small" }), []);
});

test("the index finds the nearest bank and the lowest valley of all", () => {
  const { rivers } = coast;
  const index = new RiverIndex(rivers);
  const random = new SeededRandom("spots");
  for (let k = 0; k < 300; k++) {
    const river = rivers[Math.floor(random.next() * rivers.length)];
    const i = Math.floor(random.next() * river.hw.length);
    const x = river.pts[2 * i] + random.range(-1500, 1500);
    const y = river.pts[2 * i + 1] + random.range(-1500, 1500);
    // Starts at the cap, since the index reports no bank distance beyond REACH.
    let nearest = REACH;
    for (const { pts, hw } of rivers)
      for (let v = 0; v + 1 < hw.length; v++) {
        const dx = pts[2 * v + 2] - pts[2 * v];
        const dy = pts[2 * v + 3] - pts[2 * v + 1];
        // Where two vertices coincide the divisor would be 0 and the result NaN; with 1 in its
        // place the segment counts as its first point.
        const along = ((x - pts[2 * v]) * dx + (y - pts[2 * v + 1]) * dy) / (dx * dx + dy * dy || 1);
        const t = Math.max(0, Math.min(1, along));
        const away = Math.hypot(pts[2 * v] + dx * t - x, pts[2 * v + 1] + dy * t - y);
        // The half width is interpolated like the position. Halfway between 20 and 30 it is 25, so
        // a point 100 from the centreline there is 75 from the bank.
        nearest = Math.min(nearest, away - (hw[v] + (hw[v + 1] - hw[v]) * t));
      }
    assert.ok(Math.abs(index.bankDistance(x, y) - nearest) < 1e-6);
    assert.ok(Math.abs(index.sample(x, y).dE - nearest) < 1e-6);
    // Brackets the true distance by one unit: with the bank 300 away, a search within 301 must
    // find it and one within 299 must not.
    assert.equal(index.anyWithin(x, y, nearest + 1), true);
    assert.equal(index.anyWithin(x, y, nearest - 1), false);
  }
  const main = rivers[0];
  const middle = Math.floor(main.hw.length / 2);
  const { allow } = index.sample(main.pts[2 * middle], main.pts[2 * middle + 1]);
  // A half width of 20 gives a depth of 2.5, so over a bed at 10 the ground may stand at 7.5 at
  // most. It may be lower still where another river's valley reaches the point.
  assert.ok(allow <= main.bed[middle] - riverDepth(main.hw[middle]) + 1e-6);
  const none = new RiverIndex([]);
  assert.ok(none.empty && none.bankDistance(0, 0) === REACH && !none.anyWithin(0, 0, 1e6));
  assert.equal(none.sample(0, 0).allow, Infinity);
});

test("where two valleys meet, the ground keeps to the lower one, whichever river is nearer", () => {
  const { rivers } = coast;
  const together = new RiverIndex(rivers);
  // Each river gets an index to itself. Its parent number points into the full list and would mean
  // nothing in a list of one, hence −1.
  const alone = rivers.map((river) => new RiverIndex([{ ...river, parent: -1 }]));
  const random = new SeededRandom("valleys");
  let shared = 0;
  for (let k = 0; k < 2000; k++) {
    const river = rivers[Math.floor(random.next() * rivers.length)];
    const i = Math.floor(random.next() * river.hw.length);
    const x = river.pts[2 * i] + random.range(-1000, 1000);
    const y = river.pts[2 * i + 1] + random.range(-1000, 1000);
    const valleys = alone.map((index) => index.sample(x, y));
    const lowest = valleys.reduce((a, b) => (b.allow < a.allow ? b : a));
    const nearest = valleys.reduce((a, b) => (b.dE < a.dE ? b : a));
    // Counts the points where the nearest river's valley isn't the lowest. Only these tell the
    // right rule from one that just takes the nearest river, so the test demands more than ten.
    if (lowest.allow < nearest.allow) shared++;
    assert.equal(together.sample(x, y).allow, lowest.allow);
  }
  assert.ok(shared > 10, `${shared} points lie in the valley of a river farther off`);
});

test("the canyon takes in the rivers that reach it", () => {
  const landmass = buildLandmass("canyon-m3", interiorOutline(), 0, { count: 10 });
  // The direction has length 1: both parts are √½, and their squares add up to 1.
  const canyon = planCanyon("canyon-m3", { x: 0, y: THEATER_SIZE, dx: Math.SQRT1_2, dy: -Math.SQRT1_2 });
  // Relief and outlets have to be in place before planLandmassRivers is given the landmass.
  landmass.relief = canyon;
  landmass.edgeOutlets = true;
  const rivers = addCanyonRivers(landmass, planLandmassRivers(landmass));
  checkRivers(rivers);
  assert.ok(rivers[0].canyon);

  // The built ground lies at the floor river's bed, not as much deeper again as the canyon is.
  const index = new RiverIndex(rivers);
  const { heightAt } = landmassModel(landmass);
  // Feeds the index's limit at a vertex into the height model, so that the check covers both
  // together.
  const bottomAt = ({ pts }: River, i: number): number =>
    heightAt(pts[2 * i], pts[2 * i + 1], 1e6, index.sample(pts[2 * i], pts[2 * i + 1]).allow);
  for (let i = 100; i < rivers[0].hw.length; i += 500) {
    const bottom = bottomAt(rivers[0], i);
    assert.ok(Math.abs(bottom - rivers[0].bed[i]) < 10, `${bottom} for a bed at ${rivers[0].bed[i]}`);
  }

  // Its lakes lie level, and no view shows two of them.
  const lakes = rivers.filter((river) => river.lake);
  assert.ok(lakes.length > 5);
  for (const [k, lake] of lakes.entries()) {
    const bottom_i = lake.hw.map((_, i) => bottomAt(lake, i));
    const fall = Math.max(...bottom_i) - Math.min(...bottom_i);
    assert.ok(fall < 5, `lake ${k} falls by ${fall}`);
    // Looks only at later lakes, so each pair is measured once, between first vertices.
    for (const { pts } of lakes.slice(k + 1))
      assert.ok(Math.hypot(pts[0] - lake.pts[0], pts[1] - lake.pts[1]) > 3840, `lake ${k} is near another`);
  }

  const falls = rivers.filter((river) => river.fall);
  assert.ok(falls.length > 0);
  for (const { fall, parent, pts } of falls) {
    assert.equal(parent, 0);
    // The lip must lie on open ground and the foot within what the canyon blocks.
    assert.ok(!canyon.blocked(fall!) && canyon.blocked({ x: fall!.fx, y: fall!.fy }));
    assert.ok(canyon.inside(pts[pts.length - 2], pts[pts.length - 1]) > 0);
  }
});

test("the pass river flows through the wall into the bay and fans out there", () => {
  for (const seed of ["a", "c"]) {
    const bay = bayOutline(seed, -1);
    const landmass = buildLandmass(seed, bay.outline, 0, { count: 10, noRanges: true });
    const wall = planWall(seed, bay, -1);
    landmass.relief = wall;
    landmass.edgeOutlets = true;
    const rivers = planLandmassRivers(landmass);
    meanderPassRiver(landmass, rivers, wall.passPoints[0], seed);
    // Returns only a count; the branches themselves are read from the same rivers array below.
    const branches = addDelta(landmass, rivers, wall.passPoints[0], seed);
    assert.ok(branches >= 2, `${seed}: ${branches} branches`);
    checkRivers(rivers);
    const { x, y } = wall.passPoints[0];
    assert.ok(new RiverIndex(rivers).bankDistance(x, y) < 1500);
    for (const { pts, parent } of rivers.filter((river) => river.delta)) {
      const stem = rivers[parent].pts;
      // Even places hold x and the next one y. Without the parity test, a y followed by the next
      // vertex's x could pass for a point.
      assert.ok(stem.some((v, k) => k % 2 === 0 && v === pts[0] && stem[k + 1] === pts[1]));
    }
  }
});

test("no loop of the pass river runs into another, not even where its valley bends", async () => {
  await loadGameData();
  const { rivers } = newTheatre("bay", "m4-a").landmass!;
  // The river with the most vertices is taken for the pass river.
  const { pts, hw } = rivers.reduce((a, b) => (b.hw.length > a.hw.length ? b : a));
  // Vertices less than 20 apart in the list are skipped, because neighbours on one reach naturally
  // lie close together.
  for (let i = 0; i < hw.length; i++)
    for (let k = i + 20; k < hw.length; k++) {
      const apart = Math.hypot(pts[2 * k] - pts[2 * i], pts[2 * k + 1] - pts[2 * i + 1]);
      assert.ok(apart > hw[i], `it meets itself at ${pts[2 * i]}, ${pts[2 * i + 1]}`);
    }
});
