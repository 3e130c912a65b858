/** Notes every call on the radio of a flight without a screen, as its caption shows it. */

import { readFileSync } from "node:fs";
import { loadVoiceLines } from "../../src/audio/index.js";
import { indexLines, stripPauses } from "../../src/audio/radio/voice-lines.js";
import type { VoiceLine } from "../../src/audio/sound-records.js";
import { pageElement } from "../../src/core/screen/page.js";
import { gameTime } from "./game-in-node.js";

export interface HeardCall {
  /** Seconds of game time. */
  at: number;
  /** "speaker:event", as the lines are filed. */
  key: string;
  dir: string;
  /** The words, with what the caption adds to them. */
  words: string;
}

/** The game's lines by speaker and event. */
export const voiceLines = indexLines(
  readFileSync(new URL("../../game/voice/lines.csv", import.meta.url), "utf8"),
);

const heard: HeardCall[] = [];

const allLines = [...voiceLines.values()].flat();

/** The line behind a caption, which may say more than the line does. */
function lineOf(name: string, words: string): VoiceLine | undefined {
  const isHis = ({ speaker }: VoiceLine): number => Number(name.toLowerCase().startsWith(speaker));
  return allLines
    .filter(({ text }) => words.startsWith(stripPauses(text)))
    .sort((a, b) => b.text.length - a.text.length || isHis(b) - isHis(a))[0];
}

/** Call it once the game has booted. The list grows as the game is flown; empty it by its length. */
export async function listenIn(): Promise<HeardCall[]> {
  await loadVoiceLines();
  const box = pageElement("radioCaption");
  box.replaceChildren = (...nodes) => {
    const [speaker, text] = (nodes.at(-1) as HTMLElement).childNodes;
    const words = String(text).trim();
    const line = lineOf(speaker.textContent ?? "", words);
    const key = line ? `${line.speaker}:${line.event}` : "";
    heard.push({ at: gameTime() / 1000, key, dir: line?.dir ?? "", words });
  };
  return heard;
}

/** The events of a speaker that no call has raised. */
export function unheard(speaker: string): string[] {
  const raised = new Set(heard.map(({ key }) => key));
  return [...voiceLines.keys()].filter((key) => key.startsWith(`${speaker}:`) && !raised.has(key));
}
