/*
 * Exercises the tile cache without a screen, with a stub in the renderer's place, by reading what
 * reaches the stub and what the cache answers. The first two tests boot the game and run frames up
 * to takeoff; the others put hand-made pieces into terrainIslands and call the cache directly.
 * Tiles, terrainIslands, the landform, the camera and app.renderer are shared, so each test finds
 * what the one before it left. The order counts: the test at three zooms sets up no land and draws
 * the piece left by the canyon test.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import type { Container, RenderTexture } from "pixi.js";
import { bootWithoutScreen, startCampaign } from "../../../tools/without-screen/game-in-node.js";
import { startAtSector } from "../../campaign/index.js";
import { prepareSortie } from "../../campaign/launch/launch.js";
import { gameState } from "../../core/campaign/game-state.js";
import { playerCentre } from "../../core/jet/player.js";
import { clearTakeoffPoint } from "../../core/jet/takeoff-point.js";
import { camera, view } from "../../core/screen/camera.js";
import { islandLayer } from "../../core/screen/layers.js";
import { app } from "../../core/screen/renderer.js";
import { placeCamera } from "../../drawing/place-camera.js";
import { settleCamera } from "../../flight/index.js";
import type { Landform } from "../../landscape/landform/landform.js";
import { evictTerrain } from "../../streaming/finish-piece.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../streaming/terrain-builds.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { theaterManager } from "../../theatre/index.js";
import { builtIslands, terrainIslands } from "../ground-lift.js";
import { setLandform } from "../theatre-land.js";
import { GroundLayer } from "./ground-programs.js";
import {
  clearTerrainTiles,
  invalidateTerrainTiles,
  isSeaHidden,
  terrainTilesSettled,
  updateTerrainCache,
} from "./tile-cache.js";

/** Counts the pictures of the ground in place of drawing them. */
function countPictures(): Map<RenderTexture, number> {
  const pictures = new Map<RenderTexture, number>();
  // Whatever is asked of gl is a function that returns null, so code that talks to gl directly
  // runs without a context.
  const renderer = {
    gl: new Proxy({}, { get: () => () => null }),
    screen: { width: 1920, height: 1080 },
    render({ container, target }: { container: Container; target: RenderTexture }) {
      // Counts render calls per target, not tiles: a tile drawn in two layers would count 2, and a
      // target handed on from a dropped tile keeps its count.
      if (container === islandLayer) pictures.set(target, (pictures.get(target) ?? 0) + 1);
    },
  };
  // Without a renderer updateTerrainCache returns at once, so this has to come before the first
  // update that a test relies on.
  Object.assign(app, { renderer });
  return pictures;
}

/** The frames behind the loading screen until nothing waits any more, or too many. */
function framesToTakeoff(): number {
  const { x, y } = playerCentre();
  settleCamera();
  placeCamera();
  // The bound turns a launch that never settles into Infinity, which fails the callers'
  // comparisons instead of hanging the run.
  for (let frame = 1; frame < 2000; frame++) {
    updateTerrainBuilds({ x, y }, 40);
    // Unseen, the cache draws at most three tiles in view a frame, and none before the land under
    // it is built.
    updateTerrainCache(camera, view.w, view.h, false);
    // Asked only after an update: the cache counts its missing tiles there, and before the first
    // one it would seem settled with nothing drawn.
    if (terrainReadyNear(x, y) && terrainTilesSettled()) return frame;
  }
  return Infinity;
}

test("a launch draws each picture of the ground once, and waits for none that is out of view", async () => {
  await bootWithoutScreen();
  await startCampaign("wusk103");
  startAtSector(theaterManager.islands.find(({ name }) => name === gameState.sectorsSecured[0])!);
  prepareSortie();
  const pictures = countPictures();
  assert.ok(framesToTakeoff() < Infinity);
  assert.ok(pictures.size > 0);
  // A tile drawn before its land was built would go stale and be rendered again into the same
  // target, giving 2.
  assert.ok([...pictures.values()].every((times) => times === 1));

  // Land is let go of before its pictures could be drawn again, and the next sortie starts on the ship.
  evictTerrain(builtIslands[0]);
  // No update has run since takeoff, so no tile counts as missing: the answer comes from a stale
  // one. The evicted piece must therefore lie under a tile in view.
  assert.equal(terrainTilesSettled(), false);
  clearTakeoffPoint();
  prepareSortie();
  // Stale tiles in view would wait for their land to be built again. Once the view has moved away
  // the cache drops them, so they hold up nothing.
  assert.ok(framesToTakeoff() < 100);
  assert.equal(isSeaHidden(), false);
});

