/*
 * Builds whole pieces of named theatres and checks the road network that comes out: gates are
 * reached, through roads don't run across each other, a lone airfield gets its way to the water,
 * and a highway stops where another road joins it. The theatres are made inside the test bodies,
 * so after the hook has loaded the game data. Roads are relative to their piece while gates are in
 * world units, so the piece's x and y are added or taken off before the two are compared.
 */
import assert from "node:assert/strict";
import { before, test } from "node:test";
import { loadGameData } from "../../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../../tools/without-screen/theatre-digest.js";
import type { TheaterMode } from "../../../core/campaign/difficulty.js";
import { buildTerrainData } from "../../build/terrain-job.js";
import type { Road } from "../../terrain-data.js";
import type { TerrainPiece } from "../../terrain-piece.js";
import { coastAt } from "../../texels.js";
import { ownsGround } from "../road-plan.js";

before(loadGameData);

type Segment = readonly [ax: number, ay: number, bx: number, by: number];

/** The segments of the roads between settlements, with the road that each is of. */
function throughRoads(roads: readonly Road[]): { road: Road; segment: Segment }[] {
  // Points are flat x, y pairs, so only even indices begin a segment, and the last pair begins
  // none: six numbers give the segments at 0 and 2.
  return roads
    .filter(({ kind }) => kind === "highway" || kind === "main" || kind === "secondary")
    .flatMap((road) =>
      road.pts
        .slice(0, -2)
        .flatMap((ax, k) =>
          k % 2 === 0
            ? [{ road, segment: [ax, road.pts[k + 1], road.pts[k + 2], road.pts[k + 3]] as const }]
            : [],
        ),
    );
}

/** True where two segments run through each other, away from their ends. */
function cross([ax, ay, bx, by]: Segment, [cx, cy, dx, dy]: Segment): boolean {
  // Signed distance of a point from the line through p and q; the sign tells the side.
  const side = (px: number, py: number, qx: number, qy: number, x: number, y: number): number =>
    ((qx - px) * (y - py) - (qy - py) * (x - px)) / Math.hypot(qx - px, qy - py);
  // Both ends must lie more than 1 off the line, so a road that ends on another doesn't count.
  // Against (0, 0)-(10, 0), a segment from (5, -3) to (5, 4) gives -3 and 4, a split; one that
  // stops at (5, 0) gives 0, none.
  const isSplit = (a: number, b: number): boolean => a * b < 0 && Math.min(Math.abs(a), Math.abs(b)) > 1;
  return (
    isSplit(side(ax, ay, bx, by, cx, cy), side(ax, ay, bx, by, dx, dy)) &&
    isSplit(side(cx, cy, dx, dy, ax, ay), side(cx, cy, dx, dy, bx, by))
  );
}

const PIECES: readonly { what: string; layout: TheaterMode; theatre: string; seed: string }[] = [
  { what: "villages lie beside a highway", layout: "archipelago", theatre: "a1", seed: "1ca41b07" },
  { what: "the canyon cuts land off", layout: "interior", theatre: "b1", seed: "a25b38b-t0" },
  { what: "a neighbour's airfield has its gate", layout: "interior", theatre: "b1", seed: "a25b387-t0" },
];

for (const { what, layout, theatre, seed } of PIECES)
  test(`where ${what}, roads lead to every gate and cross no other`, () => {
    const { islands } = newTheatre(layout, theatre);
    const piece = islands
      .flatMap((island): TerrainPiece[] => island.pieces ?? [island])
      .find((candidate) => candidate.seed === seed)!;
    piece.roadOpts = () => ({ bridges: true });
    const { roads } = buildTerrainData(piece);
    // Groundworks that belong to an airport are left out, and so are gates on ground that another
    // piece owns.
    const gates = (piece.landmass?.islands ?? [piece])
      .flatMap(({ airports, groundworks }) => [...airports, ...groundworks.filter(({ airport }) => !airport)])
      .flatMap(({ id, gate }) => (gate && ownsGround(piece, gate) ? [{ id, gate }] : []));
    // Without enough gates the loop below would pass having checked next to nothing.
    assert.ok(gates.length > 2);
    for (const { id, gate } of gates)
      assert.ok(
        roads.some(({ pts }) =>
          [0, pts.length - 2].some(
            (k) => Math.hypot(pts[k] + piece.x - gate.x, pts[k + 1] + piece.y - gate.y) < 1,
          ),
        ),
        `no road to ${id}`,
      );
    // Each pair is compared once. A road may cross itself, as its own segments are let through.
    const segments = throughRoads(roads);
    segments.forEach((one, i) => {
      for (const other of segments.slice(i + 1))
        assert.ok(
          one.road === other.road || !cross(one.segment, other.segment),
          `a ${one.road.kind} road crosses a ${other.road.kind} one at ${one.segment.slice(0, 2)}`,
        );
    });
  });

test("from an airfield that has an island to itself a road leads to the beach", () => {
  const { islands } = newTheatre("archipelago", "shop");
  const island = islands.find(({ name }) => name === "FROST ATOLL")!;
  island.roadOpts = () => ({ bridges: true });
  const data = buildTerrainData(island);
  const ends = data.roads.map(({ pts }) => [pts.slice(0, 2), pts.slice(-2)]);
  const { gate } = island.airports[0];
  const reached = [[gate.x - island.x, gate.y - island.y]];
  // The list grows while it is walked, and the loop takes up what is pushed, so this follows roads
  // from end to end. `includes` compares the arrays themselves, which works because `ends` is
  // built once; each end enters at most once, so the walk stops.
  for (const [x, y] of reached)
    for (const [first, last] of ends)
      for (const [from, to] of [
        [first, last],
        [last, first],
      ])
        if (Math.hypot(from[0] - x, from[1] - y) < 1 && !reached.includes(to)) reached.push(to);
  // With no road at the gate the list keeps its one entry. A single road already makes three: the
  // gate, the far end, then the near end found on the way back.
  assert.ok(reached.length > 2, "no road begins at the gate");
  // The road to the loop stops up to 165 inland, so only the ramp beyond the loop gets this near
  // to the water.
  assert.ok(
    reached.some(([x, y]) => coastAt(data, x, y) < 40),
    "nobody gets to the water",
  );
});

test("a highway ends on the last road that joins it", () => {
  const { islands } = newTheatre("coast", "look");
  const end = { x: 64_500, y: 220_500 };
  const piece = islands
    .flatMap(({ pieces = [] }) => pieces)
    .find((candidate) => candidate.cell && ownsGround(candidate, end))!;
  piece.roadOpts = () => ({ bridges: true });
  const { roads } = buildTerrainData(piece);
  const endsNear = roads.flatMap(({ kind, pts }) =>
    [0, pts.length - 2]
      .map((k) => ({ kind, x: pts[k] + piece.x, y: pts[k + 1] + piece.y }))
      .filter(({ x, y }) => Math.hypot(x - end.x, y - end.y) < 200),
  );
  const highway = endsNear.find(({ kind }) => kind === "highway");
  const joining = endsNear.find(({ kind }) => kind !== "highway");
  assert.ok(highway && joining);
  assert.ok(Math.hypot(highway.x - joining.x, highway.y - joining.y) < 1, "it sticks out into the fields");
});
