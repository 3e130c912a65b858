/** The built game in a real browser: how soon it shows something, how soon a sortie starts, how much memory it takes. */

import { readFileSync } from "node:fs";
import type { Remote } from "../../desktop/browser/remote-control.js";
import { evaluate, GAME_ADDRESS, openPage } from "../../desktop/page/game-page.js";
import type { Measures } from "../measure/budgets.js";
import { type GameView, openGameView } from "./look.js";

/** A measurement that waits longer than this has nothing to wait for, ms. */
const PATIENCE = 60_000;

/** Runs in the page until a condition holds. */
const until = (condition: string): string => `(async () => {
  const end = performance.now() + ${PATIENCE};
  while (!(${condition})) {
    if (performance.now() > end) throw new Error(${JSON.stringify(condition)} + " never came");
    await new Promise((next) => setTimeout(next, 20));
  }
})()`;

const click = (id: string): string => `document.getElementById("${id}").click()`;

/** The window in which sorties start; the last of them is still being flown when the measurements end. */
let flown: Promise<GameView> | null = null;

/** The campaign map's redraw with every sector secured, measured on the way to the first sortie, ms. */
let mapRedraw = Number.NaN;

/** Runs in the page: the median of many redraws. */
const REDRAW_MAP = `(async () => {
  const { gameState } = await import("./src/core/campaign/game-state.js");
  const secured = gameState.sectorsSecured;
  gameState.sectorsSecured = theaterManager.islands.map((island) => island.name);
  const times = Array.from({ length: 41 }, () => {
    const start = performance.now();
    theaterManager.draw();
    return performance.now() - start;
  });
  gameState.sectorsSecured = secured;
  theaterManager.draw();
  return times.sort((a, b) => a - b)[20];
})()`;

/** Opens the game at its main menu, a seed typed in. */
async function openMenu(page: Remote, seed: string): Promise<void> {
  await openPage(page, GAME_ADDRESS);
  await evaluate(page, until('!document.getElementById("menu").classList.contains("held")'));
  await evaluate(page, `document.getElementById("seedInput").value = "${seed}"`);
}

const START_CAMPAIGN = `${click("newGameButton")}; ${click("startNewGameButton")}`;
/** The opening scene shows. */
const THEATRE_STANDS = until('document.getElementById("scenePlayer").classList.contains("show")');
const SKIP_SCENE = `dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
${until('!document.getElementById("laptop").hidden')}`;

/** From the click on Start campaign to the opening scene: a session's first, when no code of it has run yet. */
async function secondsToTheatre(seed: string): Promise<number> {
  const { page, close } = await openGameView(1920, 1080);
  await openMenu(page, seed);
  await evaluate(page, 'import("./src/assets/load-behind-menu.js").then(({ gameLoaded }) => gameLoaded())');
  const start = performance.now();
  await evaluate(page, START_CAMPAIGN);
  await evaluate(page, THEATRE_STANDS);
  const seconds = (performance.now() - start) / 1000;
  await close();
  return seconds;
}

/** From the click on Start Sortie to the offer to take off, for a player who clicks as soon as the theatre stands. */
async function secondsToTakeoff(seed: string, { page }: GameView): Promise<number> {
  await openMenu(page, seed);
  await evaluate(page, START_CAMPAIGN);
  await evaluate(page, THEATRE_STANDS);
  await evaluate(page, SKIP_SCENE);
  mapRedraw = Number(await evaluate(page, REDRAW_MAP));
  const start = performance.now();
  await evaluate(page, click("launchMissionButton"));
  await evaluate(page, until('document.getElementById("launchBrief").matches(".ready:not(.leaving)")'));
  return (performance.now() - start) / 1000;
}

/** In the window in which all sorties start. */
async function launchAgain(seed: string): Promise<number> {
  flown ??= openGameView(1920, 1080);
  return secondsToTakeoff(seed, await flown);
}

/** The window with a sortie in flight; measured alone, a line has to start one. */
async function inFlight(): Promise<GameView> {
  if (!flown) await launchAgain("m3-budget");
  return flown ?? openGameView(1920, 1080);
}

/**
 * What the page's own process and the one that draws take together, in flight. Only Linux tells. The window is a fresh one:
 * what earlier sorties left is cleared away whenever the browser likes.
 */
async function gigabytesInFlight(): Promise<number> {
  const view = await openGameView(1920, 1080);
  await secondsToTakeoff("m3-budget", view);
  const { processInfo } = await view.browser.remote.send("SystemInfo.getProcessInfo");
  const kilobytes = processInfo
    .filter(({ type }) => type === "renderer" || type === "GPU")
    .map(({ id }) => /^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${id}/smaps_rollup`, "utf8"))?.[1]);
  await view.close();
  return kilobytes.reduce((sum, size) => sum + Number(size), 0) / 1e6;
}

/**
 * Runs in the page: what building the ground takes of each frame on the way across the land at 640 knots, ms: the 99th
 * percentile of the frames that have something to build. Behind the menu the game leaves the ground to it.
 */
const BUILD_GROUND = `(async () => {
  const { buildInFlight } = await import("./src/streaming/index.js");
  const { player } = await import("./src/core/jet/player.js");
  const { THEATER_SIZE } = await import("./src/core/constants.js");
  const menu = document.getElementById("menu");
  const place = { x: player.x, y: player.y };
  const way = place.y < THEATER_SIZE / 2 ? 16 : -16;
  const times = [];
  menu.hidden = false;
  for (let frame = 0; frame < 4000; frame++) {
    await new Promise((next) => setTimeout(next));
    place.y += way;
    const start = performance.now();
    buildInFlight(place);
    times.push(performance.now() - start);
  }
  const busy = times.filter((time) => time > 0.5).sort((a, b) => b - a);
  return busy[Math.floor(busy.length / 100)];
})()`;

/** The last flight in this window. */
async function groundInFrame(): Promise<number> {
  const view = await inFlight();
  await evaluate(view.page, until('document.getElementById("launchFade").hidden'));
  const longest = Number(await evaluate(view.page, BUILD_GROUND));
  await view.close();
  return longest;
}

export const measures: Measures = {
  firstTheatre: () => secondsToTheatre("m3-a"),
  deckLaunch: () => launchAgain("m2-budget"),
  fieldLaunch: () => launchAgain("m3-budget"),
  map: async () => {
    if (Number.isNaN(mapRedraw)) await launchAgain("m2-budget");
    return mapRedraw;
  },
  memory: gigabytesInFlight,
  groundFrame: groundInFrame,
};
