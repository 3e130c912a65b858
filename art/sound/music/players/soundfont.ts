/** Instruments of a soundfont, played by fluidsynth from a song of one channel. */

import { execFileSync } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { readSound } from "../../common/files.js";
import { RATE } from "../../common/signal.js";
import { add, type Stereo, silence } from "../desk/sound.js";

/** Where Debian's package musescore-general-soundfont puts it. */
const FONT = "/usr/share/sounds/sf3/MuseScore_General.sf3";
const TICKS_PER_SECOND = 2000;

export type MidiEvent = [second: number, bytes: number[]];

/** A number in sevens of bits, all but the last marked as having a follower. */
function inSevens(value: number): number[] {
  const digits = [value & 127];
  for (let rest = value >> 7; rest > 0; rest >>= 7) digits.unshift((rest & 127) | 128);
  return digits;
}

/** A MIDI file of one track at a second a beat. */
function midi(events: readonly MidiEvent[]): Buffer {
  const bytes = [0, 0xff, 0x51, 3, 0x0f, 0x42, 0x40];
  let before = 0;
  for (const [second, data] of events.toSorted((a, b) => a[0] - b[0])) {
    const tick = Math.round(second * TICKS_PER_SECOND);
    bytes.push(...inSevens(tick - before), ...data);
    before = tick;
  }
  bytes.push(0, 0xff, 0x2f, 0);
  const head = Buffer.alloc(22);
  head.write("MThd");
  head.writeUInt32BE(6, 4);
  head.writeUInt16BE(1, 10);
  head.writeUInt16BE(TICKS_PER_SECOND, 12);
  head.write("MTrk", 14);
  head.writeUInt32BE(bytes.length, 18);
  return Buffer.concat([head, Buffer.from(bytes)]);
}

export function render(events: readonly MidiEvent[], samples: number): Stereo {
  const folder = mkdtempSync(join(tmpdir(), "music-"));
  const [song, sound] = [join(folder, "part.mid"), join(folder, "part.wav")];
  const plain = ["-niq", "-g", "0.5", "-R", "0", "-C", "0", "-r", `${RATE}`, "-T", "wav", "-O", "float"];
  const engine = ["-o", "synth.dynamic-sample-loading=1", "-o", "synth.polyphony=128"];
  try {
    writeFileSync(song, midi(events));
    execFileSync("fluidsynth", [...plain, ...engine, "-F", sound, FONT, song], { stdio: "ignore" });
    return add(silence(samples), readSound(sound));
  } finally {
    rmSync(folder, { recursive: true });
  }
}
