import assert from "node:assert/strict";
import { test } from "node:test";
import { evaluate, GAME_ADDRESS, openPage } from "../../../desktop/page/game-page.js";
import { openGameView } from "../../../tools/window/look.js";

test("the ground's programs compile in a real browser", async () => {
  const view = await openGameView(320, 180);
  try {
    await openPage(view.page, GAME_ADDRESS);
    const check = `import("./src/world/ground/warm-up-ground.js").then((module) =>
      module.compileGround(document.createElement("canvas").getContext("webgl2")))`;
    assert.equal(await evaluate(view.page, check), "");
  } finally {
    await view.close();
  }
});
