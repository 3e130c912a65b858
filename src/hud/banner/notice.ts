/** A short notice over every screen. */

import { pageElement } from "../../core/screen/page.js";

const SHOWN_MS = 6000;

let hiding: ReturnType<typeof setTimeout> | undefined;

export function showNotice(text: string): void {
  const notice = pageElement("notice");
  notice.textContent = text;
  notice.hidden = false;
  clearTimeout(hiding);
  hiding = setTimeout(() => {
    notice.hidden = true;
  }, SHOWN_MS);
}
