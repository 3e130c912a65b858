/** A campaign waits until the game is loaded, and making its theatre takes a moment more: the page says so first. */

import { gameLoaded } from "../../assets/load-behind-menu.js";
import { gameState } from "../../core/campaign/game-state.js";
import { pageElement } from "../../core/screen/page.js";
import { nextFrame } from "../../core/time/waits.js";
import { showNotice } from "../../hud/index.js";
import { replaceCampaign } from "../../saves/index.js";

let isBusy = false;

/**
 * Begins or resumes a campaign behind the notice "Preparing the theatre". When that fails, the campaign before it is
 * still there, and the player is told why nothing happens. Nothing while such work is already under way.
 */
export async function behindTheatreWait(begin: () => void | Promise<void>, failure: string): Promise<void> {
  if (isBusy) return;
  isBusy = true;
  const notice = pageElement("theatreWait");
  const before = { ...gameState };
  notice.hidden = false;
  await gameLoaded();
  try {
    // The second frame begins once the first, with the notice, has been drawn.
    await nextFrame();
    await nextFrame();
    await begin();
  } catch (error) {
    console.error(failure, error);
    replaceCampaign(before);
    showNotice(failure);
  } finally {
    isBusy = false;
    notice.hidden = true;
  }
}
