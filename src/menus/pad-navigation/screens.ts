/** Which screen pad and keyboard drive now, and where B leads from it. */

import { isAllBlack } from "../../core/screen/launch-black.js";
import { pageElement } from "../../core/screen/page.js";
import { isSetupUnsaved } from "../../input/index.js";
import { highlight, moveHighlight } from "./highlight.js";
import { isElement, isShown, isUsable } from "./stops.js";

export interface PadScreen {
  root: HTMLElement;
  /** What B does. */
  back(): void;
}

/** What covers every screen and listens to the pad by itself, if at all. */
const COVERS = ["scenePlayer", "missionCard", "theatreWait", "bootFailure"];

const click = (id: string) => (): void => pageElement(id).click();

function leavePopup(popup: HTMLElement): void {
  const buttons = [...popup.querySelectorAll<HTMLElement>("button")].filter(isUsable);
  const only = buttons.length === 1 ? buttons[0] : undefined;
  (buttons.find((button) => "padBack" in button.dataset) ?? only)?.click();
}

/** From a saved game back to the list of them, from a question to its harmless answer, from a card to the menu's buttons. */
function leaveCard(): void {
  const answer = [...pageElement("menuCards").querySelectorAll<HTMLElement>("[data-pad-back]")].find(isShown);
  const buttons = pageElement("menuNav");
  if (answer) answer.click();
  else if (isSetupUnsaved()) moveHighlight(pageElement("padSetupSave"));
  else if (isElement(highlight.stop) && !buttons.contains(highlight.stop))
    moveHighlight(buttons.querySelector<HTMLElement>(".active"));
}

/** From the other pages to the theatre, and from there to Start, where the way out of the campaign lies. */
function leavePage(): void {
  const theatre = pageElement("backToTheaterButton");
  const isMenuOpen = !pageElement("startMenu").hidden;
  pageElement("startMenu").hidden = true;
  if (isMenuOpen || theatre.classList.contains("active")) moveHighlight(pageElement("startButton"));
  else {
    theatre.click();
    moveHighlight(theatre);
  }
}

/** B is tried on the meters too: what has just been learnt goes only with Cancel or Revert itself. */
function leaveSetup(): void {
  if (isSetupUnsaved()) moveHighlight(pageElement("padSetupSave"));
  else pageElement("padSetupCancel").click();
}

/** The topmost first. */
const SCREENS: Readonly<Record<string, () => void>> = {
  padSetupOverlay: leaveSetup,
  pauseCockpit: click("resumeButton"),
  dialogue: click("resumeButton"),
  menu: leaveCard,
  laptop: leavePage,
};
export const SCREEN_IDS: readonly string[] = Object.keys(SCREENS);
/** A screen with one of these shows, but waits: for the title to have been seen, and for the sortie to begin. */
const WAITING = /\b(held|launching)\b/;

/** None in flight, and none below what covers everything. */
export function screenInFront(): PadScreen | null {
  const isOpen = (id: string): boolean => document.getElementById(id)?.hidden === false;
  if (isAllBlack() || COVERS.some(isOpen)) return null;
  const popup = [...document.querySelectorAll<HTMLElement>(".popup-overlay:not([hidden])")].findLast(isShown);
  if (popup) return { root: popup, back: () => leavePopup(popup) };
  const id = Object.keys(SCREENS).find(isOpen);
  if (!id) return null;
  const root = pageElement(id);
  return WAITING.test(root.className) ? null : { root, back: SCREENS[id] };
}
