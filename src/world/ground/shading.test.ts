import assert from "node:assert/strict";
import { after, before, test } from "node:test";
import { evaluate, GAME_ADDRESS, openPage } from "../../../desktop/page/game-page.js";
import { script } from "../../../tools/window/fly-over.js";
import { type GameView, openGameView } from "../../../tools/window/look.js";

let view: GameView;

before(async () => {
  view = await openGameView(320, 180);
  await openPage(view.page, GAME_ADDRESS);
});
after(() => view.close());

test("the ground's programs compile in a real browser", async () => {
  const check = `import("./src/world/ground/warm-up-ground.js").then((module) =>
    module.compileGround(document.createElement("canvas").getContext("webgl2")))`;
  assert.equal(await evaluate(view.page, check), "");
});

/**
 * The light on a canyon's floor, from below its western wall eastwards: a value every 6 world units. It runs in the page,
 * which knows modules by their way from its own folder.
 */
async function lightBelowWall(): Promise<number[]> {
  const { app } = await import("../../../src/core/screen/renderer.js");
  const { finishNow } = await import("../../../src/core/time/time-sliced-job.js");
  const { pieceTextures, pieceUniforms } = await import("../../../src/world/ground/ground-programs.js");
  const { reliefOf } = await import("../../../src/world/ground/relief-sheets.js");
  while (!app.renderer) await new Promise(requestAnimationFrame);

  const [side, rim, hLo, hHi] = [48, 18, -700, 320];
  const data = { W: side, H: side, texel: 100, ox: 0, oy: 0, nox: 0, noy: 0, seed: 0, hLo, hHi, maxH: hHi };
  const grid = { ...data, treeTop: 0, fringe: 1, urbanScale: 1, owned: true, urbanGrids: [] };
  const plateau = Math.round((-hLo / (hHi - hLo)) * 65_535);
  const pixels = new Uint8Array(4 * side * side);
  for (let texel = 0; texel < side * side; texel++) {
    const height = texel % side < rim ? plateau : 0;
    pixels.set([height >> 8, height & 255, 255, 4], 4 * texel);
  }
  const packed = { pixels, sdScale: 1 };
  const land = {
    data: grid as unknown as import("../../terrain/terrain-data.js").TerrainData,
    textures: finishNow(pieceTextures(grid, packed)),
    pieceUniforms: pieceUniforms(grid, packed),
    towers: [],
  };
  const rect = { x0: 0, y0: 0, x1: 1, y1: 1 };
  const square = { x: 1600, y: 1600, side: 1600, rect, highest: 0, hasLand: true, relief: null };
  const { texture } = reliefOf(land, { ...square, place: [16, 16, 16] });

  const { gl, renderTarget } = app.renderer;
  renderTarget.bind(texture, false);
  const row = new Float32Array(4 * texture.width);
  gl.readPixels(0, texture.height >> 1, texture.width, 1, gl.RGBA, gl.FLOAT, row);
  const foot = Math.ceil(((rim + 2 - 16) / 16) * texture.width);
  return Array.from(row.filter((_, i) => i % 4 === 2).subarray(foot));
}

test("the shade of a canyon's wall ends softly", async () => {
  const light = (await evaluate(view.page, script("lightBelowWall()", [lightBelowWall]))) as number[];
  assert.ok(Math.min(...light) < 0.6 && light[light.length - 1] > 0.95, "from shade to sun");
  const steps = light.slice(1).map((value, i) => Math.abs(value - light[i]));
  assert.ok(Math.max(...steps) < 0.05, `the light leaps by ${Math.max(...steps)}`);
});
