/** What players do with written notes: phrases swell, the accompaniment makes room for the tune, held notes are tied. */

export type Role = "tune" | "chord" | "held" | "bass";

export interface Note {
  /** Beats from the track's start. */
  at: number;
  length: number;
  pitch: number;
  strength: number;
  role: Role;
  /** It follows another note of its phrase; it is the phrase's last. */
  legato?: boolean;
  last?: boolean;
}

const endOf = ({ at, length }: Note): number => at + length;
/** Of a bar's last long note, beats. */
const LONG = 2.5;

/** Louder towards the top of each phrase and away again; a phrase ends at a rest or a long note. */
export function phrase(notes: readonly Note[]): void {
  for (let from = 0, to = 1; from < notes.length; from = to) {
    const runsOn = (): boolean => {
      const before = notes[to - 1];
      const isRest = notes[to].at - endOf(before) >= 0.4;
      return !isRest && !(before.length >= LONG && to - from > 3);
    };
    to = from + 1;
    while (to < notes.length && runsOn()) to++;
    const part = notes.slice(from, to);
    const top = part.reduce((a, note) => (note.pitch > a.pitch ? note : a));
    const end = part[part.length - 1];
    const span = Math.max(1, end.at - part[0].at);
    for (const note of part) {
      const fromTop = Math.min(1, Math.abs(note.at - top.at) / span);
      note.strength += 0.1 - 0.22 * fromTop - (note === end && part.length > 2 ? 0.05 : 0);
      note.legato = note !== part[0];
    }
    end.last = true;
  }
}

/** Who keeps their note when two accompanying parts stand a minor ninth apart. */
const RANK = ["keys", "guitar", "hollow", "piano", "strings", "pad"];
/** Notes that meet for less are no matter, beats. */
const PASSING = 0.7;

function meet(a: Note, b: Note): boolean {
  return Math.min(endOf(a), endOf(b)) - Math.max(a.at, b.at) >= PASSING;
}

/** Moves a note that rubs against another by that semitone, so that it doubles it instead. */
function yieldTo(note: Note, other: Note): void {
  const gap = other.pitch - note.pitch;
  const isTune = other.role === "tune";
  if (gap === 13 || gap === 25 || (gap === 1 && isTune)) note.pitch++;
  else if (gap === -13 || gap === -25) note.pitch--;
  else if (gap === -1 && isTune) note.pitch -= note.pitch > 61 ? 12 : 1;
}

/**
 * The accompaniment makes room: a note that would stand a semitone or a minor ninth from a tune's lasting note, or a minor
 * ninth from a chord of a part before it in rank, gives way; one that covers the tune from a semitone above goes an octave
 * down.
 */
export function giveWay(notes: Readonly<Record<string, Note[]>>): void {
  const tunes = Object.values(notes)
    .flat()
    .filter(({ role }) => role === "tune");
  const settled = [...tunes];
  for (const part of Object.keys(notes).sort((a, b) => RANK.indexOf(a) - RANK.indexOf(b))) {
    const mine = notes[part].filter(({ role }) => role === "chord" || role === "held");
    // The tune has the last word.
    for (const others of [settled, settled, tunes])
      for (const note of mine) for (const other of others) if (meet(note, other)) yieldTo(note, other);
    // What still stands a minor ninth apart closes up: a second inside a chord is soft, over an octave it is not.
    for (const note of mine)
      for (const other of settled) {
        const gap = other.pitch - note.pitch;
        if (other.role !== "tune" && Math.abs(gap) === 13 && meet(note, other))
          note.pitch += 12 * Math.sign(gap);
      }
    settled.push(...mine);
  }
}

/** Joins held notes of one pitch that follow each other, and drops doubles; `list` in order of time. */
export function tie(list: readonly Note[]): Note[] {
  const tied: Note[] = [];
  for (const note of list) {
    const same = tied.findLast(({ pitch, role }) => pitch === note.pitch && role === note.role);
    if (same?.at === note.at) continue;
    if (same && note.role === "held" && Math.abs(endOf(same) - note.at) < 1e-6) same.length += note.length;
    else tied.push(note);
  }
  return tied;
}
