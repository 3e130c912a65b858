/** The squadron's wiki on the laptop: the two procedures that every pilot needs first. */

import { pageElement } from "../../core/page.js";
import { keyFor, keyName } from "../../flight/index.js";
import type { KeyAction } from "../../flight/input/key-actions.js";

let current = "takeoff";

function articleOf(id: string): HTMLElement | null {
  return pageElement("wikiArticle").querySelector(`[data-article="${CSS.escape(id)}"]`);
}

/** Whether the wiki can tell about something, so that a link to it may show. */
export function hasWikiArticle(id: string): boolean {
  return articleOf(id) !== null;
}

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
