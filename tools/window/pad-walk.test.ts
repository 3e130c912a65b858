/** The game's screens under gamepad and keyboard, in a real window: only there do their stops have places. */

import assert from "node:assert/strict";
import { after, before, test } from "node:test";
import { evaluate, GAME_ADDRESS, openPage } from "../../desktop/page/game-page.js";
import type { Direction } from "../../src/menus/pad-navigation/directions.js";
import type { Stop } from "../../src/menus/pad-navigation/stops.js";
import { type GameView, openGameView, pressKey } from "./look.js";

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
  keepHighlight(root);
  moveHighlight(first);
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
  const pad = window.pad = { index: 0, id: "Test", mapping: "standard", connected: true, axes: [0, 0, 0, 0],
    buttons: Array.from({ length: 17 }, () => ({ pressed: false, value: 0 })) };
  navigator.getGamepads = () => [pad];
  const frames = window.frames = async (count) => { while (count--) await new Promise(requestAnimationFrame); };
  window.tap = async (button) => {
    await frames(2); // A press that is there before the screen belongs to the one before it.
    pad.buttons[button] = { pressed: true, value: 1 };
    await frames(1); // A longer push would go on by itself where frames take long.
    pad.buttons[button] = { pressed: false, value: 0 };
    await frames(3);
  };
  window.isOpen = (id) => !document.getElementById(id).hidden;
  window.isLearning = () => document.querySelector("#padSetupTable .active") !== null;
  window.isOn = (selector) => document.querySelector(".pad-focus")?.matches(selector) === true;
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
/** The pause of a flight that is none: nothing moves below the screens that follow. */
const PAUSE = `
  const { setGameRunning } = await import("./src/core/run-flags.js");
  setGameRunning(true);
  (await import("./src/hud/index.js")).holdFlight();
  setGameRunning(false);`;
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
  ["pause", `${click("closeSecuredPopup")} document.getElementById("laptop").hidden = true; ${PAUSE}`, 4],
  ["controller setup", click("pausePadSetupButton"), 10],
];

test("every stop of every screen is reached by pushes alone", { timeout: 1_800_000 }, async () => {
  for (const [name, open, least] of SCREENS) {
    await run(open);
    const { missed, reached } = (await run(`return (${missedStops})();`)) as Awaited<
      ReturnType<typeof missedStops>
    >;
    assert.deepEqual(missed, [], name);
    assert.ok(reached >= least, `${name}: only ${reached} stops`);
  }
});

/** One campaign with three saves, so that the list of them has something to ask about. */
const SAVES = `
  const { gameState } = await import("./src/core/campaign/game-state.js");
  const { readCampaigns, writeCampaigns } = await import("./src/saves/stored-campaigns.js");
  (await import("./src/saves/save-store.js")).recordSave(gameState);
  const [campaign] = readCampaigns();
  const [save] = campaign.saves;
  campaign.saves = [0, 1, 2].map((hours) => ({ ...save, at: save.at - hours * 3_600_000 }));
  writeCampaigns([campaign]);
  ${SHOW} showMenu("main");`;
/** A sector whose card is longer than the screen, with the highlight on the map's last one to the right. */
const LONG_CARD = `
  ${SHOW} showMenu("theater");
  const { moveHighlight } = await import("./src/menus/pad-navigation/highlight.js");
  const { sectorStops } = await import("./src/menus/pad-navigation/stops.js");
  const sectors = sectorStops(document.getElementById("laptop"));
  moveHighlight(sectors.reduce((last, stop) => (stop.x > last.x ? stop : last)));
  document.getElementById("sectorDesc").append(...Array.from({ length: 60 }, () => document.createElement("br")));`;

const [A, B, LB, RB, UP, DOWN, LEFT, RIGHT] = [0, 1, 4, 5, 12, 13, 14, 15];
/** The controller setup learns RB for the afterburner. */
const LEARN = `
  document.querySelector("#padSetupTable tr:nth-child(4) button").click();
  await frames(25); await tap(${RB}); await frames(15);`;
