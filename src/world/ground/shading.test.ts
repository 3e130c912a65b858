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

/** A plateau west of a plain, heights in height units, and the range of heights in their piece. */
interface Step {
  west: number;
  east: number;
  hLo: number;
  hHi: number;
  treeTop: number;
}

/**
 * What the graphics card works out along a line down that step, a place every 6 world units: how much the rock adds to the
 * ground's height, and, from the step's foot on, the light. It runs in the page, which knows modules by their way from its folder.
 */
async function reliefDown({ west, east, ...land }: Step): Promise<{ rock: number[]; light: number[] }> {
  const { app } = await import("../../../src/core/screen/renderer.js");
  const { finishNow } = await import("../../../src/core/time/time-sliced-job.js");
  const { pieceTextures, pieceUniforms } = await import("../../../src/world/ground/ground-programs.js");
  const { reliefOf } = await import("../../../src/world/ground/relief-sheets.js");
  while (!app.renderer) await new Promise(requestAnimationFrame);

  const [side, edge] = [48, 18];
  const place = { W: side, H: side, texel: 100, ox: 0, oy: 0, nox: 0, noy: 0, seed: 0, maxH: 320 };
  const grid = { ...place, ...land, fringe: 1, urbanScale: 1, owned: true, urbanGrids: [] };
  const pixels = new Uint8Array(4 * side * side);
  for (let texel = 0; texel < side * side; texel++) {
    const height = texel % side < edge ? west : east;
    const word = Math.round(((height - land.hLo) / (land.hHi - land.hLo)) * 65_535);
    pixels.set([word >> 8, word & 255, 255, 4], 4 * texel);
  }
  const packed = { pixels, sdScale: 1 };
  const ground = {
    data: grid as unknown as import("../../terrain/terrain-data.js").TerrainData,
    textures: finishNow(pieceTextures(grid, packed)),
    pieceUniforms: pieceUniforms(grid, packed),
    towers: [],
  };
  const rect = { x0: 0, y0: 0, x1: 1, y1: 1 };
  const square = { x: 1600, y: 1600, side: 1600, rect, highest: 0, hasLand: true, relief: null };
  const { texture } = reliefOf(ground, { ...square, place: [16, 16, 16] });

  const { gl, renderTarget } = app.renderer;
  renderTarget.bind(texture, false);
  const row = new Float32Array(4 * texture.width);
  gl.readPixels(0, texture.height >> 1, texture.width, 1, gl.RGBA, gl.FLOAT, row);
  const foot = Math.ceil(((edge + 2 - 16) / 16) * texture.width);
  const channel = (k: number): number[] => Array.from(row.filter((_, i) => i % 4 === k));
  return { rock: channel(0), light: channel(2).slice(foot) };
}

const down = (step: Step): ReturnType<typeof reliefDown> =>
  evaluate(view.page, script(`reliefDown(${JSON.stringify(step)})`, [reliefDown])) as ReturnType<
    typeof reliefDown
  >;

test("the shade of a canyon's wall ends softly", async () => {
  const { light } = await down({ west: 0, east: -700, hLo: -700, hHi: 320, treeTop: 0 });
  assert.ok(Math.min(...light) < 0.6 && light[light.length - 1] > 0.95, "from shade to sun");
  const steps = light.slice(1).map((value, i) => Math.abs(value - light[i]));
  assert.ok(Math.max(...steps) < 0.05, `the light leaps by ${Math.max(...steps)}`);
});

test("a mountain wall's rock runs on into a piece with other heights", async () => {
  const step = { west: 315, east: 200, treeTop: 440 };
  const { rock } = await down({ ...step, hLo: 0, hHi: 320 });
  const nextDoor = await down({ ...step, hLo: -9, hHi: 1900 });
  assert.ok(Math.max(...rock) - Math.min(...rock) > 5, "there are crags");
  const apart = rock.map((height, i) => Math.abs(height - nextDoor.rock[i]));
  assert.ok(Math.max(...apart) < 1, `${Math.max(...apart)} apart`);
});
