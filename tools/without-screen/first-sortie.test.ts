import assert from "node:assert/strict";
import { test } from "node:test";
import { evaluate, GAME_ADDRESS, onPageMessage, openPage } from "../../desktop/page/game-page.js";
import { openGameView } from "../window/look.js";

/** Runs in the page until a condition holds. */
const until = (condition: string): string =>
  `(async () => { while (!(${condition})) await new Promise((next) => setTimeout(next, 50)); })()`;

test("a new player gets from the title to the deck, and loses nothing when the graphics card is reset", {
  timeout: 1_800_000,
}, async () => {
  const view = await openGameView(640, 360);
  const errors: string[] = [];
  onPageMessage(view.page, ({ level, text }) => {
    // Sounds may be missing: the game asks for each and does without.
    if (level === "error" && !text.includes("/audio/")) errors.push(text);
  });
  const go = (script: string): Promise<unknown> => evaluate(view.page, script);
  try {
    await openPage(view.page, GAME_ADDRESS);
    await go(until('!menu.classList.contains("held") || !bootFailure.hidden'));
    assert.equal(await go("bootFailureReason.textContent"), "");
    await go('newGameButton.click(); seedInput.value = "first"; startNewGameButton.click()');
    await go(until('scenePlayer.classList.contains("show")'));
    await go('dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }))');
    await go(until("!laptop.hidden"));
    await go("showPayloadButton.click(); launchMissionButton.click()");
    await go(until('launchBrief.classList.contains("leaving")'));
    await go(until("launchFade.hidden"));
    assert.deepEqual(errors, []);

    // The graphics card is reset in flight: the game starts anew, and nothing is lost.
    const startsAnew = new Promise((loaded) => view.page.on("Page.loadEventFired", loaded));
    await go('gameCanvas.getContext("webgl2").getExtension("WEBGL_lose_context").loseContext()');
    await startsAnew;
    await go(until("!notice.hidden"));
    assert.match(String(await go("notice.textContent")), /graphics card was reset/);
    assert.match(String(await go("saveList.textContent")), /Archipelago · first/);
  } finally {
    await view.close();
  }
});
