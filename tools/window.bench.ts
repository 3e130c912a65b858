/** The built game in a real browser: how soon it shows something, how soon a sortie starts, how much memory it takes. */

import { readFileSync } from "node:fs";
import { evaluate, GAME_ADDRESS, openPage } from "../desktop/game-page.js";
import type { Measures } from "./bench.js";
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

/** A game whose menu stands, shared by the measurements that need one. */
let menu: Promise<GameView> | null = null;
function openMenu(): Promise<GameView> {
  menu ??= openGameView(1920, 1080).then(async (view) => {
    await openPage(view.page, GAME_ADDRESS);
    await evaluate(view.page, until('!document.getElementById("menu").classList.contains("held")'));
    return view;
  });
  return menu;
}

async function secondsToClip(): Promise<number> {
  const start = performance.now();
  const view = await openGameView(1920, 1080);
  await view.page.send("Page.navigate", { url: GAME_ADDRESS });
  await evaluate(view.page, until('document.getElementById("menuVideo")?.currentTime > 0'));
  const seconds = (performance.now() - start) / 1000;
  await view.close();
  return seconds;
}

/** A mainland, from the click on Start Sortie to the offer to take off. */
async function secondsToTakeoff(): Promise<number> {
  const { page } = await openMenu();
  await evaluate(page, 'document.getElementById("seedInput").value = "m2-budget"');
  await evaluate(page, `${click("newGameButton")}; ${click("startNewGameButton")}`);
  await evaluate(
    page,
    until('!document.getElementById("laptop").hidden && document.getElementById("theatreWait").hidden'),
  );
  const start = performance.now();
  await evaluate(page, click("launchMissionButton"));
  await evaluate(page, until('document.getElementById("launchBrief").classList.contains("ready")'));
  return (performance.now() - start) / 1000;
}

/** What the page's own process and the one that draws take together, in flight. Only Linux tells. */
async function gigabytesInFlight(): Promise<number> {
  const view = await openMenu();
  const { processInfo } = await view.browser.remote.send("SystemInfo.getProcessInfo");
  const kilobytes = processInfo
    .filter(({ type }) => type === "renderer" || type === "GPU")
    .map(({ id }) => /^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${id}/smaps_rollup`, "utf8"))?.[1]);
  await view.close();
  return kilobytes.reduce((sum, size) => sum + Number(size), 0) / 1e6;
}

export const measures: Measures = {
  startClip: secondsToClip,
  takeoff: secondsToTakeoff,
  memory: gigabytesInFlight,
};
