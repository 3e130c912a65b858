/** The game's screens under a gamepad, in a real window: only there do the stops have places. */

import assert from "node:assert/strict";
import { after, before, test } from "node:test";
import { evaluate, GAME_ADDRESS, openPage } from "../../desktop/page/game-page.js";
import type { Direction } from "../../src/menus/pad-navigation/directions.js";
import type { Stop } from "../../src/menus/pad-navigation/stops.js";
import { type GameView, openGameView } from "./look.js";

let view: GameView;
const run = (script: string): Promise<unknown> => evaluate(view.page, `(async () => { ${script} })()`);

/** Sent to the page as text: pushes from every stop every way, and names those that are never reached from the first. */
async function missedStops(): Promise<{ missed: string[]; reached: number }> {
  const { move } = await import("../../src/menus/pad-navigation/move.js");
  const { highlight, moveHighlight, keepHighlight } = await import(
    "../../src/menus/pad-navigation/highlight.js"
  );
  const { screenInFront } = await import("../../src/menus/pad-navigation/screens.js");
  const { elementStops, firstStop, sectorStops } = await import("../../src/menus/pad-navigation/stops.js");
  const root = screenInFront()?.root;
  if (!root) throw new Error("no screen is in front");
  const nameOf = (stop: Stop): string =>
    "sector" in stop ? stop.sector.name : stop.id || stop.dataset.wiki || (stop.textContent ?? "").trim();
  /** Those of one name are numbered. */
  const stops = (): Map<string, Stop> => {
    const named = new Map<string, Stop>();
    for (const stop of [...elementStops(root), ...sectorStops(root)]) {
      const name = nameOf(stop);
      let number = 1;
      while (named.has(`${name} ${number}`)) number++;
      named.set(`${name} ${number}`, stop);
    }
    return named;
  };
  const standsOn = (): string | null => {
    for (const [name, stop] of stops()) {
      const { stop: here } = highlight;
      if (here && (stop === here || ("sector" in stop && "sector" in here && stop.sector === here.sector)))
        return name;
    }
    return null;
  };
  const pushFrom = (name: string, direction: Direction): string | null => {
    moveHighlight(stops().get(name) ?? null);
    // A long list scrolls first.
    for (let push = 0; push < 50; push++) {
      keepHighlight(root);
      const now = standsOn();
      if (now !== name) return now;
      move(direction, root);
    }
    return null;
  };
  const first = firstStop(root);
  moveHighlight(first);
  keepHighlight(root);
  const reached = new Set([standsOn() ?? ""]);
  for (const name of reached)
    for (const direction of ["left", "right", "up", "down"] as const) {
      const next = pushFrom(name, direction);
      if (next) reached.add(next);
    }
  const missed = [...stops().keys()].filter((name) => !reached.has(name));
  moveHighlight(first);
  return { missed, reached: reached.size };
}

/** A pad in the page that presses buttons as a thumb does, over some drawn frames. */
const PAD = `
  window.__name = (sent) => sent; // The test's compiler names its functions with it.
  const pad = { index: 0, id: "Test", mapping: "standard", connected: true, axes: [0, 0, 0, 0],
    buttons: Array.from({ length: 17 }, () => ({ pressed: false, value: 0 })) };
  navigator.getGamepads = () => [pad];
  const frames = async (count) => { while (count--) await new Promise(requestAnimationFrame); };
  window.tap = async (button) => {
    await frames(2); // A press that is there before the screen belongs to the one before it.
    for (const pressed of [true, false]) { pad.buttons[button] = { pressed, value: +pressed }; await frames(3); }
  };
  window.isOpen = (id) => !document.getElementById(id).hidden;
  window.focused = () => document.querySelector(".pad-focus")?.id;
  await frames(70);
`;

