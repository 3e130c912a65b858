/** The wiki: up and down through the contents, and aside into the article, which up and down then scroll. */

import { pageElement } from "../../../core/screen/page.js";
import type { Direction } from "../directions.js";
import { readOn } from "../scrolling.js";
import { isShown } from "../stops.js";

/** The entry from which the article was entered. */
let entered: HTMLElement | null = null;

/** The headings and links that show, in reading order. */
export function wikiEntries(): HTMLElement[] {
  return [...pageElement("wikiNav").querySelectorAll<HTMLElement>("summary, a")].filter(isShown);
}

function entryBeside(): HTMLElement | null {
  if (entered && isShown(entered)) return entered;
  const active = pageElement("wikiNav").querySelector<HTMLElement>("a.active");
  if (active && isShown(active)) return active;
  return active?.closest("details")?.querySelector("summary") ?? wikiEntries()[0] ?? null;
}

function fromArticle(article: HTMLElement, direction: Direction): HTMLElement | null {
  if (direction === "left") return entryBeside();
  readOn(article, direction);
  return article;
}

export function wikiRoute(from: HTMLElement, direction: Direction): HTMLElement | null {
  const article = pageElement("wikiArticle");
  if (!isShown(article)) return null;
  if (from === article) return fromArticle(article, direction);
  const entries = wikiEntries();
  if (from.matches(".btab") && direction === "down") return entries[0] ?? null;
  const at = entries.indexOf(from);
  if (at < 0 || direction === "left") return null;
  if (direction === "right") {
    entered = from;
    return article;
  }
  if (direction === "up") return entries[at - 1] ?? from;
  return entries[at + 1] ?? pageElement("startButton");
}
