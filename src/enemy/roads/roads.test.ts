/*
 * Checks the road network end to end on a made-up square of land: roads are laid, ways are
 * searched and read off as lines of points, and units are sent along them. The network, the lists
 * of islands and the bridges known to be down are module state that the tests share, so a hook
 * rebuilds them before each test. Work that the game spreads over ticks is run to its end at once,
 * except where a test steps a job or the planner by hand. A search starts at the goal and holds
 * until the roads change, which is why the helpers look places up and search anew on every call.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import type { Island } from "../../core/world/island.js";
import type { LandUnit } from "../../core/world/world-target.js";
import type { RiverIndex } from "../../landscape/rivers/river-index.js";
import { theaterManager } from "../../theatre/index.js";
import { setLandShapes } from "../../world/land-queries.js";
import { followRoute } from "./driving/follow-route.js";
import { resetBridges } from "./network/fallen-bridges.js";
import { addRoads, closeRoadsAt, type NewRoad } from "./network/lay-roads.js";
import { lineLength } from "./network/lines.js";
import { type RoadPlace, seekRoad } from "./network/nearest-road.js";
import { waterRuns } from "./network/network-roads.js";
import { clearRoads, removeRoadsOf, roadnetSize } from "./network/road-network.js";
import { routeUnit, updateRoutePlanner } from "./routes/route-planner.js";
import { wayFrom } from "./routes/way-from.js";
import { byLength, OFF_ROAD, placesAt, searchWays, type Ways } from "./routes/ways.js";

/**
 * The island set up before each test, the roads laid and the lookups of places all have to use
 * this same name.
 */
const LAND = "KEY";
const road = (pts: number[], more: Partial<NewRoad> = {}): NewRoad => ({
  pts,
  kind: "street",
  bridges: [],
  ...more,
});
/**
 * Lays roads under the owner "test", so that roads of another owner can be taken away without
 * touching these.
 */
const lay = (...roads: NewRoad[]): void => finishNow(addRoads(roads, "test", LAND));

const roadNear = (x: number, y: number): RoadPlace => finishNow(seekRoad({ x, y }, LAND))!;
const waysTo = (x: number, y: number): Ways => finishNow(searchWays(roadNear(x, y), byLength))!;

/** The length of the way by road between two points; null where there is none. */
function wayBetween(x0: number, y0: number, x1: number, y1: number): number | null {
  // The arguments look swapped but aren't: the search spreads from the end (x1, y1), and the start
  // is then read off it.
  const way = wayFrom(waysTo(x1, y1), roadNear(x0, y0));
  return way && Math.round(lineLength(way.pts));
}

beforeEach(() => {
  // The corners go round in order: (0, 0), (90000, 0), (90000, 90000), (0, 90000).
  const corners = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? 90_000 : 0, y: k > 1 ? 90_000 : 0 }));
  const middle = { x: 45_000, y: 45_000, size: 90_000 };
  const land = { name: LAND, ...middle, points: corners, cell: null, landmass: null } as Partial<Island>;
  theaterManager.islands = [land as Island];
  theaterManager.landmass = null;
  setLandShapes(theaterManager.islands);
  // The list is emptied before the bridges are reset, the same order as in the tests that put a
  // bridge on it.
  gameState.bridgesKnownDown = [];
  resetBridges();
  clearRoads();
});

test("roads meet where they touch: at a common point, at one's end, and where streets cross", () => {
  const main = road([1000, 1000, 2000, 1000, 3000, 1000]);
  const others: Record<string, NewRoad> = {
    "a common point": road([2000, 1000, 2000, 2000]),
    "an end on the side, almost": road([1500, 1003, 1500, 2000]),
    "a crossing": road([2500, 500, 2500, 2000]),
    "ends that almost meet": road([3002, 1001, 3000, 2000]),
  };
  // Each case gets a network of its own, or an earlier side road could supply the junction that a
  // later one lacks.
  for (const [how, other] of Object.entries(others)) {
    clearRoads();
    lay(main, other);
    const [x, y] = other.pts.slice(-2);
    const way = wayBetween(1000, 1000, x, y)!;
    // Along the main road to x, then about 1000 down the side road: the crossing gives 1500 + 1000
    // = 2500. The 10 units of tolerance take in gaps such as the 3 units at (1500, 1003). A
    // missing way is null, counts as 0 here and fails too.
    assert.ok(Math.abs(way - (x - 1000 + 1000)) < 10, `${how}: ${way}`);
  }
  clearRoads();
  // This end lies 10 units off the main road. Had it joined, the main road would be split at x =
  // 2000 and there would be three edges.
  lay(main, road([2000, 1010, 2000, 2000]));
  assert.equal(roadnetSize().edges, 2, "beside a road is not on it");
});

