/** Making a theatre keeps the game busy for a moment: the page says so first. */

import { pageElement } from "../page.js";

function nextFrame(): Promise<void> {
  return new Promise((resolve) => requestAnimationFrame(() => resolve()));
}

/** Runs the work behind the notice "Preparing the theatre"; nothing while such work is already under way. */
export async function behindTheatreWait(work: () => void): Promise<void> {
  const notice = pageElement("theatreWait");
  if (!notice.hidden) return;
  notice.hidden = false;
  try {
    // The second frame begins once the first, with the notice, has been drawn.
    await nextFrame();
    await nextFrame();
    work();
  } finally {
    notice.hidden = true;
  }
}
