/** A portal of the display: a page's place on the glass, with its labels above and below. */

import { makeElement } from "../../core/screen/page.js";
import { surfaceOf } from "./glass.js";
import { type ScreenName, screenScale, typeScale } from "./layout.js";
import { type CockpitPage, pieceNode } from "./page.js";

export interface Portal {
  page: CockpitPage;
  screen: ScreenName;
  element: HTMLElement;
  /** Fills its body, and the words over it. */
  canvas: HTMLCanvasElement;
  words: HTMLElement;
}

function labels(className: string, texts: readonly string[]): HTMLElement {
  const row = makeElement("div", className);
  row.append(...texts.map((text) => makeElement("span", "", text)));
  return row;
}

export function addPortal(parent: HTMLElement, page: CockpitPage, screen: ScreenName): Portal {
  const element = makeElement("section");
  element.id = page.id;
  const body = makeElement("div", "body");
  const canvas = document.createElement("canvas");
  const words = makeElement("div", "words");
  body.append(canvas, words);
  if (page.header.length > 0) element.append(labels("header", page.header));
  element.append(body);
  if (page.footer.length > 0) element.append(labels("footer", page.footer));
  parent.append(element);
  return { page, screen, element, canvas, words };
}

/** A page that fails says so in its own portal, and takes nothing else with it. */
export function drawPortal({ page, screen, element, canvas, words }: Portal): void {
  try {
    page.paint?.(surfaceOf(canvas, screenScale[screen], typeScale(screen)));
    if (page.write) words.replaceChildren(...page.write().map(pieceNode));
    element.classList.remove("failed");
  } catch (error) {
    console.error("cockpit:", page.id, error);
    element.classList.add("failed");
  }
}