test("through a town's blocks a way turns once, not at every corner", () => {
  // Five streets each way, 300 apart. Every way that doesn't double back is 1200 + 1200 = 2400
  // long, so length alone can't choose the one with a single turn.
  const streets = [0, 1, 2, 3, 4].flatMap((k) => [
    road([1000, 1000 + 300 * k, 2200, 1000 + 300 * k], { kind: "street" }),
    road([1000 + 300 * k, 1000, 1000 + 300 * k, 2200], { kind: "street" }),
  ]);
  lay(...streets);
  const { pts } = wayFrom(waysTo(2200, 2200), roadNear(1000, 1000))!;
  // At a point's x, at even k, this compares whether the stretch before and the one after run
  // north-south; a turn is where they differ. The first and last points are left out, as they lack
  // a neighbour.
  const isTurn = (k: number): boolean => (pts[k] === pts[k - 2]) !== (pts[k + 2] === pts[k]);
  assert.equal(pts.filter((_, k) => k % 2 === 0 && k > 0 && k + 3 < pts.length && isTurn(k)).length, 1);
});

test("a road laid later joins an older one, and takes only itself away", () => {
  lay(road([1000, 1000, 5000, 1000]));
  finishNow(addRoads([road([3000, 1000, 3000, 4000])], "later", LAND));
  // 2000 along the older road to the junction at x = 3000, then 3000 up the later one.
  assert.equal(wayBetween(1000, 1000, 3000, 4000), 5000);
  removeRoadsOf("later");
  assert.equal(wayBetween(1000, 1000, 5000, 1000), 4000);
});

test("a bridge known to be down closes its own stretch: the way leads round it, or ends before it", () => {
  const bridge = { x: 3000, y: 1000, s: 2000 };
  lay(
    road([1000, 1000, 5000, 1000], { bridges: [bridge] }),
    road([1000, 1000, 1000, 4000, 5000, 4000, 5000, 1000]),
  );
  assert.equal(wayBetween(1500, 1000, 4500, 1000), 3000);
  gameState.bridgesKnownDown = [[3000, 1000]];
  resetBridges();
  closeRoadsAt(bridge);
  // Back from 1500 to the corner at 1000, round by the other road, and back from 5000 to 4500:
  // 11,000 instead of 3000.
  assert.equal(wayBetween(1500, 1000, 4500, 1000), 500 + 3000 + 4000 + 3000 + 500);
  // x = 2900 lies in the closed stretch, so the way begins at the nearest open place, 2740, which
  // is 260 before the bridge: 2740 - 1500 = 1240.
  assert.equal(wayBetween(2900, 1000, 1500, 1000), 1240, "the road up to the gap can still be driven");
});

test("a way names its bridges in the order in which they are driven over, each with the point that follows it", () => {
  // Listed out of order on purpose, so that the driven order has to come from sorting. The side
  // road at x = 3000 splits the main road, which spreads the bridges over two edges.
  const bridges = [3500, 4500, 1500].map((x) => ({ x, y: 1000, s: x - 1000 }));
  lay(road([1000, 1000, 2000, 1000, 5000, 1000], { bridges }), road([3000, 1000, 3000, 3000]));
  const crossed = (from: number, to: number): number[][] => {
    const { pts, bridges } = wayFrom(waysTo(to, 1000), roadNear(from, 1000))!;
    // `i` counts points while `pts` is flat, so `pts[2 * i]` is the x of the point that follows
    // the bridge.
    return bridges.map(({ x, i }) => [x, pts[2 * i]]);
  };
  assert.deepEqual(crossed(1200, 4800), [
    [1500, 2000],
    [3500, 4800],
    [4500, 4800],
  ]);
  assert.deepEqual(crossed(5000, 1000), [
    [4500, 3000],
    [3500, 3000],
    [1500, 1000],
  ]);
  // Start and goal share an edge here, and the bridge at 4500 lies outside the stretch between
  // them.
  assert.deepEqual(crossed(4000, 3200), [[3500, 3200]]);
});

test("a highway has a bridge over an arm of the sea as over a river", () => {
  const island = (west: number, east: number): Island => {
    const corners = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? east : west, y: k > 1 ? 9000 : 0 }));
    return { name: `${west}`, points: corners, cell: null, landmass: null } as Partial<Island> as Island;
  };
  // Water lies from x = 4000 to 4300. Its middle is 4150, which is 3150 along a road that begins
  // at x = 1000.
  setLandShapes([island(0, 4000), island(4300, 9000)]);
  const [bridge, ...others] = finishNow(waterRuns([1000, 2000, 8000, 2000], { empty: true } as RiverIndex));
  assert.ok(Math.abs(bridge.x - 4150) < 50 && Math.abs(bridge.s - 3150) < 50 && bridge.y === 2000);
  assert.equal(others.length, 0);
});