/** What a thumb presses, and where that must lead. Each goes on from the one before, or from what is opened first. */
const WALK: readonly [name: string, presses: readonly number[], expected: string, open?: string][] = [
  ["B leaves the controller setup", [B], `!isOpen("padSetupOverlay") && isOpen("dialogue")`],
  ["and comes back to the key that opened it", [RIGHT, A, B], `isOn("#pausePadSetupButton")`],
  ["B resumes the flight", [B], `!isOpen("dialogue")`],
  ["the next pause begins at Resume", [], `isOn("#resumeButton")`, PAUSE],
  [
    "a control that was just learnt outlives a B that tries it",
    [B],
    `isOpen("padSetupOverlay") && isOn("#padSetupSave")`,
    `${click("pausePadSetupButton")} await frames(3);
     ${LEARN}`,
  ],
  [
    "and a stick that tries it",
    [],
    `isOn("#padSetupSave")`,
    `pad.axes = [1, 0, 0, 0]; await frames(5); pad.axes = [0, 0, 0, 0];`,
  ],
  ["setting up one by A ends at Save", [UP, A], `isOn("#padSetupSave") && isLearning()`],
  [
    "and so does setting up all of them",
    [LEFT, LEFT, LEFT, A],
    `isOn("#padSetupSave") && isLearning()`,
    click("padSetupSkip"),
  ],
  [
    "RB turns to the payload",
    [B, RB],
    `isOn("#leadLoadoutButton")`,
    `${click("padSetupCancel")} ${SHOW} showMenu("theater");`,
  ],
  ["a weapon that is loaded full leaves the highlight on its row", [DOWN, DOWN, A], `isOn(".weapon-row")`],
  [
    "where a second press unloads nothing",
    [A],
    `isOn(".weapon-row") && document.querySelector(".pad-focus .quick-btn").disabled`,
  ],
  ["CLEAR lies one step to the right", [RIGHT, A], `isOn(".weapon-row") && !isOn(":has(b)")`],
  ["RB turns to the wiki", [RB], `isOpen("wikiPage")`],
  ["RB turns to the theatre again", [RB], `isOpen("theaterMap") && isOn("#theaterOverviewButton")`],
  ["LB turns back", [LB], `isOpen("wikiPage")`],
  ["B leads to the theatre", [B], `isOpen("theaterMap") && isOn("#backToTheaterButton")`],
  ["a press on the tab stays there", [A], `isOpen("theaterMap")`],
  ["B leads on to the way out", [B, A], `isOn("#shutdownButton")`],
  ["the speaker leaves its menu open", [], `isOpen("startMenu")`, click("tbSpeaker", "tbSpeaker")],
  ["and closes its menu again", [B], `!isOpen("startMenu") && isOn("#startButton")`],
  ["a long card is entered from the map", [RIGHT], `isOn("#sectorInfo")`, LONG_CARD],
  ["and read on", [DOWN, DOWN], `document.getElementById("sectorInfo").scrollTop > 200`],
  ["and left for the map", [LEFT], `!isOn("#sectorInfo") && isOpen("theaterMap")`],
  ["the title's buttons end at the top", [UP, UP, UP, UP], `isOn("#newGameButton")`, SAVES],
  ["down stays in the card", [A, RIGHT, DOWN], `isOn("#newGameCard *")`],
  ["right of the last difficulty lies nothing", [UP, UP, RIGHT, RIGHT, RIGHT], `isOn(".choice:last-child")`],
  ["Cancel leads back to the buttons", [B, DOWN, A, UP, A, RIGHT, DOWN, DOWN, A], `isOn("#menuNav *")`],
  ["a save is opened at its Start", [B, A, RIGHT, DOWN, A], `isOn("#resumeStart")`, click("loadGameButton")],
  ["B leads back to that save", [B], `isOn(".save-row") && isOn(":nth-child(3)")`],
  [
    "a campaign's deletion asks, with the harmless answer first",
    [UP, UP, A],
    `isOn(".asking [data-pad-back]")`,
  ],
  ["B keeps the campaign", [B], `isOn(".deletion button") && !document.querySelector(".asking")`],
  [
    "the Ace question leads back to what asked it",
    [B],
    `isOn("#startNewGameButton")`,
    `document.getElementById("newGameButton").click();
     (await import("./src/menus/pad-navigation/highlight.js")).moveHighlight(document.getElementById("startNewGameButton"));
     (await import("./src/menus/index.js")).confirmAce(() => {}); await frames(3);`,
  ],
  [
    "what a card covers hears no pad",
    [LEFT, A],
    `!document.querySelector(".pad-focus") && isOpen("newGameCard")`,
    `document.getElementById("missionCard").hidden = false;`,
  ],
  [
    "a control that is being learnt steers no menu",
    [UP],
    `isOn("#padSetupButton")`,
    `document.getElementById("missionCard").hidden = true; ${click("padSetupButton")} await frames(3);
     document.querySelector("#padSetupTable button").click();`,
  ],
  ["leaving the card ends that", [UP], `isOn("#audioButton")`, click("audioButton")],
  ...[A, B].map((button): (typeof WALK)[number] => [
    `button ${button} on the Controls card takes nothing that was just learnt with it`,
    [button],
    `isOn("#padSetupSave")`,
    `${click("audioButton", "padSetupButton")} await frames(3);
     (await import("./src/menus/pad-navigation/highlight.js")).moveHighlight(document.getElementById("audioButton"));
     ${LEARN}`,
  ]),
  [
    "without its pad the highlight goes, and the mouse goes on",
    [DOWN],
    `isOpen("newGameCard") && !document.querySelector(".pad-focus, .pad-mode")`,
    `navigator.getGamepads = () => []; ${click("newGameButton")}`,
  ],
];

