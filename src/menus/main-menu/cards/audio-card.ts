/** The Audio card: four levels and their test sounds. */

import { audio } from "../../../audio/index.js";
import type { Volumes } from "../../../audio/sound-records.js";
import { pageElement } from "../../../core/screen/page.js";

/**
 * Keys are the ids of page elements, values the fields of Volumes. The satisfies clause rejects a
 * misspelt field while the literal ids stay known to SliderId.
 */
const SLIDERS = {
  volMaster: "master",
  volEffects: "effects",
  volVoice: "voice",
  volMusic: "music",
} as const satisfies Record<string, keyof Volumes>;
type SliderId = keyof typeof SLIDERS;
const SLIDER_IDS = Object.keys(SLIDERS) as SliderId[];

/** Three of the wingman's calls, one after the other. */
const TEST_LINES = ["sabre_ack_2", "sabre_join_1", "sabre_ops_normal_1"] as const;
let voiceTests = 0;

function showLevel(slider: HTMLInputElement): void {
  // Relies on the page's markup: the output has to come directly after its slider.
  (slider.nextElementSibling as HTMLOutputElement).value = `${slider.value}%`;
  slider.style.setProperty("--level", `${slider.value}%`);
}

/** Sets the sliders to the levels as they are. */
export function syncSliders(): void {
  for (const id of SLIDER_IDS) {
    const slider = pageElement<HTMLInputElement>(id);
    // Levels run from 0 to 1 and sliders in per cent: 0.354 shows as 35, a missing level as 100.
    // Setting a value from code fires no input event, so the label is refreshed by hand.
    slider.value = String(Math.round((audio.volumes[SLIDERS[id]] ?? 1) * 100));
    showLevel(slider);
  }
}

async function testEffects(): Promise<void> {
  // Browsers can keep an audio context suspended until the player acts, so the click resumes it
  // before anything plays.
  await audio.ctx?.resume();
  audio.playOneShot("switch", 1);
}

async function testVoice(): Promise<void> {
  await audio.ctx?.resume();
  // Counts on with every test, and the remainder picks the line: 0, 1, 2, then 0 again.
  const line = TEST_LINES[voiceTests++ % TEST_LINES.length];
  const isHeard = await audio.radio(`audio/voice/${line}.mp3`, { priority: 3, maxWait: 0 });
  if (!isHeard) pageElement("audioHint").textContent = "No voice lines rendered yet to test with.";
}

export function initAudioCard(): void {
  for (const id of SLIDER_IDS) {
    const slider = pageElement<HTMLInputElement>(id);
    slider.addEventListener("input", () => {
      audio.setVolume(SLIDERS[id], Number(slider.value) / 100);
      showLevel(slider);
    });
  }
  pageElement("audioDefaults").addEventListener("click", () => {
    audio.resetVolumes();
    syncSliders();
  });
  pageElement("testEffects").addEventListener("click", testEffects);
  pageElement("testVoice").addEventListener("click", testVoice);
}
