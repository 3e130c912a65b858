/** The menu's cards, of which one shows at a time. */

import { pageElement } from "../../core/screen/page.js";
import { closeControllerSetup, openControllerSetup, padDiagram } from "../../input/index.js";
import { campaignTitle, listCampaigns } from "../../saves/index.js";
import { MAX_CAMPAIGNS } from "../../saves/save-store.js";
import { syncSliders } from "./cards/audio-card.js";
import { endKeyCapture, showKeys } from "./cards/controls/key-table.js";

export type CardId = "newGameCard" | "loadGameCard" | "resumeCard" | "audioCard" | "controlsCard";

/** The card that each button of the pane opens; the Resume card belongs to Load Game. */
export const CARD_BUTTONS: Readonly<Record<string, CardId>> = {
  newGameButton: "newGameCard",
  loadGameButton: "loadGameCard",
  audioButton: "audioCard",
  padSetupButton: "controlsCard",
};

let openId: CardId | null = null;
/** A new player first meets the controls. */
let isFirstRest = true;

function openControls(): void {
  showKeys();
  openControllerSetup(pageElement("padSetupHost"));
  const diagram = pageElement("padDiagramHost");
  if (diagram.childElementCount === 0) diagram.append(padDiagram());
}

/** Only so many campaigns are kept: a player with all of them must know which one a new game ends. */
function nameCampaignToGo(): void {
  const campaigns = listCampaigns();
  const warning = pageElement("campaignToGo");
  warning.hidden = campaigns.length < MAX_CAMPAIGNS;
  if (!warning.hidden)
    warning.textContent = `Replaces ${campaignTitle(campaigns[campaigns.length - 1])}: only ${MAX_CAMPAIGNS} campaigns are kept.`;
}

function openNewGame(): void {
  nameCampaignToGo();
  setTimeout(() => pageElement("seedInput").focus({ preventScroll: true }), 50);
}

/** What each card does as it opens. */
const onOpen: Partial<Record<CardId, () => void>> = {
  newGameCard: openNewGame,
  audioCard: syncSliders,
  controlsCard: openControls,
};

/** A card whose own buttons open other cards says here what it does as it opens. */
export function whenOpened(id: CardId, run: () => void): void {
  onOpen[id] = run;
}

/** Ends what only lasts while the Controls card is open. */
function leaveControls(): void {
  endKeyCapture();
  closeControllerSetup();
}

export function openCard(id: CardId): void {
  if (openId === "controlsCard" && id !== openId) leaveControls();
  openId = id;
  for (const card of pageElement("menuCards").children as HTMLCollectionOf<HTMLElement>) {
    card.hidden = card.id !== id;
    card.classList.toggle("open", card.id === id);
  }
  const lit = id === "resumeCard" ? "loadGameCard" : id;
  for (const [button, card] of Object.entries(CARD_BUTTONS)) {
    pageElement(button).classList.toggle("active", card === lit);
  }
  onOpen[id]?.();
}

/** Puts up the card on which the menu rests. */
export function closeCards(): void {
  if (listCampaigns().length > 0) openCard("loadGameCard");
  else openCard(isFirstRest ? "controlsCard" : "newGameCard");
  isFirstRest = false;
}

/** The menu gives way to another screen. */
export function leaveMenu(): void {
  if (openId === "controlsCard") leaveControls();
  openId = null;
}

export function isCardOpen(id: CardId): boolean {
  return openId === id && !pageElement("menu").hidden;
}
