/** The line over the laptop's theatre map: which theatre this is, from which seed, and how far the campaign is. */

import { gameState } from "../../../core/campaign/game-state.js";
import { makeElement, pageElement } from "../../../core/screen/page.js";
import type { Theatre } from "../../../core/world/theatre.js";

function titleCase(name: string): string {
  return name.toLowerCase().replace(/\b\w/g, (letter) => letter.toUpperCase());
}

function strong(id: string, text: string | number): HTMLElement {
  const element = makeElement("b", "", String(text));
  element.id = id;
  return element;
}

export function showPageHeading({ theaterName, islands }: Theatre): void {
  pageElement("theaterStats").replaceChildren(
    `${titleCase(theaterName)} Theatre · Seed `,
    strong("displaySeed", gameState.seed ?? ""),
    " · Sectors secured ",
    strong("sectorsSecured", gameState.sectorsSecured.length),
    ` / ${islands.length}`,
  );
  pageElement("showPayloadButton").classList.toggle("flash", gameState.newWeapons.length > 0);
}
