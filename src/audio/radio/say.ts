/** Says one radio event: its line goes on the air as soon as the radio is free, with its caption. */

import { warTime } from "../../core/time/clock.js";
import { wait } from "../../core/time/waits.js";
import { audio } from "../audio-manager.js";
import type { SayOptions, VoiceLine } from "../sound-records.js";
import { CAPTION_MS, showCaption } from "./caption/caption.js";
import { chooseLine, linesOf, stripPauses } from "./voice-lines.js";

/** Callers' names as captions show them. */
const NAMES: Readonly<Record<string, string>> = {
  sabre: "Sabre",
  magic: "Magic",
  daver: "Daver",
  paddles: "Paddles",
  tower: "Tower",
  jolly: "Jolly One",
  survivor: "Hammer Two-One",
};
/** What the wingman can still say once she has ejected. */
const FROM_THE_GROUND = new Set(["eject", "on_ground", "rescued"]);
/** A caption stays for a moment after its voice, ms. */
const AFTER_VOICE = 1200;

/** A line is worn for so long after it was said, ms. */
const WORN_MS = 60_000;

/** The line last said of each event, and when; and when each line was. */
const lastSaid = new Map<string, { id: string; at: number }>();
const saidAt = new Map<string, number>();
/** Whether a line has a recording, asked once each. */
const recordings = new Map<string, Promise<boolean>>();
let isSabreSilent = false;

function hasRecording(path: string): Promise<boolean> {
  let answer = recordings.get(path);
  if (!answer) {
    answer = fetch(path, { method: "HEAD" }).then(
      ({ ok }) => ok,
      () => false,
    );
    recordings.set(path, answer);
  }
  return answer;
}

/** Resolves with the last of the answers asked for so far. */
let answers = Promise.resolve(true);

/** Calls of one moment wait for each other's answers, so that the radio has them all and lets the most urgent go first. */
async function isRecorded(path: string): Promise<boolean> {
  const answer = hasRecording(path);
  answers = answers.then(() => answer);
  await Promise.resolve();
  await answers;
  return answer;
}

const isWorn = ({ id }: VoiceLine): boolean =>
  warTime() - (saidAt.get(id) ?? Number.NEGATIVE_INFINITY) < WORN_MS;

/** Null when nothing is said. */
export function say(event: string, options: SayOptions = {}): VoiceLine | null {
  const { speaker = "sabre", cooldown = 4, force = false, fresh = false } = options;
  const key = `${speaker}:${event}`;
  const last = lastSaid.get(key);
  const isTooSoon = !force && last !== undefined && warTime() - last.at < cooldown * 1000;
  const isOffTheAir = speaker === "sabre" && isSabreSilent && !FROM_THE_GROUND.has(event);
  const line = isTooSoon || isOffTheAir ? undefined : chooseLine(linesOf(key), options, last?.id, isWorn);
  if (!line || (fresh && isWorn(line))) {
    options.onEnd?.();
    return null;
  }
  lastSaid.set(key, { id: line.id, at: warTime() });
  saidAt.set(line.id, warTime());
  void speak(line, options);
  return line;
}

async function speak(
  line: VoiceLine,
  { priority, suffix = "", maxWait = 3, onEnd }: SayOptions,
): Promise<void> {
  const caption = (ms: number): void =>
    showCaption(line.speaker, NAMES[line.speaker] ?? line.speaker, stripPauses(line.text) + suffix, ms);
  const path = `audio/voice/${line.id}.mp3`;
  if (audio.ctx && (await isRecorded(path))) {
    await audio.radio(path, {
      priority: priority ?? linePriority(line),
      maxWait,
      onStart: (seconds) => caption(Math.max(CAPTION_MS, seconds * 1000 + AFTER_VOICE)),
    });
  } else {
    caption(CAPTION_MS);
    await wait(CAPTION_MS);
  }
  onEnd?.();
}

function linePriority({ priority }: VoiceLine): number {
  const level = Number.parseFloat(priority);
  return Number.isFinite(level) ? level : 1;
}

/** Takes the wingman off the radio while she is down. */
export function silenceSabre(on: boolean): void {
  isSabreSilent = on;
  if (on) audio.dropRadio((source) => source.includes("/sabre_"));
}
