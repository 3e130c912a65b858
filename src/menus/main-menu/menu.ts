/** The main menu: sets up its cards, once at boot. */

import type { DifficultyName } from "../../core/campaign/difficulty.js";
import { pageElement } from "../../core/screen/page.js";
import { ownScreen } from "../../hud/index.js";
import { initWiki } from "../wiki/wiki.js";
import { initAceConfirm, isAceAsked } from "./ace-confirm.js";
import { loadBuildLabel } from "./build-label.js";
import { initAudioCard } from "./cards/audio-card.js";
import { chosenDifficulty, fillChoiceRow } from "./cards/choice-row.js";
import { initKeyTable } from "./cards/controls/key-table.js";
import { initResumeCard, type Resume } from "./cards/saves/resume-card.js";
import { initSaveList } from "./cards/saves/save-list.js";
import { CARD_BUTTONS, closeCards, leaveMenu, openCard } from "./cards.js";

export interface MenuOptions {
  /** Takes up a picked save at the difficulty chosen on the Resume card. */
  resume: Resume;
}

/** The difficulty chosen on the New game card. */
export function newGameDifficulty(): DifficultyName {
  return chosenDifficulty(pageElement("difficultyButtons"));
}

export function initMenu({ resume }: MenuOptions): void {
  ownScreen("main", { show: closeCards, leave: leaveMenu });
  void loadBuildLabel();
  fillChoiceRow(pageElement("difficultyButtons"));
  initKeyTable();
  initAceConfirm();
  initAudioCard();
  initSaveList();
  initResumeCard(resume);
  initWiki();
  for (const [button, card] of Object.entries(CARD_BUTTONS)) {
    pageElement(button).addEventListener("click", () => openCard(card));
  }
  pageElement("seedInput").addEventListener("keydown", ({ key, repeat }) => {
    // An Enter that is still held from the button that opened the card starts nothing.
    if (key === "Enter" && !repeat && !isAceAsked()) pageElement("startNewGameButton").click();
  });
}
