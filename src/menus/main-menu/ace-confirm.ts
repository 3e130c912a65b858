/** Asks before an Ace campaign begins. */

import { pageElement } from "../../core/screen/page.js";

/** What an "I Understand" starts; set exactly while the question is up. */
let onConfirm: (() => void) | null = null;

export function isAceAsked(): boolean {
  return onConfirm !== null;
}

export function confirmAce(start: () => void): void {
  onConfirm = start;
  pageElement("aceConfirm").hidden = false;
  setTimeout(() => pageElement("aceBack").focus(), 30);
}

function closeAce(isConfirmed: boolean): void {
  const start = onConfirm;
  onConfirm = null;
  pageElement("aceConfirm").hidden = true;
  if (isConfirmed) start?.();
}

export function initAceConfirm(): void {
  const popup = pageElement("aceConfirm");
  pageElement("aceOk").addEventListener("click", () => closeAce(true));
  pageElement("aceBack").addEventListener("click", () => closeAce(false));
  popup.addEventListener("click", (event) => {
    if (event.target === popup) closeAce(false);
  });
  addEventListener(
    "keydown",
    (event) => {
      if (event.key !== "Escape" || !onConfirm) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      closeAce(false);
    },
    true,
  );
}