test("nobody sees the sea from a field in the middle of a mainland", async () => {
  await bootWithoutScreen();
  await startCampaign("m3-a");
  prepareSortie();
  countPictures();
  assert.ok(framesToTakeoff() < Infinity);
  // The ring round the view comes a little later.
  for (let frame = 0; frame < 100; frame++) updateTerrainCache(camera, view.w, view.h, false);
  // The answer takes in the ring, which starts after 12 whole frames and grows by one tile a
  // frame, so 100 frames leave room for nearly ninety. No land is built in that loop: what lies
  // under the ring must stand already.
  assert.equal(isSeaHidden(), true);
});

test("ground that comes late is drawn anew as far south as a canyon's floor shows", () => {
  countPictures();
  const side = 5000;
  // Gives (0, 0), (5000, 0), (5000, 5000) and (0, 5000): the corners in order round the square, in
  // the same world units as its middle.
  const corners = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? side : 0, y: k > 1 ? side : 0 }));
  // Without a groundMesh the piece has no patches to go by, so its distance from a tile alone
  // decides whether it is drawn there.
  const piece = { x: side / 2, y: side / 2, size: side, cell: corners, terrainContainer: {} };
  terrainIslands.splice(0, Infinity, piece as unknown as TerrainPiece);
  const isDrawnAnew = (southOfPiece: number): boolean => {
    // Empties tiles, stale marks and the list of open sea, so that one case can't answer for the
    // next.
    clearTerrainTiles();
    // Seen ground is drawn at once, whether its land is built or not, so no tile is missing
    // afterwards and only a stale one can unsettle the cache.
    updateTerrainCache({ x: 2000, y: side + southOfPiece }, 500, 10, true);
    invalidateTerrainTiles(terrainIslands[0]);
    return !terrainTilesSettled();
  };
  setLandform({ kind: "canyon" } as Landform);
  // For a canyon the cache also measures from a point farther north by the floor's drop. That
  // brings 1300 units within reach, but not 3500.
  assert.deepEqual([isDrawnAnew(1300), isDrawnAnew(3500)], [true, false]);
  setLandform(null);
  // The same 1300 units without a canyon are out of reach, which shows that the drop made the
  // difference.
  assert.equal(isDrawnAnew(1300), false);
});

test("the ground's pictures meet without a gap, however coarse a small window has them", () => {
  const pictures = countPictures();
  const before = camera.zoom;
  for (const zoom of [0.65, 0.5, 0.37]) {
    camera.zoom = zoom;
    // A new resolution destroys the targets of the zoom before, so they must leave the map before
    // the sources are read.
    pictures.clear();
    updateTerrainCache({ x: 2000, y: 2000 }, 500, 10, true);
    assert.ok(pictures.size > 0);
    for (const { source } of pictures.keys()) {
      // What the renderer does to a picture before it draws one: whole pixels alone remain.
      source.resize(source.width, source.height);
      // With groundResolution at 1, zoom 0.65 asks for 512 × 0.975 = 499.2 px, which the cache
      // rounds up to 500. Left at 499.2, the resize would round to 499 px and the picture would
      // come out narrower than 512.
      assert.deepEqual([source.width, source.height], [512, 512]);
    }
  }
  camera.zoom = before;
});

test("where two coasts meet, no shallows are drawn over the other's land", () => {
  countPictures();
  const patch = { rect: { x0: -5000, y0: -5000, x1: 5000, y1: 5000 }, hasLand: false };
  // The patch reaches 5000 units each way from the piece's middle at the origin, so it meets the
  // one tile in view.
  const newPiece = (landmass: object | null) => ({
    x: 0,
    y: 0,
    size: 4000,
    cell: null,
    landmass,
    terrainContainer: {},
    groundMesh: {
      cached: { part: { uniforms: { uLayer: 0 } }, mesh_p: new Map([[patch, {}]]) },
      patches: [patch],
    },
  });
  const layersDrawn = (pieces: ReturnType<typeof newPiece>[]): number[][] => {
    const drawn: number[][] = [];
    // The layer is read during the call, since the cache sets the same uniform again before the
    // next layer.
    app.renderer.render = () =>
      void drawn.push(pieces.map(({ groundMesh }) => groundMesh.cached.part.uniforms.uLayer));
    terrainIslands.splice(0, Infinity, ...(pieces as unknown as TerrainPiece[]));
    clearTerrainTiles();
    updateTerrainCache({ x: 10, y: 10 }, 10, 10, false);
    // The tile in view comes before the ring, so two layers fill both entries. With a single layer
    // the second entry may be a ring tile's, and only the first one counts.
    return drawn.slice(0, 2);
  };
  const mainland = {};
  const { All, Shallows, Land } = GroundLayer;
  assert.deepEqual(layersDrawn([newPiece(mainland), newPiece(mainland)])[0], [All, All]);
  // A piece with no landmass is a coast of its own, even beside another such piece: comparing null
  // with null alone would take the two for one island.
  for (const other of [mainland, null])
    assert.deepEqual(layersDrawn([newPiece(null), newPiece(other)]), [
      [Shallows, Shallows],
      [Land, Land],
    ]);
});
