/** Asks before an Ace campaign begins. */

import { pageElement } from "../../core/screen/page.js";
import { closePopup, openPopup } from "../../core/screen/popup.js";

/** What an "I Understand" starts; set exactly while the question is up. */
let onConfirm: (() => void) | null = null;

export function isAceAsked(): boolean {
  return onConfirm !== null;
}

export function confirmAce(start: () => void): void {
  onConfirm = start;
  openPopup(pageElement("aceConfirm"));
}

function closeAce(isConfirmed: boolean): void {
  const start = onConfirm;
  onConfirm = null;
  closePopup(pageElement("aceConfirm"));
  if (isConfirmed) start?.();
}

export function initAceConfirm(): void {
  const popup = pageElement("aceConfirm");
  pageElement("aceOk").addEventListener("click", () => closeAce(true));
  pageElement("aceBack").addEventListener("click", () => closeAce(false));
  popup.addEventListener("click", (event) => {
    if (event.target === popup) closeAce(false);
  });
}
