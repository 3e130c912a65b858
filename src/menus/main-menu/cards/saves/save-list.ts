/** The Load game card: the stored campaigns, each with its saves. */

import { makeElement, pageElement } from "../../../../core/screen/page.js";
import { campaignTitle, deleteCampaign, listCampaigns, newestFirst } from "../../../../saves/index.js";
import {
  type CampaignRecord,
  MAX_CAMPAIGNS,
  MAX_SAVES,
  type SaveRecord,
} from "../../../../saves/save-store.js";
import { whenOpened } from "../../cards.js";
import { DIFF } from "../choice-row.js";
import { openResume } from "./resume-card.js";
import { ago, plural, saveTime, sectorsText, whereText } from "./save-texts.js";

/** The campaign whose deletion waits for an answer. */
let pendingDeletion: string | null = null;
/** What was pressed last, a campaign's deletion or one of its saves: there the pad goes on in the list's next drawing. */
let pressed: { id: string; at: number | null } | null = null;

function letPadGoOn(element: HTMLElement, id: string, at: number | null): void {
  if (pressed?.id === id && pressed.at === at) element.dataset.padDefault = "";
}

function button(text: string, className: string, press: () => void): HTMLElement {
  const element = makeElement("button", className, text) as HTMLButtonElement;
  element.type = "button";
  element.addEventListener("click", press);
  return element;
}

function askFor(id: string | null): void {
  pendingDeletion = id;
  renderSaves();
}

function deletion({ id, saves }: CampaignRecord): HTMLElement {
  const place = makeElement("div", "deletion");
  if (pendingDeletion !== id) {
    const ask = button("Delete…", "quiet", () => askFor(id));
    letPadGoOn(ask, id, null);
    place.append(ask);
    return place;
  }
  place.classList.add("asking");
  const remove = (): void => {
    deleteCampaign(id);
    askFor(null);
  };
  const keep = button("Keep", "", () => {
    pressed = { id, at: null };
    askFor(null);
  });
  // Whoever presses the pad's button twice deletes nothing.
  keep.dataset.padDefault = keep.dataset.padBack = "";
  place.append(
    makeElement("span", "", `Delete this campaign and its ${plural(saves.length, "save")}?`),
    button("Delete", "danger", remove),
    keep,
  );
  return place;
}

function saveRow(id: string, save: SaveRecord, isLatest: boolean): HTMLElement {
  const row = button("", "save-row", () => {
    pressed = { id, at: save.at };
    openResume(id, save.at);
  });
  letPadGoOn(row, id, save.at);
  const time = makeElement("span", "", saveTime(save));
  if (isLatest) time.append(makeElement("small", "tag", "latest"));
  row.append(time, makeElement("span", "where", `${sectorsText(save)} · ${whereText(save)}`));
  return row;
}

function campaignBox(campaign: CampaignRecord): HTMLElement {
  // The store begins with the save that was taken up last, which may be older than another.
  const saves = campaign.saves.toSorted(newestFirst);
  const box = makeElement("div", "campaign");
  const head = makeElement("header");
  const title = makeElement("div", "title", campaignTitle(campaign));
  const facts = [
    DIFF[campaign.difficulty] ?? DIFF.ensign,
    `last played ${ago(campaign.updated)}`,
    sectorsText(saves[0]),
  ];
  title.append(makeElement("small", "", facts.join(" · ")));
  head.append(title, deletion(campaign));
  box.append(head, ...saves.map((save, i) => saveRow(campaign.id, save, i === 0)));
  return box;
}

function renderSaves(): void {
  const campaigns = listCampaigns();
  const hint =
    campaigns.length > 0
      ? `The ${MAX_CAMPAIGNS} most recently played campaigns are kept, with their ${MAX_SAVES} latest saves each.`
      : "No saved games yet. Start one from New Game.";
  pageElement("saveList").replaceChildren(...campaigns.map(campaignBox), makeElement("p", "hint", hint));
  pressed = null;
}

export function initSaveList(): void {
  whenOpened("loadGameCard", renderSaves);
}
