/** The Resume card: one save, and the difficulty to go on with. */

import type { DifficultyName } from "../../../../core/campaign/difficulty.js";
import { pageElement } from "../../../../core/screen/page.js";
import { campaignTitle, getSave, listCampaigns } from "../../../../saves/index.js";
import type { SaveRecord } from "../../../../saves/save-store.js";
import { closeCards, isCardOpen, openCard } from "../../cards.js";
import { chooseDifficulty, chosenDifficulty, fillChoiceRow, offerDifficulties } from "../choice-row.js";
import { isCapturingKey } from "../controls/key-table.js";
import { saveTime, sectorsText, whereText } from "./save-texts.js";

export type Resume = (save: SaveRecord, difficulty: DifficultyName) => void;

let chosen: { id: string; at: number } | null = null;

export function openResume(id: string, at: number): void {
  const campaign = listCampaigns().find((entry) => entry.id === id);
  const save = getSave(id, at);
  if (!campaign || !save) return;
  chosen = { id, at };
  pageElement("resumeTitle").textContent = campaignTitle(campaign);
  pageElement("resumeMeta").textContent =
    `Saved ${saveTime(save)} · ${sectorsText(save)} · ${whereText(save)}`;
  const difficulty = save.data.difficulty || campaign.difficulty;
  const isAce = difficulty === "ace";
  const row = pageElement("resumeDifficulty");
  pageElement("resumeAce").hidden = !isAce;
  pageElement("resumeDiffHead").hidden = row.hidden = isAce;
  offerDifficulties(row, isAce ? ["ace"] : ["ensign", "lieutenant"]);
  chooseDifficulty(row, difficulty === "lieutenant" || isAce ? difficulty : "ensign");
  openCard("resumeCard");
}

function backToSaves(): void {
  openCard("loadGameCard");
}

export function initResumeCard(resume: Resume): void {
  const row = pageElement("resumeDifficulty");
  fillChoiceRow(row);
  pageElement("resumeBack").addEventListener("click", backToSaves);
  pageElement("resumeStart").addEventListener("click", () => {
    const save = chosen && getSave(chosen.id, chosen.at);
    if (!save) return;
    const difficulty = chosenDifficulty(row);
    closeCards();
    resume(save, difficulty);
  });
  addEventListener("keydown", (event) => {
    if (event.key !== "Escape" || !isCardOpen("resumeCard") || isCapturingKey()) return;
    event.preventDefault();
    backToSaves();
  });
}
