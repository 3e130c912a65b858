import assert from "node:assert/strict";
import { readFile } from "node:fs/promises";
import { mock, test } from "node:test";
import { Texture, TextureSource } from "pixi.js";
import { BANK_ANGLES } from "../core/constants.js";
import type { AssetFiles } from "../core/pictures/asset-files.js";
import { jetSprites } from "../core/pictures/jet-sprites.js";
import { buildingFrame, palmSprites } from "../core/pictures/palm-sprites.js";
import { shipAtlasTextures } from "../core/pictures/sprite-registry.js";
import { initBaseSprites, setupLayers } from "../core/screen/layers.js";
import { loadAllAssets } from "./load-all-assets.js";

const GAME = new URL("../../game/", import.meta.url);

/** The shipped files, where a picture is only as large as its header says. */
function shippedFiles(missing = ""): AssetFiles {
  const read = async (path: string): Promise<Buffer> => {
    if (missing && path.includes(missing)) throw new Error(`${path} is missing`);
    return readFile(new URL(path, GAME));
  };
  return {
    address: (path) => path,
    async picture(path) {
      const file = await read(path);
      // A PNG has its name in bytes 1 to 3 and its width and height as big-endian numbers at bytes
      // 16 and 20. Other formats are not measured and count as 1024 × 1024.
      const isPng = file.toString("latin1", 1, 4) === "PNG";
      const resolution = path.includes("@2x") ? 2 : 1;
      const source = new TextureSource({
        width: (isPng ? file.readUInt32BE(16) : 1024) / resolution,
        height: (isPng ? file.readUInt32BE(20) : 1024) / resolution,
      });
      return new Texture({ source, label: path });
    },
    data: async (path) => JSON.parse((await read(path)).toString("utf8")),
  };
}

// Must come before the load, which puts its textures on the sprites of this same module.
setupLayers();
initBaseSprites();
// There is nothing here to draw the ship in 3D with, and the load says so.
mock.method(console, "error", () => {});

test("the shipped sheets hold every frame that the game draws", async () => {
  const warn = mock.method(console, "warn", () => {});
  await loadAllAssets(shippedFiles());
  // Each optional set that fails warns once, so an empty list proves that all of them were found
  // and cut.
  assert.deepEqual(warn.mock.calls, []);

  // With 64 headings a step is 5.625 degrees, and 61 steps make 343.
  const north343 = jetSprites["+00"][61].frame;
  assert.deepEqual([north343.x, north343.y], [29 * 255, 7 * 255]);
  for (const sets of [jetSprites, jetSprites.gearHalf, jetSprites.gearDown])
    for (const bank of BANK_ANGLES) assert.equal(sets?.[bank].length, 64);
  for (const gear of ["up", "half", "down"] as const)
    assert.deepEqual(Object.keys(jetSprites.pitch?.[gear] ?? {}), ["+5", "-5"]);
  const flipped = jetSprites.mv?.sets.loop180[0];
  assert.equal(flipped?.width, 255, "a trimmed frame keeps its full size");

  assert.equal(palmSprites.buildingBase, 288);
  assert.equal(palmSprites.tree.length, 752);
  assert.equal(palmSprites.shadow.length, 752);
  // 287 is the last place before the buildings, which start at 288: tree shadows are drawn at
  // scale 1, those of buildings at 2.
  assert.deepEqual([palmSprites.shadowScale[287], palmSprites.shadowScale[buildingFrame(0, 0)]], [1, 2]);
  assert.equal(shipAtlasTextures[9].width, 256);
  warn.mock.restore();
});

test("a missing file stops the game only when it cannot do without it", async (t) => {
  const warn = t.mock.method(console, "warn", () => {});
  await assert.rejects(loadAllAssets(shippedFiles("tank-data.json")), /tank-data\.json/);
  await assert.rejects(loadAllAssets(shippedFiles("compound-atlas-1")), /compound-atlas-1/);
  // Both loads failed before the optional sets were begun, so nothing has been warned of yet.
  assert.equal(warn.mock.callCount(), 0);
  // Only the picture is missing while its data file is there; one of the two is enough to drop the
  // set, and the load still succeeds.
  await loadAllAssets(shippedFiles("interceptor-pitch-atlas.png"));
  assert.deepEqual(
    warn.mock.calls.map((call) => String(call.arguments[0])),
    ["interceptor pitch sprites missing: it drops into the canyon level."],
  );
});
