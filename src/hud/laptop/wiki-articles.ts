/** What the squadron's wiki can tell about. */

import { pageElement } from "../../core/screen/page.js";

/** Whether it has an article, so that a link to it may show. */
export function hasWikiArticle(id: string): boolean {
  return pageElement("wikiArticle").querySelector(`[data-article="${CSS.escape(id)}"]`) !== null;
}