test("a bridge found down while its road is laid closes no more than one found later", () => {
  const bridge = { x: 3000, y: 1000, s: 2000 };
  const work = addRoads([road([1000, 1000, 5000, 1000], { bridges: [bridge] })], "test", LAND);
  // A single step, so that the bridge falls while the job is under way; the same job is then
  // finished.
  work.next();
  gameState.bridgesKnownDown = [[3000, 1000]];
  resetBridges();
  closeRoadsAt(bridge);
  finishNow(work);
  assert.equal(wayBetween(2900, 1000, 1500, 1000), 1240);
});

test("places at a distance along the roads, for whoever is to arrive at a given time", () => {
  lay(road([1000, 1000, 9000, 1000]), road([5000, 1000, 5000, 5000]));
  // 4000 of the 6000 are used up at the junction, and the other 2000 lead up the side road or
  // straight on. The order found doesn't matter, hence the sort.
  const found = finishNow(placesAt(waysTo(1000, 1000), 6000)).map(({ x, y }) => [x, y]);
  assert.deepEqual(found.sort(), [
    [5000, 3000],
    [7000, 1000],
  ]);
  const onItsOwnRoad = finishNow(placesAt(waysTo(3000, 1000), 1500)).map(({ x, y }) => [x, y]);
  assert.deepEqual(onItsOwnRoad.sort(), [
    [1500, 1000],
    [4500, 1000],
  ]);
});

test("roads that no highway joins are used as well; from one network to another it is across country", () => {
  lay(road([1000, 1000, 30_000, 1000], { kind: "highway" }), road([1000, 20_000, 30_000, 20_000]));
  const roadShare = (from: Point, to: Point): number => {
    const unit = { type: "ground", vehicle: "jeep", alive: true, ...from } as LandUnit;
    routeUnit(unit, to.x, to.y);
    // The planner takes one step per call, so the ticks are played by hand. The unit has no
    // `mission`, so the limit on long detours doesn't apply to it.
    for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
    const { pts, k } = unit.route!;
    assert.deepEqual(pts.slice(-2), [to.x, to.y]);
    // `k[i]` belongs to the stretch that ends at point i; point 0 ends none and counts with length
    // 0.
    const isOnRoad = (_: number, i: number): boolean => k[i] > OFF_ROAD;
    const onRoad = k
      .map((_, i) => (i > 0 ? lineLength(pts.slice(2 * i - 2, 2 * i + 2)) : 0))
      .filter(isOnRoad);
    return onRoad.reduce((sum, length) => sum + length, 0) / lineLength(pts);
  };
  const [north, south] = [
    { x: 2000, y: 1300 },
    { x: 2000, y: 20_300 },
  ];
  // About 26,000 of 26,600 units are road, a share of 0.98.
  assert.ok(roadShare(south, { x: 28_000, y: 20_300 }) > 0.95);
  // About 23,000 along the highway, 19,000 across to the other road and 300 at either end: 23,000
  // / 42,600 is 0.54.
  const share = roadShare(north, { x: 25_000, y: 20_300 });
  assert.ok(share > 0.5 && share < 0.6, "to the place on the highway that is nearest, and straight over");
});

test("a unit that has left the road for a far spot drives on to it when it is sent there again", () => {
  lay(road([1000, 1000, 5000, 1000]));
  const sent = (x: number): number[] => {
    const unit = { type: "ground", vehicle: "jeep", alive: true, x, y: 1000 } as LandUnit;
    routeUnit(unit, 8000, 1000);
    for (let tick = 0; tick < 100; tick++) updateRoutePlanner();
    return unit.route!.pts;
  };
  // The road ends 3000 short of the spot. From x = 2000 the spot is 6000 away, so the road is
  // used; from 6000 it is 2000 away, nearer than the road's end is to it, and the drive goes
  // straight.
  assert.ok(sent(2000).length > 4, "by road");
  assert.deepEqual(sent(6000), [6000, 1000, 8000, 1000]);
});

test("a vehicle follows its road to the end, slows down to turn, and never leaves the line", () => {
  const unit = { x: 1000, y: 1000, vehicle: "jeep", heading: 0 } as LandUnit;
  const route = { pts: [1000, 1000, 1300, 1000, 1300, 1300], k: [0, 1, 2], bridges: [], i: 1, bi: 0 };
  let ticks = 0;
  while (!followRoute(unit, route)) {
    ticks++;
    const isOnLine = Math.abs(unit.y - 1000) < 1e-6 || Math.abs(unit.x - 1300) < 1e-6;
    // The cap on ticks also ends the loop for a vehicle that doesn't arrive.
    assert.ok(isOnLine && ticks < 600);
  }
  // Compared exactly: the vehicle has to stand on the last point itself, not merely near it.
  assert.deepEqual([unit.x, unit.y], [1300, 1300]);
  assert.ok(ticks > 450 && ticks < 500, `${ticks} ticks`);
  assert.ok(Math.abs(unit.heading! - Math.PI / 2) < 0.01);
});
