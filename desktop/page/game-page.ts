/** What the shell does with the game's page: opens it, runs script in it, takes its picture. */

import type { Remote } from "../browser/remote-control.js";
import { GAME_ORIGIN, type GameServer } from "./game-server.js";

export const GAME_ADDRESS = `${GAME_ORIGIN}/index.html`;

/** Runs a script in the page and gives its value, awaited; an error in it is thrown here. */
export async function evaluate(page: Remote, expression: string): Promise<unknown> {
  const { result, exceptionDetails } = await page.send("Runtime.evaluate", {
    expression,
    awaitPromise: true,
    returnByValue: true,
  });
  if (exceptionDetails)
    throw new Error(
      exceptionDetails.exception?.description ?? exceptionDetails.exception?.value ?? exceptionDetails.text,
    );
  return result.value;
}

/** Leads the page to an address of the game and waits until it has loaded. */
export async function openPage(page: Remote, address: string): Promise<void> {
  await page.send("Page.navigate", { url: address });
  await evaluate(
    page,
    'new Promise((done) => (document.readyState === "complete" ? done() : addEventListener("load", () => done())))',
  );
}

/** A PNG of what the page shows now. */
export async function takePicture(page: Remote): Promise<Buffer> {
  const { data } = await page.send("Page.captureScreenshot", { format: "png" });
  return Buffer.from(data, "base64");
}

/** Gives the page the cookie that opens the game folder; through the page itself, since its browser may be in private mode. */
export function openGameFolder(page: Remote, { secret }: GameServer): Promise<void> {
  return page.send("Network.setCookies", {
    cookies: [{ ...secret, url: GAME_ORIGIN, httpOnly: true, sameSite: "Strict" }],
  });
}

/** Holds the page to the game: every way to another address is cut off, and the game runs on. */
export async function stayInGame(page: Remote): Promise<void> {
  page.on("Fetch.requestPaused", ({ requestId, request }) => {
    const answer = request.url.startsWith(`${GAME_ORIGIN}/`)
      ? page.send("Fetch.continueRequest", { requestId })
      : page.send("Fetch.failRequest", { requestId, errorReason: "Aborted" });
    answer.catch(() => undefined); // The request has gone with its page.
  });
  await page.send("Fetch.enable", { patterns: [{ resourceType: "Document" }] });
}

export interface PageMessage {
  /** "log", "info", "warning", "error" or "debug". */
  level: string;
  text: string;
}

/** Everything that the page says or suffers: console lines, uncaught errors, files that could not be loaded. */
export function onPageMessage(page: Remote, handle: (message: PageMessage) => void): void {
  page.on("Runtime.consoleAPICalled", ({ type, args }) => {
    const text = args.map(
      (arg) => arg.description ?? (typeof arg.value === "string" ? arg.value : JSON.stringify(arg.value)),
    );
    handle({ level: type, text: text.join(" ") });
  });
  page.on("Runtime.exceptionThrown", ({ exceptionDetails }) => {
    handle({ level: "error", text: exceptionDetails.exception?.description ?? exceptionDetails.text });
  });
  page.on("Log.entryAdded", ({ entry }) => {
    handle({ level: entry.level, text: entry.url ? `${entry.text} (${entry.url})` : entry.text });
  });
}
