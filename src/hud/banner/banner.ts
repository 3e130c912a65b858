/** The one message over the flight: a title and a few lines. A new one takes the place of the one that shows. */

import { makeElement, pageElement } from "../../core/screen/page.js";

let hiding: ReturnType<typeof setTimeout> | undefined;

export function showBanner(title: string, lines: readonly string[] = [], ms = 5000): void {
  const banner = pageElement("hudBanner");
  banner.replaceChildren(
    makeElement("div", "bannerTitle neon-text", title),
    ...lines.map((line) => makeElement("div", "bannerText", line)),
  );
  banner.classList.add("show");
  clearTimeout(hiding);
  hiding = setTimeout(hideBanner, ms);
}

function hideBanner(): void {
  clearTimeout(hiding);
  pageElement("hudBanner").classList.remove("show");
}
