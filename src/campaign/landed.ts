/** The end of a landed sortie: it is saved, every sound is heard out, the screen goes black, and the laptop opens. */

import { audio } from "../audio/index.js";
import { player } from "../core/jet/player.js";
import { setGameRunning, setLanded } from "../core/run-flags.js";
import { fadeToBlack, liftBlack } from "../core/screen/launch-black.js";
import { wait } from "../core/time/waits.js";
import { towerDone } from "../friendly/index.js";
import { bannerRead, showMenu } from "../hud/index.js";
import { sceneThen } from "../missions/index.js";
import { saveGame } from "../saves/index.js";
import { theaterManager } from "../theatre/index.js";

const END_FADE_MS = 1000;
/** The black is full before the screens change behind it. */
const BLACK_MS = 100;

/** One end at a time. */
let isEnding = false;

/** The jet has come to a standstill on the deck or on a runway, where the tower has the last word. */
export function endLanding(): void {
  saveGame();
  setGameRunning(false);
  setLanded(true);
  if (player.isLandingAtAirport) void towerDone().then(openLaptop);
  else void openLaptop();
}

async function openLaptop(): Promise<void> {
  if (isEnding) return;
  isEnding = true;
  audio.stopWeapons();
  // A landing may bring bad news from elsewhere.
  await Promise.all([audio.quiet(), bannerRead()]);
  fadeToBlack(END_FADE_MS);
  audio.fadeTo(0, END_FADE_MS / 1000);
  await wait(END_FADE_MS + BLACK_MS);
  setLanded(false);
  isEnding = false;
  audio.stopEngine();
  audio.soundBack();
  void sceneThen(() => {
    showMenu("theater");
    theaterManager.draw();
    liftBlack(END_FADE_MS);
  });
}
