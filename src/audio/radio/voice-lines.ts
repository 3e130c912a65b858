/** The radio's lines by speaker and event, and which of them is said. */

import { parseCSV } from "../../core/csv.js";
import { addToList } from "../../core/keyed-lists.js";
import type { SayOptions, VoiceLine } from "../sound-records.js";

let lines: Map<string, VoiceLine[]> | null = null;

export function indexLines(text: string): Map<string, VoiceLine[]> {
  const index = new Map<string, VoiceLine[]>();
  for (const line of parseCSV(text) as unknown as VoiceLine[])
    addToList(index, `${line.speaker}:${line.event}`, line);
  return index;
}

/** Until they are here, nobody says anything. */
export async function loadVoiceLines(): Promise<void> {
  try {
    const response = await fetch(`voice/lines.csv?v=${Date.now()}`);
    if (!response.ok) throw new Error(String(response.status));
    lines = indexLines(await response.text());
  } catch (error) {
    console.warn("voice lines:", error);
    lines = new Map();
  }
}

/** The lines under "speaker:event". */
export function linesOf(key: string): readonly VoiceLine[] {
  return lines?.get(key) ?? [];
}

/** A line of an event by chance: never the one said last time if there is another, and rather one that isn't worn. */
export function chooseLine(
  event: readonly VoiceLine[],
  { ids, dir }: Pick<SayOptions, "ids" | "dir">,
  last?: string,
  isWorn: (line: VoiceLine) => boolean = () => false,
): VoiceLine | undefined {
  /** The lines that match, or all of them when none does. */
  const prefer = (
    from: readonly VoiceLine[],
    matches: (line: VoiceLine) => boolean,
  ): readonly VoiceLine[] => {
    const found = from.filter(matches);
    return found.length > 0 ? found : from;
  };
  const allowed = ids ? prefer(event, ({ id }) => ids.includes(id)) : event;
  const isWanted = dir && allowed.some((line) => line.dir === dir);
  const fitting = prefer(allowed, (line) => line.dir === (isWanted ? dir : ""));
  const others = prefer(fitting, ({ id }) => id !== last);
  const fresh = prefer(others, (line) => !isWorn(line));
  return fresh[Math.floor(Math.random() * fresh.length)];
}

/** Removes the marks for timed pauses, such as "[1.0s]", that only the voice recording follows. */
export function stripPauses(text: string): string {
  return text.replace(/\s*\[\s*\d+(?:\.\d+)?\s*s\s*\]\s*/gi, " ").trim();
}
