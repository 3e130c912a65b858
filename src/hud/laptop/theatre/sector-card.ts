/** What the laptop's theatre page tells beside its map: a sector's state, or the theatre command's briefing. */

import { campaignRank, isSecured } from "../../../core/campaign/mission.js";
import { PIXELS_PER_MILE } from "../../../core/constants.js";
import { makeElement, pageElement } from "../../../core/screen/page.js";
import { openPopup } from "../../../core/screen/popup.js";
import type { Island } from "../../../core/world/island.js";
import { shownName } from "../../../core/world/shown-name.js";
import { contestedSector } from "../../../missions/index.js";
import { islandRemaining } from "../../../theatre/index.js";
import { payloadManager } from "../../../weapons/index.js";
import { pushEast } from "../../../world/index.js";
import { seasonClass, theatreCardContent } from "./theatre-card.js";

/** As the displays in flight measure it, nautical miles. */
function miles(distance: number): number {
  // Rounds to the nearest mile rather than down: the test expects 51,400 to give 51 and 99,600 to
  // give 100.
  return Math.round(distance / PIXELS_PER_MILE);
}

/** The sector's state in the campaign, and what is left to destroy. */
function sectorState(island: Island): string[] {
  // The order of these checks matters. A contested sector is reported as such even if it is also
  // secured, since its airfield is closed and "open" would mislead.
  if (contestedSector(island.name))
    return [
      "CONTESTED. The enemy has surrounded its airfield: it is closed. " +
        "Break the ring before the next sector is secured, or the sector falls.",
    ];
  // Comes before the count of what is left, so a secured sector shows no order of battle.
  if (isSecured(island.name)) {
    const padHint = document.body.classList.contains("pad-mode") ? " Press A to take off from here." : "";
    return [`Secured. Its airfield is open.${padHint}`];
  }
  const remaining = islandRemaining(island);
  // Nothing left but not yet secured: the player still has to land there.
  if (remaining.length === 0) return ["Cleared: land at its airfield to secure it."];
  return ["Estimated order of battle:", ...remaining.map((line) => `• ${line}`)];
}

/**
 * The first four lines, the blank one included, are fixed; the test cuts them off by number to get
 * at the state. The lines are joined with "\n", so the element's style must keep line breaks for
 * them to show.
 */
export function sectorDescription(island: Island): string {
  const { x, y, size, airports } = island;
  return [
    `Grid ${miles(x)} NM E, ${miles(y)} NM S`,
    `Size about ${miles(size)} NM`,
    `Airfields: ${airports.length}`,
    "",
    ...sectorState(island),
  ].join("\n");
}

/**
 * A null island stands for theatre command itself: its button lights up and the briefing takes the
 * place of a sector's description.
 */
export function showSectorCard(theaterName: string, island: Island | null): void {
  pageElement("theaterOverviewButton").classList.toggle("active", island === null);
  pageElement("sectorName").textContent = island ? shownName(island.name) : "Theatre command";
  const text = pageElement("sectorDesc");
  text.classList.toggle("tc", island === null);
  // Both branches replace whatever the element held, so going from one card to the other leaves
  // nothing behind.
  if (island) text.textContent = sectorDescription(island);
  else text.replaceChildren(theatreCardContent(theaterName, pushEast() ? "east" : "north"));
  // Overwrites the whole class list, so a class added to this element elsewhere is lost here.
  pageElement("sectorInfo").className = `card ${seasonClass()}`;
}

/** Announces a newly secured sector and the weapons that it releases. */
export function showSectorSecuredPopup(name: string): void {
  pageElement("securedIslandName").textContent = shownName(name);
  // Matches the current rank exactly, so weapons of earlier ranks are not announced again. The
  // rank is read now and must already have its new value when this is called.
  const released = payloadManager.weapons.filter((weapon) => weapon.unlockRank === campaignRank());
  const title = makeElement("div", "unlocked-weapon-title", "NEW WEAPON SYSTEMS UNLOCKED:");
  const items = released.map((weapon) => makeElement("div", "weapon-unlock-item", weapon.name));
  // With nothing released the list is emptied, title included, which also clears the items of an
  // earlier popup.
  pageElement("unlockedWeaponsList").replaceChildren(...(released.length > 0 ? [title, ...items] : []));
  openPopup(pageElement("sectorSecuredPopup"));
}