test("A does what the eye expects, and B leads back", { timeout: 1_800_000 }, async () => {
  await run("await tap(12); await tap(13);");
  for (const [name, presses, expected, open = ""] of WALK) {
    const taps = presses.map((button) => `await tap(${button});`).join("");
    const focus = `document.querySelector(".pad-focus")?.outerHTML.slice(0, 120)`;
    const wrong = await run(`${open} await frames(3); ${taps} return ${expected} ? null : String(${focus});`);
    assert.equal(wrong, null, name);
  }
});

/** Each box, what opens it, and the button below it that the keyboard stands on. */
const BOXES: readonly [name: string, screen: string, button: string, open: string][] = [
  [
    "aceConfirm",
    // The card takes the keyboard to its seed a moment after it has opened.
    `${SHOW} showMenu("main"); document.activeElement.blur(); ${click("newGameButton")}
     while (document.activeElement.id !== "seedInput") await frames(1);`,
    "startNewGameButton",
    `(await import("./src/menus/index.js")).confirmAce(() => {});`,
  ],
  [
    "sectorSecuredPopup",
    `${SHOW} showMenu("theater");`,
    "theaterOverviewButton",
    `(await import("./src/core/screen/popup.js")).openPopup(document.getElementById("sectorSecuredPopup"));`,
  ],
  [
    "padSetupOverlay",
    `document.getElementById("laptop").hidden = true; ${PAUSE}`,
    "pausePadSetupButton",
    click("pausePadSetupButton"),
  ],
];

test("below a box the keyboard is dead, and goes on where it was however that closes", {
  timeout: 1_800_000,
}, async () => {
  await run("navigator.getGamepads = () => [pad];");
  const closings: readonly ((box: string) => Promise<unknown>)[] = [
    () => pressKey(view.page, "Escape"),
    () => run(`await tap(${B});`),
    (box) =>
      run(`document.querySelector("#${box} :is([data-pad-default], #padSetupSave + button)").click();`),
    (box) => run(`document.getElementById("${box}").hidden = true;`),
  ];
  for (const [box, screen, button, open] of BOXES) {
    await run(`${screen} await frames(3);`);
    for (const [i, close] of closings.entries()) {
      await run(`document.getElementById("${button}").focus(); ${open}`);
      for (let tab = 0; tab < 3; tab++) {
        await pressKey(view.page, "Tab");
        const isInside = await run(
          `return document.getElementById("${box}").contains(document.activeElement);`,
        );
        assert.ok(isInside, `${box}, Tab ${tab}`);
      }
      await close(box);
      assert.equal(
        await run("await frames(3); return document.activeElement.id;"),
        button,
        `${box}, closing ${i}`,
      );
    }
  }
});

test("the wiki shows its main page for whatever it does not know, or what only another campaign had released", async () => {
  const address = `(await import("./src/menus/index.js")).showWikiArticle("ID");
    return document.getElementById("browserUrlText").textContent;`;
  assert.match(String(await run(address.replace("ID", "e-sam-site"))), /\/Q-71\/SAM_site$/);
  assert.match(String(await run(address.replace("ID", "constructor"))), /\/Q-71$/);
  assert.match(String(await run(address.replace("ID", "w-mako"))), /\/Q-71\/MAKO_Hypersonic$/);
  const afterwards = await run(`
    (await import("./src/weapons/index.js")).payloadManager.weapon("MAKO Hypersonic").unlocked = false;
    ${click("wikiTab")}
    return document.getElementById("browserUrlText").textContent;`);
  assert.match(String(afterwards), /\/Q-71$/);
});

test("the title's button that began a campaign hears no key once the laptop is up", async () => {
  const focused = await run(`
    ${SHOW} showMenu("main");
    ${click("newGameButton")}
    document.getElementById("startNewGameButton").focus();
    showMenu("theater");
    return document.activeElement.id;`);
  assert.equal(focused, "");
});
