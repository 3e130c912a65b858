/** The squadron's wiki on the laptop: its contents, and one article at a time, written anew whenever it is shown. */

import { makeElement, pageElement } from "../../core/screen/page.js";
import { padDiagram } from "../../input/index.js";
import { bringIntoView } from "../pad-navigation/scrolling.js";
import { mainPage, PAD_DIAGRAM } from "./articles/main-page.js";
import { allArticles, type WikiGroup, wikiContents } from "./contents.js";

let current = mainPage.id;
/** The contents' groups as the player left them. */
const openGroups = new Set(["vehicles", "systems", "procedures"]);

function link(id: string, title: string, locked = false): HTMLElement {
  const element = makeElement("a", locked ? "wiki-locked" : "", title) as HTMLAnchorElement;
  element.href = `#${id}`;
  element.dataset.wiki = id;
  element.classList.toggle("active", id === current);
  return element;
}

function groupList({ key, title, items }: WikiGroup): HTMLElement {
  const group = makeElement("details") as HTMLDetailsElement;
  group.dataset.group = key;
  group.open = openGroups.has(key);
  group.append(
    makeElement("summary", "", title),
    ...items.map((item) => link(item.id, item.title, item.locked)),
  );
  return group;
}

/** Opens the group that holds the article, and never closes one. */
function drawContents(): void {
  const groups = wikiContents();
  const holds = ({ key, items }: WikiGroup): boolean =>
    items.some(({ id }) => id === current) || (key === "weapons" && current.startsWith("w-"));
  const holder = groups.find(holds);
  if (holder) openGroups.add(holder.key);
  const nav = pageElement("wikiNav");
  nav.replaceChildren(
    makeElement("h3", "", "Contents"),
    link(mainPage.id, "Main page"),
    ...groups.map(groupList),
  );
  const active = nav.querySelector<HTMLElement>(".active");
  if (active) bringIntoView(active);
}

/** Other articles' names stand out in a text, but only the contents lead there. */
function withoutLinks(markup: string): string {
  return markup.replace(/<a data-wiki="[^"]*">(.*?)<\/a>/gs, '<b class="wiki-ref">$1</b>');
}

export function showWikiArticle(id: string): void {
  const article = allArticles().get(id) ?? mainPage;
  current = article.id;
  drawContents();
  const { title } = article;
  const text = makeElement("article");
  text.innerHTML = withoutLinks(article.body());
  text.prepend(
    makeElement("h1", "wiki-title", title),
    makeElement("p", "wiki-from", "From the Q-71 Wiki, the squadron's reference"),
  );
  const pane = pageElement("wikiArticle");
  pane.replaceChildren(text);
  text.querySelector(`#${PAD_DIAGRAM}`)?.replaceWith(padDiagram());
  pane.scrollTop = 0;
  const path = article === mainPage ? "" : `/${encodeURIComponent(title.replaceAll(" ", "_"))}`;
  pageElement("browserUrlText").textContent = `wiki.daver.fleet/Q-71${path}`;
}

/** Shows the article read last; what another campaign had released may be classified in this one. */
export function renderWiki(): void {
  const isOpen = wikiContents().some(({ items }) =>
    items.some(({ id, locked }) => id === current && !locked),
  );
  showWikiArticle(isOpen ? current : mainPage.id);
}

function followLink(event: MouseEvent): void {
  const id = (event.target as Element).closest<HTMLElement>("[data-wiki]")?.dataset.wiki;
  if (id === undefined) return;
  event.preventDefault();
  showWikiArticle(id);
  // Pressed with Enter: the arrow keys scroll what it has led to.
  if (event.isTrusted && event.detail === 0) pageElement("wikiArticle").focus();
}

function noteGroup({ target }: Event): void {
  if (!(target instanceof HTMLDetailsElement) || !target.isConnected) return;
  const key = target.dataset.group as string;
  if (target.open) openGroups.add(key);
  else openGroups.delete(key);
}

/** Without its picture or clip an article stays whole: its figure goes. A weapon's box says so. */
function dropMissing({ target }: Event): void {
  const missing = target as Element;
  (missing.closest("figure") ?? missing).remove();
}

/** Wires the page, once at boot. */
export function initWiki(): void {
  pageElement("wikiPage").addEventListener("click", followLink);
  // The keyboard scrolls what it stands on.
  pageElement("wikiArticle").tabIndex = 0;
  // These two don't bubble.
  pageElement("wikiNav").addEventListener("toggle", noteGroup, { capture: true });
  pageElement("wikiArticle").addEventListener("error", dropMissing, { capture: true });
}
