/** The card of one line: who says it, with a portrait, and the words. */

import { stripPauses } from "../../../audio/index.js";
import { gameState } from "../../../core/campaign/game-state.js";
import { makeElement } from "../../../core/screen/page.js";
import { isBroadcast, roleOf } from "../cast.js";
import type { SceneLine } from "../scene-table.js";

function portrait(speaker: string): HTMLElement {
  const frame = makeElement("div", "sp-portrait");
  const picture = makeElement("img") as HTMLImageElement;
  picture.alt = "";
  // The card keeps its place.
  picture.addEventListener("error", () => frame.style.setProperty("visibility", "hidden"));
  // Set after the error listener, so that a missing picture cannot fail unheard. The speaker's key
  // is also the file's name.
  picture.src = `images/portraits/${speaker}.jpg`;
  frame.append(picture);
  return frame;
}

/**
 * A new card starts as the current one; the caller must take "now" off the older cards. The role
 * depends on the mission, so the same speaker can get another one later in the campaign.
 */
export function lineCard({ speaker, text }: SceneLine): HTMLElement {
  const { name, role } = roleOf(speaker, gameState.mission);
  const card = makeElement("article", "sp-card now");
  const body = makeElement("div", "sp-body");
  // Added before the name, so that the tag stands above it.
  if (isBroadcast(speaker)) {
    card.classList.add("broadcast");
    body.append(makeElement("p", "sp-tag", "INTERCEPTED BROADCAST"));
  }
  const who = makeElement("p", "sp-who");
  who.append(makeElement("b", "", name), makeElement("span", "", role));
  body.append(who, makeElement("p", "sp-text", stripPauses(text)));
  card.append(portrait(speaker), body);
  return card;
}
