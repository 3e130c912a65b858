/** The form that all pages about the enemy share. */

import type { WikiArticle } from "../../article.js";
import { shot } from "../../markup.js";

interface EnemyPage {
  /** The picture's subject. */
  caption: string;
  description: string;
  /** What it does to you, and from how far. */
  purpose: string;
  /** What you do to it. */
  engagement: string;
}

/** `kind` has underscores, as its picture's name does. */
export function enemy(kind: string, title: string, page: () => EnemyPage): WikiArticle {
  return {
    id: `e-${kind.replaceAll("_", "-")}`,
    title,
    body: () => {
      const { caption, description, purpose, engagement } = page();
      return `
        ${shot(`e_${kind}`, caption)}
        <p class="opening">${description}</p>
        <h2>Purpose</h2>${purpose}
        <h2>Engagement</h2>${engagement}`;
    },
  };
}
