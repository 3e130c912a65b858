import assert from "node:assert/strict";
import { test } from "node:test";
import { evaluate, GAME_ADDRESS, openPage } from "../../desktop/page/game-page.js";
import { loadGameData } from "../without-screen/game-data.js";
import { CAMPAIGNS, LAYOUTS, newTheatre, theatreDigest } from "../without-screen/theatre-digest.js";
import { openGameView } from "./look.js";

// Browsers differ in the last bits of a sine, and a save made in one must find its targets in another.
test("the window makes the very theatres that Node makes", { timeout: 1_800_000 }, async () => {
  loadGameData();
  const view = await openGameView(640, 360);
  try {
    await openPage(view.page, GAME_ADDRESS);
    for (const layout of LAYOUTS) {
      const campaign = { ...CAMPAIGNS[layout], theaterMode: layout, sectorsCleared: [], reinforcements: [] };
      const inWindow = await evaluate(
        view.page,
        `(async () => {
          const { gameState, newGameState } = await import("./src/core/campaign/game-state.js");
          const { compoundSprites } = await import("./src/core/pictures/compound-sprites.js");
          // The game still loads behind the menu, and compounds have no parts before their table has come.
          while (Object.keys(compoundSprites.layouts).length === 0)
            await new Promise((next) => setTimeout(next, 50));
          Object.assign(gameState, newGameState(), ${JSON.stringify(campaign)});
          theaterManager.generateTheater("both");
          return (${theatreDigest})(theaterManager);
        })()`,
      );
      assert.deepEqual(inWindow, theatreDigest(newTheatre(layout, "both")), layout);
    }
  } finally {
    await view.close();
  }
});
