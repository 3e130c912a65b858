/** The squadron's wiki on the laptop: the two procedures that every pilot needs first. */

import { pageElement } from "../../core/screen/page.js";
import { hasWikiArticle } from "../../hud/index.js";
import { keyFor, keyName } from "../../input/index.js";
import type { KeyAction } from "../../input/key-actions.js";

let current = "takeoff";

/** Shows the article read last, with the keys as they are bound now. */
export function renderWiki(): void {
  for (const article of pageElement("wikiArticle").querySelectorAll<HTMLElement>("article")) {
    article.hidden = article.dataset.article !== current;
  }
  for (const link of pageElement("wikiNav").querySelectorAll<HTMLElement>("a")) {
    link.classList.toggle("active", link.dataset.wiki === current);
  }
  for (const cap of pageElement("wikiArticle").querySelectorAll<HTMLElement>("kbd[data-action]")) {
    cap.textContent = keyName(keyFor(cap.dataset.action as KeyAction));
  }
  pageElement("browserUrlText").textContent = `wiki.daver.fleet/q-71/${current}`;
}

export function showWikiArticle(id: string): void {
  if (hasWikiArticle(id)) current = id;
  renderWiki();
  pageElement("wikiArticle").scrollTop = 0;
}

/** Wires the contents, once at boot. */
export function initWiki(): void {
  for (const link of pageElement("wikiNav").querySelectorAll<HTMLElement>("a")) {
    link.addEventListener("click", (event) => {
      event.preventDefault();
      showWikiArticle(link.dataset.wiki as string);
    });
  }
}