const CAMPAIGN = `
  const { gameState, newGameState } = await import("./src/core/campaign/game-state.js");
  const { payloadManager } = await import("./src/weapons/index.js");
  while (payloadManager.weapons.length < 16) await new Promise((next) => setTimeout(next, 50));
  Object.assign(gameState, newGameState(), { seed: "pad", difficulty: "lieutenant" });
  theaterManager.generateTheater("pad");
  for (const weapon of payloadManager.weapons) weapon.unlocked = true;
`;
const SHOW = `const { showMenu } = await import("./src/hud/index.js");`;
const click = (...ids: string[]): string =>
  ids.map((id) => `document.getElementById("${id}").click();`).join("");

before(async () => {
  view = await openGameView(1280, 720);
  await openPage(view.page, GAME_ADDRESS);
  await run(
    `while (document.getElementById("menu").classList.contains("held")) await new Promise(requestAnimationFrame);`,
  );
  await run(PAD);
  await run(CAMPAIGN);
});
after(() => view.close());

/** How each screen comes up, and the fewest stops that it has. */
const SCREENS: readonly [name: string, open: string, least: number][] = [
  ["title, new game", click("newGameButton"), 10],
  ["title, saves", click("loadGameButton"), 4],
  ["title, sound", click("audioButton"), 11],
  ["title, controls", click("padSetupButton"), 8],
  ["Ace question", `(await import("./src/menus/index.js")).confirmAce(() => {});`, 2],
  ["theatre", `${click("aceBack")} ${SHOW} showMenu("theater");`, 8],
  ["payload", click("showPayloadButton"), 50],
  ["wiki", click("wikiTab"), 5],
  ["start menu", click("startButton"), 5],
  [
    "sector secured",
    `${SHOW} showMenu("theater"); 
     (await import("./src/core/screen/popup.js")).openPopup(document.getElementById("sectorSecuredPopup"));`,
    1,
  ],
  [
    "pause",
    `${click("closeSecuredPopup")} document.getElementById("laptop").hidden = true;
     (await import("./src/campaign/index.js")).showDialogue("PAUSED", "");`,
    4,
  ],
  ["controller setup", click("pausePadSetupButton"), 10],
];

test("every stop of every screen is reached by pushes alone", { timeout: 500_000 }, async () => {
  for (const [name, open, least] of SCREENS) {
    await run(open);
    const { missed, reached } = (await run(`return (${missedStops})();`)) as Awaited<
      ReturnType<typeof missedStops>
    >;
    assert.deepEqual(missed, [], name);
    assert.ok(reached >= least, `${name}: only ${reached} stops`);
  }
});

test("A does what the highlight stands on when it is let go, and B leads back", {
  timeout: 100_000,
}, async () => {
  const [a, b, lb, rb] = [0, 1, 4, 5];
  const steps: readonly [name: string, button: number, expected: string][] = [
    ["B leaves the controller setup", b, `!isOpen("padSetupOverlay") && isOpen("dialogue")`],
    ["B resumes the flight", b, `!isOpen("dialogue")`],
  ];
  for (const [name, button, expected] of steps)
    assert.ok(await run(`await tap(${button}); return ${expected};`), name);
  await run(`${SHOW} showMenu("theater");`);
  const laptop: typeof steps = [
    ["RB turns to the payload", rb, `isOpen("payloadMenu") && focused() === "leadLoadoutButton"`],
    ["RB turns to the wiki", rb, `isOpen("wikiPage")`],
    ["RB turns to the theatre again", rb, `isOpen("theaterMap") && focused() === "theaterOverviewButton"`],
    ["LB turns back", lb, `isOpen("wikiPage")`],
    ["B leads to the theatre", b, `isOpen("theaterMap") && focused() === "backToTheaterButton"`],
    ["a press on the tab stays there", a, `isOpen("theaterMap")`],
  ];
  for (const [name, button, expected] of laptop)
    assert.ok(await run(`await tap(${button}); return ${expected};`), name);
});

test("the wiki shows its main page for whatever it does not know", async () => {
  const address = `(await import("./src/menus/index.js")).showWikiArticle("ID");
    return document.getElementById("browserUrlText").textContent;`;
  assert.match(String(await run(address.replace("ID", "e-sam-site"))), /\/Q-71\/SAM_site$/);
  assert.match(String(await run(address.replace("ID", "constructor"))), /\/Q-71$/);
});
