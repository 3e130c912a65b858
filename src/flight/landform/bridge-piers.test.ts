import assert from "node:assert/strict";
import { after, before, test } from "node:test";
import { player, playerCentre } from "../../core/jet/player.js";
import type { Landmass } from "../../landscape/landmass/landmass.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { theaterManager } from "../../theatre/index.js";
import { builtIslands, terrainIslands } from "../../world/ground-lift.js";
import { putInFlight } from "../test-pilot.fixture.js";
import { deckGeometry, nudgeUnderBridges } from "./bridge-piers.js";

/** Heights across a canyon that runs from north to south, and a bridge over it. */
const ACROSS = [150, -650, -650, -650, 150];
const deck = { pts: [500, 1000, 4500, 1000] };

before(() => {
  const heights = Float32Array.from([...ACROSS, ...ACROSS]);
  const terrain = { wx: 0, wy: 0, ox: 0, oy: 0, W: ACROSS.length, H: 2, texel: 1000, heights };
  builtIslands.push({ cell: null, terrain } as unknown as TerrainPiece);
  theaterManager.landmass = { canyonDecks: [deck] } as unknown as Landmass;
});
after(() => {
  builtIslands.length = 0;
  theaterManager.landmass = null;
});

test("a bridge waits for the land that its shadow falls on", () => {
  const later = { pts: [...deck.pts] };
  const square = [4000, 0, 9000, 0, 9000, 5000, 4000, 5000];
  const cell = Array.from({ length: 4 }, (_, i) => ({ x: square[2 * i], y: square[2 * i + 1] }));
  const neighbour = { cell, terrain: null } as unknown as TerrainPiece;
  terrainIslands.push(neighbour);
  assert.equal(deckGeometry(later), null);
  terrainIslands.length = 0;
  assert.ok(deckGeometry(later));
});

test("a jet passes under a bridge between its piers, as it is seen", () => {
  const geometry = deckGeometry(deck);
  assert.ok(geometry && geometry.piers.length > 3);
  const { piers } = geometry;
  for (const heading of [180, 200, 340, 0]) {
    const course = (heading * Math.PI) / 180;
    for (const pier of piers) {
      putInFlight(
        { x: pier.x - 900 * Math.sin(course), y: pier.y - pier.head + 900 * Math.cos(course) },
        heading,
      );
      let nearest = Infinity;
      for (let tick = 0; tick < 180; tick++) {
        player.prevX = player.x;
        player.prevY = player.y;
        player.x += 10 * Math.sin(course);
        player.y -= 10 * Math.cos(course);
        nudgeUnderBridges();
        for (const { x, y, head } of piers)
          nearest = Math.min(nearest, Math.hypot(x - playerCentre().x, y - head - playerCentre().y));
      }
      assert.ok(nearest > 90, `heading ${heading}: ${nearest} from a pier`);
    }
  }
});

test("a pier is out of sight where it stands behind the near rim", () => {
  const heights = Float32Array.from(ACROSS.flatMap((height) => [height, height]));
  const terrain = { wx: 20_000, wy: 0, ox: 0, oy: 0, W: 2, H: ACROSS.length, texel: 400, heights };
  builtIslands.push({ cell: null, terrain } as unknown as TerrainPiece);
  const southwards = deckGeometry({ pts: [20_400, 200, 20_400, 1800] });
  const [first, , last] = southwards!.piers;
  assert.equal(first.seenFrom, first.lift);
  assert.ok(last.seenFrom > last.lift + 50, `${last.seenFrom} above ${last.lift}`);
});
