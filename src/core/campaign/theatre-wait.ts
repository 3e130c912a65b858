/** Making a theatre keeps the game busy for a moment: the page says so first. */

import { pageElement } from "../page.js";

function nextFrame(): Promise<void> {
  return new Promise((resolve) => requestAnimationFrame(() => resolve()));
}

let isBusy = false;

/** Runs the work behind the notice "Preparing the theatre"; nothing while such work is already under way. */
export async function behindTheatreWait(work: () => void): Promise<void> {
  if (isBusy) return;
  isBusy = true;
  const notice = pageElement("theatreWait");
  notice.hidden = false;
  try {
    // The second frame begins once the first, with the notice, has been drawn.
    await nextFrame();
    await nextFrame();
    work();
  } finally {
    isBusy = false;
    notice.hidden = true;
  }
}
