/*
 * Checks the roads at two scales: small hand-made road lists go through a single stage, and whole
 * pieces of a theatre go through `buildTerrainData`. The hand-made plans hold a few fields and are
 * cast to the full types, so a stage that reads another field finds it undefined here. `finishNow`
 * drives each stage's job to its end before the results are read.
 */
import assert from "node:assert/strict";
import { before, test } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { segmentDistance } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { pointInPolygon } from "../../landscape/index.js";
import { buildTerrainData } from "../build/terrain-job.js";
import { readRoadEdge } from "../ground-queries.js";
import type { Road, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { texelOf } from "../texels.js";
import { roundCorners } from "./corners.js";
import type { RoadPlan } from "./road-plan.js";
import { roadSegments, SEGMENT } from "./road-segments.js";
import { rerasterRoads } from "./road-texture.js";

before(loadGameData);

/**
 * The first road is the one under test and the others are just its neighbours. The points are read
 * from the road after the job, so it doesn't matter whether the stage replaces the array or
 * changes it in place.
 */
function rounded(...roads: Road[]): number[] {
  finishNow(roundCorners({ data: { roads } as TerrainData, piece: {} as TerrainPiece } as RoadPlan));
  return roads[0].pts;
}

test("a track grows thinner where nobody goes on, and keeps its width up to another road", () => {
  const lastWidth = (...others: Road[]): number => {
    const roads: Road[] = [{ kind: "track", pts: [0, 0, 2000, 0] }, ...others];
    const data = { roads, brokenSpans: [], deckSpans: [] } as unknown as TerrainData;
    const { number_s, count } = finishNow(roadSegments(data));
    // Segments lie flat in one array, `SEGMENT` numbers each, so `o` is where a segment begins.
    // The one wanted reaches x = 2000, the track's end. Without a match the width would be
    // undefined and the assertions would fail.
    const end = Array.from({ length: count }, (_, s) => SEGMENT * s).find((o) => number_s[o + 2] === 2000)!;
    return number_s[end + 4];
  };
  assert.equal(lastWidth(), 1);
  assert.equal(lastWidth({ kind: "secondary", pts: [3000, 0, 2000, 0] }), 7);
});

test("a corner becomes a bend, but a junction and the road's ends stay", () => {
  const corner = (): Road => ({ kind: "main", pts: [0, 0, 900, 0, 900, 900] });
  const bend = rounded(corner());
  // The corner goes in as 3 points, which is 6 numbers; more than 10 means at least 6 points.
  assert.ok(bend.length > 10);
  assert.deepEqual(
    [bend.slice(0, 2), bend.slice(-2)],
    [
      [0, 0],
      [900, 900],
    ],
  );
  // Even places hold x and odd ones y, so this looks for the old corner (900, 0) as a whole point.
  assert.ok(!bend.some((x, k) => k % 2 === 0 && x === 900 && bend[k + 1] === 0));
  // The second leg goes 840 along and 306 aside: atan(306 / 840) is about 20 degrees.
  const slight = rounded({ kind: "main", pts: [0, 0, 900, 0, 1740, 306] });
  assert.ok(slight.length > 6 && !slight.includes(900), "a kink of 20 degrees");
  // Legs of only 40 between long ones leave little room for bends, yet the last point must
  // survive.
  const zigzag = rounded({ kind: "track", pts: [0, 0, 400, 0, 400, 40, 0, 40, 0, 80, 400, 80] });
  assert.deepEqual(zigzag.slice(-2), [400, 80]);
  // This road begins at the corner (900, 0), which makes it a junction: the first road must come
  // back unchanged.
  const joined: Road = { kind: "secondary", pts: [900, 0, 1500, -400] };
  assert.deepEqual(rounded(corner(), joined), corner().pts);
});

test("where a road turns into a track its width and surface change little by little", () => {
  // One track is short, with little room for the change, and one is long.
  for (const end of [300, 4000]) {
    const roads: Road[] = [
      { kind: "secondary", pts: [-500, 0, 0, 0] },
      { kind: "track", pts: [0, 0, end, 0] },
    ];
    const data = { roads, brokenSpans: [], deckSpans: [] } as unknown as TerrainData;
    const { number_s, count } = finishNow(roadSegments(data));
    // Begins at the second segment, as each is compared with the one stored before it.
    for (let o = SEGMENT; o < SEGMENT * count; o += SEGMENT) {
      assert.ok(
        Math.abs(number_s[o + 4] - number_s[o + 4 - SEGMENT]) <= 4,
        `the width jumps at ${number_s[o]}`,
      );
      assert.ok(
        Math.abs(number_s[o + 5] - number_s[o + 5 - SEGMENT]) <= 32,
        `the surface jumps at ${number_s[o]}`,
      );
    }
  }
});

function distanceTo({ pts }: Road, x: number, y: number): number {
  let nearest = Infinity;
  // Four numbers make a stretch, and stepping by two lets neighbouring stretches share a point. A
  // road of a single point has none and stays infinitely far.
  for (let k = 0; k + 3 < pts.length; k += 2)
    nearest = Math.min(nearest, segmentDistance(x, y, pts[k], pts[k + 1], pts[k + 2], pts[k + 3]));
  return nearest;
}

test("an island's streets cross one another, its roads lead to the compounds' gates, its tracks end above the beach", () => {
  const island = newTheatre("archipelago", "kestrel").islands.find(({ size }) => size > 9000)!;
  // Must be set before the build for the options to have an effect on it.
  island.roadOpts = () => ({ bridges: true });
  const data = buildTerrainData(island);
  const streets = data.roads.filter(({ kind }) => kind === "street");
  assert.ok(streets.length > 20);
  for (const street of streets) {
    const crosses = streets.some((other) => {
      if (other === street) return false;
      // Streets are laid with points 40 apart, so a crossing lies at most 20 from one of them,
      // within the limit of 25.
      for (let k = 0; k < street.pts.length; k += 2)
        if (distanceTo(other, street.pts[k], street.pts[k + 1]) < 25) return true;
      return false;
    });
    assert.ok(crosses, `the street at ${street.pts.slice(0, 2)} stands alone`);
  }
  const tracks = data.roads.filter(({ kind }) => kind === "track");
  assert.ok(tracks.length > 0);
  for (const { pts } of tracks) assert.ok(data.heights[texelOf(data, pts.at(-2)!, pts.at(-1)!)] > 10);

  const compounds = island.structures.filter(({ gate, airport, unplaced }) => gate && !airport && !unplaced);
  assert.ok(compounds.length > 0);
  for (const { id, x, y, gate } of compounds) {
    // Structures have world coordinates and roads those of the piece, hence the shift by `wx` and
    // `wy`.
    const nearest = (to: { x: number; y: number }): number =>
      Math.min(...data.roads.map((road) => distanceTo(road, to.x - data.wx, to.y - data.wy)));
    assert.ok(nearest(gate!) < 1, `no road to ${id}`);
    assert.ok(nearest({ x, y }) > 150, `a road across ${id}`);
  }

  assert.ok(data.bridges.length > 0);
  for (const bridge of data.bridges) {
    const { id, x, y, len } = bridge;
    // The span has to count as broken before its surroundings are painted again. It stays in the
    // list for the bridges that follow.
    data.brokenSpans.push(bridge);
    const hadDeck = rerasterRoads(data, x - len, y - len, x + len, y + len);
    assert.ok(!hadDeck, `the ground shows the deck of ${id} under the drawn one`);
  }
});

test("a highway leaves the ground at the canyon's rim", () => {
  const { landmass, islands } = newTheatre("interior", "m3-a");
  // The last two points of the deck's line: b is its end and a the point before.
  const [ax, ay, bx, by] = landmass!.canyonDecks[0].pts.slice(-4);
  const piece = islands
    .flatMap(({ pieces = [] }) => pieces)
    .find(({ cell }) => pointInPolygon(bx, by, cell!))!;
  piece.roadOpts = () => ({ bridges: true });
  const data = buildTerrainData(piece);
  // Samples from a to 60 percent of the way to b; a positive edge distance means that no road
  // covers the spot.
  for (const share of [0, 0.3, 0.6]) {
    const at = { x: lerp(ax, bx, share) - piece.x, y: lerp(ay, by, share) - piece.y };
    assert.ok(readRoadEdge(data, at) > 0, "a road hangs down the canyon's wall");
  }
});
