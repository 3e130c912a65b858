/** The clock in the laptop's taskbar. */

import { pageElement } from "../../core/screen/page.js";

const EVERY_MS = 20_000;

export function tickClock(): void {
  const date = new Date();
  pageElement("tbTime").textContent = date.toLocaleTimeString([], { hour: "2-digit", minute: "2-digit" });
  pageElement("tbDate").textContent = date.toLocaleDateString();
}

export function startClock(): void {
  setInterval(() => {
    if (!pageElement("laptop").hidden) tickClock();
  }, EVERY_MS);
}
